/*
 * Paints a label that follows a stored value and, if editable, lets the user type a new number
 * over it. A change arrives in process(), which turns the stored value into text and hands it
 * through setText() to showText(), where the QLabel gets it. The counter m_alternativeDisplays
 * decides whether a new text is also remembered as the normal one, which a timer later brings
 * back. A typed number leaves through valueChanged() and shows up once process() runs for it.
 */
#include "widgets/value_fields/CLabelDisplay.h"

#include <algorithm>
#include <chrono>

#include <QMouseEvent>
#include <QRegularExpression>
#include <QTimer>

#include "utilities/edit/number_edit.h"
#include "utilities/film_strip.h"
#include "utilities/text.h"
#include "utilities/threads.h"
#include "widgets/foundation/pointer_kind.h"

using namespace std::chrono_literals;

CLabelDisplay::CLabelDisplay(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setAlignment(alignment() | Qt::AlignHCenter);
    setFocusPolicy(Qt::ClickFocus);
    setTextFormat(Qt::PlainText);
}

void CLabelDisplay::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    // A label that can't be edited takes no part in undo steps and resets.
    if (m_editable && operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        m_undoAddresses.copyTo(streamOf(data));
    } else if (m_editable && operation != ProxyOperation::ValueChanged) {
        // ValueChanged stays out of this branch, so a mere report of a change, like the one with
        // null data from handle_altDisplayEnd(), doesn't write anything.
        storeValue(*this, requestedValue(*this, data, operation));
    }
    setText(displayText(*this, storedValue(*this), m_tableId));
}

void CLabelDisplay::setText(const QString& text)
{
    // A text from process() can also arrive during an alternative display. It isn't remembered
    // then, so handle_altDisplayEnd() asks for the value again.
    if (m_alternativeDisplays == 0)
        m_normalText = text;
    showText(text);
}

void CLabelDisplay::setTextNoUnit(const QString& text)
{
    // The limit keeps chopped() within the text's length: "12ms" gives "12", "x" gives an empty
    // text.
    setText(text.chopped(std::min<qsizetype>(2, text.size())));
}

void CLabelDisplay::showText(const QString& text)
{
    if (text == QLabel::text())
        return;
    QLabel::setText(text);
    redraw();
}

void CLabelDisplay::altDisplayBegin()
{
    if (NS_Utilities::mainThreadRunning())
        ++m_alternativeDisplays;
}

void CLabelDisplay::altDisplayEnd()
{
    // The counter falls only when the timer fires, so overlapping displays extend each other. With
    // ends at 0 and 500 ms and a second begin at 300 ms, the first timer lowers 2 to 1 and the
    // second restores the text at 1200 ms.
    if (NS_Utilities::mainThreadRunning() && m_alternativeDisplays > 0)
        QTimer::singleShot(700ms, this, &CLabelDisplay::handle_altDisplayEnd);
}

void CLabelDisplay::handle_altDisplayEnd()
{
    // Two ends after one begin can both start a timer, so the second one may find 0 here.
    if (m_alternativeDisplays == 0 || --m_alternativeDisplays > 0)
        return;
    showText(m_normalText);
    process(nullptr, ProxyOperation::ValueChanged, 0); // The value may have changed meanwhile.
}

void CLabelDisplay::mousePressEvent(QMouseEvent* event)
{
    // takeClick() stands first so that it gets each press, even while the label isn't editable.
    if (takeClick(*event) && m_editable)
        return openEditor();
    if (event->button() == Qt::LeftButton)
        emit clicked();
    BoundWidget::mousePressEvent(event);
}

void CLabelDisplay::openEditor()
{
    if (!m_numberEditor) {
        m_numberEditor = new NS_Utilities::CNumEdit(this, "numberEditor");
        connect(m_numberEditor, &NS_Utilities::CNumEdit::numberProposed, this, &CLabelDisplay::acceptNum);
        connect(m_numberEditor, &NS_Utilities::CNumEdit::aborted, this, &CLabelDisplay::abortNum);
    }
    if (m_foregroundColor.isValid())
        m_numberEditor->setForegroundColor(m_foregroundColor);
    setEditing(true);
    // The temporary UTF-8 array lives until this statement ends, so the format pointer is valid
    // during doEdit().
    m_numberEditor->doEdit(text(), m_editFormat.isNull() ? "%.1f" : m_editFormat.toUtf8().constData());
}

void CLabelDisplay::acceptNum(double number)
{
    setFocus();
    setEditing(false);
    emit valueChanged(number);
}

void CLabelDisplay::abortNum()
{
    setEditing(false);
}

void CLabelDisplay::drawBackground(QPainter& painter) const
{
    // With 3 rows, an enabled label draws row 0 and a disabled one row 2. A single row has no
    // disabled picture, so the pixmap or the colour takes over.
    if (!m_combinedImage.isNull() && (isEnabled() || m_subImages > 1))
        FilmStrip(m_combinedImage, 1, m_subImages).draw(painter, {0, 0}, 0, isEnabled() ? 0 : m_subImages - 1);
    else if (!m_bgPixmap.isNull())
        painter.drawPixmap(rect(), m_bgPixmap);
    else if (m_backgroundColor.isValid())
        painter.fillRect(rect(), isEnabled() ? m_backgroundColor : QColor(52, 54, 63));
}

void CLabelDisplay::drawLines(QPainter& painter) const
{
    static const QRegularExpression lineEnd("[{}\r\n]");
    int y = 0;
    for (const QString& line : text().split(lineEnd)) {
        QRect drawn;
        painter.drawText(rect().translated(0, y), static_cast<int>(alignment()), line, &drawn);
        y += drawn.height() + m_lineSpace;
    }
}

// Some labels show nothing and only take clicks.
bool CLabelDisplay::isBlank() const
{
    return text().isEmpty() && !m_backgroundColor.isValid() && m_bgPixmap.isNull() && m_combinedImage.isNull();
}

void CLabelDisplay::repaintScreenPrimitive(QPainter& painter)
{
    drawBackground(painter);
    if (m_editing)
        return;
    if (m_foregroundColor.isValid())
        painter.setPen(m_foregroundColor);
    if (m_lineSpace != 0) {
        drawLines(painter);
        return;
    }
    const QString shown =
        m_trim ? NS_Utilities::trimText(this, font(), text(), width(), m_trimLabel, Qt::AlignRight) : text();
    // QLabel's indent is -1 unless it is set, which would move the left edge outwards.
    painter.drawText(rect().adjusted(std::max(indent(), 0), 0, 0, 0), static_cast<int>(alignment()), shown);
}
