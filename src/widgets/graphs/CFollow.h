#pragma once

#include <QColor>
#include <QWidget>

#include "widgets/foundation/double_buffered.h"

// Shows how a value follows the keys: a slope through a centre note. It gets the positions of the faders beside and
// below it.
class KV_API CFollow : public DoubleBuffered<QWidget> {
    Q_OBJECT
    Q_PROPERTY(bool isDrawCenterline READ isDrawCenterline WRITE setIsDrawCenterline)
    Q_PROPERTY(QColor lineColor READ lineColor WRITE setLineColor)
    Q_PROPERTY(int centerPosition READ centerPosition WRITE setCenterPosition)

public:
    explicit CFollow(QWidget* parent = nullptr, const char* name = nullptr);

    void repaintScreenPrimitive(QPainter& painter) override;

    bool isDrawCenterline() const { return m_isDrawCenterline; }
    QColor lineColor() const { return m_lineColor; }
    int centerPosition() const { return m_centerPosition; }

    void setIsDrawCenterline(bool draw) { m_isDrawCenterline = draw; }
    void setLineColor(const QColor& color) { m_lineColor = color; }
    void setCenterPosition(int position) { m_centerPosition = position; }

public slots:
    void centerNotePos(int position);
    void sensitivityParam(int position); // Also brings this graph in front of the others that lie at its place.

private:
    void comeToFront();

    bool m_isDrawCenterline = true;
    QColor m_lineColor = Qt::black;
    int m_centerPosition = 0;
    int m_sensitivity = 0; // 0: the line rises; half the height: it is flat
};
