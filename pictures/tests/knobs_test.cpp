/*
 * Checks that a misspelt arc is reported under the name of the cell.
 */
#include "complaints.h"
#include "picture_file.h"
#include "strips/cell.h"

#include <gtest/gtest.h>

TEST(Knobs, ComplainAboutAnArcThatNobodyKnows)
{
    const struct {
        const char* drawing;
        QStringList words;
    } cases[] = {{"knob", {"minimun"}}, {"panel knob", {"phaser_mono", "minimun"}}};
    // The arc is the first word of a knob but the second of a panel knob, so both places are
    // tried.
    for (const auto& [drawing, words] : cases) {
        const Cell cell{.rect = {0, 0, 24, 24}, .name = "comn_knb_1", .words = words};
        drawPicture(cell.rect.size(), 1, [&](Canvas& c) { drawingByName(drawing)(c, cell); });
        EXPECT_EQ(takeComplaints(), QStringList("comn_knb_1: no arc is called minimun")) << drawing;
    }
}
