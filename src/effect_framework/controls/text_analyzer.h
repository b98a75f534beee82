#pragma once

#include <QString>

#include "com/api.h"

// Reads a text that the user has typed.
class KV_API JTextAnalyzer {
public:
    virtual ~JTextAnalyzer() = default;

    virtual bool isValid(const QString& text) const = 0;
    virtual float parse(const QString& text) const = 0; // Call it only for a valid text.
};

// Reads a number. The letters k and M after it mean thousands and millions, m and n thousandths and millionths.
class KV_API JTextAnalyzerReal : public JTextAnalyzer {
public:
    bool isValid(const QString& text) const override;
    float parse(const QString& text) const override;
};
