#pragma once

#include "widgets/keyboard/CKeyboard.h"

// Chooses a set of drum keys: a press turns the key's switch, and dragging on gives all keys the same state.
// The keys sound as they are passed.
class KV_API CDrumKeyboard : public CKeyboard {
    Q_OBJECT

public:
    using CKeyboard::CKeyboard;

    void repaintScreenPrimitive(QPainter& painter) override;

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
};
