#pragma once

#include "strips/cell.h"

// The parts of the diagram that shows how the effects are connected. The program puts them together and
// adds knobs, lamps and arrows, all at places of its own; so these drawings know them too.
namespace diagram {

// What feeds the sends: the parts of a multi, the audio input, the elements of a voice, or one drum key.
void ground(Canvas& c, const Cell& cell);
// Whether an element or a drum key is on.
void lamp(Canvas& c, const Cell& cell);
// From the arrows of the elements to the insertion effects.
void elementLines(Canvas& c, const Cell& cell);
// The audio input's way to the sends.
void inputLine(Canvas& c, const Cell& cell);
// All parts' way to chorus and reverb.
void partLines(Canvas& c, const Cell& cell);
// The two insertion effects: one after the other, side by side, or passed by.
void insertion(Canvas& c, const Cell& cell);

} // namespace diagram
