#pragma once

#include "memapi/editor_interface.h"

// The device's own words for its banks and categories, and the phrases on which voices can be tried. A number without
// a word gives null. Numbers count from 0, those of phrases from 1.
namespace vocabulary {

inline constexpr int phraseSum = 285;

KV_API const char* voiceBank(int index);
KV_API const char* voiceBankShort(int index);
KV_API const char* voiceMainCategory(int index);
KV_API const char* voiceMainCategoryShort(int index);
KV_API const char* voiceSubCategory(int main, int sub);
KV_API const char* arpeggioBank(int index);
KV_API const char* arpeggioMainCategory(int index);
KV_API const char* arpeggioSubCategory(int index);
KV_API const char* waveBank(int index);
KV_API const char* waveCategory(int index);
KV_API const char* multiBank(int index);
KV_API const char* phrase(int number);
KV_API ZebIMemAPI::TNames phraseList();
KV_API const char* phraseCategory(int index);

} // namespace vocabulary
