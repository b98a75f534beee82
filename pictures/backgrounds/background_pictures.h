#pragma once

#include "strips/strip_table.h"

/** Draws the backgrounds that the description beside a form names. */
void drawBackgrounds(const QString& formFile, const QList<Strip>& strips, const QString& directory);
