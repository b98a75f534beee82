/*
 * Lays out the strips of one folder on a page of fixed width and draws that page at both scales.
 * The layout is done first, in units of the single size, because the height of the image depends
 * on where the last line ends. Strips follow each other on the same line, so the position is
 * carried from one to the next.
 */
#include "sheets/strip_sheets.h"

#include "picture_file.h"

namespace {

constexpr double margin = 10, width = 900;

struct Shown {
    QRectF source; // in pictures of the single size
    QPointF at;
};

QString shortName(const Strip& strip)
{
    return strip.ownName().remove("cukv_");
}

// Returns every cell of a short strip, or seven cells of a long one.
QList<QRectF> chosenCells(const Strip& strip)
{
    QList<QRectF> cells;
    // Up to 16 rows, all are shown.
    const int rows = std::min(strip.rows, 16) == strip.rows ? strip.rows : 7;
    for (int column = 0; column < strip.columns; ++column) {
        for (int i = 0; i < rows; ++i) {
            // Spreads seven rows evenly and includes the first and the last: 121 rows give 0, 20,
            // 40 and so on to 120.
            const int row = rows == strip.rows ? i : i * (strip.rows - 1) / (rows - 1);
            cells << QRectF(QPointF(column * strip.cell.width(), row * strip.cell.height()), strip.cell);
        }
    }
    return cells;
}

// Arranges the cells in lines, and moves x and y behind the last one.
QList<Shown> arrange(const QList<QRectF>& cells, double& x, double& y, double& lineHeight)
{
    QList<Shown> shown;
    for (const QRectF& cell : cells) {
        // Starts a new line before a cell that would cross the right margin. The 14 units between
        // lines leave room for the names, which stand 10 above the cells.
        if (x + cell.width() > width - margin) {
            x = margin;
            y += lineHeight + 14;
            lineHeight = 0;
        }
        shown << Shown{cell, {x, y}};
        x += cell.width() + 4;
        lineHeight = std::max(lineHeight, cell.height());
    }
    // Together with the 4 after the last cell, this sets strips 16 apart.
    x += 12;
    return shown;
}

} // namespace

void drawStripSheet(const QList<Strip>& strips, const QString& folder, const QString& pictures,
                    const QString& directory)
{
    double x = margin, y = 20, lineHeight = 0;
    QList<std::pair<Strip, QList<Shown>>> sheet;
    for (const Strip& strip : strips)
        if (strip.folder() == folder) {
            // Taken before the cells move x. It allows 4 units for each letter, so that the next
            // name does not run into this one: 20 letters from 10 reach 90, though a single cell
            // 20 wide would leave x at 46.
            const double nameEnd = x + 4 * shortName(strip).size();
            sheet << std::pair(strip, arrange(chosenCells(strip), x, y, lineHeight));
            x = std::max(x, std::min(nameEnd, width));
        }
    for (int scale : {1, 2}) {
        const QImage image = drawPicture(QSizeF(width, y + lineHeight + margin), scale, [&](Canvas& c) {
            c.p.fillRect(QRectF(0, 0, width, y + lineHeight + margin), colour::panel);
            for (const auto& [strip, cells] : sheet) {
                const QImage picture(pictures + '/' + strip.name + (scale == 2 ? "@2x.png" : ".png"));
                // The places are the same at both scales, and only the source is multiplied, as
                // the larger picture has twice the pixels.
                for (const Shown& cell : cells)
                    c.p.drawImage(QRectF(cell.at, cell.source.size()), picture,
                                  QRectF(cell.source.topLeft() * scale, cell.source.size() * scale));
                // The name stands over the first cell, so a strip needs at least one row and one
                // column.
                c.text(Type::Small, QRectF(cells.first().at - QPointF(0, 10), QSizeF(300, 8)), shortName(strip),
                       colour::inkSoft);
            }
        });
        const QString file = QString("%1/strips_%2-%3x.png").arg(directory, folder).arg(scale);
        if (!image.save(file))
            qFatal("cannot write %s", qPrintable(file));
    }
}
