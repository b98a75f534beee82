#include "widgets/graphs/graph_line.h"

#include <algorithm>

#include <QPainter>

QPen graphPen(const QColor& color)
{
    return QPen(color, 0.85);
}

void fitGraph(QPainter& painter, const QSize& size)
{
    painter.translate(0.5, 0.5);
    painter.scale((size.width() - 1.0) / size.width(), (size.height() - 1.0) / size.height());
}

QPolygonF lineWithinEdges(const QSizeF& size, double leftY, double rightY)
{
    const auto within = [&](double y) { return std::clamp(y, 0.0, size.height()); };
    QPolygonF line{{0, within(leftY)}};
    const double firstEdge = leftY < rightY ? 0 : size.height();
    for (const double edge : {firstEdge, size.height() - firstEdge})
        if ((leftY < edge) != (rightY < edge))
            line.append({size.width() * (edge - leftY) / (rightY - leftY), edge});
    line.append({size.width(), within(rightY)});
    return line;
}
