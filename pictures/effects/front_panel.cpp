/*
 * Prints the front panels of effects: the background, a title or windows, captions and the names
 * of switch positions. The map of panels joins the tables of each effect with a function for its
 * head and with captions, and Printer walks through the controls in those tables and prints what
 * belongs around them. frontPanel() prints a panel as it is, and dimmedPart() sends the same panel
 * through the same Printer with one parameter dimmed, so the two stay in step. Other code reaches
 * tables and styles through the same map.
 */
#include "effects/front_panel.h"

#include "controls/knob.h"
#include "controls/navigation.h"
#include "effect_addons/compressor/tables.h"
#include "effect_addons/equalizer/tables.h"
#include "effect_addons/flanger/tables.h"
#include "effect_addons/phaser_mono/tables.h"
#include "effect_addons/phaser_stereo/tables.h"
#include "effect_addons/reverb_hall/tables.h"
#include "effect_addons/reverb_room/tables.h"
#include "effect_addons/wah_auto/tables.h"
#include "effect_addons/wah_pedal/tables.h"
#include "effect_addons/wah_touch/tables.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr double margin = 12;

QRectF fromRect(const JRect& r)
{
    return QRectF(r.left, r.top, r.width(), r.height());
}

QPointF centreOf(const PanelControl& line)
{
    return QPointF(line.rect.left + line.style.centre.x, line.rect.top + line.style.centre.y);
}

const PanelControl* find(const EffectTables& tables, ControlKind kind, int tag)
{
    // The tag alone is not enough, since a slider and its hover read-out share one. The first
    // match wins, and the result is null if there is none.
    const auto found = std::ranges::find_if(
        tables.controls, [&](const PanelControl& line) { return line.style.kind == kind && line.tag == tag; });
    return found == tables.controls.end() ? nullptr : &*found;
}

double topOf(const PanelControl& dial)
{
    // Measured on the knob as it is painted, not on line.rect, so captions follow a change of the
    // knob's size.
    return control::panelKnobCircle(centreOf(dial)).top();
}

// How far to the right of its corner a switch points at a position from 0 to 1.
double pointedAt(const PanelControl& line, double position)
{
    const ControlStyle& style = line.style;
    // The middle of the knob travels from half a knob after the start to half a knob before the
    // end. With 60 px and a knob of 20 it points at 10, 30 and 50 for 0, 0.5 and 1.
    if (style.kind == ControlKind::SlideSwitch)
        return style.knob.width() / 2.0 + position * (line.rect.width() - style.knob.width());
    const double angle = (style.startAngle + position * (style.endAngle - style.startAngle)) * M_PI / 180;
    // At 0 degrees the place is right at the centre's x, at 90 degrees it is furthest left. With a
    // frame 40 px high that is 40 / 2 + 4 = 24 px from the centre.
    return style.centre.x - std::sin(angle) * (style.frameHeight / 2.0 + 4);
}

// The panels' heads.

void drawTitle(Canvas& c, const EffectTables& tables)
{
    control::sectionTitle(c, QPointF(margin, 5), panelRect.right - margin, tables.title);
}

// Prints one name for each row of controls, because the bands stand side by side.
void drawEqualizerRows(Canvas& c, const EffectTables& tables)
{
    drawTitle(c, tables);
    const std::pair<int, const char*> rows[] = {
        {equalizer::Q2, "Q"}, {equalizer::Frequency1, "Freq"}, {equalizer::Gain1, "Gain"}};
    // One knob gives the height of its whole row. The result of find() is used at once, so the
    // tables must hold a dial for each of these three tags.
    for (const auto& [tag, name] : rows)
        c.text(Type::Caption, QRectF(margin, centreOf(*find(tables, ControlKind::Dial, tag)).y() - 4, 24, 8), name,
               colour::ink);
}

// Draws the window for the lamps, with the seconds below it, and the window for names and values.
void drawReverbWindows(Canvas& c, const EffectTables&)
{
    using namespace reverb;
    // lampRect is the lowest lamp of the first column. The other lamps follow from it in steps of
    // lampPitch to the right and up.
    const QRectF lowest = fromRect(lampRect);
    c.window(
        QRectF(lowest.left(), lowest.bottom() - lampRows * lampPitch, lampColumns * lampPitch - 1, lampRows * lampPitch)
            .adjusted(-3, -2, 3, 3));
    for (int column = 0; column < lampColumns; ++column)
        for (int row = 0; row < lampRows; ++row)
            c.p.fillRect(lowest.translated(column * lampPitch, -row * lampPitch), colour::grid);
    for (int second = 0; second < graphSeconds; ++second)
        c.text(Type::Small,
               QRectF(lowest.left() + second * lampColumns / graphSeconds * lampPitch, lowest.bottom() + 5, 20, 7),
               QString("%1 s").arg(second), colour::inkSoft);
    c.window(fromRect(displayRect).adjusted(-3, -3, 3, 3));
}

// Indexed by a control's tag, as are the lists below, so the order must follow the tags in the
// tables.
constexpr const char* phaserCaptions[] = {"Speed", "Manual", "Depth", "Feedback", "Stage", "Mode", "Color", "Spread"};
constexpr const char* flangerCaptions[] = {"Speed", "Manual", "Depth", "Feedback", "Type", "Spread", "Mix"};
// The number of each band stands above its highest knob.
constexpr const char* equalizerCaptions[] = {"1", "", "2", "", "", "3", "", "", "4", "", "", "5", "", "Output"};
constexpr const char* pedalMeters[] = {"Level"};
constexpr const char* compressorMeters[] = {"L", "R"};

// Joins an effect's tables with what is printed on its panel. The spans own nothing, so they may
// only view arrays that last as long as the map, like the constants above.
struct Panel {
    const EffectTables& tables;
    void (*drawHead)(Canvas& c, const EffectTables& tables) = drawTitle;
    // The captions of the controls. If there are none, these are the names of the parameters.
    std::span<const char* const> captions = {};
    std::span<const char* const> meters = {};
};

// The keys are the words by which cells and callers name an effect. at() throws for a name that is
// not here, so a new effect needs an entry.
const std::map<QString, Panel> panels = {
    {"wah_touch", {wah_touch::tables}},
    {"wah_auto", {wah_auto::tables}},
    {"wah_pedal", {wah_pedal::tables, drawTitle, {}, pedalMeters}},
    {"phaser_stereo", {phaser_stereo::tables, drawTitle, phaserCaptions}},
    {"phaser_mono", {phaser_mono::tables, drawTitle, phaserCaptions}},
    {"flanger", {flanger::tables, drawTitle, flangerCaptions}},
    {"compressor", {compressor::tables, drawTitle, {}, compressorMeters}},
    {"equalizer", {equalizer::tables, drawEqualizerRows, equalizerCaptions}},
    {"reverb_hall", {reverb_hall::tables, drawReverbWindows}},
    {"reverb_room", {reverb_room::tables, drawReverbWindows}},
};

// Prints all that stands around the controls. The program draws the controls themselves.
class Printer {
public:
    // Dims the parameter with this number, if there is one.
    Printer(Canvas& c, const Panel& panel, int dimmed = -1) : c(c), m_panel(panel), m_dimmed(dimmed) {}

    void draw()
    {
        c.p.fillRect(fromRect(panelRect), colour::panel);
        m_panel.drawHead(c, m_panel.tables);
        for (const PanelControl& line : m_panel.tables.controls)
            drawAround(line);
    }

private:
    void drawAround(const PanelControl& line);
    void drawSlider(const PanelControl& line);
    void drawPositions(const PanelControl& line);

    QString caption(const PanelControl& line) const
    {
        return m_panel.captions.empty() ? m_panel.tables.parameters[line.tag].name : m_panel.captions[line.tag];
    }
    // Prints a caption above the upper end of a control, and in one line with the captions of the knobs beside it.
    void captionAbove(const PanelControl& line, double centre, double top)
    {
        // With a knob's top at 50, a switch whose area begins at 53 takes over the 50, and both
        // captions start at 39. top changes during the loop, so a later knob is compared with the
        // new value.
        for (const PanelControl& other : m_panel.tables.controls)
            if (other.style.kind == ControlKind::Dial && std::abs(topOf(other) - top) < 4)
                top = topOf(other);
        c.text(Type::Caption, QRectF(centre - 30, top - 11, 60, 8), caption(line), ink(line), Qt::AlignHCenter);
    }
    void captionAtLeft(const PanelControl& line, const QString& text)
    {
        const QRectF r = fromRect(line.rect);
        c.text(Type::Caption, QRectF(r.left() - 64, r.center().y() - 4, 60, 8), text, ink(line), Qt::AlignRight);
    }

    bool isDimmed(const PanelControl& line) const { return line.tag == m_dimmed; }
    // A dimmed control is hidden if it has no dimmed look.
    bool isHidden(const PanelControl& line) const
    {
        // Controls with the same tag belong to one parameter, so a dimmed look of one of them
        // keeps the others from being hidden.
        return isDimmed(line) && std::ranges::none_of(m_panel.tables.controls, [&](const PanelControl& other) {
                   return other.tag == line.tag && other.style.disabledBitmap;
               });
    }
    QColor ink(const PanelControl& line) const { return isDimmed(line) ? colour::inkSoft : colour::ink; }

    Canvas& c;
    const Panel& m_panel;
    const int m_dimmed;
};

void Printer::drawAround(const PanelControl& line)
{
    const QRectF r = fromRect(line.rect);
    const ControlStyle& style = line.style;
    const QPointF centre = centreOf(line);
    switch (style.kind) {
    case ControlKind::Dial:
        captionAbove(line, centre.x(), topOf(line));
        if (isHidden(line))
            c.seat(circle(centre, control::panelKnobCircle(centre).width() / 2 - 1));
        break;
    case ControlKind::RotarySwitch:
        captionAbove(line, centre.x(), r.top() + style.hitRect.top);
        drawPositions(line);
        break;
    case ControlKind::SlideSwitch:
        captionAbove(line, r.left() + style.drawRect.width() / 2.0, r.top() + style.hitRect.top);
        drawPositions(line);
        break;
    case ControlKind::Slider:
        drawSlider(line);
        break;
    case ControlKind::Meter:
        if (!m_panel.meters.empty())
            captionAtLeft(line, m_panel.meters[line.tag]);
        break;
    case ControlKind::ReadOut:
        if (isHidden(line))
            c.seat(r);
        else
            c.window(r);
        break;
    case ControlKind::Special:
        captionAtLeft(line, caption(line));
        break;
    // Nothing is printed here for these; drawSlider() looks up the hover read-outs for its
    // captions.
    case ControlKind::HoverReadOut:
    case ControlKind::Area:
        break;
    }
}

// While a slider is moved, its value is shown in the line of its name. So the name stands at the end where the value is
// seldom shown.
void Printer::drawSlider(const PanelControl& line)
{
    const EffectTables& tables = m_panel.tables;
    const QRectF r = fromRect(line.rect);
    c.window(QRectF(r.left(), r.center().y() - 4, r.width(), 8));
    // Without a hover read-out there is no line to share with the value, so the caption goes to
    // the left of the slider.
    const PanelControl* value = find(tables, ControlKind::HoverReadOut, line.tag);
    if (!value) {
        captionAtLeft(line, caption(line));
        return;
    }
    // The first program decides: if it holds the parameter's minimum, the name is aligned right,
    // otherwise left.
    const bool startsLow = tables.programs[0].values[line.tag] == tables.parameters[line.tag].minimum;
    c.text(Type::Caption, QRectF(r.left(), fromRect(value->rect).center().y() - 4, r.width(), 8), caption(line),
           ink(line), startsLow ? Qt::AlignRight : Qt::AlignLeft);
}

// Prints each name in the area where a click chooses it, as near as possible to the place that the switch then points
// to.
void Printer::drawPositions(const PanelControl& line)
{
    const auto& names = m_panel.tables.parameters[line.tag].positions;
    for (std::size_t i = 0; i < names.size(); ++i) {
        const QRectF area = fromRect(line.style.positions[i]);
        // The width is limited to the area and the gap to half of what is left, so the lower bound
        // of the clamp below never exceeds the upper. In an area of 40, a name of 38 on a slide
        // switch gets a gap of 1 and just one place, 1.
        const double width = std::min(c.textWidth(Type::Caption, names[i]), area.width());
        const double gap = line.style.kind == ControlKind::SlideSwitch ? std::min(1.5, (area.width() - width) / 2) : 0;
        // Three names belong to the positions 0, 0.5 and 1. The last index is the divisor, so a
        // switch needs at least two names.
        const double left = std::clamp(pointedAt(line, double(i) / double(names.size() - 1)) - width / 2,
                                       area.left() + gap, area.right() - gap - width);
        c.text(Type::Caption, QRectF(line.rect.left + left, line.rect.top + area.top(), width, area.height()), names[i],
               ink(line));
    }
}

} // namespace

const EffectTables& effect::tablesOf(const QString& folder)
{
    return panels.at(folder).tables;
}

QString effect::pictureName(const EffectTables& tables, int id)
{
    const auto found = std::ranges::find(tables.bitmaps, id, &BitmapDescriptor::id);
    // Takes the file's name up to its first dot, so "a/knob.big.png" gives "knob". An id that is
    // not in the table gives an empty name.
    return found == tables.bitmaps.end() ? QString() : QString(found->path).section('/', -1).section('.', 0, 0);
}

const ControlStyle& effect::styleOf(const Cell& cell)
{
    const EffectTables& tables = panels.at(cell.word()).tables;
    // A picture may show a control's normal or its dimmed look, so both ids are compared. The
    // first control that uses the picture wins.
    for (const PanelControl& line : tables.controls)
        for (const int id : {line.style.bitmap, line.style.disabledBitmap})
            if (pictureName(tables, id) == cell.name)
                return line.style;
    qFatal("%s does not show %s", qPrintable(cell.word()), qPrintable(cell.name));
}

void effect::frontPanel(Canvas& c, const Cell& cell)
{
    Printer(c, panels.at(cell.word())).draw();
}

void effect::dimmedPart(Canvas& c, const Cell& cell)
{
    const Panel& panel = panels.at(cell.word());
    // The tables must hold a control with a dimmed part, since the result is used unasked; the
    // first one is taken.
    const PanelControl& line =
        *std::ranges::find_if(panel.tables.controls, [](const PanelControl& line) { return line.dimmed; });
    // The origin has to move before printing, so that the part's corner lands at 0, 0. With the
    // corner at 120, 40, the panel's point 130, 50 comes to 10, 10. The whole panel is printed,
    // not just this part.
    c.p.translate(-line.dimmed->rect.left, -line.dimmed->rect.top);
    Printer(c, panel, line.tag).draw();
}

void effect::namePlate(Canvas& c, const Cell& cell)
{
    c.p.fillRect(cell.rect, colour::panel);
    c.text(Type::Section, cell.rect, tablesOf(cell.word()).title, colour::ink);
}
