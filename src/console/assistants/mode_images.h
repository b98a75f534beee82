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

    // Takes those of the other images that are not empty.
    void take(const ModeImages& others)
    {
        const auto takeImage = [](QByteArray& image, const QByteArray& other) {
            image = other.isEmpty() ? image : other;
        };
        takeImage(multi, others.multi);
        takeImage(arpeggio, others.arpeggio);
        for (std::size_t part = 0; part < voices.size(); ++part)
            takeImage(voices[part], others.voices[part]);
    }
};
