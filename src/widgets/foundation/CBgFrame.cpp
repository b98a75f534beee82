#include "widgets/foundation/CBgFrame.h"

CBgFrame::CBgFrame(QWidget* parent, const char* name) : DoubleBuffered(parent)
{
    setObjectName(QString::fromUtf8(name));
}

void CBgFrame::setBackgroundPixmap(const QPixmap& pixmap)
{
    m_backgroundPixmap = pixmap;
    redraw();
}

void CBgFrame::repaintScreenPrimitive(QPainter& painter)
{
    painter.drawPixmap(0, 0, m_backgroundPixmap);
}

void CBgFrame::paintEvent(QPaintEvent* event)
{
    QFrame::paintEvent(event);
}
