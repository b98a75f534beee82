#include "picture_file.h"

#include <QDir>
#include <QFileInfo>
#include <QImage>
#include <cmath>

QImage drawPicture(const QSizeF& size, double scale, const std::function<void(Canvas&)>& draw)
{
    QImage image(int(std::ceil(size.width() * scale)), int(std::ceil(size.height() * scale)),
                 QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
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
        const QString file = name + (scale == 1 ? ".png" : "@2x.png");
        if (!drawPicture(size, scale, draw).save(file))
            qFatal("cannot write %s", qPrintable(file));
    }
}
