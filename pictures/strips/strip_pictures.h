#pragma once

#include "strips/strip_table.h"

// Draws every strip of a folder into the given directory.
void drawStrips(const QList<Strip>& strips, const QString& folder, const QString& directory);
