#pragma once

#include <gtest/gtest.h>

#include <QString>

// Every test includes this, see CMakeLists.txt, so that a comparison that fails shows texts and not their bytes.
inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

// Also the one it is compared with, which would be an address. GoogleTest offers no official way.
template <> class testing::internal::FormatForComparison<const char*, QString> {
public:
    static std::string Format(const char* text) { return PrintToString(text); }
};
