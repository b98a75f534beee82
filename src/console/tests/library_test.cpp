#include <gtest/gtest.h>

#include <QTemporaryFile>

#include "console/tests/simulated_device.h"
#include "memapi/notifiers.h"

TEST(Library, BanksHaveNumbersAndNames)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const struct {
        int msb;
        int lsb;
        int index; // -1 for none
    } banks[] = {{63, 0, 0},   {63, 10, 10}, {0, 0, 11}, {127, 0, 12}, {63, 32, 13}, {63, 40, 14},
                 {63, 60, 15}, {63, 11, -1}, {0, 1, -1}, {127, 1, -1}, {-1, 0, -1}};
    for (const auto& bank : banks) {
        int index = -1;
        EXPECT_EQ(memory.bankIndexFromBankSelect(bank.msb, bank.lsb, &index), bank.index < 0 ? E_FAIL : S_OK);
        EXPECT_EQ(index, bank.index);
    }
    const struct {
        HRESULT result;
        HRESULT expected;
        QString name;
    } names[] = {
        {memory.bankName(14, nullptr), E_FAIL, {}},
        {memory.voiceSubCategoryName(17, 0, nullptr), E_FAIL, {}},
        {memory.waveName(2, 0, nullptr), E_FAIL, {}},
        {memory.phraseName(286, nullptr), E_FAIL, {}},
    };
    for (const auto& name : names)
        EXPECT_EQ(name.result, name.expected);

    QString name;
    memory.phraseName(285, &name);
    EXPECT_EQ(name, "23:sus4");
    memory.voiceSubCategoryName(4, 4, &name);
    EXPECT_EQ(name, "No Assign");
    EXPECT_EQ(memory.voiceSubCategoryName(17, 0, &name), E_FAIL);
    EXPECT_EQ(name, "No Assign");
    memory.arpeggioName(8192, &name);
    EXPECT_EQ(name, "---");
}

TEST(Library, ListsWhatTheCatalogsHold)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    ZebIMemAPI::TBankedNames voices;
    memory.voiceList(&voices);
    EXPECT_EQ(voices.size(), 16);
    EXPECT_EQ(voices[12].size(), 1);
    EXPECT_EQ(voices[0].size(), 128);
    ZebIMemAPI::TNames arpeggios;
    memory.arpeggioList(&arpeggios);
    EXPECT_EQ(arpeggios.firstKey(), 1u);
    ZebIMemAPI::TBankedNames multis;
    memory.multiList(&multis);
    EXPECT_TRUE(multis[0].contains(0));

    setEditorMode(memory.core(), VoiceMode);
    memory.voiceList(&voices);
    EXPECT_FALSE(voices.contains(15)) << "only parts of a multi have mixing voices";
}

TEST(Library, FavouritesAreKeptUntilTheyAreCleared)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    bool first = false;
    bool second = false;
    for (const auto& [a, b] : {std::pair(true, false), std::pair(false, true), std::pair(true, true)}) {
        ASSERT_EQ(memory.setVoiceFavorite(3, 12, a, b), S_OK);
        memory.voiceInformation(3, 12, &first, &second);
        EXPECT_EQ(std::pair(first, second), std::pair(a, b));
    }
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);

    const ByteImage favorites = memory.core().banks.readFavorites();
    EXPECT_FALSE(favorites.empty());
    memory.clearAllFavorites();
    memory.voiceInformation(3, 12, &first, &second);
    EXPECT_FALSE(first || second);
    memory.core().banks.writeFavorites(favorites);
    memory.voiceInformation(3, 12, &first, &second);
    EXPECT_TRUE(first && second);
}

TEST(Library, AStoredVoiceIsPlayedAndARefusedOneReplacesNothing)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
    memory.setValue(cutoff, 44, 2);
    ASSERT_EQ(memory.storePartVoice(2, 9, 5), S_OK);
    EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectLsb", 2), 9);
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber", 2), 5);
    EXPECT_EQ(memory.value(cutoff, 2), 44);

    memory.setValue(cutoff, 45, 2);
    EXPECT_EQ(memory.storePartVoice(2, 9, 200), E_FAIL) << "there is no such place";
    EXPECT_EQ(memory.value(cutoff, 2), 45);

    EXPECT_EQ(memory.changePartProgram(2, 63, 0, 0, true, false), S_OK);
    EXPECT_EQ(memory.changePartProgram(2, 63, 9, 5, true, false), S_OK);
    EXPECT_EQ(memory.value(cutoff, 2), 44);

    QByteArray voice;
    ASSERT_EQ(memory.readContentData(&voice, 9, 5), S_OK);
    EXPECT_FALSE(voice.isEmpty());
    EXPECT_EQ(memory.writeContentData("Copy", voice, 10, 0), S_OK);
    memory.changePartProgram(3, 63, 10, 0, true, false);
    EXPECT_EQ(memory.value(cutoff, 3), 44);
}

TEST(Library, ABankTakesOnlyVoicesOfItsKind)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    QByteArray normal, drums, found;
    ASSERT_EQ(memory.storePartVoice(0, 8, 0), S_OK);
    ASSERT_EQ(memory.readContentData(&normal, 8, 0), S_OK);
    memory.changePartProgram(1, 63, 32, 0, true, false);
    ASSERT_EQ(memory.storePartVoice(1, 14, 0), S_OK);
    ASSERT_EQ(memory.readContentData(&drums, 14, 0), S_OK);

    const struct {
        const char* what;
        QByteArray data;
        int bank;
        HRESULT result;
    } cases[] = {
        {"a drum voice among normal ones", drums, 8, E_FAIL},
        {"a normal voice among drum voices", normal, 14, E_FAIL},
        {"any bytes", "no voice at all", 8, E_FAIL},
        {"half a voice", normal.first(normal.size() / 2), 8, E_FAIL},
        {"a normal voice in its bank", normal, 8, S_OK},
        {"a drum voice in its bank", drums, 14, S_OK},
        {"a drum voice among those of the mixing", drums, 15, S_OK},
    };
    for (const auto& [what, data, bank, result] : cases) {
        SCOPED_TRACE(what);
        EXPECT_EQ(memory.writeContentData("Other", data, bank, 0), result);
        if (bank != 15) {
            ASSERT_EQ(memory.readContentData(&found, bank, 0), S_OK);
            EXPECT_EQ(found, bank == 8 ? normal : drums);
        }
    }
}

TEST(Library, WhatDoesNotExistIsNeitherStoredNorSent)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    QByteArray voice, found;
    ASSERT_EQ(memory.storePartVoice(0, 8, 0), S_OK);
    ASSERT_EQ(memory.readContentData(&voice, 8, 0), S_OK);
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    const auto changesSent = [&] {
        const auto isRequest = [](const MessageBytes& message) { return message[2] == 0x20 || message[2] == 0x30; };
        const std::vector<MessageBytes> sent = framework.sent();
        return std::ssize(sent) - std::ranges::count_if(sent, isRequest); // which go out when the device has answered
    };
    framework.forgetSent();

    for (const auto& [bank, program] : {std::pair(-1, 0), {16, 0}, {8, -1}, {8, 300}, {12, 1}, {14, 32}, {15, 16}}) {
        SCOPED_TRACE(testing::Message() << bank << "/" << program);
        EXPECT_EQ(memory.readContentData(&found, bank, program), E_FAIL);
        EXPECT_EQ(memory.writeContentData("Copy", voice, bank, program), E_FAIL);
        EXPECT_EQ(memory.setVoiceFavorite(bank, program, true, true), E_FAIL);
        EXPECT_EQ(memory.storePartVoice(0, bank, program), E_FAIL);
        EXPECT_EQ(memory.storeVoice(bank, program), E_FAIL);
        EXPECT_EQ(memory.startBulkRequest(bank, program), E_FAIL);
    }
    for (const int part : {-1, 16}) {
        EXPECT_EQ(memory.storePartVoice(part, 8, 0), E_FAIL);
        EXPECT_EQ(memory.getPartVoiceParams(&found, part), E_FAIL);
        EXPECT_EQ(memory.changePartProgram(part, 63, 0, 0, false, false), E_FAIL);
    }
    for (const int noByte : {-1, 128}) {
        EXPECT_EQ(memory.changePartProgram(0, noByte, 0, 0, false, false), E_FAIL);
        EXPECT_EQ(memory.changePartProgram(0, 63, noByte, 0, false, false), E_FAIL);
        EXPECT_EQ(memory.changePartProgram(0, 63, 0, noByte, false, false), E_FAIL);
        EXPECT_EQ(memory.sendQuickSetup(noByte), E_FAIL);
        EXPECT_EQ(memory.sendAudioSetup(noByte), E_FAIL);
        EXPECT_EQ(memory.loadPresetMulti(1, noByte), E_FAIL);
    }
    EXPECT_EQ(changesSent(), 0);
    ASSERT_EQ(memory.readContentData(&found, 8, 300 & 0xFF), S_OK);
    EXPECT_TRUE(found != voice);

    // The device may know more banks and setups than the editor, and presets can be chosen, though not replaced.
    EXPECT_EQ(memory.changePartProgram(0, 5, 5, 5, false, false), S_OK);
    EXPECT_EQ(memory.sendQuickSetup(127), S_OK);
    EXPECT_EQ(changesSent(), 4);
    EXPECT_EQ(memory.storePartVoice(3, 12, 0), S_OK);
    EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectMsb", 3), 127);
}

TEST(Library, InitialisingPartOfAVoiceLeavesItMarkedAsEdited)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    constexpr ValueAddress name{"kVoiceCommon/kName"};
    constexpr ValueAddress pan{"kVoiceElementParam8/kPan"};
    constexpr int part = 4;
    std::array<char, 73> all, one{};
    all.fill(1);
    one[2] = 1;
    const struct {
        bool drum;
        std::array<int, 3> choice; // all, with the waveforms, with the common settings
        const std::array<char, 73>& flags;
        int marked;
    } cases[] = {{false, {0, 1, 0}, one, 1}, {true, {0, 1, 0}, one, 1},  {false, {0, 1, 0}, all, 1},
                 {false, {0, 1, 1}, all, 0}, {true, {0, 1, 1}, all, 0},  {false, {1, 1, 1}, one, 0},
                 {true, {1, 1, 1}, one, 0},  {false, {0, 0, 1}, all, 1}, {true, {0, 1, 1}, one, 1}};
    for (const auto& [drum, choice, flags, marked] : cases) {
        SCOPED_TRACE(testing::Message() << (drum ? "drum " : "normal ") << choice[0] << choice[1] << choice[2]);
        const auto [whole, wave, common] = choice;
        memory.changePartProgram(part, 63, drum ? 32 : 0, 0, true, false);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 0);
        memory.MAPI_setStringParam(name.element, name.parameter, part, "Mine");
        memory.setValue(pan.ofElement(2), 3, part);
        ASSERT_EQ(drum ? memory.initializePartDrumVoice(part, whole, wave, common, flags.data())
                       : memory.initializePartNormalVoice(part, whole, wave, common, flags.data()),
                  S_OK);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), marked);

        // From here on it is compared with what the initialisation has left.
        QByteArray initialised, compared;
        memory.getPartVoiceData(&initialised, part);
        memory.setValue(pan.ofElement(2), 5, part);
        ASSERT_EQ(memory.setPartCompare(part, true), S_OK);
        memory.getPartVoiceData(&compared, part);
        EXPECT_TRUE(compared == initialised);
        memory.setPartCompare(part, false);
        EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
    }
}

TEST(Library, InitialisingAVoiceIsHeardByAllWhoShowIt)
{
    constexpr GroupName groups[] = {"kMultiPartEqParam8",   "kArpeggioCommonParam8", "kArpeggioPartParam8",
                                    "kArpeggioPartParam16", "kVoiceAuditionParam8",  "kVoiceAuditionParam16"};
    constexpr int voiceMode = 0;
    constexpr int multiMode = 5;
    constexpr char elements[8] = {};
    for (const int mode : {voiceMode, multiMode}) {
        Framework framework;
        EditorMemory& memory = framework.memory();
        memory.setValue("kEditorState/kMode", mode);
        setEditorMode(memory.core(), mode);
        std::map<std::pair<short, short>, int> shown;
        QObject owner;
        for (const auto& [group] : groups) {
            for (const NamedLeaf& leaf : parametersOf(group)) {
                const ValueAddress address(group.element, leaf.parameter);
                memory.setValue(address, memory.MAPI_getIndParamMax(address.element, address.parameter, 0, nullptr));
                auto* watcher = new CSimpleNotifier(&owner);
                QObject::connect(watcher, &CSimpleNotifier::valueChanged, [&shown, address](int value) {
                    shown[{address.element, address.parameter}] = value;
                });
                watcher->setMemAPIaddress(address.element, address.parameter, 0);
                memory.MAPI_assignServer(watcher, 0);
            }
        }
        const auto outdated = [&] {
            return std::ranges::count_if(shown, [&](const auto& each) {
                const auto [element, parameter] = each.first;
                return each.second != memory.value(ValueAddress(element, parameter));
            });
        };
        ASSERT_TRUE(waitUntil([&] { return outdated() == 0; }));
        ASSERT_EQ(memory.initializePartNormalVoice(0, true, true, true, elements), S_OK);
        EXPECT_GT(outdated(), 1) << "in mode " << mode;
        EXPECT_TRUE(waitUntil([&] { return outdated() == 0; })) << outdated() << " in mode " << mode;
    }
}

TEST(Library, InitialisingTouchesWhatWasChosen)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
    constexpr char noInputs[2] = {};
    char parts[16] = {};
    parts[3] = 1;
    for (const int part : {2, 3}) {
        memory.setValue(volume, 1, part);
        memory.setValue("kEditFlag/kVoice", 1, part);
    }
    ASSERT_EQ(memory.initializeMixing(0, 0, 0, parts, noInputs, false, false, 0), S_OK);
    EXPECT_EQ(memory.value(volume, 2), 1);
    EXPECT_NE(memory.value(volume, 3), 1);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 2), 1);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 3), 0);

    // The common settings say which arpeggio plays, and that can choose a part's voice.
    constexpr ValueAddress pan{"kVoiceElementParam8/kPan"};
    constexpr char noParts[16] = {};
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, 2);
    memory.setValue("kArpeggioPartParam16/kAssignTypeSf1", 1001, 2);
    memory.setValue(pan, 3, 2);
    ASSERT_EQ(memory.initializeMixing(0, 0, 1, noParts, noInputs, false, false, 0), S_OK);
    EXPECT_EQ(memory.value(pan, 2), 3);

    EXPECT_EQ(memory.loadPresetMulti(3, 0), E_FAIL);
    EXPECT_EQ(memory.loadPresetMulti(0, 1), S_OK);
}
