#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "cma/tables/parameter_indexes.h"
#include "model_service/named_leaf.h"

// Every parameter that has a name, with its address: "kMultiPartParam8/kVolume" is number 12 of element 47. The
// compiler looks up here what names in code mean; see value_address.h.

// A group is an element of the memory interface, or several side by side. Its parameters count from 1.
struct ParameterGroup {
    std::string_view name;
    short element;                 // the first one
    std::string_view parameters;   // their names in the device model
    short sum = 1;                 // number of elements
    std::string_view without = {}; // the one parameter of the device model that has no address here
    std::string_view only = {};    // if set, only these parameters have an address, in this order

    constexpr bool contains(short number) const { return element <= number && number < element + sum; }
};

inline constexpr ParameterGroup parameterGroups[] = {
    {.name = "kSystemParam8", .element = 1, .parameters = CMA::SystemParam8::names, .without = "kReceiveBulk"},
    {"kSystemParam16", 2, "kMasterTune"},
    {"kSystemSeqParam8", 3, CMA::SequencerParam8::names},
    {.name = "kSystemVoicePartParam8",
     .element = 4,
     .parameters = CMA::AdditionalVoicePartParam8::names,
     .only = "kChangeExecute, kChangeTrigger"},
    {"kSystemQuickSetup", 5, "kName", 3},
    {"kSystemQuickSetupParam8", 8, CMA::QuickSetupParam8::names, 3},
    {"kAuditionParam8", 11, "kSwitch"},
    {.name = "kEfBypassSwitchParam8",
     .element = 13,
     .parameters = CMA::AdditionalEfBypassParam8::names,
     .without = "kMaster"},
    {"kAssignableSwitchParam8", 14, CMA::AdditionalAsgnSwParam8::names},
    {.name = "kPartSoloParam8",
     .element = 15,
     .parameters = CMA::AdditionalMultiParam8::names,
     .only = "kCurrentSelectPart, kSoloSwitch"},
    {"kPartMuteParam8", 16, CMA::AdditionalMuteParam8::names},
    {"kSystemMicroTuning", 18, "kName", 8},
    {"kSystemMicroTuningParam8", 26,
     "kKeyC, kKeyCs, kKeyD, kKeyDs, kKeyE, kKeyF, kKeyFs, kKeyG, kKeyGs, kKeyA, kKeyAs, kKeyB", 8},

    {"kMultiCommonName", 36, "kName"},
    {.name = "kMultiCommonParam8",
     .element = 37,
     .parameters = CMA::MultiCommonParam8::names,
     .only = "kKnobFunctionSelect = 3, kAssignableKnob1Value = 27, kAssignableKnob2Value"},
    {"kMultiReverbParam8", 38, CMA::ReverbParam8::names},
    {"kMultiReverbParam16", 39, CMA::EffectParam16::names},
    {"kMultiChorusParam8", 40, CMA::ChorusParam8::names},
    {"kMultiChorusParam16", 41, CMA::EffectParam16::names},
    {"kMultiMasterEqParam8", 42, CMA::MasterEqParam8::names},
    {"kMultiMasterEffectParam8", 43, "kOnOff"},
    {"kMultiMasterEffectParam16", 44, CMA::EffectParam16::names},
    {"kMultiPartVoice", 45, CMA::PartVoice::names},
    {"kMultiPartEqParam8", 46, CMA::PartEqParam8::names},
    {"kMultiPartParam8", 47, CMA::PartParam8::names},
    {"kMultiAudioInputPartParam8", 48, CMA::AudioInputPartParam8::names},

    {"kArpeggioCommonParam8", 51, CMA::ArpeggioCommonParam8::names},
    {"kArpeggioCommonParam16", 52, "kTempo"},
    {"kArpeggioPartParam8", 53, CMA::ArpeggioPartParam8::names},
    {"kArpeggioPartParam16", 54, "kAssignTypeSf1, kAssignTypeSf2, kAssignTypeSf3, kAssignTypeSf4, kAssignTypeSf5"},
    {"kArpeggioCommonFlagParam8", 55, CMA::ArpeggioCommonFlagParam8::names},
    {"kArpeggioPartFlagParam8", 56, CMA::ArpeggioPartFlagParam8::names},

    // A drum voice has an element for each of its keys.
    {"kVoiceCommon", 58, "kName, kType"},
    {.name = "kVoiceCommonParam8", .element = 59, .parameters = CMA::VoiceCommonParam8::names, .without = "kNoteShift"},
    {"kVoiceInsertionParam8", 60, "kConnectType"},
    {"kVoiceInsertionBlockParam16", 61, CMA::EffectParam16::names, 2},
    {"kVoiceElementParam8", 63, CMA::VoiceElementParam8::names, 73},
    {"kVoiceElementParam16", 136, "kWaveNumber", 73},
    {"kVoiceAuditionParam8", 209, CMA::VoiceAuditionParam8::names},
    {"kVoiceAuditionParam16", 210, "kPhraseNumber"},

    // What the interface holds itself.
    {"kMultiMasterEffectMeter", 212, "kLevelMeter"},
    {"kVoiceInsertionBlockMeter", 213, "kLevelMeter", 2},
    {"kEditFlag", 215, "kAll, kGlobal, kMulti, kVoice"},
    {"kEditorState", 216,
     "kMode, kModeOnHardwareSide, kOnline, kTempoInternalExternal, kSelectTab, kSelectPartBar, "
     "kSelectAudioInputPartBar, kSelectPart, kSelectAudioInputPart, kSelectElement, kInitialized, kSelectQuickSetup, "
     "kSelectAudioSetup, kMicroTuningNumber, kVoiceChange"},
};

// The parameters of a group. The list allocates no memory, so the compiler makes it once for all names.
class ParameterList {
public:
    constexpr void add(const NamedLeaf& parameter) { m_items[m_sum++] = parameter; }
    constexpr short sum() const { return m_sum; }
    constexpr const NamedLeaf* begin() const { return m_items.data(); }
    constexpr const NamedLeaf* end() const { return m_items.data() + m_sum; }

private:
    std::array<NamedLeaf, 136> m_items{}; // the largest group has as many
    short m_sum = 0;
};

// Lists the names with their numbers, which count on from the first number. After "name = 3" they count on from 3.
constexpr ParameterList numbered(std::string_view names, short number)
{
    ParameterList result;
    while (!names.empty()) {
        const std::string_view entry = names.substr(0, names.find(','));
        const std::string_view name = entry.substr(0, entry.find(" = "));
        if (name != entry) {
            number = 0;
            for (const char digit : entry.substr(name.size() + 3))
                number = static_cast<short>(10 * number + digit - '0');
        }
        result.add({name, number, number});
        ++number;
        names.remove_prefix(std::min(entry.size() + 2, names.size()));
    }
    return result;
}

constexpr short leafNamed(std::string_view name, const ParameterList& leaves)
{
    const auto found = std::ranges::find(leaves, name, &NamedLeaf::name);
    return found != leaves.end() ? found->leaf : throw "the device model has no parameter of this name";
}

constexpr ParameterList parametersOf(const ParameterGroup& group)
{
    const ParameterList leaves = numbered(group.parameters, 0);
    ParameterList result;
    for (const auto& [name, number, leaf] : numbered(group.only, 1))
        result.add({name, number, leafNamed(name, leaves)});
    if (result.sum() > 0)
        return result;
    const short without = group.without.empty() ? short{-1} : leafNamed(group.without, leaves);
    for (const auto& [name, number, leaf] : leaves)
        if (leaf != without)
            result.add({name, static_cast<short>(result.sum() + 1), leaf});
    return result;
}
