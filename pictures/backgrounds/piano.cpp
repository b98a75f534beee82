#include "backgrounds/grounds.h"

namespace {

constexpr int firstNote = 21, lastNote = 108;
constexpr int white = 13, whiteHeight = 55, black = 10, blackHeight = 32, octave = 91;

bool isBlack(int note)
{
    const int key = note % 12;
    return key == 1 || key == 3 || key == 6 || key == 8 || key == 10;
}

double left(int note)
{
    const int key = note % 12;
    const int number = (key > 4 ? key + 1 : key) / 2;
    const double whole = (note / 12 - firstNote / 12) * octave - 5 * white + number * white;
    return isBlack(note) ? whole + white - black / 2 : whole;
}

// Draws a key that comes out of the top of the frame.
void fillKey(Canvas& c, const QRectF& r, double radius, const QRectF& clip, const QBrush& brush)
{
    c.p.save();
    c.p.setClipRect(clip);
    c.p.fillPath(rounded(r.adjusted(0, -3, 0, 0), radius), brush);
    c.p.restore();
}

void drawWhite(Canvas& c, const QRectF& key, int note)
{
    const QRectF body = key.adjusted(0.5, 0, -0.5, 0.5);
    QLinearGradient g(body.topLeft(), body.bottomLeft());
    g.setColorAt(0, QColor(230, 225, 216));
    g.setColorAt(0.12, QColor(251, 250, 247));
    g.setColorAt(0.96, QColor(255, 255, 254));
    g.setColorAt(1, QColor(216, 209, 197));
    fillKey(c, body, 1.5, key.adjusted(-1, 0, 1, 2), g);
    if (note % 12 == 0)
        c.text(Type::Small, QRectF(key.left(), key.bottom() - 11, white, 8), QString("C%1").arg(note / 12 - 2),
               colour::inkSoft, Qt::AlignHCenter);
}

void drawBlack(Canvas& c, const QRectF& key)
{
    c.p.fillRect(key.adjusted(0, 0, 0.5, 1.5), colour::faded(colour::ink, 0.25));
    fillKey(c, key, 1.5, key, QColor(23, 22, 21));
    QLinearGradient g(key.topLeft(), key.bottomLeft());
    g.setColorAt(0, QColor(42, 40, 38));
    g.setColorAt(1, QColor(76, 73, 69));
    fillKey(c, key.adjusted(1.5, 0, -1.5, -4), 1, key, g);
}

} // namespace

void ground::piano(Canvas& c, const QPointF& origin)
{
    const double width = left(lastNote) + white;
    c.window(QRectF(origin.x() - 1, origin.y() - 1, width + 2, whiteHeight + 3));
    for (int note = firstNote; note <= lastNote; ++note)
        if (!isBlack(note))
            drawWhite(c, QRectF(origin.x() + left(note), origin.y(), white, whiteHeight), note);
    for (int note = firstNote; note <= lastNote; ++note)
        if (isBlack(note))
            drawBlack(c, QRectF(origin.x() + left(note), origin.y(), black, blackHeight));
}

void ground::octave(Canvas& c, const QRectF& r)
{
    // At the back every key is a twelfth wide. In front, C to E share five twelfths and F to B the other seven.
    const double twelfth = r.width() / 12;
    const double blackBottom = r.top() + r.height() * 0.6;
    c.seat(r);
    for (const double front : {5. / 3, 10. / 3, 5., 6.75, 8.5, 10.25})
        c.upright(r.left() + front * twelfth, front == 5 ? r.top() : blackBottom, r.bottom());
    for (int key = 0; key < 12; ++key)
        if (isBlack(key))
            c.p.fillPath(rounded(c.snap(QRectF(QPointF(r.left() + key * twelfth, r.top()),
                                               QPointF(r.left() + (key + 1) * twelfth, blackBottom))),
                                 2),
                         colour::track);
}
