#pragma once

#include <QString>

#include "com/api.h"

// The folder "Before Start" in the user's documents folder. Before each transfer that fetches something, the editor
// saves there all that it has: no transfer can be undone, and what the editor believes of the device is sometimes
// wrong.
namespace BeforeStart {

// Saves the document there. Returns why that has failed, or an empty text.
KV_API QString keep(const QByteArray& document, const QString& title);

KV_API bool hasCopy(const QString& path); // Returns whether the file is one of these copies.

} // namespace BeforeStart
