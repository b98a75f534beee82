/*
 * Turns the type of an insertion effect and the number of a parameter into the text to show. The
 * table has a row for each type and a column for each of the 16 parameters, so a name is found by
 * its position alone. The static_assert stops the build when the number of rows differs from
 * CMA::insertionTypeTable, but it can't see their order: a type inserted in the middle there needs
 * its row at the same place here. The row numbers at the line ends are only a help for readers.
 */
#include "console/editing/insertion_parameter_names.h"

#include <array>

#include "cma/tables/effect_types.h"

namespace {

// One row for each type of an insertion effect. Parameters without a name are only numbered.
// clang-format off
constexpr std::array<const char*, 16> names[] = {
    {"", "", "", "", "", "", "", "", "", "", "", "", "", "", "", ""}, // 0
    {"", "", "", "HPF Cutoff", "LPF Cutoff", "", "", "", "", "Dry/Wet ", "", "", "ER/Rev", "", "FB Level", ""}, // 1
    {"", "", "", "HPF Cutoff", "LPF Cutoff", "", "", "", "", "Dry/Wet ", "", "", "ER/Rev", "", "FB Level", ""}, // 2
    {"", "", "", "HPF Cutoff", "LPF Cutoff", "", "", "", "", "Dry/Wet ", "", "", "ER/Rev", "", "FB Level", ""}, // 3
    {"", "", "FB Level", "", "FB Hi Damp", "", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 4
    {"", "", "FB Level", "", "FB Hi Damp", "", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 5
    {"", "FB Level", "FB Hi Damp", "", "", "", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 6
    {"", "FB Level", "FB Hi Damp", "", "", "", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 7
    {"Time", "Rate", "FB Level", "FB Hi Damp", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "Ctrl Type", "", "", "", "", ""}, // 8
    {"", "", "", "", "FB Level", "FB Hi Damp", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 9
    {"", "", "", "", "FB Level", "Level C", "FB Hi Damp", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 10
    {"", "", "", "", "FB Level", "FB Hi Damp", "", "", "", "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain",
        "EQ HiFreq", "EQ HiGain"}, // 11
    {"LFO Speed", "", "PM Depth", "FB Level", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 12
    {"LFO Speed", "AM Depth", "PM Depth", "FB Level", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain",
        "Dry/Wet", "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 13
    {"LFO Speed", "LFO Depth", "FB Level", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 14
    {"LFO Speed", "LFO Depth", "", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 15
    {"", "", "", "", "", "", "", "", "", "Dry/Wet", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "", ""}, // 16
    {"Speed", "Manual", "Depth", "Feedback", "", "Spread", "Mix", "", "", "", "", "", "", "", "", ""}, // 17
    {"LFO Speed", "LFO Depth", "", "", "FB Level", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "FB Hi Damp", "Analog"}, // 18
    {"LFO Speed", "LFO Depth", "FB Level", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 19
    {"Sensitivity", "", "FB Level", "Atk Time", "Rel Time", "", "", "Dyna Thrsh", "Dyna Level", "Dry/Wet", "", "",
        "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 20
    {"Speed", "Manual", "Depth", "Feedback", "", "", "Color", "", "", "", "", "", "", "", "", ""}, // 21
    {"Speed", "Manual", "Depth", "Feedback", "", "", "Color", "Spread", "", "", "", "", "", "", "", ""}, // 22
    {"LFO Speed", "LFO Depth", "", "FB Level", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "Dry/Wet",
        "Stage", "", "", "", "", ""}, // 23
    {"Sensitivity", "Dyna Level", "FB Level", "Atk Time", "Rel Time", "", "", "Dyna Thrsh", "", "Dry/Wet", "", "",
        "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 24
    {"LFO Speed", "L/R Depth", "F/R Depth", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 25
    {"LFO Speed", "AM Depth", "PM Depth", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "",
        "EQ MidFreq", "EQ MidGain", "EQ MidWidth", "", "", ""}, // 26
    {"Rotor Slow", "Horn Slow", "RotorFast", "Horn Fast", "Rotor Time", "Horn Time", "Drive R", "Drive H", "R/H ",
        "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain", "", "Speed"}, // 27
    {"Overdrive", "", "", "Presence", "Out Level", "", "", "", "", "Dry/Wet", "", "", "", "", "", ""}, // 28
    {"Overdrive", "", "LPF Cutoff", "Out Level", "", "", "", "", "", "Dry/Wet", "", "", "", "", "", ""}, // 29
    {"Overdrive", "EQ LoFreq", "EQ LoGain", "LPF Cutoff", "Out Level", "", "EQ MidFreq", "EQ MidGain",
        "EQ MidWidth", "Dry/Wet", "Edge", "Attack", "Release", "Threshold", "Ratio", ""}, // 30
    {"Overdrive", "", "", "Presence", "Out Level", "", "", "", "FB Level", "Dry/Wet", "Delay Mix", "FB Hi Damp",
        "Compress", "", "", ""}, // 31
    {"In Level", "Out Level", "Ratio", "Attack", "Release", "", "", "", "", "", "", "", "", "", "", ""}, // 32
    {"Attack", "Release", "Threshold", "Ratio", "Out Level", "", "", "", "", "", "", "", "", "", "", ""}, // 33
    {"Lo Atk", "Lo Thr", "Lo Ratio", "Lo Gain", "Mid Atk", "Mid Thr", "Mid Ratio", "Mid Gain", "Hi Atk", "HiThr",
        "Hi Ratio", "Hi Gain", "Divide Lo", "Divide Hi", "Release", ""}, // 34
    {"Speed", "Bottom", "Top", "Reso", "", "", "Overdrive", "Output", "", "", "", "", "", "", "", ""}, // 35
    {"Sensitivity", "Bottom", "Top", "Reso ", "", "", "Overdrive", "Output", "", "", "Attack ", "", "", "", "",
        ""}, // 36
    {"Pedal Ctrl", "Bottom", "Top", "Reso", "", "", "Overdrive", "Output", "", "", "", "", "", "", "", ""}, // 37
    {"Sample Frq", "Word Lngth", "Gain", "PreCutoff", "", "PreReso", "", "", "", "Dry/Wet", "", "", "", "", "",
        ""}, // 38
    {"Mod Depth", "Mod Speed", "Mod FB", "Mod Mix", "Drive", "AM Speed", "AM Depth", "LPF Cutoff", "LPF Reso",
        "Dry/Wet", "EQ Freq", "EQ Gain", "EQ Width", "", "", ""}, // 39
    {"", "ClickLevel", "", "Noise Spd", "Noise Dpth", "Dry Send", "Noise LPF", "NoiseLPFQ", "Noise Lvl", "",
        "Dry Level", "Dry LPF ", "", "", "", ""}, // 40
    {"Coarse", "Fine", "", "LFO Depth", "LFO Speed", "HPF Cutoff", "LPF Cutoff", "", "", "Dry/Wet", "", "",
        "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 41
    {"Sensitivity", "HPF Cutoff", "LPF Cutoff", "Atk Time", "Rel Time", "", "", "Dyna Thrsh", "Dyna Level",
        "Dry/Wet", "", "", "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 42
    {"", "Sensitivity", "Dyna Level", "Reso", "AttckTime", "Rel Time", "", "", "Dyna Thrsh", "Dry/Wet", "", "",
        "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 43
    {"Mod Speed", "", "Mod Depth", "Mod Dpth R", "HPF Cutoff", "LPF Cutoff", "", "", "Delay Lvl", "Dry Mix Lvl",
        "FB Level", "FB Lvl R", "AM Speed", "", "AM Depth", ""}, // 44
    {"Switch", "Low Level", "Mid Level", "High Level", "Low Mute", "Mid Mute", "High Mute", "", "", "", "", "",
        "", "", "", ""}, // 45
    {"", "Gate Time", "", "Pan AEGLvl", "Pan Depth", "Divide Lvl", "", "Drive", "", "Dry/Wet", "", "",
        "EQ LoFreq", "EQ LoGain", "EQ HiFreq", "EQ HiGain"}, // 46
    {"Mod Speed", "Mod Depth", "Mod Gain", "Mod Mix", "HPF Cutoff", "LPF Cutoff", "LPF Reso", "", "", "Dry/Wet",
        "FB Level", "FB Lvl R", "FB Hi Damp", "FB Hi DampR", "", ""}, // 47
    {"", "EQ1 Gain", "", "", "EQ2 Gain", "", "", "EQ3 Gain", "", "", "EQ4 Gain", "", "EQ5 Gain", "", "", ""}, // 48
    {"HPF Cutoff", "Drive", "Mix Level", "", "", "", "", "", "", "", "", "", "", "", "", ""}, // 49
    {"Vowel", "Move Spd", "Drive", "Out Level", "", "", "", "", "", "", "", "", "", "", "", ""}, // 50
    {"", "", "", "", "", "", "", "", "", "", "", "", "", "", "", "Damper"}, // 51
    {"", "", "", "FB Level 1", "", "", "", "FB Lvl 2", "", "Dry/Wet", "Pan 1", "Out Lvl 1", "Pan 2", "Out Lvl 2",
        "", ""}, // 52
    {"", "", "", "", "FB Level", "HPF Cutoff", "LPF Cutoff", "", "", "Dry/Wet", "", "", "", "", "", ""}, // 53
};
// clang-format on
static_assert(std::size(names) == std::size(CMA::insertionTypeTable));

} // namespace

// The type counts from 0 and the number from 1. Type 21 with number 7 reads names[21][6] and
// returns "Color". Names are returned just as the table spells them, blanks at the end included:
// number 10 is "Dry/Wet " for type 1 and "Dry/Wet" for type 4, so comparing the texts of two types
// would find a difference there.
QString insertionParameterName(int type, int number)
{
    // Both ends are checked, so a type outside the table is no error and leads to the numbered
    // text. With rows 0 to 53, type 53 is the last known one, and -1 and 54 are unknown. The cast
    // keeps the comparison signed, and the limit follows the table when rows are added.
    const bool known = type >= 0 && type < static_cast<int>(std::size(names));
    // The row is read only if the type is known. The number is not checked, so callers must keep
    // it within 1 to 16. Each row has to spell out all 16 strings: std::array would fill a shorter
    // row with null pointers, and the next line reads the first character without a test for null.
    // A string left out in the middle would also move all later names of the row to the wrong
    // parameter.
    const char* name = known ? names[type][number - 1] : "";
    // Looks at the first character only, so a string without characters counts as no name. The
    // substitute shows the number as the caller gave it, counted from 1, not the column: type 60
    // with number 3 gives "--- (prm 3)". Either way the caller gets a QString of its own.
    return *name ? QString(name) : QStringLiteral("--- (prm %1)").arg(number);
}
