#pragma once

#include "canvas.h"

#include <functional>

// Draws NAME.png and, twice as large, NAME@2x.png. These are for looking at the pictures. For the program, it writes
// NAME.pixels and NAME@2x.pixels, which can be painted as they are: width, height, QImage::Format, pixels.
void savePicture(const QString& name, const QSizeF& size, const std::function<void(Canvas&)>& draw);

// Draws a picture at one scale.
QImage drawPicture(const QSizeF& size, double scale, const std::function<void(Canvas&)>& draw);
