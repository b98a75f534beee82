#include "widgets/value_fields/CVPopup.h"

#include <utility>

#include <QKeyEvent>
#include <QMouseEvent>

#include "utilities/text.h"
#include "widgets/buttons/CSpinButton.h"
#include "widgets/foundation/child_binding.h"
#include "widgets/value_fields/CVPopupPrivatePopup.h"

// The arrows. While the list is open, they stand in it. Value, undo steps and resets are those of the owner.
class CVPopupPrivateSpin : public CSpinButton {
public:
    explicit CVPopupPrivateSpin(CVPopup& owner) : CSpinButton(&owner), m_owner(owner) { setnImageCategories(2); }

    using CSpinButton::focusOutEvent;
    using CSpinButton::keyReleaseEvent;
    using CSpinButton::wheelEvent;

    void keyPressEvent(QKeyEvent* event) override
    {
        const int key = event->key();
        if (key == Qt::Key_Escape) {
            m_owner.selectCancel();
            m_owner.popupClose();
        } else if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            emit m_owner.selected(m_owner.value());
        }
        CSpinButton::keyPressEvent(event);
    }

    void stepBy(int steps) override
    {
        if (m_owner.isPopupOpened())
            m_owner.m_list->noteStep(steps > 0);
        CSpinButton::stepBy(steps);
    }

    void connectMemAPI() override {}
    bool isUndoEnable() const override { return m_owner.isUndoEnable(); }
    int numDefaultKind() const override { return m_owner.numDefaultKind(); }
    void process(const Q_UINT8* data, int operation, Q_UINT32 extra) override
    {
        if (operation != ProxyOperation::ValueChanged)
            m_owner.process(data, operation, extra);
    }

protected:
    void valueChange(int value) override { m_owner.setValue(value); }

    // Shows no information: the owner or the list does.
    void enterEvent(QEnterEvent*) override
    {
        if (m_owner.isPopupOpened())
            m_owner.m_list->clearHover();
    }
    void leaveEvent(QEvent*) override {}

private:
    CVPopup& m_owner;
};

CVPopup::CVPopup(QWidget* parent) : BoundWidget(parent), m_spin(new CVPopupPrivateSpin(*this))
{
    connect(this, &QAbstractSlider::rangeChanged, m_spin, &QAbstractSlider::setRange);
    connect(this, &QAbstractSlider::valueChanged, this, &CVPopup::valueChange);
    connect(m_spin, &CSpinButton::editEnd, this, &CVPopup::popupClose);
    placeSpin(false);
}

CVPopup::~CVPopup()
{
    popupClose();
}

void CVPopup::polish()
{
    placeSpin(false);
}

void CVPopup::placeSpin(bool inList)
{
    m_spin->setParent(inList ? static_cast<QWidget*>(m_list) : this);
    // Without a picture, the arrows must not catch the clicks on the field.
    const QPoint origin = inList ? m_popupGeometry.topLeft() : QPoint();
    m_spin->setGeometry(m_spinImage.isNull() ? QRect(0, 0, 0, 0) : m_spinRect.translated(-origin));
    m_spin->setCombinedImage(m_spinImage);
    m_spin->setCurrentImage(inList ? 1 : 0);
    m_spin->setLoop(m_loop);
    m_spin->setAutoRepeat(m_autoRepeat);
    m_spin->setActionAccordingToMemAPI(!inList);
    m_spin->setInvertedControls(inList && upMeansPrevious());
    m_spin->show();
}

bool CVPopup::upMeansPrevious() const
{
    const int wheelMode = memApi ? memApi->MAPI_wheelMode() : 1;
    return wheelMode == 1 || wheelMode == 3;
}

void CVPopup::connectMemAPI()
{
    BoundWidget::connectMemAPI();
    bindToOwner(*m_spin, *this);
}

void CVPopup::disconnectMemAPI()
{
    m_valuesBefore.clear();
    m_spin->setMemAPIaddress(-1, -1, -1);
    BoundWidget::disconnectMemAPI();
}

void CVPopup::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        m_undoAddresses.copyTo(streamOf(data));
        return;
    }
    {
        const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
        setRange(memApi->MAPI_getIndParamMin(element, parameter, channel, nullptr),
                 memApi->MAPI_getIndParamMax(element, parameter, channel, nullptr));
    }
    {
        const TMemSilentHelper silent(silentCounter, operation);
        setValue(requestedValue(*this, data, operation));
        storeValue(*this, value()); // Needed if the memory has changed, but the widget wasn't called yet.
    }
    if (isPopupOpened())
        m_list->setCurrentIndex(value() - minimum());

    const QString category = showName(entry(value()));
    if (!m_categorySplit.isEmpty())
        emit categoryChanged(category);
    emit valueChanged(m_text);
}

void CVPopup::valueChange()
{
    m_spin->setValue(value());
    if (isPopupOpened())
        m_list->setCurrentIndex(value() - minimum());
    if (!isBound(*this)) {
        refresh();
        return;
    }
    if (silentCounter == 0 && isPopupOpened())
        storeChoice();
    else
        storeValue(*this, value());
    if (silentCounter == 0 && storedValue(*this) != value())
        refresh(); // The memory has refused or limited the value.
}

void CVPopup::refresh()
{
    if (isBound(*this)) {
        process(nullptr, ProxyOperation::ValueChanged, 0);
        return;
    }
    if (value() - minimum() < m_labels.size())
        showName(entry(value()));
}

QString CVPopup::showName(const QString& name)
{
    QString category;
    QString item;
    splitCategory(name, category, item);
    setText(item);
    return category;
}

void CVPopup::setLabels(const QString& labels)
{
    m_labels = labels.split(';');
    if (!isBound(*this))
        setRange(0, static_cast<int>(m_labels.size()) - 1);
    refresh();
}

void CVPopup::setCategorySplit(const QString& separator)
{
    m_categorySplit = separator;
    refresh();
}

void CVPopup::splitCategory(const QString& text, QString& category, QString& item) const
{
    const auto end = m_categorySplit.isEmpty() ? -1 : text.indexOf(m_categorySplit);
    if (end >= 0)
        category = text.left(end);
    item = end < 0 ? text : text.mid(end + m_categorySplit.size());
}

void CVPopup::setText(const QString& text)
{
    m_text = text;
    redraw();
}

bool CVPopup::isNamedByLabels() const
{
    return !isBound(*this) || m_labels.size() == qint64(maximum()) - minimum() + 1;
}

QString CVPopup::entry(int value) const
{
    return isNamedByLabels() ? m_labels.value(value - minimum()) : displayText(*this, value, m_tableId);
}

bool CVPopup::isPopupOpened() const
{
    return m_list && m_list->isVisible();
}

void CVPopup::openConfirm(bool ignoreDrag, bool focusCurrent)
{
    if (!isPopupOpened())
        popupOpen(ignoreDrag, focusCurrent);
}

void CVPopup::popupOpen(bool ignoreDrag, bool focusCurrent)
{
    if (!m_list)
        m_list = new CVPopupPrivatePopup(*this);
    QStringList entries = m_labels;
    if (!isNamedByLabels()) {
        entries.clear();
        for (int value = minimum(); value <= maximum(); ++value)
            entries.append(entry(value));
    }
    m_list->setup(entries, value() - minimum(), ignoreDrag, focusCurrent);
    placeSpin(true);
    if (isBound(*this))
        bindToOwner(*m_list, *this);
    m_valuesBefore.clear();
    m_list->show();
    m_list->setFocus(Qt::OtherFocusReason);
}

void CVPopup::popupClose()
{
    if (m_list)
        m_list->hide();
}

void CVPopup::popupSelected(int index)
{
    setValue(minimum() + index);
    emit selected(value());
}

void CVPopup::setUpward()
{
    if (m_list)
        m_list->setDirection(CVPopupPrivatePopup::Upward);
}

void CVPopup::setDownward()
{
    if (m_list)
        m_list->setDirection(CVPopupPrivatePopup::Downward);
}

void CVPopup::storeChoice()
{
    if (m_valuesBefore.isEmpty() || !isSoundOfChoice())
        m_valuesBefore = valuesNow();
    storeValue(*this, value());
    m_valuesAfter.clear();
    const auto noteAfter = [this] {
        if (!m_valuesBefore.isEmpty())
            m_valuesAfter = valuesNow();
    };
    // Runs when all that follows the choice at once has changed.
    QMetaObject::invokeMethod(this, noteAfter, Qt::QueuedConnection);
}

QList<CVPopup::StoredValue> CVPopup::valuesNow() const
{
    QList<StoredValue> values{{*this, storedValue(*this)}};
    for (const CSimpleNotifier* notifier : m_undoAddresses.notifiers())
        if (isBound(*notifier))
            values.append({*notifier, storedValue(*notifier)});
    return values;
}

// Whether the values are still those of the last choice in the list. If not, another sound was loaded.
bool CVPopup::isSoundOfChoice() const
{
    return m_valuesAfter.isEmpty() || m_valuesAfter == valuesNow();
}

void CVPopup::selectCancel()
{
    if (!isPopupOpened() || m_valuesBefore.isEmpty() || !isSoundOfChoice())
        return;
    const QList<StoredValue> values = std::exchange(m_valuesBefore, {});
    // The own value comes first, since a new effect type changes the effect's other values. These are restored after
    // it.
    for (const auto& [address, value] : values)
        memApi->MAPI_setIndParam(address.element, address.parameter, address.channel, value,
                                 memApi->MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
}

void CVPopup::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        openConfirm(false, m_selectRect.contains(event->position().toPoint()));
    else
        BoundWidget::mousePressEvent(event);
}

void CVPopup::wheelEvent(QWheelEvent* event)
{
    m_spin->wheelEvent(event);
}

void CVPopup::keyPressEvent(QKeyEvent* event)
{
    m_spin->keyPressEvent(event);
}

void CVPopup::keyReleaseEvent(QKeyEvent* event)
{
    m_spin->keyReleaseEvent(event);
}

// Ends the arrows' repeating, too, since they have no focus of their own.
void CVPopup::focusOutEvent(QFocusEvent* event)
{
    m_spin->focusOutEvent(event);
    BoundWidget::focusOutEvent(event);
}

void CVPopup::hideEvent(QHideEvent* event)
{
    popupClose();
    BoundWidget::hideEvent(event);
}

void CVPopup::repaintScreenPrimitive(QPainter& painter)
{
    if (!m_selectRect.isValid())
        return;
    if (m_backgroundColor.isValid()) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(m_backgroundColor);
        painter.drawRoundedRect(m_selectRect.adjusted(2, 0, 0, 0), 2, 2);
    }
    painter.setPen(m_foregroundColor.isValid() ? m_foregroundColor : palette().color(foregroundRole()));
    drawEntry(painter, m_selectRect, m_textOffset, m_alignment, m_text);
}

void CVPopup::drawEntry(QPainter& painter, const QRect& row, const QPoint& offset, Qt::Alignment alignment,
                        const QString& text) const
{
    QRect place = row;
    place.setTopLeft(row.topLeft() + offset);
    painter.setClipRect(place);
    painter.drawText(place, static_cast<int>(alignment) | Qt::TextSingleLine,
                     m_trim ? NS_Utilities::trimText(painter.device(), painter.font(), text, place.width(), m_trimLabel,
                                                     m_trimAlignment)
                            : text);
    painter.setClipping(false);
}
