#pragma once

#include <QSize>
#include <QString>
#include <QStringList>

// One line of the table of pictures.
struct Strip {
    QString name; // below :/img/, without the ending
    QSize cell;
    int columns = 1, rows = 1;
    QString drawing;
    QStringList words;

    QString folder() const { return name.section('/', 0, 0); }
    QString ownName() const { return name.section('/', 1); }
    QSize size() const { return QSize(cell.width() * columns, cell.height() * rows); }
};

QList<Strip> readStripTable(const QString& file);

// The strip behind a resource name such as ":/img/common/cukv_fkb_s.png", or null.
const Strip* findStrip(const QList<Strip>& strips, const QString& picture);
