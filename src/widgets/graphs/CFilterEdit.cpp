#include "widgets/graphs/CFilterEdit.h"

#include <QPainter>

#include "widgets/graphs/filter_response.h"

namespace {

enum Address { Resonance, Cutoff, Distance };

} // namespace

CFilterEdit::CFilterEdit(QWidget* parent, const char* name) : CGraphEdit(parent, name) {}

void CFilterEdit::setType(int type)
{
    m_filterType = type;
    rebuildPoints();
}

QList<CGraphEdit::Source> CFilterEdit::handleSources() const
{
    if (m_filterType >= Thru)
        return {};
    QList<Source> sources{{Cutoff, FilterResponse::hasResonance(m_filterType) ? Resonance : -1}};
    if (FilterResponse::hasDistance(m_filterType))
        sources.append({Distance, -1});
    return sources;
}

void CFilterEdit::UpdatePoints(PointList& points)
{
    const auto across = [this](int value) { return Axis{nullptr, value, 0, 255}.scaled(2, width() - 4); };
    auto& [cutoff, resonance] = points.first();
    cutoff.position = across(cutoff.value);
    resonance.position = Axis{nullptr, resonance.value, 0, 127}.scaled(graphHeight() / 2, 2);
    if (points.size() > 1) {
        points[1].x.position = across(points[1].x.value);
        points[1].y.position = graphHeight() - 4;
    }
}

void CFilterEdit::DrawLines(QPainter& painter, const PointList& points)
{
    constexpr double LeftFrequency = -2;
    constexpr double RightFrequency = 258;
    constexpr double ShownDecibels = 120;
    FilterValues values;
    if (!points.isEmpty()) {
        values.cutoff = points.first().x.value;
        values.resonance = points.first().y.value;
    }
    if (points.size() > 1)
        values.distance = points[1].x.value;

    const FilterResponse response(m_filterType, values);
    QPolygonF curve;
    for (int x = 0; x <= width(); ++x) {
        const double frequency = LeftFrequency + x * (RightFrequency - LeftFrequency) / (width() + 1);
        curve.append(
            {double(x), graphHeight() / 2 - response.decibels(frequency) * (graphHeight() - 1) / ShownDecibels});
    }
    painter.setClipRect(0, 0, graphWidth(), graphHeight());
    painter.drawPolyline(curve);
}
