/*
 * Tests how CExpress items appear on a CBgFrame: their stacking, their text and their font. The
 * fixture owns a white page of 40 by 20 pixels, item() puts coloured items on it, and the tests
 * look at the page rather than at the items, so what they see is the result of all layers
 * together.
 */
#include <gtest/gtest.h>

#include "painted_strip.h"
#include "widgets/foundation/CBgFrame.h"
#include "widgets/foundation/CExpress.h"

namespace {

class ExpressTest : public testing::Test {
protected:
    ExpressTest()
    {
        page.resize(40, 20);
        page.setBackgroundPixmap(paintedStrip({40, 20}, {Qt::white}));
    }

    CExpress* item(const QRect& geometry, const QColor& color)
    {
        auto* item = new CExpress(&page);
        item->setGeometry(geometry);
        item->setBackgroundColor(color);
        return item;
    }

    // Even a faint edge of a letter counts as ink, since a pixel has to be exactly white to pass.
    // This works only while the page is white and the item has no background colour.
    bool hasInk(const QRect& area)
    {
        const QImage picture = page.grab(area).toImage().convertToFormat(QImage::Format_RGB32);
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                if (picture.pixelColor(x, y) != Qt::white)
                    return true;
        return false;
    }

    CBgFrame page;
};

TEST_F(ExpressTest, LiesOnItsParentInTheOrderOfRaising)
{
    CExpress* red = item({0, 0, 20, 20}, Qt::red);
    CExpress* green = item({10, 0, 20, 20}, Qt::green);
    // Made last, this item would cover (12, 2) if hidden items were drawn.
    item({10, 0, 5, 5}, Qt::blue)->hide();
    EXPECT_EQ(shownColor(page, {5, 5}), QColor(Qt::red));
    EXPECT_EQ(shownColor(page, {12, 2}), QColor(Qt::green));
    EXPECT_EQ(shownColor(page, {35, 5}), QColor(Qt::white));

    red->raise();
    EXPECT_EQ(shownColor(page, {12, 2}), QColor(Qt::red));
    red->lower();
    EXPECT_EQ(shownColor(page, {12, 2}), QColor(Qt::green));

    // The page has to forget a deleted item: (12, 2) lay under green and red, and shows the page
    // once green is gone and red has moved.
    delete green;
    red->move(20, 0);
    EXPECT_EQ(shownColor(page, {12, 2}), QColor(Qt::white));
    EXPECT_EQ(shownColor(page, {25, 5}), QColor(Qt::red));
}

TEST_F(ExpressTest, DrawsItsTextOnlyInAColorAndWithinItsRectangle)
{
    CExpress* label = item({0, 0, 20, 20}, {});
    label->setText("Cutoff Frequency");
    label->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    EXPECT_FALSE(hasInk({0, 0, 40, 20}));

    label->setForegroundColor(Qt::black);
    EXPECT_TRUE(hasInk({0, 0, 20, 20}));
    // The text is wider than its 20 pixels and must be cut off at the edge instead of running on
    // over the page.
    EXPECT_FALSE(hasInk({20, 0, 20, 20}));

    // Not even one letter fits.
    label->setTrimLabel("");
    label->setText(QString(100, 'M'));
    label->setGeometry(0, 0, 3, 20);
    label->setTrim(true);
    EXPECT_FALSE(hasInk({0, 0, 40, 20}));
}

TEST_F(ExpressTest, TakesTheFontOfItsParentUntilItHasItsOwn)
{
    CExpress* label = item({0, 0, 20, 20}, {});
    QFont font = page.font();
    font.setPixelSize(17);
    page.setFont(font);
    EXPECT_EQ(label->font().pixelSize(), 17);

    font.setPixelSize(9);
    // From here on the label's own 9 pixels win over the 17 it took from the page.
    label->setFont(font);
    EXPECT_EQ(label->font().pixelSize(), 9);
}

} // namespace
