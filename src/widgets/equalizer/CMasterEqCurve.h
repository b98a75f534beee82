#pragma once

#include "widgets/equalizer/CEqCurve.h"

// The five bands of the master equaliser, with the named addresses gain, frequency, Q and shape for each;
// the shape is empty for the inner bands. The outer bands are shelves or peaks.
class KV_API CMasterEqCurve : public CEqCurve {
    Q_OBJECT

public:
    explicit CMasterEqCurve(QWidget* parent = nullptr, const char* name = nullptr);

protected:
    QList<Band> bandsOf(const QList<CSimpleNotifier*>& parameters) const override;
    EqShape shapeOf(int band) const override;
};
