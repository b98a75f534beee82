#pragma once

#include <QPen>
#include <QPolygonF>

#include "com/api.h"

class QPainter;

// How all graphs draw their curves.

KV_API QPen graphPen(const QColor& color);

// Shrinks the coordinates by half a pixel at each edge, so that a curve along an edge is seen whole.
KV_API void fitGraph(QPainter& painter, const QSize& size);

// A straight line across a graph. Where it would leave the graph, it follows the upper or lower edge.
KV_API QPolygonF lineWithinEdges(const QSizeF& size, double leftY, double rightY);
