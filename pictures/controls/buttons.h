#pragma once

#include "canvas.h"

namespace control {

// A switch with a thumb: on at the right with a bar, off at the left with a ring.
void toggle(Canvas& c, const QRectF& r, bool on);
// A square lamp that is itself the switch.
void lampSwitch(Canvas& c, const QRectF& r, bool on);
void led(Canvas& c, const QRectF& r, bool on);
// Tells that something was edited: V, M, G or F.
void editLamp(Canvas& c, const QRectF& r, const QString& letter, bool on);

enum class Press { Up, Down, DownDark };

// A key with a word and a lamp on it.
void wordKey(Canvas& c, const QRectF& r, const QString& word, bool chosen, Press press = Press::Up);
// A square key that turns dark and shows its letter in orange while it is on.
void letterKey(Canvas& c, const QRectF& r, const QString& letter, bool on);

// The dark plate on which the program writes the number of a mixer's strip.
void selectPlate(Canvas& c, const QRectF& r, bool selected);

} // namespace control
