#include "widgets/graphs/CFollow.h"

#include "widgets/graphs/graph_line.h"

CFollow::CFollow(QWidget* parent, const char* name) : DoubleBuffered(parent)
{
    setObjectName(QString::fromUtf8(name));
}

void CFollow::centerNotePos(int position)
{
    m_centerPosition = position;
    redraw();
}

void CFollow::sensitivityParam(int position)
{
    comeToFront();
    m_sensitivity = position;
    redraw();
}

// Passes only the graphs that share this place. A cover above them stays above.
void CFollow::comeToFront()
{
    if (!parentWidget())
        return;
    for (CFollow* other : parentWidget()->findChildren<CFollow*>(Qt::FindDirectChildrenOnly))
        if (other != this && other->geometry() == geometry())
            other->stackUnder(this);
}

void CFollow::repaintScreenPrimitive(QPainter& painter)
{
    fitGraph(painter, size());
    painter.setRenderHint(QPainter::Antialiasing);
    const double middle = height() / 2.0;
    if (m_isDrawCenterline) {
        painter.setPen(graphPen(QColor(255, 128, 0)));
        painter.drawLine(QPointF(m_centerPosition, height()), QPointF(m_centerPosition, middle));
    }
    const double slope = (2.0 * m_sensitivity - height()) / width();
    painter.setPen(graphPen(m_lineColor));
    painter.drawLine(QPointF(0, middle - slope * m_centerPosition),
                     QPointF(width(), middle + slope * (width() - m_centerPosition)));
}
