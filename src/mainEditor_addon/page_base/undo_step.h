#pragma once

#include <QList>

#include "com/api.h"
#include "console/name_map/value_address.h"

class ZebIMemAPI;

struct PartValue {
    ValueAddress address;
    int part = 0;
};

// Makes one undo step of values that are about to change.
KV_API void pushUndoStep(ZebIMemAPI& memory, const QList<PartValue>& values);
