/*
 * Draws an envelope of delay, fade-in, hold and fade-out, and the oscillator's wave inside it. The
 * slots convert and store settings, then ask for a redraw. UpdatePoints() turns the handles' times
 * into positions; DrawLines() needs these for the envelope and for waveLine(), which scales the
 * samples by strengthAt(). Handles are known by their index in the point list, so a shorter list
 * means that the later stages are absent.
 */
#include "widgets/graphs/CCommonLFO.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include <QPainter>

namespace {

constexpr int Left = 2;
constexpr int Swing = 20; // the height of the wave at full strength, up and down

// The order is that of handleSources(), and so of the points. Code that reads a later handle must
// check the list's size first.
enum Handle { Delay, FadeIn, Hold, FadeOut };

} // namespace

CCommonLFO::CCommonLFO(QWidget* parent, const char* name) : CGraphEdit(parent, name) {}

void CCommonLFO::setHandleCount(HANDLEMODE count)
{
    m_handleCount = count;
    rebuildPoints();
}

QList<CGraphEdit::Source> CCommonLFO::handleSources() const
{
    // The enumerators' values are the counts: k2Handle leaves the delay and the fade-in.
    return QList<Source>{{Delay}, {FadeIn}, {Hold}, {FadeOut}}.first(m_handleCount);
}

// At its maximum, the hold time is endless, and the fade-out has no handle.
void CCommonLFO::checkHandleValue()
{
    if (points().size() <= Hold || points()[Hold].x.isFixed())
        return;
    const Axis& hold = points()[Hold].x;
    const HANDLEMODE count = hold.value == hold.maximum ? k3Handle : k4Handle;
    if (count != m_handleCount)
        setHandleCount(count);
}

void CCommonLFO::changeWave(int wave)
{
    constexpr std::array ElementWaves{LfoWave::ElementSaw, LfoWave::ElementTriangle, LfoWave::Square};
    // With two handles, the number is an index into the short table, and one outside it keeps the
    // old wave.
    if (m_handleCount != k2Handle)
        m_wave = wave;
    else if (wave >= 0 && wave < static_cast<int>(ElementWaves.size()))
        m_wave = ElementWaves[wave];
    redraw();
}

void CCommonLFO::changeInterval(int speed)
{
    if (m_tempoSyncState)
        return;
    m_speed = speed;
    redraw();
}

void CCommonLFO::changePhase(int phase)
{
    constexpr std::array Starts{0, 63, 84, 127, 169, 191};
    m_phase = phase >= 0 && phase < static_cast<int>(Starts.size()) ? Starts[phase] : 0;
    redraw();
}

void CCommonLFO::changePlaymode(int mode)
{
    m_playMode = mode;
    redraw();
}

void CCommonLFO::userValues(QList<int>& values)
{
    // Maps 0, 62, 63 and 127 to -256, -8, 0 and 256, so both ends reach the full swing.
    const auto level = [](int value) { return value >= 63 ? 4 * value - 252 : 4 * value - 256; };
    auto& levels = m_userSteps.levels;
    // A short list leaves the remaining levels as they were; surplus values are ignored.
    std::transform(values.cbegin(), values.cbegin() + std::min<qsizetype>(values.size(), levels.size()), levels.begin(),
                   level);
    redraw();
}

void CCommonLFO::userSlope(int slope)
{
    m_userSteps.slope = slope;
    redraw();
}

void CCommonLFO::userStep(int choice)
{
    constexpr std::array Counts{2, 3, 4, 6, 8, 12, 16};
    m_userSteps.count = choice >= 0 && choice < static_cast<int>(Counts.size()) ? Counts[choice] : Counts.back();
    redraw();
}

void CCommonLFO::changeSpeed(bool tempoSync)
{
    // Switching the sync off keeps the last speed until changeInterval() brings another.
    if (tempoSync)
        takeTempoSpeed();
}

void CCommonLFO::changeTempoSpeed(int choice)
{
    if (choice < 5 || choice > 24)
        return;
    m_tempoSpeed = choice;
    takeTempoSpeed();
}

void CCommonLFO::takeTempoSpeed()
{
    // Before the first valid choice, m_tempoSpeed is 0, which gives length 10 and speed 3. Choices
    // 5 and 24 give the speeds 32 and 1.
    const int length = m_tempoSpeed < 5 ? 10 - 2 * m_tempoSpeed : m_tempoSpeed - 4;
    m_speed = std::max(1, 32 / length);
    redraw();
}

void CCommonLFO::UpdatePoints(PointList& points)
{
    // Room for four times, whatever the number of handles: at a width of 206, each gets up to 50
    // pixels.
    const int longest = (width() - 6) / 4;
    const int middle = graphHeight() / 2;
    int x = Left;
    for (int i = 0; i < points.size(); ++i) {
        // Positions add up, so a longer time also shifts the handles after it.
        x += points[i].x.scaled(0, longest);
        points[i].x.position = x;
        points[i].y.position = i == FadeIn || i == Hold ? middle - Swing : middle;
    }
}

void CCommonLFO::DrawLines(QPainter& painter, const PointList& points)
{
    const double middle = graphHeight() / 2;
    QPolygonF upper{{Left, middle}};
    for (const GraphPoint& point : points)
        upper.append({double(point.x.position), double(point.y.position)});
    // Without a fade-out, full strength lasts up to the right edge.
    if (points.size() <= FadeOut)
        upper.append({double(width()), middle - Swing});
    painter.drawPolyline(upper);

    QPolygonF lower;
    // Mirrors the envelope at the middle: with a middle of 50, 30 becomes 70. The first point is
    // left out, as the delay's line is already drawn.
    for (const QPointF& point : upper.sliced(1))
        lower.append({point.x(), 2 * middle - point.y()});
    painter.drawPolyline(lower);

    painter.setPen(QPen(QColor(204, 102, 0), 2));
    painter.drawPolyline(waveLine(points));
}

double CCommonLFO::strengthAt(int x, const PointList& points) const
{
    const int fadeIn = points[Delay].x.position;
    const int full = points[FadeIn].x.position;
    // Expects x between the delay's handle and the end of the wave. Then neither division can be
    // by zero, since x < full implies fadeIn < full, and x > fadeOut implies end > fadeOut. With a
    // fade-in from 50 to 90, x = 60 gives 0.25.
    if (x < full)
        return double(x - fadeIn) / (full - fadeIn);
    if (points.size() <= FadeOut)
        return 1;
    const int fadeOut = points[Hold].x.position;
    const int end = points[FadeOut].x.position;
    return x <= fadeOut ? 1 : double(end - x) / (end - fadeOut);
}

QPolygonF CCommonLFO::waveLine(const PointList& points) const
{
    if (m_speed <= 0)
        return {};
    constexpr int SteepestSlope = 32; // A steeper step between two samples is a jump.
    LfoWave::Cycle cycle = LfoWave::cycle(m_wave, m_userSteps);
    // Puts the starting phase at index 0, so front() and back() below are the first and last
    // samples played.
    std::ranges::rotate(cycle, cycle.begin() + m_phase);
    const auto [lowest, highest] = std::ranges::minmax(cycle);
    const bool holdsPerCycle = m_wave == LfoWave::SampleHold1 || m_wave == LfoWave::SampleHold2;
    const bool endsWhereItStarts =
        m_wave == LfoWave::Triangle || m_wave == LfoWave::TrianglePlus || m_wave == LfoWave::Trapezoid;
    const auto sampleAt = [&](int i) {
        const int number = i / LfoWave::CycleLength;
        if (m_playMode == 1 && number > 0)
            return endsWhereItStarts ? cycle.front() : cycle.back();
        // Sample-and-hold waves take the cycle's number as index, so their level changes once per
        // cycle.
        return cycle[(holdsPerCycle ? number : i) % LfoWave::CycleLength];
    };

    QPolygonF line;
    // Speeds 1 and 2 give one sample per pixel, speed 32 gives 16.
    const int samplesPerPixel = (m_speed + 1) / 2;
    const int end = points.size() > FadeOut ? points[FadeOut].x.position : width();
    for (int x = points[Delay].x.position; x <= end; ++x) {
        const double swing = Swing * strengthAt(x, points) / 256;
        const auto add = [&](int sample) { line.append({double(x), graphHeight() / 2 - swing * sample}); };
        // Counted from the left edge, not from the delay's handle: a longer delay hides more of
        // the wave but doesn't shift it.
        const int first = (x - Left) * samplesPerPixel;
        for (int i = first; i < first + samplesPerPixel; ++i) {
            const int sample = sampleAt(i);
            const int previous = i > 0 ? sampleAt(i - 1) : sample;
            const bool jumps = std::abs(sample - previous) > SteepestSlope;
            if (jumps)
                add(previous); // Draws the jump as an upright line.
            // Of many samples in a pixel, the first is enough, except that jumps and peaks would
            // get lost at high speeds.
            if (jumps || i == first || ((sample == lowest || sample == highest) && sample != previous))
                add(sample);
        }
    }
    return line;
}

QString CCommonLFO::createValueText(int point) const
{
    if (!isDragged(point))
        return {};
    const Axis& time = points()[point].x;
    // The same condition by which checkHandleValue() removes the fade-out's handle.
    return point == Hold && time.value == time.maximum ? "HOLD" : CGraphEdit::createValueText(point);
}

// At the upper or lower edge, out of the wave's way.
QRect CCommonLFO::valueTextRect(const GraphPoint& point, const QSize& text) const
{
    constexpr int Margin = 5;
    QRect rect = CGraphEdit::valueTextRect(point, text);
    // The handles of fade-in and hold stand above the middle and get their text at the top, the
    // others at the bottom.
    if (point.y.position < graphHeight() / 2)
        rect.moveTop(Margin);
    else
        rect.moveBottom(graphHeight() - Margin);
    return rect;
}
