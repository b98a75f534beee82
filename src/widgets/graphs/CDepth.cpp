#include "widgets/graphs/CDepth.h"

#include "widgets/graphs/graph_line.h"

CDepth::CDepth(QWidget* parent, const char* name) : DoubleBuffered(parent)
{
    setObjectName(QString::fromUtf8(name));
}

void CDepth::setGraphType(int type)
{
    m_graphType = type;
    redraw();
}

void CDepth::setDepthParam(int value)
{
    if (value < 0 || value > 127)
        return;
    m_depth = value;
    redraw();
}

void CDepth::repaintScreenPrimitive(QPainter& painter)
{
    const double middle = height() / 2.0;
    const double rise = 2.0 * (m_depth - 64) * height() / 127;
    fitGraph(painter, size());
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(graphPen(m_lineColor));
    painter.drawPolyline(lineWithinEdges(size(), m_graphType == 0 ? middle + rise : middle, middle - rise));
}
