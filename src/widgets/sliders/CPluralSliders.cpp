#include "widgets/sliders/CPluralSliders.h"

#include <algorithm>
#include <utility>

#include <QKeyEvent>
#include <QMouseEvent>
#include <QRandomGenerator>
#include <QWheelEvent>

#include "widgets/sliders/step_wave_line.h"

namespace {

// The height of a wave that climbs from the first step to the last. Steps before and after it have the heights of its
// ends.
int sawHeight(int step, int steps)
{
    constexpr int Top = 127;
    const int last = std::max(steps - 1, 1);
    return (2 * Top * std::clamp(step, 0, last) + last) / (2 * last);
}

} // namespace

CPluralSliders::CPluralSliders(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setFocusPolicy(Qt::ClickFocus);
    setMouseTracking(true);
    m_updateTimer.setSingleShot(true);
    m_updateTimer.setInterval(10);
    connect(&m_updateTimer, &QTimer::timeout, this, &CPluralSliders::sliderUpdate);
}

void CPluralSliders::setNamedAddress(const QString& namedAddresses)
{
    qDeleteAll(std::exchange(m_notifiers, {}));
    m_notifiers = createNotifiers(this, namedAddresses);
    for (CSimpleNotifier* notifier : std::as_const(m_notifiers)) {
        notifier->setAlwaysUpdate(true);
        connect(notifier, &CSimpleNotifier::valueChanged, this, qOverload<>(&CPluralSliders::valueChange));
    }
    BoundWidget::setNamedAddress(m_notifiers.first()->namedAddress());
}

void CPluralSliders::setSliderCount(int count)
{
    m_layout.count = std::max(count, 0);
    if (m_values.size() < m_layout.count)
        m_values.resize(m_layout.count);
    redraw();
}

// Only copies: the notifiers follow changed values, and the row cannot be reset or pasted as a whole.
void CPluralSliders::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (operation != ProxyOperation::Copy || !prepareProcess(*this))
        return;
    for (CSimpleNotifier* notifier : std::as_const(m_notifiers))
        copyValue(*notifier, streamOf(data));
    m_undoAddresses.copyTo(streamOf(data));
}

void CPluralSliders::valueChange(bool deferred)
{
    const auto count = std::min(m_values.size(), m_notifiers.size());
    for (int i = 0; i < count; ++i)
        if (isBound(*m_notifiers[i]))
            m_values[i] = storedValue(*m_notifiers[i]);
    if (!deferred)
        sliderUpdate();
    else if (!m_updateTimer.isActive())
        m_updateTimer.start();
}

void CPluralSliders::sliderUpdate()
{
    emit sliderValueChanged(m_values);
    redraw();
}

// Writes only these steps, since the rest may have changed after it was read.
void CPluralSliders::setSteps(int first, const QList<int>& values)
{
    for (int i = 0; i < values.size(); ++i) {
        m_values[first + i] = values[i];
        if (first + i < m_notifiers.size())
            storeValue(*m_notifiers[first + i], values[i]);
    }
    valueChange(); // The memory may have limited or refused some.
}

int CPluralSliders::getSliderCount(int choice)
{
    constexpr int Counts[] = {2, 3, 4, 6, 8, 12};
    return choice >= 0 && choice < std::ssize(Counts) ? Counts[choice] : 16;
}

void CPluralSliders::sliderStepChange(int choice)
{
    setSliderCount(getSliderCount(choice));
    emit stepChanged(choice);
}

void CPluralSliders::sliderSlopeChange(int slope)
{
    setSliderSlope(slope >= SlopeOff && slope <= SlopeDown ? static_cast<SLIDERSLOPE>(slope) : SlopeUpAndDown);
    emit slopeChanged(slope);
}

int CPluralSliders::valueAt(int y) const
{
    return mirrored(valueFromPosition(y - m_knobSlider.height() / 2, m_sliderRange.height()));
}

int CPluralSliders::knobTop(int step) const
{
    return positionFromValue(mirrored(m_values[step]), m_sliderRange.height());
}

void CPluralSliders::moveSlider(const QPoint& point)
{
    const int slider = m_layout.sliderNear(point);
    if (slider >= 0)
        setSteps(slider, {valueAt(point.y())});
}

void CPluralSliders::moveSlidersToLine(const QPoint& from, const QPoint& to)
{
    const SliderRowLayout::Crossing crossing = m_layout.crossing(from, to);
    const QPoint way = to - from;
    QList<int> values;
    for (int slider = crossing.first; slider <= crossing.last; ++slider) {
        const QRect rect = m_layout.rect(slider);
        const int center = (rect.left() + rect.right() + 1) / 2;
        values.append(valueAt(from.y() + (center - from.x()) * way.y() / way.x()));
    }
    setSteps(crossing.first, values);
}

void CPluralSliders::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    const QPoint point = event->position().toPoint();
    m_pressedFor = *this;
    m_mousePoint = point;
    m_dragPoint = point;
    m_lineStart.reset();
    if (event->modifiers() == Qt::ShiftModifier)
        m_lineStart = point;
    else
        moveSlider(point);
}

void CPluralSliders::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint point = event->position().toPoint();
    inform(m_layout.sliderNear(point));
    if (!m_dragPoint || !(event->buttons() & Qt::LeftButton))
        return;

    const QPoint previous = std::exchange(*m_dragPoint, point);
    if (!m_lineStart && event->modifiers() == Qt::ShiftModifier)
        m_lineStart = point;
    if (m_lineStart)
        redraw();
    else if (m_layout.crossing(previous, point).wholeSliders > 0)
        moveSlidersToLine(previous, point);
    else
        moveSlider(point);
}

void CPluralSliders::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mouseReleaseEvent(event);
        return;
    }
    const QPoint point = event->position().toPoint();
    const bool isOfOtherPart = m_pressedFor != *this; // Another part was selected during the drag.
    if (m_lineStart && !isOfOtherPart && m_layout.crossing(*m_lineStart, point).touchedSliders() > 1)
        moveSlidersToLine(*m_lineStart, point);
    m_dragPoint.reset();
    m_lineStart.reset();
    redraw();
}

void CPluralSliders::wheelEvent(QWheelEvent* event)
{
    m_mousePoint = event->position().toPoint();
    const int notches = m_wheelNotches.take(*event);
    const int slider = m_layout.sliderOn(m_mousePoint);
    if (slider >= 0 && notches != 0)
        setSteps(slider, {bound(m_values[slider] + notches)});
    BoundWidget::wheelEvent(event);
}

void CPluralSliders::keyPressEvent(QKeyEvent* event)
{
    const int slider = m_layout.sliderOn(m_mousePoint);
    if (slider < 0) {
        BoundWidget::keyPressEvent(event);
        return;
    }
    int value = m_values[slider];
    switch (event->key()) {
    case Qt::Key_Home:
        value = minValue();
        break;
    case Qt::Key_End:
        value = maxValue();
        break;
    case Qt::Key_Left:
    case Qt::Key_Down:
        value -= lineStep();
        break;
    case Qt::Key_Right:
    case Qt::Key_Up:
        value += lineStep();
        break;
    case Qt::Key_PageUp:
        value += pageStep();
        break;
    case Qt::Key_PageDown:
        value -= pageStep();
        break;
    default:
        BoundWidget::keyPressEvent(event);
        return;
    }
    setSteps(slider, {bound(value)});
}

void CPluralSliders::keyReleaseEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Shift && m_lineStart) {
        m_lineStart.reset(); // The drag goes on freehand.
        redraw();
    } else {
        BoundWidget::keyReleaseEvent(event);
    }
}

void CPluralSliders::enterEvent(QEnterEvent* event)
{
    inform(m_layout.sliderNear(event->position().toPoint()));
}

void CPluralSliders::leaveEvent(QEvent*)
{
    inform(-1);
}

void CPluralSliders::inform(int slider)
{
    if (slider == m_informed)
        return;
    m_informed = slider;
    if (slider < 0)
        hideInformation();
    else
        showInformation();
}

QList<IMemAPI::TSingleAddress*> CPluralSliders::getAddressList()
{
    if (m_informed < 0 || m_informed >= m_notifiers.size() || !isBound(*m_notifiers[m_informed]))
        return {};
    return {m_notifiers[m_informed]};
}

void CPluralSliders::repaintScreenPrimitive(QPainter& painter)
{
    if (m_layout.slider.width() < 1)
        return;
    const int activeWidth = (m_layout.slider.width() + 2 * m_layout.start.x()) * m_layout.count;
    painter.setClipRect(0, 0, activeWidth, height());
    painter.drawPixmap(0, 0, m_sliderBackImage);
    painter.setClipping(false);

    painter.setRenderHint(QPainter::Antialiasing);
    if (m_isDrawAuxiliaryLine) {
        QList<int> heights;
        for (int i = 0; i < m_layout.count; ++i)
            heights.append(knobTop(i) + m_knobSlider.height() / 2);
        drawStepWave(painter, m_layout, heights, [this](int from, int to) { return glides(from, to); });
    }
    for (int i = 0; i < m_layout.count; ++i)
        painter.drawPixmap(m_layout.rect(i).left(), knobTop(i), m_sliderImage);
    if (m_lineStart && m_dragPoint) {
        painter.setPen(QColor(150, 150, 150));
        painter.drawLine(*m_lineStart, *m_dragPoint);
    }
}

bool CPluralSliders::glides(int fromY, int toY) const
{
    const bool up = toY <= fromY;
    const bool down = toY >= fromY;
    return m_sliderSlope == SlopeUpAndDown || (m_sliderSlope == SlopeUp && up) || (m_sliderSlope == SlopeDown && down);
}

CPluralSliders::Limits CPluralSliders::limitsOf(int step) const
{
    double value = 0;
    double minimum = minValue();
    double maximum = maxValue();
    bool valid = false;
    if (step < m_notifiers.size())
        m_notifiers[step]->getInformation(value, minimum, maximum, valid);
    return {static_cast<int>(minimum), static_cast<int>(maximum)};
}

bool CPluralSliders::beginPreset()
{
    if (memApi && !disabledUI() && isUndoEnable())
        memApi->MAPI_save4undo(this);
    return memApi;
}

void CPluralSliders::fill(const ValueOfStep& valueOf)
{
    QList<int> values;
    for (int step = 0; step < m_values.size(); ++step)
        values.append(valueOf(step));
    setSteps(0, values);
}

void CPluralSliders::applyPreset(const ValueOfStep& valueOf)
{
    if (beginPreset())
        fill(valueOf);
}

void CPluralSliders::sliderRandom()
{
    if (!beginPreset())
        return;
    QRandomGenerator& random = *QRandomGenerator::global();
    sliderSlopeChange(random.bounded(SlopeUpAndDown + 1));
    fill([&](int step) {
        const Limits limits = limitsOf(step);
        return random.bounded(limits.minimum, limits.maximum + 1);
    });
}

void CPluralSliders::sliderAll63()
{
    applyPreset([this](int step) { return limitsOf(step).maximum; });
}

void CPluralSliders::sliderDefault()
{
    applyPreset([](int) { return 64; });
}

void CPluralSliders::sliderAllMinus64()
{
    applyPreset([this](int step) { return limitsOf(step).minimum; });
}

void CPluralSliders::sliderSawup()
{
    applyPreset([this](int step) { return sawHeight(step, sliderCount()); });
}

void CPluralSliders::sliderSawdown()
{
    applyPreset([this](int step) { return sawHeight(sliderCount() - 1 - step, sliderCount()); });
}

void CPluralSliders::sliderEvenstep()
{
    applyPreset([this](int step) { return step % 2 == 0 ? limitsOf(step).maximum : limitsOf(step).minimum; });
}

void CPluralSliders::sliderOddstep()
{
    applyPreset([this](int step) { return step % 2 == 0 ? limitsOf(step).minimum : limitsOf(step).maximum; });
}
