#include "utilities/picture.h"

#include <QGuiApplication>
#include <QImage>
#include <QPixmapCache>
#include <QResource>

namespace {

QString sharpName(const QString& name)
{
    const auto dot = name.lastIndexOf('.');
    return dot < 0 ? name + "@2x" : name.left(dot) + "@2x" + name.mid(dot);
}

// What the build made of a picture: its width, its height and its format, then its pixels.
QImage embedded(const QString& name)
{
    const QResource file(name.left(name.lastIndexOf('.')) + ".pixels");
    if (!file.isValid())
        return {};
    auto* bytes = new QByteArray(file.uncompressedData()); // Copies nothing if the file isn't compressed.
    if (reinterpret_cast<quintptr>(bytes->constData()) % alignof(quint32) != 0)
        bytes->detach();
    const auto* header = reinterpret_cast<const qint32*>(bytes->constData());
    return QImage(
        reinterpret_cast<const uchar*>(header + 3), header[0], header[1], static_cast<QImage::Format>(header[2]),
        [](void* used) { delete static_cast<QByteArray*>(used); }, bytes);
}

QImage read(const QString& name)
{
    const QImage image = embedded(name);
    return image.isNull() ? QImage(name) : image;
}

QPixmap load(const QString& name)
{
    QImage image;
    if (qGuiApp->devicePixelRatio() > 1) {
        image = read(sharpName(name));
        image.setDevicePixelRatio(2);
    }
    return QPixmap::fromImage(image.isNull() ? read(name) : std::move(image));
}

} // namespace

QPixmap picture(const QString& name)
{
    QPixmap pixmap;
    if (QPixmapCache::find(name, &pixmap))
        return pixmap;
    pixmap = load(name);
    if (!pixmap.isNull())
        QPixmapCache::insert(name, pixmap);
    return pixmap;
}

void forgetPicture(const QString& name)
{
    QPixmapCache::remove(name);
}
