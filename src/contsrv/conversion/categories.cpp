#include "contsrv/conversion/categories.h"

#include <iterator>

namespace ContSrv {

namespace {

constexpr Category none{16, 0};

// The rows are the main categories, which count from 1, and the columns the sub categories.
// clang-format off
constexpr Category voiceCategories[][4] = {
    {{0, 5}, {0, 0}, {0, 3}, {0, 2}},
    {{1, 5}, {1, 0}, {1, 2}, {1, 3}},
    {{2, 5}, {2, 0}, {2, 2}, {2, 3}},
    {{3, 5}, {3, 0}, {3, 2}, {15, 1}},
    {{4, 4}, {4, 0}, {4, 1}, {4, 2}},
    {{5, 5}, {5, 0}, {5, 1}, {5, 3}},
    {{6, 5}, {6, 0}, {6, 1}, {6, 3}},
    {{7, 5}, {7, 0}, {7, 1}, {7, 3}},
    {{8, 5}, {8, 1}, {8, 0}, none},
    {{9, 5}, {9, 2}, {9, 1}, {9, 3}},
    {{10, 5}, {10, 1}, {10, 0}, none},
    {{11, 5}, {11, 0}, {11, 1}, {11, 3}},
    {{12, 4}, {12, 0}, {12, 1}, none},
    {{13, 5}, {13, 0}, {13, 2}, none},
    {{14, 5}, {14, 0}, {14, 3}, none},
    {{16, 0}, {16, 0}, {14, 4}, none},
};
// clang-format on

constexpr Category performanceCategories[] = {{7, 0}, {5, 0},  {5, 11}, {5, 1},  {5, 7},  {5, 8},
                                              {5, 4}, {5, 6},  {5, 5},  {5, 2},  {5, 10}, {5, 2},
                                              {5, 9}, {5, 11}, {5, 3},  {5, 11}, {7, 0}};

} // namespace

Category voiceCategory(unsigned char main, unsigned char sub)
{
    return main >= 1 && main <= std::size(voiceCategories) && sub < 4 ? voiceCategories[main - 1][sub] : none;
}

Category performanceCategory(unsigned char number)
{
    return performanceCategories[number < std::size(performanceCategories) ? number : 0];
}

} // namespace ContSrv
