#pragma once

#include <QString>

#include "com/api.h"

// The conversions of a parameter whose values are not just the whole numbers of its range.
struct ConverterRecord {
    QString (*text)(float deviceValue) = nullptr;
    float (*toDevice)(float normalised, float minimum, float maximum) = nullptr;
    float (*toNormalised)(float deviceValue, float minimum, float maximum) = nullptr;
};

// Tables of parameters point into this array.
extern KV_API const ConverterRecord standardConverters[18];
