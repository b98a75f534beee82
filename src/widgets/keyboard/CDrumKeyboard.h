#pragma once

#include "widgets/keyboard/CKeyboard.h"

// Chooses a set of drum keys. A press turns the key's switch, and dragging on gives the same state to all keys on the
// way. Each of them sounds.
class KV_API CDrumKeyboard : public CKeyboard {
    Q_OBJECT

public:
    using CKeyboard::CKeyboard;

    void repaintScreenPrimitive(QPainter& painter) override;

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
};
