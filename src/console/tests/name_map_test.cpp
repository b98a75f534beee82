/*
 * Checks that parameter names, addresses and leaves of the device model lead to one another. The
 * fixture resolves a name to an address of element, channel and parameter; the tests pass that
 * address on to get a leaf, a range or a text, and compare with nodes taken straight from the
 * device model. Other tests go from leaves back to addresses, and between Multi values and those
 * they stand for. googletest builds a new fixture for each test, so each has its own Framework.
 */
#include <gtest/gtest.h>

#include "cma/assistant/assistant.h"
#include "console/name_map/registration.h"
#include "console/tests/framework.h"

namespace {

struct NameMap : testing::Test {
    // Takes the first entry that parsing gives. A name that can't be resolved leaves the entries
    // empty and gives a default address, which is what an expected {} stands for.
    IMemAPI::TSingleBaseAddress address(const QString& name)
    {
        IMemAPI::TCompleteAddress result;
        memory.MAPI_parse(result, &name);
        return result.entries.empty() ? IMemAPI::TSingleBaseAddress() : result.entries.front();
    }

    // Must stay first: members are built in the order of declaration, and the references below are
    // taken from it.
    Framework framework;
    EditorMemory& memory = framework.memory();
    CMA::Assistant& device = memory.assistant()->deviceModel();
};

} // namespace

TEST_F(NameMap, NamesLeadToTheDevicesValues)
{
    auto& multi = device.getMultiModel();
    auto& system = device.getSystemModel();
    auto& editor = device.getAdditionalModel();
    auto& voice = device.getVoiceModel(3);
    const struct {
        const char* name;
        // The digits before a group's name give the channel in hex, then the place in the group in
        // decimal: 0F is channel 15, and 0372 is channel 3 and elements[72], so its element is 136
        // + 72 = 208.
        IMemAPI::TSingleBaseAddress address; // element, channel, parameter
        // No fixed step leads from the parameter number to the index: in the voice's
        // common.param8, parameter 7 is at index 7, but 19 is at 22. An empty leaf means that the
        // address resolves but has no node.
        TMemLeaf leaf;
    } cases[] = {
        {"00kSystemParam8/kPowerOnMode", {1, 0, 10}, {&system.system.param8, 23}},
        {"00kSystemParam8/kDeviceNumber", {1, 0, 24}, {&system.system.param8, 43}},
        {"03kSystemVoicePartParam8/kChangeExecute", {4, 3, 1}, {&editor.voice.parts[3].param8, 4}},
        {"0002kSystemQuickSetup/kName", {7, 0, 1}, {&system.quickSetups[2].name, 0}},
        {"0007kSystemMicroTuningParam8/kKeyB", {33, 0, 12}, {&system.microTunings[7].param8, 11}},
        {"00kPartSoloParam8/kSoloSwitch", {15, 0, 2}, {&editor.multi.param8, 7}},
        {"00kMultiCommonParam8/kKnobFunctionSelect", {37, 0, 3}, {&multi.common.param8, 2}},
        {"00kMultiReverbParam16/kParameter16", {39, 0, 21}, {&multi.reverb.param16, 20}},
        {"0FkMultiPartParam8/kInsertionSwitch", {47, 15, 55}, {&multi.parts[15].param8, 54}},
        {"03kVoiceCommon/kType", {58, 3, 2}, {&voice.common.type, 0}},
        {"03kVoiceCommonParam8/kAegAttackTime", {59, 3, 7}, {&voice.common.param8, 7}},
        {"03kVoiceCommonParam8/kNumberOfElement", {59, 3, 19}, {&voice.common.param8, 22}},
        {"03kVoiceCommonParam8/kLfoRandomSpeedDepth", {59, 3, 89}, {&voice.common.param8, 92}},
        {"0301kVoiceInsertionBlockParam16/kTypeIndex", {62, 3, 3}, {&voice.insertion.blocks[1].param16, 2}},
        {"03kVoiceElementParam8/kWaveSelect", {63, 3, 2}, {&voice.elements[0].param8, 1}},
        {"0305kVoiceElementParam8/kWaveSelect", {68, 3, 2}, {&voice.elements[5].param8, 1}},
        {"0372kVoiceElementParam16/kWaveNumber", {208, 3, 1}, {&voice.elements[72].param16, 0}},
        {"0F01kVoiceInsertionBlockMeter/kLevelMeter", {214, 15, 1}, {}},
        {"00kEditorState/kMode", {216, 0, 1}, {}},
    };
    for (const auto& [name, expected, leaf] : cases) {
        EXPECT_EQ(address(name), expected) << name;
        // Takes the parameter before the channel, the other way round from the address.
        EXPECT_EQ(memory.leafFromAddress(expected.element, expected.parameter, expected.channel), leaf) << name;
    }
}

TEST_F(NameMap, EveryNameInTheTableHasAValue)
{
    for (const ParameterGroup& group : parameterGroups) {
        for (const NamedLeaf& parameter : parametersOf(group)) {
            // With two digits only, the name means channel 0 and the first element of its group,
            // which is the one in the table.
            const std::string name = "00" + std::string(group.name) + "/" + std::string(parameter.name);
            EXPECT_EQ(address(name.c_str()), (IMemAPI::TSingleBaseAddress{group.element, 0, parameter.parameter}))
                << name;
        }
    }
}

// Whatever is registered can be read, and its leaf leads back to it.
TEST_F(NameMap, EveryLeafExistsAndIsNamedOnce)
{
    int leaves = 0;
    for (short element = 0; element < memory.MAPI_getNumElements(nullptr); ++element) {
        for (short channel = 0; channel < memory.MAPI_getNumChannels(element, nullptr); ++channel) {
            for (short parameter = 0; parameter < memory.MAPI_getNumParams(element, nullptr); ++parameter) {
                const TMemLeaf leaf = memory.leafFromAddress(element, parameter, channel);
                // Some addresses, such as that of kEditorState/kMode, have no leaf.
                if (!leaf.node)
                    continue;
                ++leaves;
                IMemAPI::TSingleBaseAddress back;
                // If two addresses shared a leaf, at least one of them would fail here, since the
                // leaf leads back to a single address.
                if (leaf.index >= static_cast<int>(leaf.node->getElementSum()) || !memory.addressFromLeaf(leaf, back)
                    || back != IMemAPI::TSingleBaseAddress{element, channel, parameter})
                    ADD_FAILURE() << element << '/' << parameter << '/' << channel;
            }
        }
    }
    // Without a lower bound the test would also pass if nothing were registered.
    EXPECT_GT(leaves, 160'000);
}

TEST_F(NameMap, ValueListsWithGapsCountAsPlaces)
{
    // As the interface counts it, and as the device knows it.
    const auto lastValue = [&](const char* name) {
        const auto [element, channel, parameter] = address(name);
        const int last = memory.MAPI_getIndParamMax(element, parameter, channel, nullptr);
        const TMemLeaf leaf = memory.leafFromAddress(element, parameter, channel);
        return std::pair(last, memory.assistant()->getValueFromIndex(leaf, last));
    };
    EXPECT_EQ(lastValue("00kSystemParam8/kBasicReceiveChannel"), std::pair(17, 127U));
    EXPECT_EQ(lastValue("04kMultiPartParam8/kReceiveChannel"), std::pair(16, 127U));
    EXPECT_EQ(lastValue("04kMultiPartParam8/kOutputSelect"), std::pair(25, 127U));
    EXPECT_EQ(lastValue("00kMultiAudioInputPartParam8/kOutputSelect"), std::pair(25, 112U));
    EXPECT_EQ(lastValue("04kVoiceCommonParam8/kControllerSet6Destination"), std::pair(69, 101U));
    EXPECT_EQ(lastValue("04kVoiceCommonParam8/kLfoBox3Destination"), std::pair(37, 69U));
    EXPECT_EQ(lastValue("0407kVoiceElementParam8/kFilterType"), std::pair(18, 21U));
}

TEST_F(NameMap, TheEditorsOwnValuesHaveRangesAndTexts)
{
    const auto text = [&](const char* name, int value) {
        const auto [element, channel, parameter] = address(name);
        QString result;
        memory.MAPI_getDisplayStringForValue(channel, 0, &result, nullptr, value, 0, element, parameter);
        return result;
    };
    EXPECT_EQ(text("00kEditorState/kSelectElement", 0), "C  0");
    // Twelve notes to an octave, starting at C 0, so 15 = 12 + 3 is D# 1.
    EXPECT_EQ(text("00kEditorState/kSelectElement", 15), "D# 1");
    // One past the last element, 72; a value out of range gets an empty text.
    EXPECT_EQ(text("00kEditorState/kSelectElement", 73), "");
    EXPECT_EQ(text("00kEditorState/kMicroTuningNumber", 7), "8");
    EXPECT_EQ(text("00kEditorState/kMicroTuningNumber", 8), "");
    EXPECT_EQ(memory.value("kEditorState/kMode"), MultiMode);
    const auto [element, channel, parameter] = address("0F01kVoiceInsertionBlockMeter/kLevelMeter");
    EXPECT_EQ(memory.MAPI_getIndParamMax(element, parameter, channel, nullptr), 65535);
}

TEST_F(NameMap, MultiValuesStandForThoseOfTheVoice)
{
    auto& multi = device.getMultiModel();
    auto& system = device.getSystemModel();
    auto& voice = device.getVoiceModel(0).common.param8;
    auto& arpeggio = device.getArpeggioModel();
    // On the left the value of the Multi or arpeggio model, on the right the one it stands for, in
    // the voice or the system model.
    const std::pair<TMemLeaf, TMemLeaf> pairs[] = {
        {{&multi.common.param8, 27}, {&voice, 18}},
        {{&multi.parts[0].param8, 2}, {&voice, 25}},
        {{&multi.parts[0].param8, 11}, {&voice, 23}},
        {{&multi.parts[0].param8, 48}, {&voice, 12}},
        {{&multi.parts[0].param8, 53}, {&voice, 16}},
        {{&multi.masterEq.param8, 17}, {&system.master.eq.param8, 17}},
        {{&multi.audioInputParts[1].param8, 6}, {&system.audioInputParts[1].param8, 6}},
        {{&arpeggio.parts[0].param8, 2}, {&system.system.param8, 32}},
    };
    const LinkedValues& links = memory.linkedValues();
    for (const auto& [multiLeaf, voiceLeaf] : pairs) {
        EXPECT_EQ(links.ownOf(multiLeaf), voiceLeaf);
        EXPECT_EQ(links.shownFor(voiceLeaf), multiLeaf);
    }
    // Effect types stay effect types.
    EXPECT_EQ(links.effectTypeIn(&system.master.effect.param16), 2);
    // Element 62 and parameter 3 are where 0301kVoiceInsertionBlockParam16/kTypeIndex leads in the
    // first test; the channel comes last.
    EXPECT_TRUE(links.isEffectType(62, 3, 15));
}

TEST_F(NameMap, NumberedGroupsAndNamesHavePlainForms)
{
    auto& block = device.getMultiModel().parts[0].param8;
    // Registers four names. The group's number is added to element 300 and the name's number to
    // parameter 1, so 0001group/01name is {301, 0, 2}.
    for (const short group : {0, 1})
        for (const short name : {0, 1})
            addAssistantMapEx(memory, "group", "name", 300, 1, group, name, 0, &block, 0);
    // A number left out counts as 0, for the group as for the name, while one that was not
    // registered, such as 02, finds nothing.
    const std::pair<const char*, IMemAPI::TSingleBaseAddress> cases[] = {
        {"0000group/00name", {300, 0, 1}}, {"0001group/01name", {301, 0, 2}}, {"00group/name", {300, 0, 1}},
        {"00group/01name", {300, 0, 2}},   {"0001group/name", {301, 0, 1}},   {"0001group/02name", {}},
    };
    for (const auto& [name, expected] : cases)
        EXPECT_EQ(address(name), expected) << name;
}
