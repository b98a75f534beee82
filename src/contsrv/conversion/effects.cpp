#include "contsrv/conversion/effects.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <span>

#include "cma/tables/display_texts.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/multi_fields.h"

namespace ContSrv {

using namespace CMA::EffectParam16;

namespace {

// The parameters of an effect by their numbers, which begin with 1.
using Parameters = std::array<unsigned int, 17>;

constexpr unsigned int nothing = 0; // the source of a parameter that becomes 0
constexpr unsigned int preset = std::tuple_size_v<Parameters>;

// Where the new value of a parameter comes from: from a previous parameter, or from the new type's first preset.
struct Move {
    unsigned int to;
    unsigned int from = preset;
    unsigned int (*convert)(unsigned int value) = [](unsigned int value) { return value; };
};

// Reads a number in hundredths. In all these texts, it is a whole number of them.
long hundredths(const char* text)
{
    double number = 0;
    const char* end = std::from_chars(text, text + std::char_traits<char>::length(text), number).ptr;
    return std::lround(number * (*end == 'k' ? 100000 : 100));
}

// Returns the place of the text that is closest to the value. Of two such texts, it is the first one.
unsigned int nearest(std::span<const char* const> texts, long value)
{
    const auto distance = [value](const char* text) { return std::abs(hundredths(text) - value); };
    return std::ranges::min_element(texts, {}, distance) - texts.begin();
}

unsigned int frequency(unsigned int value)
{
    const auto& previous = CMA::texts::frequencies;
    return value < previous.size() ? nearest(CMA::texts::fineFrequencies, hundredths(previous[value])) : 0;
}

unsigned int gain(unsigned int value)
{
    constexpr int noGain = 64;
    return std::max(0, (static_cast<int>(value) - noGain) * 10 + 180);
}

unsigned int width(unsigned int tenths)
{
    return nearest(CMA::texts::qValues, tenths * 10L);
}

unsigned int percent(unsigned int depth)
{
    return (depth * 200 + 127) / 254;
}

// clang-format off

constexpr Move firstPreset[] = {{1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {11}, {12}, {13}, {14}, {15}, {16}};
constexpr Move chorus[] = {{2}, {3, 2}, {4, 3}, {5, 4}};
constexpr Move pitchChange[] = {{2, 3}, {3, 2}, {4, 5}, {5}, {6, 4}, {7}, {8}};
constexpr Move fiveBandEq[] = {
    {1, 6, frequency}, {2, 1, gain}, {3}, {4}, {5}, {6, 4, width}, {7, 2, frequency}, {8, 3, gain}, {9}, {10}, {11},
    {12, 7, frequency}, {13, 5, gain}, {14},
};
constexpr Move twoBandEq[] = {
    {1, 1, frequency}, {2, 2, gain}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {11}, {12, 3, frequency}, {13, 4, gain},
    {14},
};
constexpr Move compDistortion[] = {{12}, {13}, {14}, {15, nothing}};
constexpr Move distortion[] = {{2}, {3}, {4, 3}, {5, 4}, {7}, {8}, {9}, {12}, {13}, {14}, {15, nothing}};
constexpr Move distortionDelay[] = {
    {1, 6, percent}, {2}, {3}, {4}, {5}, {6, 1}, {7, 2}, {8, 3}, {9, 4}, {11}, {12}, {13},
};
constexpr Move compressorDelay[] = {
    {1, 4, percent}, {2}, {3}, {4}, {5}, {6, 1}, {7, 1}, {8, 1}, {9, 2}, {11}, {12},
};

// An effect type of the previous series and its bank select here, which is 0/0 if no type here is like it. Without
// moves, the parameters mean the same.
struct EffectType {
    unsigned char previousMsb;
    unsigned char previousLsb;
    unsigned char msb;
    unsigned char lsb;
    std::span<const Move> moves = {};
};

constexpr EffectType effectTypes[] = {
    {1, 0, 1, 2}, {1, 1, 1, 2}, {1, 16, 1, 18}, {1, 17, 1, 18}, {1, 18, 1, 18}, {1, 32, 1, 48}, {1, 33, 1, 48},
    {1, 48, 1, 32, firstPreset}, {1, 64, 1, 64}, {1, 65, 1, 64}, {1, 66, 1, 64}, {1, 67, 1, 64}, {1, 2, 1, 1},
    {1, 19, 1, 17}, {1, 49, 1, 32}, {1, 8, 1, 0}, {1, 9, 1, 0}, {1, 24, 1, 16}, {1, 25, 1, 16},
    {1, 56, 1, 32, firstPreset},
    {2, 0, 2, 80}, {2, 16, 2, 64}, {2, 24, 2, 72}, {2, 32, 0, 0}, {2, 48, 2, 0}, {2, 64, 2, 48},
    {2, 72, 2, 48, firstPreset}, {2, 80, 2, 32}, {2, 88, 2, 40}, {2, 96, 2, 16},
    {3, 0, 13, 80}, {3, 1, 13, 80}, {3, 16, 0, 0}, {3, 32, 0, 0},
    {4, 0, 0, 0}, {4, 1, 0, 0}, {4, 2, 0, 0},
    {5, 0, 3, 16, chorus}, {5, 1, 3, 16, chorus}, {5, 2, 3, 16, chorus},
    {5, 8, 3, 16, chorus}, {5, 9, 3, 0, chorus}, {5, 16, 3, 32}, {5, 17, 3, 32}, {5, 18, 3, 32},
    {5, 24, 3, 32}, {5, 32, 3, 48}, {5, 48, 3, 64},
    {6, 0, 4, 16, firstPreset}, {6, 1, 4, 16, firstPreset}, {6, 8, 4, 16, firstPreset}, {6, 16, 4, 16},
    {6, 32, 4, 0}, {6, 33, 4, 0}, {6, 34, 4, 0}, {6, 80, 4, 32}, {6, 96, 4, 48},
    {7, 0, 5, 0, firstPreset}, {7, 8, 5, 0, firstPreset}, {7, 32, 5, 16}, {7, 33, 5, 16}, {7, 48, 5, 0},
    {7, 49, 5, 0}, {7, 80, 5, 32}, {7, 96, 5, 48},
    {8, 0, 6, 16}, {8, 16, 6, 0, firstPreset}, {8, 17, 6, 0}, {8, 80, 6, 32, firstPreset},
    {8, 81, 6, 32, firstPreset}, {8, 82, 6, 32, firstPreset}, {8, 83, 6, 32, firstPreset},
    {8, 96, 6, 32, firstPreset}, {8, 97, 6, 32, firstPreset}, {8, 98, 6, 32, firstPreset},
    {8, 99, 6, 32, firstPreset}, {8, 112, 6, 32, firstPreset}, {8, 113, 6, 32, firstPreset}, {8, 114, 6, 32},
    {9, 0, 7, 32, compDistortion}, {9, 1, 7, 32}, {9, 16, 7, 32}, {9, 32, 7, 32, compDistortion},
    {9, 48, 7, 32, distortion}, {9, 49, 7, 16}, {9, 64, 7, 48, distortionDelay}, {9, 65, 7, 48, distortionDelay},
    {10, 0, 8, 16}, {10, 32, 0, 0}, {10, 64, 7, 48, compressorDelay}, {10, 65, 7, 48, compressorDelay},
    {10, 80, 8, 32, firstPreset}, {10, 81, 8, 32, firstPreset},
    {11, 0, 13, 64, firstPreset}, {11, 1, 13, 64, pitchChange},
    {12, 0, 10, 0, firstPreset}, {12, 1, 10, 0, firstPreset}, {12, 2, 10, 0, firstPreset}, {12, 32, 10, 0},
    {12, 33, 10, 0}, {12, 16, 10, 16, firstPreset}, {12, 17, 10, 16, firstPreset}, {12, 18, 10, 16, firstPreset},
    {12, 48, 10, 16}, {12, 49, 10, 16}, {12, 64, 10, 16, firstPreset}, {12, 65, 10, 16, firstPreset},
    {13, 0, 11, 0}, {13, 16, 0, 0}, {13, 32, 11, 16}, {13, 48, 0, 0}, {13, 80, 11, 32},
    {14, 0, 0, 0}, {14, 16, 12, 48}, {14, 32, 12, 96}, {14, 48, 0, 0}, {14, 64, 12, 64}, {14, 80, 12, 80},
    {15, 0, 13, 0, fiveBandEq}, {15, 1, 13, 0, twoBandEq}, {15, 16, 13, 16}, {15, 32, 0, 0}, {15, 48, 0, 0},
    {15, 64, 13, 32}, {15, 80, 0, 0}, {15, 96, 13, 48}, {15, 112, 12, 0}, {15, 113, 12, 16}, {15, 120, 12, 32},
};

// clang-format on

const EffectType* findType(const unsigned char* block)
{
    const auto* type = std::ranges::find_if(effectTypes, [block](const EffectType& type) {
        return type.previousMsb == block[0] && type.previousLsb == block[1];
    });
    return type == std::end(effectTypes) ? nullptr : type;
}

struct Effect {
    unsigned char msb;
    unsigned char lsb;
    Parameters parameters;
};

// A type that is not in the list is taken over unchanged.
Effect effectOf(const unsigned char* block, const CMA::EffectParameterSpecTableInterface& specification)
{
    Effect effect{block[0], block[1], {}};
    for (unsigned int number = 1; number < effect.parameters.size(); ++number)
        effect.parameters[number] = pairAt(block, number * 2);
    const EffectType* type = findType(block);
    if (!type)
        return effect;

    const Parameters previous = effect.parameters;
    effect.msb = type->msb;
    effect.lsb = type->lsb;
    for (const Move& move : type->moves)
        effect.parameters[move.to] =
            move.from != preset ? move.convert(previous[move.from])
                                : specification.getPresetValue(kParameter1 + move.to - 1, type->msb, type->lsb, 0);
    return effect;
}

// Sets the parameters after the bank select, which loads the type's first preset.
template <class Node> Effect setEffect(Node& node, const unsigned char* block)
{
    const Effect effect = effectOf(block, node.specification);
    node.param16.setValue(effect.msb, kTypeMsb, false);
    node.param16.setValue(effect.lsb, kTypeLsb, true);
    node.param16.setValue(0, kTemplateNumber, false);
    for (unsigned int number = 1; number < effect.parameters.size(); ++number)
        node.param16.setValue(effect.parameters[number], kParameter1 + number - 1, false);
    return effect;
}

constexpr unsigned int BehindParameters = 0x22;

} // namespace

unsigned int effectParameter(const unsigned char* block, unsigned int previous)
{
    const EffectType* type = findType(block);
    if (!type)
        return previous;
    if (type->msb == 0 && type->lsb == 0)
        return 0;
    const auto move = std::ranges::find(type->moves, previous, &Move::from);
    if (move != type->moves.end())
        return move->to;
    const bool isReplaced = std::ranges::find(type->moves, previous, &Move::to) != type->moves.end();
    return isReplaced ? 0 : previous;
}

void convertReverb(CMA::ReverbNode& reverb, const unsigned char* block)
{
    setEffect(reverb, block);
    for (const unsigned int parameter : {CMA::ReverbParam8::kReturn, CMA::ReverbParam8::kPan})
        reverb.param8.setValue(block[BehindParameters + parameter], parameter, false);
}

void convertChorus(CMA::ChorusNode& chorus, const unsigned char* block)
{
    using namespace CMA::ChorusParam8;
    setEffect(chorus, block);
    for (const unsigned int parameter : {kReturn, kPan, kSendToReverb})
        chorus.param8.setValue(block[BehindParameters + parameter], parameter, false);
}

void convertInsertionEffect(CMA::BlockNode& effect, const unsigned char* block)
{
    setEffect(effect, block);
}

void convertMasterEffect(CMA::MasterEffectNode& effect, const unsigned char* block)
{
    const Effect converted = setEffect(effect, block);
    // If a master effect doesn't have the type, it gets its first one instead, and is switched off.
    const bool exists =
        effect.param16.getValue(kTypeMsb) == converted.msb && effect.param16.getValue(kTypeLsb) == converted.lsb;
    effect.param8.setValue(exists ? block[BehindParameters] : 0, 0, false);
}

void convertMasterEq(CMA::MasterEqNode& eq, const unsigned char* block)
{
    eq.param8.changeCorrectType(false);
    setFields(eq.param8, masterEqFields, block);
    eq.param8.changeCorrectType(true);
}

} // namespace ContSrv
