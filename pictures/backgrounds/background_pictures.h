#pragma once

#include "strips/strip_table.h"

// Draws the backgrounds that the description beside a form names.
void drawBackgrounds(const QString& formFile, const QList<Strip>& strips, const QString& directory);

// Writes where the captions of all pages stand, a line of C++ for each, for what changes them while the program runs.
void listCaptions(const QStringList& formFiles, const QList<Strip>& strips, const QString& file);
