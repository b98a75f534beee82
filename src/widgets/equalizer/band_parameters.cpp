#include "widgets/equalizer/CEqCurve.h"

// What other widgets ask of a curve and its bands.

CEqCurve::BAND_DATA CEqCurve::getBandData(int number) const
{
    if (number < 0 || number >= m_bands.size())
        return {};
    const Band& band = m_bands[number];
    const Range frequency = frequencyRange(number);
    const Range gain = rangeOf(band.gain);
    const Range q = rangeOf(band.q);
    return {.frequency = valueOf(band.frequency),
            .gain = valueOf(band.gain),
            .q = valueOf(band.q),
            .frequencyMin = frequency.minimum,
            .frequencyMax = frequency.maximum,
            .gainMin = gain.minimum,
            .gainMax = gain.maximum,
            .qMin = q.minimum,
            .qMax = q.maximum};
}

int CEqCurve::getGainDefaultParameter(int number) const
{
    const CSimpleNotifier* gain = band(number).gain;
    return gain && isBound(*gain) ? defaultValue(*gain) : 0;
}

void CEqCurve::setParameter(CSimpleNotifier* parameter, int value)
{
    if (parameter)
        storeValue(*parameter, value);
}

void CEqCurve::setDefaultParameter(CSimpleNotifier* parameter)
{
    if (parameter && isBound(*parameter))
        storeValue(*parameter, defaultValue(*parameter));
}

SEqBands CEqCurve::getEqData() const
{
    SEqBands data{.absoluteSums = m_eqData.absoluteSums, .bands = {}};
    for (int band = 0; band < usedBands(); ++band)
        data.bands.push_back(responseOf(band));
    return data;
}

void CEqCurve::setEqData(const SEqBands& data)
{
    m_eqData = data;
    redraw();
}

EqShape CEqCurve::givenShape(int band, EqShape usual) const
{
    return band < std::ssize(m_eqData.bands) ? m_eqData.bands[band].shape : usual;
}

QList<QColor> CEqCurve::getOnColorList() const
{
    QList<QColor> colors;
    for (const Colors& band : m_colors)
        colors.append(band.dragged);
    return colors << Qt::white << m_furtherColors;
}

void CEqCurve::setOnColorList(const QList<QColor>& further)
{
    m_furtherColors += further;
    redraw();
}
