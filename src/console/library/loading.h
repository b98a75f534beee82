#pragma once

#include <map>
#include <optional>
#include <string>

#include <QStringList>

#include "com/api.h"
#include "com/fixed_types.h"

class NamedValues;
struct EditorCore;

// Sounds from presets and files. The operations are those of ZebIMemAPI.

KV_API HRESULT loadMixingContent(EditorCore& core, const QByteArray& data, int number);
KV_API HRESULT loadPresetMulti(EditorCore& core, int bank, int number);
KV_API HRESULT contentNames(NamedValues& memory, const QByteArray& data, QStringList* names);
KV_API HRESULT importFileEntries(NamedValues& memory, const QString& path,
                                 std::map<unsigned int, std::string>* entries);
KV_API HRESULT importFileEntry(NamedValues& memory, const QString& path, int number, QByteArray* data);

// Keeps a copy of all sounds if the user has edited the voice of this part, or, without a part, anything of the multi.
// Call it before another one takes its place for good.
void keepEdited(EditorCore& core, std::optional<int> part = {});

// Notes that the current multi is no longer the one in the document's file.
void noteOtherMulti(EditorCore& core);
