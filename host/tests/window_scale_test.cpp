#include "host/window_scale.h"

#include <gtest/gtest.h>

TEST(WindowScale, IsTheLargestThatFitsTheWorkArea)
{
    const struct {
        QSize workArea;
        double desktopDpi;
        double scale;
    } cases[] = {
        {{800, 600}, 96, 1}, // too small for any
        {{1280, 800}, 96, 1},     {{1920, 1080}, 96, 1.5},
        {{1920, 1048}, 96, 1}, // a panel took the title bar's room
        {{2560, 1408}, 96, 2},    {{3840, 2128}, 96, 3},
        {{3840, 2096}, 192, 2.5}, // panel and title bar are twice as thick
        {{1080, 1920}, 96, 1},    // upright
        {{7680, 4320}, 96, 3},
    };
    for (const auto& c : cases)
        EXPECT_EQ(largestFittingScale(c.workArea, c.desktopDpi), c.scale)
            << c.workArea.width() << " x " << c.workArea.height() << " at " << c.desktopDpi;
}

TEST(WindowScale, IsReadFromTextOnlyWhereWeOfferIt)
{
    EXPECT_EQ(scaleFromText("1.5"), 1.5);
    EXPECT_EQ(scaleFromText("2"), 2);
    for (const char* wrong : {"", "0", "-1", "1.25", "4", "1,5", "nan", "2x"})
        EXPECT_EQ(scaleFromText(wrong), std::nullopt) << wrong;
}
