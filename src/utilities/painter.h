#pragma once

#include <QPainter>
#include <QPixmap>

#include "com/api.h"

namespace NS_Utilities {

// Paints off screen for a widget. The destructor shows the result on the widget.
class KV_API JPainter : public QPainter {
public:
    explicit JPainter(QWidget* widget);
    ~JPainter();

private:
    QWidget* widget;
    QPixmap pixmap;
};

} // namespace NS_Utilities
