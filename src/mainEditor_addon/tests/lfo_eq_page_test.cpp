#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/element_pages/ElementLFOEQ.h"
#include "mainEditor_addon/tests/lit_point.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/graphs/CCommonLFO.h"

namespace {

constexpr int part = 3;

struct LfoEqPage : testing::Test {
    LfoEqPage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
        page.show();
    }

    void set(const QString& name, int value) { setNamedValue(memory, name, value, part); }
    int value(const QString& name)
    {
        CSimpleNotifier notifier;
        notifier.setNamedAddress(name);
        memory.assignPartContext(&notifier, part);
        return notifier.getValue();
    }
    QWidget& control(const char* name) { return *page.findChild<QWidget*>(name); }
    QStringList shown()
    {
        QStringList names;
        for (const char* name : {"LFOFrame", "eqType", "lowFreq", "textLowGain", "resonance", "highFreq"})
            if (control(name).isVisible())
                names += name;
        return names;
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    ElementLFOEQ page{nullptr};
};

} // namespace

TEST_F(LfoEqPage, ShowsWhatTheEqTypeHas)
{
    const struct {
        int type;
        QStringList shown;
    } cases[] = {
        {1, {"LFOFrame", "eqType", "lowFreq", "textLowGain", "resonance"}},
        {2, {"LFOFrame", "eqType"}},
        {5, {"LFOFrame", "eqType"}},
        {0, {"LFOFrame", "eqType", "lowFreq", "textLowGain", "highFreq"}},
    };
    for (const auto& [type, expected] : cases) {
        set("FCkVoiceElementParam8/kEqType", type);
        EXPECT_EQ(shown(), expected) << type;
        page.setPart(part); // binding the controls shows them all
        EXPECT_EQ(shown(), expected) << type;
    }
    page.setDrumVoice(true);
    EXPECT_EQ(shown(), QStringList({"eqType", "lowFreq", "textLowGain", "highFreq"}));
}

TEST_F(LfoEqPage, ShowsTheSameWavesOnTheButtonsAsInTheGraph)
{
    constexpr QRect symbol(4, 19 + 4, 11, 10); // of the button that is on
    for (const auto& [button, wave] : {std::pair("lfoButton1", LfoWave::ElementSaw),
                                       {"lfoButton2", LfoWave::ElementTriangle},
                                       {"lfoButton3", LfoWave::Square}}) {
        const QImage picture = control(button).property("combinedImage").value<QPixmap>().toImage();
        for (const int quarter : {1, 3}) {
            const int x = symbol.left() + symbol.width() * quarter / 4;
            const auto brightness = [&](int top, int bottom) {
                int sum = 0;
                for (int y = top; y <= bottom; ++y)
                    sum += picture.pixelColor(x, y).lightness();
                return sum;
            };
            const int middle = symbol.center().y();
            const bool isHigh = brightness(symbol.top(), middle) > brightness(middle + 1, symbol.bottom());
            EXPECT_EQ(isHigh, LfoWave::cycle(wave, {})[quarter * LfoWave::CycleLength / 4] > 0) << button << quarter;
        }
    }
}

TEST_F(LfoEqPage, LightsWhatTheControlUnderThePointerBelongsTo)
{
    set("FCkVoiceElementParam8/kLfoKeyOnDelayTime", 30);
    set("FCkVoiceElementParam8/kLfoFadeInTime", 60);
    const auto marker = [this](int x) { return page.grab().toImage().pixelColor(x, 365); };
    constexpr int low = 306;
    constexpr int high = 448;
    const QColor background = marker(low);
    const QColor red(255, 0, 0);
    const QColor violet(204, 0, 255);

    const struct {
        const char* control;
        int lfoPoint;
        QColor low;
        QColor high;
    } cases[] = {
        {"lfoDelay", 0, background, background},  {"textFadein", 1, background, background},
        {"lfoSpeed", -1, background, background}, {"textLowFreq", -1, red, background},
        {"highGain", -1, background, violet},
    };
    for (const auto& [name, lfoPoint, lowMarker, highMarker] : cases) {
        EXPECT_EQ(litPoint(*page.findChild<CCommonLFO*>(), control(name)), lfoPoint) << name;
        QEnterEvent enter({}, {}, {});
        QCoreApplication::sendEvent(&control(name), &enter);
        EXPECT_EQ(marker(low), lowMarker) << name;
        EXPECT_EQ(marker(high), highMarker) << name;
        QEvent leave(QEvent::Leave);
        QCoreApplication::sendEvent(&control(name), &leave);
    }
}

TEST_F(LfoEqPage, UndoingAnotherTypeBringsBackTheEqualiser)
{
    const std::pair<QString, int> equaliser[] = {
        {"FCkVoiceElementParam8/kEqType", 1},
        {"FCkVoiceElementParam8/kEqResonance", 12},
        {"FCkVoiceElementParam8/kEq1Frequency", 200},
        {"FCkVoiceElementParam8/kEq1Gain", 80},
    };
    for (const auto& [name, number] : equaliser)
        set(name, number);
    memory.MAPI_flushUndoBuffers();
    QTest::keyClick(&control("eqType"), Qt::Key_Up);
    EXPECT_NE(value("FCkVoiceElementParam8/kEqType"), 1);
    EXPECT_NE(value("FCkVoiceElementParam8/kEq1Gain"), 80);
    memory.MAPI_performUndoRedo(true);
    for (const auto& [name, number] : equaliser)
        EXPECT_EQ(value(name), number) << name.toStdString();
}
