/*
 * Reads sample values from a table with tabs and finds the one for a control. A control that is
 * not in the table gets a number computed from its name, which is the same in every run.
 */
#include "sheets/sample_values.h"

#include <QFile>

SampleValues::SampleValues(const QString& file)
{
    QFile table(file);
    if (!table.open(QFile::ReadOnly))
        qFatal("cannot read %s", qPrintable(file));
    const QStringList lines = QString::fromUtf8(table.readAll()).split('\n', Qt::SkipEmptyParts);
    // The first line holds the headings. The others need four cells, while the text in the fifth
    // may be absent.
    for (const QString& line : lines.mid(1)) {
        const QStringList cells = line.split('\t');
        m_values[cells[0]] = {cells[1].toDouble(), cells[2].toDouble(), cells[3].toDouble(), cells.value(4)};
    }
}

SampleValue SampleValues::of(const Widget& w, const QString& address) const
{
    // Takes the last part of the path before any semicolon: "a/b/c;d" gives "c". The widget's own
    // name goes before it in the search.
    const QString parameter = w.text.value(address).section(';', 0, 0).section('/', -1);
    for (const QString& key : {w.name, parameter})
        if (m_values.contains(key))
            return m_values[key];
    SampleValue sample;
    // Starts from the default 64 and stays within 0 to 127. For "A", 64 * 31 + 65 = 2049, which
    // leaves 1.
    for (const QChar letter : parameter.isEmpty() ? w.name : parameter)
        sample.value = int(sample.value * 31 + letter.unicode()) % 128;
    sample.text = QString::number(sample.value);
    return sample;
}
