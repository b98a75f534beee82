/*
 * Turns the strips of one folder into picture files. drawStrips() looks up each strip's drawing by
 * name, and drawStrip() calls it once for every cell of the grid, row by row.
 */
#include "strips/strip_pictures.h"

#include "complaints.h"
#include "picture_file.h"
#include "strips/cell.h"

namespace {

void drawStrip(Canvas& c, const Strip& strip, Drawing drawing)
{
    for (int row = 0; row < strip.rows; ++row) {
        for (int column = 0; column < strip.columns; ++column) {
            Cell cell;
            cell.rect = QRectF(QPointF(column * strip.cell.width(), row * strip.cell.height()), strip.cell);
            cell.row = row;
            cell.rows = strip.rows;
            cell.column = column;
            cell.columns = strip.columns;
            cell.name = strip.ownName();
            cell.words = strip.words;
            c.p.save();
            // The clip keeps a drawing out of its neighbours' cells. restore() lifts it and undoes
            // whatever else the drawing set on the painter.
            c.p.setClipRect(cell.rect);
            drawing(c, cell);
            c.p.restore();
        }
    }
}

} // namespace

void drawStrips(const QList<Strip>& strips, const QString& folder, const QString& directory)
{
    for (const Strip& strip : strips) {
        if (strip.folder() != folder)
            continue;
        const Drawing drawing = drawingByName(strip.drawing);
        // An unknown drawing costs only its own picture; the other strips are still drawn.
        if (!drawing) {
            complain(strip.name, "no drawing is called " + strip.drawing);
            continue;
        }
        savePicture(directory + '/' + strip.name, strip.size(), [&](Canvas& c) { drawStrip(c, strip, drawing); });
    }
}
