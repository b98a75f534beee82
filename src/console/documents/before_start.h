#pragma once

#include <QString>

#include "com/api.h"

// The folder "Before Start" in the user's documents folder. Before each transfer that fetches something, the editor
// saves there all that it has: no transfer can be undone, and what the editor believes of the device is sometimes
// wrong. It does so, too, before another sound is chosen in place of one that the user has edited. Of each kind, the 30
// newest copies stay, so that an evening with many choices leaves those of transfers.
namespace BeforeStart {

enum Cause { Transfer, Choice };

// Saves the document there. Returns why that has failed, or an empty text.
KV_API QString keep(const QByteArray& document, const QString& title, Cause cause = Transfer);

KV_API bool hasCopy(const QString& path); // Returns whether the file is one of these copies.

} // namespace BeforeStart
