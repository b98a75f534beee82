#include "utilities/painter.h"

#include <QWidget>

using namespace NS_Utilities;

JPainter::JPainter(QWidget* widget) : widget(widget), pixmap(widget->size() * widget->devicePixelRatio())
{
    pixmap.setDevicePixelRatio(widget->devicePixelRatio());
    pixmap.fill(Qt::transparent);
    begin(&pixmap);
    setFont(widget->font());
    setPen(widget->palette().color(widget->foregroundRole()));
    setBackground(widget->palette().brush(widget->backgroundRole()));
}

JPainter::~JPainter()
{
    end();
    QPainter(widget).drawPixmap(0, 0, pixmap);
}
