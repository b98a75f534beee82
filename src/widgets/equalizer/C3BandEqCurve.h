#pragma once

#include "widgets/equalizer/CEqCurve.h"

// The equaliser of a part: low shelf, peak and high shelf. The named addresses are the Q of the peak, then
// frequency and gain for each band.
class KV_API C3BandEqCurve : public CEqCurve {
    Q_OBJECT

public:
    explicit C3BandEqCurve(QWidget* parent = nullptr, const char* name = nullptr);

protected:
    QList<Band> bandsOf(const QList<CSimpleNotifier*>& parameters) const override;
    EqShape shapeOf(int band) const override;
};
