#pragma once

#include <QColor>
#include <QWidget>

#include "widgets/foundation/double_buffered.h"

// Shows how the strength of a key press turns into velocity. The softest press is at the left.
class KV_API CVelocitySense : public DoubleBuffered<QWidget> {
    Q_OBJECT
    Q_PROPERTY(QColor lineColor READ lineColor WRITE setLineColor)

public:
    explicit CVelocitySense(QWidget* parent = nullptr, const char* name = nullptr);

    void repaintScreenPrimitive(QPainter& painter) override;

    QColor lineColor() const { return m_lineColor; }
    void setLineColor(const QColor& color) { m_lineColor = color; }

public slots:
    void depthValue(int value);
    void offsetValue(int value);
    // Only notes the position. offsetValue(), which is called next, redraws.
    void offsetDrawLinePos(int position) { m_offsetLinePos = position; }

private:
    QColor m_lineColor = Qt::black;
    int m_depth = 0;
    int m_offset = 0;
    int m_offsetLinePos = 0;
};
