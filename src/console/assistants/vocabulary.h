#pragma once

// The device's own words for its banks and categories, and the phrases on which voices can be tried. A number that has
// no word answers null. All count from 0, but phrases from 1.
namespace vocabulary {

inline constexpr int voiceBankSum = 16;
inline constexpr int phraseSum = 285;

const char* voiceBank(int index);
const char* voiceBankShort(int index);
const char* voiceMainCategory(int index);
const char* voiceMainCategoryShort(int index);
const char* voiceSubCategory(int main, int sub);
const char* arpeggioBank(int index);
const char* arpeggioMainCategory(int index);
const char* arpeggioSubCategory(int index);
const char* waveBank(int index);
const char* waveCategory(int index);
const char* multiBank(int index);
const char* phrase(int number);
const char* phraseCategory(int index);

} // namespace vocabulary
