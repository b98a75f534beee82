#pragma once

#include "canvas.h"

#include <QStringList>

// One cell of a picture strip: states go down, alternative looks go to the right.
struct Cell {
    QRectF rect;
    int row = 0, rows = 1;
    int column = 0, columns = 1;
    // The name of the strip, without its folder.
    QString name;
    // The words for this strip in the table of pictures.
    QStringList words;

    QString word(int index = 0) const { return words.value(index); }
    bool isLastRow() const { return row == rows - 1; }
    double position() const { return rows > 1 ? double(row) / (rows - 1) : 0; }
};

using Drawing = void (*)(Canvas& c, const Cell& cell);

// Returns the drawing of this name, or null.
Drawing drawingByName(const QString& name);
