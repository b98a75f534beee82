#pragma once

#include <array>
#include <optional>

#include <QByteArray>

#include "console/frame/editor_state.h"

// All that belongs to one editor mode: in voice mode, only the first voice counts.
struct ModeImages {
    QByteArray multi;
    QByteArray arpeggio;
    std::array<QByteArray, partSum> voices;
    std::array<int, partSum> voiceEditFlags{};

    bool operator==(const ModeImages&) const = default;
};

// What a compare switches to and from, and what is kept of the mode that is not shown.
struct CompareState {
    bool voiceMode = false; // the mode that is shown

    bool mixingCompareOn = false;
    bool voiceCompareOn = false;
    int comparedPart = 0; // whose voice is compared

    // What a compare lets people hear: the sound as it was before their edits. Those of the mode that is not shown are
    // kept, and empty until it has been shown.
    ModeImages mixingReference;    // the multi with its voices
    ModeImages partReferences;     // each part's voice, which may have been chosen later; nothing else counts
    ModeImages voiceModeReference; // the voice with its effects and its arpeggio

    // People's own sound, which the end of the compare brings back. Each is empty unless such a compare is on.
    ModeImages mixingSaved;
    ModeImages partSaved; // the voice of the compared part, and the multi that names it
    ModeImages voiceModeSaved;

    // People's own sound in the mode that is not shown. Empty and not valid while it is shown, and before it has been.
    ModeImages hiddenMulti;
    ModeImages hiddenVoice;
    bool isHiddenMultiValid = false;
    bool isHiddenVoiceValid = false;

    // What was heard here when the device's sound began to come; none while nothing comes.
    struct Heard {
        ModeImages images;
        bool voiceMode;
        int documentEdited;
        int multiEdited;
    };
    std::optional<Heard> heardBeforeDevice;

    ModeImages& hiddenMode() { return voiceMode ? hiddenMulti : hiddenVoice; }
    // The mode that is shown is about to get its own sound back.
    bool isModeReturning() const { return voiceMode ? isHiddenVoiceValid : isHiddenMultiValid; }
    bool& isHiddenModeValid() { return voiceMode ? isHiddenMultiValid : isHiddenVoiceValid; }
};
