#pragma once

#include "strips/cell.h"

// The moving parts and lamps on the panels of the modelled effects. The words of a cell say what to draw: the first one
// is the effect's folder.
namespace effect {

// The second word says where the arc of the value starts. The word "dimmed" fades the knob.
void knob(Canvas& c, const Cell& cell);
// A knob with a long pointer, which can be gripped at both ends.
void lever(Canvas& c, const Cell& cell);
void slideSwitch(Canvas& c, const Cell& cell);

// The cells of the following drawings don't name an effect.

// Two words side by side; the chosen one stands on the key.
void wordSwitch(Canvas& c, const Cell& cell);
void thumb(Canvas& c, const Cell& cell);
void levelLamp(Canvas& c, const Cell& cell);
void needle(Canvas& c, const Cell& cell);
void matrixLamp(Canvas& c, const Cell& cell);
// One character of the word in each row.
void letter(Canvas& c, const Cell& cell);
// One word in each row, light on a dark display.
void lightName(Canvas& c, const Cell& cell);

} // namespace effect
