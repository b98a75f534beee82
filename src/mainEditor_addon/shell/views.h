#pragma once

#include <QPointer>

#include "mainEditor_addon/mixers/mixer.h"

class Keyboard;
class ModeSync;
class TreeAndInfo;

// The views of the main window, for its helpers. Only the window makes and deletes them.
struct Views {
    QList<Mixer*> mixersOf(Mixer::Kind kind) const
    {
        QList<Mixer*> found = mixers;
        found.removeIf([kind](const Mixer* mixer) { return mixer->kind() != kind; });
        return found;
    }
    QList<Mixer*> mixersOfParts(bool voiceMode) const
    {
        return mixersOf(voiceMode ? Mixer::Kind::Voice : Mixer::Kind::Parts);
    }

    ModeSync* modeSync = nullptr;
    QList<Mixer*> mixers; // those that have been shown
    QPointer<TreeAndInfo> navigation;
    QPointer<Keyboard> keyboard;
};
