#include <gtest/gtest.h>

#include <QDir>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QThread>
#include <QTimer>

#include <sys/syscall.h>
#include <unistd.h>

#include "console/device/known_device.h"
#include "console/documents/before_start.h"
#include "console/tests/simulated_device.h"
#include "support/confirmed_messages.h"
#include "support/full_disk.h"
#include "utilities/directories.h"
#include "utilities/tests/dialog_script.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ZebEditorMidi::Address voiceVolumeAtUnit{0x40, 0x00, 0x40};

std::atomic<bool> isDiskBusy = false;

struct BeforeStartTest : testing::Test {
    BeforeStartTest() { folder.removeRecursively(); } // other tests transfer something, too
    ~BeforeStartTest() override { folder.removeRecursively(); }

    QStringList names() const { return folder.entryList(QDir::Files | QDir::Hidden, QDir::Name); }
    QByteArray read(const QString& name) const
    {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    QDir folder{NS_Utilities::documentsFolder() + "/Before Start"};
};

} // namespace

// Takes the place of the system's function in the whole test program.
extern "C" __attribute__((visibility("default"))) int fsync(int file)
{
    while (isDiskBusy)
        QThread::msleep(1);
    return static_cast<int>(syscall(SYS_fsync, file));
}

TEST_F(BeforeStartTest, HasTheThirtyNewestAndNoneTwice)
{
    const auto write = [this](const QString& name) {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(name.toUtf8()) > 0);
    };
    const auto nameOf = [](int evening) {
        return QString("2020-01-%1 20.15.07 My Song.K1D").arg(evening, 2, 10, QChar('0'));
    };
    folder.mkpath(".");
    write("Mine.K1D");
    for (int evening = 1; evening <= 30; ++evening)
        write(nameOf(evening));
    for (const QString& title : {QString("My Song.k1d"), QString(200, QChar(0xE4)) /* as long as names can be */})
        EXPECT_EQ(BeforeStart::keep("all", title), "");
    QStringList copies = names();
    EXPECT_TRUE(copies.removeOne("Mine.K1D"));
    EXPECT_EQ(copies.size(), 30);
    EXPECT_EQ(copies.front(), nameOf(2));
    EXPECT_TRUE(copies.back().contains(QChar(0xE4)));
    EXPECT_EQ(read(copies.back()), "all");
    EXPECT_TRUE(BeforeStart::hasCopy(folder.filePath(copies.back())));
    EXPECT_FALSE(BeforeStart::hasCopy(folder.filePath("Mine.K1D")));
    EXPECT_FALSE(BeforeStart::hasCopy(NS_Utilities::documentsFolder() + '/' + copies.back()));

    for (int choice = 0; choice < 31; ++choice)
        EXPECT_EQ(BeforeStart::keep(QByteArray::number(choice), "My Song", BeforeStart::Choice), "");
    QStringList all = names();
    EXPECT_EQ(all.removeIf([](const QString& name) { return name.endsWith(" My Song (edited).K1D"); }), 30);
    EXPECT_EQ(all, copies + QStringList{"Mine.K1D"});
}

// When the clock was days ahead for a while. Else each copy would take the place of the one before.
TEST_F(BeforeStartTest, GivesUpTheCopiesOfDaysToComeFirst)
{
    folder.mkpath(".");
    const QDate nextYear = QDate::currentDate().addYears(1);
    for (int day = 0; day < 30; ++day) {
        QFile file(folder.filePath(nextYear.addDays(day).toString(Qt::ISODate) + " 20.15.07 My Song.K1D"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(file.fileName().toUtf8()) > 0);
    }
    for (const char* document : {"Monday", "Tuesday"})
        EXPECT_EQ(BeforeStart::keep(document, "My Song"), "");
    const QStringList copies = names();
    ASSERT_EQ(copies.size(), 30);
    EXPECT_EQ(read(copies[0]), "Monday");
    EXPECT_EQ(read(copies[1]), "Tuesday");
}

TEST_F(BeforeStartTest, TellsWhyNothingCanBeKept)
{
    const QString path = folder.path();
    ASSERT_TRUE(QFile(path).open(QIODevice::WriteOnly));
    EXPECT_EQ(BeforeStart::keep("all", "My Song"), "Not a directory");
    EXPECT_TRUE(QFile::remove(path));
}

TEST_F(BeforeStartTest, HasAllThatTheEditorHadBeforeATransferFetchesSomething)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    folder.removeRecursively();
    memory.setValue(volume, 33, 2);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 2);
    ASSERT_EQ(memory.storePartVoice(1, 8, 3), S_OK);
    const QByteArray own = documentOfSounds(memory.core());
    ASSERT_EQ(memory.setCompare(true), S_OK);
    memory.core().device.notePlaysUnknownSound(KnownDevice::sound(false));
    ASSERT_EQ(framework.synchronise({CSyncManager::Sound, 3}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_EQ(names(), QStringList()) << "the editor keeps its own";
    ASSERT_EQ(memory.setCompare(false), S_OK);
    ASSERT_EQ(memory.setCompare(true), S_OK);
    const bool isChanged = memory.applicationObject()->DSL_documentDirty();
    ASSERT_EQ(framework.synchronise({3}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(memory.applicationObject()->DSL_documentDirty(), isChanged);
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    ASSERT_EQ(names().size(), 1);
    EXPECT_TRUE(names().front().endsWith(" Untitled 1.K1D"));
    EXPECT_EQ(read(names().front()), own);
}

// Nothing else brings these sounds back: Undo can't go back to before a choice.
TEST_F(BeforeStartTest, HasWhatPeopleHaveEditedBeforeAnotherSoundTakesItsPlace)
{
    using Choice = ZebIMemAPI::Choice;
    using namespace DeviceAddress;
    struct Place { // an editor and its device, with the ways to choose another sound
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        int part = 3;

        void tryVoices()
        {
            for (const int program : {7, 8})
                memory.chooseVoice(part, 0x3F, 0x02, program);
        }
        void initialize(bool fromTemplate)
        {
            const char audioInputs[2] = {};
            memory.initializeMixing(1, 0, 1, std::array<char, partSum>{}.data(), audioInputs, false, fromTemplate, 1);
        }
        void initializeVoice()
        {
            QSignalSpy sent(memory.applicationObject(), &ZebQObject::bulkEnd);
            memory.initializePartNormalVoice(part, 1, 1, 1, std::array<char, 8>{}.data());
            EXPECT_TRUE(!memory.isOnline() || waitUntil([&] { return !sent.isEmpty(); }));
        }
        void chooseAtUnit(int ofPart)
        {
            framework.atUnit([&](SimulatedUnit& unit) {
                const Address first = memory.isVoiceMode() ? kVoiceBankSelectMsb : kPartBankSelectMsb.plusMid(ofPart);
                for (unsigned char low = 0; const unsigned char value : {0x3F, 0x02, 0x07})
                    unit.setValue(first.plusLow(low++), 0, {&value, 1});
            });
            memory.flushReceiveQueue();
        }
        void changeAtUnit() // The unit doesn't report this.
        {
            const auto change = [this](const Address& to, int value) {
                const auto last = static_cast<unsigned char>(value);
                framework.unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, to.high, to.mid, to.low, last, 0xF7});
            };
            framework.atUnit([&](SimulatedUnit&) {
                change(kPartVolume, ++changes);
                change(kCurrentPart, part);
                change(voiceVolumeAtUnit, changes);
            });
        }
        void reportAtUnit(const Address& happened)
        {
            QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
            framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(happened, 0, MessageBytes{0}); });
            EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree() && !fetches.isEmpty(); }));
        }
        int changes = 0;
    };
    enum Where { AtEditor, AtUnit };
    enum Modes { Both, OnlyMulti, OnlyVoice };
    const struct {
        const char* name;
        std::function<void(Place&)> choose;
        Where where = AtEditor;
        Modes modes = Both;
        int copies = 1;
        ValueAddress edited = cutoff;
    } doors[] = {
        {"a voice",
         [](Place& place) {
             place.tryVoices();
             place.memory.keepChoice();
         }},
        {"a voice that was given up",
         [](Place& place) {
             place.tryVoices();
             place.memory.playOwnProgram();
             place.memory.giveUpChoice();
         },
         AtEditor, Both, 0},
        {"a voice after another one was given up",
         [](Place& place) {
             place.tryVoices();
             place.memory.playOwnProgram();
             place.memory.giveUpChoice();
             place.tryVoices();
             place.memory.keepChoice();
         }},
        {"a voice after a phrase was given up",
         [](Place& place) {
             constexpr ValueAddress phrase{"kVoiceAuditionParam16/kPhraseNumber"};
             place.memory.beginChoice(Choice::Phrase, place.part, {});
             place.memory.setValue(phrase, place.memory.value(phrase, place.part) + 1, place.part);
             place.memory.giveUpChoice();
             place.tryVoices();
             place.memory.keepChoice();
         }},
        {"a voice that was tried out before another part",
         [](Place& place) {
             place.tryVoices();
             place.memory.chooseVoice(place.part + 1, 0x3F, 0x02, 0x07);
             place.memory.giveUpChoice();
         },
         AtEditor, OnlyMulti},
        {"an arpeggio type with its voice",
         [](Place& place) {
             place.memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, place.part);
             place.memory.beginChoice(Choice::ArpeggioType, place.part, {});
             for (const int type : {1001, 1002})
                 place.memory.setArpeggioType(place.part, 0, type);
             place.memory.flushReceiveQueue();
             place.memory.keepChoice();
         },
         AtEditor, OnlyMulti},
        {"an arpeggio type that was given up",
         [](Place& place) {
             place.memory.beginChoice(Choice::ArpeggioType, place.part, {});
             place.memory.setArpeggioType(place.part, 0, 777);
             place.memory.flushReceiveQueue();
             place.memory.giveUpChoice();
         },
         AtEditor, Both, 0},
        {"a multi", [](Place& place) { place.memory.loadPresetMulti(0, 5); }, AtEditor, OnlyMulti},
        {"a multi after an edit of the mix", [](Place& place) { place.memory.loadPresetMulti(0, 5); }, AtEditor,
         OnlyMulti, 1, volume},
        {"a multi after an edit of the tempo",
         [](Place& place) {
             place.part = 0; // All parts share it.
             place.memory.loadPresetMulti(0, 5);
         },
         AtEditor, OnlyMulti, 1, "kArpeggioCommonParam16/kTempo"},
        {"an initial multi", [](Place& place) { place.initialize(false); }, AtEditor, OnlyMulti},
        {"a template", [](Place& place) { place.initialize(true); }, AtEditor, OnlyMulti},
        {"an initial voice", [](Place& place) { place.initializeVoice(); }},
        {"a voice at the device", [](Place& place) { place.chooseAtUnit(place.part); }, AtUnit},
        {"a voice at the device during a compare",
         [](Place& place) {
             place.memory.setPartCompare(place.part, true);
             place.chooseAtUnit(place.part);
         },
         AtUnit},
        {"a voice at the device while one is tried out",
         [](Place& place) {
             place.tryVoices();
             place.chooseAtUnit(place.part);
             place.memory.giveUpChoice();
         },
         AtUnit},
        {"a voice of another part at the device while one is tried out",
         [](Place& place) {
             place.tryVoices();
             place.chooseAtUnit(place.part + 1);
             place.memory.playOwnProgram();
             place.memory.giveUpChoice();
         },
         AtUnit, OnlyMulti, 0},
        {"a voice at the device while a transfer sends something else",
         [](Place& place) {
             ASSERT_TRUE(place.memory.tryAcquireTransfer(TransferHolder::Window));
             place.chooseAtUnit(place.part);
             place.memory.releaseTransfer(TransferHolder::Window);
         },
         AtUnit, OnlyVoice},
        {"an initial voice at the device",
         [](Place& place) {
             place.changeAtUnit();
             place.reportAtUnit(kInitializeVoice);
         },
         AtUnit, OnlyVoice},
        {"a multi at the device",
         [](Place& place) {
             place.changeAtUnit();
             place.reportAtUnit(kChangeMulti);
         },
         AtUnit, OnlyMulti},
        {"a multi at the device during a compare",
         [](Place& place) {
             place.memory.setCompare(true);
             place.changeAtUnit();
             place.reportAtUnit(kChangeMulti);
         },
         AtUnit, OnlyMulti},
        {"a multi that is only stored at the device", [](Place& place) { place.reportAtUnit(kChangeMulti); }, AtUnit,
         OnlyMulti, 0},
    };
    enum Edit {
        OnlyHere,
        Saved, // The file has the edit, too, but the next save replaces it there.
        Opened,
        Fetched, // The device doesn't tell that it was edited there.
    };
    const struct {
        const char* name;
        bool isOnline;
        bool voiceMode;
        Edit how;
    } states[] = {
        {", online", true, false, OnlyHere},
        {", online, voice mode", true, true, OnlyHere},
        {"", false, false, OnlyHere},
        {", voice mode", false, true, OnlyHere},
        {", online, saved", true, false, Saved},
        {", online, voice mode, saved", true, true, Saved},
        {", opened", false, false, Opened},
        {", voice mode, opened", false, true, Opened},
        {", online, fetched", true, false, Fetched},
        {", online, voice mode, fetched", true, true, Fetched},
    };
    QTemporaryDir songs;
    QString song = songs.filePath("song.K1D");
    const auto saveIt = [&](EditorMemory& memory, Edit how) {
        if (how != Saved && how != Opened)
            return;
        ConfirmedMessages messages;
        messages.answer = QMessageBox::Yes; // Another multi was chosen since the last save.
        ZebQObject& application = *memory.applicationObject();
        application.DSL_updateDocumentStatus(song);
        EXPECT_EQ(application.DSL_save(nullptr, 0), S_OK);
        EXPECT_EQ(how == Opened ? application.DSL_loadFile(nullptr, 0, song) : S_OK, S_OK);
    };
    for (const auto& [name, choose, where, modes, copies, edited] : doors) {
        for (const auto& [state, isOnline, voiceMode, how] : states) {
            if ((where == AtUnit && !isOnline) || modes == (voiceMode ? OnlyMulti : OnlyVoice))
                continue;
            SCOPED_TRACE(std::string(name) + state);
            folder.removeRecursively();
            QByteArray own;
            {
                Place place;
                EditorMemory& memory = place.memory;
                if (voiceMode) {
                    place.part = 0;
                    place.framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
                    memory.setValue("kEditorState/kMode", VoiceMode);
                    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
                }
                ASSERT_TRUE(!isOnline || place.framework.goOnline());
                const auto chooseIt = [&] {
                    choose(place);
                    EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
                };
                chooseIt();
                saveIt(memory, how);
                chooseIt();
                memory.core().edited.saveNeededCopiesNow();
                EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
                EXPECT_EQ(names().filter("edited"), QStringList()) << "nothing was edited";
                if (how == Fetched) {
                    place.changeAtUnit();
                    ASSERT_EQ(place.framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
                } else {
                    edit(memory, edited, 33, place.part);
                }
                EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
                folder.removeRecursively(); // removes the copies of transfers
                saveIt(memory, how);
                own = documentOfSounds(memory.core());
                chooseIt();
            }
            EXPECT_EQ(names().size(), copies);
            EXPECT_EQ(read(names().value(0)), copies == 0 ? QByteArray() : own);
        }
    }
}

// The user can also send a sound at the panel, and other programs ask for sounds.
TEST_F(BeforeStartTest, HasWhatASoundReplacesThatTheEditorHasNotAskedFor)
{
    constexpr unsigned char part = 3;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const auto sendAtUnit = [&](unsigned char voiceVolume) {
        using namespace DeviceAddress;
        framework.atUnit([&](SimulatedUnit& unit) {
            const auto change = [&unit](const Address& to, unsigned char value) { // The unit doesn't report this.
                unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, to.high, to.mid, to.low, value, 0xF7});
            };
            change(kCurrentPart, part);
            change(voiceVolumeAtUnit, voiceVolume);
            const Address sound = kPartVoiceHeader.plusLow(part);
            unit.receive(MessageBytes{0xF0, 0x43, 0x20, 0x7F, 0x03, sound.high, sound.mid, sound.low, 0xF7});
        });
        memory.flushReceiveQueue();
        EXPECT_EQ(memory.value("kVoiceCommonParam8/kVolume", part), voiceVolume);
    };
    const auto copiesAfter = [&](const std::function<void()>& happens) {
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        folder.removeRecursively();
        const QByteArray own = documentOfSounds(memory.core());
        happens();
        memory.core().edited.saveNeededCopies();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        EXPECT_TRUE(names().isEmpty() || read(names().front()) == own);
        return names().size();
    };
    edit(memory, cutoff, 33, part);
    EXPECT_EQ(copiesAfter([&] { sendAtUnit(44); }), 1);
    EXPECT_EQ(copiesAfter([&] {
                  sendAtUnit(44);
                  edit(memory, cutoff, 55, part);
              }),
              0)
        << "it was the same sound";
    EXPECT_EQ(copiesAfter([&] {
                  memory.chooseVoice(part, 0x3F, 0x02, 0x07);
                  memory.keepChoice();
              }),
              1);
    sendAtUnit(66);
    EXPECT_EQ(copiesAfter([&] { memory.loadPresetMulti(0, 5); }), 1) << "it may have been edited at the device";
}

// Most devices begin each evening with the mix that they have stored.
TEST_F(BeforeStartTest, HasASoundThatTheDeviceSendsEachEveningOnlyOnce)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    const auto changeAtUnit = [&](unsigned char value) {
        framework.atUnit(
            [&](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kPartVolume, 0, MessageBytes{value}); });
    };
    int preset = 0;
    const auto copiesOfEvening = [&] {
        EXPECT_EQ(framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc), 100);
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        folder.removeRecursively(); // removes the copy of the transfer
        memory.loadPresetMulti(0, ++preset);
        memory.core().edited.saveNeededCopiesNow();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        return names().size();
    };
    changeAtUnit(33);
    EXPECT_EQ(copiesOfEvening(), 1);
    EXPECT_EQ(copiesOfEvening(), 0);
    changeAtUnit(44);
    EXPECT_EQ(copiesOfEvening(), 1);
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    EXPECT_EQ(copiesOfEvening(), 0);
    EXPECT_EQ(copiesOfEvening(), 0);
}

// The device reports a new mix before it gets the voice of the compare. So it still plays the edited one.
TEST_F(BeforeStartTest, HasAnEditedVoiceThatCameBackDuringACompare)
{
    constexpr int part = 3;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    folder.removeRecursively(); // removes the copies of transfers
    edit(memory, cutoff, 33, part);
    memory.setOutputSuspended(true);
    ASSERT_EQ(memory.setPartCompare(part, true), S_OK);
    memory.setOutputSuspended(false);
    QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kChangeMulti, 0, MessageBytes{0}); });
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree() && !fetches.isEmpty(); }));
    EXPECT_EQ(memory.value(cutoff, part), 33);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", part), 1);
    const QByteArray own = documentOfSounds(memory.core());
    memory.loadPresetMulti(0, 5);
    memory.core().edited.saveNeededCopiesNow();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), own);
}

// The fetch brings edits that were made at the panel after the mix was stored there.
TEST_F(BeforeStartTest, HasWhatIsEditedAtTheDeviceWhileItsMixIsFetched)
{
    const std::pair<ZebEditorMidi::Address, ValueAddress> knobs[] = {
        {DeviceAddress::kPartVolume, volume}, {voiceVolumeAtUnit, ValueAddress("kVoiceCommonParam8/kVolume")}};
    for (const auto& [address, setting] : knobs) {
        SCOPED_TRACE(setting.parameter);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        folder.removeRecursively(); // removes the copies of transfers
        QSignalSpy fetches(memory.applicationObject(), &ZebQObject::waitBulk);
        framework.atUnit([&](SimulatedUnit& unit) {
            framework.toUnit = [&, isTurned = false](auto message) mutable {
                if (message[2] == 0x20 && !std::exchange(isTurned, true))
                    unit.setValue(address, 0, MessageBytes{33});
                unit.receive(message);
            };
            unit.storeMulti();
        });
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree() && !fetches.isEmpty(); }));
        EXPECT_EQ(memory.value(setting), 33);
        const QByteArray own = documentOfSounds(memory.core());
        memory.loadPresetMulti(0, 5);
        memory.core().edited.saveNeededCopiesNow();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        ASSERT_EQ(names().size(), 1);
        EXPECT_EQ(read(names().front()), own);
    }
}

// A click on another part keeps the choice. It can come before the device has answered.
TEST_F(BeforeStartTest, HasAnEditedVoiceAlthoughTheChoiceIsKeptBeforeTheDeviceAnswers)
{
    constexpr int part = 3;
    QByteArray own;
    {
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        edit(memory, cutoff, 33, part);
        own = documentOfSounds(memory.core());
        const auto ask = framework.toUnit;
        std::vector<MessageBytes> waiting;
        framework.toUnit = [&](auto message) { waiting.emplace_back(message.begin(), message.end()); };
        QTimer::singleShot(0, [&] {
            memory.keepChoice();
            framework.atUnit([&](SimulatedUnit&) {
                framework.toUnit = ask;
                std::ranges::for_each(waiting, ask);
            });
        });
        EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    }
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), own);
}

// The device has told of the new voice already, but its dump is still on the way.
TEST_F(BeforeStartTest, HasTheSettingsThatWereEditedBeforeTheVoiceHadCome)
{
    constexpr int part = 3;
    for (const ValueAddress setting : {ValueAddress("kMultiPartParam8/kPortamentoTime"),
                                       ValueAddress("kArpeggioPartParam8/kAssignVelocityRateOffsetSf1")}) {
        SCOPED_TRACE(setting.parameter);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, part);
        const auto chooseVoice = [&](int program) {
            EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, program), S_OK);
            memory.keepChoice();
            memory.core().edited.saveNeededCopiesNow();
            EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        };
        std::vector<MessageBytes> requests;
        framework.toUnit = [&](auto message) {
            if (message[2] == 0x20)
                requests.emplace_back(message.begin(), message.end());
            else
                framework.unit.receive(message);
        };
        QTimer::singleShot(100, [&] {
            EXPECT_EQ(requests.size(), 1);
            memory.setValue(setting, 33, part);
            framework.atUnit([&](SimulatedUnit& unit) {
                framework.toUnit = [&unit](auto message) { unit.receive(message); };
                std::ranges::for_each(requests, framework.toUnit);
            });
        });
        chooseVoice(7);
        EXPECT_EQ(memory.value(setting, part), 33);
        folder.removeRecursively(); // removes the copies of the transfer and of the first choice
        chooseVoice(8);
        EXPECT_NE(memory.value(setting, part), 33);
        EXPECT_EQ(names().size(), 1);
    }
}

// A voice brings some settings of its part along, and its arpeggio if the part takes that.
TEST_F(BeforeStartTest, HasTheEditedSettingsThatVoicesReplace)
{
    constexpr int part = 3;
    Framework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& application = *memory.applicationObject();
    memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, part);
    const auto copiesOf = [&](const std::function<void()>& choose) {
        folder.removeRecursively();
        choose();
        memory.keepChoice();
        memory.core().edited.saveNeededCopies();
        EXPECT_EQ(application.faultOfCopy(), "");
        return names().size();
    };
    const auto chooseVoice = [&] {
        memory.chooseVoice(part, 0x3F, 0x02, memory.value("kMultiPartVoice/kProgramNumber", part) == 7 ? 8 : 7);
    };
    const auto chooseMulti = [&] {
        memory.loadPresetMulti(0, 5);
        memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, part);
    };
    QTemporaryDir songs;
    const QString song = songs.filePath("song.K1D");
    const auto saveAs = [&](QString path) {
        ConfirmedMessages messages;
        messages.answer = QMessageBox::Yes; // Another multi was chosen since the last save.
        application.DSL_updateDocumentStatus(path);
        EXPECT_EQ(application.DSL_save(nullptr, 0), S_OK);
    };
    const struct {
        const char* name;
        std::function<void()> happens;
        int copies = 1;
    } meanwhile[] = {
        {"nothing", [] {}},
        {"it was saved", [&] { saveAs(song); }},
        {"it was saved, and opened after another song",
         [&] {
             saveAs(song);
             chooseMulti();
             saveAs(songs.filePath("another.K1D"));
             EXPECT_EQ(application.DSL_loadFile(nullptr, 0, song), S_OK);
         }},
        {"it was stored with the voice", [&] { EXPECT_EQ(memory.storePartVoice(part, 8, 0), S_OK); }, 0},
    };
    EXPECT_EQ(copiesOf(chooseVoice), 0);
    for (const ValueAddress setting : {ValueAddress("kMultiPartParam8/kNoteShift"),
                                       ValueAddress("kArpeggioPartParam8/kAssignVelocityRateOffsetSf1")}) {
        for (const auto& [name, happens, copies] : meanwhile) {
            SCOPED_TRACE(name + std::string(" / ") + std::to_string(setting.parameter));
            memory.setValue(setting, 33, part);
            happens();
            EXPECT_EQ(copiesOf(chooseVoice), copies);
            EXPECT_EQ(copiesOf(chooseVoice), 0);
            memory.setValue(setting, 33, part);
            happens();
            EXPECT_EQ(copiesOf(chooseMulti), 1);
            EXPECT_EQ(copiesOf(chooseVoice), 0);
        }
    }
}

// A voice can also be edited while it is tried out. The next one replaces these edits.
TEST_F(BeforeStartTest, HasTheEditedVoiceThatWasOnlyTriedOut)
{
    constexpr int part = 3;
    const struct {
        const char* name;
        std::function<void(EditorMemory&)> replace;
    } ways[] = {
        {"another one is tried out, and kept",
         [](EditorMemory& memory) {
             memory.chooseVoice(part, 0x3F, 0x02, 0x08);
             memory.keepChoice();
         }},
        {"their own one comes back",
         [](EditorMemory& memory) {
             memory.playOwnProgram();
             memory.giveUpChoice();
         }},
        {"the program ends", [](EditorMemory&) {}},
    };
    for (const bool isOnline : {false, true}) {
        for (const auto& [name, replace] : ways) {
            SCOPED_TRACE(std::string(name) + (isOnline ? ", online" : ""));
            folder.removeRecursively();
            QByteArray tried;
            {
                ConnectedFramework framework;
                EditorMemory& memory = framework.memory();
                ASSERT_TRUE(!isOnline || framework.goOnline());
                ASSERT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
                edit(memory, cutoff, 33, part);
                tried = documentOfSounds(memory.core(), {});
                replace(memory);
            }
            ASSERT_EQ(names().size(), 1);
            EXPECT_EQ(read(names().front()), tried);
        }
    }
}

// Only 30 copies stay. So copies of all voices that were only tried out and edited would push out the own one.
TEST_F(BeforeStartTest, HasTheOwnVoiceAfterManyWereTriedOutAndEdited)
{
    constexpr int part = 3;
    const auto tryVoice = [](EditorMemory& memory, int program) { memory.chooseVoice(part, 0x3F, 0x02, program); };
    const auto tryTypeWithVoice = [](EditorMemory& memory, int number) {
        memory.beginChoice(ZebIMemAPI::Choice::ArpeggioType, part, {});
        memory.setArpeggioType(part, 0, 1001 + number);
    };
    for (const auto& tryNext : {std::function(tryVoice), std::function(tryTypeWithVoice)}) {
        folder.removeRecursively();
        {
            Framework framework;
            EditorMemory& memory = framework.memory();
            memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
            memory.beginChoice(ZebIMemAPI::Choice::ArpeggioType, part, {});
            edit(memory, cutoff, 33, part); // The part still has its own voice.
            for (int sound = 0; sound < 31; ++sound) {
                tryNext(memory, sound);
                EXPECT_NE(memory.value(cutoff, part), 33 + sound);
                edit(memory, cutoff, 34 + sound, part);
            }
            memory.keepChoice();
        }
        const auto hasOwnVoice = [this](const QString& name) {
            Framework reader;
            return reader.memory().loadDocumentData(read(name)) && reader.memory().value(cutoff, part) == 33;
        };
        EXPECT_TRUE(std::ranges::any_of(names(), hasOwnVoice));
    }
}

TEST_F(BeforeStartTest, HasNoCopyOfEachWaveformThatWasChosen)
{
    constexpr ValueAddress waveform{"kVoiceElementParam16/kWaveNumber"};
    constexpr int part = 3;
    Framework framework;
    EditorMemory& memory = framework.memory();
    for (int element = 0; element < 8; ++element) {
        memory.keepChoice();
        memory.beginChoice(ZebIMemAPI::Choice::Waveform, part, {});
        memory.setValue(waveform.ofElement(element), 11 + element, part);
    }
    memory.giveUpChoice();
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_LE(names().size(), 1) << "there may be one of the last";
}

// The part goes on playing its old voice, which is stored nowhere any more.
TEST_F(BeforeStartTest, HasTheVoiceOfAPartAfterAnotherWasStoredInItsPlace)
{
    const auto show = [](EditorMemory& memory, int mode) {
        memory.setValue("kEditorState/kMode", mode);
        memory.applicationObject()->showMode(mode);
    };
    const std::pair<const char*, std::function<void(EditorMemory&)>> ways[] = {
        {"the voice of another part", [](EditorMemory& memory) { memory.storePartVoice(2, 8, 0); }},
        {"in the other mode",
         [&](EditorMemory& memory) {
             show(memory, VoiceMode);
             memory.storePartVoice(0, 8, 0);
             show(memory, MultiMode);
         }},
        {"while another one is tried out",
         [](EditorMemory& memory) {
             memory.chooseVoice(3, 0x3F, 0x02, 0x07);
             memory.storePartVoice(2, 8, 0);
             memory.playOwnProgram();
             memory.giveUpChoice();
         }},
    };
    for (const auto& [name, storeOther] : ways) {
        SCOPED_TRACE(name);
        folder.removeRecursively();
        Framework framework;
        EditorMemory& memory = framework.memory();
        memory.setValue(cutoff, 33, 3);
        ASSERT_EQ(memory.storePartVoice(3, 8, 0), S_OK);
        memory.chooseVoice(3, 0x3F, 0x08, 0x00);
        memory.keepChoice();
        memory.core().edited.saveNeededCopiesNow();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        folder.removeRecursively();
        storeOther(memory);
        EXPECT_EQ(memory.value(cutoff, 3), 33);
        const QByteArray own = documentOfSounds(memory.core());
        memory.chooseVoice(3, 0x3F, 0x02, 0x07);
        memory.keepChoice();
        memory.core().edited.saveNeededCopiesNow();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        ASSERT_EQ(names().size(), 1);
        EXPECT_EQ(read(names().front()), own);
    }
}

TEST_F(BeforeStartTest, HasWhatWasEditedWhileAVoiceOfTheDeviceNeverCame)
{
    constexpr int part = 3;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    memory.core().voiceChanges.setLongestTime(std::chrono::milliseconds(300));
    framework.toUnit = [&](auto message) {
        if (message[2] != 0x20) // a request for a dump
            framework.unit.receive(message);
    };
    framework.chooseAtUnit(part, {0x3F, 0x02, 0x07});
    memory.setValue("kEditorState/kOnline", Offline);
    ASSERT_TRUE(memory.core().voiceChanges.isPending(part));
    edit(memory, cutoff, 33, part);
    ASSERT_TRUE(waitUntil([&] { return !memory.core().voiceChanges.isPending(part); }));
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    folder.removeRecursively(); // removes the copies of transfers
    const QByteArray own = documentOfSounds(memory.core());
    memory.chooseVoice(part, 0x3F, 0x02, 0x09);
    memory.keepChoice();
    memory.core().edited.saveNeededCopiesNow();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), own);
}

// The part's voice takes the new name, too.
TEST_F(BeforeStartTest, HasAnEditedVoiceThatWasSavedAndThenRenamedInItsBank)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_EQ(memory.storePartVoice(3, 8, 0), S_OK);
    memory.setValue(cutoff, 33, 3);
    memory.projectSaved();
    ASSERT_EQ(memory.renameVoice(8, 0, "Other"), S_OK);
    const QByteArray own = documentOfSounds(memory.core());
    memory.chooseVoice(3, 0x3F, 0x02, 0x07);
    memory.keepChoice();
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), own);
}

TEST_F(BeforeStartTest, HasNothingOfAnOpenedSongThatWasNotEdited)
{
    const auto chooseVoice = [](EditorMemory& memory) {
        memory.chooseVoice(3, 0x3F, 0x02, 0x07);
        memory.keepChoice();
    };
    const auto chooseMulti = [](EditorMemory& memory) { memory.loadPresetMulti(0, 7); };
    const struct {
        const char* name;
        std::function<void(EditorMemory&)> make;
        std::function<void(EditorMemory&)> choose;
    } songs[] = {
        {"of a compared preset",
         [](EditorMemory& memory) {
             memory.loadPresetMulti(0, 5);
             memory.setCompare(true);
             memory.setCompare(false);
         },
         chooseMulti},
        {"with an initial voice in a mix",
         [](EditorMemory& memory) { memory.initializePartNormalVoice(3, 1, 1, 1, std::array<char, 8>{}.data()); },
         chooseMulti},
        {"with an initial voice",
         [](EditorMemory& memory) { memory.initializePartNormalVoice(3, 1, 1, 1, std::array<char, 8>{}.data()); },
         chooseVoice},
        {"with an initial mix",
         [](EditorMemory& memory) {
             memory.initializeMixing(1, 0, 1, std::array<char, partSum>{}.data(), std::array<char, 2>{}.data(), false,
                                     false, 1);
         },
         chooseMulti},
    };
    QTemporaryDir home;
    QString path = home.filePath("song.K1D");
    for (const auto& [name, make, choose] : songs) {
        {
            Framework framework;
            ZebQObject& application = *framework.memory().applicationObject();
            make(framework.memory());
            application.DSL_updateDocumentStatus(path);
            ConfirmedMessages messages;
            messages.answer = QMessageBox::Yes; // Another multi was chosen.
            ASSERT_EQ(application.DSL_save(nullptr, 0), S_OK);
        }
        {
            Framework framework;
            EditorMemory& memory = framework.memory();
            ASSERT_EQ(memory.applicationObject()->DSL_loadFile(nullptr, 0, path), S_OK);
            choose(memory);
        }
        EXPECT_EQ(names(), QStringList()) << "a song " << name;
    }
}

// An arpeggio type can bring a voice. Undo then brings back the voice of the type before, but not its edits.
TEST_F(BeforeStartTest, HasTheEditedVoicesThatArpeggioTypesReplace)
{
    constexpr ValueAddress firstType{"kArpeggioPartParam16/kAssignTypeSf1"};
    Framework framework;
    EditorMemory& memory = framework.memory();
    for (const int part : {2, 3}) {
        memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
        memory.setValue(firstType.next(1), 1001, part);
        memory.setValue(cutoff, 33, part);
    }
    memory.setValue("kArpeggioCommonParam8/kIndex", 1);
    EXPECT_NE(memory.value(cutoff, 3), 33);
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    ASSERT_EQ(names().size(), 1);
    ASSERT_TRUE(memory.loadDocumentData(read(names().front())));
    for (const int part : {2, 3})
        EXPECT_EQ(memory.value(cutoff, part), 33);
}

// The user has just answered not to save the song. A copy would lack the user's voices, since New empties their banks.
TEST_F(BeforeStartTest, HasNothingOfASongThatGivesWayToANewOne)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, 3);
    memory.setValue("kArpeggioPartParam16/kAssignTypeSf1", 1001, 3);
    memory.setValue(cutoff, 33, 3);
    ConfirmedMessages messages;
    messages.answer = QMessageBox::No;
    ASSERT_EQ(memory.applicationObject()->DSL_newSession(), S_OK);
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_EQ(names(), QStringList());
}

// After a restart, the editor no longer knows what was edited, and Undo has no steps.
TEST_F(BeforeStartTest, HasWhatWasEditedBeforeTheProgramWasStartedAgain)
{
    constexpr int part = 3;
    const auto chooseVoice = [](EditorMemory& memory) {
        memory.chooseVoice(memory.isVoiceMode() ? 0 : part, 0x3F, 0x02, 0x07);
        memory.keepChoice();
    };
    const auto chooseMulti = [](EditorMemory& memory) { memory.loadPresetMulti(0, 5); };
    const auto showVoiceMode = [](EditorMemory& memory) {
        memory.setValue("kEditorState/kMode", VoiceMode);
        memory.applicationObject()->showMode(VoiceMode);
    };
    const auto editVoice = [](EditorMemory& memory) { memory.setValue(cutoff, 33, memory.isVoiceMode() ? 0 : part); };
    const auto editMix = [](EditorMemory& memory) { memory.setValue(volume, 33, 2); };
    const auto initializeVoice = [](EditorMemory& memory) {
        memory.initializePartNormalVoice(memory.isVoiceMode() ? 0 : part, 1, 1, 1, std::array<char, 8>{}.data());
    };
    const struct {
        const char* name;
        std::function<void(EditorMemory&)> edit;
        std::function<void(EditorMemory&)> choose;
        bool voiceMode = false;
        int copies = 1;
    } evenings[] = {
        {"a voice", editVoice, chooseVoice},
        {"a voice, then another multi", editVoice, chooseMulti},
        {"a voice in voice mode", editVoice, chooseVoice, true},
        {"the effects of an initial voice in voice mode",
         [&](EditorMemory& memory) {
             initializeVoice(memory);
             memory.setValue("kMultiReverbParam8/kReturn", 33);
         },
         chooseVoice, true},
        {"the mix", editMix, chooseMulti},
        {"an audio input", [](EditorMemory& memory) { memory.setValue("kMultiAudioInputPartParam8/kVolume", 33); },
         chooseMulti},
        {"only another voice was chosen", chooseVoice, chooseMulti},
        {"a voice, but nothing replaces it", editVoice, [](EditorMemory&) {}, false, 0},
        {"nothing", [](EditorMemory&) {}, chooseVoice, false, 0},
        {"nothing, but the multi was compared",
         [](EditorMemory& memory) {
             memory.setCompare(true);
             memory.setCompare(false);
         },
         chooseMulti, false, 0},
        {"only an initial voice", initializeVoice, chooseVoice, false, 0},
        {"only an initial voice, then another multi", initializeVoice, chooseMulti, false, 0},
        {"only an initial mix",
         [](EditorMemory& memory) {
             memory.initializeMixing(1, 0, 1, std::array<char, partSum>{}.data(), std::array<char, 2>{}.data(), false,
                                     false, 1);
         },
         chooseMulti, false, 0},
    };
    for (const auto& [name, edit, choose, voiceMode, copies] : evenings) {
        SCOPED_TRACE(name);
        folder.removeRecursively();
        QByteArray project;
        QByteArray inFile;
        QDataStream stream(&project, QIODevice::ReadWrite);
        {
            ConnectedFramework framework;
            EditorMemory& memory = framework.memory();
            chooseMulti(memory);
            if (voiceMode)
                showVoiceMode(memory);
            edit(memory);
            ASSERT_EQ(memory.MAPI_saveViaStream(stream), S_OK);
            inFile = memory.applicationObject()->DSL_savedContent();
        }
        ASSERT_EQ(names(), QStringList());
        stream.device()->seek(0);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_EQ(memory.MAPI_loadViaStream(stream), S_OK);
        memory.applicationObject()->DSL_setSavedContent(inFile);
        const QByteArray own = documentOfSounds(memory.core());
        choose(memory);
        memory.core().edited.saveNeededCopies();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        EXPECT_EQ(names().size(), copies);
        EXPECT_EQ(read(names().value(0)), copies == 0 ? QByteArray() : own);
    }
}

TEST_F(BeforeStartTest, HasEachCopyInTheEndAlthoughTheDiskIsSlowOrFullForAWhile)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const auto replaceEdited = [&](int value) {
        memory.setValue(volume, value, 2);
        memory.loadPresetMulti(0, 5);
        memory.core().edited.saveNeededCopies();
    };
    isDiskBusy = true;
    replaceEdited(1);
    replaceEdited(2);
    EXPECT_EQ(names().filter(".K1D"), QStringList()) << "nobody has waited for the disk";
    isDiskBusy = false;
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_EQ(names().size(), 2);
    {
        const FullDisk full(4096);
        replaceEdited(3);
        EXPECT_NE(memory.applicationObject()->faultOfCopy(), "");
        EXPECT_EQ(names().size(), 2);
    }
    replaceEdited(4);
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_EQ(names().size(), 4);
}

// Saved there, it would be deleted some evenings later.
TEST_F(BeforeStartTest, GivesANewDocumentWhoseVoicesOnlyTheEditorHas)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& application = *memory.applicationObject();
    memory.setValue(volume, 33, 2);
    ASSERT_EQ(memory.renameVoice(8, 3, "Mine"), S_OK);
    ASSERT_EQ(BeforeStart::keep(documentOfSounds(memory.core()), "My Song"), "");
    ASSERT_EQ(memory.renameVoice(8, 3, "Another"), S_OK);
    memory.setValue(volume, 44, 2);
    application.DSL_noteUnchanged();
    application.DSL_setDocumentDirty(false);
    const QString workingFolder = application.DSL_getWorkingDirectry();
    ASSERT_EQ(application.DSL_loadFile(nullptr, 0, folder.filePath(names().value(0))), S_OK);
    EXPECT_EQ(memory.value(volume, 2), 33);
    EXPECT_EQ(application.DSL_documentPath(), "");
    EXPECT_TRUE(application.DSL_documentDirty());
    EXPECT_EQ(application.DSL_getWorkingDirectry(), workingFolder);
    EXPECT_EQ(memory.core().device.voices.state(), VoicesInDevice::OnlyInEditor);

    const QString copy = folder.filePath(names().value(0));
    DialogScript dialogs;
    dialogs.choose(copy)
        .press('\'' + copy + "' is a copy that will be deleted.\r\nPlease choose another name.", QMessageBox::Ok)
        .cancel();
    EXPECT_EQ(application.DSL_save(nullptr, 0), E_ABORT);

    memory.loadPresetMulti(0, 5);
    memory.core().edited.saveNeededCopies();
    EXPECT_EQ(application.faultOfCopy(), "");
    EXPECT_EQ(names().filter("(edited)").size(), 1);
}

// People who go online from a library would find the voice that they tried out, and their own one nowhere.
TEST_F(BeforeStartTest, HasTheOwnVoiceWhileALibraryPlaysAnotherOne)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 33, 3);
    ASSERT_EQ(memory.chooseVoice(3, 0x3F, 0x02, 0x07), S_OK);
    const QByteArray copy = documentOfSounds(memory.core());
    memory.keepChoice();
    ASSERT_TRUE(memory.loadDocumentData(copy));
    EXPECT_EQ(memory.value("kVoiceElementParam8/kFilterCutoffFrequency", 3), 33);
}

// The user's own voice isn't fetched, so what an earlier voice has brought from the device doesn't count any more.
TEST_F(BeforeStartTest, HasTheArpeggioTypeThatWasTakenOverFromTheVoiceBefore)
{
    constexpr int part = 3;
    constexpr ValueAddress type{"kArpeggioPartParam16/kAssignTypeSf1"};
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, part);
    const auto typeOfVoice = [&](int bankLsb, int program) {
        EXPECT_EQ(memory.chooseVoice(part, 0x3F, bankLsb, program), S_OK);
        memory.keepChoice();
        return memory.value(type, part);
    };
    typeOfVoice(0x02, 7);
    ASSERT_EQ(memory.storePartVoice(part, 8, 0), S_OK);
    const int typeBefore = typeOfVoice(0x00, 40);
    ASSERT_NE(typeOfVoice(0x08, 0), typeBefore);
    memory.setValue(type, typeBefore, part);
    memory.core().edited.saveNeededCopiesNow();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    folder.removeRecursively(); // removes the copies of the transfer and of earlier choices
    typeOfVoice(0x02, 9);
    memory.core().edited.saveNeededCopiesNow();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_EQ(names().size(), 1);
}
