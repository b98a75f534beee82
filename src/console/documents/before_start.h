#pragma once

#include <QString>

#include "com/api.h"

// The folder "Before Start" among people's documents. It has what the editor had before each transfer that fetched
// something: none can be undone, and what the editor believes of the device is sometimes wrong.
namespace BeforeStart {

// Nothing, or why the document can't be put there.
KV_API QString keep(const QByteArray& document, const QString& title);

KV_API bool hasCopy(const QString& path); // one of its own, not what people have saved there

} // namespace BeforeStart
