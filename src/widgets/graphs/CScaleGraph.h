#pragma once

#include "widgets/graphs/CGraphEdit.h"

// Shows how a value changes along the keyboard: break points, each with a key and an offset. Their named addresses
// come in pairs, from the lowest key to the highest.
class KV_API CScaleGraph : public CGraphEdit {
    Q_OBJECT

public:
    explicit CScaleGraph(QWidget* parent = nullptr, const char* name = nullptr);

protected:
    QList<Source> handleSources() const override;
    void UpdatePoints(PointList& points) override;
    void DrawLines(QPainter& painter, const PointList& points) override;
    void calcPoint(GraphPoint& point, const QPoint& pointer) override;
    int findPoint(const QPoint& pointer) const override;
    int getCrossCursorPixmapIndex(int point) const override;
    QList<CSimpleNotifier*> resetOrder() const override;
};
