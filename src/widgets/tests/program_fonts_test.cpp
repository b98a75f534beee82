/*
 * Expects six font families in Qt's font database, though the test itself registers none of them.
 */
#include <QFontDatabase>
#include <gtest/gtest.h>

TEST(ProgramFonts, AreThereOnceTheLibraryIsLoaded)
{
    for (const char* family : {"CORDA KV font 7 Reg", "CORDA KV font 7 Bold", "CORDA KV font 7 Mono", "CORDA KV font 8",
                               "CORDA KV font 10", "CORDA KV font Rogan 8"})
        EXPECT_TRUE(QFontDatabase::hasFamily(family)) << family;
}
