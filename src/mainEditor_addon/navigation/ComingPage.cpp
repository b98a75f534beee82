/*
 * Paints a page that has only a title, a line beside it and a notice in the middle, without any
 * child widgets.
 */
#include "mainEditor_addon/navigation/ComingPage.h"

#include <QPainter>

namespace {

constexpr QColor ink(29, 26, 22);
constexpr QColor softInk(107, 99, 88);
constexpr QColor engraved(142, 131, 114);

constexpr QPoint titlePlace(11, 12); // of its base line
// The y position of the line, not its thickness.
constexpr int lineHeight = 7;
constexpr int lineEnd = 457; // the lamps begin

} // namespace

ComingPage::ComingPage(MainEditorIEditorExtensions* window, const QString& title)
    : CElementEditor(window), m_title(title)
{
    keepWhenReplaced = false;
    resize(515, 540);
}

void ComingPage::repaintScreenPrimitive(QPainter& painter)
{
    painter.fillRect(rect(), palette().window());
    QFont font("CORDA KV font 10");
    font.setPixelSize(13);
    painter.setFont(font);
    painter.setPen(ink);
    painter.drawText(titlePlace, m_title);
    painter.setPen(QPen(engraved, 0.5));
    // Measured before the font shrinks below, since the width must be that of the title as drawn.
    // A title 100 pixels wide ends at 111, and the line runs from 117 to 457.
    const int titleEnd = titlePlace.x() + painter.fontMetrics().horizontalAdvance(m_title);
    painter.drawLine(titleEnd + 6, lineHeight, lineEnd, lineHeight);

    font.setPixelSize(10);
    painter.setFont(font);
    painter.setPen(softInk);
    painter.drawText(rect(), Qt::AlignCenter, tr("This page is not there yet."));
}
