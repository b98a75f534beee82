#pragma once

#include "widgets/equalizer/CEqCurve.h"

// The five bands of the master equaliser, with the named addresses gain, frequency, Q and shape for each;
// the shape is empty for the inner bands. The outer bands are shelves or peaks.
class KV_API CMasterEqCurve : public CEqCurve {
    Q_OBJECT

public:
    explicit CMasterEqCurve(QWidget* parent = nullptr, const char* name = nullptr);

    CSimpleNotifier* getShaIndex(int band) const; // The parameter of the shape, null for an inner band.
    int getShaParameter(int band) const { return valueOf(getShaIndex(band)); }
    void setShape(int shape, int band); // 0: shelf, 1: peak.

protected:
    QList<Band> bandsOf(const QList<CSimpleNotifier*>& parameters) const override;
    EqShape shapeOf(int band) const override;
};
