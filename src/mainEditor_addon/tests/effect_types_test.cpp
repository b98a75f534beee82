/*
 * Fills the labels of a popup that is bound to the effect type index of part 0, splits them at the
 * semicolons and checks the number of entries and the first two.
 */
#include <gtest/gtest.h>

#include "console/tests/framework.h"
#include "mainEditor_addon/foundation/effect_types.h"
#include "widgets/value_fields/CVPopup.h"

TEST(EffectTypes, StandBehindTheirShortenedCategories)
{
    Framework framework;
    CVPopup types;
    types.setNamedAddress("00kMultiMasterEffectParam16/kTypeIndex");
    framework.memory().assignPartContext(&types, 0);
    fillEffectTypeLabels(&types, &framework.memory(), 0);
    const QStringList labels = types.labels().split(';');
    EXPECT_EQ(labels.size(), 9);
    EXPECT_EQ(labels.value(0), "Delay:Delay LR Stereo");
    EXPECT_EQ(labels.value(1), "Dist:Comp Distortion Delay");
}
