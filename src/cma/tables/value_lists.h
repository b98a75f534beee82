/*
 * Lists the permitted values of parameters for which a minimum and a maximum alone would let in
 * values that do not exist. Rows of the parameter tables name a list beside their range, whose
 * ends are the list's first and last value. The lists ascend without duplicates. A count has to
 * equal the number of values written: std::array would fill a missing one with 0 and so end the
 * list with a second 0.
 */
#pragma once

#include <array>

// The values that a parameter may take when its range has gaps.
namespace CMA::values {

inline constexpr std::array<unsigned char, 17> receiveChannels{0, 1,  2,  3,  4,  5,  6,  7,  8,
                                                               9, 10, 11, 12, 13, 14, 15, 127};
// Has 16 in addition to the values of receiveChannels, which moves 127 from position 16 to 17.
inline constexpr std::array<unsigned char, 18> basicReceiveChannels{0, 1,  2,  3,  4,  5,  6,  7,  8,
                                                                    9, 10, 11, 12, 13, 14, 15, 16, 127};
// The three output lists share their first 25 values and differ only in the end: 127 here, 112 in
// the next, nothing more in elementOutputs.
inline constexpr std::array<unsigned char, 26> partOutputs{0,  8,  9,  10, 11, 12, 13, 14, 15, 64, 65, 66, 67,
                                                           68, 69, 70, 71, 72, 73, 74, 75, 76, 77, 78, 79, 127};
inline constexpr std::array<unsigned char, 26> audioInputOutputs{0,  8,  9,  10, 11, 12, 13, 14, 15, 64, 65, 66, 67,
                                                                 68, 69, 70, 71, 72, 73, 74, 75, 76, 77, 78, 79, 112};
inline constexpr std::array<unsigned char, 25> elementOutputs{0,  8,  9,  10, 11, 12, 13, 14, 15, 64, 65, 66, 67,
                                                              68, 69, 70, 71, 72, 73, 74, 75, 76, 77, 78, 79};
inline constexpr std::array<unsigned char, 12> controllerSources{0, 1, 3, 4, 5, 6, 7, 8, 9, 12, 13, 14};
inline constexpr std::array<unsigned char, 70> controllerDestinations{
    0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20,  21, 22, 23,
    24, 25, 26, 27, 28, 29, 30, 31, 32, 65, 66, 67, 68, 69, 70, 71, 72, 73, 74, 75, 76,  77, 78, 79,
    80, 81, 82, 83, 84, 85, 86, 87, 88, 89, 90, 91, 92, 93, 94, 95, 96, 97, 98, 99, 100, 101};
// Equals the first 36 values of controllerDestinations, so a value has the same position in both
// lists; 65, for example, is at 33.
inline constexpr std::array<unsigned char, 36> drumControllerDestinations{
    0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17,
    18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 65, 66, 67};
inline constexpr std::array<unsigned char, 38> lfoDestinations{0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12,
                                                               13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25,
                                                               26, 27, 28, 29, 30, 31, 64, 65, 66, 67, 68, 69};
inline constexpr std::array<unsigned char, 19> filterTypes{0,  1,  2,  3,  4,  5,  6,  7,  8, 10,
                                                           11, 12, 13, 14, 15, 16, 17, 19, 21};

} // namespace CMA::values
