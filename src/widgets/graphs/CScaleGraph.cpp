#include "widgets/graphs/CScaleGraph.h"

#include <algorithm>
#include <cstdlib>

#include <QPainter>

CScaleGraph::CScaleGraph(QWidget* parent, const char* name) : CGraphEdit(parent, name) {}

QList<CGraphEdit::Source> CScaleGraph::handleSources() const
{
    QList<Source> sources;
    for (int i = 0; i < notifiers().size(); i += 2)
        sources.append({i, i + 1});
    return sources;
}

// All keys have the same scale, although a key may have limits of its own between its neighbours.
void CScaleGraph::UpdatePoints(PointList& points)
{
    const int lowest = points.first().x.minimum;
    const int highest = points.last().x.maximum;
    for (auto& [key, offset] : points) {
        key.position = 2 + Axis{nullptr, key.value, lowest, highest}.scaled(0, width() - 6);
        offset.position = offset.scaled(graphHeight() - 4, 2);
    }
}

void CScaleGraph::DrawLines(QPainter& painter, const PointList& points)
{
    QPolygonF line{{-1, double(points.first().y.position)}};
    for (const auto& [key, offset] : points)
        line.append({double(key.position), double(offset.position)});
    line.append({double(width()), line.last().y()});
    painter.drawPolyline(line);
}

// A break point goes to the pointer's place. If the drag only went up or down, it keeps its key.
void CScaleGraph::calcPoint(GraphPoint& point, const QPoint& pointer)
{
    CGraphEdit::calcPoint(point, pointer);
    if (pointer.x() == m_xDrag.pointer)
        return;
    const int lowest = points().first().x.minimum;
    const int highest = points().last().x.maximum;
    point.x.value = point.x.bound(lowest + (highest - lowest) * pointer.x() / (width() - 6));
}

int CScaleGraph::findPoint(const QPoint& pointer) const
{
    constexpr int Reach = 2;
    const auto found = std::find_if(points().crbegin(), points().crend(), [&](const GraphPoint& point) {
        return std::abs(point.x.position - pointer.x()) <= Reach && std::abs(point.y.position - pointer.y()) <= Reach;
    });
    return static_cast<int>(points().crend() - found) - 1;
}

// A break point cannot go onto its neighbour.
int CScaleGraph::getCrossCursorPixmapIndex(int point) const
{
    constexpr int Left = 4;
    constexpr int Right = 2;
    int directions = CGraphEdit::getCrossCursorPixmapIndex(point);
    const int key = points()[point].x.value;
    if (point > 0 && points()[point - 1].x.value + 1 == key)
        directions &= ~Left;
    if (point + 1 < points().size() && points()[point + 1].x.value - 1 == key)
        directions &= ~Right;
    return directions;
}

// A key can be limited until its neighbours have made room. So all keys are set as often as there are break points.
QList<CSimpleNotifier*> CScaleGraph::resetOrder() const
{
    QList<CSimpleNotifier*> order = CGraphEdit::resetOrder();
    const QList<CSimpleNotifier*> keys = order.first(points().size());
    for (qsizetype pass = 1; pass < points().size(); ++pass)
        order = keys + order;
    return order;
}
