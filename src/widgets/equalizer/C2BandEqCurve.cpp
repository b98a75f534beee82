/*
 * Adapts the common equaliser curve to a type that selects its shapes, where setTypeParameter
 * keeps and shows a type, setType changes only the shown one, and shapeOf and drawResponse follow
 * the shown type.
 */
#include "widgets/equalizer/C2BandEqCurve.h"

#include "widgets/equalizer/q_indexes.h"

C2BandEqCurve::C2BandEqCurve(QWidget* parent, const char* name)
    : CEqCurve(parent, name,
               {{.normal = {120, 8, 10}, .dragged = {255, 0, 0}}, {.normal = {107, 7, 137}, .dragged = {204, 0, 255}}},
               ResonanceQIndexes, FineGainStep)
{
}

void C2BandEqCurve::setTypeParameter(int type)
{
    m_typeParameter = type;
    setType(type);
}

void C2BandEqCurve::setType(int type)
{
    m_type = type;
    redraw();
}

void C2BandEqCurve::setCustomMinMax(bool use, int minimum, int maximum)
{
    m_customRange = use ? std::optional(Range{minimum, maximum}) : std::nullopt;
}

QList<CEqCurve::Band> C2BandEqCurve::bandsOf(const QList<CSimpleNotifier*>& parameters) const
{
    return bandsWithCommonQ(parameters);
}

EqShape C2BandEqCurve::shapeOf(int band) const
{
    if (m_type == Shelves)
        return band == 0 ? EqLowShelf : EqHighShelf;
    // In the peak type the second band is unused. EqNone takes away a band's curve and its handle.
    return m_type == Peak && band == 0 ? EqPeak : EqNone;
}

CEqCurve::Range C2BandEqCurve::frequencyRange(int band) const
{
    return band == 0 && m_customRange ? *m_customRange : CEqCurve::frequencyRange(band);
}

void C2BandEqCurve::drawResponse(QPainter& painter) const
{
    constexpr int GainOf6dB = 16;
    // Boost12 gives (3 - 2 + 1) * 16 = 32 gain steps, which are 12 dB.
    if (m_type >= Boost6 && m_type <= Boost18)
        drawFlatLine(painter, (m_type - Boost6 + 1) * GainOf6dB);
    else
        CEqCurve::drawResponse(painter);
}
