#include "utilities/images.h"

#include <algorithm>
#include <span>

#include <QPainter>
#include <QWidget>

#include "utilities/film_strip.h"
#include "utilities/picture.h"

namespace {

QRgb grey(QRgb colour)
{
    constexpr int darkest = 50;
    const int grey = std::max(darkest, (qRed(colour) * 56 + qGreen(colour) * 33 + qBlue(colour) * 11) / 100);
    return qRgba(grey, grey, grey, qAlpha(colour));
}

QRgb faded(QRgb colour)
{
    int hue, saturation, value;
    QColor::fromRgb(colour).getHsv(&hue, &saturation, &value);
    saturation -= static_cast<int>(saturation * 0.85f);
    value += static_cast<int>((255 - value) * 0.65f);
    return QColor::fromHsv(hue, saturation, value).rgb();
}

// Neighbouring pixels mostly have the same colour, so each run of equal pixels is converted once.
void convert(QImage& image, QRgb (*conversion)(QRgb))
{
    QRgb from = 0;
    QRgb to = conversion(from);
    for (int y = 0; y < image.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (QRgb& pixel : std::span(line, image.width())) {
            if (pixel != from) {
                from = pixel;
                to = conversion(from);
            }
            pixel = to;
        }
    }
}

} // namespace

QPixmap NS_Utilities::loadPixmap(const QString& name)
{
    for (const char* place : {":", ":/images/", "./images/"})
        if (const QPixmap found = picture(place + name); !found.isNull())
            return found;
    return {};
}

QImage NS_Utilities::applyGreyTransformation(const QPixmap& pixmap)
{
    // Transparent pixels stay transparent, so a disabled button has no box around it.
    QImage image = pixmap.toImage().convertToFormat(QImage::Format_ARGB32);
    convert(image, grey);
    return image;
}

void NS_Utilities::createDisabledImage(QWidget* widget, QPixmap* result)
{
    if (!widget || !result)
        return;
    QImage image = widget->grab().toImage().convertToFormat(QImage::Format_RGB32);
    convert(image, faded);
    *result = QPixmap::fromImage(std::move(image));
}

void NS_Utilities::drawPartialPixmap(QPainter& painter, const QPoint& cell, const QPixmap& pixmap, const QSize& grid,
                                     const QPoint* position)
{
    const FilmStrip strip(pixmap, grid.width(), grid.height());
    strip.draw(painter, position ? *position : QPoint(), cell.x(), cell.y());
}
