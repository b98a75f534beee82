#include "widgets/sliders/CFader.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include <QMouseEvent>

#include "utilities/film_strip.h"

CFader::CFader(QWidget* parent) : BoundWidget(parent)
{
    setRange(0, 1023);
    setMouseTracking(true);
}

void CFader::setnSubImages(int rows)
{
    m_subImages = rows;
    redraw();
}

void CFader::setThumbImage(const QPixmap& image)
{
    m_thumbImage = image;
    redraw();
}

void CFader::setFlipValues(bool flip)
{
    m_flipValues = flip;
    redraw();
}

void CFader::setPixmap(const QPixmap& background)
{
    m_pixmap = background;
    redraw();
}

void CFader::setStripPixmap(const QPixmap& strip)
{
    m_stripPixmap = strip;
    redraw();
}

void CFader::setKnobSlider(const QRect& knob)
{
    m_knobSlider = knob;
    redraw();
}

void CFader::useDisabledImage(bool use)
{
    m_useDisabledImage = use;
    redraw();
}

int CFader::applyFlipedTransformation(int number, int first, int last) const
{
    if (!m_flipValues)
        return number;
    if (last <= 0)
        return -number - std::abs(last - first);
    return first < 0 ? -number : last - number; // Zero stays in the middle.
}

int CFader::positionFromValue(int value) const
{
    int position = available();
    if (isBound(*this) && memApi->MAPI_faderConvertNonLinearToLinear(position, element, parameter, value) == S_OK)
        return m_flipValues ? available() - position : position;
    return BoundWidget::positionFromValue(applyFlipedTransformation(value, minValue(), maxValue()));
}

int CFader::valueFromPosition(int position) const
{
    const int length = available();
    if (m_stopCenterAbsolutely && position == length / 2)
        return std::midpoint(maxValue(), minValue());
    int value = length;
    if (isBound(*this)
        && memApi->MAPI_faderConvertLinearToNonLinear(value, element, parameter,
                                                      m_flipValues ? length - position : position)
               == S_OK)
        return value;
    return applyFlipedTransformation(BoundWidget::valueFromPosition(position), minValue(), maxValue());
}

QSize CFader::knobSize() const
{
    const QSize thumb = FilmStrip(m_thumbImage, 1, m_subImages).frameSize();
    if (!thumb.isEmpty())
        return thumb;
    return m_knobSlider.isValid() ? m_knobSlider.size() : BoundWidget::knobSize();
}

QSize CFader::sizeHint() const
{
    const QSize knob = knobSize();
    return orientation() == Qt::Horizontal ? QSize(knob.width() * 4, knob.height())
                                           : QSize(knob.width(), knob.height() * 4);
}

CSlider::SliderMode CFader::getSlidermodeMemAPI() const
{
    return isBound(*this) ? static_cast<SliderMode>(static_cast<int>(memApi->MAPI_sliderMode())) : KnobOnly;
}

void CFader::branchProcessingModeSlider(int place)
{
    switch (getSlidermodeMemAPI()) {
    case Jump:
        knobJump(place);
        break;
    case KnobOnly:
        break;
    case Creep:
        knobComenear(place);
        break;
    case Relative:
        knobRelative(place);
        break;
    }
}

void CFader::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!attached || !prepareProcess(*this))
        return;
    setWidgetShowState(&shownWidget());
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        return;
    }
    {
        const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
        setRange(memApi->MAPI_getIndParamMin(element, parameter, channel, nullptr),
                 memApi->MAPI_getIndParamMax(element, parameter, channel, nullptr));
    }
    const TMemSilentHelper silent(silentCounter, operation);
    setValue(requestedValue(*this, data, operation));
}

void CFader::valueChange()
{
    BoundWidget::valueChange();
    writeValue(*this, value());
    if (signalsBlocked())
        QTimer::singleShot(50, this, &CFader::emit_textualValueChange);
    else
        emit_textualValueChange();
}

void CFader::emit_textualValueChange()
{
    if (!signalsBlocked())
        emit textualValueChange(isBound(*this) ? displayText(*this, value(), m_tableId) : QString::number(value()));
}

void CFader::acceptNum(double number)
{
    if (!isBound(*this))
        return;
    const int typed = memApi->MAPI_getIndFloatParam(m_tableId, static_cast<float>(number), 0);
    if (isUndoEnable() && bound(typed) != value())
        memApi->MAPI_save4undo(this);
    setValue(typed);
}

void CFader::mousePressEvent(QMouseEvent* event)
{
    m_pressedFor = *this;
    BoundWidget::mousePressEvent(event);
}

void CFader::slideTimer()
{
    if (m_pressedFor == *this)
        BoundWidget::slideTimer();
    else // Another part was selected meanwhile.
        endDrag();
}

void CFader::mouseMoveEvent(QMouseEvent* event)
{
    BoundWidget::mouseMoveEvent(event);
    updateInformation(event->position().toPoint());
}

void CFader::enterEvent(QEnterEvent* event)
{
    CSlider::enterEvent(event);
    updateInformation(event->position().toPoint());
}

void CFader::updateInformation(const QPoint& pointer)
{
    if (area().contains(pointer) || isHeld())
        showInformation();
    else
        hideInformation();
}

void CFader::repaintScreenPrimitive(QPainter& painter)
{
    if (!m_stripPixmap.isNull()) {
        drawStrip(painter);
    } else if (!m_thumbImage.isNull()) {
        painter.drawPixmap(0, 0, m_pixmap);
        const bool disabled = !isEnabled() || m_useDisabledImage;
        FilmStrip(m_thumbImage, 1, m_subImages)
            .draw(painter, sliderRect().topLeft(), 0, disabled ? m_subImages - 1 : 0);
    }
}

void CFader::drawStrip(QPainter& painter) const
{
    const bool horizontal = orientation() == Qt::Horizontal;
    const QSize whole = FilmStrip(m_stripPixmap).frameSize();
    const int frames = horizontal ? whole.height() / area().height() : whole.width() / area().width();
    const qint64 range = std::max(maxValue() - minValue(), 1);
    const int frame = static_cast<int>((value() - minValue()) * qint64{frames - 1} / range);
    const FilmStrip strip(m_stripPixmap, horizontal ? 1 : frames, horizontal ? frames : 1);
    strip.draw(painter, area().topLeft(), horizontal ? 0 : frame, horizontal ? frame : 0);
}
