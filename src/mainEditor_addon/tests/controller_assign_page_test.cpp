/*
 * Checks that the list, the dial and the number field of each controller show one shared value,
 * and that the list gives the name of its control change.
 */
#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/multi_pages/MultiCommonControllerAssign.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CTextSlider.h"
#include "widgets/value_fields/CVPopup.h"

TEST(ControllerAssignPage, NamesTheControlChangeOfEachController)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    MultiCommonControllerAssign page(nullptr);
    page.setMemAPI(&memory);

    constexpr const char* controllers[] = {"RB",        "FC1",       "FC2", "FS",    "AssignKnob1", "AssignKnob2",
                                           "AssignSw1", "AssignSw2", "BC",  "ArpSw", "ArpHold",     "Arp1to5"};
    for (const QString controller : controllers) {
        auto* const list = page.findChild<CVPopup*>("select" + controller);
        const auto* const dial = page.findChild<CPopupDial*>("dial" + controller);
        const auto* const number = page.findChild<CTextSlider*>("text" + controller);
        for (const auto& [value, name] :
             {std::pair(0, "off"), {64, "Sustain Pedal"}, {3, "---"}, {95, "Effects 5 Depth"}}) {
            // Set in the list alone; the dial and the number field have to follow, hence the wait.
            // A value without a name, such as 3, shows dashes.
            list->setValue(value);
            EXPECT_TRUE(waitUntil([&] {
                return list->text() == name && dial->value() == value && number->value() == value;
            })) << controller.toStdString()
                << ' ' << value;
        }
        // 95 separators make 96 entries, one for each value from 0 to 95.
        EXPECT_EQ(list->labels().count(';'), 95) << controller.toStdString();
    }
    // Nothing in this test sets that list, so its text comes from the initial value.
    EXPECT_EQ(page.findChild<CVPopup*>("selectArpMode")->text(), "inc");
}
