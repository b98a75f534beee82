/*
 * Lets a press on a small knob open a large one centred over it, which grows and shrinks with an
 * animation. Opening and closing both go through popupAction(), which sets m_open, shows or
 * releases the child and runs m_zoom; when the shrinking ends, endZoom() hides and unbinds the
 * child. Each opening copies the small knob's settings to the child again. If the small knob is
 * bound, the child is bound through it, otherwise signals in both directions keep the two values
 * equal.
 */
#include "widgets/value_fields/CPopupDial.h"

#include <QMouseEvent>
#include <QRegularExpression>

#include "utilities/film_strip.h"
#include "utilities/text.h"
#include "widgets/foundation/child_binding.h"
#include "widgets/foundation/pointer_kind.h"
#include "widgets/value_fields/CPopupDialChildPopup.h"

CPopupDial::CPopupDial(QWidget* parent) : CDial(parent)
{
    m_zoom.setDuration(200);
    m_zoom.setStartValue(0.0);
    m_zoom.setEndValue(1.0);
    connect(&m_zoom, &QVariantAnimation::valueChanged, this, [this](const QVariant& zoom) {
        if (m_child)
            m_child->setZoom(zoom.toDouble());
    });
    connect(&m_zoom, &QVariantAnimation::finished, this, &CPopupDial::endZoom);
    connect(this, &CDial::textualValueChange, this, &CPopupDial::setPopupLabelText);
}

CPopupDial::~CPopupDial()
{
    // The child belongs to the window but keeps a reference to this knob, so it must not outlive
    // it. If the window has already deleted it, the QPointer is null and this does nothing.
    delete m_child;
}

bool CPopupDial::popup() const
{
    // False during the shrinking, so popupAction() refuses to open the knob again until the
    // animation has ended.
    const bool isClosing = !m_open && m_zoom.state() == QAbstractAnimation::Running;
    return m_popup && !isClosing;
}

bool CPopupDial::isOpen() const
{
    return m_open && m_child;
}

void CPopupDial::popupAction(bool open)
{
    if (open == isOpen() || (open && (!popup() || m_popupImage.isNull())))
        return;
    // The child exists here, since a request to close gets this far only if isOpen() was true.
    if (!open && (isPointerHidden() || m_child->isPointerHidden()))
        return;
    // Must be set before leaveChild(): moving the focus there calls the child's focusOutEvent(),
    // which asks to close again and is then turned away by the first test.
    m_open = open;
    if (open)
        showChild();
    else
        leaveChild();
    // A closing during the growth just turns the running animation round, so it shrinks from, say,
    // 0.4 and doesn't jump to full size.
    m_zoom.setDirection(open ? QAbstractAnimation::Forward : QAbstractAnimation::Backward);
    if (m_zoom.state() != QAbstractAnimation::Running)
        m_zoom.start();
    if (open)
        emit popupOpened(this);
    else
        emit popupClosed(this);
}

void CPopupDial::showChild()
{
    if (!m_child)
        m_child = new CPopupDialChildPopup(window(), *this);
    else if (m_child->parentWidget() != window())
        m_child->setParent(window());

    const QSize size = FilmStrip(m_popupImage, 1, nSubImages()).frameSize();
    // With a frame of 100 x 100 and a knob of 40 x 40 the overhang is 30 on each side, so the
    // large knob starts at (-30, -30) seen from the small one.
    const QSize overhang = (size - this->size()) / 2;
    m_child->setGeometry(QRect(mapTo(window(), QPoint(-overhang.width(), -overhang.height())), size));
    m_child->setFocusPolicy(focusPolicy());
    m_child->setPalette(palette());
    m_child->setFont(font());
    m_child->setCombinedImage(m_popupImage);
    m_child->setnSubImages(nSubImages());
    m_child->setInverted(inverted());
    m_child->setHighPrecision(highPrecision());
    m_child->setMagnification(magnification());
    m_child->setTableId(tableId());
    m_child->setSingleStep(singleStep());
    m_child->setPageStep(pageStep());
    bindChild();

    m_child->setAttribute(Qt::WA_TransparentForMouseEvents, false);
    m_child->raise();
    m_child->show();
    m_child->setFocus(Qt::OtherFocusReason);
}

void CPopupDial::leaveChild()
{
    // The large knob is closing, so clicks go to what lies below it.
    m_child->setAttribute(Qt::WA_TransparentForMouseEvents);
    if (window()->focusWidget() != m_child) // Another widget has got the focus.
        return;
    // hideEvent() also leads here, so this knob may be invisible and the focus goes to the nearest
    // visible ancestor.
    QWidget* next = this;
    while (next && !next->isVisible())
        next = next->parentWidget();
    if (next)
        next->setFocus(Qt::OtherFocusReason);
}

void CPopupDial::endZoom()
{
    // The animation also finishes after an opening, and then the child has to stay.
    if (m_open || !m_child)
        return;
    m_child->hide();
    unbindChild();
}

void CPopupDial::bindChild()
{
    // connectMemAPI() can call this while the child is bound; without the unbinding, the
    // connections below would double.
    unbindChild();
    const TMemSilentHelper silent(m_child->silentCounter, ProxyOperation::ValueChanged);
    // The range goes first because a slider clamps its value: 90 would become 50 if the old range
    // still ended there.
    m_child->setRange(minimum(), maximum());
    m_child->setValue(value());
    if (isBound(*this)) {
        m_child->setUndoEnable(isUndoEnable());
        m_child->setNumDefaultKind(numDefaultKind());
        bindToOwner(*m_child, *this);
    } else {
        // The two connections don't chase each other, since setValue() emits nothing for an
        // unchanged value.
        connect(m_child, &QAbstractSlider::valueChanged, this, &QAbstractSlider::setValue);
        connect(this, &QAbstractSlider::valueChanged, m_child, &QAbstractSlider::setValue);
    }
}

void CPopupDial::unbindChild()
{
    m_child->disconnectMemAPI();
    disconnect(m_child, &QAbstractSlider::valueChanged, this, &QAbstractSlider::setValue);
    disconnect(this, &QAbstractSlider::valueChanged, m_child, &QAbstractSlider::setValue);
}

// If the page turns to another part, the open large knob follows.
void CPopupDial::connectMemAPI()
{
    CDial::connectMemAPI();
    if (isOpen())
        bindChild();
}

void CPopupDial::setPopupLabelText(const QString& text)
{
    if (!m_popupLabelRect.isValid())
        return;
    QString label = text;
    if (!m_replaceBefore.isEmpty())
        label.replace(QRegularExpression(m_replaceBefore), m_replaceAfter);
    // Measured with this knob's font, which showChild() also gives to the child that draws the
    // text.
    m_popupLabelText =
        NS_Utilities::trimText(this, font(), label, m_popupLabelRect.width(), m_trimLabel, Qt::AlignRight);
    if (m_child)
        m_child->redraw();
}

void CPopupDial::mousePressEvent(QMouseEvent* event)
{
    const bool left = event->button() == Qt::LeftButton;
    if (left)
        m_pendingPress = false;
    const bool hasGuide = m_popup && !m_popupImage.isNull() && (!memApi || memApi->MAPI_guideMode());
    if (isOpen() || !hasGuide || event->button() == Qt::RightButton) {
        CDial::mousePressEvent(event);
        return;
    }
    popupAction(true);
    // In this mode the opening press doesn't reach the dial yet; mouseMoveEvent() delivers it if a
    // drag follows, so a plain click turns nothing.
    if (readKnobMode() == Direct) {
        m_pendingPress = left;
        takeClick(*event); // Notes the first click, since the large knob gets the second one.
    } else {
        CDial::mousePressEvent(event);
    }
}

void CPopupDial::mouseMoveEvent(QMouseEvent* event)
{
    CDial::mouseMoveEvent(event);
    if (m_pendingPress && !isPressed() && event->buttons() & Qt::LeftButton)
        mousePress(*event);
}

void CPopupDial::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_pendingPress = false;
    CDial::mouseReleaseEvent(event);
    // The small knob got the press, so it also gets the release, even over the child. Once no
    // button is down, the pointer's place decides whether the child stays.
    if (event->buttons() != Qt::NoButton || !isOpen())
        return;
    if (m_child->isActiveArea(m_child->mapFrom(window(), mapTo(window(), event->position().toPoint()))))
        m_child->setFocus(Qt::OtherFocusReason);
    else
        popupAction(false);
}

void CPopupDial::hideEvent(QHideEvent* event)
{
    CDial::hideEvent(event);
    if (!isOpen())
        return;
    // Comes first because popupAction() refuses to close while the pointer is hidden.
    m_child->mouseRelease();
    popupAction(false);
}
