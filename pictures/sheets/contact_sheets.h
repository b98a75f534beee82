#pragma once

#include "strips/strip_table.h"

/**
 * Draws a form's controls over each of its backgrounds, at both scales. The pictures come from one
 * directory, and the sheets go into another.
 */
void drawContactSheets(const QString& formFile, const QList<Strip>& strips, const QString& sampleFile,
                       const QString& pictures, const QString& directory);
