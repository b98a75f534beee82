#include <gtest/gtest.h>

#include <QApplication>
#include <QPaintEvent>
#include <QTest>
#include <QTimer>

#include "com/system_objects.h"
#include "mainEditor_addon/effect_pages/EffectSuperClass.h"
#include "mainEditor_addon/navigation/TreeADnBUS.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/navigation/TreeMultiCommon.h"
#include "mainEditor_addon/navigation/TreePart.h"
#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/tests/named_value.h"
#include "memapi/observer.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

enum Mode { Voice, Multi = 5 };
constexpr int informationPreference = 519;

struct Navigation : testing::Test {
    Navigation()
    {
        framework.preferences.setValue(informationPreference, 1);
        window.Attach(&memory);
        set("00kEditorState/kMode", Multi);
        window.selectMultiPart(0, true);
        window.screenShift(true);
        window.show();
    }

    void set(const QString& name, int value, int part = 0) { setNamedValue(memory, name, value, part); }
    void setDrumVoice(int part, bool drum) { set("FEkVoiceCommon/kType", drum, part); }

    template <class Widget = QAbstractButton> Widget& control(const char* name, const QObject* in = nullptr)
    {
        return *(in ? in : &pane)->findChild<Widget*>(name);
    }
    void press(const char* name) { QTest::mouseClick(&control(name), Qt::LeftButton); }
    CEditor* page()
    {
        const QList<CEditor*> pages = window.findChildren<CEditor*>();
        const auto visible = std::ranges::find_if(pages, &QWidget::isVisible);
        return visible == pages.end() ? nullptr : *visible;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    MainEditorIEditorExtensions window{nullptr, nullptr};
    TreeAndInfo& pane = *window.findChild<TreeAndInfo*>();
    TreePart& tree = *pane.findChild<TreePart*>();
};

} // namespace

TEST_F(Navigation, ShowsAPageForEveryEntry)
{
    const struct {
        const char* button;
        PageId page;
        TreePart::CopyFocus focus;
    } cases[] = {
        {"selectPartCommonLFO", PageId::PartCommonLFO, TreePart::CopyFocus::PartCommonEntry},
        {"selectElement3", PageId::ElementOscillatorPitch, TreePart::CopyFocus::ElementTab},
        {"selectElementFilter", PageId::ElementFilterTypeFEG, TreePart::CopyFocus::ElementEntry},
        {"selectElementFilterScale", PageId::ElementFilterScale, TreePart::CopyFocus::ElementEntry},
        {"selectElementAmplitude", PageId::ElementAmplitudeLevelPanAEG, TreePart::CopyFocus::ElementEntry},
        {"selectElementAmplitudeScale", PageId::ElementAmplitudeScale, TreePart::CopyFocus::ElementEntry},
        {"selectElementLFOEQ", PageId::ElementLFOEQ, TreePart::CopyFocus::ElementEntry},
        {"selectNormalElementAll", PageId::ElementAll, TreePart::CopyFocus::AllElementsTab},
        {"selectNormalPartCommon", PageId::PartCommonLFO, TreePart::CopyFocus::PartCommonTab},
        {"selectElementFilter", PageId::ElementFilterScale, TreePart::CopyFocus::ElementEntry},
        {"selectPartCommonGeneral", PageId::PartCommonGeneral, TreePart::CopyFocus::PartCommonEntry},
    };
    for (const auto& [button, expected, focus] : cases) {
        press(button);
        EXPECT_EQ(tree.chosenPage(), expected) << button;
        EXPECT_EQ(tree.copyFocus(), focus) << button;
        EXPECT_TRUE(page()) << button;
        EXPECT_EQ(page(), tree.builtPage(expected)) << button;
    }
    EXPECT_EQ(tree.element(), 2);

    tree.partElementAmplitudeSelected();
    EXPECT_EQ(page(), tree.builtPage(PageId::ElementAmplitudeScale));
    tree.partElementFilterSelected(false);
    EXPECT_EQ(page(), tree.builtPage(PageId::ElementAmplitudeScale));
    tree.partElementFilterSelected();
    EXPECT_EQ(page(), tree.builtPage(PageId::ElementFilterScale));
}

TEST_F(Navigation, KeepsAPageUntilItsOwnControlHasChosenTheNext)
{
    press("selectPartCommonGeneral");
    const QPointer<CEditor> before = page();
    auto* button = before->findChild<QAbstractButton*>();
    QObject::connect(button, &QAbstractButton::pressed, &tree, [&] { control("selectPartCommonLFO").pressed(); });
    QTest::mousePress(button, Qt::LeftButton);
    EXPECT_TRUE(before);
    EXPECT_FALSE(tree.builtPage(PageId::PartCommonGeneral)) << "it would be shown again, and be deleted then";
    EXPECT_EQ(page(), tree.builtPage(PageId::PartCommonLFO));
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_FALSE(before);
}

TEST_F(Navigation, TellsWhenTheSystemCannotHoldAnotherPage)
{
    const SystemObjects before = systemObjects();
    systemObjects().userObjects = before.userQuota;
    bool told = false;
    QTimer::singleShot(0, &window, [&] {
        if (QWidget* message = QApplication::activeModalWidget())
            told = message->close();
    });
    press("selectPartCommonLFO");
    systemObjects() = before;
    EXPECT_TRUE(told);
    EXPECT_FALSE(page());
    press("selectPartCommonLFO");
    EXPECT_TRUE(page());
}

TEST_F(Navigation, OffersADrumVoiceWhatItHas)
{
    setDrumVoice(4, true);
    press("selectPartCommonLFO");
    window.selectMultiPart(4);
    EXPECT_EQ(tree.chosenPage(), PageId::PartCommonGeneral);
    EXPECT_FALSE(control("selectPartCommonLFO").isVisible());

    window.selectMultiPart(0);
    press("selectElement5");
    press("selectElementFilter");
    press("selectElementFilterScale");
    window.selectMultiPart(4);
    EXPECT_EQ(tree.chosenPage(), PageId::ElementFilterTypeFEG);

    press("selectElementOscillatorPitch");
    set("00kEditorState/kSelectElement", 12);
    EXPECT_EQ(control<CExpress>("labelDrumKey").text(), "C1");
    EXPECT_TRUE(qobject_cast<CElementEditor*>(page())->isBoundTo(4, 12));

    setDrumVoice(4, false); // another voice was chosen
    EXPECT_TRUE(waitUntil([this] { return !tree.showsDrumVoice(); })) << "which the tree hears of a moment later";
    EXPECT_TRUE(control("selectElement1").isVisible());
    EXPECT_TRUE(qobject_cast<CElementEditor*>(page())->isBoundTo(4, 0));
}

TEST_F(Navigation, KeepsWhatADrumVoiceDoesNotShow)
{
    setDrumVoice(4, true);
    press("selectElementFilter");
    press("selectElementFilterScale");
    press("selectElement5");
    press("selectNormalPartCommon");
    window.selectMultiPart(4);
    window.selectMultiPart(0);
    press("selectElementFilter");
    EXPECT_EQ(tree.chosenPage(), PageId::ElementFilterScale);
    EXPECT_EQ(tree.element(), 4);
}

TEST_F(Navigation, PaintsNothingWhileTheVoiceChanges)
{
    set("FEkEditorState/kVoiceChange", 1, 0);
    EXPECT_FALSE(page()->updatesEnabled());
    EXPECT_FALSE(tree.updatesEnabled());
    set("FEkEditorState/kVoiceChange", 0, 0);
    EXPECT_TRUE(page()->updatesEnabled());
    EXPECT_TRUE(tree.updatesEnabled());
}

TEST_F(Navigation, TakesAnotherShapeInVoiceMode)
{
    const auto& multi = *pane.findChild<TreeMultiCommon*>();
    window.selectMultiCommon();
    EXPECT_TRUE(control("selectGlobalSettingsControllerAssign", &multi).isChecked());
    press("selectMultiCommonMultiName");
    EXPECT_TRUE(page());

    set("00kEditorState/kMode", Voice);
    window.selectMultiCommon(true);
    EXPECT_TRUE(control("selectGlobalSettingsMasterFXEQ", &multi).isVisible());
    EXPECT_FALSE(control("selectMultiCommonMultiName", &multi).isVisible());
    press("selectGlobalSettingsMasterFXEQ");

    set("00kEditorState/kMode", Multi);
    window.selectMultiCommon(true);
    EXPECT_FALSE(control("selectGlobalSettingsMasterFXEQ", &multi).isVisible());
    EXPECT_TRUE(control("selectGlobalSettingsControllerAssign", &multi).isChecked());
}

TEST_F(Navigation, LightsTheLampsOfThePage)
{
    const auto lamps = [this] {
        int lit = 0;
        for (const CExpress* lamp : page()->findChildren<CExpress*>(Qt::FindDirectChildrenOnly))
            lit += lamp->size() == QSize(9, 9) && lamp->y() == 2 && lamp->isVisible();
        return lit;
    };
    const auto areLit = [&](int count) { return waitUntil([&] { return lamps() == count; }); };
    press("selectPartCommonLFO");
    framework.memory().applicationObject()->DSL_noteUnchanged();
    EXPECT_TRUE(areLit(0));
    set("FEkVoiceCommonParam8/kVolume", 33, 7);
    EXPECT_TRUE(areLit(1)) << "the document's";
    set("FEkMultiPartParam8/kVolume", 33, 7);
    EXPECT_TRUE(areLit(2)) << "the multi's, too";
    window.selectMultiPart(7);
    EXPECT_TRUE(areLit(3)) << "the voice's, too";
}

TEST_F(Navigation, ArrowKeysLeadFromTabsToEntriesAndBack)
{
    press("selectElement3");
    press("selectElementFilter");
    press("selectElementFilterScale");
    const struct {
        const char* from;
        Qt::Key key;
        const char* to;
    } cases[] = {
        {"selectElementFilterScale", Qt::Key_Left, "selectElementFilter"},
        {"selectElementFilter", Qt::Key_Left, "selectElement3"},
        {"selectElement3", Qt::Key_Left, "selectNormalElement"},
        {"selectNormalElement", Qt::Key_Right, "selectElement3"},
        {"selectElement3", Qt::Key_Right, "selectElementFilter"},
        {"selectElementFilter", Qt::Key_Right, "selectElementFilterScale"},
        {"selectPartCommonLFO", Qt::Key_Left, "selectNormalPartCommon"},
        {"selectNormalPartCommon", Qt::Key_Right, "selectPartCommonGeneral"},
    };
    for (const auto& [from, key, to] : cases) {
        control(from).setFocus();
        QTest::keyClick(&control(from), key);
        EXPECT_EQ(window.focusWidget(), &control(to)) << from;
    }
}

TEST_F(Navigation, RestoresWhatWasChosen)
{
    const auto saved = [this] {
        QByteArray state;
        QDataStream stream(&state, QIODevice::WriteOnly);
        pane.saveState(stream);
        return state;
    };
    const auto restore = [this](const QByteArray& state) {
        QDataStream stream(state);
        pane.restoreState(stream);
    };
    press("selectElement6");
    press("selectElementAmplitude");
    press("selectElementAmplitudeScale");
    const QByteArray chosen = saved();
    EXPECT_EQ(chosen.size(), 52);

    press("selectElement1");
    press("selectPartCommonEffect");
    window.selectMultiCommon();
    restore(chosen);
    EXPECT_EQ(saved(), chosen);
    EXPECT_EQ(tree.element(), 5);
    EXPECT_EQ(page(), tree.builtPage(PageId::ElementAmplitudeScale));

    restore(QByteArray(52, '\x55')); // numbers that mean nothing
    restore(chosen.first(30));
    EXPECT_EQ(saved(), chosen);
}

TEST_F(Navigation, StaysWithTheOneAudioInputThatHasAPage)
{
    window.selectADnBUSTab();
    const auto shownControls = [this] {
        QStringList names;
        for (const QWidget* control : page()->findChildren<QWidget*>())
            if (control->isVisible())
                names += control->objectName();
        return names;
    };
    const QStringList before = shownControls();
    window.partDown();
    EXPECT_EQ(shownControls(), before);
}

TEST_F(Navigation, RestoresTheSelectedEffect)
{
    auto& tree = *pane.findChild<TreeADnBUS*>();
    const auto shown = [this] { return static_cast<EffectSuperClass*>(page())->selectedEffect(); };
    constexpr qint32 reverb[] = {3};
    tree.restoreState(reverb);
    window.selectADnBUSTab();
    EXPECT_EQ(shown(), EffectSelect::Reverb);
    static_cast<EffectSuperClass*>(page())->effectSelect(EffectSelect::Chorus);
    EXPECT_EQ(tree.state(), QList<qint32>{2});
    tree.restoreState(reverb);
    EXPECT_EQ(shown(), EffectSelect::Reverb);
}

// The effect comes back whether the page is built then, or was shown with the other part before.
TEST_F(Navigation, RestoresAnInsertionEffectThatAnotherPartLacks)
{
    memory.setValue("kMultiPartParam8/kInsertionSwitch", 0, 0);
    memory.setValue("kMultiPartParam8/kInsertionSwitch", 1, 3);
    for (int visit = 0; visit < 2; ++visit) {
        window.selectMultiPart(3);
        QList<qint32> state = tree.state();
        state.last() = static_cast<qint32>(EffectSelect::InsertionB);
        tree.restoreState(state);
        EXPECT_EQ(tree.state(), state);
        press("selectPartCommonEffect");
        EXPECT_EQ(static_cast<EffectSuperClass*>(page())->selectedEffect(), EffectSelect::InsertionB) << visit;
        window.selectMultiPart(0);
        press("selectPartCommonGeneral");
    }
}

TEST_F(Navigation, SaysWhyAPartGetsNoInsertionEffects)
{
    const auto& information = control<CLabelDisplay>("info");
    press("selectPartCommonEffect");
    for (const int part : {0, 8}) { // the first eight parts have them
        window.selectMultiPart(part);
        QTest::mouseClick(&control("insertionEffectSwCurrent", page()), Qt::LeftButton);
        EXPECT_EQ(memory.value("kMultiPartParam8/kInsertionSwitch", part), 0);
        EXPECT_EQ(information.text().startsWith("Only 8 parts"), part == 8) << information.text().toStdString();
        memory.setValue("kMultiPartParam8/kInsertionSwitch", 1, 0);
    }
}

TEST_F(Navigation, RemembersWhetherInformationIsShown)
{
    const auto& information = control<QWidget>("info");
    press("infoButton");
    EXPECT_FALSE(information.isVisible());
    EXPECT_EQ(framework.preferences.value(informationPreference), 0);
    press("infoButton");
    EXPECT_TRUE(information.isVisible());
    EXPECT_EQ(framework.preferences.value(informationPreference), 1);
}

namespace {

// Counts how often the whole of a widget is painted.
struct PaintCounter : QObject {
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() == QEvent::Paint)
            paints += static_cast<QPaintEvent*>(event)->rect() == static_cast<QWidget*>(watched)->rect();
        return false;
    }
    int paints = 0;
};

struct OpenObserver : TObserverProxy {
    using TObserverProxy::receivers;
};

// How many watchers there are of all values that the window shows.
int watchersOf(const QObject& window, IMemAPI& memory)
{
    int watchers = 0;
    for (const QObject* object : window.findChildren<QObject*>())
        if (const auto* proxy = dynamic_cast<const TMemProxy*>(object); proxy && proxy->memAPIReady())
            if (const TObserverProxy* observer =
                    memory.MAPI_findObserver(watcherKey(proxy->element, proxy->parameter, proxy->channel), nullptr))
                watchers += (observer->*&OpenObserver::receivers)(SIGNAL(trigger(const Q_UINT8*, int, Q_UINT32)));
    return watchers;
}

} // namespace

TEST_F(Navigation, ChangingThePartPaintsOnceAndLeavesNothingBehind)
{
    for (const char* entry : {"selectPartCommonGeneral", "selectPartCommonEffect", "selectElementOscillatorPitch"}) {
        press(entry);
        for (int part = 15; part >= 0; --part)
            window.selectMultiPart(part);
        letPass(20);
        PaintCounter counter;
        page()->installEventFilter(&counter);
        window.selectMultiPart(1);
        EXPECT_TRUE(waitUntil([&] { return counter.paints > 0; }));
        letPass(20);
        EXPECT_EQ(counter.paints, 1) << entry;

        const auto objects = window.findChildren<QObject*>().size();
        const int watchers = watchersOf(window, memory);
        for (int i = 0; i < 500; ++i)
            window.selectMultiPart(i % 16);
        window.selectMultiPart(1);
        letPass(20);
        EXPECT_EQ(window.findChildren<QObject*>().size(), objects) << entry;
        EXPECT_EQ(watchersOf(window, memory), watchers) << entry;
    }
}
