#pragma once

#include <span>

#include "include/device_address.h"

// A run of blocks that follow each other in a dump. Their addresses differ in the middle byte, which rises by 1.
struct UnitBlock {
    unsigned char high;
    unsigned char mid;
    unsigned size;
    int count = 1;
};

inline constexpr UnitBlock multiBlocks[] = {{0x36, 0x00, 81},     {0x36, 0x01, 37},     {0x36, 0x02, 38},
                                            {0x36, 0x10, 20},     {0x36, 0x11, 36},     {0x36, 0x30, 13},
                                            {0x37, 0x00, 61, 16}, {0x38, 0x00, 66, 16}, {0x39, 0x41, 8}};

inline constexpr UnitBlock normalVoiceBlocks[] = {
    {0x40, 0x00, 82}, {0x40, 0x01, 37}, {0x40, 0x02, 38}, {0x40, 0x03, 35},    {0x40, 0x04, 35},
    {0x40, 0x06, 69}, {0x40, 0x30, 79}, {0x40, 0x07, 4},  {0x41, 0x00, 95, 8}, {0x42, 0x00, 70, 8}};

inline constexpr UnitBlock drumVoiceBlocks[] = {{0x46, 0x00, 74}, {0x46, 0x01, 37}, {0x46, 0x02, 38},
                                                {0x46, 0x03, 35}, {0x46, 0x04, 35}, {0x46, 0x08, 30},
                                                {0x46, 0x30, 79}, {0x46, 0x07, 4},  {0x47, 0x00, 47, 73}};

// Each of these blocks is a dump by itself.
inline constexpr UnitBlock systemBlocks[] = {{0x00, 0x20, 20}, {0x00, 0x21, 36},    {0x00, 0x30, 24, 8},
                                             {0x00, 0x41, 8},  {0x00, 0x50, 20, 8}, {0x00, 0x60, 12, 3}};
inline constexpr UnitBlock favoriteBlocks[] = {
    {0x71, 0x00, 128, 8}, {0x71, 0x09, 128, 4}, {0x71, 0x20, 64}, {0x71, 0x21, 1}, {0x71, 0x28, 32}};

// Whether the value at this address only copies one from another block. A multi repeats values of the controllers'
// settings; a part's voice repeats effects, EQ and arpeggio of the multi.
constexpr bool isRepeated(const ZebEditorMidi::Address& address)
{
    const auto [high, mid, low] = address;
    return (high == 0x36 && mid == 0x00 && low >= 0x43 && low <= 0x4B)
           || (high == 0x40
               && (mid == 0x01 || mid == 0x02 || mid == 0x30 || (mid == 0x00 && low >= 0x2D && low <= 0x37)));
}
