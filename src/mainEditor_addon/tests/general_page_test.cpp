/*
 * Tests the general page of a part over the framework's memory: values are written by name, and
 * the page's controls are found by object name and read back. The fixture binds the page to part 3
 * and shows it; some tests then move it to another part, a drum voice or another mode. Many
 * results are expected at once, while others are awaited with waitUntil() or follow
 * processEvents(). Two tests judge by the pixels of the grabbed page.
 */
#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/part_pages/PartCommonGeneral.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/equalizer/C3BandEqCurve.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

// The numbers matter, as they are written to kMode unchanged.
enum Mode { Voice, Multi = 5 };
constexpr int part = 3;

struct GeneralPage : testing::Test {
    GeneralPage()
    {
        page->setMemAPI(&memory);
        page->setPart(part);
        page->show();
    }

    // With "FE" for the part that the page shows.
    IMemAPI::TSingleAddress address(QString name, int ofPart = part)
    {
        // The part becomes two hexadecimal digits, so part 9 turns "FEkMultiPartParam8" into
        // "09kMultiPartParam8". A name without "FE", such as "0002kSystemMicroTuning/kName", stays
        // as it is and the part has no effect.
        name.replace("FE", QStringLiteral("%1").arg(ofPart, 2, 16, QLatin1Char('0')));
        IMemAPI::TCompleteAddress result;
        memory.MAPI_parse(result, &name);
        // at(0) needs a name that the memory can resolve to at least one entry.
        return result.entries.at(0);
    }
    void write(const QString& name, int value, int ofPart = part)
    {
        // The base address unpacks with the channel before the parameter, but MAPI_setIndParam()
        // takes the parameter first. Mixing them up would still compile.
        const auto [element, channel, parameter] = IMemAPI::TSingleBaseAddress(address(name, ofPart));
        memory.MAPI_setIndParam(element, parameter, channel, value, ~0U, IMemAPI::DefaultPostAction);
    }
    void set(const QString& name, int value, int ofPart = part) { setNamedValue(memory, name, value, ofPart); }
    template <class Widget = QWidget> Widget& control(const char* name) { return *page->findChild<Widget*>(name); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    // Comes after the framework, so the page is gone before the memory it uses.
    std::unique_ptr<PartCommonGeneral> page = std::make_unique<PartCommonGeneral>(nullptr);
};

} // namespace

TEST_F(GeneralPage, ControlsFollowThePart)
{
    set("FEkMultiPartParam8/kNoteShift", 70);
    set("FEkMultiPartParam8/kNoteShift", 50, 9);
    EXPECT_EQ(control<CPopupDial>("noteShift").value(), 70);
    page->setPart(9);
    EXPECT_EQ(control<CPopupDial>("noteShift").value(), 50);
    control<CPopupDial>("noteShift").setValue(51);
    const auto shift = address("FEkMultiPartParam8/kNoteShift", 9);
    // Asks the memory and not the dial: the 51 must have reached part 9, while part 3 keeps its
    // 70.
    EXPECT_EQ(memory.MAPI_getIndParam(shift.element, shift.parameter, 9, false, nullptr), 51);
    EXPECT_EQ(memory.MAPI_getIndParam(shift.element, shift.parameter, part, false, nullptr), 70);
}

TEST_F(GeneralPage, ShowsWhatModeVoiceTypeAndOutputCallFor)
{
    // One control for each rule.
    const std::initializer_list<const char*> controls = {
        "volume",   "pitchBend", "partMode", "filterSustainLevel", "noteLimit",
        "dryLevel", "revSend",   "detune",   "noteShift",          "labelMicroTuningName"};
    // In Multi mode, output 3 hides dryLevel and revSend, while 0 and 25 hide neither. In Voice
    // mode the same output 3 leaves revSend visible, so the mode has a say in the output rule.
    const struct {
        Mode mode;
        bool drum;
        int output;
        QStringList hidden;
    } cases[] = {
        {Multi, false, 0, {}},
        {Multi, false, 25, {}},
        {Multi, false, 3, {"dryLevel", "revSend"}},
        {Multi, true, 0, {"partMode", "filterSustainLevel", "labelMicroTuningName"}},
        {Voice, false, 3, {"filterSustainLevel", "noteLimit", "dryLevel", "detune"}},
        {Voice,
         true,
         3,
         {"partMode", "filterSustainLevel", "noteLimit", "dryLevel", "detune", "noteShift", "labelMicroTuningName"}},
    };
    for (const auto& [mode, drum, output, expected] : cases) {
        set("FEkMultiPartParam8/kOutputSelect", output, 4);
        set("00kEditorState/kMode", mode);
        page->setDrumVoice(drum);
        page->setPart(4); // binding the controls shows them all
        QStringList hidden;
        for (const char* name : controls)
            if (!control(name).isVisible())
                hidden += name;
        EXPECT_EQ(hidden, expected) << mode << drum << output;
    }
}

TEST_F(GeneralPage, LowersASubCategoryWithItsMainOneAndUndoesBoth)
{
    // Both pairs of categories follow the same rules, so the names of values and controls are put
    // together from the number.
    for (const QString number : {"1", "2"}) {
        const QString mainName = "FEkVoiceCommonParam8/kVoiceCategory" + number + "Main";
        const QString subName = "FEkVoiceCommonParam8/kVoiceCategory" + number + "Sub";
        auto& mainList = control<CVPopup>(qPrintable("category" + number));
        const auto& subList = control<CVPopup>(qPrintable("subCategory" + number));
        const auto show = [&](int mainCategory, int subCategory) {
            return waitUntil([&] { return mainList.value() == mainCategory && subList.value() == subCategory; });
        };
        set(mainName, 3);
        set(subName, 5);
        ASSERT_TRUE(show(3, 5));
        // Without this, the buffers could still hold the two values set above, and the undo below
        // has to take back the key press alone.
        memory.MAPI_flushUndoBuffers();
        QTest::keyClick(&mainList, Qt::Key_Up);
        // The key raises the main category from 3 to 4, and the sub category has to come down from
        // 5 to 4 with it. A single undo must then bring back both numbers.
        EXPECT_TRUE(show(4, 4)) << number.toStdString();
        memory.MAPI_performUndoRedo(true);
        EXPECT_TRUE(show(3, 5)) << number.toStdString();

        set(subName, 1);
        // The number need not change here, so the text is compared: it has to be looked up again
        // for the new main category.
        const QString before = subList.text();
        QTest::keyClick(&mainList, Qt::Key_Up);
        EXPECT_TRUE(waitUntil([&] { return subList.text() != before; })) << "the same number has another name";
    }
}

TEST_F(GeneralPage, OffersARootForTheTuningsThatHaveOne)
{
    // Scales 0 to 12 are the presets. The expected visibility is derived from the name on the
    // page, so the test needs no list of the scales that have a root.
    constexpr int presetSum = 13;
    for (int scale = 0; scale < presetSum; ++scale) {
        set("FEkVoiceCommonParam8/kMicroTuningScale", scale);
        const QString name = control<CLabelDisplay>("labelMicroTuningName").text();
        EXPECT_EQ(control("microTuningRoot").isVisible(), !name.contains("Equal")) << name.toStdString();
    }
}

TEST_F(GeneralPage, NamesTheMicroTuning)
{
    const auto& name = control<CLabelDisplay>("labelMicroTuningName");
    const auto& root = control("microTuningRoot");
    const auto& scale = control<CVPopup>("microTuning");
    set("FEkVoiceCommonParam8/kMicroTuningScale", 3);
    // The label counts from 1, so scale 3 is "Pre4".
    EXPECT_EQ(scale.text(), "Pre4");
    EXPECT_EQ(name.text(), "Pythagorean");
    EXPECT_TRUE(root.isVisible());

    write("FEkMultiPartParam8/kOutputSelect", 3); // another change together with it
    set("FEkVoiceCommonParam8/kMicroTuningScale", 7);
    EXPECT_EQ(name.text(), "7-Tone Equal");
    EXPECT_FALSE(root.isVisible());

    const auto second = address("0001kSystemMicroTuning/kName");
    // The user tunings follow the 13 presets: scale 15 is 15 - 13 = 2, which is element 0002 and
    // carries the label "User3".
    const auto third = address("0002kSystemMicroTuning/kName");
    memory.MAPI_setStringParam(third.element, third.parameter, third.channel, "Meadow");
    set("FEkVoiceCommonParam8/kMicroTuningScale", 15);
    EXPECT_EQ(scale.text(), "User3");
    EXPECT_EQ(name.text(), "Meadow");
    EXPECT_FALSE(root.isVisible());

    // Part 9 has a scale of its own, so the page has to find the name anew in both directions.
    page->setPart(9);
    EXPECT_EQ(name.text(), "Equal");
    page->setPart(part);
    EXPECT_EQ(name.text(), "Meadow");
    memory.MAPI_setStringParam(third.element, third.parameter, third.channel, "Harbour");
    // Another tuning is renamed last, which must not put "Other" on the label in place of the name
    // of the selected tuning.
    memory.MAPI_setStringParam(second.element, second.parameter, second.channel, "Other");
    EXPECT_TRUE(waitUntil([&] { return name.text() == "Harbour"; }));

    page->setDrumVoice(true);
    EXPECT_EQ(scale.labels(), "");
    EXPECT_FALSE(root.isVisible());
}

TEST_F(GeneralPage, LightsTheBandOfTheControlUnderThePointer)
{
    // Samples one fixed pixel where the marker of the low band appears, so the position depends on
    // the layout of the page. The background is taken before any event is sent.
    const auto marker = [this] { return page->grab().toImage().pixelColor(306, 304); };
    const QColor background = marker();
    const auto send = [this](QEvent::Type type, const char* name) {
        QEvent event(type);
        // sendEvent() delivers the event before it returns, so the pixel can be read right after
        // it, and no real pointer is needed.
        QCoreApplication::sendEvent(&control(name), &event);
    };
    auto& lowFrequency = control<CPopupDial>("dialLowFreq");
    send(QEvent::Enter, "textLowFreq");
    EXPECT_EQ(marker(), QColor(Qt::red));
    send(QEvent::Leave, "textLowFreq");
    EXPECT_EQ(marker(), background);

    // While the popup of the low frequency is open, its band keeps the light even though another
    // control is entered. Closing the popup puts it out.
    emit lowFrequency.popupOpened(&lowFrequency);
    send(QEvent::Enter, "dialHighGain");
    EXPECT_EQ(marker(), QColor(Qt::red));
    emit lowFrequency.popupClosed(&lowFrequency);
    EXPECT_EQ(marker(), background);
}

TEST_F(GeneralPage, SoftensTheCaptionOfAHiddenControl)
{
    // Measures the caption in a strip 20 pixels wide and 8 high that begins 10 pixels above the
    // root control. Gray runs from 0 for black to 255 for white, so the smallest value is the
    // strongest ink.
    const auto darkestInk = [this] {
        const QRect above(control("microTuningRoot").geometry().topLeft() - QPoint(0, 10), QSize(20, 8));
        const QImage caption = page->grab(above).toImage();
        int darkest = 255;
        for (int y = 0; y < caption.height(); ++y)
            for (int x = 0; x < caption.width(); ++x)
                darkest = std::min(darkest, qGray(caption.pixel(x, y)));
        return darkest;
    };
    set("FEkVoiceCommonParam8/kMicroTuningScale", 3);
    // Lets pending events run before the page is grabbed.
    QCoreApplication::processEvents();
    const int shown = darkestInk();
    set("FEkVoiceCommonParam8/kMicroTuningScale", 7);
    QCoreApplication::processEvents();
    // A higher gray is a paler caption: if the shown one measured 60, the softened one would have
    // to exceed 100.
    EXPECT_GT(darkestInk(), shown + 40);
    set("FEkVoiceCommonParam8/kMicroTuningScale", 3);
    QCoreApplication::processEvents();
    EXPECT_EQ(darkestInk(), shown);
}
