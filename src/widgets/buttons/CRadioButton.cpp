/*
 * Shows one choice of a group, which stands for the single value m_onValue of a parameter.
 * process() compares the stored value with it and sets the mark through showChosen(); when the
 * user checks the button, valueChange() stores m_onValue. Unchecking writes nothing, since the
 * value is then up to the button chosen instead. Painting prefers the combined strip to the
 * separate pictures.
 */
#include "widgets/buttons/CRadioButton.h"

#include <QKeyEvent>
#include <QMouseEvent>

#include "utilities/film_strip.h"
#include "utilities/images.h"

CRadioButton::CRadioButton(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setFocusPolicy(Qt::ClickFocus);
    setNumDefaultKind(0);
    m_clickDelay.setSingleShot(true);
    m_clickDelay.setInterval(100);

    connect(this, &QAbstractButton::toggled, this, &CRadioButton::valueChange);
    connect(this, &QAbstractButton::pressed, this, &CRadioButton::redraw);
    connect(this, &QAbstractButton::released, this, &CRadioButton::redraw);
    connect(&m_clickDelay, &QTimer::timeout, this, &CRadioButton::redraw);
}

void CRadioButton::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    setWidgetShowState(this);
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        m_undoAddresses.copyTo(streamOf(data));
        return;
    }
    // Reset and paste change the memory first. The mark then follows what is really stored, so a
    // refused value is not shown as chosen.
    if (operation == ProxyOperation::ResetToDefault || operation == ProxyOperation::Paste)
        storeValue(*this, requestedValue(*this, data, operation));
    showChosen(storedValue(*this) == m_onValue);
}

void CRadioButton::showChosen(bool chosen)
{
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    const bool exclusive = autoExclusive();
    // Qt keeps the last chosen button checked, even if no button of the group has the value.
    if (!chosen)
        setAutoExclusive(false);
    setChecked(chosen);
    // Put back at once, or a later click could leave two buttons of the group checked.
    setAutoExclusive(exclusive);
}

// Also runs when showChosen() checks the button from process(); the stored value equals m_onValue
// already in that case.
void CRadioButton::valueChange(bool checked)
{
    redraw();
    if (!checked)
        return;
    storeValue(*this, m_onValue);
    emit valueChanged(m_onValue);
}

bool CRadioButton::hitButton(const QPoint& position) const
{
    // The drawing rectangle can be set larger than the widget, so a hit has to lie in both.
    return radioDrawWidgetRect().contains(position) && rect().contains(position);
}

void CRadioButton::mousePressEvent(QMouseEvent* event)
{
    const bool hit = event->button() == Qt::LeftButton && hitButton(event->position().toPoint());
    // Checking here, ahead of the base class, makes valueChange() store the value on the press
    // instead of waiting for the release.
    if (hit && m_onTrigger == buttonPush)
        setChecked(true);
    BoundWidget::mousePressEvent(event);
}

void CRadioButton::mouseReleaseEvent(QMouseEvent* event)
{
    // isDown() has to be read before the base class handles the release and lets the button up.
    // When the timer ends after 100 ms, it triggers a repaint.
    if (isDown() && m_onTrigger == buttonRelease && !m_trackingState.isNull())
        m_clickDelay.start();
    BoundWidget::mouseReleaseEvent(event);
}

// A button that is hidden while it is held gets no release.
void CRadioButton::showEvent(QShowEvent* event)
{
    if (isDown()) {
        setDown(false);
        redraw();
    }
    BoundWidget::showEvent(event);
}

// The space bar belongs to the page.
void CRadioButton::keyPressEvent(QKeyEvent* event)
{
    // The base class would take the key as a press of the button. An ignored event goes on to the
    // parent widget.
    if (event->key() == Qt::Key_Space)
        event->ignore();
    else
        BoundWidget::keyPressEvent(event);
}

void CRadioButton::keyReleaseEvent(QKeyEvent* event)
{
    // The release takes the same way as the press, so the parent gets both halves.
    if (event->key() == Qt::Key_Space)
        event->ignore();
    else
        BoundWidget::keyReleaseEvent(event);
}

void CRadioButton::setOffState(const QPixmap& picture)
{
    m_offState = picture;
    // The off picture alone fixes the widget's size, in device-independent pixels: 40 pixels at a
    // ratio of 2 give 20.
    setFixedSize(picture.deviceIndependentSize().toSize());
    redraw();
}

void CRadioButton::setTrackingState(const QPixmap& picture)
{
    m_trackingState = picture;
    redraw();
}

void CRadioButton::setOnState(const QPixmap& picture)
{
    m_onState = picture;
    redraw();
}

void CRadioButton::setCombinedImage(const QPixmap& image)
{
    m_combinedImage = image;
    redraw();
}

void CRadioButton::setnSubImages(int rows)
{
    m_subImages = rows;
    redraw();
}

void CRadioButton::setAlignment(Qt::Alignment alignment)
{
    m_alignment = alignment;
    redraw();
}

void CRadioButton::setRadioDrawWidgetRect(const QRect& rect)
{
    m_drawRect = rect;
    redraw();
}

void CRadioButton::setDrawFunc(void (*draw)(QPainter*))
{
    m_draw = draw;
    redraw();
}

int CRadioButton::imageRow() const
{
    // The row order depends on the strip. Two rows are off, then on or pressed; longer strips
    // start with on, then off, then pressed.
    if (m_subImages == 2)
        return isChecked() || looksPressed() ? 1 : 0;
    if (looksPressed())
        return 2;
    return isChecked() ? 0 : 1;
}

void CRadioButton::drawCombinedImage(QPainter& painter) const
{
    // With fewer than two rows nothing is drawn, so the row count must be set as well as the
    // image.
    if (m_subImages < 2)
        return;
    const FilmStrip strip(m_combinedImage, 1, m_subImages);
    const QRect area = radioDrawWidgetRect();
    // This is the space left beside one frame: an area 100 wide with a frame of 20 leaves 80, so
    // right alignment shifts by 80 and centring by 40. Left and top need no shift. If the frame is
    // larger than the area, the room is negative and the frame sticks out.
    const QSize room = area.size() - strip.frameSize();
    QPoint position = area.topLeft();
    if (m_alignment & Qt::AlignRight)
        position.rx() += room.width();
    else if (m_alignment & Qt::AlignHCenter)
        position.rx() += room.width() / 2;
    if (m_alignment & Qt::AlignBottom)
        position.ry() += room.height();
    else if (m_alignment & Qt::AlignVCenter)
        position.ry() += room.height() / 2;
    // A disabled button keeps its row and is greyed while painting, so the strip needs no row for
    // it.
    if (isEnabled())
        strip.draw(painter, position, 0, imageRow());
    else
        painter.drawImage(position, NS_Utilities::applyGreyTransformation(strip.frame(0, imageRow())));
}

void CRadioButton::repaintScreenPrimitive(QPainter& painter)
{
    if (!m_combinedImage.isNull())
        drawCombinedImage(painter);
    else if (looksPressed() && !m_trackingState.isNull())
        painter.drawPixmap(radioDrawWidgetRect().topLeft(), m_trackingState);
    else
        painter.drawPixmap(radioDrawWidgetRect().topLeft(), isChecked() ? m_onState : m_offState);
    // Called last, so that its drawing lies on top of the picture.
    if (m_draw)
        m_draw(&painter);
}
