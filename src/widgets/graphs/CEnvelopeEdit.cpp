#include "widgets/graphs/CEnvelopeEdit.h"

#include <utility>

#include <QPainter>

namespace {

constexpr int Left = 2;
constexpr int SustainLength = 45; // drawn for the time until the key is released
constexpr int SustainStart = 3;   // the handle where this time begins
constexpr int HalfDamperRelease = 5;

QPointF placeOf(int x, int y)
{
    return {double(x), double(y)};
}

} // namespace

CEnvelopeEdit::CEnvelopeEdit(QWidget* parent, const char* name) : CGraphEdit(parent, name) {}

void CEnvelopeEdit::setNamedAddress(const QString& namedAddresses)
{
    delete std::exchange(m_halfDamper, nullptr);
    if (!isAmplitude()) {
        CGraphEdit::setNamedAddress(namedAddresses);
        return;
    }
    const qsizetype last = namedAddresses.lastIndexOf(';');
    CGraphEdit::setNamedAddress(namedAddresses.left(last));
    m_halfDamper = new CSimpleNotifier(this);
    m_halfDamper->setNamedAddress(namedAddresses.mid(last + 1));
    m_halfDamper->setAlwaysUpdate(true);
    connect(m_halfDamper, &CSimpleNotifier::valueChanged, this, &CEnvelopeEdit::setAmplituedKind);
}

void CEnvelopeEdit::setEnvelopeType(EnvType type)
{
    m_envelopeType = type;
    if (isAmplitude() && m_halfDamper && isBound(*m_halfDamper))
        m_envelopeType = storedValue(*m_halfDamper) != 0 ? kAmplitudeHalfDamperEG : kAmplitudeEG;
    rebuildPoints();
}

void CEnvelopeEdit::setAmplituedKind(int halfDamper)
{
    const EnvType type = halfDamper != 0 ? kAmplitudeHalfDamperEG : kAmplitudeEG;
    if (isAmplitude() && type != m_envelopeType)
        setEnvelopeType(type);
}

void CEnvelopeEdit::setAlpha(int alpha)
{
    m_alpha = alpha;
    redraw();
}

QList<CGraphEdit::Source> CEnvelopeEdit::handleSources() const
{
    switch (m_envelopeType) {
    case kPitchEG:
    case kFilterEG:
        return {{0, 1}, {2, 3}, {4, 5}, {6, 7}, {8, 9}};
    case kAmplitudeEG:
        return {{-1, 0}, {1, 2}, {3, 4}, {5, 6}, {7, -1}};
    case kAmplitudeHalfDamperEG:
        return {{-1, 0}, {1, 2}, {3, 4}, {5, 6}, {7, -1}, {8, -1}};
    case kDrumAmplitudeEG:
        return {{1, -1}, {3, 4}, {5, -1}};
    }
    return {};
}

void CEnvelopeEdit::UpdatePoints(PointList& points)
{
    constexpr int Top = 2;
    const int bottom = graphHeight() - 4;
    const int longest = startsAtLevel() ? 50 : 62;
    int start = Left;
    for (int i = 0; i < points.size(); ++i) {
        auto& [x, y] = points[i];
        if (i == HalfDamperRelease)
            start = points[SustainStart].x.position + SustainLength;
        x.position = start + x.scaled(0, longest);
        y.position = y.scaled(bottom, Top);
        start = x.position + (i == SustainStart ? SustainLength : 0);
    }
    if (m_envelopeType == kDrumAmplitudeEG)
        points.first().y.position = Top; // a drum's attack always leads to the full level
}

void CEnvelopeEdit::DrawLines(QPainter& painter, const PointList& points)
{
    QPolygonF line;
    if (startsAtLevel())
        line.append(placeOf(Left, points.first().y.position));
    else if (m_envelopeType == kDrumAmplitudeEG)
        line.append(placeOf(Left, graphHeight() - 4));
    for (int i = 0; i < points.size() && i != HalfDamperRelease; ++i) {
        line.append(placeOf(points[i].x.position, points[i].y.position));
        if (i == SustainStart)
            line.append(line.last() + QPointF(SustainLength, 0));
    }

    const Axis& lastTime = points.last().x;
    const bool soundsForEver =
        m_envelopeType == kDrumAmplitudeEG && !lastTime.isFixed() && lastTime.value == lastTime.maximum;
    if (soundsForEver)
        line.removeLast();
    if (soundsForEver || startsAtLevel())
        line.append({double(width()), line.last().y()});

    if (points.size() > HalfDamperRelease) {
        const GraphPoint& release = points[HalfDamperRelease];
        drawHalfDamper(painter, line[line.size() - 2], line.last(), placeOf(release.x.position, release.y.position));
    }
    painter.drawPolyline(line);
}

void CEnvelopeEdit::drawHalfDamper(QPainter& painter, const QPointF& sustainEnd, const QPointF& release,
                                   const QPointF& halfDamperRelease)
{
    QColor fill = lineColor();
    fill.setAlpha(m_alpha);
    const QPen pen = painter.pen();
    painter.setPen(Qt::NoPen);
    painter.setBrush(isEditable() ? fill : QColor(128, 128, 128));
    painter.drawPolygon(QPolygonF{sustainEnd, release, halfDamperRelease});
    painter.setPen(pen);
    painter.drawLine(sustainEnd, halfDamperRelease);
}
