#pragma once

#include <QPixmap>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

// A picture of an effect. The effect gives it its number.
class KV_API JBitmap {
public:
    JBitmap(int id, const QString& path);

    int id() const { return m_id; }
    const QPixmap& pixmap() const { return m_pixmap; }
    JRect rect() const; // The picture's size at (0, 0), in logical pixels.

private:
    int m_id;
    QPixmap m_pixmap;
};
