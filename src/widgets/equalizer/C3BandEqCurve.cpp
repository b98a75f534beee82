/*
 * Sets up the common equaliser curve with three coloured bands, two shelves around a peak, and
 * gives the Q to the peak alone.
 */
#include "widgets/equalizer/C3BandEqCurve.h"

#include "widgets/equalizer/q_indexes.h"

C3BandEqCurve::C3BandEqCurve(QWidget* parent, const char* name)
    : CEqCurve(parent, name,
               {{.normal = {120, 8, 10}, .dragged = {255, 0, 0}},
                {.normal = {5, 110, 11}, .dragged = {0, 255, 0}},
                {.normal = {107, 7, 137}, .dragged = {204, 0, 255}}},
               ResonanceQIndexes, FineGainStep)
{
}

QList<CEqCurve::Band> C3BandEqCurve::bandsOf(const QList<CSimpleNotifier*>& parameters) const
{
    QList<Band> bands = bandsWithCommonQ(parameters);
    // valueOf reads a null Q as 0, so the shelves are computed with the first entry of the Q
    // table.
    for (int i = 0; i < bands.size(); ++i)
        if (i != 1)
            bands[i].q = nullptr; // The Q belongs to the peak, so resetting a shelf must not reset it.
    return bands;
}

EqShape C3BandEqCurve::shapeOf(int band) const
{
    return givenShape(band, band == 0 ? EqLowShelf : band == 1 ? EqPeak : EqHighShelf);
}
