#pragma once

#include <QPainter>
#include <QPixmap>

#include "com/api.h"

namespace NS_Utilities {

// Paints a widget off screen, and shows the result when it is destroyed.
class KV_API JPainter : public QPainter {
public:
    explicit JPainter(QWidget* widget);
    ~JPainter();

private:
    QWidget* widget;
    QPixmap pixmap;
};

} // namespace NS_Utilities
