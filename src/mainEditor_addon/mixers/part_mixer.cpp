/*
 * Builds the mixer of the parts: one strip for each part, stacked downwards, with the mute buttons
 * laid over them as a single widget. Clicks and dropped voices go to the window as requests, while
 * the multi's name and the solo buttons follow notifiers that report what is stored. The strips
 * come first in the constructor, because showSolo() asks for the strip of each part and the mute
 * buttons have to be raised above them.
 */
#include "mainEditor_addon/mixers/part_mixer.h"

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/mixers/mixer_forms.h"
#include "mainEditor_addon/mixers/voice_drop_frame.h"
#include "mainEditor_addon/mixers/voice_strip.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/foundation/parameter_value.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

constexpr int stripHeight = 27;
constexpr QPoint firstStrip{2, 70};

} // namespace

PartMixer::PartMixer(Form form, ViewHost& window) : Mixer(Kind::Parts, form, window)
{
    for (int part = 0; part < partCount; ++part)
        addPart(part, form);

    // A click between the mute buttons reaches the strip below, and selects it.
    auto* mute = findChild<CPluralButtons*>("buttonsMute");
    // One rectangle for each part, shorter than a strip by the gap between two buttons. With a gap
    // of 3, the second part's rectangle begins 27 pixels below the first and is 24 high, which
    // leaves 3 pixels open before the third begins at 54.
    QRegion buttons;
    for (int part = 0; part < partCount; ++part)
        buttons += QRect(mute->startButtonPoint() + QPoint(0, part * stripHeight),
                         QSize(mute->width(), stripHeight - mute->buttonInterval()));
    mute->setMask(buttons);
    // The strips are newer children of the mixer and would otherwise lie on top of the buttons.
    mute->raise();
    connect(findChild<COnOffButton*>("buttonMuteAll"), &COnOffButton::clicked, &window, &ViewHost::muteAll);

    m_multiName = createNotifiers(this, "00kMultiCommonName/kName").first();
    m_multiName->setAlwaysUpdate(true);
    connect(m_multiName, &CSimpleNotifier::valueChanged, this, &PartMixer::showMultiName);

    // The order of the two names matters: showSolo() takes the first notifier as the part and the
    // last as the switch.
    m_solo = createNotifiers(this, "00kPartSoloParam8/kCurrentSelectPart;00kPartSoloParam8/kSoloSwitch");
    for (CSimpleNotifier* value : m_solo) {
        value->setAlwaysUpdate(true); // reports a value even if it changes back after showSolo() has read it
        connect(value, &CSimpleNotifier::valueChanged, this, &PartMixer::showSolo);
    }
}

void PartMixer::addPart(int part, Form form)
{
    auto* frame = new VoiceDropFrame(this);
    setUpStrip(*frame, Kind::Parts, form);
    frame->move(firstStrip + QPoint(0, part * stripHeight));
    // Parts count from 0 in the code and from 1 on the screen, so part 0 is shown as "1".
    const QString number = QString::number(part + 1);
    m_strips += new VoiceStrip("Part" + number, number, *frame, *this,
                               [this, part] { m_window.selectMultiPart(part, false, false); });

    connect(frame->findChild<COnOffButton*>("buttonSolo"), &COnOffButton::clicked, &m_window,
            [this, part](bool on) { m_window.soloChange(part, on); });
    // Queued until the drag has ended, since its library can be deleted while the device changes the voice.
    connect(
        frame, &VoiceDropFrame::voiceDropped, &m_window,
        [this, part](int bank, int program) { m_window.selectVoice(part, bank, program); }, Qt::QueuedConnection);
}

void PartMixer::showMultiName()
{
    const QString name = storedName(*m_multiName);
    findChild<CExpress*>("labelMultiName")->setText(name);
    m_window.setInfoText(findChild<CLabelDisplay*>("labelMultiLibrary"), "Multi Name\n  " + name);
}

void PartMixer::showSolo()
{
    // No part has the number -1, so with the switch off no button is checked. With the switch on
    // and 3 stored, only the button of Part4 is.
    const int soloPart = storedValue(*m_solo.last()) != 0 ? storedValue(*m_solo.first()) : -1;
    for (int part = 0; part < partCount; ++part) {
        auto* button = strip(part)->frame().findChild<COnOffButton*>("buttonSolo");
        // In Qt, setChecked() does not emit clicked(), the signal that asks the window for a
        // change of solo, so showing the state sends no request back.
        button->setChecked(part == soloPart);
        m_window.setInfoText(button,
                             QString("Part%1\nSolo Switch\n  %2").arg(part + 1).arg(part == soloPart ? "on" : "off"));
    }
}
