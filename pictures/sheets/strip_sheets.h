#pragma once

#include "strips/strip_table.h"

// Draws the strips of a folder with their states side by side. Of long strips, it draws only some states.
void drawStripSheet(const QList<Strip>& strips, const QString& folder, const QString& pictures,
                    const QString& directory);
