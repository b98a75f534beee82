#pragma once

#include "canvas.h"
#include "sheets/sample_values.h"
#include "strips/strip_table.h"

#include <QImage>

// Draws the controls of a form with the finished pictures, as the program does.
class StandIns {
public:
    StandIns(const QList<Strip>& strips, const SampleValues& values, const QString& directory, int scale, double width);

    void draw(Canvas& c, const Widget& w);

private:
    // Draws one cell of the strip that a property names. The place is in form coordinates.
    void cell(Canvas& c, const Widget& w, const char* property, const QPointF& at, int row, int column = 0);
    void value(Canvas& c, const Widget& w);
    void list(Canvas& c, const Widget& w);
    void button(Canvas& c, const Widget& w);
    void buttonRow(Canvas& c, const Widget& w);
    void fader(Canvas& c, const Widget& w);
    void range(Canvas& c, const Widget& w);
    void steps(Canvas& c, const Widget& w);
    void label(Canvas& c, const Widget& w);
    void scrollBar(Canvas& c, const Widget& w);
    void frame(Canvas& c, const Widget& w);

    QList<Strip> m_strips;
    const SampleValues& m_values;
    QString m_directory;
    int m_scale;
    double m_width; // of the page
    QHash<QString, QImage> m_images;
};
