/*
 * Draws the response of an equaliser and lets the user drag a handle for each band.
 * setNamedAddress creates a notifier for each parameter, and the subclass groups them into bands
 * through bandsOf. Painting reads the stored values, while the mouse handlers choose m_currentBand
 * and m_drag and dragTo writes to the parameters; a changed parameter then asks for a new curve
 * through requestUpdateRecalc. Indexes into m_bands are checked against usedBands, which is 0
 * while the curve has no room or no bound address.
 */
#include "widgets/equalizer/CEqCurve.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <QMouseEvent>

#include "widgets/graphs/graph_line.h"

namespace {

constexpr int MaxFrequency = 254; // the right edge, in steps of the response
constexpr int ZeroGain = 64;      // the value of a gain parameter at 0 dB
constexpr double LevelsPerDecibel = 512;

constexpr int GrabMargin = 2;
constexpr int PixelsPerQ = 2; // a drag's pixels for one step of the Q

// Qt fills the outline of a long line several times faster than it draws the line.
QPolygonF outlineOf(const QPolygonF& line, double width)
{
    QPolygonF oneSide;
    QPolygonF otherSide;
    for (int i = 0; i < line.size(); ++i) {
        // Takes the direction from the two neighbours, so that the outline bends evenly. At the
        // ends the point itself stands in for the missing neighbour.
        QLineF across = QLineF(line[std::max(i - 1, 0)], line[std::min<int>(i + 1, line.size() - 1)]).normalVector();
        across.setLength(width / 2);
        const QPointF offset = across.p2() - across.p1();
        oneSide.append(line[i] + offset);
        // Prepending makes this side run backwards, so that both sides joined form one closed
        // outline.
        otherSide.prepend(line[i] - offset);
    }
    return oneSide + otherSide;
}

} // namespace

CEqCurve::CEqCurve(QWidget* parent, const char* name, const QList<Colors>& colors, std::span<const Q_UINT8> qIndexes,
                   double decibelsPerGain)
    : BoundWidget(parent), m_colors(colors), m_qIndexes(qIndexes), m_decibelsPerGain(decibelsPerGain)
{
    setObjectName(QString::fromUtf8(name));
    // Without tracking, Qt sends no moves while no button is held, and the handle under the
    // pointer would not light up.
    setMouseTracking(true);
    setFocusPolicy(Qt::ClickFocus);
    connect(this, &CEqCurve::requestUpdateRecalc, this, &CEqCurve::forceUpdateRecalc);
}

void CEqCurve::setNamedAddress(const QString& namedAddresses)
{
    // The bands point to the notifiers, so they go first. The exchange empties m_parameters before
    // the notifiers are deleted, so that no list holds a dead pointer.
    m_bands.clear();
    qDeleteAll(std::exchange(m_parameters, {}));
    m_parameters = createNotifiers(this, namedAddresses);
    for (CSimpleNotifier* parameter : std::as_const(m_parameters))
        connect(parameter, &CSimpleNotifier::valueChanged, this, &CEqCurve::requestUpdateRecalc);
    m_bands = bandsOf(m_parameters);
    // The widget itself is bound to the first parameter, so the list must not be empty here.
    BoundWidget::setNamedAddress(m_parameters.first()->namedAddress());
    redraw();
}

QList<CEqCurve::Band> CEqCurve::bandsWithCommonQ(const QList<CSimpleNotifier*>& parameters)
{
    QList<Band> bands;
    // Five parameters give two bands: 1 and 2, then 3 and 4, both with the Q at 0. A last
    // frequency without a gain is left out.
    for (int i = 1; i + 1 < parameters.size(); i += 2)
        bands.append({.frequency = parameters[i], .gain = parameters[i + 1], .q = parameters[0]});
    return bands;
}

int CEqCurve::valueOf(const CSimpleNotifier* parameter)
{
    // A missing or unbound parameter reads as 0, so callers can pass a band's null pointers.
    return parameter && isBound(*parameter) ? storedValue(*parameter) : 0;
}

// Only copies and resets: the notifiers follow changed values.
void CEqCurve::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        // The values go into the stream in the order of the named addresses.
        for (CSimpleNotifier* parameter : std::as_const(m_parameters))
            copyValue(*parameter, streamOf(data));
    } else if (operation == ProxyOperation::ResetToDefault) {
        QList<CSimpleNotifier*> parameters = m_parameters;
        // With a handle under the pointer only its band is reset, otherwise the whole equaliser.
        if (m_currentBand >= 0 && m_currentBand < usedBands()) {
            const Band& band = m_bands[m_currentBand];
            parameters = {band.gain, band.frequency, band.q, band.shape};
        }
        std::ranges::for_each(parameters, setDefaultParameter);
    }
}

// Gives the addresses of the band under the pointer, with the Q only if it is a peak. The pointers
// are the curve's own notifiers, which the next setNamedAddress deletes.
QList<IMemAPI::TSingleAddress*> CEqCurve::getAddressList()
{
    if (m_currentBand < 0 || m_currentBand >= usedBands() || shapeOf(m_currentBand) == EqNone)
        return {};
    const Band& band = m_bands[m_currentBand];
    QList<IMemAPI::TSingleAddress*> addresses;
    for (CSimpleNotifier* parameter : {band.frequency, band.gain, shapeOf(m_currentBand) == EqPeak ? band.q : nullptr})
        if (parameter && isBound(*parameter))
            addresses.append(parameter);
    return addresses;
}

void CEqCurve::setSpotlight(int band)
{
    if (band == std::exchange(m_spotlight, band))
        return;
    redraw();
}

int CEqCurve::usedBands() const
{
    return hasRoom() && isBound(*this) ? std::min(m_bandCount, static_cast<int>(m_bands.size())) : 0;
}

SEqBand CEqCurve::responseOf(int number) const
{
    const Band& band = m_bands[number];
    // Keeps the index inside the table. A negative value becomes a huge size_t and so picks the
    // last entry.
    const auto q = std::clamp<size_t>(valueOf(band.q), 0, m_qIndexes.size() - 1);
    SEqBand response{.group = static_cast<Q_UINT8>(number)};
    // Starts from the computed data if there is any; the lines below replace the shape, gain,
    // frequency and Q with the current ones.
    if (number < std::ssize(m_eqData.bands))
        response = m_eqData.bands[number];
    response.shape = shapeOf(number);
    // In hundredths of a decibel: a gain of 80 at 0.375 dB per step gives 16 * 0.375 * 100 = 600.
    response.gain = static_cast<int>((valueOf(band.gain) - ZeroGain) * m_decibelsPerGain * 100);
    response.frequency = static_cast<Q_UINT16>(valueOf(band.frequency) * m_ratioValue);
    response.qIndex = m_qIndexes[q];
    return response;
}

CEqCurve::Range CEqCurve::rangeOf(const CSimpleNotifier* parameter)
{
    if (!parameter || !isBound(*parameter))
        return {};
    const IMemAPI::TSingleAddress& address = *parameter;
    return {parameter->memApi->MAPI_getIndParamMin(address.element, address.parameter, address.channel, nullptr),
            parameter->memApi->MAPI_getIndParamMax(address.element, address.parameter, address.channel, nullptr)};
}

CEqCurve::Range CEqCurve::gainRange() const
{
    // The overlap of the shown and the real limits, as parameter values: minimums of -40 and -48
    // give 64 - 40 = 24.
    return {ZeroGain + std::max(m_gainMin, m_realGainMin), ZeroGain + std::min(m_gainMax, m_realGainMax)};
}

double CEqCurve::pixelsPerStep() const
{
    // Puts the last step on the last pixel column, so a width of 255 gives exactly one pixel per
    // step.
    return (m_graphArea.width() - 1.0) / MaxFrequency;
}

double CEqCurve::pixelsPerGain() const
{
    // m_gainMax must differ from m_gainMin, as their distance is the divisor.
    return static_cast<double>(m_graphArea.height()) / (m_gainMax - m_gainMin);
}

double CEqCurve::heightOf(double gain) const
{
    // Expects gain steps relative to 0 dB, which lies in the middle. It subtracts because y grows
    // downwards.
    return QRectF(m_graphArea).center().y() - gain * pixelsPerGain();
}

QPointF CEqCurve::placeOf(int number) const
{
    const Band& band = m_bands[number];
    return {m_graphArea.left() + valueOf(band.frequency) * m_ratioValue * pixelsPerStep(),
            heightOf(valueOf(band.gain) - ZeroGain)};
}

QRect CEqCurve::handleRect(int number) const
{
    const QPointF place = placeOf(number);
    // Keeps the handle's centre on the graph when the value lies outside, so that it can still be
    // grabbed. placeOf itself is not limited.
    const QPoint center(std::clamp<int>(std::floor(place.x()), m_graphArea.left(), m_graphArea.right()),
                        std::clamp<int>(std::floor(place.y()), m_graphArea.top(), m_graphArea.bottom()));
    const QSize size = FilmStrip(m_handleImage, 1, 2 * m_handleImages).frameSize();
    return {center - QPoint(size.width() / 2, size.height() / 2), size};
}

int CEqCurve::bandAt(const QPoint& position) const
{
    constexpr QMargins margin(GrabMargin, GrabMargin, GrabMargin, GrabMargin);
    // Of overlapping handles the lowest band wins, as drawHandles paints it over the others of its
    // kind.
    for (int band = 0; band < usedBands(); ++band)
        if (shapeOf(band) != EqNone && handleRect(band).marginsAdded(margin).contains(position))
            return band;
    return -1;
}

void CEqCurve::repaintScreenPrimitive(QPainter& painter)
{
    painter.drawPixmap(0, 0, m_pixmap);
    if (hasRoom()) {
        painter.save();
        painter.setClipRect(m_graphArea);
        painter.setRenderHint(QPainter::Antialiasing);
        drawResponse(painter);
        painter.restore();
        drawHandles(painter);
    }
    // A change of the current band redraws, so it is reported from here, with -1 for none. While a
    // spotlight is set, nothing is reported.
    if (m_spotlight < 0)
        emit mouseOnHandle(m_currentBand);
}

void CEqCurve::drawResponse(QPainter& painter) const
{
    const int dragged = m_drag == Drag::None ? -1 : m_currentBand;
    const SEqBands sum = getEqData();
    for (int band = 0; band < usedBands(); ++band) {
        if (shapeOf(band) != EqNone && band != dragged)
            drawCurve(painter, {.bands = {sum.bands[band]}}, m_colors[band].normal);
    }
    // The dragged band comes after the other bands, to lie over them, but the sum still lies above
    // it.
    if (dragged >= 0 && dragged < usedBands())
        drawCurve(painter, {.bands = {sum.bands[dragged]}}, m_colors[dragged].dragged);
    drawCurve(painter, sum, getOnColorList().last());
}

void CEqCurve::drawCurve(QPainter& painter, const SEqBands& bands, const QColor& color) const
{
    // One level for each pixel column, spread over the steps from 0 to MaxFrequency.
    SEqPoints points{.levels = std::vector<int>(m_graphArea.width()), .freqMax = MaxFrequency};
    calcEqResponse(points, bands);
    QPolygonF line;
    // Turns a level into gain steps: at 0.375 dB per step, 3072 / 512 / 0.375 = 16. The 0.5 puts
    // the point in the middle of its column.
    for (const int level : points.levels)
        line.append({m_graphArea.left() + line.size() + 0.5, heightOf(level / LevelsPerDecibel / m_decibelsPerGain)});
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    // The outline may cross itself at sharp bends, where the default odd-even filling would leave
    // holes.
    painter.drawPolygon(outlineOf(line, graphPen(color).widthF()), Qt::WindingFill);
}

void CEqCurve::drawFlatLine(QPainter& painter, int gain) const
{
    const double y = heightOf(gain);
    painter.setPen(graphPen(getOnColorList().last()));
    painter.drawLine(QLineF(m_graphArea.left(), y, m_graphArea.right() + 1, y));
}

// The first band lies on top of the others, and a highlighted one above all.
void CEqCurve::drawHandles(QPainter& painter) const
{
    const FilmStrip strip(m_handleImage, 1, 2 * m_handleImages);
    for (const bool highlighted : {false, true})
        for (int band = usedBands() - 1; band >= 0; --band)
            if (shapeOf(band) != EqNone && (band == m_currentBand || band == m_spotlight) == highlighted)
                strip.draw(painter, handleRect(band).topLeft(), 0, 2 * band + (highlighted ? 1 : 0));
}

void CEqCurve::mousePressEvent(QMouseEvent* event)
{
    const Qt::KeyboardModifiers modifiers = event->modifiers();
    if (event->button() != Qt::LeftButton || modifiers.testFlag(Qt::ControlModifier)) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    m_pressPoint = event->position().toPoint();
    setCurrentBand(bandAt(m_pressPoint));
    if (m_currentBand < 0)
        return;
    // Remembers where the handle was grabbed, so that it does not jump to the pointer at the first
    // move.
    m_grabOffset = m_pressPoint - placeOf(m_currentBand);
    m_qAtPress = valueOf(m_bands[m_currentBand].q);
    // Shift limits the drag to one direction, which the first movement decides; Alt changes the Q.
    setDrag(modifiers.testFlag(Qt::ShiftModifier) ? Drag::FrequencyOrGain
            : modifiers.testFlag(Qt::AltModifier) ? Drag::Q
                                                  : Drag::FrequencyAndGain);
}

void CEqCurve::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint position = event->position().toPoint();
    if (m_drag != Drag::None && !event->buttons().testFlag(Qt::LeftButton)) // A menu may have taken the release.
        setDrag(Drag::None);
    // A handle is looked up only while no button is held, so a drag keeps its band when the
    // pointer leaves the handle.
    if (event->buttons() == Qt::NoButton) {
        setCurrentBand(bandAt(position));
    } else if (m_drag != Drag::None && m_currentBand < usedBands()) {
        const QPoint movement = position - m_pressPoint;
        if (m_drag == Drag::FrequencyOrGain)
            m_drag = std::abs(movement.y()) >= std::abs(movement.x()) ? Drag::Gain : Drag::Frequency;
        dragTo(position);
        showCursor();
    }
}

void CEqCurve::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return;
    setDrag(Drag::None);
    setCurrentBand(bandAt(event->position().toPoint()));
}

void CEqCurve::leaveEvent(QEvent* event)
{
    // The drag must end first: setCurrentBand calls showCursor, and during a drag dragCursor would
    // use -1 as an index into m_bands.
    setDrag(Drag::None);
    setCurrentBand(-1);
    BoundWidget::leaveEvent(event);
}

void CEqCurve::setCurrentBand(int band)
{
    // Stores the new band in the same step as it compares, so the calls below already see it.
    if (band == std::exchange(m_currentBand, band))
        return;
    redraw();
    showCursor();
    if (band < 0)
        hideInformation();
    else
        showInformation();
}

void CEqCurve::setDrag(Drag drag)
{
    m_drag = drag;
    redraw();
    showCursor();
}

void CEqCurve::dragTo(const QPoint& position)
{
    const auto store = [](CSimpleNotifier* parameter, double value, const Range& range) {
        // Rounds before limiting, so the stored value is a whole number inside the range.
        if (parameter)
            storeValue(*parameter, std::max(range.minimum, std::min<int>(std::lround(value), range.maximum)));
    };
    const Band& band = m_bands[m_currentBand];
    const QPointF place = position - m_grabOffset;
    if (m_drag == Drag::Q && shapeOf(m_currentBand) == EqPeak)
        store(band.q, m_qAtPress + (m_pressPoint.y() - position.y()) / PixelsPerQ, rangeOf(band.q));
    if (m_drag == Drag::Frequency || m_drag == Drag::FrequencyAndGain)
        store(band.frequency, (place.x() - m_graphArea.left()) / pixelsPerStep() / m_ratioValue,
              frequencyRange(m_currentBand));
    if (m_drag == Drag::Gain || m_drag == Drag::FrequencyAndGain)
        store(band.gain, ZeroGain + (heightOf(0) - place.y()) / pixelsPerGain(), gainRange());
}

void CEqCurve::showCursor()
{
    // The number of used bands can shrink during a drag, so the band is checked before dragCursor
    // uses it.
    if (m_drag != Drag::None && m_currentBand < usedBands())
        setCursor(dragCursor());
    else
        setCursor(m_currentBand < 0 ? Qt::ArrowCursor : Qt::PointingHandCursor);
}

// Shows in which directions the handle can still be dragged.
QCursor CEqCurve::dragCursor() const
{
    struct Room {
        Room(int value, const Range& range) : below(value > range.minimum), above(value < range.maximum) {}
        // Row 0 stands for both directions, 1 for only downwards and 2 for only upwards in value.
        int row() const { return !above ? 1 : !below ? 2 : 0; }

        bool below;
        bool above;
    };
    const Band& band = m_bands[m_currentBand];
    if (m_drag == Drag::Q)
        return shapeOf(m_currentBand) == EqPeak ? m_qCursor.cursor(Room(valueOf(band.q), rangeOf(band.q)).row())
                                                : QCursor(Qt::ArrowCursor);
    const Room frequency(valueOf(band.frequency), frequencyRange(m_currentBand));
    const Room gain(valueOf(band.gain), gainRange());
    if (m_drag == Drag::Frequency)
        return m_frequencyCursor.cursor(frequency.row());
    if (m_drag == Drag::Gain)
        return m_gainCursor.cursor(gain.row());
    // One bit for each open direction: 8 for more gain, 4 and 2 for a lower and a higher
    // frequency, 1 for less gain. At the highest gain, with the rest open, this is 4 + 2 + 1 = 7.
    return m_crossCursor.cursor(8 * gain.above + 4 * frequency.below + 2 * frequency.above + gain.below);
}
