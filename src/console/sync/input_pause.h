#pragma once

#include <QWidget>

#include "com/api.h"

// Ignores clicks, Return, Enter and Space in the whole program for one second, since they were meant for what the user
// saw before. Create it when a window opens or changes by itself.
class KV_API InputPause : public QObject {
public:
    explicit InputPause(QWidget& window);

    bool eventFilter(QObject* watched, QEvent* event) override;
};
