/*
 * Loads a picture and gives its size in logical pixels: 200 pixels at ratio 2 count as 100.
 */
#include "effect_framework/drawing/bitmap.h"

#include "utilities/picture.h"

JBitmap::JBitmap(int id, const QString& path) : m_id(id), m_pixmap(picture(path)) {}

JRect JBitmap::rect() const
{
    const QSize size = m_pixmap.deviceIndependentSize().toSize();
    return {0, 0, size.width(), size.height()};
}
