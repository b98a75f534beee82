/*
 * Shows a two-state button from a picture strip and keeps it in step with a parameter. Values from
 * outside arrive in process(), which sets the checked state under a TMemSilentHelper; a click
 * toggles the button, and handleStateChanged() then stores the value, but only while silentCounter
 * is zero. The picture row is chosen at each repaint from the blinking, enabled, pressed and
 * checked states, so the picture setters just keep their value and redraw.
 */
#include "widgets/buttons/COnOffButton.h"

#include <chrono>

#include <QMouseEvent>

#include "utilities/film_strip.h"
#include "widgets/foundation/cache_server.h"

using namespace std::chrono_literals;

COnOffButton::COnOffButton(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setFocusPolicy(Qt::NoFocus);
    setCheckable(true);
    setNumDefaultKind(0);
    m_clickDelay.setSingleShot(true);
    m_clickDelay.setInterval(100ms);

    connect(this, &QAbstractButton::toggled, this, &COnOffButton::handleStateChanged);
    connect(this, &QAbstractButton::pressed, this, &COnOffButton::redraw);
    connect(this, &QAbstractButton::released, this, &COnOffButton::redraw);
    connect(&m_clickDelay, &QTimer::timeout, this, &COnOffButton::redraw);
}

void COnOffButton::polish()
{
    TCacheServer* server = nullptr;
    // Stops at the nearest ancestor that is a cache server. Without one, the button keeps its own
    // picture.
    for (QWidget* parent = parentWidget(); parent && !server; parent = parent->parentWidget())
        server = dynamic_cast<TCacheServer*>(parent);
    if (server && !objectName().isEmpty() && m_imageCategories == 1)
        m_combinedImage = server->share(objectName(), {m_combinedImage}).picture;
}

bool COnOffButton::setClicked(bool clicked)
{
    const bool before = looksPressed();
    // The delay must end here, since looksPressed() is also true while it runs and a button set to
    // false would still look pressed.
    m_clickDelay.stop();
    setDown(clicked);
    redraw();
    return before;
}

void COnOffButton::disconnectAutomaticObserver()
{
    disconnect(this, &QAbstractButton::toggled, this, &COnOffButton::handleStateChanged);
    // The handler just removed also did the redrawing, so toggling needs its own connection for
    // that.
    connect(this, &QAbstractButton::toggled, this, &COnOffButton::redraw);
}

TMemProxy& COnOffButton::source() const
{
    // The QPointer turns null when the notifier is destroyed, and the button then falls back to
    // its own value. The cast lets const methods such as hitButton() use the source as well.
    return m_selectionObject ? static_cast<TMemProxy&>(*m_selectionObject) : const_cast<COnOffButton&>(*this);
}

void COnOffButton::process(const Q_UINT8* data, int operation, Q_UINT32 extra)
{
    if (!prepareProcess(source()))
        return;
    setWidgetShowState(this);
    if (operation == ProxyOperation::ResetToAltDefault)
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(source(), streamOf(data));
        return;
    }
    const TMemSilentHelper silent(silentCounter, operation);
    setChecked(meansOn(requestedValue(source(), data, operation)));
    if (extra != 0)
        redraw();
}

void COnOffButton::setNonBoolValue(int value)
{
    setChecked(meansOn(value));
}

void COnOffButton::handleStateChanged(bool checked)
{
    redraw();
    if (silentCounter != 0 || !isBound(source()))
        return;
    // With m_boolClipValue 4 the on-value is 3: checking writes 3 and unchecking 0. Inverted logic
    // swaps the two.
    const int value = checked != m_invertedLogic ? onValue() : 0;
    // Unchecking one of several values without an off state writes nothing. The code below then
    // checks the button again if the on-value is still stored.
    if (checked || value != 0 || m_boolClipValue == 0 || m_hasOffState)
        storeValue(source(), value);

    // The memory may have refused the value.
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    // A correction emits toggled again and re-enters this handler; the helper keeps that inner
    // call from writing.
    setChecked(meansOn(storedValue(source())));
}

// With boolClipValue, the button stands for one of several values. While this value is chosen, a click does nothing,
// except where the button has an off state.
bool COnOffButton::hitButton(const QPoint& position) const
{
    const bool fixed =
        m_boolClipValue != 0 && !m_hasOffState && isBound(source()) && storedValue(source()) == onValue();
    return !fixed && BoundWidget::hitButton(position);
}

void COnOffButton::mousePressEvent(QMouseEvent* event)
{
    // A left press during the 100 ms after a release is dropped, so a very fast second click does
    // nothing.
    if (event->button() == Qt::LeftButton && (disabledUI() || m_clickDelay.isActive()))
        return;
    BoundWidget::mousePressEvent(event);
    // For a push trigger the release is played at once, so the button toggles on the press. The
    // trigger belongs to the state being left: a checked button asks the off-state trigger.
    if (isDown() && (isChecked() ? m_offStateTrigger : m_onStateTrigger) == buttonPush)
        BoundWidget::mouseReleaseEvent(event);
}

void COnOffButton::mouseReleaseEvent(QMouseEvent* event)
{
    // This must come before the base class handles the release, which ends isDown().
    if (event->button() == Qt::LeftButton && isDown() && !m_combinedImage.isNull())
        m_clickDelay.start();
    BoundWidget::mouseReleaseEvent(event);
}

// A button that is hidden while it is held gets no release.
void COnOffButton::showEvent(QShowEvent* event)
{
    if (isDown()) {
        setDown(false);
        redraw();
    }
    BoundWidget::showEvent(event);
}

void COnOffButton::setDisabledUI(bool disabled)
{
    BoundWidget::setDisabledUI(disabled);
    redraw();
}

void COnOffButton::setCombinedImage(const QPixmap& image)
{
    m_combinedImage = image;
    redraw();
}

void COnOffButton::setnSubImages(int rows)
{
    m_subImages = rows;
    redraw();
}

void COnOffButton::setnImageCategories(int columns)
{
    m_imageCategories = columns;
    redraw();
}

void COnOffButton::setCurrentImage(int column)
{
    // The number of columns has to be set first: with the default of one, only column 0 is
    // accepted.
    if (column < 0 || column >= m_imageCategories)
        return;
    m_currentImage = column;
    redraw();
}

void COnOffButton::setHasDisableImage(bool has)
{
    m_hasDisableImage = has;
    redraw();
}

void COnOffButton::setUseTrackingImage(bool use)
{
    m_useTrackingImage = use;
    redraw();
}

void COnOffButton::setimagesSwapped(bool swapped)
{
    m_imagesSwapped = swapped;
    redraw();
}

void COnOffButton::setWidgetPicDrawPoint(const QPoint& point)
{
    m_widgetPicDrawPoint = point;
    redraw();
}

int COnOffButton::imageRow() const
{
    const int off = m_imagesSwapped ? 1 : 0;
    const int on = 1 - off;
    // A blinking button follows the timer's phase instead of its checked state, until it looks
    // pressed.
    if (blinkingMode() && !looksPressed())
        return isLit() ? on : off;
    // Four rows imply a disabled picture in row 3. With fewer, the last row is used only if
    // m_hasDisableImage is set, else the off row.
    if (!isEnabled())
        return m_hasDisableImage || m_subImages == 4 ? m_subImages - 1 : off;
    if (m_useTrackingImage && looksPressed())
        return m_subImages > 2 ? 2 : on;
    return isChecked() ? on : off;
}

QPixmap COnOffButton::staticPixmap() const
{
    return FilmStrip(m_combinedImage, m_imageCategories, m_subImages).frame(m_currentImage, imageRow());
}

bool COnOffButton::isLit() const
{
    bool lit = false;
    if (memApi)
        memApi->MAPI_blinkingTimer(&lit, nullptr);
    return lit;
}

void COnOffButton::followBlinking()
{
    // The connection lasts for one tick and each repaint renews it, so a button that is no longer
    // painted is not woken again. The unique flag keeps several repaints between two ticks from
    // adding up.
    if (const QTimer* timer = memApi ? memApi->MAPI_blinkingTimer(nullptr, nullptr) : nullptr)
        connect(timer, &QTimer::timeout, this, &COnOffButton::redraw,
                Qt::ConnectionType(Qt::UniqueConnection | Qt::SingleShotConnection));
}

void COnOffButton::repaintScreenPrimitive(QPainter& painter)
{
    if (blinkingMode())
        followBlinking();
    FilmStrip(m_combinedImage, m_imageCategories, m_subImages)
        .draw(painter, m_widgetPicDrawPoint, m_currentImage, imageRow());
}
