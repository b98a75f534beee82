#pragma once

#include "strips/cell.h"

/** What moves and lights up on the panels of the modelled effects. */
namespace effect {

/** Words: the centre's distance from the upper and the left edge, how the value shows, "dimmed". */
void knob(Canvas& c, const Cell& cell);
/** Words: the centre, first and last angle, clockwise from straight below. */
void steppedKnob(Canvas& c, const Cell& cell);
/** A knob with a long pointer, which can be gripped at both ends. Words: as above, the centre in two numbers. */
void lever(Canvas& c, const Cell& cell);
/** Word: the thumb's width. */
void slideSwitch(Canvas& c, const Cell& cell);
/** Two words side by side; the chosen one stands on the key. */
void wordSwitch(Canvas& c, const Cell& cell);
void thumb(Canvas& c, const Cell& cell);

void levelLamp(Canvas& c, const Cell& cell);
void needle(Canvas& c, const Cell& cell);
void matrixLamp(Canvas& c, const Cell& cell);
/** One character of the word in each row. */
void letter(Canvas& c, const Cell& cell);
/** One word in each row, light on a dark display. */
void lightName(Canvas& c, const Cell& cell);

} // namespace effect
