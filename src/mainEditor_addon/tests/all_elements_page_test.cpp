#include <gtest/gtest.h>

#include <QAbstractButton>

#include "console/name_map/editor_state.h"
#include "console/tests/simulated_device.h"
#include "mainEditor_addon/element_pages/ElementAll.h"
#include "mainEditor_addon/element_pages/ElementAllParam.h"
#include "mainEditor_addon/tests/host_window.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CTextSlider.h"

namespace {

constexpr int part = 2;
constexpr int elementCount = 8;

// What a control or text looks like in each row, from top to bottom.
template <class Widget, class Look> auto ofRows(const QWidget& page, const char* name, Look look)
{
    QList<std::decay_t<std::invoke_result_t<Look, Widget&>>> looks;
    for (const auto* row : page.findChildren<ElementAllParam*>())
        looks.append(std::invoke(look, *row->findChild<Widget*>(name)));
    return looks;
}

struct AllElementsPage : testing::Test {
    AllElementsPage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
    }

    template <class Widget> QList<int> values(const char* name) { return ofRows<Widget>(page, name, &Widget::value); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    ElementAll page{nullptr};
};

} // namespace

TEST_F(AllElementsPage, HasARowForEachElementOfThePart)
{
    constexpr ValueAddress tune = "kVoiceElementParam8/kCoarseTune";
    constexpr ValueAddress highNote = "kVoiceElementParam8/kNoteLimitHigh";
    constexpr ValueAddress assigned = "kVoiceElementParam8/kElementAssign";
    constexpr ValueAddress wave = "kVoiceElementParam16/kWaveNumber";
    const QList<int> numbers{60, 61, 62, 63, 64, 65, 66, 67};
    for (int element = 0; element < elementCount; ++element) {
        memory.setValue(tune.ofElement(element), numbers[element], part);
        memory.setValue(highNote.ofElement(element), numbers[element], part);
        memory.setValue(assigned.ofElement(element), element % 3 == 0, part);
        memory.setValue(wave.ofElement(element), element % 2 ? 6 : 0, part);
    }
    const auto& switches = *page.findChild<CPluralButtons*>();
    const QList<bool> on{true, false, false, true, false, false, true, false};
    const QString first = "Concert Grand pp L";
    const QString second = "Concert Grand mp R";
    const QStringList names{first, second, first, second, first, second, first, second};
    const auto isShown = [&] {
        return values<CPopupDial>("dialCoarseTune") == numbers && values<CTextSlider>("textHighNoteLimit") == numbers
               && switches.states() == on && ofRows<CExpress>(page, "labelWaveName", &CExpress::text) == names;
    };
    EXPECT_TRUE(waitUntil(isShown));
    page.setPart(part + 1);
    EXPECT_FALSE(isShown());
    page.setPart(part);
    EXPECT_TRUE(isShown());

    page.findChildren<CPopupDial*>("dialCoarseTune")[5]->setValue(40);
    EXPECT_EQ(memory.value(tune.ofElement(5), part), 40);
}

TEST_F(AllElementsPage, HidesThePanoramaThatThePartDoesWithout)
{
    const auto shows = [&](bool pan) {
        const QList<bool> hidden(elementCount, !pan);
        return ofRows<QWidget>(page, "dialPan", &QWidget::isHidden) == hidden
               && ofRows<QWidget>(page, "textPan", &QWidget::isHidden) == hidden;
    };
    const struct {
        int mode;
        int voicePan;
        bool shown;
    } cases[] = {{MultiMode, 1, true}, {MultiMode, 0, false}, {VoiceMode, 0, true}, {MultiMode, 0, false}};
    for (const auto& [mode, voicePan, shown] : cases) {
        memory.setValue("kEditorState/kMode", mode);
        memory.setValue("kMultiPartParam8/kVoicePanOnOff", voicePan, part);
        EXPECT_TRUE(waitUntil([&] { return shows(shown); })) << mode << voicePan;
        page.setPart(part); // binding shows all controls
        EXPECT_TRUE(shows(shown)) << mode << voicePan;
    }
}

TEST(AllElementsPageInWindow, TellsAboutTheWaveAndOpensItsLibrary)
{
    EditorWindow<ConnectedFramework> editor;
    editor.setValue("kEditorState/kMode", MultiMode);
    editor.window.selectMultiPart(part);
    editor.window.findChild<QAbstractButton*>("selectNormalElementAll")->click();
    const auto& page = *editor.window.findChild<ElementAll*>();
    auto& wave = *page.findChildren<CLabelDisplay*>("labelWaveLibrary")[5];
    wave.showInformation();
    EXPECT_TRUE(editor.window.findChild<CLabelDisplay*>("info")->text().startsWith("Part3 - Element6\n  "));

    emit wave.clicked();
    EXPECT_EQ(ofRows<CExpress>(page, "openWaveLibraryElement", &CExpress::isHidden),
              QList<bool>({true, true, true, true, true, false, true, true}));
}
