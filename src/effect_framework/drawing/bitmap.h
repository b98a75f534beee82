#pragma once

#include <QPixmap>

#include "com/api.h"

// A picture of an effect, known by a number that the effect gives it.
class KV_API JBitmap {
public:
    JBitmap(int id, const QString& path);

    int id() const { return m_id; }
    const QPixmap& pixmap() const { return m_pixmap; }

private:
    int m_id;
    QPixmap m_pixmap;
};
