#pragma once

class NamedValues;

namespace CMA {
class Assistant;
}

// These four functions bind named parameters to their values in the device model. They also register which parameters
// have gaps between their values, which ones choose an effect's type, and which ones stand for others in voice mode.
void bindSystemParameters(NamedValues& memory, CMA::Assistant& device);
void bindMultiParameters(NamedValues& memory, CMA::Assistant& device);
void bindArpeggioParameters(NamedValues& memory, CMA::Assistant& device);
void bindVoiceParameters(NamedValues& memory, CMA::Assistant& device);

// Adds the values that the interface holds itself: the editor's state, edit marks and meters.
void addEditorValues(NamedValues& memory);

// Gives the blocks the names that the information line shows.
void nameModelBlocks(CMA::Assistant& device);
