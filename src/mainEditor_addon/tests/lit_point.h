#pragma once

#include <QCoreApplication>
#include <QEnterEvent>

#include "widgets/graphs/CGraphEdit.h"

// Returns the handle of the graph that lights up while the pointer is on the control. -1: none. No two handles may
// share a place.
inline int litPoint(CGraphEdit& graph, QWidget& control)
{
    constexpr int MostPoints = 10;
    QEnterEvent enter({}, {}, {});
    QCoreApplication::sendEvent(&control, &enter);
    const QImage lit = graph.grab().toImage();
    QEvent leave(QEvent::Leave);
    QCoreApplication::sendEvent(&control, &leave);

    int point = -1;
    while (graph.setSpotlight(point), graph.grab().toImage() != lit && point < MostPoints)
        ++point;
    graph.setSpotlight(-1);
    return point;
}
