/*
 * Runs a drawing function on a transparent image and stores the result. Saving goes through both
 * scales, and each pass draws anew instead of enlarging, so that fine lines stay sharp. The same
 * image then goes into a PNG and a raw pixel file, and a failed write ends the program.
 */
#include "picture_file.h"

#include <QDir>
#include <QFileInfo>
#include <QImage>
#include <QPixmap>
#include <cmath>

namespace {

void check(bool isWritten, const QString& file)
{
    if (!isWritten)
        qFatal("cannot write %s", qPrintable(file));
}

void savePixels(const QImage& picture, const QString& name)
{
    // QPixmap needs a running QGuiApplication, so one must exist before pictures are saved.
    const QImage image = QPixmap::fromImage(picture).toImage(); // in the format of the screen
    const qint32 header[] = {image.width(), image.height(), image.format()};
    QFile file(name);
    check(file.open(QFile::WriteOnly), name);
    file.write(reinterpret_cast<const char*>(header), sizeof header);
    file.write(reinterpret_cast<const char*>(image.constBits()), image.sizeInBytes());
    // The results of the writes are not looked at. A short write shows here, as the file must hold
    // the 12 bytes of the header plus all pixels.
    check(file.flush() && file.size() == qint64(sizeof header) + image.sizeInBytes(), name);
}

} // namespace

QImage drawPicture(const QSizeF& size, double scale, const std::function<void(Canvas&)>& draw)
{
    // Rounds up so that no part of a pixel is cut off: a width of 10.5 gives 11 pixels at scale 1
    // and 21 at scale 2.
    QImage image(int(std::ceil(size.width() * scale)), int(std::ceil(size.height() * scale)),
                 QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    // Must come before the painter is made, which then takes coordinates in page units at either
    // scale.
    image.setDevicePixelRatio(scale);
    QPainter painter(&image);
    Canvas canvas(painter, scale);
    draw(canvas);
    return image;
}

void savePicture(const QString& name, const QSizeF& size, const std::function<void(Canvas&)>& draw)
{
    QDir().mkpath(QFileInfo(name).path());
    for (int scale : {1, 2}) {
        const QString file = name + (scale == 1 ? "" : "@2x");
        const QImage image = drawPicture(size, scale, draw);
        check(image.save(file + ".png"), file);
        savePixels(image, file + ".pixels");
    }
}
