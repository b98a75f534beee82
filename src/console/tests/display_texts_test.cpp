#include <gtest/gtest.h>

#include <QPixmap>

#include "console/tests/framework.h"

TEST(DisplayTexts, TellWhatOtherValuesDecide)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const auto text = [&](short element, short parameter, int value) {
        QString text = "unchanged";
        const HRESULT result = memory.MAPI_getDisplayStringForValue(0, 0, &text, nullptr, value, 0, element, parameter);
        return result == S_OK ? text : QStringLiteral("none");
    };
    memory.setValue({1, 16}, 64); // the foot switch's controller
    memory.setValue({1, 19}, 0);  // the breath controller's
    memory.setValue({59, 1}, 4);  // a bass

    const struct {
        short element;
        short parameter;
        int value;
        const char* text;
    } texts[] = {
        {2, 1, 1024, "+0.0"},
        {2, 1, 0, "-102.4"},
        {2, 1, 1025, "+0.1"},
        {59, 1, 8, "Synth Lead"},
        {59, 1, 17, "none"},
        {59, 2, 1, "Electric"},
        {59, 2, 5, ""},
        {59, 2, 6, "none"},
        {59, 36, 4, "FootSw(064)"},
        {59, 39, 6, "Breath(off)"},
        {59, 37, 17, "InsB --- (prm 1)"},
        {59, 65, 0, "InsA --- (prm 1)"},
        {61, 3, 999, "none"},
        {47, 12, 100, "100"},
    };
    for (const auto& row : texts)
        EXPECT_EQ(text(row.element, row.parameter, row.value), row.text)
            << row.element << "/" << row.parameter << " " << row.value;

    memory.setValue({61, 3}, 2);
    EXPECT_EQ(text(59, 37, 10), "InsA Dry/Wet ");
    memory.setValue({61, 3}, 51);
    EXPECT_EQ(text(59, 65, 15), "InsA Damper");
}
