#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QClipboard>
#include <QDir>
#include <QGuiApplication>
#include <QMimeData>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/navigation/TreePart.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/notifiers.h"
#include "support/confirmed_messages.h"
#include "support/witness.h"
#include "utilities/directories.h"

namespace {

enum Mode { Voice, Multi = 5 };

const QString noteShift = "FEkMultiPartParam8/kNoteShift";
const QString detune = "FEkMultiPartParam8/kDetune"; // only of the multi mode

struct PageClipboard : testing::Test {
    PageClipboard()
    {
        QGuiApplication::clipboard()->clear();
        window.Attach(&memory);
        setMode(Multi);
    }

    void setMode(Mode mode)
    {
        set("00kEditorState/kMode", mode);
        ASSERT_TRUE(waitUntil([&] { return window.selection().voiceMode() == (mode == Voice); }));
    }
    void choose(int part, const char* button)
    {
        window.selectMultiPart(part);
        QTest::mouseClick(tree.findChild<QAbstractButton*>(button), Qt::LeftButton);
        letPass(20);
    }
    IMemAPI::TSingleBaseAddress address(const QString& name, int part, int element)
    {
        CSimpleNotifier notifier;
        notifier.setNamedAddress(name);
        memory.assignPartElementContext2(&notifier, part, element);
        return notifier;
    }
    void set(const QString& name, int value, int part = 0, int element = 0)
    {
        const auto [group, channel, parameter] = address(name, part, element);
        memory.MAPI_setIndParam(group, parameter, channel, value, ~0U, IMemAPI::DefaultPostAction);
    }
    void setText(const QString& name, const QString& text, int part)
    {
        const auto [group, channel, parameter] = address(name, part, 0);
        memory.MAPI_setStringParam(group, parameter, channel, text);
    }
    QString text(const QString& name, int part)
    {
        QString text;
        const auto [group, channel, parameter] = address(name, part, 0);
        memory.MAPI_getStringParam(group, parameter, channel, text);
        return text.trimmed();
    }
    int value(const QString& name, int part, int element = 0)
    {
        const auto [group, channel, parameter] = address(name, part, element);
        return memory.MAPI_getIndParam(group, parameter, channel, false, nullptr);
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    MainEditorIEditorExtensions window{nullptr, nullptr};
    TreeAndInfo& pane = *window.findChild<TreeAndInfo*>();
    TreePart& tree = *pane.findChild<TreePart*>();
};

} // namespace

TEST_F(PageClipboard, CarriesAPageToAnotherPart)
{
    const QString voiceName = "FEkVoiceCommon/kName";
    const QString middleGain = "FEkMultiPartEqParam8/kEqMidGain";
    const QString tuningName = "FDkSystemMicroTuning/kName"; // of all parts
    set(noteShift, 70, 0);
    set(middleGain, 60, 0);
    setText(voiceName, "Copied", 0);
    const QString tuning = text(tuningName, 0);
    choose(0, "selectPartCommonGeneral");
    EXPECT_FALSE(pane.canPastePage());
    ASSERT_TRUE(pane.canCopyPage());
    pane.copyPage();

    choose(4, "selectPartCommonGeneral");
    setText(tuningName, "Other", 0);
    ASSERT_TRUE(pane.canPastePage());
    pane.pastePage();
    EXPECT_EQ(value(noteShift, 4), 70);
    EXPECT_EQ(value(middleGain, 4), 60);
    EXPECT_EQ(text(voiceName, 4), "Copied");
    EXPECT_EQ(text(tuningName, 0), "Other");
    EXPECT_EQ(value(noteShift, 0), 70);
    EXPECT_NE(memory.canUndoRedo(true), S_OK);
}

TEST_F(PageClipboard, CarriesAnArpeggioWithoutTheVoiceThatItWouldChoose)
{
    const QString type = "FEkArpeggioPartParam16/kAssignTypeSf1";
    const QString cutoff = "FCkVoiceElementParam8/kFilterCutoffFrequency";
    constexpr int from = 0, to = 4;
    set(type, 1001, from);
    for (const int part : {from, to})
        set("FEkMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
    set(cutoff, 44, to);
    choose(from, "selectNormalPartCommon");
    pane.copyPage();
    choose(to, "selectNormalPartCommon");
    Witness witness(memory);
    pane.pastePage();
    EXPECT_EQ(witness.changesBut({"voices/4", "multi/parts/4/*", "arpeggio/parts/4/*", "edited/voices/4"}), "");
    EXPECT_EQ(value(type, to), 1001);
    EXPECT_EQ(value(cutoff, to), 44);

    set(type, 1002, to);
    EXPECT_NE(value(cutoff, to), 44) << "when people choose a type, it does";
}

TEST_F(PageClipboard, CarriesAnElementWithItsWaveform)
{
    const std::pair<QString, int> values[] = {
        {"FCkVoiceElementParam16/kWaveNumber", 12},
        {"FCkVoiceElementParam8/kCoarseTune", 70},
    };
    for (const auto& [name, number] : values) {
        set(name, number, 2, 1);
        set(name, 0, 2, 6);
    }
    choose(2, "selectElement2");
    pane.copyPage();
    choose(2, "selectElement7");
    ASSERT_TRUE(pane.canPastePage());
    pane.pastePage();
    for (const auto& [name, number] : values)
        EXPECT_EQ(value(name, 2, 6), number) << name.toStdString();
}

// While an element is pasted, the old values that it still has would limit the new ones.
TEST_F(PageClipboard, CarriesWhatTheOldValuesOfAnElementWouldLimit)
{
    constexpr const char* names[] = {"kLevelScalingBreakPoint1",
                                     "kLevelScalingBreakPoint2",
                                     "kLevelScalingBreakPoint3",
                                     "kLevelScalingBreakPoint4",
                                     "kEqType",
                                     "kEq1Frequency"};
    const struct {
        const char* button;
        int element;
        QList<int> values;
    } low{"selectElement2", 1, {10, 20, 30, 40, 0, 60}}, high{"selectElement7", 6, {80, 90, 100, 110, 1, 200}};
    const auto nameOf = [&](int place) { return QStringLiteral("FCkVoiceElementParam8/%1").arg(names[place]); };
    const auto valuesOf = [&](int element) {
        QList<int> values;
        for (int place = 0; place < int(std::size(names)); ++place)
            values.append(value(nameOf(place), 2, element));
        return values;
    };
    for (const auto& [from, to] : {std::pair(low, high), std::pair(high, low)}) {
        for (const int place : {0, 1, 2, 3, 4, 5})
            set(nameOf(place), low.values[place], 2, low.element);
        for (const int place : {3, 2, 1, 0, 4, 5})
            set(nameOf(place), high.values[place], 2, high.element);
        ASSERT_EQ(valuesOf(to.element), to.values);
        choose(2, from.button);
        pane.copyPage();
        choose(2, to.button);
        pane.pastePage();
        EXPECT_EQ(valuesOf(to.element), from.values);
        set(nameOf(0), from.values[1] + 5, 2, to.element);
        EXPECT_LT(value(nameOf(0), 2, to.element), from.values[1]) << "people cannot move one point past the next";
    }
}

TEST_F(PageClipboard, CarriesAllElementsEachToItsOwnPlace)
{
    const std::pair<QString, int> values[] = {
        {"FCkVoiceElementParam16/kWaveNumber", 12},
        {"FCkVoiceElementParam8/kVelocityLimitLow", 40},
        {"FCkVoiceElementParam8/kElementAssign", 0},
    };
    for (const auto& [name, first] : values)
        for (int element = 0; element < 8; ++element) {
            set(name, first + element % 2, 2, element);
            set(name, first + 1, 3, element);
        }
    choose(2, "selectNormalElementAll");
    pane.copyPage();
    choose(3, "selectNormalElementAll");
    ASSERT_TRUE(pane.canPastePage());
    pane.pastePage();
    for (const auto& [name, first] : values)
        for (int element = 0; element < 8; ++element)
            EXPECT_EQ(value(name, 3, element), first + element % 2) << name.toStdString() << element;
}

TEST_F(PageClipboard, CarriesBothInsertionEffectsAndNoRoutesOfKeysThatAreNotShown)
{
    const QString route = "FCkVoiceElementParam8/kInsertionEffectSwitch";
    const QString type = "FCkVoiceInsertionBlockParam16/kTypeIndex";
    const QString parameter = "FCkVoiceInsertionBlockParam16/kParameter1";
    constexpr int from = 3, to = 5;
    enum { A, B };
    for (const int part : {from, to})
        set("FEkVoiceCommon/kType", 1, part);
    for (const int effect : {A, B}) {
        set(type, 5 + effect, from, effect);
        set(parameter, value(parameter, from, effect) + 1 + effect, from, effect);
    }
    set(route, 1, from, 0);
    set(route, 0, to, 0);
    set("00kEditorState/kSelectElement", 12);

    choose(from, "selectPartCommonEffect");
    pane.copyPage();
    choose(to, "selectPartCommonEffect");
    QTest::mouseClick(window.findChild<QAbstractButton*>("selectInsertionEffectB"), Qt::LeftButton);
    pane.pastePage();
    for (const int effect : {A, B})
        for (const QString& name : {type, parameter})
            EXPECT_EQ(value(name, to, effect), value(name, from, effect)) << name.toStdString() << effect;
    EXPECT_EQ(value(route, to, 0), 0);
}

TEST_F(PageClipboard, OffersACopyOnlyToTheSamePagesOfTheSameKindOfVoice)
{
    struct Place {
        int part;
        const char* button;
    };
    constexpr int drumPart = 9;
    const struct {
        Place from;
        Place to;
        bool offered;
    } cases[] = {
        {{0, "selectPartCommonGeneral"}, {1, "selectPartCommonGeneral"}, true},
        {{0, "selectPartCommonGeneral"}, {1, "selectNormalPartCommon"}, false},
        {{0, "selectNormalPartCommon"}, {1, "selectNormalPartCommon"}, true},
        {{0, "selectNormalPartCommon"}, {1, "selectPartCommonGeneral"}, false},
        {{0, "selectPartCommonGeneral"}, {drumPart, "selectPartCommonGeneral"}, false},
        {{drumPart, "selectPartCommonGeneral"}, {0, "selectPartCommonGeneral"}, false},
        {{drumPart, "selectPartCommonGeneral"}, {drumPart, "selectPartCommonGeneral"}, true},
    };
    set("FEkVoiceCommon/kType", 1, drumPart);
    for (const auto& [from, to, offered] : cases) {
        choose(from.part, from.button);
        pane.copyPage();
        choose(to.part, to.button);
        EXPECT_EQ(pane.canPastePage(), offered) << from.button << from.part << " to " << to.button << to.part;
    }
}

TEST_F(PageClipboard, KeepsWhatOnlyTheOtherModeShows)
{
    set(noteShift, 70);
    set(detune, 130);
    choose(0, "selectPartCommonGeneral");
    pane.copyPage();
    for (const Mode mode : {Voice, Multi}) {
        setMode(mode);
        set(noteShift, 64);
        set(detune, 128);
        choose(0, "selectPartCommonGeneral");
        pane.pastePage();
        EXPECT_EQ(value(noteShift, 0), 70);
        EXPECT_EQ(value(detune, 0), mode == Multi ? 130 : 128);
    }
}

// Played alone, a kit may still have them of the voice before.
TEST_F(PageClipboard, CarriesNoSettingsThatAKitLacks)
{
    const std::pair<QString, int> settings[] = {{"FEkMultiPartParam8/kPartMode", 0}, {noteShift, 70}};
    const auto chooseKit = [this] {
        memory.changePartProgram(0, 63, 32, 0, true, false);
        ASSERT_TRUE(waitUntil([this] { return tree.showsDrumVoice(); }));
    };
    chooseKit();
    setMode(Voice);
    for (const auto& [name, number] : settings)
        set(name, number);
    chooseKit();
    choose(0, "selectPartCommonGeneral");
    pane.copyPage();
    setMode(Multi);
    choose(0, "selectPartCommonGeneral");
    ASSERT_TRUE(waitUntil([this] { return pane.canPastePage(); }));
    pane.pastePage();
    for (const auto& [name, number] : settings)
        EXPECT_NE(value(name, 0), number) << name.toStdString();
}

// Undo can't go back to before a paste.
TEST_F(PageClipboard, PastesOverEditedSoundsOnlyWithACopyOfThem)
{
    const QString pan = "FEkMultiPartParam8/kPan";
    const QString cutoff = "FCkVoiceElementParam8/kFilterCutoffFrequency";
    const QString gateTime = "FEkArpeggioPartParam8/kAssignGateTimeRateOffsetSf1";
    constexpr int from = 1, to = 4, other = 6;
    const auto copyTo = [this](int part, bool isPage, const std::function<void()>& meanwhile = [] {}) {
        const auto go = [&](int to) { isPage ? choose(to, "selectPartCommonGeneral") : window.selectMultiPart(to); };
        go(from);
        window.doCopy();
        meanwhile();
        go(part);
        window.doPaste();
    };
    const struct {
        const char* what;
        std::function<void()> edit;
        bool isPage;
        bool isCopied;
    } rows[] = {
        {"a part over one that nobody has edited", [&] { set(pan, 33, other); }, false, false},
        {"a part over its settings", [&] { set(pan, 33, to); }, false, true},
        {"a part over its arpeggio", [&] { set(gateTime, 33, to); }, false, true},
        {"a part over its voice", [&] { set(cutoff, 33, to); }, false, true},
        {"a part over its settings, after another paste",
         [&] {
             set(pan, 33, to);
             copyTo(other, false);
         },
         false, true},
        {"a part over an edited voice that only a paste has left",
         [&] {
             const int before = value(cutoff, from);
             set(cutoff, 33, from);
             copyTo(to, false, [&] { set(cutoff, before, from); });
         },
         false, true},
        {"a page over one that nobody has edited", [&] { set(cutoff, 33, other); }, true, false},
        {"a page over its settings", [&] { set(noteShift, 33, to); }, true, true},
    };
    QDir folder(NS_Utilities::documentsFolder() + "/Before Start");
    const auto takeCopies = [&] {
        memory.core().edited.saveNeededCopiesNow();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        QByteArrayList copies;
        for (const QString& name : folder.entryList(QDir::Files)) {
            QFile copy(folder.filePath(name));
            EXPECT_TRUE(copy.open(QIODevice::ReadOnly));
            copies += copy.readAll();
        }
        folder.removeRecursively();
        return copies;
    };
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    memory.loadPresetMulti(0, 5);
    set(cutoff, 33, from);
    copyTo(to, false);
    takeCopies();
    memory.chooseVoice(to, 0x3F, 0x02, 0x07);
    memory.keepChoice();
    EXPECT_EQ(takeCopies().size(), 1) << "the pasted voice is edited, too";
    for (const bool isSaved : {false, true}) { // The next save would replace the edit in the file, too.
        for (const auto& [what, edit, isPage, isCopied] : rows) {
            SCOPED_TRACE(what);
            memory.loadPresetMulti(0, 5);
            set(noteShift, 70, from);
            edit();
            if (isSaved)
                memory.projectSaved();
            takeCopies();
            const QByteArray own = documentOfSounds(memory.core());
            copyTo(to, isPage);
            EXPECT_EQ(value(noteShift, to), value(noteShift, from));
            EXPECT_EQ(takeCopies(), isCopied ? QByteArrayList{own} : QByteArrayList());
        }
    }
    setMode(Voice);
    const struct {
        const char* page;
        QString setting;
    } pages[] = {{"selectPartCommonGeneral", noteShift}, {"selectPartCommonArpeggiator", gateTime}};
    for (const auto& [page, setting] : pages) {
        SCOPED_TRACE(page);
        choose(0, page);
        pane.copyPage();
        for (const bool isFetched : {false, true}) {
            set(setting, 33);
            if (isFetched) { // Then it may have been edited at the device.
                memory.core().comparison.resetReferences();
                memory.core().edited.noteFetched(KnownDevice::voice(0, true));
            }
            const QByteArray own = documentOfSounds(memory.core());
            pane.pastePage();
            EXPECT_NE(value(setting, 0), 33);
            EXPECT_EQ(takeCopies(), QByteArrayList{own});
        }
    }
}

TEST_F(PageClipboard, PastesNothingOfABrokenCopy)
{
    const QString type = "application/x-drevan-unit_kv-part-common-general";
    choose(0, "selectPartCommonGeneral");
    pane.copyPage();
    const QByteArray copied = QGuiApplication::clipboard()->mimeData()->data(type);
    const auto isOffered = [&](const QByteArray& bytes) {
        auto* data = new QMimeData;
        data->setData(type, bytes);
        QGuiApplication::clipboard()->setMimeData(data);
        return pane.canPastePage();
    };
    EXPECT_TRUE(isOffered(copied));
    for (int length = 0; length < copied.size(); ++length)
        EXPECT_FALSE(isOffered(copied.first(length))) << length;

    constexpr int count = 8;
    constexpr int firstNameLength = 16;
    for (const int place : {count, firstNameLength})
        for (const char* number : {"\xff\xff\xff\x7f", "\xff\xff\xff\xff"}) {
            QByteArray bytes = copied;
            EXPECT_FALSE(isOffered(bytes.replace(place, 4, number, 4))) << place;
        }
}
