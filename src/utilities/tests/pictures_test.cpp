#include "utilities/images.h"

#include <QApplication>
#include <QDir>
#include <QPainter>
#include <QTemporaryDir>
#include <QWidget>

#include <gtest/gtest.h>

#include "utilities/film_strip.h"
#include "utilities/picture.h"

using namespace NS_Utilities;

// These tests also run with a scale of 2, where the sharp pictures are taken.

namespace {

// Two columns and three rows of frames, 4 x 2 each; a frame's green tells its place.
QImage strip(int scale)
{
    QImage image(QSize(8, 6) * scale, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(scale, 10 * (x / scale / 4) + y / scale / 2, 0));
    return image;
}

class Pictures : public testing::Test {
protected:
    Pictures()
    {
        strip(1).save(folder.filePath("strip.png"));
        strip(2).save(folder.filePath("strip@2x.png"));
        strip(1).save(folder.filePath("plain.png"));
    }

    const int scale = qApp->devicePixelRatio() > 1 ? 2 : 1;
    QTemporaryDir folder;
};

} // namespace

TEST_F(Pictures, AreSharpWhereTheScreenIs)
{
    const QPixmap sharp = picture(folder.filePath("strip.png"));
    EXPECT_EQ(sharp.size(), QSize(8, 6) * scale);
    EXPECT_EQ(sharp.deviceIndependentSize(), QSizeF(8, 6));
    EXPECT_EQ(picture(folder.filePath("strip.png")).cacheKey(), sharp.cacheKey());

    EXPECT_EQ(picture(folder.filePath("plain.png")).deviceIndependentSize(), QSizeF(8, 6));
    EXPECT_TRUE(picture(folder.filePath("none.png")).isNull());
}

TEST_F(Pictures, FramesAreCutInLogicalPixels)
{
    const FilmStrip frames(picture(folder.filePath("strip.png")), 2, 3);
    EXPECT_EQ(frames.frameSize(), QSize(4, 2));
    EXPECT_EQ(frames.frame(1, 2).deviceIndependentSize(), QSizeF(4, 2));
    EXPECT_TRUE(frames.frame(0, 3).isNull());

    QImage canvas(QSize(10, 10) * scale, QImage::Format_RGB32);
    canvas.setDevicePixelRatio(scale);
    canvas.fill(Qt::white);
    QPainter painter(&canvas);
    frames.draw(painter, {3, 3}, 1, 2);
    frames.draw(painter, {0, 0}, 2, 0);
    painter.end();
    const QRect drawn(QPoint(3, 3) * scale, QSize(4, 2) * scale);
    for (int y = 0; y < canvas.height(); ++y)
        for (int x = 0; x < canvas.width(); ++x)
            EXPECT_EQ(canvas.pixel(x, y), drawn.contains(x, y) ? qRgb(scale, 12, 0) : qRgb(255, 255, 255));
}

TEST_F(Pictures, AreFoundByName)
{
    const QString before = QDir::currentPath();
    QDir(folder.path()).mkdir("images");
    QFile::rename(folder.filePath("plain.png"), folder.filePath("images/plain.png"));
    QDir::setCurrent(folder.path());
    EXPECT_EQ(loadPixmap("plain.png").size(), QSize(8, 6));
    EXPECT_TRUE(loadPixmap("none.png").isNull());
    QDir::setCurrent(before);
}

TEST_F(Pictures, TurnGrey)
{
    QPixmap pixmap(3, 1);
    QPainter painter(&pixmap);
    const QColor colours[] = {Qt::black, Qt::white, QColor(200, 100, 50)};
    for (int x = 0; x < 3; ++x)
        painter.fillRect(x, 0, 1, 1, colours[x]);
    painter.end();
    const QImage grey = applyGreyTransformation(pixmap);
    EXPECT_EQ(grey.pixel(0, 0), qRgb(50, 50, 50));
    EXPECT_EQ(grey.pixel(1, 0), qRgb(255, 255, 255));
    EXPECT_EQ(grey.pixel(2, 0), qRgb(150, 150, 150));

    QPixmap empty(1, 1);
    empty.fill(Qt::transparent);
    EXPECT_EQ(qAlpha(applyGreyTransformation(empty).pixel(0, 0)), 0);
}

TEST_F(Pictures, FadeWithTheirWidget)
{
    QWidget widget;
    widget.resize(20, 10);
    widget.setPalette(QColor::fromHsv(120, 200, 100));
    QPixmap faded;
    createDisabledImage(&widget, &faded);
    EXPECT_EQ(faded.deviceIndependentSize(), QSizeF(20, 10));
    const QColor colour = faded.toImage().pixelColor(5, 5);
    EXPECT_NEAR(colour.hsvSaturation(), 200 - 170, 1);
    EXPECT_EQ(colour.value(), 100 + 100);
    EXPECT_NEAR(colour.hsvHue(), 120, 2);
}
