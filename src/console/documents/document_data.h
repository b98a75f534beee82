#pragma once

#include <QByteArray>

#include "com/api.h"
#include "com/fixed_types.h"

struct EditorCore;
struct ModeImages;

// All that the editor has, as the bytes of a document. Their kinds are those that EditorDocument registers. A document
// that is none of its kind, or damaged, is refused before anything changes.

// Own sounds take the place of what is heard.
KV_API bool saveEditorDocument(EditorCore& core, QByteArray& document, const ModeImages& own);
KV_API QByteArray documentOfSounds(EditorCore& core); // and settings: not of what people look at
KV_API HRESULT testEditorDocument(EditorCore& core, const QByteArray& document, int kind); // as DSL_loadTest
KV_API bool loadEditorDocument(EditorCore& core, const QByteArray& document, int kind);
