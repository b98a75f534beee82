#pragma once

#include "com/guid.h"

// A GUID with a constructor that takes its parts.
struct J_GUID : GUID {
    constexpr J_GUID(unsigned int data1, unsigned short data2, unsigned short data3, unsigned char a, unsigned char b,
                     unsigned char c, unsigned char d, unsigned char e, unsigned char f, unsigned char g,
                     unsigned char h)
        : GUID{data1, data2, data3, {a, b, c, d, e, f, g, h}}
    {
    }
};
