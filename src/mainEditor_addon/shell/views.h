#pragma once

#include <array>

#include <QPointer>

#include "mainEditor_addon/mixers/mixer.h"

class Keyboard;
class ModeSync;
class TreeAndInfo;

// What the main window shows. It makes and ends them; its helpers reach them here.
struct Views {
    using MixerForms = std::array<Mixer*, 2>; // small and large

    const MixerForms& mixersOf(Mixer::Kind kind) const { return mixers[static_cast<std::size_t>(kind)]; }
    const MixerForms& mixersOfParts(bool voiceMode) const
    {
        return mixersOf(voiceMode ? Mixer::Kind::Voice : Mixer::Kind::Parts);
    }

    ModeSync* modeSync = nullptr;
    std::array<MixerForms, 3> mixers{}; // by kind
    QPointer<TreeAndInfo> navigation;
    QPointer<Keyboard> keyboard;
};
