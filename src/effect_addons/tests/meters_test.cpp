/*
 * Checks that a level set in the simulated device arrives at a panel's meter. The test attaches a
 * wah window to the framework's memory, changes the meter's value at the unit and waits for the
 * window to follow.
 */
#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "effect_addons/wah/wah_editor.h"
#include "effect_addons/wah_touch/tables.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/window/effect_add_on.h"
#include "include/device_address_names.h"

namespace {

class TestWah : public AnxWahEditor {
public:
    TestWah(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxWahEditor(addOn, place, wah_touch::tables, {wah_touch::Bottom, wah_touch::Top, wah_touch::Midi})
    {
    }
    // Opens the protected wrapper to the test, which reads the meter's number from it.
    float level() { return wrapper().effect().vuBuffer().current(0); }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion, true}};
constexpr AddOnTable table = effectTable({1, 2, 3, {}}, "Test", places);

} // namespace

TEST(Meters, ShowWhatTheDeviceTells)
{
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    const ComPtr<IGenericEditorPluginInterface> addOn(new EffectAddOn<TestWah>(table, places));
    // Declared after the add-on and the framework, so it is destroyed before them.
    const std::unique_ptr<TestWah> window(dynamic_cast<TestWah*>(addOn->CreateEditor(1, nullptr)));
    window->Attach(&framework.memory());
    window->show();
    const auto tell = [&](unsigned char level) {
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kInsertionAMeter.plusMid(0), 0, MessageBytes{level, 0});
        });
    };
    tell(3);
    // Level 3 shows as 3.5 / 8 = 0.4375, which a float holds exactly, so == is fine here.
    EXPECT_TRUE(waitUntil([&] { return window->level() == 3.5F / 8; })) << window->level();
    // A level far above the scale must stop at 1.
    tell(100);
    EXPECT_TRUE(waitUntil([&] { return window->level() == 1; })) << window->level();
}
