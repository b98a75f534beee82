#include <QBuffer>
#include <QTemporaryDir>
#include <gtest/gtest.h>

#include "cma/assistant/assistant.h"
#include "console/tests/simulated_device.h"
#include "content_service/project_file.h"
#include "include/device_address_names.h"

namespace {

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress voiceName{"kVoiceCommon/kName"};
constexpr ValueAddress knobControl{"kSystemParam8/kAssign1ControlNumber"};
constexpr int arpeggioSwitch = 90;
constexpr int userBank = 8;

enum EntryType { UserVoice = 4, VoiceModel = 25, SystemModel = 26, EditorData = 27, MicroTuningModel = 28 };

QByteArray savedDocument(EditorMemory& memory)
{
    QByteArray document;
    EXPECT_TRUE(memory.saveDocumentData(&document));
    return document;
}

QByteArray voiceOfLastPart(EditorMemory& memory)
{
    QByteArray voice;
    memory.getPartVoiceData(&voice, 15);
    return voice;
}

// Something to lose in every corner: sounds of both modes, a voice in the user's bank, a mark, settings.
void makeChanges(EditorMemory& memory)
{
    // The elements that a normal voice doesn't use have no valid values before an image was written.
    for (int part = 0; part < 16; ++part) {
        QByteArray image;
        memory.getPartVoiceData(&image, part);
        memory.setPartVoiceData(image, part);
    }
    memory.setValue(partVolume, 11, 3);
    memory.MAPI_setStringParam(voiceName.element, voiceName.parameter, 15, "Last Part");
    memory.setValue("kSystemParam8/kMasterVolume", 77);
    memory.setValue("kSystemParam8/kDeviceNumber", 0); // as in the preferences
    memory.setValue(knobControl, arpeggioSwitch);
    memory.setValue("kPartMuteParam8/kMuteSwitch", 1, 2);
    memory.setValue("kPartSoloParam8/kSoloSwitch", 1); // which muting would end
    QByteArray voice;
    memory.readContentData(&voice, userBank, 5);
    voice[4] = 'X';
    memory.writeContentData("16:256:Xylophone", voice, userBank, 5);
    memory.setVoiceFavorite(userBank, 5, true, false);
    auto& model = memory.assistant()->deviceModel();
    model.getSystemModel().microTunings[7].name.setString("Just", true);
}

void load(EditorMemory& memory, const QByteArray& document, HRESULT tested = S_OK, int kind = 0)
{
    QDataStream stream(document);
    EXPECT_EQ(memory.applicationObject()->DSL_loadTest(stream, kind), tested);
    stream.device()->seek(0);
    EXPECT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, kind), tested == S_OK ? S_OK : E_FAIL);
}

// Begins with the given bytes and goes on for a long time.
class LargeFile : public QIODevice {
public:
    explicit LargeFile(const QByteArray& start) : m_start(start) { open(ReadOnly); }
    qint64 size() const override { return 300'000'000; }
    qint64 taken = 0;

protected:
    qint64 readData(char* bytes, qint64 count) override
    {
        const QByteArray rest = m_start.mid(taken, count);
        std::ranges::copy(rest, std::fill_n(bytes, count, 'x') - count);
        taken += count;
        return count;
    }
    qint64 writeData(const char*, qint64) override { return -1; }

private:
    QByteArray m_start;
};

// A copy of a document in which an entry has another number or length. Entries that become empty are left out.
class ForgedFile : public ContSrv::ProjectFile {
public:
    using Forge = std::function<void(int type, EntryElement& entry, QByteArray& bytes)>;

    static QByteArray copy(const QByteArray& document, const Forge& forge)
    {
        ContSrv::_ContSrvResult result;
        ContSrv::Data in;
        in.writeBytes(document.data(), document.size());
        ForgedFile original(&in, ContSrv::OpenMode_Read, nullptr, 1, result);
        EXPECT_EQ(result, ContSrv::ContSrvResult_Success);
        ContSrv::Data out;
        ForgedFile file(&out, ContSrv::OpenMode_Write, nullptr, 1, result);
        for (auto [type, info] : original.m_dataFileInfos) {
            for (EntryElement& entry : info.entries) {
                QByteArray bytes(entry.dataSize, 0);
                original.seekToData(entry);
                original.read(reinterpret_cast<unsigned char*>(bytes.data()), entry.dataSize);
                forge(type, entry, bytes);
                entry.dataFilename = "::" + std::to_string(file.m_bytes.size());
                file.m_bytes.push_back(bytes);
                if (!bytes.isEmpty())
                    file.addEntry(type, entry);
            }
        }
        EXPECT_EQ(file.writeJSFCubeFile(file.m_dataFileInfos), ContSrv::ContSrvResult_Success);
        return QByteArray(reinterpret_cast<const char*>(out.getPayload()), out.getSize());
    }

    ContSrv::_ContSrvResult writeModelDataChunk(ContSrv::_ContType, const EntryElement& entry) override
    {
        const QByteArray& bytes = m_bytes[std::stoul(entry.dataFilename.substr(2))];
        write(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
        return getResult();
    }

    // Where two documents differ: type and number of the entry, and the first byte.
    static std::string difference(const QByteArray& one, const QByteArray& other)
    {
        std::map<std::string, QByteArray> entries[2];
        for (const auto& [document, found] : {std::pair{&one, &entries[0]}, std::pair{&other, &entries[1]}})
            copy(*document, [&](int type, const EntryElement& entry, const QByteArray& bytes) {
                (*found)[std::to_string(type) + "/" + std::to_string(entry.contentNumber)] = bytes;
            });
        std::string text;
        for (const auto& [name, bytes] : entries[0]) {
            const QByteArray& match = entries[1][name];
            const auto place = std::ranges::mismatch(bytes, match).in1 - bytes.begin();
            if (bytes != match)
                text += name + " at " + std::to_string(place) + " of " + std::to_string(bytes.size()) + "; ";
        }
        return text;
    }

private:
    using ProjectFile::ProjectFile;

    std::vector<QByteArray> m_bytes;
};

} // namespace

TEST(Documents, BringTheWholeStateBackInEitherMode)
{
    constexpr struct {
        std::array<int, 3> modes; // that the user went through before saving; the last one is shown
        int modeBefore;           // of the editor that loads the document
    } cases[] = {
        {{MultiMode, MultiMode, MultiMode}, MultiMode},
        {{MultiMode, MultiMode, MultiMode}, VoiceMode},
        {{MultiMode, VoiceMode, MultiMode}, VoiceMode},
        {{MultiMode, MultiMode, VoiceMode}, MultiMode},
    };
    for (const auto& one : cases) {
        Framework source;
        makeChanges(source.memory());
        for (const int mode : one.modes) {
            source.memory().setValue("kEditorState/kMode", mode);
            setEditorMode(source.memory().core(), mode);
            source.memory().setValue("kMultiPartParam8/kOutputSelect", 3);
            source.memory().setValue("kMultiCommonParam8/kAssignableKnob1Value", 20);
            source.memory().setValue("kArpeggioPartParam8/kSwitch", 1);
        }
        source.memory().setValue("kPartSoloParam8/kSoloSwitch", 1); // which the other mode has ended
        const QByteArray document = savedDocument(source.memory());

        Framework target;
        setEditorMode(target.memory().core(), one.modeBefore);
        target.memory().setValue(partVolume, 99, 0);
        target.memory().setValue(knobControl, arpeggioSwitch);
        load(target.memory(), document);
        EXPECT_EQ(target.memory().value("kEditorState/kMode"), one.modes.back());
        EXPECT_EQ(target.memory().value("kPartSoloParam8/kSoloSwitch"), 1) << "it lies at the document's end";
        EXPECT_EQ(ForgedFile::difference(savedDocument(target.memory()), document), "");

        bool first = false, second = true;
        QString name;
        target.memory().voiceInformation(userBank, 5, &first, &second);
        target.memory().voiceName(userBank, 5, &name);
        EXPECT_TRUE(first && !second);
        EXPECT_EQ(name, "16:256:Xylophone");
    }
}

TEST(Documents, ChangeNothingWhenTheyCannotBeRead)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const QByteArray good = savedDocument(memory);
    makeChanges(memory);
    memory.setValue("kMultiPartParam8/kInsertionSwitch", 1, 2);
    const QByteArray before = savedDocument(memory);

    QByteArray flipped = good;
    flipped[flipped.size() / 2] = ~flipped[flipped.size() / 2];
    const auto forged = [&](int forgedType, auto change) {
        return ForgedFile::copy(good, [&](int type, auto& entry, QByteArray& bytes) {
            if (type == forgedType)
                change(entry, bytes);
        });
    };
    constexpr HRESULT damaged = NS_Utilities::damagedDocument;
    constexpr HRESULT otherKind = E_FAIL;
    const struct {
        const char* name;
        HRESULT tested;
        QByteArray document;
    } documents[] = {
        {"empty", damaged, {}},
        {"zeros only", damaged, QByteArray(good.size(), 0)},
        {"another kind of file", otherKind, "RIFF and so on"},
        {"cut", damaged, good.left(good.size() - 1)},
        {"cut at the start", damaged, good.left(10)},
        {"one byte changed", damaged, flipped},
        {"a voice too short", otherKind, forged(VoiceModel, [](auto&, QByteArray& bytes) { bytes.chop(4); })},
        {"a setting too long", otherKind, forged(SystemModel, [](auto&, QByteArray& bytes) { bytes.append(4, 0); })},
        {"a part too many", otherKind, forged(VoiceModel, [](auto& entry, QByteArray&) { entry.contentNumber += 1; })},
        {"a preset voice", otherKind, forged(UserVoice, [](auto& entry, QByteArray&) { entry.contentNumber &= 0xFF; })},
        {"no editor's", otherKind, forged(EditorData, [](auto&, QByteArray& bytes) { bytes.clear(); })},
    };
    for (const auto& [name, tested, document] : documents) {
        SCOPED_TRACE(name);
        load(memory, document, tested);
        EXPECT_FALSE(memory.loadDocumentData(document));
        EXPECT_EQ(ForgedFile::difference(savedDocument(memory), before), "");
    }
    // Documents that were given the name of another kind change nothing, either.
    for (const int kind : {2, 3})
        load(memory, good, E_FAIL, kind);
    EXPECT_EQ(ForgedFile::difference(savedDocument(memory), before), "");
}

TEST(Documents, AreNotReadBeyondTheirEnd)
{
    Framework framework;
    ZebQObject& application = *framework.memory().applicationObject();
    const QByteArray document = savedDocument(framework.memory());
    for (const auto& [start, tested] : {std::pair{QByteArray("RIFF"), E_FAIL}, std::pair{document, S_OK}}) {
        LargeFile file(start);
        QDataStream stream(&file);
        EXPECT_EQ(application.DSL_loadTest(stream, 0), tested);
        EXPECT_LT(file.taken, start.size() + 100'000);
    }
}

TEST(Documents, OfTheKeyboardHaveShorterVoicesAndNoSettings)
{
    Framework source;
    makeChanges(source.memory());
    const QByteArray document =
        ForgedFile::copy(savedDocument(source.memory()), [](int type, auto&, QByteArray& bytes) {
            if (type == VoiceModel)
                bytes.chop(8);
            else if (type > EditorData && type != MicroTuningModel)
                bytes.clear();
        });

    Framework target;
    load(target.memory(), document, E_FAIL);
    load(target.memory(), document, S_OK, 1);
    QByteArray voice, expected;
    source.memory().getPartVoiceData(&expected, 15);
    target.memory().getPartVoiceData(&voice, 15);
    EXPECT_TRUE(voice.chopped(8) == expected.chopped(8));
    EXPECT_EQ(target.memory().value(partVolume, 3), 11);
    EXPECT_NE(target.memory().value("kSystemParam8/kMasterVolume"), 77);
}

TEST(Documents, KeepVoicesWhoseBankTheDeviceDoesNotHave)
{
    constexpr std::array parts{4, 9};               // the second one plays drums
    for (const int mode : {MultiMode, VoiceMode}) { // in which the document was saved
        Framework source;
        makeChanges(source.memory());
        source.memory().changePartProgram(9, 63, 32, 3, true, false);
        std::array<QByteArray, 2> voices;
        for (std::size_t i = 0; i < parts.size(); ++i) {
            source.memory().setValue("kVoiceCommonParam8/kVolume", 33, parts[i]);
            source.memory().setValue("kMultiPartVoice/kBankSelectMsb", 5, parts[i]);
            source.memory().getPartVoiceData(&voices[i], parts[i]);
        }
        source.memory().setValue("kEditorState/kMode", mode);
        setEditorMode(source.memory().core(), mode);

        ConnectedFramework target;
        load(target.memory(), savedDocument(source.memory()));
        target.memory().setValue("kEditorState/kMode", MultiMode);
        setEditorMode(target.memory().core(), MultiMode);
        for (std::size_t i = 0; i < parts.size(); ++i) {
            QByteArray voice;
            target.memory().getPartVoiceData(&voice, parts[i]);
            EXPECT_TRUE(voice == voices[i]) << parts[i];
        }
        ASSERT_TRUE(target.goOnline());
        EXPECT_EQ(target.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
        EXPECT_EQ(target.synchronise({0, 1}, ZebEditorMidi::DeviceToPc), 100);
        for (const int part : parts)
            EXPECT_EQ(target.memory().value("kVoiceCommonParam8/kVolume", part), 33);
    }
}

TEST(Documents, HoldTheUsersSoundWhileItIsCompared)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    makeChanges(memory);
    const QByteArray edited = savedDocument(memory);
    const std::function<void(bool)> compares[] = {[&](bool on) { memory.setCompare(on); },
                                                  [&](bool on) { memory.setPartCompare(15, on); }};
    for (const auto& compare : compares) {
        const QByteArray own = voiceOfLastPart(memory);
        compare(true);
        ASSERT_NE(voiceOfLastPart(memory), own);
        EXPECT_EQ(ForgedFile::difference(savedDocument(memory), edited), "");
        QByteArray document;
        QDataStream stream(&document, QIODevice::WriteOnly);
        ASSERT_EQ(memory.applicationObject()->DSL_saveViaStream(stream, 0), S_OK);
        EXPECT_EQ(ForgedFile::difference(document, edited), "");

        memory.setValue(partVolume, 22, 15);
        compare(true);
        load(memory, edited);
        compare(false);
        EXPECT_EQ(ForgedFile::difference(savedDocument(memory), edited), "");
    }

    setEditorMode(memory.core(), VoiceMode);
    memory.setValue("kVoiceCommonParam8/kVolume", 12);
    const QByteArray alone = savedDocument(memory);
    memory.setPartCompare(0, true);
    ASSERT_NE(memory.value("kVoiceCommonParam8/kVolume"), 12);
    EXPECT_EQ(ForgedFile::difference(savedDocument(memory), alone), "");
}

// One window compares while another one has a library open.
TEST(Documents, OfAHostHoldTheUsersSoundAlthoughTwoOthersAreHeard)
{
    constexpr ValueAddress voiceVolume{"kVoiceCommonParam8/kVolume"};
    for (const bool isMixing : {false, true}) {
        SCOPED_TRACE(isMixing);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        memory.setValue(partVolume, 11, 5);
        memory.setValue(voiceVolume, 33, 3);
        memory.setValue(voiceVolume, 44, 15);
        EXPECT_EQ(isMixing ? memory.setCompare(true) : memory.setPartCompare(15, true), S_OK);
        EXPECT_EQ(memory.chooseVoice(3, 0x3F, 0x02, 0x07), S_OK);

        QByteArray project;
        QDataStream stream(&project, QIODevice::WriteOnly);
        ASSERT_EQ(memory.MAPI_saveViaStream(stream), S_OK);
        QDataStream saved(project);
        ASSERT_EQ(memory.MAPI_loadViaStream(saved), S_OK);
        EXPECT_EQ(memory.value(partVolume, 5), 11);
        EXPECT_EQ(memory.value(voiceVolume, 3), 33);
        EXPECT_EQ(memory.value(voiceVolume, 15), 44);
    }
}

TEST(Documents, KnowWhetherTheyAreSaved)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("song.K1D");
    Framework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& document = *memory.applicationObject();
    document.DSL_updateDocumentStatus(const_cast<QString&>(path));
    makeChanges(memory);
    ASSERT_TRUE(waitUntil([&] { return document.DSL_documentDirty(); }));
    ASSERT_EQ(document.DSL_save(nullptr, 0), S_OK);
    EXPECT_FALSE(document.DSL_documentDirty());
    EXPECT_FALSE(document.isNewSession());
    const QByteArray saved = savedDocument(memory);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 9);
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 0) << "a part was only looked at";
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 0);

    ASSERT_EQ(document.DSL_newSession(), S_OK);
    EXPECT_TRUE(document.isNewSession());
    EXPECT_FALSE(document.DSL_documentSaved());
    QString name;
    memory.voiceName(userBank, 5, &name);
    EXPECT_TRUE(name.endsWith("Initialized Voice")) << name.toStdString();

    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::Append) && file.putChar('\n')) << "as mail programs add it";
    file.close();
    ASSERT_EQ(document.DSL_loadFile(nullptr, 0, path), S_OK);
    QCoreApplication::processEvents();
    EXPECT_TRUE(document.DSL_documentSaved());
    EXPECT_FALSE(document.DSL_documentDirty());
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 15), 0);
    EXPECT_EQ(ForgedFile::difference(savedDocument(memory), saved), "");

    QBuffer other;
    other.open(QIODevice::WriteOnly);
    QDataStream stream(&other);
    EXPECT_EQ(document.DSL_saveViaStream(stream, 1), E_FAIL);
    EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
}

// Fails if documents get a new entry that is not compared.
TEST(Documents, AreComparedInEveryEntryExceptTheShownMode)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& song = *memory.applicationObject();
    for (const int mode : {VoiceMode, MultiMode}) // each gets a sound
        setEditorMode(memory.core(), mode);
    makeChanges(memory);
    song.DSL_noteUnchanged();
    const QByteArray document = savedDocument(memory);
    std::map<int, unsigned> lastEntries;
    ForgedFile::copy(document, [&](int type, auto& entry, QByteArray&) { lastEntries[type] = entry.contentNumber; });
    for (const auto& [type, number] : lastEntries) {
        bool isCompared = false;
        for (int place = 0; place < 8 && !isCompared; ++place) {
            const QByteArray changed = ForgedFile::copy(document, [&](int other, auto& entry, QByteArray& bytes) {
                if (other == type && entry.contentNumber == number && place < bytes.size())
                    bytes[place] = bytes[place] ^ 1;
            });
            EXPECT_TRUE(memory.loadDocumentData(changed));
            isCompared = song.DSL_documentDirty();
            EXPECT_TRUE(memory.loadDocumentData(document));
            EXPECT_FALSE(song.DSL_documentDirty()) << type;
        }
        EXPECT_EQ(isCompared, type != EditorData) << type;
    }
}

TEST(Documents, LieInTheHostsProjectBehindThePreferences)
{
    QByteArray project;
    PreferencesInMemory preferences;
    HostPort port;
    Framework source;
    QDataStream out(&project, QIODevice::WriteOnly);
    EXPECT_EQ(source.memory().MAPI_saveViaStream(out), E_FAIL);
    source.memory().MAPI_associate(&port, &preferences, 0, nullptr);
    preferences.setValue(567, 3);
    makeChanges(source.memory());

    // People may be in the middle of anything, and go on with it.
    auto* step = new QBuffer;
    step->setData("a step");
    source.memory().pushUndoBuffer(step, true, true, 0);
    source.memory().setPartCompare(15, true);
    const QByteArray heard = voiceOfLastPart(source.memory());
    ASSERT_EQ(source.memory().MAPI_saveViaStream(out), S_OK);
    EXPECT_EQ(voiceOfLastPart(source.memory()), heard);
    EXPECT_EQ(source.memory().canUndoRedo(true), S_OK);
    EXPECT_NE(source.memory().value("kEditFlag/kAll"), 0);

    source.memory().projectSaved();
    EXPECT_NE(voiceOfLastPart(source.memory()), heard);
    EXPECT_EQ(source.memory().value("kEditFlag/kAll"), 0);

    PreferencesInMemory loadedPreferences;
    Framework target;
    target.memory().MAPI_associate(&port, &loadedPreferences, 0, nullptr);
    QDataStream in(project);
    ASSERT_EQ(target.memory().MAPI_loadViaStream(in), S_OK);
    EXPECT_EQ(loadedPreferences.value(567), 3);
    EXPECT_EQ(ForgedFile::difference(savedDocument(target.memory()), savedDocument(source.memory())), "");
    EXPECT_FALSE(target.memory().applicationObject()->DSL_documentSaved());
    EXPECT_FALSE(target.memory().applicationObject()->DSL_documentDirty());

    project.chop(1);
    QDataStream damaged(project);
    EXPECT_EQ(target.memory().MAPI_loadViaStream(damaged), E_FAIL);
    EXPECT_FALSE(target.memory().applicationObject()->DSL_documentDirty()) << "nothing has changed";
    for (Framework* framework : {&source, &target})
        framework->memory().MAPI_associate(nullptr, nullptr, 0, nullptr);
}

TEST(Documents, DoNotChangeWhichDeviceIsMeant)
{
    Framework source;
    source.memory().setValue("kSystemParam8/kDeviceNumber", 5);

    ConnectedFramework target;
    load(target.memory(), savedDocument(source.memory()));
    ASSERT_TRUE(target.goOnline());
    target.memory().setValue(partVolume, 13, 3);
    EXPECT_EQ(target.sent().back(), (MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x03, 0x0E, 13, 0xF7}));
}

// The device has answers on the way for what was asked before.
TEST(Documents, AreNotMixedWithWhatTheDeviceJustBrings)
{
    Framework source;
    makeChanges(source.memory());
    const QByteArray document = savedDocument(source.memory());

    constexpr short part = 3;
    for (const bool isVoice : {false, true}) {
        SCOPED_TRACE(isVoice ? "a voice" : "a multi");
        ConnectedFramework target;
        EditorMemory& memory = target.memory();
        ASSERT_TRUE(target.goOnline());
        std::vector<MessageBytes> onTheWay;
        const auto deliver = target.toEditor;
        const auto arrive = [&] {
            target.atUnit([&](SimulatedUnit&) { std::ranges::for_each(std::exchange(onTheWay, {}), deliver); });
            memory.flushReceiveQueue();
        };
        target.atUnit([&](SimulatedUnit& unit) {
            target.toEditor = [&](auto message) { onTheWay.emplace_back(message.begin(), message.end()); };
            if (isVoice)
                unit.setValue(DeviceAddress::kPartProgramNumber.plusMid(part), 0, MessageBytes{7});
            else
                unit.setValue(DeviceAddress::kCopyMixingVoice, 0, MessageBytes{0});
        });
        arrive(); // the device's news
        ASSERT_EQ(memory.isTransferFree(), isVoice);
        ASSERT_EQ(memory.core().voiceChanges.isPending(part), isVoice);
        if (!isVoice)
            arrive(); // the multi, so its voices are asked for
        ASSERT_FALSE(onTheWay.empty());
        load(memory, document);
        EXPECT_TRUE(memory.isTransferFree());
        arrive();
        EXPECT_EQ(ForgedFile::difference(savedDocument(memory), document), "");
        EXPECT_FALSE(memory.core().voiceChanges.isPending(part)) << "or edits would leave no mark";

        target.toEditor = deliver;
        EXPECT_EQ(target.synchronise({1}, ZebEditorMidi::DeviceToPc), 100) << "what is asked for now is wanted";
    }
}

// The first song is opened while two answers are on their way, the second one while a third answer is.
TEST(Documents, AreNotMixedWithAnswersFromBeforeTheLastOne)
{
    using namespace std::chrono_literals;
    for (const auto& [pause, ignored] : {std::pair(2s, 3), std::pair(9s, 1)}) { // after 9 s, the first two are lost
        AwaitedReplies replies;
        AwaitedReplies::Time now;
        for (const int requests : {2, 1}) {
            now += pause;
            for (int i = 0; i < requests; ++i)
                replies.expectSingle(DeviceAddress::kPartVoiceHeader, AwaitedReplies::Use::Sound, now);
            replies.abandon(false, now);
        }
        int count = 0;
        while (replies.skipUnwanted(true, now))
            ++count;
        EXPECT_EQ(count, ignored) << pause.count();
    }
}

TEST(Documents, LeaveTheDeviceAsItIsUntilTheNextSynchronisation)
{
    Framework source;
    makeChanges(source.memory());
    source.memory().setValue("kEditorState/kMode", VoiceMode);
    setEditorMode(source.memory().core(), VoiceMode);
    const QByteArray document = savedDocument(source.memory());

    ConnectedFramework target;
    ASSERT_TRUE(target.goOnline());
    QCoreApplication::processEvents();
    target.forgetSent();
    load(target.memory(), document);
    EXPECT_EQ(target.sent().size(), 0u);
    EXPECT_FALSE(target.memory().isOnline());
    EXPECT_EQ(ForgedFile::difference(savedDocument(target.memory()), document), "");
}
