#include "backgrounds/grounds.h"
#include "controls/buttons.h"
#include "controls/emblem.h"
#include "controls/knob.h"
#include "controls/libraries.h"
#include "controls/lists.h"
#include "controls/navigation.h"
#include "controls/sliders.h"
#include "controls/symbols.h"
#include "controls/transfers.h"
#include "effects/front_panel.h"
#include "effects/panel_controls.h"
#include "strips/cell.h"
#include "strips/effect_diagram.h"

#include <QHash>

namespace {

void drawKnob(Canvas& c, const Cell& cell)
{
    control::knob(c, cell.rect, arcByWord(cell.word(), cell.name), cell.position());
}

// The rows are "up" and "pressed", the columns "not selected" and "selected". A pressed key is dark, for a name in
// light text.
void drawSetupKey(Canvas& c, const Cell& cell)
{
    control::wordKey(c, cell.rect, cell.word(), cell.column == 1,
                     cell.row == 1 ? control::Press::DownDark : control::Press::Up);
}

void drawSliderThumb(Canvas& c, const Cell& cell)
{
    const bool flat = cell.rect.width() < cell.rect.height();
    control::sliderThumb(c, control::thumb(cell.rect.transposed(), 0), flat ? Qt::Horizontal : Qt::Vertical);
}

// The key slides the pane in to the left and out to the right. While it moves, the arrow is orange.
void drawSlideKey(Canvas& c, const Cell& cell)
{
    const QRectF key = cell.rect.adjusted(3, 3, -3, -4);
    c.key(key, 3);
    const QColor ink = cell.column == 1 ? colour::lit : colour::ink;
    const double towards = cell.row == 0 ? -1 : 1;
    c.triangle(key.center() + QPointF(towards * 1.5, 0), 4.2, 5, towards * 90, ink);
    const double bar = key.center().x() + towards * 5;
    c.p.fillRect(c.snap(QRectF(bar - 0.5, key.center().y() - 4.2, 1, 8.4)), ink);
}

// The icons of the host are twice as large as the editor's own keys.
void drawHostIcon(Canvas& c, const Cell& cell)
{
    c.p.scale(2, 2);
    control::letterKey(c, QRectF(QPointF(0, 0), cell.rect.size() / 2), cell.word(), cell.word(1) == "on");
}

void drawDisclosure(Canvas& c, const Cell& cell)
{
    c.triangle(cell.rect.center(), 3, 3.6, cell.row == 0 ? 90 : 180, colour::ink);
}

// Covers the printed title of a navigation tree with another one.
void drawTitleCover(Canvas& c, const Cell& cell)
{
    c.p.fillRect(cell.rect, colour::panel);
    control::sectionTitle(c, cell.rect.topLeft() + QPointF(1, 3), cell.rect.right(), cell.word());
}

// A chosen key becomes a window, and its symbol lights up.
void drawSymbolKey(Canvas& c, const Cell& cell)
{
    const bool chosen = cell.row == 1;
    const QRectF body = cell.rect.adjusted(0, 0, 0, -c.hair());
    if (chosen)
        c.window(body);
    else
        c.key(body, 2);
    const QColor ink = chosen ? colour::lit : colour::keyInk;
    if (cell.words.size() == 1)
        c.text(Type::Key, body, cell.word(), ink, Qt::AlignHCenter);
    else
        c.line(symbol::plot(body.adjusted(4, 4, -4, -4), cell.words), ink, 1, Qt::RoundCap);
}

// A key that acts at once. It sinks in while it is pressed.
void drawActionKey(Canvas& c, const Cell& cell)
{
    const QRectF body = cell.rect.adjusted(0, 0, 0, -c.hair());
    c.key(body, 2, cell.row == 1);
    if (cell.words.size() == 1)
        c.text(Type::Key, body, cell.word(), colour::keyInk, Qt::AlignHCenter);
    else
        c.line(symbol::plot(body.adjusted(6, 4.5, -6, -4.5), cell.words), colour::keyInk, 1, Qt::RoundCap);
}

void drawRouteArrow(Canvas& c, const Cell& cell)
{
    symbol::routeArrow(c, cell.rect, QColor(cell.word()), cell.word(1) == "bright", cell.row == 1);
}

// With three rows, the value is free, at the maximum, or at the minimum. With sixteen rows, each bit is an open
// direction.
void drawDragCursor(Canvas& c, const Cell& cell)
{
    QString open;
    if (cell.rows == 3) {
        open = cell.row == 0 ? cell.word() : cell.word().mid(cell.row - 1, 1);
    } else {
        for (int bit = 0; bit < 4; ++bit)
            if (cell.row & (8 >> bit))
                open += QString("ulrd")[bit];
    }
    symbol::dragCursor(c, cell.rect, open);
}

void drawBandHandle(Canvas& c, const Cell& cell)
{
    symbol::bandHandle(c, cell.rect, QColor(cell.word(cell.row / 2)), cell.row % 2);
}

// The window behind a name while its library is open.
void drawLibraryMark(Canvas& c, const Cell& cell)
{
    const QRectF r = cell.rect.adjusted(cell.word().toDouble(), 0, -cell.word(1).toDouble(), 0);
    c.window(r);
    const double h = std::max(0.75, c.hair());
    c.line(rounded(c.snap(r).adjusted(h / 2, h / 2, -h / 2, -h / 2), 2), colour::accent, h);
}

// The head of an effect block. That of the chosen block is a window.
void drawBlockTitle(Canvas& c, const Cell& cell)
{
    const QRectF body = cell.rect.adjusted(0, 0, 0, -c.hair());
    const bool chosen = cell.column == 1 || cell.columns == 1;
    if (chosen)
        c.window(body);
    else
        c.key(body, 2, cell.row == 1);
    c.text(Type::Group, body.adjusted(6, 0, -4, 0), cell.word(), chosen ? colour::light : colour::ink);
}

// The selected strip of a mixer: a tinted band, and the plate of its number in full colour.
void drawStripHighlight(Canvas& c, const Cell& cell)
{
    const QRectF band = cell.rect.adjusted(0, 5, 0, 0);
    c.p.fillPath(rounded(band, 3), colour::faded(colour::accent, 0.18));
    const double h = c.hair();
    c.line(rounded(band.adjusted(h / 2, h / 2, -h / 2, -h / 2), 3), colour::faded(colour::accent, 0.8), h);
    control::selectPlate(c, QRectF(1, 6, cell.word().toDouble(), 20), true);
}

// The rows are "offline" twice, "online", and the time while editor and device are brought in step.
void drawOnlineKey(Canvas& c, const Cell& cell)
{
    control::wordKey(c, cell.rect.adjusted(0, 1, 0, -1), cell.word(cell.row), cell.row == 2,
                     cell.row == 3 ? control::Press::DownDark : control::Press::Up);
}

void drawStartPicture(Canvas& c, const Cell& cell)
{
    c.p.fillRect(cell.rect, colour::panel);
    const QPointF centre = cell.rect.center() - QPointF(0, 40);
    control::emblem(c, QRectF(centre - QPointF(310, 60), QSizeF(620, 120)), cell.word());
}

void drawCloseKey(Canvas& c, const Cell& cell)
{
    const QRectF body = cell.rect.adjusted(2, 2, -2, -3);
    c.key(body, 3, cell.row == 1);
    const QPointF m = body.center();
    for (const double way : {1, -1}) {
        QPainterPath line(m - QPointF(3, way * 3));
        line.lineTo(m + QPointF(3, way * 3));
        c.line(line, colour::ink, 1.25, Qt::RoundCap);
    }
}

// The columns are "resting", "running" and "complete". Two words are the texts of the last two, and the third word is
// their colour.
void drawProgressBar(Canvas& c, const Cell& cell)
{
    if (cell.column == 2)
        c.p.fillRect(cell.rect, colour::window);
    c.windowFrame(cell.rect);
    if (cell.column > 0)
        c.text(Type::PageTitle, cell.rect, cell.word(cell.column - 1), QColor(cell.word(2)), Qt::AlignHCenter);
}

// The bar carries light names, and dark ones while they are disabled.
void drawMenuBar(Canvas& c, const Cell& cell)
{
    c.p.fillRect(cell.rect, colour::inkSoft);
    c.p.fillRect(QRectF(0, cell.rect.bottom() - c.hair(), cell.rect.width(), c.hair()), colour::ink);
}

const QHash<QString, Drawing> drawings = {
    {"start", drawStartPicture},
    {"menu bar", drawMenuBar},
    {"knob", drawKnob},
    {"large knob", [](Canvas& c, const Cell& cell) { control::knobPopup(c, cell.rect, cell.position()); }},
    {"window",
     [](Canvas& c, const Cell& cell) {
         c.window(cell.rect.adjusted(cell.word().toDouble(), 0, -cell.word(1).toDouble(), 0));
     }},
    {"window frame", [](Canvas& c, const Cell& cell) { c.windowFrame(cell.rect); }},
    // The track of a fader. It leaves room for the thumb at both ends.
    {"track", [](Canvas& c, const Cell& cell) { c.window(control::track(cell.rect.adjusted(3, 6, -3, -6))); }},
    {"graph",
     [](Canvas& c, const Cell& cell) { ground::grid(c, cell.rect, cell.word().toInt(), cell.word(1).toInt()); }},
    // If a margin is given, the cell is as high as a list, and the switch is lower.
    {"switch",
     [](Canvas& c, const Cell& cell) {
         const double margin = cell.word().toDouble();
         control::toggle(c, cell.rect.adjusted(0, margin, 0, -margin), cell.row == 1);
     }},
    {"lamp switch",
     [](Canvas& c, const Cell& cell) {
         const double m = (cell.rect.width() - 9) / 2;
         control::lampSwitch(c, cell.rect.adjusted(m, m, -m, -m), cell.row == 1);
     }},
    {"lamp", [](Canvas& c, const Cell& cell) { control::led(c, cell.rect, cell.isLastRow()); }},
    {"edit lamp", [](Canvas& c, const Cell& cell) { control::editLamp(c, cell.rect, cell.word(), true); }},
    // The lamp stands in the corner of a select key.
    {"plate lamp",
     [](Canvas& c, const Cell& cell) {
         const QRectF ground = cell.rect.adjusted(0, 0, -1.5, 0);
         c.p.fillPath(rounded(ground, 2), colour::window);
         c.text(Type::Small, ground, cell.word(), colour::lit, Qt::AlignHCenter);
     }},
    {"host icon", drawHostIcon},
    {"letter key", [](Canvas& c, const Cell& cell) { control::letterKey(c, cell.rect, cell.word(), cell.row == 1); }},
    {"word key", [](Canvas& c, const Cell& cell) { control::wordKey(c, cell.rect, cell.word(), cell.row == 1); }},
    {"setup key", drawSetupKey},
    {"symbol key", drawSymbolKey},
    {"action key", drawActionKey},
    {"slide key", drawSlideKey},
    {"disclosure", drawDisclosure},
    {"spin", [](Canvas& c, const Cell& cell) { control::spin(c, cell.rect, cell.row); }},
    {"flat spin", [](Canvas& c, const Cell& cell) { control::flatSpin(c, cell.rect, cell.row); }},
    {"list frame", [](Canvas& c, const Cell& cell) { control::listFrame(c, cell.rect); }},
    {"list arrow",
     [](Canvas& c, const Cell& cell) { control::listArrow(c, cell.rect, cell.word() == "up", cell.row == 1); }},
    {"message", [](Canvas& c, const Cell& cell) { control::message(c, cell.rect, cell.word()); }},
    {"slider thumb", drawSliderThumb},
    {"fader", [](Canvas& c, const Cell& cell) { control::fader(c, cell.rect, cell.position()); }},
    {"tab", [](Canvas& c,
               const Cell& cell) { control::tab(c, cell.rect, cell.word(1), cell.word() == "active", cell.row == 1); }},
    {"entry",
     [](Canvas& c, const Cell& cell) {
         control::item(c, cell.rect, cell.word(1), cell.word() == "active", cell.row == 1);
     }},
    {"sub entry",
     [](Canvas& c, const Cell& cell) {
         control::subItem(c, cell.rect, cell.word(1), cell.word() == "active", cell.row == 1);
     }},
    {"title cover", drawTitleCover},
    {"block title", drawBlockTitle},
    {"note value", [](Canvas& c, const Cell& cell) { symbol::noteValue(c, cell.rect, cell.row); }},
    {"velocity curve", [](Canvas& c, const Cell& cell) { symbol::velocityCurve(c, cell.rect, cell.row); }},
    {"route arrow", drawRouteArrow},
    {"drag cursor", drawDragCursor},
    {"band handle", drawBandHandle},
    {"library mark", drawLibraryMark},
    {"strip highlight", drawStripHighlight},
    {"select key", [](Canvas& c, const Cell& cell) { control::selectPlate(c, cell.rect, cell.row == 1); }},
    {"online key", drawOnlineKey},
    {"close key", drawCloseKey},
    {"start ring", [](Canvas& c, const Cell& cell) { control::startRing(c, cell.rect); }},
    {"direction arrow",
     [](Canvas& c, const Cell& cell) { control::directionArrow(c, cell.rect, cell.word() == "right", cell.row == 1); }},
    {"warning", [](Canvas& c, const Cell& cell) { control::warning(c, cell.rect, cell.word()); }},
    {"progress bar", drawProgressBar},
    {"folder", [](Canvas& c, const Cell& cell) { control::folder(c, cell.rect, cell.row % 2 == 1, cell.row >= 2); }},
    {"favourite",
     [](Canvas& c, const Cell& cell) { control::favourite(c, cell.rect, cell.row == 1, cell.column == 1); }},
    {"fold key",
     [](Canvas& c, const Cell& cell) { control::foldKey(c, cell.rect, cell.word() == "open", cell.row == 1); }},
    {"column line", [](Canvas& c, const Cell& cell) { c.p.fillRect(cell.rect, colour::axis); }},
    {"scroll key",
     [](Canvas& c, const Cell& cell) {
         control::scrollKey(c, cell.rect, cell.word() == "up", cell.word(1).toInt(), cell.row == 1);
     }},
    {"scroll handle", [](Canvas& c, const Cell& cell) { control::scrollHandle(c, cell.rect, cell.word()); }},
    {"diagram", diagram::ground},
    {"diagram elements", diagram::elementLines},
    {"diagram input", diagram::inputLine},
    {"diagram lamp", diagram::lamp},
    {"diagram parts", diagram::partLines},
    {"diagram insertion", diagram::insertion},
    {"front panel", effect::frontPanel},
    {"dimmed part", effect::dimmedPart},
    {"name plate", effect::namePlate},
    {"panel knob", effect::knob},
    {"lever", effect::lever},
    {"slide switch", effect::slideSwitch},
    {"word switch", effect::wordSwitch},
    {"panel thumb", effect::thumb},
    {"level lamp", effect::levelLamp},
    {"needle", effect::needle},
    {"matrix lamp", effect::matrixLamp},
    {"letter", effect::letter},
    {"light name", effect::lightName},
    {"note lamp",
     [](Canvas& c, const Cell& cell) {
         const double radius = cell.rect.width() / 2;
         c.p.fillPath(circle(cell.rect.center(), radius), colour::window);
         c.p.fillPath(circle(cell.rect.center(), radius - 0.75), QColor(51, 254, 255));
     }},
};

} // namespace

Drawing drawingByName(const QString& name)
{
    return drawings.value(name);
}
