/*
 * Tests the leaves of a model tree on a small device model: how values are corrected, stored, told
 * to updaters, and moved through text, payloads and raw images. Witness updaters write what they
 * are told into a common list, so most tests make some changes and then compare that list and the
 * stored values. The last tests cover an effect whose preset sets its other parameters, and a
 * model that is closed to client writes.
 */
#include <sstream>

#include <gtest/gtest.h>

#include "cma/foundation/effect_node.h"
#include "small_device_model.h"

using ModelSrv::ModelPartIndex_All;
using ModelSrv::ModelResult_NotHandled;
using ModelSrv::ModelResult_Refused;
using ModelSrv::ModelResult_Success;

namespace {

using Changes = std::vector<std::string>;

// Notes every change as "name index=value".
template <class T> struct Witness : ModelSrv::ModelUpdater<T> {
    Witness(Changes& log, std::string name) : changes(log), id(std::move(name)) {}
    void update(ModelSrv::ModelPart*, T value, unsigned index) override
    {
        changes.push_back(id + " " + std::to_string(index) + "=" + std::to_string(value));
    }
    // Names are noted without an index, in contrast to numbers.
    void update(ModelSrv::ModelPart*, const char* text, unsigned) override { changes.push_back(id + " " + text); }
    void initialize(ModelSrv::ModelPart*) override { changes.push_back(id + " initialized"); }

    // A reference, so that several witnesses can write into one list, which then shows the order
    // between them too.
    Changes& changes;
    std::string id;
};

// Declaration order matters here: the model needs the manager, param8 refers to part 1 of the
// model, and the witnesses refer to the list of changes.
struct ModelLeaves : testing::Test {
    EvtSrv::EventPortManager manager;
    small::Model model{&manager};
    CMA::ModelParams<unsigned char>& param8 = model.parts[1].param8;
    Changes changes;
    Witness<unsigned char> first{changes, "first"};
    Witness<unsigned char> second{changes, "second"};
};

} // namespace

TEST_F(ModelLeaves, UpdatersFollowTheChangesInTheOrderOfTheirAttachment)
{
    param8.addUpdater(&first);
    param8.setValue(7, small::Volume, true);
    // Attaching in this way tells the new updater the present value at once, hence "second 0=7"
    // without a change.
    param8.addUpdater(&second, true, small::Volume);
    param8.setValue(8, small::Volume, false);
    // With false only the updater attached first is told, and with true, as in the next call, both
    // are. The quiet setValue() before left no entry of its own.
    param8.notifyUpdaters(small::Volume, false);
    param8.notifyUpdatersWithValue(1, small::Switch, true);
    const unsigned char all[] = {1, 0, 41, 2};
    // Values are told index by index, each to both updaters, before the next index follows.
    param8.setToServer(all, ModelPartIndex_All, &model, true);
    param8.removeUpdater(&first);
    // Removing an updater that is no longer attached has no effect.
    param8.removeUpdater(&first);
    param8.setValue(9, small::Volume, true);

    EXPECT_EQ(changes, (Changes{"first 0=7", "second 0=7", "first 0=8", "first 1=1", "second 1=1", "first 0=1",
                                "second 0=1", "first 1=0", "second 1=0", "first 2=41", "second 2=41", "first 3=2",
                                "second 3=2", "second 0=9"}));
}

TEST_F(ModelLeaves, EveryStoredValueIsCorrected)
{
    param8.setValue(200, small::Volume, false);
    EXPECT_EQ(param8.getValue(small::Volume), 127);
    // The raw image is corrected like single values: 5 becomes 1 for the switch, and 1 becomes 40
    // for the shift, whose lowest value is 40. Decreasing it from there changes nothing.
    const unsigned char image[] = {200, 5, 1, 0};
    param8.setMemoryImage(image, sizeof image, false, ModelPartIndex_All);
    EXPECT_EQ(param8.getValue(small::Switch), 1);
    EXPECT_EQ(param8.getValue(small::Shift), 40);
    param8.decrease(small::Shift, false);
    EXPECT_EQ(param8.getValue(small::Shift), 40);
    EXPECT_EQ(param8.setValue(1, 99, true), ModelResult_NotHandled);
}

TEST_F(ModelLeaves, DefaultsAreStoredQuietly)
{
    param8.addUpdater(&first);
    // The range includes both ends, from Volume to Shift. The attached witness must stay silent,
    // as defaults are stored without notification.
    param8.resetToDefault(&model, small::Volume, small::Shift);
    EXPECT_EQ(param8.getValue(small::Volume), 100);
    EXPECT_EQ(param8.getValue(small::Shift), 64);
    EXPECT_TRUE(changes.empty());
}

TEST_F(ModelLeaves, ALimitedLeafStaysWithinItsLimits)
{
    // The limits 0 and 1 are template arguments. By default a value outside is moved to the
    // nearest limit, so 5 becomes 1; in reject mode it is refused and the old value stays.
    ModelSrv::ModelLeafLimit<unsigned char, 0, 1> type(&model, "type");
    type.setValue(5, false);
    type.increment();
    EXPECT_EQ(type.getValue(), 1);
    type.decrement();
    type.decrement();
    EXPECT_EQ(type.getValue(), 0);
    type.setLimitMode(ModelSrv::LimitMode_Reject);
    EXPECT_EQ(type.setValue(2, false), ModelResult_Refused);
    EXPECT_EQ(type.getValue(), 0);
}

TEST_F(ModelLeaves, ANameIsCutAndTellsItsUpdatersItsText)
{
    model.name.addUpdater(&first);
    // The name holds twenty characters, so it is cut after the blank behind "than". The updater
    // must be told the cut text and not the one passed in.
    model.name.setString("A name of more than twenty characters", true);
    EXPECT_STREQ(model.name.getString(), "A name of more than ");
    EXPECT_EQ(changes, Changes{"first A name of more than "});
}

TEST_F(ModelLeaves, AWholeModelTravelsAsTextAndAsPayload)
{
    // A name may begin with blanks, and so may the whole of it.
    for (const char* name : {"  Blue", "   ", ""}) {
        model.name.setString(name, false);
        param8.setValue(1, small::Switch, false);
        param8.setValue(64, small::Shift, false);
        // The two bytes of 0x1234 differ, so swapping them on the way would be noticed.
        model.parts[2].param16.setValue(0x1234, 0, false);

        std::stringstream text;
        EvtSrv::MemoryHolder payload(64);
        model.serialize(text, ModelPartIndex_All);
        model.serialize(payload, ModelPartIndex_All);
        // Writing has left the payload's position at its end, so it is set back to the first byte
        // after the header. The string stream keeps separate positions for reading and writing and
        // needs no such step.
        payload.seek(EvtSrv::MemoryHolder::HeaderSize, 0);

        // New models are used for reading, so the compared values can't be left over from the
        // source.
        small::Model fromText(&manager);
        small::Model fromPayload(&manager);
        EXPECT_EQ(fromText.deserialize(text, ModelPartIndex_All, &fromText, false), ModelResult_Success);
        EXPECT_EQ(fromPayload.deserialize(payload, ModelPartIndex_All, &fromPayload, false), ModelResult_Success);
        for (small::Model* copy : {&fromText, &fromPayload}) {
            EXPECT_STREQ(copy->name.getString(), name);
            EXPECT_EQ(copy->parts[1].param8.getValue(small::Switch), 1);
            EXPECT_EQ(copy->parts[1].param8.getValue(small::Shift), 64);
            EXPECT_EQ(copy->parts[2].param16.getValue(0), 0x1234);
        }
    }
}

TEST_F(ModelLeaves, TextsAndPayloadsThatAreWrongChangeNothing)
{
    param8.setValue(5, small::Volume, false);
    // In order: no text, a number above the range of unsigned char, a negative one, a number with
    // a letter behind it, and no number at all. These are refused and not corrected to a limit.
    for (const char* text : {"", "256\n", "-1\n", "5x\n", "loud\n"}) {
        std::istringstream stream(text);
        EXPECT_EQ(param8.deserialize(stream, small::Volume, &model, false), ModelResult_Refused) << text;
    }
    EXPECT_EQ(param8.getValue(small::Volume), 5);

    model.name.setString("Kept", false);
    // A name travels as its length, a line break and its characters. The texts fail for being
    // empty, for a length above twenty, for fewer characters than announced, and for a blank in
    // place of the line break.
    for (const char* text : {"", "30\nA name that is much too long.\n", "9\nshort\n", "2 ab\n"}) {
        std::istringstream stream(text);
        EXPECT_EQ(model.name.deserialize(stream, ModelPartIndex_All, &model, false), ModelResult_Refused) << text;
    }
    EvtSrv::MemoryHolder tooLong(128);
    // In a payload the length is a 32-bit word before the characters. All 100 announced characters
    // are present, so it is the size of the name that gets this refused.
    tooLong.write32(100);
    tooLong.writeBytes(std::string(100, 'x').data(), 100);
    tooLong.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
    EXPECT_EQ(model.name.deserialize(tooLong, ModelPartIndex_All, &model, false), ModelResult_Refused);
    EXPECT_STREQ(model.name.getString(), "Kept");
}

TEST_F(ModelLeaves, LoadingCanBeSwitchedOffOrRedirected)
{
    const unsigned char image[] = {7, 1, 50, 0};
    param8.addUpdater(&first);
    param8.addUpdater(&second);

    // While redirected, loaded values go to the first updater alone and are not stored, as the
    // volume of 0 at the end shows. The result of 4 is the number of bytes read.
    param8.enableRedirect(true);
    EXPECT_EQ(param8.deserialize(image, ModelPartIndex_All, &model, true), 4u);
    EXPECT_EQ(changes, (Changes{"first 0=7", "first 1=1", "first 2=50", "first 3=0"}));

    // With loading off the data is still read past, 4 bytes or 4 lines, so that whatever follows
    // in the stream is found in its place. Even "on", which is no number, is skipped without an
    // error.
    param8.enableLoad(false);
    EXPECT_EQ(param8.deserialize(image, ModelPartIndex_All, &model, true), 4u);
    std::istringstream text("7\non\n50\n0\nnext");
    EXPECT_EQ(param8.deserialize(text, ModelPartIndex_All, &model, true), ModelResult_Success);
    std::string next;
    text >> next;
    EXPECT_EQ(next, "next");
    EXPECT_EQ(changes.size(), 4u);
    EXPECT_EQ(param8.getValue(small::Volume), 0);
}

TEST_F(ModelLeaves, ANodeBeyondTheEndOfAnArrayBelongsToNoModel)
{
    // The array ends at index 2. Index 3 yields a node without a root that takes the value on its
    // own, so no real part changes.
    EXPECT_EQ(model.parts[2].getId(), 2u);
    model.parts[3].param8.setValue(7, small::Volume, true);
    EXPECT_EQ(model.parts[3].getRoot(), nullptr);
    for (small::PartNode& part : model.parts)
        EXPECT_EQ(part.param8.getValue(small::Volume), 0);
}

namespace {

// Index 0 selects the preset, and the two parameters after it depend on the choice.
constexpr CMA::ParamSpec<unsigned short> effectParameters[] = {
    {"Preset", 10, 9, 0, 0, 0}, {"Time", 10, 9, 0, 0, 0}, {"Depth", 10, 9, 0, 0, 0}};

// An effect whose presets set everything to their own numbers. Preset 9 has no depth.
struct Presets : CMA::ParamSpecInterface<unsigned short> {
    using Set = ModelSrv::ModelParameters<unsigned short>;

    Presets() : ParamSpecInterface(effectParameters) {}
    void bindParameters(Set* set) override { parameters = set; }
    bool isSelector(unsigned index) const override { return index == 0; }
    // Every write to the selector counts as a new selection, even if the number stays the same.
    bool isSelectionChange(const unsigned short*, unsigned, Set*) override { return true; }
    unsigned getFirstDependentIndex() const override { return 1; }
    // The default is the number of the chosen preset, so choosing preset 4 fills the time and the
    // depth with 4.
    unsigned short getDefault(unsigned) const override { return parameters->getValue(0); }
    bool isParamEnabled(unsigned index) const override { return index != 2 || parameters->getValue(0) != 9; }

    // Not owned. It is set by bindParameters(), which must run before getDefault() or
    // isParamEnabled() read the preset through it.
    Set* parameters = nullptr;
};

} // namespace

TEST(EffectNode, ANewPresetReachesTheUpdatersValueByValue)
{
    CMA::EffectNodeBase<Presets> effect(nullptr, "reverb");
    Changes changes;
    Witness<unsigned short> witness(changes, "effect");
    effect.param16.addUpdater(&witness);
    effect.param16.setValue(4, 0, true);
    // Without notification the selector itself stays unreported, but the values it changes are
    // still told. The depth is missing from the list because preset 9 disables it, and for the
    // same reason setting it next gives NotHandled.
    effect.param16.setValue(9, 0, false);
    EXPECT_EQ(effect.param16.setValue(1, 2, true), ModelResult_NotHandled);
    EXPECT_EQ(changes, (Changes{"effect 0=4", "effect 1=4", "effect 2=4", "effect initialized", "effect 1=9",
                                "effect initialized"}));
}

TEST(CustomModelRoot, AReadOnlyModelTakesNoValuesFromClients)
{
    EvtSrv::EventPortManager manager;
    small::Model model(&manager);
    const auto setVolume = [&](unsigned char value) {
        EvtSrv::MemoryHolder in(64);
        for (const unsigned word : {3u, 2u, 0u, 0u, 0u}) // the path to the first part's values, then the index
            in.write32(word);
        in.write8(true);
        in.write8(value);
        // Back to the first word, since writing and reading share one position in the holder.
        in.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
        return model.receiveMain("", ModelSrv::ModelRoot::EvtTyp_Model_Set, &in, nullptr);
    };
    setVolume(5);
    model.setupReadOnly();
    // The client is told Success although the value is dropped, so the refusal shows only in the
    // volume, which is still 5.
    EXPECT_EQ(setVolume(6), EvtSrv::EventResult_Success);
    EXPECT_EQ(model.parts[0].param8.getValue(small::Volume), 5);
    model.cancelReadOnly();
    setVolume(7);
    EXPECT_EQ(model.parts[0].param8.getValue(small::Volume), 7);
}
