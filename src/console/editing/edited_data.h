#pragma once

#include "console/name_map/named_values.h"

// Where a change is marked as edited. All except Nowhere mark the document as a whole, too.
enum class EditedData { Nowhere, Document, Global, Multi, Voice };

// Returns where a change of this value is marked. In voice mode, most addresses of the multi stand for values of the
// voice or the settings. redirected: this address does so.
EditedData editedData(ValueAddress changed, bool voiceMode, bool redirected);
EditedData editedData(NamedValues& memory, ValueAddress address, short channel); // The same for the mode that is shown.

// Returns the part whose voice has the value, or -1. In voice mode, effects and arpeggio of the multi belong to the
// voice of part 0.
int partOfVoice(NamedValues& memory, const TMemLeaf& value, EditedData data);
// Returns whether the part's sound has the value: its voice, or its settings in the multi.
bool isSoundOfPart(NamedValues& memory, ValueAddress address, short channel, int part);
bool isOfArpeggio(short element);
