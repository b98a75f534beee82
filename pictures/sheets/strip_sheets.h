#pragma once

#include "strips/strip_table.h"

// Shows the strips of a folder with their states side by side; of long strips only some.
void drawStripSheet(const QList<Strip>& strips, const QString& folder, const QString& pictures,
                    const QString& directory);
