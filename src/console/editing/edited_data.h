#pragma once

#include "console/name_map/value_address.h"

// Where a change is marked as edited. All but Nowhere mark the document as a whole, too.
enum class EditedData { Nowhere, Document, Global, Multi, Voice };

// In voice mode most values of the multi stand for others, and a change of those is redirected to the multi's address.
EditedData editedData(ValueAddress changed, bool voiceMode, bool redirected);
