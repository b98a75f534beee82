#include "widgets/graphs/CVelocitySense.h"

#include "widgets/graphs/graph_line.h"

CVelocitySense::CVelocitySense(QWidget* parent, const char* name) : DoubleBuffered(parent)
{
    setObjectName(QString::fromUtf8(name));
}

void CVelocitySense::depthValue(int value)
{
    m_depth = value;
    redraw();
}

void CVelocitySense::offsetValue(int value)
{
    m_offset = value;
    redraw();
}

void CVelocitySense::repaintScreenPrimitive(QPainter& painter)
{
    constexpr int Neutral = 64;
    constexpr int Highest = 127;
    fitGraph(painter, size());
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(graphPen(QColor(255, 128, 0)));
    painter.drawLine(QPointF(0, m_offsetLinePos), QPointF(width(), m_offsetLinePos));

    const double softest = m_offset == Highest ? 1 : (m_offset - Neutral) / double(Neutral);
    const double hardest = softest + m_depth / double(Neutral);
    painter.setPen(graphPen(m_lineColor));
    painter.drawPolyline(lineWithinEdges(size(), height() * (1 - softest), height() * (1 - hardest)));
}
