#pragma once

#include <QFrame>

#include "com/api.h"

// A frame that tells when the keyboard focus comes to it or to anything inside it.
class KV_API CFocusFrame : public QFrame {
    Q_OBJECT

public:
    explicit CFocusFrame(QWidget* parent = nullptr, const char* name = nullptr);

    QSize sizeHint() const override { return {100, 100}; }
    QSize minimumSizeHint() const override { return {0, 0}; }

public slots:
    void focusChange(QWidget* from, QWidget* to);

signals:
    void hadFocus(bool focus = true);
};
