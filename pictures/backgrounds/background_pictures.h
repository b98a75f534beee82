#pragma once

#include "strips/strip_table.h"

// Draws the backgrounds that the description beside the form lists.
void drawBackgrounds(const QString& formFile, const QList<Strip>& strips, const QString& directory);

// Writes the places of the captions of all pages, a line of C++ for each. The program needs them to change captions
// while it runs.
void listCaptions(const QStringList& formFiles, const QList<Strip>& strips, const QString& file);
