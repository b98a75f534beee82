#include "widgets/foundation/CBgFrame.h"

CBgFrame::CBgFrame(QWidget* parent, const char* name) : DoubleBuffered(parent)
{
    setObjectName(QString::fromUtf8(name));
}

void CBgFrame::setBackgroundPixmap(const QPixmap& pixmap)
{
    m_background = pixmap;
    redraw();
}

void CBgFrame::setBackgroundPicture(const QString& name)
{
    m_background = name;
    redraw();
}

QPixmap CBgFrame::finishedPicture() const
{
    const QPixmap& background = m_background.pixmap();
    const bool fits =
        background.devicePixelRatio() == devicePixelRatio() && background.deviceIndependentSize() == size();
    return fits ? background : QPixmap();
}

void CBgFrame::repaintScreenPrimitive(QPainter& painter)
{
    painter.drawPixmap(0, 0, m_background.pixmap());
}

void CBgFrame::paintEvent(QPaintEvent* event)
{
    QFrame::paintEvent(event);
}
