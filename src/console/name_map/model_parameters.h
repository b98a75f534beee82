#pragma once

class NamedValues;

namespace CMA {
class Assistant;
}

// Each binds the named parameters of one device model to their values, and says which of them have gaps in their values
// or choose an effect's type, and what they stand for in voice mode.
void bindSystemParameters(NamedValues& memory, CMA::Assistant& device);
void bindMultiParameters(NamedValues& memory, CMA::Assistant& device);
void bindArpeggioParameters(NamedValues& memory, CMA::Assistant& device);
void bindVoiceParameters(NamedValues& memory, CMA::Assistant& device);

// Adds the values that the interface holds itself: the editor's state, edit marks and meters.
void addEditorValues(NamedValues& memory);

// Gives the blocks the names that the information line shows.
void nameModelBlocks(CMA::Assistant& device);
