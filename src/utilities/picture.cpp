#include "utilities/picture.h"

#include <QGuiApplication>
#include <QImage>
#include <QPixmapCache>

namespace {

constexpr int cacheLimit = 64 * 1024; // kilobytes; the largest picture alone takes 11000

QString sharpName(const QString& name)
{
    const auto dot = name.lastIndexOf('.');
    return dot < 0 ? name + "@2x" : name.left(dot) + "@2x" + name.mid(dot);
}

QPixmap load(const QString& name)
{
    if (qGuiApp->devicePixelRatio() > 1) {
        if (QImage sharp(sharpName(name)); !sharp.isNull()) {
            sharp.setDevicePixelRatio(2);
            return QPixmap::fromImage(std::move(sharp));
        }
    }
    return QPixmap::fromImage(QImage(name));
}

} // namespace

QPixmap picture(const QString& name)
{
    QPixmap pixmap;
    if (QPixmapCache::find(name, &pixmap))
        return pixmap;

    pixmap = load(name);
    if (!pixmap.isNull()) {
        if (QPixmapCache::cacheLimit() < cacheLimit)
            QPixmapCache::setCacheLimit(cacheLimit);
        QPixmapCache::insert(name, pixmap);
    }
    return pixmap;
}
