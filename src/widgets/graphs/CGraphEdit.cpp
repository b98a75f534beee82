#include "widgets/graphs/CGraphEdit.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include <QMouseEvent>

#include "widgets/graphs/graph_line.h"

int CGraphEdit::Axis::scaled(int atMinimum, int atMaximum) const
{
    return isFixed() ? atMinimum : atMinimum + (value - minimum) * (atMaximum - atMinimum) / (maximum - minimum);
}

CGraphEdit::CGraphEdit(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setMouseTracking(true);
}

void CGraphEdit::setNamedAddress(const QString& namedAddresses)
{
    m_points.clear();
    qDeleteAll(std::exchange(m_notifiers, {}));
    m_notifiers = createNotifiers(this, namedAddresses);
    for (CSimpleNotifier* notifier : std::as_const(m_notifiers)) {
        notifier->setAlwaysUpdate(true); // Another part can have the same value with other limits.
        connect(notifier, &CSimpleNotifier::valueChanged, this, &CGraphEdit::memapiChangeEvent);
    }
    BoundWidget::setNamedAddress(m_notifiers.first()->namedAddress());
    rebuildPoints();
}

void CGraphEdit::rebuildPoints()
{
    const auto boundTo = [this](int source) { return Axis{m_notifiers.value(source)}; };
    m_points.clear();
    for (const Source& source : handleSources())
        m_points.append({boundTo(source.x), boundTo(source.y)});
    if (m_dragIndex >= m_points.size())
        m_dragIndex = -1;
    if (m_hoverIndex >= m_points.size())
        m_hoverIndex = -1;
    getValues();
}

void CGraphEdit::getValues()
{
    for (GraphPoint& point : m_points) {
        for (Axis* axis : {&point.x, &point.y}) {
            double value = 0;
            double minimum = 0;
            double maximum = 0;
            bool valid = false;
            if (axis->notifier && isBound(*axis->notifier))
                axis->notifier->getInformation(value, minimum, maximum, valid);
            axis->value = static_cast<int>(value);
            axis->minimum = static_cast<int>(minimum);
            axis->maximum = static_cast<int>(maximum);
        }
    }
    checkHandleValue();
    redraw();
}

void CGraphEdit::memapiChangeEvent()
{
    if (silentCounter == 0)
        getValues();
}

bool CGraphEdit::isEditable() const
{
    const auto refuses = [](const Axis& axis) {
        bool visible = true;
        bool enabled = true;
        if (axis.notifier && isBound(*axis.notifier))
            axis.notifier->memApi->MAPI_getIndParamEditState(axis.notifier->element, axis.notifier->parameter,
                                                             axis.notifier->channel, visible, enabled);
        return !enabled;
    };
    return isEnabled() && std::ranges::none_of(m_points, [&](const GraphPoint& point) {
               return refuses(point.x) || refuses(point.y);
           });
}

QList<CSimpleNotifier*> CGraphEdit::resetOrder() const
{
    QList<CSimpleNotifier*> order;
    for (const GraphPoint& point : m_points)
        order.append(point.x.notifier);
    for (const GraphPoint& point : m_points)
        order.append(point.y.notifier);
    order.removeAll(nullptr);
    return order;
}

// Only copies and resets: the notifiers follow changed values, and take pasted ones themselves.
void CGraphEdit::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    const bool reset = operation == ProxyOperation::ResetToDefault;
    if ((!reset && operation != ProxyOperation::Copy) || !prepareProcess(*this))
        return;
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    for (CSimpleNotifier* notifier : resetOrder()) {
        if (!isBound(*notifier))
            continue;
        if (reset)
            storeValue(*notifier, defaultValue(*notifier));
        else
            copyValue(*notifier, streamOf(data));
    }
    if (reset)
        getValues();
}

QList<IMemAPI::TSingleAddress*> CGraphEdit::getAddressList()
{
    QList<IMemAPI::TSingleAddress*> addresses;
    const int index = m_hoverIndex >= 0 ? m_hoverIndex : m_dragIndex;
    if (index >= 0)
        for (CSimpleNotifier* notifier : {m_points[index].x.notifier, m_points[index].y.notifier})
            if (notifier && isBound(*notifier))
                addresses.append(notifier);
    return addresses;
}

void CGraphEdit::setSpotlight(int point)
{
    if (point == m_spotlight)
        return;
    m_spotlight = point;
    redraw();
}

int CGraphEdit::findPoint(const QPoint& pointer) const
{
    constexpr int Reach = 3;
    int found = -1;
    for (int i = 0; i < m_points.size(); ++i) {
        if (std::abs(m_points[i].x.position - pointer.x()) > Reach
            || std::abs(m_points[i].y.position - pointer.y()) > Reach)
            continue;
        if (found >= 0)
            return i; // Of two handles in one place, the later one can go further.
        found = i;
    }
    return found;
}

void CGraphEdit::placeHandles()
{
    if (!m_points.isEmpty())
        UpdatePoints(m_points);
}

// Places the handles anew, since their values may have changed after the last drawing.
int CGraphEdit::pointAt(const QPoint& pointer)
{
    placeHandles();
    return findPoint(pointer);
}

void CGraphEdit::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    if (!isEditable())
        return;
    const QPoint pointer = event->position().toPoint();
    m_dragIndex = pointAt(pointer);
    if (m_dragIndex < 0)
        return;
    m_xDrag = {pointer.x(), m_points[m_dragIndex].x.value};
    m_yDrag = {-pointer.y(), m_points[m_dragIndex].y.value}; // upwards
    setCursor(dragCursor());
    redraw();
}

void CGraphEdit::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint pointer = event->position().toPoint();
    if (!event->buttons().testFlag(Qt::LeftButton)) // A menu may have taken the release.
        endDrag();
    if (m_dragIndex >= 0)
        drag(pointer);
    else
        hover(pointer);
}

void CGraphEdit::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mouseReleaseEvent(event);
        return;
    }
    endDrag();
    hover(event->position().toPoint());
}

void CGraphEdit::endDrag()
{
    if (m_dragIndex < 0)
        return;
    m_hoverIndex = std::exchange(m_dragIndex, -1); // The information still shows its parameters.
    redraw();
}

void CGraphEdit::leaveEvent(QEvent* event)
{
    m_dragIndex = -1;
    m_hoverIndex = -1;
    redraw();
    BoundWidget::leaveEvent(event);
}

void CGraphEdit::drag(const QPoint& pointer)
{
    m_hoverIndex = -1;
    GraphPoint& point = m_points[m_dragIndex];
    calcPoint(point, pointer);
    {
        const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
        for (Axis* axis : {&point.x, &point.y}) {
            if (!axis->notifier || !isBound(*axis->notifier))
                continue;
            storeValue(*axis->notifier, axis->value);
            axis->value = storedValue(*axis->notifier); // The memory may have limited or refused it.
        }
    }
    setCursor(dragCursor());
    showInformation();
    redraw();
    checkHandleValue();
}

void CGraphEdit::hover(const QPoint& pointer)
{
    const int point = pointAt(pointer);
    setCursor(point < 0 ? Qt::ArrowCursor : Qt::PointingHandCursor);
    if (point == m_hoverIndex)
        return;
    m_hoverIndex = point;
    redraw();
    if (point < 0)
        hideInformation();
    else
        showInformation();
}

void CGraphEdit::calcPoint(GraphPoint& point, const QPoint& pointer)
{
    point.x.value = point.x.bound(m_xDrag.valueAt(pointer.x()));
    point.y.value = point.y.bound(m_yDrag.valueAt(-pointer.y()));
}

int CGraphEdit::getCrossCursorPixmapIndex(int point) const
{
    const auto& [x, y] = m_points[point];
    return 8 * (y.value != y.maximum) + 4 * (x.value != x.minimum) + 2 * (x.value != x.maximum)
           + (y.value != y.minimum);
}

QCursor CGraphEdit::dragCursor() const
{
    const auto limitIndex = [](const Axis& axis) {
        return axis.value == axis.maximum ? 1 : axis.value == axis.minimum ? 2 : 0;
    };
    const auto& [x, y] = m_points[m_dragIndex];
    if (x.isFixed())
        return m_upDownCursor.cursor(limitIndex(y));
    if (y.isFixed())
        return m_lrCursor.cursor(limitIndex(x));
    return m_crossCursor.cursor(getCrossCursorPixmapIndex(m_dragIndex));
}

QString CGraphEdit::createValueText(int point) const
{
    QStringList texts;
    for (const Axis& axis : {m_points[point].x, m_points[point].y})
        if (axis.notifier && !axis.isFixed() && isBound(*axis.notifier))
            texts.append(displayText(*axis.notifier, axis.value, 0));
    return texts.join(',');
}

// On that side of the handle where there is more room, and not under the pointer.
QRect CGraphEdit::valueTextRect(const GraphPoint& point, const QSize& text) const
{
    constexpr QPoint Gap(10, 5);
    QRect rect(QPoint(point.x.position, point.y.position) + Gap, text);
    if (point.x.position > width() / 2)
        rect.moveRight(point.x.position - Gap.x());
    if (point.y.position > graphHeight() / 2)
        rect.moveBottom(point.y.position - Gap.y());
    return rect;
}

void CGraphEdit::repaintScreenPrimitive(QPainter& painter)
{
    painter.drawPixmap(0, 0, m_backgroundPixmap);
    if (m_notifiers.isEmpty())
        return;
    placeHandles();

    painter.save();
    painter.translate(0.5, 0.5); // A position means the middle of its pixel.
    painter.setRenderHint(QPainter::Antialiasing, m_isAntialiasing);
    painter.setPen(graphPen(m_lineColor));
    DrawLines(painter, m_points);
    painter.restore();
    drawHandle(painter);
}

void CGraphEdit::drawHandle(QPainter& painter)
{
    const int top = m_dragIndex >= 0 ? m_dragIndex : m_spotlight;
    for (int i = 0; i < m_points.size(); ++i)
        if (i != top)
            drawHandleOf(painter, i);
    if (top >= 0 && top < m_points.size())
        drawHandleOf(painter, top);
}

void CGraphEdit::drawHandleOf(QPainter& painter, int index)
{
    const GraphPoint& point = m_points[index];
    const bool touched = index == m_hoverIndex || index == m_dragIndex;
    if (m_showHideHandle) {
        const QRect square(point.x.position - 2, point.y.position - 2, 6, 6);
        painter.fillRect(square, m_handleColor);
        if (!touched && index != m_spotlight)
            painter.fillRect(square.adjusted(1, 1, -1, -1), Qt::black);
    }
    if (touched) {
        const QString text = m_coordString.isEmpty() ? createValueText(index) : m_coordString;
        const QSize size = painter.fontMetrics().boundingRect(text).size() + QSize(1, 1);
        painter.setPen(m_textColor);
        painter.drawText(valueTextRect(point, size), Qt::TextDontClip, text);
    }
}

void CGraphEdit::setIsAntialiasing(bool antialiasing)
{
    m_isAntialiasing = antialiasing;
    redraw();
}

void CGraphEdit::setIsShowHideHandle(bool canHide)
{
    m_isShowHideHandle = canHide;
    if (!canHide)
        setShowHideHandle(true);
}

void CGraphEdit::setShowHideHandle(bool show)
{
    m_showHideHandle = show || !m_isShowHideHandle;
    redraw();
}

void CGraphEdit::setHandleColor(const QColor& color)
{
    m_handleColor = color;
    redraw();
}

void CGraphEdit::setLineColor(const QColor& color)
{
    m_lineColor = color;
    if (m_isShowHideHandle)
        m_lineColor.setAlpha(150);
    redraw();
}

void CGraphEdit::setTextColor(const QColor& color)
{
    m_textColor = color;
    redraw();
}

void CGraphEdit::setBackgroundPixmap(const QPixmap& pixmap)
{
    m_backgroundPixmap = pixmap;
    redraw();
}

void CGraphEdit::setGraphRect(const QRect& rect)
{
    m_graphRect = rect;
    redraw();
}
