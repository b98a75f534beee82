/*
 * Checks the add-ons' tables for clashes, then loads the built libraries and operates their
 * windows against a simulated device. The table panels[] drives the two tests with a device:
 * load() gets the add-on, CreateEditor() makes a window, Attach() connects it to the framework's
 * memory, and mouse events at a known place follow.
 */
#include <set>

#include <gtest/gtest.h>

#include <QLibrary>

#include "console/tests/simulated_device.h"
#include "effect_addons/compressor/tables.h"
#include "effect_addons/equalizer/tables.h"
#include "effect_addons/flanger/tables.h"
#include "effect_addons/phaser_mono/tables.h"
#include "effect_addons/phaser_stereo/tables.h"
#include "effect_addons/reverb_hall/tables.h"
#include "effect_addons/reverb_room/tables.h"
#include "effect_addons/wah_auto/tables.h"
#include "effect_addons/wah_pedal/tables.h"
#include "effect_addons/wah_touch/tables.h"
#include "include/add_on.h"
#include "support/pointer_events.h"

// Each panel as the program loads it, with a whole framework and a device.

namespace {

struct Panel {
    const char* library;
    ValueAddress type;
    // Written to the type's address before the window opens, so that the block holds the effect
    // that the panel belongs to.
    int typeNumber;
    QPoint place; // pressed there, a control goes to the middle of its way
    ValueAddress value;
    // The value of the device that a press at the place must give.
    int middle;
};

constexpr ValueAddress insertion{"kVoiceInsertionBlockParam16/kTypeIndex"};
constexpr ValueAddress reverb{"kMultiReverbParam16/kTypeIndex"};
// A place depends on the panel's layout and a middle on the parameter's range, so a change to
// either in the tables needs a new line here.
constexpr Panel panels[] = {
    {"unit_kv_anxWahTouch_addon", insertion, 36, {46, 66}, "kVoiceInsertionBlockParam16/kParameter1", 64},
    {"unit_kv_anxWahAuto_addon", insertion, 35, {72, 66}, "kVoiceInsertionBlockParam16/kParameter1", 127},
    {"unit_kv_anxWahPedal_addon", insertion, 37, {150, 66}, "kVoiceInsertionBlockParam16/kParameter7", 40},
    {"unit_kv_anxPhaserMono_addon", insertion, 21, {81, 37}, "kVoiceInsertionBlockParam16/kParameter1", 126},
    {"unit_kv_anxPhaserStereo_addon", insertion, 22, {81, 37}, "kVoiceInsertionBlockParam16/kParameter1", 126},
    {"unit_kv_anxFlanger_addon", insertion, 17, {81, 37}, "kVoiceInsertionBlockParam16/kParameter1", 118},
    {"unit_kv_anxComp376_addon", insertion, 32, {53, 55}, "kVoiceInsertionBlockParam16/kParameter1", 100},
    {"unit_kv_anxEq501_addon", insertion, 48, {53, 77}, "kVoiceInsertionBlockParam16/kParameter1", 48},
    {"unit_kv_anxReverbHall_addon", reverb, 1, {127, 90}, "kMultiReverbParam16/kParameter1", 35},
    {"unit_kv_anxReverbRoom_addon", reverb, 4, {127, 90}, "kMultiReverbParam16/kParameter1", 35},
};

// Returns null if the library or its factory isn't found, so callers have to check the result.
ComPtr<IGenericEditorPluginInterface> load(const char* name)
{
    // Its destructor doesn't unload the library, so the add-on's code stays in memory after this
    // function returns.
    QLibrary library(QStringLiteral(PLUGINS "/") + name);
    using Factory = IGenericEditorPluginInterface* (*)();
    const auto factory = reinterpret_cast<Factory>(library.resolve("zeb_factory"));
    // ASSERT_TRUE would not compile here, as it returns without a value.
    EXPECT_TRUE(factory) << library.errorString().toStdString();
    return ComPtr<IGenericEditorPluginInterface>(factory ? factory() : nullptr);
}

} // namespace

TEST(Panels, GiveEachParameterItsOwnSlotAndControls)
{
    for (const EffectTables* effect :
         {&compressor::tables, &equalizer::tables, &flanger::tables, &phaser_mono::tables, &phaser_stereo::tables,
          &reverb_hall::tables, &reverb_room::tables, &wah_auto::tables, &wah_pedal::tables, &wah_touch::tables}) {
        SCOPED_TRACE(effect->title);
        std::set<int> used;
        // A negative slot is exempt and may occur repeatedly. For the others, insert() reports
        // false for a slot that is already taken.
        for (const ParameterDescriptor& parameter : effect->parameters)
            EXPECT_TRUE(parameter.slot < 0 || used.insert(parameter.slot).second) << parameter.name;
        std::set<std::pair<ControlKind, int>> controls;
        // Two controls may share a tag if their kinds differ, but not both the kind and the tag.
        for (const PanelControl& control : effect->controls)
            EXPECT_TRUE(controls.emplace(control.style.kind, control.tag).second) << "control " << control.tag;
    }
}

TEST(Panels, ReachTheDevice)
{
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    for (const Panel& panel : panels) {
        SCOPED_TRACE(panel.library);
        framework.memory().setValue(panel.type, panel.typeNumber);
        // Starts one beside the middle, so that the press has to change something: the reverbs
        // begin at 36 and must come to 35.
        framework.memory().setValue(panel.value, panel.middle + 1);

        const ComPtr<IGenericEditorPluginInterface> addOn = load(panel.library);
        ASSERT_TRUE(addOn);
        const std::unique_ptr<QWidget> window(addOn->CreateEditor(1, nullptr));
        ASSERT_TRUE(window);
        // Attached before it is shown and pressed, since the press has to reach this memory.
        addOn->GetEditorExtensions(window.get(), nullptr)->Attach(&framework.memory());
        window->show();
        // Drops what the preparation has sent, so that only messages caused by the mouse count
        // below.
        framework.forgetSent();

        sendMouse(*window, QEvent::MouseButtonPress, panel.place);
        sendMouse(*window, QEvent::MouseButtonRelease, panel.place);
        EXPECT_EQ(framework.memory().value(panel.value), panel.middle);
        // Must stop the test here, because back() needs a message.
        ASSERT_FALSE(framework.sent().empty());
        const MessageBytes last = framework.sent().back();
        EXPECT_EQ(last.at(last.size() - 2), panel.middle); // before the end of the message
    }
}

// The device has no block for the audio input, so that panel works by itself.
TEST(Panels, OpenForEveryBlockThatTheyOffer)
{
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    for (const Panel& panel : panels) {
        const ComPtr<IGenericEditorPluginInterface> addOn = load(panel.library);
        ASSERT_TRUE(addOn);
        const int count = addOn->GetDescriptorCount(nullptr);
        // Descriptors count from 1, so the last one is count itself.
        for (int item = 1; item <= count; ++item) {
            SCOPED_TRACE(panel.library + std::to_string(item));
            const std::unique_ptr<QWidget> window(addOn->CreateEditor(item, nullptr));
            ASSERT_TRUE(window);
            EXPECT_EQ(addOn->GetEditorExtensions(window.get(), nullptr)->Attach(&framework.memory()), S_OK);
            window->show();
            // Only has to run without trouble for each block; the resulting value is checked in
            // ReachTheDevice.
            sendMouse(*window, QEvent::MouseButtonPress, panel.place);
            sendMouse(*window, QEvent::MouseButtonRelease, panel.place);
            // Renders the window, so that the drawing code of the controls runs too. The picture
            // itself is not needed.
            window->grab();
        }
        // One past the last descriptor must give no window.
        EXPECT_EQ(addOn->CreateEditor(count + 1, nullptr), nullptr);
    }
}
