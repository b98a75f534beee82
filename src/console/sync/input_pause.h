#pragma once

#include <QWidget>

#include "com/api.h"

// Keys and clicks that were meant for what people had before them start nothing in a window that has come by itself, or
// that says something new.
class KV_API InputPause : public QObject {
public:
    explicit InputPause(QWidget& window);

    bool eventFilter(QObject* watched, QEvent* event) override;
};
