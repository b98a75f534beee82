#pragma once

#include "strips/cell.h"

// The parts of the diagram that shows how the effects are connected. The program puts them together and adds knobs,
// lamps and arrows at places of its own. The lines here lead to these places, so a change there needs one here.
namespace diagram {

// Draws what lies under the other parts. The cell's word says what feeds the sends: the parts of a multi, the audio
// input, the elements of a voice, or one drum key.
void ground(Canvas& c, const Cell& cell);
// Shows whether an element or a drum key is on.
void lamp(Canvas& c, const Cell& cell);
// The lines from the arrows of the elements to the insertion effects.
void elementLines(Canvas& c, const Cell& cell);
// The line from the audio input to the sends.
void inputLine(Canvas& c, const Cell& cell);
// The lines from all parts to chorus and reverb.
void partLines(Canvas& c, const Cell& cell);
// The two insertion effects: one after the other, side by side, or bypassed.
void insertion(Canvas& c, const Cell& cell);

} // namespace diagram
