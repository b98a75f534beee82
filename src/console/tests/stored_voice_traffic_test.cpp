#include <gtest/gtest.h>

#include <QCryptographicHash>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/voice_slot.h"
#include "console/tests/simulated_device.h"
#include "support/confirmed_messages.h"

// The user's voices go over the line as blocks, and each device has a layout of its own for files.

using namespace DeviceAddress;

namespace {

constexpr int userBank = 8;
constexpr int drumUserBank = 14;
constexpr int mixingBank = int(CMA::mixingVoiceBank);
constexpr VoiceSlot place{userBank, 3};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};

struct OwnVoices : testing::Test {
    OwnVoices()
    {
        memory.initializeNewSession();
        memory.applicationObject()->endNewSession();
    }

    static ZebEditorMidi::Address addressOf(std::span<const unsigned char> message)
    {
        const bool isDump = ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data());
        return isDump ? ZebEditorMidi::addressOfDump(message.data()) : ZebEditorMidi::Address();
    }
    StoredVoice storedAtUnit(const VoiceSlot& slot)
    {
        std::vector<MessageBytes> dumps;
        framework.atUnit([&](SimulatedUnit& unit) {
            dumps = unit.storedVoice(CMA::voiceBankSelTable[slot.bank].lsb, static_cast<unsigned char>(slot.program));
        });
        const auto data =
            std::span(dumps.front()).subspan(BDA::DumpHeaderSize, dumps.front().size() - BDA::DumpFrameSize);
        return BDA::getContentOfFileDump(data).value_or(StoredVoice());
    }
    ByteImage presetOf(int bank, int program) { return memory.core().banks.voice({bank, program}).data; }
    BDA::VoiceBlocks blocksOf(const ByteImage& voice)
    {
        return memory.assistant()->bulk().voiceBlockConverter().getBlocks(voice);
    }
    void write(const VoiceSlot& slot, const ByteImage& voice)
    {
        const QByteArray data(reinterpret_cast<const char*>(voice.data()), std::ssize(voice));
        const std::string name = memory.assistant()->bulk().voiceBlockConverter().getContent({}, voice)->name;
        ASSERT_EQ(memory.writeContentData(name.c_str(), data, slot.bank, slot.program), S_OK);
    }

    int seen = 0; // on the line, of what a test counts there
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ConfirmedMessages messages;
};

} // namespace

TEST_F(OwnVoices, ComeBackByteByByteIntoABlankPlace)
{
    int voices = 0;
    for (int bank = 0; bank < mixingBank; ++bank) {
        for (int program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            const ByteImage preset = presetOf(bank, program);
            if (memory.isUserBank(bank) || preset.empty())
                continue;
            const ByteImage stored = memory.assistant()->bulk().voiceBlockConverter().getContent({}, preset)->data;
            const VoiceSlot blank{memory.isDrumBank(bank) ? drumUserBank : userBank, 0};
            const auto back = memory.core().banks.voiceOfBlocks(blank, blocksOf(preset));
            ASSERT_TRUE(back);
            EXPECT_TRUE(back->data == stored) << bank << ":" << program << " " << back->name;
            EXPECT_EQ(plainName(*back), plainName(memory.core().banks.voice({bank, program})));
            ++voices;
        }
    }
    EXPECT_GT(voices, 800);
}

// One acknowledgement stands for all of its dumps, and the device plays initial values where one has got lost.
TEST_F(OwnVoices, AreWholeInTheDeviceOrThePeopleHearOfIt)
{
    const struct {
        const char* what;
        std::function<int(int time)> lostElement; // of the voice that is sent for that time
        int sent;
        bool isTaken;
    } rows[] = {
        {"nothing gets lost", [](int) { return -1; }, 1, true},
        {"one block gets lost", [](int time) { return time == 1 ? 0 : -1; }, 2, true},
        {"the device never takes one", [](int) { return 0; }, 2, true},
        {"another one each time", [](int time) { return time % 2; }, 2, false},
    };
    for (const auto& [what, lostElement, sent, isTaken] : rows) {
        ASSERT_TRUE(framework.goOnline()) << what;
        memory.setValue(cutoff, 44, 0);
        framework.atUnit([this, lostElement = lostElement](SimulatedUnit&) {
            seen = 0;
            framework.toUnit = [this, lostElement](auto message) {
                const auto address = addressOf(message);
                seen += address == kUserVoiceHeaders[0].plusLow(place.program);
                if (address.high != 0x41 || address.mid != lostElement(seen))
                    framework.unit.receive(message);
            };
        });
        const HRESULT stored = memory.storePartVoice(0, place.bank, place.program);
        EXPECT_EQ(stored == S_OK, isTaken) << what;
        EXPECT_EQ(seen, sent) << what;
        EXPECT_EQ(memory.isOnline(), isTaken) << what;
        EXPECT_EQ(storedAtUnit(place).data == memory.core().banks.voice(place).data, isTaken && lostElement(seen) < 0)
            << what;
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
    }
}

// The editor looks what the device has got, and finds that one.
TEST_F(OwnVoices, ReplaceNoneThatSomebodyStoresAtTheDeviceMeanwhile)
{
    framework.chooseAtUnit(1, {0x3F, 0x02, 0x07});
    ASSERT_TRUE(framework.goOnline());
    StoredVoice ofDevice;
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&](auto message) {
            const bool isLook = message.size() == 9 && message[2] == 0x20 && message[5] == kHeaderHigh;
            if (isLook && ++seen == 1) {
                unit.setValue(kStoreVoice, 0, MessageBytes{1, userBank, place.program});
                ofDevice = storedAtUnit(place);
            }
            unit.receive(message);
        };
    });
    EXPECT_NE(memory.storePartVoice(0, place.bank, place.program), S_OK);
    EXPECT_GT(seen, 0);
    EXPECT_TRUE(storedAtUnit(place).data == ofDevice.data);
}

// The device has not heard that it is asked for the voice afterwards, so nobody must wait for its answer.
TEST_F(OwnVoices, CanBeFetchedAtOnceAfterOneThatWasNotChecked)
{
    ASSERT_TRUE(framework.goOnline());
    memory.core().transfer.setAnswerTime(1000);
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&](auto message) {
            if (message.size() != 9 || message[2] != 0x20)
                unit.receive(message);
        };
    });
    bool isTold = false;
    QObject::connect(memory.applicationObject(), &ZebQObject::bulkError, [&] { isTold = true; });
    EXPECT_NE(memory.storePartVoice(0, place.bank, place.program), S_OK);
    ASSERT_TRUE(waitUntil([&] { return isTold; }));
    memory.core().transfer.setAnswerTime(10000);
    framework.atUnit([&](SimulatedUnit& unit) { framework.toUnit = [&](auto message) { unit.receive(message); }; });
    EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
}

// The answer that was on its way will never come.
TEST_F(OwnVoices, CanBeFetchedAtOnceAfterTheCableSlippedOutInTheLook)
{
    ASSERT_TRUE(framework.goOnline());
    QUuid(&ports)[2] = framework.devicePort.assigned;
    const auto slipOut = [&] {
        ports[0] = ports[1] = {};
        memory.applicationObject()->devicePortsLost();
    };
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&](auto message) {
            if (message.size() != 9 || message[2] != 0x20)
                unit.receive(message);
            else if (++seen == 1)
                QMetaObject::invokeMethod(memory.applicationObject(), slipOut, Qt::QueuedConnection);
        };
    });
    EXPECT_NE(memory.storePartVoice(0, place.bank, place.program), S_OK);
    EXPECT_EQ(seen, 1);
    ports[0] = ports[1] = QUuid::createUuid();
    framework.atUnit([&](SimulatedUnit& unit) { framework.toUnit = [&](auto message) { unit.receive(message); }; });
    ASSERT_TRUE(framework.goOnline());
    EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
}

// Some blocks get lost, and some devices send one less.
TEST_F(OwnVoices, AreAskedForOnceMoreWhenABlockIsMissing)
{
    ASSERT_TRUE(framework.goOnline());
    memory.setValue(cutoff, 44, 0);
    ASSERT_EQ(memory.storePartVoice(0, place.bank, place.program), S_OK);
    const ByteImage own = memory.core().banks.voice(place).data;
    write(place, presetOf(0, 1));
    enum Way { LostOnce, NeverSent, SentAgain };
    for (const Way way : {LostOnce, NeverSent, SentAgain, LostOnce}) { // another place tells that it is never sent
        framework.atUnit([&](SimulatedUnit&) {
            seen = 0;
            framework.toUnit = [this](auto message) {
                seen += message.size() == 9 && message[2] == 0x20 && message[6] == 0x0A && message[7] == place.program;
                framework.unit.receive(message);
            };
            framework.toEditor = [this, way](auto message) {
                const bool isLost = way == NeverSent || (way == LostOnce && seen == 1);
                if (!isLost || addressOf(message) != ZebEditorMidi::Address(0x40, 0x07, 0))
                    memory.MAPI_readMIDIFromPort(1, message.data(), static_cast<int>(message.size()), false, false);
            };
        });
        ASSERT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100) << way;
        EXPECT_EQ(seen, way == LostOnce ? 2 : 1) << way;
        EXPECT_EQ(memory.core().banks.voice(place).data, own) << way;
        write(place, presetOf(0, 1));
    }
}

// Where an arpeggio also plays, no device tells. One that has changed the voice has not changed that.
TEST_F(OwnVoices, KeepWhatNoBlockTells)
{
    memory.setValue("kArpeggioPartParam8/kMidiOutChannel", 5, 0);
    ASSERT_EQ(memory.storePartVoice(0, place.bank, place.program), S_OK);
    const ByteImage own = memory.core().banks.voice(place).data;
    BDA::VoiceBlocks blocks = blocksOf(own);
    EXPECT_TRUE(memory.core().banks.voiceOfBlocks(place, blocks)->data == own);
    EXPECT_FALSE(memory.core().banks.voiceOfBlocks({userBank, 4}, blocks)->data == own);

    blocks.back().data.back() ^= 1;
    const ByteImage newer = memory.core().banks.voiceOfBlocks(place, blocks)->data;
    EXPECT_FALSE(newer == own);
    blocks.back().data.back() ^= 1;
    write(place, newer);
    EXPECT_TRUE(memory.core().banks.voiceOfBlocks(place, blocks)->data == own);

    std::ranges::replace(blocks.front().data.begin(), blocks.front().data.begin() + 20, '\0', ' ');
    const StoredVoice filledUp = *memory.core().banks.voiceOfBlocks({userBank, 4}, blocks);
    write({userBank, 4}, filledUp.data);
    EXPECT_TRUE(*memory.core().banks.voiceOfBlocks({userBank, 4}, blocks) == filledUp) << "it comes again";

    std::fill_n(blocks.front().data.begin(), 20, ' ');
    EXPECT_TRUE(memory.core().banks.voiceOfBlocks({mixingBank, 5}, blocks)) << "without a name, where none is";
}

// Each device has its own idea of what a new voice plays with.
TEST_F(OwnVoices, AreNoneInABlankPlace)
{
    const VoiceSlot blank{userBank, 9};
    for (const auto& [address, isBlank] :
         {std::pair(ZebEditorMidi::Address(0x40, 0x01, 0), true), {{0x40, 0x30, 0}, true}, {{0x42, 0x02, 0}, false}}) {
        BDA::VoiceBlocks blocks = blocksOf(memory.core().banks.voice(blank).data);
        std::ranges::find(blocks, address, &BDA::VoiceBlock::address)->data[13] ^= 1;
        const auto voice = memory.core().banks.voiceOfBlocks(place, blocks);
        ASSERT_TRUE(voice);
        write(place, voice->data);
        EXPECT_EQ(memory.isUnused(place), isBlank) << int(address.high) << " " << int(address.mid);
    }
}

// Only imports and older songs have a kit among the mixing voices, and not every device has room for it.
TEST_F(OwnVoices, OfTheMixingArriveBehindAKitThatTheDeviceRefuses)
{
    const VoiceSlot normal{mixingBank, 1};
    write({mixingBank, 0}, presetOf(13, 0));
    write(normal, presetOf(0, 1));
    ASSERT_EQ(memory.changePartProgram(0, 0x3F, 0x3C, 0, false, false), S_OK); // and a part plays the kit
    ASSERT_TRUE(framework.goOnline());
    memory.core().transfer.setAnswerTime(1000);
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toUnit = [&](auto message) {
            if (addressOf(message) != footerOf(kMixingVoiceHeader) && addressOf(message) != kPartVoiceFooter)
                unit.receive(message);
        };
    });
    EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_TRUE(blocksOf(storedAtUnit(normal).data) == blocksOf(memory.core().banks.voice(normal).data));
}

// The file that tells of a voice there has come, and then the port is gone.
TEST_F(OwnVoices, OfTheMixingStayWhenTheirBlocksCannotBeAskedFor)
{
    const VoiceSlot ofMixing{mixingBank, 1};
    write(ofMixing, presetOf(0, 1));
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
    const StoredVoice own = memory.core().banks.voice(ofMixing);
    framework.atUnit([&](SimulatedUnit&) {
        framework.devicePort.send = [&, send = framework.devicePort.send](auto message) {
            const bool isRequest = message.size() == 9 && message[2] == 0x20;
            return (!isRequest || message[5] != kHeaderHigh || message[6] != kMixingVoiceHeader.mid) && send(message);
        };
    });
    EXPECT_LT(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_TRUE(memory.core().banks.voice(ofMixing) == own);
}

// Somebody dumps the whole memory at the panel. Only the device itself can read its files.
TEST_F(OwnVoices, AreAskedForBehindFilesThatNobodyElseCanRead)
{
    const VoiceSlot ofMixing{mixingBank, 2};
    write(ofMixing, presetOf(0, 1));
    ASSERT_TRUE(framework.goOnline());
    framework.atUnit([&](SimulatedUnit& unit) {
        unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x70, 0x00, 0x00, 0, userBank, place.program, 0xF7});
        const auto dump = [&](const ZebEditorMidi::Address& file) {
            unit.receive(MessageBytes{0xF0, 0x43, 0x20, 0x7F, 0x03, file.high, file.mid, file.low, 0xF7});
        };
        dump(kUserVoiceFiles[0]);
        dump(kUserVoiceFiles[0].plusLow(place.program));
        dump(kMemoryEnd);
    });
    memory.flushReceiveQueue();
    EXPECT_FALSE(memory.isUnused(place));
    EXPECT_TRUE(memory.core().banks.voice(place).data == storedAtUnit(place).data);
    EXPECT_TRUE(memory.isUnused({userBank, 0}));
    EXPECT_FALSE(memory.isUnused(ofMixing)) << "nobody knows whether the device has one there";
}

// The versions before kept them as they came. The device can still read its own file, and nobody else has the voice.
TEST_F(OwnVoices, ThatWereKeptAsFilesOfTheDeviceComeAndGo)
{
    framework.chooseAtUnit(0, {0x3F, 0x02, 0x07});
    framework.storeAtUnit(0, {userBank, place.program});
    const StoredVoice voice = storedAtUnit(place);
    MessageBytes file;
    framework.atUnit([&](SimulatedUnit& unit) {
        const auto toEditor =
            std::exchange(framework.toEditor, [&](auto message) { file.assign(message.begin(), message.end()); });
        unit.receive(MessageBytes{0xF0, 0x43, 0x20, 0x7F, 0x03, kFileHigh, 0x0A, place.program, 0xF7});
        framework.toEditor = toEditor;
    });
    const auto keepFile = [&] {
        ZebEditorMidi::CBulkDump end;
        end.setAddress(kBulkEnd);
        end.setCheckSum();
        memory.assistant()->feedBulkDump(static_cast<int>(file.size()), file.data());
        memory.assistant()->feedBulkDump(end.size(), end.msg());
        ASSERT_TRUE(blocksOf(memory.core().banks.voice(place).data).empty());
    };
    ASSERT_TRUE(framework.goOnline());
    keepFile();
    EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_TRUE(blocksOf(memory.core().banks.voice(place).data) == blocksOf(voice.data));

    keepFile();
    framework.chooseAtUnit(0, {0x3F, 0x02, 0x08});
    framework.storeAtUnit(0, {userBank, place.program});
    keepFile(); // whatever the editor has followed
    EXPECT_EQ(framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_TRUE(storedAtUnit(place).data == voice.data);
}

// The versions before took all bytes of a voice for it.
TEST_F(OwnVoices, OfOlderProjectsAreKnownInTheDevice)
{
    const VoiceSlot ofMixing{mixingBank, 2};
    write(ofMixing, presetOf(0, 1));
    const ByteImage voice = memory.core().banks.voice(ofMixing).data;
    KnownDevice& device = memory.core().device;
    QStringList words = device.toText(device.stored()).split(' ');
    words[1 + DeviceBlock::FirstMixingVoice + ofMixing.program] =
        QString::fromLatin1(QCryptographicHash::hash({reinterpret_cast<const char*>(voice.data()), std::ssize(voice)},
                                                     QCryptographicHash::Md5)
                                .toHex());
    EXPECT_TRUE(device.missingMixingVoices().any());
    device.readText(words.join(' '));
    EXPECT_TRUE(device.missingMixingVoices().none());
}
