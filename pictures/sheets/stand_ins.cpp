/*
 * Paints a form's widgets from finished strips and sample values. The entry point chooses a method
 * by widget type, and that method turns the sample value into a row, a column or an offset. Nearly
 * all pictures pass through one helper, which finds the strip, loads its image once and copies a
 * cell. Widgets of other types draw nothing.
 */
#include "sheets/stand_ins.h"

#include "backgrounds/places.h"
#include "complaints.h"

#include <cmath>

// The sample values are held by reference and must outlive this object.
StandIns::StandIns(const QList<Strip>& strips, const SampleValues& values, const QString& directory, int scale,
                   double width)
    : m_strips(strips), m_values(values), m_directory(directory), m_scale(scale), m_width(width)
{
}

// A widget without the property is passed over in silence, but a name that is not in the strip
// table is reported.
void StandIns::cell(Canvas& c, const Widget& w, const char* property, const QPointF& at, int row, int column)
{
    const QString picture = w.text.value(property);
    if (picture.isEmpty())
        return;
    const Strip* strip = findStrip(m_strips, picture);
    if (!strip) {
        complain(w.name, "there is no picture " + picture);
        return;
    }
    // The first use of a strip leaves a null image here, which is then loaded and kept. The name
    // is enough as a key, because the scale never changes within one object.
    QImage& image = m_images[strip->name];
    if (image.isNull())
        image = QImage(m_directory + '/' + strip->name + (m_scale == 2 ? "@2x.png" : ".png"));
    // The target is in form units, but the source is in pixels. With cells of 20 by 10 at scale 2,
    // row 3 starts at pixel 60.
    const QSizeF size = QSizeF(strip->cell) * m_scale;
    c.p.drawImage(QRectF(at, strip->cell), image, QRectF(QPointF(column * size.width(), row * size.height()), size));
}

void StandIns::value(Canvas& c, const Widget& w)
{
    cell(c, w, "backgroundPixmap", w.rect.topLeft(), 0);
    c.text(Type::Value, w.rect, m_values.of(w).text, w.colors.value("foregroundColor", colour::value),
           Qt::AlignHCenter);
}

void StandIns::list(Canvas& c, const Widget& w)
{
    const QRectF field = w.part("selectRect");
    if (w.colors.contains("backgroundColor"))
        c.p.fillPath(rounded(field.adjusted(2, 0, 0, 0), 2), w.colors["backgroundColor"]);
    c.text(Type::Word, field.adjusted(8, 0, -2, 0), m_values.of(w).text, w.colors["foregroundColor"]);
    cell(c, w, "spinImage", w.part("spinRect").topLeft(), 0);
}

void StandIns::button(Canvas& c, const Widget& w)
{
    const SampleValue sample = m_values.of(w);
    // With "onValue", the button is chosen if the sample equals it, or if the sample has no text.
    // Samples computed from a name do have a text, so this second case comes from the table.
    // Without "onValue", anything above the minimum counts.
    const bool chosen = w.text.contains("onValue")
                            ? w.text["onValue"].toDouble() == sample.value || sample.text.isEmpty()
                            : sample.value > sample.minimum;
    // An explicit "checked" wins over the sample. Otherwise, a button without an address stays
    // off.
    const bool on = w.text.contains("checked") ? w.text["checked"] == "true" : chosen && !w.address().isEmpty();
    const Strip* image = findStrip(m_strips, w.text.value("combinedImage"));
    const QPointF at = picturePlace(w, image ? image->cell : QSize());
    const bool categories = w.text["nImageCategories"].toInt() > 1;
    // With several image categories, the row stays 0 and the column shows the choice, but only for
    // a sample without text. With one category, it is the other way round: the row shows the state
    // and the column stays 0.
    cell(c, w, "combinedImage", at, on && !categories, chosen && sample.text.isEmpty() && categories);
}

void StandIns::buttonRow(Canvas& c, const Widget& w)
{
    int i = 0;
    // Shows both states in a row: of every three buttons, the second uses row 0 and the others row
    // 1.
    for (const QRectF& button : buttonRects(w, m_strips))
        cell(c, w, "buttonImage", button.topLeft(), ++i % 3 != 2);
}

void StandIns::fader(Canvas& c, const Widget& w)
{
    const double position = m_values.of(w).position();
    if (w.has("stripPixmap")) {
        // The strip holds the whole fader in each cell, so the position picks a row from 0 to 127:
        // 0.5 gives row 63.
        cell(c, w, "stripPixmap", w.part("entireSliderSize").topLeft(), int(position * 127));
        return;
    }
    cell(c, w, "pixmap", w.rect.topLeft(), 0);
    const QRectF travel = w.part("slideRange");
    const bool flat = travel.width() > travel.height();
    // Keeps back 7 units for the thumb, so that it stays within the range at the far end. A
    // vertical fader has its minimum at the bottom: with a range of 107 and a position of 0.25,
    // the thumb is 75 below the top, while on a flat one it is 25 from the left.
    const double length = (flat ? travel.width() : travel.height()) - 7;
    const double offset = std::round(length * (flat ? position : 1 - position));
    cell(c, w, "thumbImage", travel.topLeft() + (flat ? QPointF(offset, 0) : QPointF(0, offset)), 0);
}

void StandIns::range(Canvas& c, const Widget& w)
{
    const QRectF travel = w.part("moveDomain");
    const double low = std::round(m_values.of(w, "lowAddress").position() * (travel.width() - 7));
    const double high = std::round(m_values.of(w, "highAddress").position() * (travel.width() - 7));
    QColor fill = w.colors["fillColor"];
    fill.setAlpha(w.text["fillColorAlpha"].toInt());
    // The fill runs from the middle of one thumb to that of the other, hence the 3. It is left out
    // when the values meet or cross, and it is drawn first so that the thumbs cover its ends.
    if (low < high)
        c.p.fillRect(QRectF(travel.left() + low + 3, travel.top(), high - low, 8), fill);
    for (double offset : {low, high})
        cell(c, w, "sliderImage", travel.topLeft() + QPointF(offset, 0), 0);
}

void StandIns::steps(Canvas& c, const Widget& w)
{
    cell(c, w, "sliderBackImage", w.rect.topLeft(), 0);
    const double pitch = w.rects["sliderRect"].width() + w.text["sliderInterval"].toDouble();
    const double travel = w.rects["sliderRange"].height() - 7;
    // The heights follow a sine wave instead of sample values, so that neighbours differ. With a
    // travel of 100, the first thumb is at 54 and the fifth at 9. The start point is relative to
    // the widget.
    for (int i = 0; i < w.text["sliderCount"].toInt(); ++i)
        cell(c, w, "sliderImage",
             w.rect.topLeft() + w.rects["startSliderPoint"].topLeft()
                 + QPointF(i * pitch, std::round(4 + travel * (0.5 - 0.45 * std::sin(i * 0.4)))),
             0);
}

void StandIns::label(Canvas& c, const Widget& w)
{
    if (w.colors.contains("backgroundColor"))
        c.p.fillRect(w.rect, w.colors["backgroundColor"]);
    // One strip of a mixer is selected, and all libraries are closed.
    const QString picture = w.text.value("backgroundPixmap");
    // A "_bar_" picture is drawn only for the widget whose name ends in "/3" and whose right edge
    // is less than 5 from that of the page. A "_bak_" picture is never drawn. Others use row 1 if
    // the sample value is 1.
    const bool highlight = picture.contains("_bar_");
    if (highlight ? w.name.endsWith("/3") && std::abs(w.rect.right() - m_width) < 5 : !picture.contains("_bak_"))
        cell(c, w, "backgroundPixmap", w.rect.topLeft(), m_values.of(w).value == 1);
    if (!w.colors.contains("foregroundColor"))
        return;
    QString text = w.text.contains("text") ? w.text["text"] : m_values.of(w).text;
    const bool centred = w.text.value("alignment").contains("HCenter");
    const Type type = centred ? Type::Value : Type::Name;
    // Cuts letters off the end until the text fits.
    while (c.textWidth(type, text) > w.rect.width())
        text.chop(1);
    c.text(type, w.rect, text, w.colors["foregroundColor"], centred ? Qt::AlignHCenter : Qt::AlignLeft);
}

// Draws the handle as if a third of the list were visible.
void StandIns::scrollBar(Canvas& c, const Widget& w)
{
    constexpr double key = 12, end = 4, middle = 7;
    // A bar 144 high leaves 120 between its keys, so the handle is 40 long and starts at 12.
    const double top = w.rect.top() + key, length = (w.rect.height() - 2 * key) / 3;
    cell(c, w, "scrollUpImage", w.rect.topLeft(), 0);
    cell(c, w, "scrollDownImage", QPointF(w.rect.left(), w.rect.bottom() - key), 0);
    // Fills the handle between its ends in steps of one unit, here from 16 to 47. The middle piece
    // is drawn later, because it has to cover this filling.
    for (double y = top + end; y < top + length - end; y += 1)
        cell(c, w, "handleGapImage", QPointF(w.rect.left(), y), 0);
    cell(c, w, "handleUpperImage", QPointF(w.rect.left(), top), 0);
    cell(c, w, "handleCenterImage", QPointF(w.rect.left(), top + std::round((length - middle) / 2)), 0);
    cell(c, w, "handleLowerImage", QPointF(w.rect.left(), top + std::round(length) - end), 0);
}

// Some frames of a form have a picture of their own, which may hold more than one state.
void StandIns::frame(Canvas& c, const Widget& w)
{
    // ":/img/a/b.png" gives "a/b". Without that prefix, the name is empty and nothing is drawn.
    const QString name = w.text.value("backgroundPixmap").section(":/img/", 1).section('.', 0, 0);
    if (name.isEmpty() || w.parent.isEmpty())
        return;
    const QImage image(m_directory + '/' + name + (m_scale == 2 ? "@2x.png" : ".png"));
    // Copies just the top left part in the size of the widget, which is the first state.
    c.p.drawImage(w.rect, image, QRectF(QPointF(0, 0), w.rect.size() * m_scale));
}

void StandIns::draw(Canvas& c, const Widget& w)
{
    static const QHash<QString, void (StandIns::*)(Canvas&, const Widget&)> drawings = {
        {"CTextSlider", &StandIns::value},        {"CVPopup", &StandIns::list},
        {"COnOffButton", &StandIns::button},      {"CRadioButton", &StandIns::button},
        {"CPluralButtons", &StandIns::buttonRow}, {"CFader", &StandIns::fader},
        {"CTwinSlider", &StandIns::range},        {"CPluralSliders", &StandIns::steps},
        {"CExpress", &StandIns::label},           {"CLabelDisplay", &StandIns::label},
        {"CScrollBar", &StandIns::scrollBar}};
    // Shares the range among 121 rows. The limit is for the maximum, where 1 * 121 would be one
    // row too far.
    if (w.type == "CPopupDial")
        cell(c, w, "combinedImage", w.rect.topLeft(), int(std::min(120.0, m_values.of(w).position() * 121)));
    else if (w.type == "CPixmapSlider")
        cell(c, w, "combinedImage", w.rect.topLeft(), int(m_values.of(w).value - m_values.of(w).minimum));
    else if (w.type == "CBgFrame")
        frame(c, w);
    else if (w.type == "CSpinButton")
        cell(c, w, "combinedImage", w.rect.topLeft(), 0);
    else if (w.type == "CCommonLFO")
        cell(c, w, "backgroundPixmap", w.rect.topLeft(), 0);
    else if (w.type == "CNameEditor")
        c.text(Type::Word, w.rect.adjusted(6, 0, -4, 0), m_values.of(w).text, w.colors["textColor"]);
    else if (drawings.contains(w.type))
        (this->*drawings[w.type])(c, w);
}
