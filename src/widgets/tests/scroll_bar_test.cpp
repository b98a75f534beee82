/*
 * Gives a scroll bar plain-coloured pictures and reads the drawn colours back row by row, so that
 * the place and height of its parts can be checked as numbers. The bar is 433 pixels high with an
 * arrow of 12 at each end, which leaves 409 rows, from 12 to 420, for the handle. The mouse test
 * presses at rows chosen from the same layout.
 */
#include <gtest/gtest.h>

#include <QStyleOptionSlider>
#include <QTest>

#include "painted_strip.h"
#include "widgets/sliders/CScrollBar.h"

namespace {

class ScrollBarTest : public testing::Test {
protected:
    ScrollBarTest()
    {
        bar.resize(13, 433);
        bar.setScrollUpImage(paintedStrip({13, 12}, {Qt::red, Qt::darkRed}));
        bar.setScrollDownImage(paintedStrip({13, 12}, {Qt::green, Qt::darkGreen}));
        bar.setHandleUpperImage(paintedStrip({13, 4}, {Qt::blue}));
        bar.setHandleLowerImage(paintedStrip({13, 4}, {Qt::cyan}));
        bar.setHandleCenterImage(paintedStrip({13, 6}, {Qt::yellow}));
        bar.setHandleGapImage(paintedStrip({13, 1}, {Qt::gray}));
    }

    // The colours from top to bottom, each with the row where it begins.
    QList<std::pair<int, QColor>> shown()
    {
        QList<std::pair<int, QColor>> colors;
        for (int y = 0; y < bar.height(); ++y) {
            const QColor color = shownColor(bar, {6, y});
            if (colors.isEmpty() || colors.last().second != color)
                colors.append({y, color});
        }
        return colors;
    }

    CScrollBar bar;
};

TEST_F(ScrollBarTest, IsDrawnFromItsPictures)
{
    using Colors = QList<std::pair<int, QColor>>;
    bar.setRange(0, 0);
    EXPECT_EQ(shown(), (Colors{{0, QColor()}})) << "nothing to scroll";

    bar.setRange(0, 300);
    bar.setPageStep(100);
    bar.setValue(150);
    // The handle takes 100 / (300 + 100) of the 409 rows, so 102; at half the range it starts half
    // of the 307 free rows below the arrow, at 166 after rounding. Its three pictures need 14
    // rows, and the other 88 are shared by the two gaps.
    EXPECT_EQ(shown(), (Colors{{0, Qt::red},
                               {12, QColor()},
                               {166, Qt::blue},
                               {170, Qt::gray},
                               {214, Qt::yellow},
                               {220, Qt::gray},
                               {264, Qt::cyan},
                               {268, QColor()},
                               {421, Qt::green}}));
    bar.setHandleCenterImage({});
    EXPECT_EQ(shownColor(bar, {6, 215}), QColor(Qt::gray));
}

TEST_F(ScrollBarTest, KeepsAHandleThatCanBeGrabbed)
{
    bar.setRange(0, 2000);
    bar.setPageStep(1);
    // Its share would be under one row, so it gets 4 + 6 + 4 = 14; at the end of the range it
    // starts at 421 - 14 = 407.
    EXPECT_EQ(shown()[1], (std::pair<int, QColor>{12, Qt::blue}));
    EXPECT_EQ(shown()[4], (std::pair<int, QColor>{26, QColor()})) << "as tall as its three pictures";
    bar.setValue(2000);
    EXPECT_EQ(shown()[2], (std::pair<int, QColor>{407, Qt::blue}));
}

TEST_F(ScrollBarTest, ScrollsByItsPartsAndNotByAnIdlePress)
{
    bar.setRange(0, 2000);
    bar.setPageStep(100);
    bar.setValue(1000);
    const auto press = [this](int y) { QTest::mousePress(&bar, Qt::LeftButton, {}, {6, y}); };
    const auto release = [this](int y) { QTest::mouseRelease(&bar, Qt::LeftButton, {}, {6, y}); };
    press(3);
    EXPECT_EQ(bar.value(), 999);
    EXPECT_EQ(shownColor(bar, {6, 3}), QColor(Qt::darkRed));
    release(3);
    press(430);
    release(430);
    press(30);
    release(30);
    EXPECT_EQ(bar.value(), 900);
    press(400);
    release(400);
    EXPECT_EQ(bar.value(), 1000);

    // The handle is about 19 rows high here and starts near 207, so this press grabs it. The first
    // move goes only sideways and must leave the value about the same.
    press(216);
    QTest::mouseMove(&bar, {7, 216});
    EXPECT_NEAR(bar.value(), 1000, 2) << "a pixel is five entries";
    QTest::mouseMove(&bar, {7, 400});
    EXPECT_GT(bar.value(), 1900);
    release(400);
}

} // namespace
