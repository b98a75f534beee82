#pragma once

#include <map>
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

// Notes that the current multi is no longer the one in the document's file.
void noteOtherMulti(EditorCore& core);
