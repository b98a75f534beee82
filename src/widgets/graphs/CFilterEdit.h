#pragma once

#include "widgets/graphs/CGraphEdit.h"

// Shows what an element's filter lets through. One handle drags the cutoff frequency and the resonance, another the
// distance of the second cutoff. The named addresses are those of resonance, cutoff and distance.
class KV_API CFilterEdit : public CGraphEdit {
    Q_OBJECT

public:
    explicit CFilterEdit(QWidget* parent = nullptr, const char* name = nullptr);

public slots:
    void setType(int type);
    // Show a value until its parameter changes.
    void setFreq(int value) { showValue(0, &GraphPoint::x, value); }
    void setReso(int value) { showValue(0, &GraphPoint::y, value); }
    void setDistance(int value) { showValue(1, &GraphPoint::x, value); }

protected:
    QList<Source> handleSources() const override;
    void UpdatePoints(PointList& points) override;
    void DrawLines(QPainter& painter, const PointList& points) override;

private:
    int m_filterType = 0;
};
