#pragma once

#include "console/name_map/named_values.h"

// Where a change is marked as edited. All but Nowhere mark the document as a whole, too.
enum class EditedData { Nowhere, Document, Global, Multi, Voice };

// In voice mode most values of the multi stand for others, and a change of those is redirected to the multi's address.
EditedData editedData(ValueAddress changed, bool voiceMode, bool redirected);
EditedData editedData(NamedValues& memory, ValueAddress address, short channel); // in the mode that is shown

// Which part's voice the value belongs to; -1 if to none. In voice mode, the one that is heard has also what belongs to
// a multi else.
int partOfVoice(NamedValues& memory, const TMemLeaf& value, EditedData data);
// Whether the part's sound has the value: its voice, or its own settings in the multi.
bool isSoundOfPart(NamedValues& memory, ValueAddress address, short channel, int part);
bool isOfArpeggio(short element);
