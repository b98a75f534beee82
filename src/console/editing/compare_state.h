#pragma once

#include <array>
#include <optional>

#include <QByteArray>

// All that belongs to one editor mode: in voice mode, only the first voice counts.
struct ModeImages {
    QByteArray multi;
    QByteArray arpeggio;
    std::array<QByteArray, 16> voices;
    std::array<int, 16> voiceEditFlags{};
};

// What a compare switches to and from, and what is kept of the mode that is not shown.
struct CompareState {
    bool voiceMode = false; // the mode that is shown

    bool mixingCompareOn = false;
    bool voiceCompareOn = false;
    int comparedPart = 0; // whose voice is compared

    ModeImages mixingReference;
    ModeImages mixingSaved;
    ModeImages partReferences; // the voices alone
    ModeImages partSaved;
    ModeImages voiceModeReference;
    ModeImages voiceModeSaved;

    ModeImages storedMulti; // while voice mode is shown
    ModeImages storedVoice; // while multi mode is shown
    bool storedMultiValid = false;
    bool storedVoiceValid = false;

    // What was heard here when the device's sound began to come.
    struct Heard {
        ModeImages images;
        bool voiceMode;
        int documentEdited;
        int multiEdited;
    };
    std::optional<Heard> heardBeforeDevice;

    ModeImages& hiddenMode() { return voiceMode ? storedMulti : storedVoice; }
    bool& hiddenModeValid() { return voiceMode ? storedMultiValid : storedVoiceValid; }
};
