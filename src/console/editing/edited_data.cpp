/*
 * Decides which edit mark a changed value belongs to, and whether a value is part of one part's
 * sound. The table gives each group of addresses one answer for multi mode and one for voice mode,
 * and the first editedData() corrects that answer for single addresses. The second overload asks
 * NamedValues for the mode and for the redirection, then hands over to the first. isSoundOfPart()
 * combines its answer with partOfVoice().
 */
#include "console/editing/edited_data.h"

#include "console/assistants/zeb_assistant.h"
#include "console/name_map/controller_values.h"

namespace {

using enum EditedData;

struct GroupData {
    GroupName name;
    // Read in voice mode too: Multi here tells that the address is the multi's own, which the last
    // step of editedData() relies on.
    EditedData inMultiMode;
    EditedData inVoiceMode;
};

// The device's own settings are not listed: only a few of them count as edited, and editedData() names these.
constexpr GroupData groups[] = {
    {"kVoiceCommon", Voice, Voice},
    {"kVoiceCommonParam8", Voice, Voice},
    {"kVoiceInsertionParam8", Voice, Voice},
    {"kVoiceInsertionBlockParam16", Voice, Voice},
    {"kVoiceElementParam8", Voice, Voice},
    {"kVoiceElementParam16", Voice, Voice},
    {"kVoiceAuditionParam8", Voice, Voice},
    {"kVoiceAuditionParam16", Voice, Voice},

    {"kEfBypassSwitchParam8", Document, Document},
    {"kAssignableSwitchParam8", Document, Document},
    {"kPartSoloParam8", Document, Document},
    {"kPartMuteParam8", Document, Document},
    {"kSystemMicroTuning", Global, Global},
    {"kSystemMicroTuningParam8", Global, Global},

    {"kMultiCommonName", Multi, Document},
    {"kMultiCommonParam8", Multi, Document},
    {"kMultiReverbParam8", Multi, Voice},
    {"kMultiReverbParam16", Multi, Voice},
    {"kMultiChorusParam8", Multi, Voice},
    {"kMultiChorusParam16", Multi, Voice},
    {"kMultiMasterEqParam8", Multi, Global},
    {"kMultiMasterEffectParam8", Multi, Global},
    {"kMultiMasterEffectParam16", Multi, Global},
    {"kMultiPartVoice", Multi, Document},
    {"kMultiPartEqParam8", Multi, Voice},
    {"kMultiPartParam8", Multi, Document},
    {"kMultiAudioInputPartParam8", Multi, Global},

    {"kArpeggioCommonParam8", Multi, Voice},
    {"kArpeggioCommonParam16", Multi, Voice},
    {"kArpeggioPartParam8", Multi, Voice},
    {"kArpeggioPartParam16", Multi, Voice},
    {"kArpeggioCommonFlagParam8", Multi, Document},
    {"kArpeggioPartFlagParam8", Multi, Voice},
};

} // namespace

EditedData editedData(ValueAddress changed, bool voiceMode, bool redirected)
{
    // Groups are matched by element alone, and the first match wins, so an element should stand in
    // one group only.
    const auto group =
        std::ranges::find_if(groups, [&](const GroupData& each) { return each.name.group.contains(changed.element); });
    if (group == std::end(groups)) {
        // Without a group, the value counts only if it is one of these addresses or a controller
        // assignment.
        const bool counts = changed == "kSystemParam8/kMasterVolume" || changed == "kSystemParam8/kLayer1to4PartsSwitch"
                            || isOneOf(changed, controllerAssignments);
        return counts ? Global : Nowhere;
    }
    // The table would answer Document for this group in both modes, so this test has to come
    // before its answer is used.
    if (changed == "kPartSoloParam8/kCurrentSelectPart")
        return Nowhere; // selecting a part changes no sound
    if (!voiceMode)
        return group->inMultiMode;
    // These two values leave the Voice answer of their group and go with the settings in voice
    // mode.
    const bool isMidiOutput =
        changed == "kArpeggioPartParam8/kMidiOutSwitch" || changed == "kArpeggioPartParam8/kMidiOutChannel";
    // For example, kMultiMasterEqParam8 gives Global here. It stays Global if redirected, and
    // turns into Document if not. kSystemMicroTuning stays Global either way, because its answer
    // for multi mode is not Multi.
    const EditedData data = isMidiOutput ? Global : group->inVoiceMode;
    // In voice mode, the multi's own value is not heard.
    return data == Global && group->inMultiMode == Multi && !redirected ? Document : data;
}

EditedData editedData(NamedValues& memory, ValueAddress address, short channel)
{
    // The qualified call below skips the override in NamedValues and yields the plain leaf of the
    // address. If the two leaves differ, the address stands for another value at present.
    const TMemLeaf own = memory.leafFromAddress(address.element, address.parameter, channel);
    const bool redirected =
        own != memory.ModelServiceMemory::leafFromAddress(address.element, address.parameter, channel);
    return editedData(address, memory.isVoiceMode(), redirected);
}

int partOfVoice(NamedValues& memory, const TMemLeaf& value, EditedData data)
{
    // Without an assistant no part can be found, which gives -1 as for a value outside the part
    // voices. Only data decides then: Voice turns -1 into 0, while Multi leaves it at -1. A part
    // that was found is returned whatever data says.
    const int part = memory.assistant() ? memory.assistant()->partOfVoiceModel(value.node) : -1;
    return part < 0 && data == EditedData::Voice ? 0 : part;
}

bool isSoundOfPart(NamedValues& memory, ValueAddress address, short channel, int part)
{
    const TMemLeaf value = memory.leafFromAddress(address.element, address.parameter, channel);
    const EditedData data = editedData(memory, address, channel);
    // Only where there is one channel for each part is the channel a part number. Channel 3 then
    // belongs to part 3; with another number of channels, the comparison would mean nothing.
    const bool isSettingOfParts =
        data == EditedData::Multi && memory.MAPI_getNumChannels(address.element, nullptr) == partSum;
    return partOfVoice(memory, value, data) == part || (isSettingOfParts && channel == part);
}

bool isOfArpeggio(short element)
{
    // This local list hides the table of the same name above. The two arpeggio flag groups of that
    // table are not in it.
    constexpr GroupName groups[] = {"kArpeggioCommonParam8", "kArpeggioCommonParam16", "kArpeggioPartParam8",
                                    "kArpeggioPartParam16"};
    return std::ranges::any_of(groups, [element](const GroupName& each) { return each.group.contains(element); });
}
