#pragma once

#include <optional>

#include "console/editing/compare_state.h"
#include "console/sync/known_device.h"
#include "memapi/editor_interface.h"

using ProgramOfPart = std::array<int, 3>; // its bank select in front

// What people try out in a library of sounds, and what was there before.
struct ChoiceState {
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
};
