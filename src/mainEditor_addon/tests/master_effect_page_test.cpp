#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/multi_pages/MultiCommonMasterFXEQ.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/equalizer/CEqCurve.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

struct MasterEffectPage : testing::Test {
    MasterEffectPage()
    {
        page.setMemAPI(&memory);
        page.show();
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    MultiCommonMasterFXEQ page{nullptr};
};

} // namespace

TEST_F(MasterEffectPage, GivesAShelfNoWidth)
{
    for (const int peak : {1, 0, 1}) {
        setNamedValue(memory, "00kMultiMasterEqParam8/kEqShape1", peak);
        setNamedValue(memory, "00kMultiMasterEqParam8/kEqShape5", 1 - peak);
        for (const char* name : {"lowQ", "textLowQ"})
            EXPECT_EQ(page.findChild<QWidget*>(name)->isVisible(), peak == 1) << name;
        for (const char* name : {"highQ", "textHighQ"})
            EXPECT_EQ(page.findChild<QWidget*>(name)->isVisible(), peak == 0) << name;
    }
}

TEST_F(MasterEffectPage, RaisesTheFrequencyWithAPeakAndUndoesBoth)
{
    constexpr int lowestShelf = 4;
    constexpr int lowestPeak = 10;
    const auto& frequency = *page.findChild<CPopupDial*>("lowFreq");
    setNamedValue(memory, "00kMultiMasterEqParam8/kEqShape1", 0);
    setNamedValue(memory, "00kMultiMasterEqParam8/kEqFrequency1", lowestShelf);
    memory.MAPI_flushUndoBuffers();
    QTest::mouseClick(page.findChild<QWidget*>("lowShape1"), Qt::LeftButton);
    EXPECT_TRUE(waitUntil([&] { return frequency.value() == lowestPeak; }));
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(memory.value("kMultiMasterEqParam8/kEqShape1"), 0);
    EXPECT_TRUE(waitUntil([&] { return frequency.value() == lowestShelf; }));
}

TEST_F(MasterEffectPage, LightsTheBandInQuestion)
{
    const struct {
        const char* control;
        QPoint marker;
        QColor color;
    } bands[] = {
        {"lowFreq", {191, 383}, {255, 0, 0}},        {"textLowMidGain", {257, 383}, {255, 255, 0}},
        {"textMidGain", {323, 383}, {0, 255, 0}},    {"highMidQ", {389, 383}, {0, 255, 255}},
        {"textHighFreq", {455, 383}, {204, 0, 255}},
    };
    for (int number = 0; const auto& [control, marker, color] : bands) {
        const auto shown = [&] { return page.grab().toImage().pixelColor(marker); };
        QEvent enter(QEvent::Enter), leave(QEvent::Leave);
        QCoreApplication::sendEvent(page.findChild<QWidget*>(control), &enter);
        EXPECT_EQ(shown(), color) << control;
        QCoreApplication::sendEvent(page.findChild<QWidget*>(control), &leave);
        EXPECT_NE(shown(), color) << control;
        emit page.findChild<CEqCurve*>()->mouseOnHandle(number++);
        EXPECT_EQ(shown(), color) << control;
    }
}
