#pragma once

#include <memory>

#include <QList>

#include "com/api.h"
#include "console/name_map/value_address.h"

class QBuffer;
class ZebIMemAPI;

struct PartValue {
    ValueAddress address;
    int part = 0;
};

// Makes an undo step of the values as they are now. Push it when they have changed.
KV_API std::unique_ptr<QBuffer> undoStep(ZebIMemAPI& memory, const QList<PartValue>& values);
// Pushes an undo step of values that are about to change.
KV_API void pushUndoStep(ZebIMemAPI& memory, const QList<PartValue>& values);
