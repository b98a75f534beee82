#pragma once

#include <array>
#include <string>

// What notes are called: C3 is note 60. The keys of a drum voice begin with C0, which is note 24.
inline constexpr std::array noteNames{"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};

inline std::string drumKeyName(int key)
{
    return noteNames[key % 12] + std::to_string(key / 12);
}
