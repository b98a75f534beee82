#pragma once

#include "canvas.h"

#include <functional>

// Draws NAME.png and, twice as large, NAME@2x.png, to be looked at. Beside each lies NAME.pixels, which the program
// paints as it is: width, height, QImage::Format, pixels.
void savePicture(const QString& name, const QSizeF& size, const std::function<void(Canvas&)>& draw);

// Draws a picture at one scale.
QImage drawPicture(const QSizeF& size, double scale, const std::function<void(Canvas&)>& draw);
