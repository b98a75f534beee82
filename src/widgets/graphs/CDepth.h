#pragma once

#include <QColor>
#include <QWidget>

#include "widgets/foundation/double_buffered.h"

// Shows how far a controller moves a value. The controller's lowest position is at the left.
class KV_API CDepth : public DoubleBuffered<QWidget> {
    Q_OBJECT
    Q_PROPERTY(QColor lineColor READ lineColor WRITE setLineColor)

public:
    explicit CDepth(QWidget* parent = nullptr, const char* name = nullptr);

    void repaintScreenPrimitive(QPainter& painter) override;

    QColor lineColor() const { return m_lineColor; }
    int getGraphType() const { return m_graphType; }
    void setLineColor(const QColor& color) { m_lineColor = color; }
    void setGraphType(int type); // 0: the controller moves nothing in its middle position. Else: in its lowest one.

public slots:
    void setDepthParam(int value);

private:
    QColor m_lineColor = Qt::black;
    int m_depth = 0; // 0 to 127, 64 moves nothing
    int m_graphType = 0;
};
