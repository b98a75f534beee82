/*
 * Draws the sound's way through the effects as a diagram. The setters store a value and ask for a
 * redraw; repaintScreenPrimitive then builds the whole picture from the stored state, with the
 * background first and the knobs shared by the modes last. Routes, connection types and levels are
 * checked before they are stored, since painting uses them without another check to pick pictures
 * and frames.
 */
#include "mainEditor_addon/effect_pages/EffectConnection.h"

#include "utilities/film_strip.h"
#include "utilities/picture.h"
#include "widgets/looks/palette.h"

namespace {

constexpr int routeCount = 3;
// The first index is the on state, the second the route: a source that is on with route 2 takes
// arrowPictures[1][2], the "blu_on" arrow.
constexpr const char* arrowPictures[][routeCount] = {
    // Arrows of what is off, and then of what is on.
    {":/img/editor/cukv_efc_arw_ore_off.png", ":/img/editor/cukv_efc_arw_gre_off.png",
     ":/img/editor/cukv_efc_arw_blu_off.png"},
    {":/img/editor/cukv_efc_arw_ore_on.png", ":/img/editor/cukv_efc_arw_gre_on.png",
     ":/img/editor/cukv_efc_arw_blu_on.png"},
};

// The device itself has only the connections 0 to 2. This one has a picture of its own for the first part.
constexpr int specialInFirstPart = 3;
// The index is the connection type. The length of this table is also the limit in
// setEffectConnection, so four entries admit the types 0 to 3.
constexpr const char* connectionPictures[] = {
    ":/img/editor/cukv_efc_lcd_wire_3.png",
    ":/img/editor/cukv_efc_lcd_wire_1.png",
    ":/img/editor/cukv_efc_lcd_wire_2.png",
    ":/img/editor/cukv_efc_lcd_wire_9.png",
};

void draw(QPainter& painter, int x, int y, const char* name)
{
    painter.drawPixmap(x, y, picture(name));
}

} // namespace

EffectConnection::EffectConnection(QWidget* parent) : CBgFrame(parent, "EffectConnection")
{
    resize(502, 94);
    // Pans rest in the middle: 63 * 21 / 128 gives frame 10 of the frames 0 to 20. The other
    // levels start at 0.
    m_levels[ChorusPan] = m_levels[ReverbPan] = 63;
}

void EffectConnection::setDiagramMode(int mode)
{
    m_diagramMode = mode;
    redraw();
}

void EffectConnection::setPartIndex(int part)
{
    m_partIndex = part;
    redraw();
}

void EffectConnection::setElementSw(int element, bool on)
{
    // The element serves directly as an index, so callers must keep it within 0 to 7.
    m_elements[element].on = on;
    redraw();
}

void EffectConnection::setElementOut(int element, int route)
{
    setRoute(m_elements[element], route);
}

void EffectConnection::setDrumKeySw(bool on)
{
    m_drumKey.on = on;
    redraw();
}

void EffectConnection::setDrumKeyName(const QString& name)
{
    m_drumKeyName = name;
    redraw();
}

void EffectConnection::setDrumKeyOut(int route)
{
    setRoute(m_drumKey, route);
}

void EffectConnection::setInsertionEffectSw(bool on)
{
    m_insertionEffectSw = on;
    redraw();
}

void EffectConnection::setEffectConnection(int type)
{
    // A type out of range keeps the last picture. The cast makes the comparison signed, as
    // std::size returns an unsigned number.
    if (type < 0 || type >= static_cast<int>(std::size(connectionPictures)))
        return;
    m_effectConnection = type;
    redraw();
}

void EffectConnection::setRoute(Source& source, int route)
{
    // Elements and the drum key share this check; the route later indexes arrowPictures, which has
    // three columns.
    if (route < 0 || route >= routeCount)
        return;
    source.route = route;
    redraw();
}

void EffectConnection::setLevel(Level which, int value)
{
    // 127 is the highest value that still has a frame: 128 would give 128 * 21 / 128 = 21, one
    // past the last frame, 20.
    if (value < 0 || value > 127)
        return;
    m_levels[which] = value;
    redraw();
}

void EffectConnection::repaintScreenPrimitive(QPainter& painter)
{
    switch (m_diagramMode) {
    case Multi:
        draw(painter, 0, 0, ":/img/editor/cukv_bak_lcd_mul_com.png");
        draw(painter, 28, 7, ":/img/editor/cukv_efc_lcd_wire_5.png");
        break;
    case NormalVoice:
        draw(painter, 0, 0, ":/img/editor/cukv_efc_bak_lcd_normal.png");
        drawInsertionEffects(painter);
        // The rows lie 11 pixels apart: the first element has its lamp at y 4 and its arrow at y
        // 5, the eighth at 81 and 82.
        for (int y = 0; const Source& element : m_elements) {
            drawSource(painter, element, {5, y + 4}, {32, y + 5});
            y += 11;
        }
        drawKnob(painter, SendChorus, {243, 34});
        drawKnob(painter, SendReverb, {243, 74});
        break;
    case DrumVoice:
        draw(painter, 0, 0, ":/img/editor/cukv_efc_bak_lcd_drum.png");
        drawInsertionEffects(painter);
        drawSource(painter, m_drumKey, {5, 4}, {41, 5});
        drawDrumKeyName(painter);
        drawKnob(painter, DrumKeySendChorus, {217, 27});
        drawKnob(painter, DrumKeySendReverb, {217, 67});
        drawKnob(painter, InsEfSendChorus, {230, 41});
        drawKnob(painter, InsEfSendReverb, {230, 81});
        drawKnob(painter, SendChorus, {258, 34});
        drawKnob(painter, SendReverb, {258, 74});
        break;
    case AudioInput:
        draw(painter, 0, 0, ":/img/editor/cukv_efc_bak_lcd_mul_com.png");
        draw(painter, 8, 38, ":/img/editor/cukv_efc_arw_nbus.png");
        drawKnob(painter, SendChorus, {243, 34});
        drawKnob(painter, SendReverb, {243, 74});
        break;
    }
    // These knobs belong to every mode. They come after the switch because the backgrounds drawn
    // there would paint over them.
    drawKnob(painter, ChorusToReverb, {346, 54});
    drawKnob(painter, ChorusPan, {387, 34});
    drawKnob(painter, ReverbPan, {387, 74});
    drawKnob(painter, ChorusReturn, {363, 34});
    drawKnob(painter, ReverbReturn, {363, 74});
}

void EffectConnection::drawSource(QPainter& painter, const Source& source, const QPoint& lamp, const QPoint& arrow)
{
    // The lamp turns its state into a frame of one strip, 0 or 1. The arrow instead takes another
    // file for each state, and its frame stays 1.
    FilmStrip(picture(":/img/editor/cukv_nsw_efc_lcd.png"), 1, 2).draw(painter, lamp, 0, source.on);
    FilmStrip(picture(arrowPictures[source.on][source.route]), 1, 2).draw(painter, arrow, 0, 1);
}

void EffectConnection::drawInsertionEffects(QPainter& painter) const
{
    draw(painter, 64, 11, ":/img/editor/cukv_efc_arw_normal.png");
    const char* wires = connectionPictures[m_effectConnection];
    // The switch goes first: when it is off, the connection type does not matter. When it is on,
    // type 3 in part index 2, for example, gets the "wire_9_off" picture, and in part index 0 the
    // one from the table.
    if (!m_insertionEffectSw)
        wires = ":/img/editor/cukv_efc_lcd_wire_4.png";
    else if (m_effectConnection == specialInFirstPart && m_partIndex != 0)
        wires = ":/img/editor/cukv_efc_lcd_wire_9_off.png";
    draw(painter, 108, 13, wires);
}

void EffectConnection::drawDrumKeyName(QPainter& painter) const
{
    QFont font("CORDA KV font 7 Reg");
    font.setPixelSize(7);
    painter.setFont(font);
    painter.setPen(colour::lit);
    // The name has 18 pixels, from x 18 to 36, between the lamp at 5 and the arrow at 41.
    painter.drawText(QRect(18, 5, 18, 8), Qt::AlignLeft | Qt::AlignVCenter, m_drumKeyName);
}

void EffectConnection::drawKnob(QPainter& painter, Level which, const QPoint& place) const
{
    constexpr int frames = 21;
    const bool isPan = which == ChorusPan || which == ReverbPan;
    const QPixmap strip =
        picture(isPan ? ":/img/editor/cukv_efc_knb_center.png" : ":/img/editor/cukv_efc_knb_left.png");
    // Multiplying before dividing keeps the integer result useful: 0 gives frame 0, 64 gives 10
    // and 127 gives 20. Dividing first would always give 0.
    FilmStrip(strip, 1, frames).draw(painter, place, 0, m_levels[which] * frames / 128);
}
