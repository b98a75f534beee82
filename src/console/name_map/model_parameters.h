#pragma once

class EditorMemory;

namespace CMA {
class Assistant;
}

// Each binds the named parameters of one device model to their values, and says which of them have gaps in their values
// or choose an effect's type, and what they stand for in voice mode.
void bindSystemParameters(EditorMemory& memory, CMA::Assistant& device);
void bindMultiParameters(EditorMemory& memory, CMA::Assistant& device);
void bindArpeggioParameters(EditorMemory& memory, CMA::Assistant& device);
void bindVoiceParameters(EditorMemory& memory, CMA::Assistant& device);

// What the interface holds itself: the editor's state, edit marks and meters.
void addEditorValues(EditorMemory& memory);

// The names that the information line shows of the blocks themselves.
void nameModelBlocks(CMA::Assistant& device);
