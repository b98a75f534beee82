#include "widgets/equalizer/CMasterEqCurve.h"

#include "widgets/equalizer/q_indexes.h"

CMasterEqCurve::CMasterEqCurve(QWidget* parent, const char* name)
    : CEqCurve(parent, name,
               {{.normal = {120, 8, 10}, .dragged = {255, 0, 0}},
                {.normal = {107, 110, 10}, .dragged = {255, 255, 0}},
                {.normal = {5, 110, 11}, .dragged = {0, 255, 0}},
                {.normal = {5, 110, 113}, .dragged = {0, 255, 255}},
                {.normal = {107, 7, 137}, .dragged = {204, 0, 255}}},
               MasterQIndexes, 1)
{
}

QList<CEqCurve::Band> CMasterEqCurve::bandsOf(const QList<CSimpleNotifier*>& parameters) const
{
    QList<Band> bands;
    for (int i = 0; i + 3 < parameters.size(); i += 4)
        bands.append({.frequency = parameters[i + 1],
                      .gain = parameters[i],
                      .q = parameters[i + 2],
                      .shape = parameters[i + 3]});
    return bands;
}

CSimpleNotifier* CMasterEqCurve::getShaIndex(int number) const
{
    return number == 0 || number == 4 ? band(number).shape : nullptr;
}

void CMasterEqCurve::setShape(int shape, int number)
{
    if (shape == 0 || shape == 1)
        setParameter(getShaIndex(number), shape);
}

EqShape CMasterEqCurve::shapeOf(int number) const
{
    if (number != 0 && number != 4)
        return givenShape(number, EqPeak);
    return getShaParameter(number) != 0 ? EqPeak : number == 0 ? EqLowShelf : EqHighShelf;
}
