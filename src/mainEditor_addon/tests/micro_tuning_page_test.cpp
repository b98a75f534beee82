#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/multi_pages/MultiCommonMicroTuning.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/value_fields/CNameEditor.h"
#include "widgets/value_fields/CTextSlider.h"

namespace {

const QString number = "00kEditorState/kMicroTuningNumber";

struct MicroTuningPage : testing::Test {
    MicroTuningPage()
    {
        setNamedValue(memory, number, 2);
        page.setMemAPI(&memory);
        page.show();
        page.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&page));
    }

    // The name and the offsets of all keys, as the device has them.
    std::string stored(int tuning)
    {
        const ValueAddress nameAddress = ValueAddress("kSystemMicroTuning/kName").ofElement(tuning);
        QString all;
        memory.MAPI_getStringParam(nameAddress.element, nameAddress.parameter, 0, all);
        for (int key = 0; key < 12; ++key)
            all += QStringLiteral(" %1").arg(
                memory.value(ValueAddress("kSystemMicroTuningParam8/kKeyC").ofElement(tuning).next(key)) - 128);
        return all.toStdString();
    }
    void type(const QString& text)
    {
        name.setFocus();
        name.selectAll();
        QTest::keyClicks(&name, text);
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    MultiCommonMicroTuning page{nullptr};
    CNameEditor& name = *page.findChild<CNameEditor*>();
    CTextSlider& keyB = *page.findChild<CTextSlider*>("textB");
};

} // namespace

TEST_F(MicroTuningPage, EditsTheChosenTuning)
{
    keyB.setValue(128 - 12);
    type("Just");
    setNamedValue(memory, number, 7); // while the name is still being typed
    EXPECT_EQ(stored(2), "Just 0 0 0 0 0 0 0 0 0 0 0 -12");
    EXPECT_EQ(stored(7), "Init Tuning 8 0 0 0 0 0 0 0 0 0 0 0 0");
    EXPECT_EQ(keyB.value(), 128);
    EXPECT_EQ(name.text(), "Init Tuning 8");
}

TEST_F(MicroTuningPage, InitialisesATuningInOneStep)
{
    const std::string initial = stored(2);
    for (CTextSlider* key : page.findChildren<CTextSlider*>())
        key->setValue(128 + key->x() / 10);
    const std::string others = stored(1) + stored(3);
    type("Mine");
    QTest::mouseClick(page.findChild<QWidget*>("btnMicrotuningInit"), Qt::LeftButton);
    EXPECT_EQ(stored(2), initial);
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(stored(2), "Mine 4 8 11 15 19 22 26 30 33 37 40 44");
    EXPECT_EQ(stored(1) + stored(3), others);
}
