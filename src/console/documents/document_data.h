#pragma once

#include <QByteArray>
#include <QByteArrayList>

#include "com/api.h"
#include "com/fixed_types.h"

struct EditorCore;
struct ModeImages;

// All that the editor has, as the bytes of a document. The kind is the number of an extension that EditorDocument
// registers. A document that is damaged or of another kind is refused before anything changes.

// Saves the user's own sound in place of the one that a compare or a choice plays.
KV_API bool saveEditorDocument(EditorCore& core, QByteArray& document, const ModeImages& own);
// Returns sounds and settings, but not the selected part.
KV_API QByteArray documentOfSounds(EditorCore& core);
// Returns hashes of all that the user edits, one for each section. Equal sounds have equal hashes. What changes without
// an edit is left out: the mode that is shown, the selected part, and the device's own state. Empty: the sounds can't
// be read.
enum EditedSection { ForBothModes, ForMultiMode, ForVoiceMode };
KV_API QByteArrayList hashesOfEditedSounds(EditorCore& core, const ModeImages& own); // own: as in saveEditorDocument()
KV_API HRESULT testEditorDocument(EditorCore& core, const QByteArray& document, int kind); // like DSL_loadTest
KV_API bool loadEditorDocument(EditorCore& core, const QByteArray& document, int kind);
