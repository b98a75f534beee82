/*
 * Paints the headers and then just the rows in view. Each row gets its background first, then its
 * icon and texts, and last the outlines for a drop or a flash, which must lie on top. The columns'
 * places are added up from m_headers in the same way for headers and items, so both must change
 * together.
 */
#include <QPainter>

#include "include/shared_constants.h"
#include "utilities/text.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/library_list_layout.h"

using namespace LibraryListLayout;

namespace {

constexpr QColor headerText(204, 204, 204);
constexpr QColor normalText(108, 144, 167);
constexpr QColor strongBlue(34, 113, 169, 153);
constexpr QColor lightBlue(34, 113, 169, 77);

QFont fontOf(const char* family, int size)
{
    QFont font(QString::fromLatin1(family));
    font.setPixelSize(size);
    font.setStyleStrategy(QFont::PreferQuality);
    return font;
}

// Shortens the text to the box as measured with the painter's current font, so the font must be
// set before the call.
void drawText(QPainter& painter, const QRect& box, Qt::Alignment alignment, const QString& text)
{
    painter.drawText(box, static_cast<int>(alignment | Qt::TextSingleLine),
                     NS_Utilities::trimText(painter.device(), painter.font(), text, box.width(),
                                            QStringLiteral(u"\uFB02"), Qt::AlignRight));
}

} // namespace

void CLibraryList::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform); // for screens between 100 and 200 %
    paintHeaders(painter);
    const int end = std::min(rowCount(), m_scrollOffset + visibleRows());
    // The 2 puts the box of 11 pixels at the lower end of a row of 13: the first row begins at 27,
    // its box at 29. itemTextRect() uses the same shift.
    for (int row = m_scrollOffset; row < end; ++row)
        paintRow(painter, m_entries.row(row), rowRect(row).y() + 2);
}

void CLibraryList::paintHeaders(QPainter& painter) const
{
    // Made at the first paint and then kept, so later paints do not build the font again.
    static const QFont font = fontOf("CORDA KV font 10", 10);
    constexpr int height = firstRow - margin;
    painter.setFont(font);
    painter.setPen(headerText);
    painter.drawText(QRect(checkBox, margin, nameWidth, height), Qt::AlignCenter, m_title);

    // Uses logical pixels: a pixmap 4 pixels wide with a ratio of 2 counts as 2.
    const int lineWidth = m_separator.deviceIndependentSize().toSize().width();
    const auto drawSeparator = [&](int x) {
        // Centres the line in the gap left of x: with a width of 1 and x = 167, it stands at 163,
        // between 160 and 166.
        painter.drawTiledPixmap(x - (lineWidth + columnGap) / 2, margin, lineWidth, this->height() - 2 * margin,
                                m_separator);
    };
    int x = firstColumn;
    for (const Header& header : m_headers) {
        painter.drawText(QRect(x, margin, header.width, height), Qt::AlignCenter, header.caption);
        drawSeparator(x);
        x += header.width + columnGap;
    }
    // The last column gets a closing line only if the list goes on to its right.
    if (x < width() - margin)
        drawSeparator(x);
}

void CLibraryList::paintRow(QPainter& painter, const LibraryRow& row, int top) const
{
    const QRect box(margin, top, width() - 2 * margin, boxHeight);
    const auto outline = [&](const QColor& color) {
        painter.setPen(color);
        // A pen of one pixel draws the right and bottom edges just outside the rectangle, hence
        // the -1.
        painter.drawRect(box.adjusted(0, 0, -1, -1));
    };
    const bool isCurrent = row == m_current;
    // A folder looks selected only while it is current and no item is selected, the same rule as
    // in isForDrag().
    const bool isSelected = row.isItem() ? m_selected.contains(row.item) : isCurrent && m_selected.isEmpty();
    if (isSelected)
        painter.fillRect(box, isCurrent ? strongBlue : lightBlue);
    else if (isCurrent)
        outline(strongBlue);

    const bool isCommitted = m_rules.marksCommitted && row.isItem() && row.item == m_committed;
    // Set after the outline, which changes the pen that the texts use.
    painter.setPen(isCurrent || isSelected || isCommitted ? QColor(Qt::white) : normalText);
    if (row.isItem())
        paintItem(painter, row.item, top);
    else
        paintFolder(painter, row.folder, top);

    if (row == m_dropRow)
        outline(strongBlue);
    // Drawn after the drop mark, so a flash covers it where both are on one row.
    if (m_flashing.contains(row))
        outline(SharedConstants::kHighlight);
}

void CLibraryList::paintFolder(QPainter& painter, int index, int top) const
{
    static const QFont font = fontOf("CORDA KV font 7 Bold", 7);
    const LibraryFolder& folder = m_entries.folders()[index];
    // The 2 also applies while one of the folder's items is current: a closed folder gives 0 or 2,
    // an open one 1 or 3.
    const int icon = (m_current.folder == index ? 2 : 0) + (folder.isOpen ? 1 : 0);
    m_folderIcons.draw(painter, {folderIcon, top + (boxHeight - m_folderIcons.frameSize().height()) / 2}, 0, icon);
    painter.setFont(font);
    drawText(painter, {checkBox, top, nameWidth, boxHeight}, Qt::AlignLeft | Qt::AlignVCenter, folder.name);
}

void CLibraryList::paintItem(QPainter& painter, int index, int top) const
{
    static const QFont font = fontOf("CORDA KV font 7 Reg", 7);
    const LibraryItem& item = m_entries.items()[index];
    // A checked item shows its mark even if the user cannot change it.
    if (item.checkable || item.checked)
        m_checkBoxes.draw(painter, {checkBox, top + (boxHeight - m_checkBoxes.frameSize().height()) / 2},
                          m_current.item == index ? 1 : 0, item.checked ? 1 : 0);
    painter.setFont(font);
    drawText(painter, {itemName, top, nameEnd - itemName, boxHeight}, Qt::AlignLeft | Qt::AlignVCenter, item.name);
    int x = firstColumn;
    for (qsizetype column = 0; column < m_headers.size(); ++column) {
        const Header& header = m_headers[column];
        // An item with fewer columns than headers gives an empty text here.
        drawText(painter, {x, top, header.width, boxHeight}, header.alignment, item.columns.value(column));
        x += header.width + columnGap;
    }
}
