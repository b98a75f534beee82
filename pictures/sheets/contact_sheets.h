#pragma once

#include "strips/strip_table.h"

// Draws sheets for looking at the pictures: every form's controls over each of its backgrounds, and the states of every
// strip, all at both scales. The pictures come from one directory, and the sheets go into another.
void drawContactSheets(const QStringList& formFiles, const QList<Strip>& strips, const QString& sampleFile,
                       const QString& pictures, const QString& directory);
