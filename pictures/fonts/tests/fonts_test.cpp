#include <QDir>
#include <QFontDatabase>
#include <QFontInfo>
#include <QFontMetricsF>
#include <QImage>
#include <QPainter>
#include <gtest/gtest.h>

namespace {

class Fonts : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        for (const QFileInfo& file : QDir(FONT_FOLDER).entryInfoList({"*.ttf"}))
            QFontDatabase::addApplicationFont(file.filePath());
    }
};

QFont font(const QString& family, int pixelSize)
{
    QFont font(family);
    font.setPixelSize(pixelSize);
    return font;
}

QImage drawn(const QFont& font, char16_t character)
{
    QImage image(20, 20, QImage::Format_Grayscale8);
    image.fill(0);
    QPainter painter(&image);
    painter.setPen(Qt::white);
    painter.setFont(font);
    painter.drawText(QPoint(2, 12), QString(QChar(character)));
    return image;
}

} // namespace

TEST_F(Fonts, FitTheFieldsAtThePixelSizeThatTheProgramSets)
{
    const struct {
        const char* family;
        int pixelSize;
    } faces[] = {{"CORDA KV font 7 Reg", 7}, {"CORDA KV font 7 Bold", 7}, {"CORDA KV font 7 Mono", 7},
                 {"CORDA KV font 8", 8},     {"CORDA KV font 10", 10},    {"CORDA KV font Rogan 8", 8}};
    for (const auto& face : faces) {
        const QFont used = font(face.family, face.pixelSize);
        EXPECT_EQ(QFontInfo(used).family(), face.family);
        EXPECT_LE(QFontMetricsF(used).height(), 10) << face.family;
        EXPECT_EQ(QFontMetricsF(used).horizontalAdvance("1111"), QFontMetricsF(used).horizontalAdvance("8888"));
    }
}

// Parameter texts hold these code points and mean the signs.
TEST_F(Fonts, ShowSignsInPlaceOfRareCharacters)
{
    const QFont value = font("CORDA KV font 8", 8);
    EXPECT_EQ(drawn(value, u'@'), drawn(value, 0x2020)); // both infinity
    EXPECT_EQ(drawn(value, 0xFB02), drawn(value, u'…'));
    EXPECT_EQ(drawn(value, 0xFB01), drawn(value, u'°'));
    for (const char16_t note : {0xC5, 0xC7, 0xC9, 0xD1, 0xD6, 0xDC, 0xE1, 0xBA}) {
        EXPECT_TRUE(QFontMetricsF(value).inFont(QChar(note)));
        EXPECT_NE(drawn(value, note), drawn(value, u' '));
    }
}
