/*
 * Checks the reverb's curve by its numbers and the display by its timing. The curve tests need no
 * panel, while the display is driven with idle events whose times the test makes up.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "effect_addons/reverb/panel_tables.h"
#include "effect_addons/reverb/reverb_curve.h"
#include "effect_addons/reverb/reverb_display.h"
#include "effect_addons/reverb/reverb_editor.h"
#include "effect_addons/reverb_hall/tables.h"
#include "effect_framework/tests/effect_alone.h"

namespace {

TEST(ReverbCurve, IsTheMeasuredOneUntilAParameterChanges)
{
    AnxReverbCurve hall(AnxReverbCurve::Hall);
    AnxReverbCurve room(AnxReverbCurve::Room);
    // The onsets in milliseconds: 8199 / 44.1 and 2808 / 44.1.
    EXPECT_NEAR(hall.knee(), 185.9, 0.1);
    EXPECT_NEAR(room.knee(), 63.7, 0.1);
    EXPECT_NEAR(hall.envelopeAt(hall.knee()), 1, 0.01);
    // The build-up is straight in amplitude, so half the time gives half the level.
    EXPECT_NEAR(hall.envelopeAt(hall.knee() / 2), 0.5, 0.01);

    const float time = hall.reverbTime();
    EXPECT_EQ(time, 2900);
    // One step from the measured size of 30 changes the time by 3.5 percent. The result is rounded
    // to whole milliseconds, hence the tolerance of 1.
    hall.setRoomSize(31);
    EXPECT_NEAR(hall.reverbTime(), time * 1.035, 1);
    hall.setRoomSize(29);
    EXPECT_NEAR(hall.reverbTime(), time * 0.965, 1);
    hall.setReverbTime(69);
    // Back at the measured size the factor is 1, so the time is exactly the 30 s of value 69.
    hall.setRoomSize(30);
    EXPECT_EQ(hall.reverbTime(), 30000);
}

TEST(ReverbCurve, BuildsUpLongerWithMoreDecayButNotForever)
{
    AnxReverbCurve room(AnxReverbCurve::Room);
    const auto share = [&](int decay) {
        room.setDecay(decay);
        return room.knee() / room.reverbTime();
    };
    // The last decay below the limit: 63.67 / 500 * exp(0.044 * 26). One more would give 0.418 and
    // is cut to 0.4.
    EXPECT_NEAR(share(52), 0.3998, 0.0001);
    EXPECT_FLOAT_EQ(share(53), 0.4F);
    EXPECT_FLOAT_EQ(share(63), 0.4F);
}

TEST(ReverbCurve, IsSilentDuringTheInitialDelayAndAlwaysReachesTheTopLamp)
{
    AnxReverbCurve hall(AnxReverbCurve::Hall);
    for (const int delay : {0, 64, 127}) {
        hall.setInitialDelay(delay);
        std::vector<float> levels(60);
        hall.sampleEnvelope(levels, 4000.0F / 60);
        // Holds for each delay because one sample is placed at the knee.
        EXPECT_GE(*std::ranges::max_element(levels), 7.5F / 8);
        EXPECT_EQ(levels[0] == 0, delay > 0);
    }
}

TEST(ReverbDisplay, ShowsWhatIsMovedOnThePanelForAMoment)
{
    EffectAlone hall(reverb_hall::tables);
    JOldGuiEditor panel(hall, reverb_hall::tables);
    panel.open();
    HeldPointer pointer;
    JANX_ReverbDisplay display(panel, reverb::hallLabel);
    const auto shownAt = [&](unsigned time) {
        display.idle({pointer, {}, 0, 0, time});
        return display.shownParameter();
    };
    display.setValueByTag(reverb::Hpf, 0.5F); // from the device
    EXPECT_EQ(shownAt(1000), noTag);
    display.showParameter(reverb::Diffusion);
    EXPECT_EQ(shownAt(2000), reverb::Diffusion);
    // The same parameter again restarts the hold, which then counts from the idle event at 3000.
    display.showParameter(reverb::Diffusion);
    EXPECT_EQ(shownAt(3000), reverb::Diffusion);
    EXPECT_EQ(shownAt(4500), reverb::Diffusion);
    EXPECT_EQ(shownAt(4501), noTag);
    panel.close();
}

} // namespace
