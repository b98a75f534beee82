#pragma once

class EditorMemory;

namespace CMA {
class Assistant;
}

// Each names the parameters of one device model, and says which of them have gaps in their values or choose an
// effect's type, and what they stand for in voice mode.
void nameSystemParameters(EditorMemory& memory, CMA::Assistant& device);
void nameMultiParameters(EditorMemory& memory, CMA::Assistant& device);
void nameArpeggioParameters(EditorMemory& memory, CMA::Assistant& device);
void nameVoiceParameters(EditorMemory& memory, CMA::Assistant& device);

// What the interface holds itself: the editor's state, edit marks and meters.
void nameEditorValues(EditorMemory& memory);

// The names that the information line shows of the blocks themselves.
void nameModelBlocks(CMA::Assistant& device);
