#pragma once

#include <array>

#include <QByteArray>

#include "console/name_map/editor_state.h"

// All that belongs to one editor mode: in voice mode, only the first voice counts.
struct ModeImages {
    QByteArray multi;
    QByteArray arpeggio;
    std::array<QByteArray, partSum> voices;
    std::array<int, partSum> voiceEditFlags{};

    bool operator==(const ModeImages&) const = default;
};
