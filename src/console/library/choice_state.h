#pragma once

#include <memory>
#include <optional>

#include <QBuffer>

#include "console/assistants/mode_images.h"
#include "console/device/known_device.h"
#include "memapi/editor_interface.h"

using ProgramOfPart = std::array<int, 3>; // its bank select in front

// What people try out in a library of sounds, and what was there before.
struct ChoiceState {
    // Voices and arpeggio types replace the part's voice. So does a waveform when the device has stored the voice with
    // it as another one.
    bool replacesVoice() const
    {
        using enum ZebIMemAPI::Choice;
        return kind == Voice || kind == ArpeggioType || (kind == Waveform && program != ownProgram);
    }

    ZebIMemAPI::Choice kind = ZebIMemAPI::Choice::Voice;
    int part = 0;
    bool voiceMode = false;

    std::optional<ProgramOfPart> program{}; // that the part plays with it; none until the device has told
    QByteArray heardBeforeFetch{};          // since then the device sends sounds, which can be others

    ProgramOfPart ownProgram{};
    int ownPhrase = 0;
    ModeImages own{};
    ModeImages reference{}; // of compares
    KnownDevice::Hashes storedInDevice{};
    int multiMark = 0; // as edited
    unsigned char multiMarkOfModel = 0;
    QByteArray document{}; // while nothing of it counted as edited

    std::unique_ptr<QBuffer> undoStep{}; // back to what was there before, if one step can do that
    unsigned firstNumber = 0;            // of the undo steps since then
};
