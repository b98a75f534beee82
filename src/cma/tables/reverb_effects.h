/*
 * Builds each reverb effect as a compile-time constant from a name, a list of preset names and
 * numbered parameter rows. A row joins a parameter, shared or written in place, to its values, one
 * for each preset in the order of the preset names. A single number stands where the presets don't
 * differ. The values are raw numbers in the parameter's range, not the displayed texts, so adding
 * or moving a preset means changing the same column in each row that has a list.
 */
#pragma once

#include "cma/tables/shared_effect_parameters.h"

// Halls, rooms, plates and reflections.
namespace CMA::effects {

// clang-format off

constexpr auto tqmHall = effect("TQM Hall",
    {"Basic", "Big Hall", "Backstage", "Light", "Gymnasium"}, {
    { 1, reverbTime,        {21, 37, 17, 13, 29}},
    { 2, diffusion,         {10, 10,  8,  9,  5}},
    { 3, shortInitialDelay, {14, 27, 37, 11, 23}},
    { 4, hpfCutoff,         {10,  8, 14, 19, 15}},
    { 5, lpfCutoff,         {51, 50, 45, 55, 49}},
    {10, dryWetBalance,     {44, 48, 44, 32, 50}},
    {11, shortReverbDelay,  { 6, 14, 20,  4, 18}},
    {12, density,           { 4,  4,  3,  3,  2}},
    {13, erRevBalance,      {72, 82, 98, 54, 58}},
    {14, feedbackHighDamp,  { 8,  7,  5,  9,  6}},
    {15, feedbackLevel,     {64, 64, 64, 64, 76}}
});

// Read a preset down its column: "Open" is second, so it has reverb time 10, diffusion 7 and
// initial delay 8. Its feedback level is 64, like that of the other three presets.
constexpr auto tqmRoom = effect("TQM Room",
    {"Basic", "Open", "Wide", "Tight"}, {
    { 1, reverbTime,        { 6, 10, 13,  1}},
    { 2, diffusion,         { 8,  7, 10,  9}},
    { 3, shortInitialDelay, { 4,  8,  7,  2}},
    { 4, hpfCutoff,         {10, 12,  8, 15}},
    { 5, lpfCutoff,         {52, 56, 53, 50}},
    {10, dryWetBalance,     {44, 46, 48, 40}},
    {11, shortReverbDelay,  { 2,  4,  6,  1}},
    {12, density,           { 3,  3,  4,  4}},
    {13, erRevBalance,      {64, 52, 72, 46}},
    {14, feedbackHighDamp,  { 8,  9,  8,  7}},
    {15, feedbackLevel,     64}
});

// The TQM effects take the short delay parameters, which end at 63, where the K7 effects take
// those that reach 127. A delay above 63 doesn't fit here.
constexpr auto tqmStage = effect("TQM Stage",
    {"Basic", "Small", "Big"}, {
    { 1, reverbTime,        {15,  8, 27}},
    { 2, diffusion,         { 9,  8, 10}},
    { 3, shortInitialDelay, {10,  6, 19}},
    { 4, hpfCutoff,         {10, 12,  8}},
    { 5, lpfCutoff,         {52, 52, 51}},
    {10, dryWetBalance,     {44, 40, 48}},
    {11, shortReverbDelay,  { 5,  3, 11}},
    {12, density,           { 4,  3,  4}},
    {13, erRevBalance,      {64, 56, 76}},
    {14, feedbackHighDamp,  { 8,  8,  7}},
    {15, feedbackLevel,     64}
});

// Row 1 isn't the shared reverbTime. It has the same range, 0 to 69, but shows its values with
// hallTimes, and its name ends in a space.
constexpr auto lumaPHall = effect("LUMA-P Hall",
    {"Basic", "Small Hall", "Clean", "Church", "Bright Hall"}, {
    { 1, {"Reverb Time ", 0, 69, texts::hallTimes}, {32, 13, 26, 48, 25}},
    { 2, diffusion,                                 {10,  9, 10, 10, 10}},
    { 3, initialDelay,                              {43, 11,  0, 38, 22}},
    { 4, hpfCutoff,                                 {13, 12,  0, 10, 16}},
    { 5, lpfCutoff,                                 {49, 51, 43, 47, 58}},
    { 6, {"Room Size", 0, 31},                      {29, 16, 30, 31, 27}},
    { 7, {"High Ratio", 1, 10, texts::tenths},      { 8,  8,  8,  6, 10}},
    { 8, {"Low Ratio", 1, 14, texts::tenths},       { 7, 10, 12, 12,  8}},
    { 9, {"Decay", 0, 63},                          {55, 46, 51, 60, 52}}
});

// Unlike the TQM effects, the K7 effects have no row 10, so they set no dry/wet balance.
constexpr auto k7Hall = effect("K7 Hall",
    {"Basic", "Big Hall", "Backstage", "Ballad", "Light"}, {
    { 1, reverbTime,       {23, 39, 19, 31, 15}},
    { 2, diffusion,        {10, 10,  8, 10,  9}},
    { 3, initialDelay,     {16, 29, 38, 19, 13}},
    { 4, hpfCutoff,        {10,  8, 14, 13, 19}},
    { 5, lpfCutoff,        {51, 50, 45, 53, 55}},
    {11, reverbDelay,      { 8, 15, 22, 11,  5}},
    {12, density,          { 4,  4,  3,  4,  3}},
    {13, erRevBalance,     {74, 84, 99, 89, 54}},
    {14, feedbackHighDamp, { 8,  7,  5,  8,  9}},
    {15, feedbackLevel,    64}
});

// The rows match those of lumaPHall except that row 1 reads roomTimes. Reverb time 13 occurs in
// both effects, in "Small Hall" and in "Garage", but each looks it up in its own table.
constexpr auto lumaPRoom = effect("LUMA-P Room",
    {"Basic", "Basement", "Garage", "Bedroom"}, {
    { 1, {"Reverb Time ", 0, 69, texts::roomTimes}, { 2,  9, 13,  1}},
    { 2, diffusion,                                 { 9,  6,  4,  8}},
    { 3, initialDelay,                              { 0,  4,  6,  1}},
    { 4, hpfCutoff,                                 { 8,  4, 14, 10}},
    { 5, lpfCutoff,                                 {50, 42, 53, 46}},
    { 6, {"Room Size", 0, 31},                      {19, 14, 22,  6}},
    { 7, {"High Ratio", 1, 10, texts::tenths},      { 7,  4,  8,  5}},
    { 8, {"Low Ratio", 1, 14, texts::tenths},       {10, 13,  9,  9}},
    { 9, {"Decay", 0, 63},                          {26, 34, 38, 18}}
});

// Rows 2, 4, 5 and 12 to 15 hold the same values as in tqmRoom, while the times and delays differ
// slightly. They are separate copies, so a change in one effect doesn't reach the other.
constexpr auto k7Room = effect("K7 Room",
    {"Basic", "Open", "Wide", "Tight"}, {
    { 1, reverbTime,       { 7, 11, 14,  2}},
    { 2, diffusion,        { 8,  7, 10,  9}},
    { 3, initialDelay,     { 5,  9,  8,  2}},
    { 4, hpfCutoff,        {10, 12,  8, 15}},
    { 5, lpfCutoff,        {52, 56, 53, 50}},
    {11, reverbDelay,      { 2,  5,  7,  1}},
    {12, density,          { 3,  3,  4,  4}},
    {13, erRevBalance,     {64, 52, 72, 46}},
    {14, feedbackHighDamp, { 8,  9,  8,  7}},
    {15, feedbackLevel,    64}
});

// The feedback level needs a full list because "Metal Splash" has 88 where the others have 64.
constexpr auto k7Plate = effect("K7 Plate",
    {"Basic", "Bright Vocal", "Smooth Vocal", "Short Bright", "Metal Splash"}, {
    { 1, reverbTime,       {15, 17,  23,  6, 27}},
    { 2, diffusion,        {10, 10,  10,  9,  3}},
    { 3, initialDelay,     { 3, 19,  25,  2,  1}},
    { 4, hpfCutoff,        {13, 20,  17, 20, 25}},
    { 5, lpfCutoff,        {53, 58,  51, 58, 60}},
    {11, reverbDelay,      { 1,  5,   8,  1,  0}},
    {12, density,          { 4,  4,   4,  4,  1}},
    {13, erRevBalance,     {94, 98, 104, 92, 84}},
    {14, feedbackHighDamp, { 9, 10,   7, 10, 10}},
    {15, feedbackLevel,    {64, 64,  64, 64, 88}}
});

// Width, height and depth share one text table, so equal numbers show equal lengths. 104 is the
// top of their range: "Canyon" reaches it in height and depth, "Tunnel" only in depth.
constexpr auto spaceSimulator = effect("Space Simulator",
    {"Tunnel", "Basement", "Canyon", "White Room", "Small Room", "Live Room", "3 Walls"}, {
    { 1, reverbTime,                             { 42, 10,  51, 12,  3,  8,  6}},
    { 2, diffusion,                              {  4,  6,   2,  9,  8,  8,  3}},
    { 3, initialDelay,                           {  9,  4,  76,  5,  2,  6, 11}},
    { 4, hpfCutoff,                              { 12,  6,  15, 13, 11, 10, 14}},
    { 5, lpfCutoff,                              { 47, 43,  45, 57, 51, 55, 52}},
    { 6, {"Width", 0, 104, texts::roomLengths},  { 16, 19,  82, 23,  9, 30, 40}},
    { 7, {"Height", 0, 104, texts::roomLengths}, { 16,  7, 104, 11,  7, 14, 12}},
    { 8, {"Depth", 0, 104, texts::roomLengths},  {104, 26, 104, 30, 12, 40, 51}},
    { 9, {"Wall Vary", 0, 30},                   {  6, 14,  30,  2,  8, 18, 24}},
    {11, reverbDelay,                            { 13,  3,  57,  4,  1,  4,  8}},
    {12, density,                                {  2,  3,   1,  4,  3,  4,  1}},
    {13, erRevBalance,                           { 74, 58,  50, 64, 52, 60, 34}},
    {14, feedbackHighDamp,                       {  6,  4,   5, 10,  7,  9,  8}},
    {15, feedbackLevel,                          { 84, 64,  88, 64, 64, 64, 64}},
    {16, {"Space Type", 0, 1},                   {  1,  0,   1,  0,  0,  0,  1}}
});

// clang-format on

} // namespace CMA::effects
