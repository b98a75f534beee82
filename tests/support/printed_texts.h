#pragma once

#include <gtest/gtest.h>

#include <QString>

// Prints texts and not their bytes when a comparison fails. CMakeLists.txt includes this file in every test.
inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

// Prints the other side of the comparison as a text, too. Otherwise, it would be printed as an address. GoogleTest
// offers no official way.
template <> class testing::internal::FormatForComparison<const char*, QString> {
public:
    static std::string Format(const char* text) { return PrintToString(text); }
};
