#pragma once

#include <QString>

#include "com/api.h"

// What a text that people have typed means.
class KV_API JTextAnalyzer {
public:
    virtual ~JTextAnalyzer() = default;

    virtual bool isValid(const QString& text) const = 0;
    virtual float parse(const QString& text) const = 0; // of a valid one
};

// A number, which can have a k or M behind it for thousands or millions, an m or n for thousandths or millionths.
class KV_API JTextAnalyzerReal : public JTextAnalyzer {
public:
    bool isValid(const QString& text) const override;
    float parse(const QString& text) const override;
};
