#include <gtest/gtest.h>

#include <QAbstractButton>

#include "mainEditor_addon/part_pages/PartCommonLFO.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/graphs/CCommonLFO.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr int part = 3;

struct LfoPage : testing::Test {
    LfoPage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
    }

    void set(const QString& name, int value) { setNamedValue(memory, name, value, part); }
    QList<int> userWave()
    {
        QList<int> values{memory.value("kVoiceCommonParam8/kUserWaveSlope", part)};
        for (int step = 0; step < 16; ++step)
            values.append(memory.value(ValueAddress("kVoiceCommonParam8/kUserWaveStepValue1").next(step), part));
        return values;
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    PartCommonLFO page{nullptr};
};

} // namespace

TEST_F(LfoPage, ShowsWhatApplies)
{
    const struct {
        const char* value;
        int number;
        const char* shown;
    } changes[] = {
        {"FEkVoiceCommonParam8/kLfoTempoSync", 1, "tempoSpeed"},
        {"FEkVoiceCommonParam8/kLfoTempoSync", 0, "lfoSpeed"},
        {"FEkVoiceCommonParam8/kLfoBox2Destination", 32, "lfoSpeed frameLFO2ElementSwMod"},
        {"FEkVoiceCommonParam8/kUserWaveTotalStep", 3, "lfoSpeed frameLFO2ElementSwMod textUserLFO6"},
        {"FEkVoiceCommonParam8/kUserWaveTotalStep", 4, "lfoSpeed frameLFO2ElementSwMod textUserLFO6 textUserLFO7"},
        {"FEkVoiceCommonParam8/kLfoBox2Destination", 31, "lfoSpeed textUserLFO6 textUserLFO7"},
    };
    for (const char* box : {"1", "2", "3"})
        set(QStringLiteral("FEkVoiceCommonParam8/kLfoBox%1Destination").arg(box), 5);
    set("FEkVoiceCommonParam8/kUserWaveTotalStep", 0);
    for (const auto& [value, number, expected] : changes) {
        set(value, number);
        for (int bound = 0; bound < 2; ++bound) { // binding shows all controls
            QStringList shown;
            for (const char* name : {"lfoSpeed", "tempoSpeed", "frameLFO1ElementSwMod", "frameLFO2ElementSwMod",
                                     "textUserLFO6", "textUserLFO7"})
                if (!page.findChild<QWidget*>(name)->isHidden())
                    shown.append(name);
            EXPECT_EQ(shown.join(' '), expected) << value << number;
            page.setPart(part);
        }
    }
    page.setDrumVoice(true);
    EXPECT_TRUE(page.findChild<QWidget*>("partCommonLFODrum")->isHidden());
}

// There are two speeds, and the synchronisation decides which one counts. The other one must not change the wave.
TEST_F(LfoPage, DrawsTheWaveAtTheSpeedThatCounts)
{
    const auto wave = [&] { return page.findChild<CCommonLFO*>()->grab().toImage(); };
    for (const bool isSynchronised : {false, true}) {
        set("FEkVoiceCommonParam8/kLfoTempoSync", isSynchronised);
        for (const auto& [name, speeds] : {std::pair("FEkVoiceCommonParam8/kLfoTempoSpeed", std::pair(6, 20)),
                                           {"FEkVoiceCommonParam8/kLfoSpeed", {5, 50}}}) {
            set(name, speeds.first);
            const QImage before = wave();
            set(name, speeds.second);
            EXPECT_EQ(wave() != before, isSynchronised == QString(name).contains("Tempo")) << name;
        }
    }
}

TEST_F(LfoPage, UndoesAUserWaveWithItsSlope)
{
    set("FEkVoiceCommonParam8/kUserWaveSlope", 2);
    const QList<int> before = userWave();
    auto& random = *page.findChild<QAbstractButton*>("templateRandom");
    while (userWave().first() == before.first()) // a quarter of them have the same slope
        random.click();
    EXPECT_EQ(page.findChild<CVPopup*>("lfoSlope")->value(), userWave().first());
    while (memory.canUndoRedo(true) == S_OK)
        memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(userWave(), before);
}
