#include <gtest/gtest.h>

#include "effect_framework/values/effect.h"
#include "effect_framework/values/level_detector.h"
#include "memapi/notifiers.h"
#include "support/fake_memory_interface.h"

namespace {

enum Parameter { Level, Type, Hidden, Count };

constexpr ParameterDescriptor parameters[] = {
    {"Level", ParameterDescriptor::Continuous, 40, 88, 2},
    {"Type", ParameterDescriptor::List, 0, 2, 5},
    {"Hidden", ParameterDescriptor::Continuous, 0, 127, -1},
};
constexpr ProgramDescriptor programs[] = {{"Soft", {40, 1, 4}}, {"Loud", {88, 2, 4}}};
constexpr EffectTables tables{"Test", parameters, programs, {}, {}, 2};

TEST(ParameterStorage, TurnsValuesOfTheDeviceIntoPlacesAndBack)
{
    const JZebParameterStorage storage(tables);
    struct Case {
        int parameter;
        float deviceValue;
        float normalised;
    };
    for (const Case& line : {Case{Level, 40, 0}, Case{Level, 64, 0.5F}, Case{Level, 88, 1}, Case{Type, 0, 1 / 6.0F},
                             Case{Type, 1, 0.5F}, Case{Type, 2, 5 / 6.0F}}) {
        EXPECT_FLOAT_EQ(storage.normalise(line.parameter, line.deviceValue), line.normalised);
        EXPECT_FLOAT_EQ(storage.denormalise(line.parameter, line.normalised), line.deviceValue);
    }
    EXPECT_EQ(storage.denormalise(Type, 0), 0);
    EXPECT_EQ(storage.denormalise(Type, 1), 2);
    EXPECT_EQ(storage.normalise(Level, 200), 1); // as another effect's value in the same block may be
    EXPECT_EQ(storage.value(Count), 0);
}

TEST(ParameterStorage, ReachesEachValueOfTheDeviceByOneStep)
{
    const JZebParameterStorage storage(tables);
    for (const int parameter : {Level, Type, Hidden}) {
        float place = 0;
        for (float value = storage.minimum(parameter); value <= storage.maximum(parameter); ++value) {
            EXPECT_EQ(storage.denormalise(parameter, place), value);
            place = storage.stepBy(parameter, place, 1);
        }
        // At the end, a step changes nothing.
        EXPECT_EQ(storage.denormalise(parameter, place), storage.maximum(parameter));
        EXPECT_EQ(storage.denormalise(parameter, storage.stepBy(parameter, place, -0xFFFF)),
                  storage.minimum(parameter));
    }
}

TEST(ParameterStorage, TakesTheRangeOfTheDevice)
{
    FakeMemoryInterface memory;
    JZebParameterStorage storage(tables);
    CSimpleNotifier notifier;
    storage.setMemAPI(&memory);
    storage.setProxy(2, &notifier);
    EXPECT_FALSE(storage.updateRange(2)); // the device has no such block

    memory.add("Block/kParameter3", {0, 10, 0});
    notifier.setNamedAddress("Block/kParameter3");
    memory.bind(&notifier);
    EXPECT_TRUE(storage.updateRange(2));
    EXPECT_FALSE(storage.updateRange(2));
    EXPECT_EQ(storage.denormalise(Level, 1), 10);

    memory.add("Block/kOff", {3, 3, 3}); // an effect without this parameter
    notifier.setNamedAddress("Block/kOff");
    memory.bind(&notifier);
    EXPECT_FALSE(storage.updateRange(2));
    EXPECT_EQ(storage.denormalise(Level, 1), 10);
}

class Core : public JPluginCore {
public:
    using JPluginCore::JPluginCore;

    void parameterChanged(int index, float deviceValue) override { heard.emplace_back(index, deviceValue); }
    void sampleRateChanged(double rate) override { sampleRate = rate; }
    void setChannelCounts(int, int) override { ++channelCountsTold; }

    std::vector<std::pair<int, float>> heard;
    double sampleRate = 0;
    int channelCountsTold = 0;
};

TEST(Effect, TellsItsCoreAllParametersAndThenEachChange)
{
    JEffect effect(tables);
    auto owned = std::make_unique<Core>(effect);
    Core& core = *owned;
    effect.attachPluginCore(std::move(owned));
    using Heard = std::vector<std::pair<int, float>>;
    EXPECT_EQ(std::exchange(core.heard, {}), (Heard{{Level, 40}, {Type, 1}, {Hidden, 4}}));
    EXPECT_EQ(core.sampleRate, 44100);

    effect.setParameter(Type, 1);
    EXPECT_EQ(std::exchange(core.heard, {}), (Heard{{Type, 2}}));
    effect.setProgram(1);
    EXPECT_EQ(core.heard, (Heard{{Level, 88}, {Type, 2}, {Hidden, 4}}));
}

TEST(Effect, TellsItsCoreOfOtherChannelsOnlyIfTheyAreOthers)
{
    JEffect effect(tables);
    auto owned = std::make_unique<Core>(effect);
    Core& core = *owned;
    effect.attachPluginCore(std::move(owned));
    effect.setChannelCounts(2, 2);
    effect.setChannelCounts(2, 2);
    EXPECT_EQ(core.channelCountsTold, 2);
}

class CountingEffect : public JEffect {
public:
    using JEffect::JEffect;

    int passes = 0;

protected:
    void allParametersSet() override { ++passes; }
};

TEST(Effect, KnowsWhenAllItsParametersHaveBeenSet)
{
    struct Case {
        std::vector<int> parameters;
        int passes;
    };
    for (const Case& line : {Case{{0, 1, 2}, 1}, Case{{0, 2}, 0}, Case{{0, 1, 1, 2}, 0}, Case{{1, 2}, 0},
                             Case{{0, 1, 0, 1, 2, 3, 2}, 1}}) {
        CountingEffect effect(tables);
        for (const int parameter : line.parameters)
            effect.setParameter(parameter, 0);
        EXPECT_EQ(effect.passes, line.passes) << testing::PrintToString(line.parameters);
    }
}

TEST(Effect, TakesAllValuesOfAProgramWhateverItsHookSets)
{
    class LinkedEffect : public JEffect {
    public:
        using JEffect::JEffect;

    protected:
        void parameterHook(int index, float normalised) override
        {
            storeParameter(index, normalised);
            if (index == Level)
                storeParameter(Hidden, normalised);
        }
    } effect(tables);
    effect.setProgram(1);
    EXPECT_EQ(effect.storage().deviceValue(Hidden), 4);
}

TEST(VuBuffer, TellsTheLevelAtATime)
{
    JVuBuffer levels(1);
    levels.resetAll(0.1F);
    levels.push(0, 0.2F, 2);
    levels.setTimeOffset(1);
    levels.push(0, 0.4F, 3);
    for (const auto& [time, level] : {std::pair{1, 0.1F}, {2, 0.2F}, {3, 0.2F}, {4, 0.4F}, {9, 0.4F}})
        EXPECT_EQ(levels.valueAt(0, time), level) << time;
    EXPECT_EQ(levels.valueAt(1, 9), 0);
}

TEST(VuBuffer, ShowsALevelFromItsTimeOn)
{
    JVuBuffer levels(2);
    levels.push(0, 0.5F, 0);
    levels.push(0, 0.7F, 5);
    levels.push(7, 1, 0); // no such channel
    levels.advance();
    EXPECT_EQ(levels.current(0), 0.5F);
    EXPECT_EQ(levels.current(1), 0);
    EXPECT_EQ(levels.current(7), 0);
    levels.endBlock(4);
    EXPECT_EQ(levels.current(0), 0.5F);
    levels.endBlock(1);
    EXPECT_EQ(levels.current(0), 0.7F);

    for (int i = 0; i <= 1000; ++i) // More than the buffer holds.
        levels.push(1, static_cast<float>(i), 0);
    levels.advance();
    EXPECT_EQ(levels.current(1), 1000);
}

TEST(MidiEvents, KnowWhatIsPlayedAtEachSample)
{
    JMidiEvent events;
    events.setWatchedController(4);
    events.midiMessageAt(0x90, 60, 100, 0);
    events.midiMessageAt(0x91, 64, 90, 10);
    events.midiMessageAt(0xB0, 4, 77, 10);
    events.midiMessageAt(0xE0, 0x01, 0x41, 10);
    events.midiMessageAt(0x90, 60, 0, 20); // The velocity 0 ends the note.
    EXPECT_TRUE(events.stateAt(0).heldNotes.empty());
    EXPECT_EQ(events.latestState().heldNotes, (std::vector{64}));
    EXPECT_EQ(events.pendingChanges(), 0);

    events.beginBlock();
    EXPECT_EQ(events.pendingChanges(), 5);
    EXPECT_EQ(events.nextChange(0), 10);
    EXPECT_EQ(events.nextChange(20), -1);
    EXPECT_TRUE(events.notesChanged(9));
    EXPECT_FALSE(events.notesChanged(9));
    EXPECT_TRUE(events.notesChanged(10));
    EXPECT_EQ(events.stateAt(9).heldNotes, (std::vector{60}));
    EXPECT_EQ(events.watchedControllerValue(9), 0);
    EXPECT_EQ(events.stateAt(10).heldNotes, (std::vector{60, 64}));
    EXPECT_EQ(events.stateAt(10).pitchBend, 0x2081);
    EXPECT_EQ(events.watchedControllerValue(10), 77);
    events.finishBlock();
    EXPECT_EQ(events.stateAt(0).heldNotes, (std::vector{64}));

    events.midiMessageAt(0x90, 50, 1, 0);
    EXPECT_EQ(events.latestState().heldNotesFromLowest(), (std::vector{50, 64}));
    events.midiMessageAt(0xB0, 123, 0, 0);
    events.beginBlock();
    EXPECT_TRUE(events.stateAt(0).heldNotes.empty());
    EXPECT_EQ(events.watchedControllerValue(0), 77);
}

TEST(FilterSection, LetsThroughWhatIsSlow)
{
    AnxFilterSection filter;
    EXPECT_EQ(filter.process(1), 0); // not designed
    filter.designLowPass(2, 0.707106781, 44100);
    filter.clearState();
    const double first = filter.process(1);
    double level = 0;
    for (int sample = 0; sample < 2 * 44100; ++sample)
        level = filter.process(1);
    EXPECT_NEAR(level, 1, 1e-6);
    filter.clearState();
    EXPECT_EQ(filter.process(1), first);

    filter.designOnePole(2, 44100);
    EXPECT_NEAR(filter.process(1), 1 - std::exp(-2 * 3.141592653589793 * 2 / 44100), 1e-12);
}

TEST(LevelDetector, RisesAtOnceAndFallsSlowly)
{
    AnxLevelDetector detector(44100);
    const auto playBlock = [&](double sample) {
        detector.setBlockLength(64);
        for (int i = 0; i < 64; ++i)
            detector.processSample(sample);
        return detector.level();
    };
    EXPECT_EQ(playBlock(1), 1);
    EXPECT_NEAR(playBlock(0), 0.92, 1e-12);
    detector.reset();
    EXPECT_EQ(detector.level(), 0);
}

} // namespace
