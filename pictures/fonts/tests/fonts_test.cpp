#include <QDir>
#include <QFontDatabase>
#include <QFontMetricsF>
#include <QGlyphRun>
#include <QRawFont>
#include <QTextLayout>

#include <gtest/gtest.h>

namespace {

QList<quint32> glyphsOf(const QString& text, const QFont& font)
{
    QTextLayout layout(text, font);
    layout.beginLayout();
    layout.createLine();
    layout.endLayout();
    QList<quint32> glyphs;
    for (const QGlyphRun& run : layout.glyphRuns())
        if (run.rawFont().familyName() == font.family())
            glyphs += run.glyphIndexes();
    return glyphs;
}

struct Family {
    const char* name;
    int pixelSize;
};

class ProgramFont : public testing::TestWithParam<Family> {
protected:
    static void SetUpTestSuite()
    {
        for (const QFileInfo& file : QDir(FONT_FOLDER).entryInfoList(QDir::Files))
            ASSERT_NE(QFontDatabase::addApplicationFont(file.filePath()), -1) << qPrintable(file.fileName());
    }

    ProgramFont() : font(GetParam().name) { font.setPixelSize(GetParam().pixelSize); }

    QFont font;
};

TEST_P(ProgramFont, answersToItsNameAndFitsIntoAField)
{
    ASSERT_TRUE(QFontDatabase::families().contains(GetParam().name));
    const QFontMetricsF metrics(font);
    EXPECT_LE(metrics.height(), 10);
    EXPECT_LE(metrics.tightBoundingRect("gjpqy").bottom(), metrics.descent() + 0.5);
    EXPECT_NEAR(metrics.ascent() - metrics.capHeight() / 2, metrics.height() / 2, 0.6) << "capitals off the centre";
}

TEST_P(ProgramFont, figuresStandInColumns)
{
    const QFontMetricsF metrics(font);
    for (char figure = '1'; figure <= '9'; ++figure)
        EXPECT_EQ(metrics.horizontalAdvance(QString(4, figure)), metrics.horizontalAdvance("0000")) << figure;
    const bool oneWidth = QLatin1String(GetParam().name).endsWith(QLatin1String("Mono"));
    EXPECT_EQ(metrics.horizontalAdvance("Wi.M") == metrics.horizontalAdvance("0000"), oneWidth);
}

TEST_P(ProgramFont, signsReplaceLetters)
{
    // Whole to 32nd note, triplet, arrow, degree, cut mark, endless: all there, all different, no letter among them.
    const QString signs = QStringLiteral(u"\u00C5\u00C7\u00C9\u00D1\u00D6\u00DC\u00E1\u00BA\uFB01\uFB02\u2020");
    const QList<quint32> glyphs = glyphsOf(signs, font);
    EXPECT_EQ(QSet<quint32>(glyphs.begin(), glyphs.end()).size(), signs.size());
    EXPECT_FALSE(glyphs.contains(0));
    EXPECT_EQ(glyphsOf("@", font), glyphsOf(QStringLiteral(u"\u2020"), font));
    EXPECT_EQ(glyphsOf(QStringLiteral(u"\uFB02"), font), glyphsOf(QStringLiteral(u"\u2026"), font));

    EXPECT_EQ(glyphsOf("fi", font).size(), 2) << "a ligature would show the degree sign";
    EXPECT_EQ(glyphsOf("fl", font).size(), 2) << "a ligature would show the cut mark";
}

TEST_P(ProgramFont, noteLengthsStandInColumns)
{
    const QFontMetricsF metrics(font);
    const double width = metrics.horizontalAdvance(QStringLiteral(u"\u00D6 120"));
    for (const char16_t* text : {u"\u00DC  60", u"\u00D6\u00E1 80", u"\u00D1 240", u"\u00C9 480"})
        EXPECT_NEAR(metrics.horizontalAdvance(QString::fromUtf16(text)), width, 0.1);
}

INSTANTIATE_TEST_SUITE_P(, ProgramFont,
                         testing::Values(Family{"CORDA KV font 7 Reg", 7}, Family{"CORDA KV font 7 Bold", 7},
                                         Family{"CORDA KV font 7 Mono", 7}, Family{"CORDA KV font 8", 8},
                                         Family{"CORDA KV font 10", 10}, Family{"CORDA KV font Rogan 8", 8}));

} // namespace
