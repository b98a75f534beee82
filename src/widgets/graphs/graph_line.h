#pragma once

#include <QPen>
#include <QPolygonF>

#include "com/api.h"

class QPainter;

// How all graphs draw their curves.

KV_API QPen graphPen(const QColor& color);

// Lets a picture whose edges lie at 0 and at the size's width and height end in the middle of the outermost
// pixels, so that a curve along an edge is seen whole.
KV_API void fitGraph(QPainter& painter, const QSize& size);

// A straight line across a graph that runs on along the upper or lower edge where it would leave the graph.
KV_API QPolygonF lineWithinEdges(const QSizeF& size, double leftY, double rightY);
