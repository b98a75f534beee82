#include "widgets/value_fields/CTextSlider.h"

#include <algorithm>
#include <cmath>

#include <QKeyEvent>
#include <QMouseEvent>
#include <QRegularExpression>

#include "utilities/edit/number_edit.h"
#include "utilities/edit/text_edit.h"
#include "utilities/text.h"
#include "widgets/foundation/editor_window.h"
#include "widgets/foundation/pointer_kind.h"
#include "widgets/foundation/slider_value.h"

using NS_Utilities::CNumEdit;
using NS_Utilities::CStrEdit;

namespace {

QString formatted(const QString& format, double number)
{
    return QString::asprintf(format.isNull() ? "%.0f" : format.toUtf8().constData(), number);
}

} // namespace

CTextSlider::CTextSlider(QWidget* parent) : BoundWidget(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    connect(this, &QAbstractSlider::valueChanged, this, &CTextSlider::updateValue);
}

void CTextSlider::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        m_undoAddresses.copyTo(streamOf(data));
        return;
    }
    if (operation == ProxyOperation::ValueChanged)
        abortEditing();
    showRequestedValue(*this, *this, data, operation);
}

void CTextSlider::updateValue()
{
    storeSliderValue(*this, *this);
    redraw();
}

QRegularExpression CTextSlider::pattern(const QString& pattern) const
{
    return QRegularExpression(pattern, m_caseSensitivity == Qt::CaseSensitive
                                           ? QRegularExpression::NoPatternOption
                                           : QRegularExpression::CaseInsensitiveOption);
}

void CTextSlider::stringForValue(int value, QString& text) const
{
    if (m_lookupFunction)
        m_lookupFunction(text, value);
    else if (!m_matchLabel.isNull() && value == m_matchValue)
        text = m_matchLabel;
    else if (isBound(*this))
        text = displayText(*this, value, m_tableId);
    else
        text = formatted(m_formatLabel, value);
    if (!m_replaceBefore.isEmpty())
        text.replace(pattern(m_replaceBefore), m_replaceAfter);
}

QString CTextSlider::text() const
{
    QString text;
    stringForValue(value(), text);
    return text;
}

double CTextSlider::editValue(int value) const
{
    return shownNumber(value).value_or(0);
}

std::optional<double> CTextSlider::shownNumber(int value) const
{
    static const QRegularExpression digit("[0-9]");
    static const QRegularExpression noNumber("[^\\-0-9.]");
    static const QRegularExpression thousands("^ *[\\-0-9.]+[Kk]");
    QString text;
    stringForValue(value, text);
    if (!text.contains(digit))
        return {};
    const double factor = m_convertK && text.contains(thousands) ? 1000 : 1;
    return text.remove(noNumber).toDouble() * factor;
}

void CTextSlider::mousePressEvent(QMouseEvent* event)
{
    const bool isDouble = takeClick(*event);
    if (event->button() != Qt::LeftButton)
        BoundWidget::mousePressEvent(event);
    else if (!isDouble || !m_editable)
        m_drag.beginInPlace(*event); // The pointer doesn't jump, or a second click would not be a double click.
    else if (m_editType == editNumber)
        editAsNumber();
    else
        editAsText();
}

void CTextSlider::mouseMoveEvent(QMouseEvent* event)
{
    if (!(event->buttons() & Qt::LeftButton) || isEditing())
        return;
    if (!m_drag.isActive()) {
        m_drag.beginInPlace(*event);
        return;
    }
    m_drag.followVertically(event->modifiers());
}

void CTextSlider::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_drag.end();
    else
        BoundWidget::mouseReleaseEvent(event);
}

void CTextSlider::wheelEvent(QWheelEvent* event)
{
    event->accept();
    if (isEditing())
        return;
    setValue(value() + m_wheelNotches.take(*event));
    focusEditorWindow(this);
}

void CTextSlider::keyPressEvent(QKeyEvent* event)
{
    if (!isEditing())
        BoundWidget::keyPressEvent(event);
}

void CTextSlider::keyReleaseEvent(QKeyEvent* event)
{
    if (!isEditing())
        BoundWidget::keyReleaseEvent(event);
}

void CTextSlider::focusInEvent(QFocusEvent* event)
{
    BoundWidget::focusInEvent(event);
    redraw();
}

void CTextSlider::focusOutEvent(QFocusEvent* event)
{
    m_drag.end();
    BoundWidget::focusOutEvent(event);
    redraw();
}

// Ends the drag, since a hidden widget gets no release, and the pointer would stay hidden.
void CTextSlider::hideEvent(QHideEvent* event)
{
    m_drag.end();
    BoundWidget::hideEvent(event);
}

void CTextSlider::editAsNumber()
{
    if (!m_numberEditor) {
        m_numberEditor = new CNumEdit(this, "numberEditor");
        connect(m_numberEditor, &CNumEdit::numberProposed, this, &CTextSlider::acceptNum);
        connect(m_numberEditor, &CNumEdit::textProposed, this, &CTextSlider::acceptStr);
        connect(m_numberEditor, &CNumEdit::aborted, this, &CTextSlider::abortEdit);
    }
    if (m_foregroundColor.isValid())
        m_numberEditor->setForegroundColor(m_foregroundColor);
    const double number =
        m_useTableId ? editValue(value()) : static_cast<double>(value() + m_rangeOffset) / std::max(m_rangeDiv, 1);
    m_numberEditor->setTexts(typableTexts());
    m_openEditor = m_numberEditor;
    redraw();
    m_numberEditor->doEdit(formatted(m_formatLabel, number),
                           m_formatLabel.isNull() ? "%.1f" : m_formatLabel.toUtf8().constData());
}

// Texts that can be typed besides numbers: whatever the field can show.
QStringList CTextSlider::typableTexts() const
{
    QStringList texts;
    for (int value = minimum(); value <= maximum(); ++value) {
        QString text;
        stringForValue(value, text);
        bool isNumber = false;
        text.toDouble(&isNumber);
        if (m_useTableId || !isNumber) // Without a table, numbers are not looked up in the texts.
            texts.append(text);
    }
    return texts;
}

void CTextSlider::editAsText()
{
    if (!m_textEditor) {
        m_textEditor = new CStrEdit(this, "textEditor");
        connect(m_textEditor, &CStrEdit::stringProposed, this, &CTextSlider::acceptStr);
        connect(m_textEditor, &CStrEdit::aborted, this, &CTextSlider::abortEdit);
    }
    if (m_foregroundColor.isValid())
        m_textEditor->setForegroundColor(m_foregroundColor);
    m_openEditor = m_textEditor;
    redraw();
    m_textEditor->doEdit(text(), pattern(m_editStrRule));
}

void CTextSlider::acceptEditing()
{
    if (m_openEditor)
        m_openEditor->acceptInput();
}

void CTextSlider::abortEditing()
{
    if (m_openEditor)
        m_openEditor->abortInput();
}

void CTextSlider::abortEdit()
{
    m_openEditor = nullptr;
    redraw();
}

void CTextSlider::acceptNum(double number)
{
    if (!isEditing())
        return;
    abortEdit();
    takeTypedValue(valueOf(number));
}

int CTextSlider::valueOf(double number) const
{
    if (!m_useTableId) {
        const double value = number * std::max(m_rangeDiv, 1) - m_rangeOffset;
        return qRound(std::clamp<double>(value, minimum(), maximum()));
    }
    int nearest = minimum();
    double distance = std::abs(editValue(nearest) - number);
    bool isWord = !shownNumber(nearest); // A word such as "off" stands for 0 if no number does.
    for (int value = minimum() + 1; value <= maximum(); ++value) {
        const std::optional<double> shown = shownNumber(value);
        if (!shown)
            continue;
        const double next = std::abs(*shown - number);
        if (next < distance || (next == distance && isWord)) {
            nearest = value;
            distance = next;
            isWord = false;
        }
    }
    return nearest;
}

void CTextSlider::acceptStr(const QString& text)
{
    if (!isEditing())
        return;
    abortEdit();
    const QRegularExpression ignored = pattern(m_evaluateRemove);
    const auto compared = [&](QString text) {
        if (!m_evaluateRemove.isEmpty())
            text.remove(ignored);
        return m_caseSensitivity == Qt::CaseSensitive ? text : text.toUpper();
    };
    const QString wanted = compared(text);
    for (int value = minimum(); value <= maximum(); ++value) {
        QString candidate;
        stringForValue(value, candidate);
        if (compared(candidate) == wanted) {
            takeTypedValue(value);
            return;
        }
    }
}

void CTextSlider::takeTypedValue(int value)
{
    setFocus();
    if (isBound(*this) && isUndoEnable() && value != this->value())
        memApi->MAPI_save4undo(this);
    setValue(value);
}

void CTextSlider::repaintScreenPrimitive(QPainter& painter)
{
    if (m_backgroundColor.isValid())
        painter.fillRect(rect(), m_backgroundColor);
    painter.drawPixmap(0, 0, m_backgroundPixmap);
    if (isEditing()) // The editor draws the text.
        return;
    if (m_foregroundColor.isValid())
        painter.setPen(m_foregroundColor);
    const QString shown =
        m_trim ? NS_Utilities::trimText(this, font(), text(), width(), m_trimLabel, Qt::AlignRight) : text();
    painter.drawText(rect(), static_cast<int>(m_alignment), shown);
    if (m_enableFocusRect && hasFocus())
        painter.drawRect(rect().adjusted(0, 0, -1, -1));
}
