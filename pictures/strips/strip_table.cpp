/*
 * Reads the tab-separated table of strips and finds a strip by its resource name. A file that
 * can't be read or a short line ends the program.
 */
#include "strips/strip_table.h"

#include <QFile>

QList<Strip> readStripTable(const QString& file)
{
    QFile table(file);
    if (!table.open(QFile::ReadOnly))
        qFatal("cannot read %s", qPrintable(file));
    QList<Strip> strips;
    const QStringList lines = QString::fromUtf8(table.readAll()).split('\n');
    // The first line holds no strip and is skipped.
    for (const QString& line : lines.mid(1)) {
        const QStringList cells = line.split('\t');
        if (line.isEmpty())
            continue;
        if (cells.size() < 5)
            qFatal("%s: too few columns: %s", qPrintable(file), qPrintable(line));
        Strip strip;
        strip.name = cells[0];
        // "24x36" gives 24 and 36. A part that is no number becomes 0 without a message.
        strip.cell = QSize(cells[1].section('x', 0, 0).toInt(), cells[1].section('x', 1).toInt());
        strip.columns = cells[2].toInt();
        strip.rows = cells[3].toInt();
        strip.drawing = cells[4];
        strip.words = cells.mid(5);
        strips << strip;
    }
    return strips;
}

// The result points into the list, so it holds only while the list is unchanged.
const Strip* findStrip(const QList<Strip>& strips, const QString& picture)
{
    const QString name = picture.section(":/img/", 1).section('.', 0, 0);
    for (const Strip& strip : strips)
        if (strip.name == name)
            return &strip;
    return nullptr;
}
