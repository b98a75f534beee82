#pragma once

#include <QString>

#include "com/api.h"

// How a parameter whose values are not simply the whole numbers of its range is turned and shown.
struct ConverterRecord {
    QString (*text)(float deviceValue) = nullptr;
    float (*toDevice)(float normalised, float minimum, float maximum) = nullptr;
    float (*toNormalised)(float deviceValue, float minimum, float maximum) = nullptr;
};

// For tables of parameters to point into.
extern KV_API const ConverterRecord standardConverters[18];
