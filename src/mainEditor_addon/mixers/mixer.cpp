/*
 * Builds the three kinds of mixer and keeps them in step with the main window. The base
 * constructor sets up the form and adds the strip of the whole multi, then each kind appends its
 * own strips, so the order in m_strips ties part numbers to strips. Clicks go to the window, and
 * the Selection's signals come back to followSelection, which checks the matching button. attach
 * has to bind the strips to the memory before they can show its values. During a compare, one
 * label veils the area that can't be edited.
 */
#include "mainEditor_addon/mixers/mixer.h"

#include <QLabel>

#include "include/shared_constants.h"
#include "mainEditor_addon/foundation/effect_types.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/mixers/mixer_forms.h"
#include "mainEditor_addon/mixers/part_mixer.h"
#include "mainEditor_addon/mixers/voice_strip.h"
#include "memapi/editor_interface.h"
#include "utilities/picture.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr QRect wholeMixer(0, 0, 805, 522); // the window shows less of it when something lies beside it
constexpr int areaButtonsHeight = 15;       // buttons at the bottom, which change between parts and audio inputs

// The name is the object name that voiceMode looks up; the pictures are those for the two modes.
constexpr struct {
    const char* name;
    const char* inMultiMode;
    const char* inVoiceMode;
} inputBackgrounds[] = {
    {"backgroundOP", ":/img/mixer/cukv_bak_adnbus_mix_op.png", ":/img/mixer/cukv_bak_voi_adnbus_mix_op.png"},
    {"backgroundS", ":/img/mixer/cukv_bak_adnbus_mix_s.png", ":/img/mixer/cukv_bak_voi_adnbus_mix_s.png"},
    {"backgroundL", ":/img/mixer/cukv_bak_adnbus_mix_l.png", ":/img/mixer/cukv_bak_voi_adnbus_mix_l.png"},
    {"backgroundM", ":/img/mixer/cukv_bak_adnbus_mix_m.png", ":/img/mixer/cukv_bak_voi_adnbus_mix_m.png"},
};

class VoiceMixer : public Mixer {
public:
    VoiceMixer(Form form, ViewHost& window) : Mixer(Kind::Voice, form, window)
    {
        // The base constructor has already run, so this strip lands at index 1, which is part 0.
        // The frame must exist in the form, since the pointer is used unchecked.
        m_strips += new VoiceStrip("Voice", "V", *findChild<QFrame*>("frameVoicePart"), *this,
                                   [&window] { window.selectVoicePart(false); });
    }
};

// Of the device's two inputs, only the second has a strip.
class AudioInputMixer : public Mixer {
public:
    AudioInputMixer(Form form, ViewHost& window) : Mixer(Kind::AudioInputs, form, window)
    {
        // This strip's frame is made here and must be filled by setUpStrip before the MixerStrip
        // takes it.
        auto* frame = new QFrame(this);
        setUpStrip(*frame, Kind::AudioInputs, form);
        frame->move(2, 70);
        m_strips +=
            new MixerStrip(MixerStrip::AudioInput, "nBUS", *frame, *this, [&window] { window.selectADnBUS(0, false); });
    }

    void voiceMode(bool on) override
    {
        // Backgrounds that this form doesn't have are skipped.
        for (const auto& [name, ofMulti, ofVoice] : inputBackgrounds)
            if (auto* background = findChild<CExpress*>(name))
                background->setBackgroundPicture(on ? ofVoice : ofMulti);
    }
};

} // namespace

Mixer* Mixer::create(Kind kind, Form form, ViewHost& window)
{
    switch (kind) {
    case Kind::Parts:
        return new PartMixer(form, window);
    case Kind::Voice:
        return new VoiceMixer(form, window);
    case Kind::AudioInputs:
        return new AudioInputMixer(form, window);
    }
    // Reached only with a value outside the enumeration.
    return nullptr;
}

Mixer::Mixer(Kind kind, Form form, ViewHost& window)
    : QFrame(&window), m_window(window), m_selection(window.selection()), m_kind(kind), m_form(form),
      m_wide(form == Form::Large), m_cover(new QLabel(this))
{
    hide();
    m_cover->hide();
    // Creates the children that the findChild calls below and in the derived constructors rely on.
    setUpMixer(*this, kind, form);
    // Must stay the first strip: strip() and the functions for the multi count on index 0.
    m_strips += new MixerStrip(MixerStrip::Multi, "G", *findChild<QFrame*>("frameMultiCommon"), *this,
                               [&window] { window.selectMultiCommon(false); });

    connect(&m_selection, &Selection::selected, this, &Mixer::followSelection);
    connect(&m_selection, &Selection::voiceModeChanged, this, &Mixer::voiceMode);

    // The button that the form contains decides which tab it opens.
    if (auto* inputs = findChild<COnOffButton*>("selectADnBUS"))
        connect(inputs, &COnOffButton::clicked, &window, &ViewHost::selectADnBUSTab);
    else
        connect(findChild<COnOffButton*>("selectPart"), &COnOffButton::clicked, &window, &ViewHost::selectPartTab);
}

void Mixer::attach(ZebIMemAPI& memory)
{
    memory.assignEditContext(this, 0, -1, -1);
    // Strip 1 of the part mixer is bound to part 0, strip 2 to part 1. In the audio input mixer,
    // strip 1 is bound to 1, the second input. The multi's strip at index 0 is left out.
    const int firstPart = m_kind == Kind::AudioInputs ? 1 : 0;
    for (int i = 1; i < m_strips.size(); ++i)
        m_strips[i]->attach(memory, firstPart + i - 1);
    for (const char* name : {"chorusType", "masterEffectTypeL", "masterEffectTypeM"})
        if (auto* types = findChild<CVPopup*>(name))
            fillEffectTypeLabels(types, &memory, 0);
    // The signals report only later changes, so the present mode and selection are fetched once
    // here.
    voiceMode(m_selection.voiceMode());
    followSelection();
    showWidth(); // binding has shown every control
}

void Mixer::refresh()
{
    for (MixerStrip* strip : m_strips)
        strip->refresh();
}

MixerStrip* Mixer::strip(int part) const
{
    // Part 3 is at index 4. Without the check, -1 would give the multi's strip; a part beyond the
    // end gives null, because value() returns a default there.
    return part < 0 ? nullptr : m_strips.value(part + 1);
}

// Shows what is selected, also while another mixer is in view.
void Mixer::followSelection()
{
    // The audio inputs have a selection area of their own, so choosing a part doesn't change what
    // their mixer shows.
    const auto area = m_kind == Kind::AudioInputs ? Selection::AudioInputMixers : Selection::PartMixers;
    if (m_selection.kindIn(area) == Selection::MultiCommon)
        setMultiCommon();
    else if (m_kind == Kind::Parts)
        setPart(m_selection.currentPart());
    else
        setPart(m_kind == Kind::Voice ? 0 : m_selection.currentAudioInput());
}

void Mixer::setMultiCommon()
{
    m_strips.first()->button().setChecked(true);
}

void Mixer::setPart(int part)
{
    // Without a strip for the part, the button checked before stays checked.
    if (MixerStrip* chosen = strip(part))
        chosen->button().setChecked(true);
}

void Mixer::setFocusSelect()
{
    for (const MixerStrip* strip : m_strips)
        if (strip->button().isChecked())
            strip->button().setFocus(Qt::OtherFocusReason);
}

void Mixer::stretch(bool wide)
{
    // attach calls showWidth directly, because this early return would skip a width that is
    // already set.
    if (wide == m_wide)
        return;
    m_wide = wide;
    showWidth();
}

void Mixer::showWidth()
{
    showForWidth(*this, "background", m_wide);
    for (MixerStrip* strip : m_strips)
        strip->stretch(m_wide);
}

void Mixer::multiCompareMode(bool on)
{
    // The buttons that change between parts and audio inputs stay free, except in the voice mixer.
    const QRect area = wholeMixer.adjusted(0, 0, 0, m_kind == Kind::Voice ? 0 : -areaButtonsHeight);
    // Has to come before the loop, since it raises the veil and deals with the key block for the
    // whole area. The area is 507 high with the bottom buttons left free, else 522.
    cover(on, SharedConstants::kMixingCompareCover, area);
    for (const MixerStrip* strip : m_strips) {
        // The buttons are lifted above the veil, so that another strip can be selected during the
        // compare.
        strip->button().compareMode(on);
        if (on)
            strip->button().raise();
        // Takes the select buttons out of the key block again, so that they still react to keys.
        if (m_kind != Kind::AudioInputs)
            strip->button().removeEventFilter(&m_keyBlock);
    }
}

void Mixer::voiceCompareMode(bool on)
{
    // Here the select buttons stay under the veil. Both compares share one label, so the latest
    // call decides its colour, area and visibility.
    cover(on, SharedConstants::kVoiceCompareCover, wholeMixer);
}

void Mixer::cover(bool on, const QColor& color, const QRect& area)
{
    QPixmap picture(area.size());
    picture.fill(color);
    m_cover->setPixmap(picture);
    m_cover->setGeometry(area);
    // Above the strips, which would otherwise stay in view and take the clicks.
    m_cover->raise();
    m_cover->setVisible(on);
    installEventFilterInRect(m_keyBlock, *this, on, area);
}

void Mixer::voiceLibraryOpen(int part, bool open)
{
    if (MixerStrip* marked = strip(part))
        marked->markLibrary(open);
}

void Mixer::multiLibraryOpen(bool open)
{
    m_strips.first()->markLibrary(open);
}

void Mixer::updateNoteOn(int part, bool on)
{
    if (MixerStrip* playing = strip(part))
        playing->button().setNoteOn(on);
}

void Mixer::noteStatusClear(int part)
{
    if (MixerStrip* silent = strip(part))
        silent->button().clearNoteOn();
}

void Mixer::takeNotes(const Mixer& other)
{
    // Strips are paired by index, so the other mixer needs at least as many. Only the counts are
    // taken over, not a running afterglow.
    for (qsizetype i = 0; i < m_strips.size(); ++i)
        m_strips[i]->button().takeNotes(other.m_strips[i]->button());
}
