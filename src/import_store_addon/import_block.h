#pragma once

#include <optional>

#include <QList>

#include "com/api.h"

class QMimeData;

// Entries of the import list on their way to a user bank, by their places in the list that is shown.
struct KV_API ImportBlock {
    quint32 window = 0;    // the window that they come from
    bool isFolder = false; // the only entry stands for all of its folder
    QList<int> entries;

    // Takes a block only if all of it is as it should be: the data may come from another program.
    static std::optional<ImportBlock> from(const QMimeData& data);
    QMimeData* toMimeData() const;
};
