#pragma once

#include <QApplication>

// A run of key or wheel events is one undo step as long as no pause between them is longer than half a blink of the
// text cursor. On a desktop where it doesn't blink, the usual blink counts.
inline int undoPause()
{
    constexpr int usualBlink = 1000;
    const int blink = QApplication::cursorFlashTime();
    return (blink > 0 ? blink : usualBlink) / 2 + 1;
}
