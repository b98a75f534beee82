/*
 * Fills a bare frame with the controls of a form made in Qt Designer. Kind and size pick the form,
 * and its widgets become children of the frame, where other code finds them by name.
 */
#include "mainEditor_addon/mixers/mixer_forms.h"

#include "ui_MixerADnBUSL.h"
#include "ui_MixerADnBUSLBar.h"
#include "ui_MixerADnBUSS.h"
#include "ui_MixerADnBUSSBar.h"
#include "ui_MixerPartL.h"
#include "ui_MixerPartLBar.h"
#include "ui_MixerPartS.h"
#include "ui_MixerPartSBar.h"
#include "ui_MixerVoiceL.h"
#include "ui_MixerVoiceS.h"

namespace {

template <class Ui> void build(QFrame& frame)
{
    // The Ui object only holds pointers to the widgets. The frame owns them, so the temporary may
    // go at once.
    Ui().setupUi(&frame);
}

} // namespace

void setUpMixer(QFrame& mixer, Mixer::Kind kind, Mixer::Form form)
{
    // Indexed by the numeric values of kind and form, so rows and columns must keep the order of
    // those enums.
    static constexpr void (*forms[3][2])(QFrame&) = {
        {build<Ui::MixerPartS>, build<Ui::MixerPartL>},
        {build<Ui::MixerVoiceS>, build<Ui::MixerVoiceL>},
        {build<Ui::MixerADnBUSS>, build<Ui::MixerADnBUSL>},
    };
    forms[static_cast<int>(kind)][static_cast<int>(form)](mixer);
}

void setUpStrip(QFrame& strip, Mixer::Kind kind, Mixer::Form form)
{
    const bool large = form == Mixer::Form::Large;
    if (kind == Mixer::Kind::Parts)
        (large ? build<Ui::MixerPartLBar> : build<Ui::MixerPartSBar>)(strip);
    else
        (large ? build<Ui::MixerADnBUSLBar> : build<Ui::MixerADnBUSSBar>)(strip);
}
