/*
 * Checks the arpeggiator page of a part in two settings. ArpeggiatorPage holds the bare page,
 * writes parameters into the memory and reads back what the widgets show. ArpeggiatorInWindow
 * opens the page inside the editor window, where copy, paste, undo and the information text go
 * through the window and the system clipboard. A test sets values, picks a part or an arpeggio by
 * clicking, runs a command and compares. Some effects arrive through the event loop, so those
 * steps use waitUntil.
 */
#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"
#include "mainEditor_addon/tests/host_window.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

const QString sfFormat = "application/x-drevan-unit_kv-part-common-arpeggiator-sf";
const QString pageFormat = "application/x-drevan-unit_kv-part-common-arpeggiator";

struct ArpeggiatorPage : testing::Test {
    ArpeggiatorPage()
    {
        // The page gets its memory first and then a part. Part 2 is also the default of set(), so
        // values written without a part land on the one shown.
        page.setMemAPI(&memory);
        page.setPart(2);
    }

    void set(const QString& name, int value, int part = 2) { setNamedValue(memory, name, value, part); }
    std::string texts()
    {
        QStringList texts;
        for (const char* label : {"labelBank", "labelCategory", "labelSubCategory", "labelNumber", "labelName"})
            texts.append(page.findChild<CExpress*>(label)->text());
        return texts.join('|').toStdString();
    }
    // isHidden asks about the widget's own state, which works although the fixture does not show
    // the page; isVisible would be false for each control here.
    bool isShown(const char* name) { return !page.findChild<QWidget*>(name)->isHidden(); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    PartCommonArpeggiator page{nullptr};
};

// The page as the user opens it, with the values of one of its arpeggios.
struct ArpeggiatorInWindow : testing::Test {
    struct Sf {
        int type;
        int velocityRate;
        int gateTimeRate;
        bool operator==(const Sf&) const = default;
    };

    ArpeggiatorInWindow()
    {
        // The clipboard belongs to the process and outlives the fixture, so what an earlier test
        // copied must not decide whether pasting is possible.
        QGuiApplication::clipboard()->clear();
        editor.setValue("kEditorState/kMode", MultiMode);
        // choose() selects a part of a multi, so the selection has to have left voice mode first.
        waitUntil([this] { return !editor.window.selection().voiceMode(); });
        choose(0);
    }

    void choose(int part)
    {
        editor.window.selectMultiPart(part);
        click("selectPartCommonArpeggiator");
    }
    void click(const char* button) { editor.window.findChild<QAbstractButton*>(button)->click(); }
    static ValueAddress type(int sf) { return ValueAddress("kArpeggioPartParam16/kAssignTypeSf1").next(sf); }
    // Indexed by the bool "last" of set() and get(): false picks the first arpeggio, true the
    // fifth, the same pair that type() gets as 0 and 4.
    static constexpr ValueAddress velocityRates[] = {"kArpeggioPartParam8/kAssignVelocityRateOffsetSf1",
                                                     "kArpeggioPartParam8/kAssignVelocityRateOffsetSf5"};
    static constexpr ValueAddress gateTimeRates[] = {"kArpeggioPartParam8/kAssignGateTimeRateOffsetSf1",
                                                     "kArpeggioPartParam8/kAssignGateTimeRateOffsetSf5"};
    void set(bool last, const Sf& sf, int part)
    {
        editor.setValue(type(last ? 4 : 0), sf.type, part);
        editor.setValue(velocityRates[last], sf.velocityRate, part);
        editor.setValue(gateTimeRates[last], sf.gateTimeRate, part);
    }
    Sf get(bool last, int part)
    {
        return {editor.value(type(last ? 4 : 0), part), editor.value(velocityRates[last], part),
                editor.value(gateTimeRates[last], part)};
    }
    static bool isCopied(const QString& format) { return QGuiApplication::clipboard()->mimeData()->hasFormat(format); }

    EditorWindow<Framework> editor;
};

} // namespace

TEST_F(ArpeggiatorPage, NamesTheArpeggio)
{
    // Type 0 is Off and shows a dash in place of a number, while 615 and 6633 appear as the number
    // itself.
    const std::pair<int, const char*> types[] = {{615, "Preset|ApKb|Genrl|615|Up 16th"},
                                                 {0, "Preset|---|---|-|Off"},
                                                 {6633, "Preset|NoAsg|NoAsg|6633|Silence 4 Bars"}};
    for (const auto& [type, expected] : types) {
        set("FEkArpeggioPartParam16/kAssignTypeSf1", type);
        EXPECT_EQ(texts(), expected);
    }
}

TEST_F(ArpeggiatorPage, NamesTheVoice)
{
    constexpr ValueAddress name{"kVoiceCommon/kName"};
    memory.MAPI_setStringParam(name.element, name.parameter, 2, "Meadow");
    EXPECT_TRUE(
        waitUntil([&] { return page.findChild<CLabelDisplay*>("labelVoiceName")->text().trimmed() == "Meadow"; }));
}

TEST_F(ArpeggiatorPage, ShowsTheOneThatIsSelected)
{
    // The same dial must follow three values: 110 for the first arpeggio of part 2, 120 for its
    // fourth and 130 for the fourth of part 7.
    const auto& velocityRate = *page.findChild<CPopupDial*>("dialVeloRate");
    set("FEkArpeggioPartParam8/kAssignVelocityRateOffsetSf1", 110);
    set("FEkArpeggioPartParam8/kAssignVelocityRateOffsetSf4", 120);
    set("FEkArpeggioPartParam8/kAssignVelocityRateOffsetSf4", 130, 7);
    set("FEkArpeggioPartParam16/kAssignTypeSf4", 0);
    EXPECT_EQ(velocityRate.value(), 110);
    set("00kArpeggioCommonParam8/kIndex", 3);
    EXPECT_EQ(velocityRate.value(), 120);
    EXPECT_EQ(texts(), "Preset|---|---|-|Off");
    EXPECT_TRUE(page.findChild<CRadioButton*>("btnArp4")->isChecked());
    page.setPart(7);
    EXPECT_EQ(velocityRate.value(), 130);
}

TEST_F(ArpeggiatorPage, ShowsWhatModeAndTempoCallFor)
{
    // With kMidiSync 2 the source decides: 0 gives the dial, 1 the external label. In the other
    // rows the source points the other way than the expected result, so going by the source alone
    // would fail.
    const struct {
        int mode;
        int online;
        int midiSync;
        int source;
        const char* shown;
    } cases[] = {
        {MultiMode, Offline, 1, 1, "onoffArpCommonSw dialTempo"},
        {MultiMode, Online, 1, 0, "onoffArpCommonSw labelTempoExternal"},
        {MultiMode, Online, 2, 0, "onoffArpCommonSw dialTempo"},
        {VoiceMode, Online, 2, 1, "labelTempoExternal"},
        {VoiceMode, Online, 0, 1, "dialTempo"},
    };
    for (const auto& [mode, online, midiSync, source, expected] : cases) {
        set("00kEditorState/kMode", mode);
        set("00kEditorState/kOnline", online);
        set("00kSystemSeqParam8/kMidiSync", midiSync);
        set("00kEditorState/kTempoInternalExternal", source);
        // The check stands before setPart: the first pass sees how the controls follow the new
        // values, the second whether they are still right after part 2 was bound again.
        for (const int part : {2, 3}) { // binding shows all controls
            QStringList shown;
            for (const char* name : {"onoffArpCommonSw", "dialTempo", "labelTempoExternal"})
                if (isShown(name))
                    shown.append(name);
            EXPECT_EQ(shown.join(' '), expected) << part;
            page.setPart(part);
        }
    }
}

TEST_F(ArpeggiatorInWindow, CopiesThePageUntilAnArpeggioIsClicked)
{
    const QAction& paste = editor.host.addEntry("&Edit", "&Paste");
    editor.window.doCopy();
    EXPECT_TRUE(isCopied(pageFormat));
    click("btnArp1");
    editor.window.doCopy();
    EXPECT_TRUE(isCopied(sfFormat));
    choose(1);
    // The clipboard holds a single arpeggio while the page as a whole is chosen again, so nothing
    // fits the paste until btnArp2 is clicked.
    EXPECT_TRUE(waitUntil([&] { return !paste.isEnabled(); }));
    click("btnArp2");
    EXPECT_TRUE(waitUntil([&] { return paste.isEnabled(); }));
    choose(1);
    editor.window.doCopy();
    EXPECT_TRUE(isCopied(pageFormat));
}

TEST_F(ArpeggiatorInWindow, CarriesAnArpeggioToAnotherPlaceAndPart)
{
    const Sf copied{12, 90, 80};
    const Sf before{34, 100, 101};
    set(false, copied, 0);
    set(true, before, 3);
    click("btnArp1");
    editor.window.doCopy();
    choose(3);
    click("btnArp5");
    // 100 is what the fifth arpeggio of part 3 was given, against 90 for the copied one, so the
    // dial tells that the page has arrived there before the paste.
    waitUntil([this] { return editor.window.findChild<CPopupDial*>("dialVeloRate")->value() == 100; });
    editor.window.doPaste();
    EXPECT_EQ(get(true, 3), copied);
    EXPECT_EQ(get(false, 0), copied);
    editor.window.doUndo();
    EXPECT_EQ(get(true, 3), before);

    const QByteArray bytes = QGuiApplication::clipboard()->mimeData()->data(sfFormat);
    // Data that are empty, cut to 11 bytes or one byte too long must be refused and leave the
    // target as the undo left it.
    for (const QByteArray& broken : {QByteArray(), bytes.first(11), bytes + '\0'}) {
        auto* data = new QMimeData;
        data->setData(sfFormat, broken);
        // The clipboard takes ownership of the QMimeData, so each round needs a new object and
        // nothing deletes it here.
        QGuiApplication::clipboard()->setMimeData(data);
        editor.window.doPaste();
        EXPECT_EQ(get(true, 3), before);
    }
}

TEST_F(ArpeggiatorInWindow, CarriesThePageWithoutTheNameOfItsVoice)
{
    constexpr ValueAddress swing{"kArpeggioPartParam8/kSwing"};
    constexpr ValueAddress name{"kVoiceCommon/kName"};
    const auto nameOf = [&](short part) {
        QString text;
        editor.framework.memory().MAPI_getStringParam(name.element, name.parameter, part, text);
        return text.trimmed();
    };
    editor.framework.memory().MAPI_setStringParam(name.element, name.parameter, 0, "Copied");
    editor.setValue(type(0), 12, 0);
    editor.setValue(swing, 90, 0);
    editor.window.doCopy();
    // Read before the paste, because the name of the target part must be the same afterwards
    // although the rest of the page arrives.
    const QString before = nameOf(3);
    choose(3);
    editor.window.doPaste();
    EXPECT_EQ(editor.value(type(0), 3), 12);
    EXPECT_EQ(editor.value(swing, 3), 90);
    EXPECT_EQ(nameOf(3), before);
}

TEST_F(ArpeggiatorInWindow, TellsAboutTheArpeggio)
{
    const auto& information = *editor.window.findChild<CLabelDisplay*>("info");
    const auto tells = [&](const QString& text) {
        return waitUntil([&] { return information.text().startsWith(text); });
    };
    for (const int part : {0, 4})
        editor.setValue(type(0), 0, part);
    editor.window.findChild<CLabelDisplay*>("labelArpLibrary")->showInformation();
    EXPECT_TRUE(tells("Part1 - ARP1\n  ---\n  Preset : -\n  Off\n"));
    // Parts are counted from 1 in the text, so index 4 appears as Part5; voice mode drops the part
    // from the heading.
    editor.window.selectMultiPart(4);
    EXPECT_TRUE(tells("Part5 - ARP1\n  ---\n"));
    editor.setValue("kEditorState/kMode", VoiceMode);
    EXPECT_TRUE(tells("ARP1\n"));
}
