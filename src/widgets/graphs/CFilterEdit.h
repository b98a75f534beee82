#pragma once

#include "widgets/graphs/CGraphEdit.h"

// What an element's filter lets through. Its handles drag the cutoff frequency with the resonance, and the
// distance of a second cutoff. The named addresses are those of resonance, cutoff and distance.
class KV_API CFilterEdit : public CGraphEdit {
    Q_OBJECT

public:
    explicit CFilterEdit(QWidget* parent = nullptr, const char* name = nullptr);

public slots:
    void setType(int type);
    // The parameter has changed. The graph also learns of it by itself.
    void setFreq(int) { reloadMemoryAPIValues(); }
    void setReso(int) { reloadMemoryAPIValues(); }
    void setDistance(int) { reloadMemoryAPIValues(); }

protected:
    QList<Source> handleSources() const override;
    void UpdatePoints(PointList& points) override;
    void DrawLines(QPainter& painter, const PointList& points) override;

private:
    int m_filterType = 0;
};
