/*
 * Builds an effect's front panel from its tables and handles an optional second panel. onOpen()
 * makes the first panel, unless a background setter has already done so, and then one control for
 * each table line. create() gives a control its backgrounds, and createControl() adds what its
 * kind needs. The pointers to the controls stay in the order of the lines, so panelControl() can
 * use the line's index. They don't own the controls, and onClose() drops them so that the next
 * onOpen() starts anew.
 */
#include "effect_framework/controls/front_panel.h"

#include "effect_framework/controls/rotary_switch.h"
#include "effect_framework/controls/slide_switch.h"
#include "effect_framework/controls/text_edit.h"
#include "effect_framework/controls/vu_meter.h"

namespace {

constexpr JColor white{255, 255, 255};
constexpr JColor dimmedText{159, 159, 159};
constexpr JColor hoverBack{102, 102, 102};
constexpr JColor dimmedHoverText{190, 190, 190};
constexpr JColor dimmedHoverBack{130, 130, 130};

} // namespace

JOldGuiEditor::Panel JOldGuiEditor::createPanelViews(const JRect& rect)
{
    JView* view = addPane(root(), std::make_unique<JView>(*this, rect));
    return {view, view, view};
}

JOldGuiEditor::Panel JOldHoverGuiEditor::createPanelViews(const JRect& rect)
{
    // The hover view is the whole panel, so show() and hide() act on the pane that holds both
    // layers. Controls go to the base layer, passing values to the text view in the hover layer.
    JHoverView* panel = addPane(root(), std::make_unique<JHoverView>(*this, rect));
    return {panel, &panel->baseLayer(), addPane(panel->hoverLayer(), std::make_unique<JMultiTextView>(*this, rect))};
}

// Makes a panel of the size of its picture.
JOldGuiEditor::Panel JOldGuiEditor::createPanel(int bitmapId)
{
    const JBitmap* picture = bitmap(bitmapId);
    return createPanel(bitmapId, picture ? picture->rect() : panelRect);
}

JOldGuiEditor::Panel JOldGuiEditor::createPanel(int bitmapId, const JRect& rect)
{
    Panel panel = createPanelViews(rect);
    panel.picture = addControl(*panel.view, std::make_unique<JBitmapPicture>(*this, rect, noTag));
    panel.picture->setBackBitmap(bitmap(bitmapId), {});
    // The same picture serves both looks until a setter replaces one of them.
    panel.picture->setDisabledBackBitmap(bitmap(bitmapId), {});
    return panel;
}

void JOldGuiEditor::onOpen()
{
    if (!m_first.whole)
        m_first = createPanel(panelBitmap, panelRect);
    for (const PanelControl& line : m_tables.controls) {
        // createSpecialControl() returns null by default, so a class whose table has a Special
        // line must override it.
        std::unique_ptr<JControl> control = createControl(line);
        control->setDrawRect(line.style.drawRect);
        control->setHitRect(line.style.hitRect);
        // this-> is needed because the new local name already hides the function in its own
        // initialiser.
        JView& view = line.style.kind == ControlKind::HoverReadOut ? hoverView() : this->view();
        // Each line must add exactly one entry, or panelControl() would return a neighbour.
        m_panelControls.push_back(line.style.kind == ControlKind::Meter ? addMeter(view, std::move(control))
                                                                        : addControl(view, std::move(control)));
    }
}

void JOldGuiEditor::onClose()
{
    m_panelControls.clear();
    m_first = m_second = {};
}

void JOldGuiEditor::setSize(int width, int height)
{
    JGuiEditor::setSize(width, height);
    // The list holds copies of the panels, but their pointers lead to the same panes.
    for (const Panel& panel : {m_first, m_second}) {
        // There may be no second panel, and no first one before onOpen().
        if (!panel.whole)
            continue;
        panel.whole->setRect(panel.whole->rect().resizedTo(width, height));
        panel.picture->setRect(panel.picture->rect().resizedTo(width, height));
    }
}

void JOldGuiEditor::createSecondPanel(int bitmapId)
{
    m_second = createPanel(bitmapId);
    setDirty(true);
}

void JOldGuiEditor::show(const Panel& shown, const Panel& hidden)
{
    if (shown.whole)
        shown.whole->show();
    if (hidden.whole)
        hidden.whole->hide();
    setDirty(true);
}

void JOldGuiEditor::setPicture(Panel& panel, int bitmapId, void (JDrawBack::*set)(const JBitmap*, const JPoint&))
{
    const JBitmap* picture = bitmap(bitmapId);
    // A new panel takes its size from the picture and shows it in both looks; the call through set
    // then concerns just one look. If an existing panel's new picture is missing, the old
    // rectangle stays.
    if (!panel.whole)
        panel = createPanel(bitmapId);
    else if (picture)
        panel.picture->setRect(picture->rect());
    (panel.picture->*set)(picture, {});
    setDirty(true);
}

void JOldGuiEditor::setFirstPanelBackground(int bitmapId)
{
    setPicture(m_first, bitmapId, &JDrawBack::setBackBitmap);
}

void JOldGuiEditor::setFirstPanelDisabledBackground(int bitmapId)
{
    setPicture(m_first, bitmapId, &JDrawBack::setDisabledBackBitmap);
}

void JOldGuiEditor::setSecondPanelBackground(int bitmapId)
{
    setPicture(m_second, bitmapId, &JDrawBack::setBackBitmap);
}

void JOldGuiEditor::setSecondPanelDisabledBackground(int bitmapId)
{
    setPicture(m_second, bitmapId, &JDrawBack::setDisabledBackBitmap);
}

JControl& JOldGuiEditor::panelControl(ControlKind kind, int tag) const
{
    std::size_t line = 0;
    // The caller must ask for a line that the table has, as the search stops only at a match. The
    // kind is compared as well because a slider and its value share a tag.
    while (m_tables.controls[line].style.kind != kind || m_tables.controls[line].tag != tag)
        ++line;
    return *m_panelControls[line];
}

// The control first draws the panel's picture, which clears its former look.
template <class Control> std::unique_ptr<Control> JOldGuiEditor::create(const PanelControl& line)
{
    auto control = std::make_unique<Control>(*this, line.rect, line.tag);
    // This is the spot of the panel's picture that lies under the control. For the upper wah
    // slider, 99, 117 plus -2, -15 is 97, 102. The dimmed area starts there, too, so its picture
    // is used from 0, 0.
    const JPoint place = line.rect.topLeft() + line.style.drawRect.topLeft();
    control->setBackBitmap(bitmap(panelBitmap), place);
    if (line.dimmed)
        control->setDisabledBackBitmap(bitmap(line.dimmed->bitmap), place - line.dimmed->rect.topLeft());
    return control;
}

std::unique_ptr<JControl> JOldGuiEditor::createControl(const PanelControl& line)
{
    const ControlStyle& style = line.style;
    const JFilmStripStyle strip{bitmap(style.bitmap), style.frameCount, style.frameHeight};

    switch (style.kind) {
    case ControlKind::Dial: {
        auto dial = create<JAnimDial>(line);
        dial->setAngleRange(style.startAngle, style.endAngle);
        dial->setCentre(style.centre);
        dial->setFilmStrip(strip);
        // Frame count and height apply to both strips, so the disabled picture needs the same
        // layout as the enabled one.
        dial->setDisabledFilmStrip({bitmap(style.disabledBitmap), style.frameCount, style.frameHeight});
        return dial;
    }
    case ControlKind::RotarySwitch: {
        auto rotary = create<JAnimRotarySwitch>(line);
        rotary->setAngleRange(style.startAngle, style.endAngle);
        rotary->setCentre(style.centre);
        rotary->setPointerGrab(style.pointerGrab);
        rotary->setPositions(style.positions);
        rotary->setFilmStrip(strip);
        return rotary;
    }
    case ControlKind::SlideSwitch: {
        auto lever = create<JAnimSlideSwitch>(line);
        lever->setKnobRect(style.knob);
        lever->setPositions(style.positions);
        lever->setFilmStrip(strip);
        return lever;
    }
    case ControlKind::Slider: {
        auto slider = create<JKnobSlider>(line);
        slider->setKnobRect(style.knob);
        // The knob is a single picture here, so the strip's frame count and height go unused.
        slider->setKnobBitmap(strip.bitmap);
        slider->setDisabledKnobBitmap(bitmap(style.disabledBitmap));
        return slider;
    }
    case ControlKind::Meter: {
        auto meter = create<JAnimVuMeter>(line);
        meter->setFilmStrip(strip);
        return meter;
    }
    case ControlKind::ReadOut: {
        auto readOut = create<JDrawTextEdit>(line);
        readOut->setTextStyle(white, CentreText);
        readOut->setDisabledTextStyle(dimmedText, CentreText);
        return readOut;
    }
    case ControlKind::HoverReadOut: {
        // Made without create(), as it lies in the hover view and has a back colour of its own
        // instead of the panel's picture.
        auto readOut = std::make_unique<JDrawTextEdit>(*this, line.rect, line.tag);
        readOut->setTextStyle(white, CentreText);
        readOut->setBackColor(hoverBack);
        readOut->setDisabledTextStyle(dimmedHoverText, CentreText);
        readOut->setDisabledBackColor(dimmedHoverBack);
        return readOut;
    }
    case ControlKind::Area:
        return create<JBitmapPicture>(line);
    case ControlKind::Special:
        break;
    }
    return createSpecialControl(line);
}
