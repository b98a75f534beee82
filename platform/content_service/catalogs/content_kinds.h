#pragma once

#include <string>

#include "content_service/content_types.h"

namespace ContSrv {

// Where the contents of one type are. The factory has a folder and a catalog for them, and so has the user. Some types
// have contents of only one of these owners.
struct ContentKind {
    _ContType type;
    const char* folder; // in "contents", for the user's in "contents/current"
    const char* fileNameEnd;
    bool factory;
    bool user;
};

// Null: contents of this type are not stored.
const ContentKind* findContentKind(_ContType type);

// "3F0805-Voice.vce" for a voice, "005-Multi.mlt" for a multi.
std::string makeContentFileName(const ContentKind& kind, unsigned int number);
// The reverse of makeContentFileName(). ContentNumber_Void: no such file name.
unsigned int parseContentFileName(const ContentKind& kind, const std::string& name);

// Whether the number belongs to a voice bank that the user may write.
bool isUserVoiceNumber(unsigned int number);

// Every multi has 16 mixing voices of its own, numbered 0x3F8080 + 0x100 x multi + part.
inline constexpr unsigned int MixingVoicesPerMulti = 16;
unsigned int makeMixingVoiceNumber(unsigned int multi, unsigned int part);
bool isMixingVoiceNumber(unsigned int number);
// Whether the number belongs to the bank 0x3F3C00, which shows the mixing voices of the current multi.
bool isMixingVoiceBank(unsigned int number);

} // namespace ContSrv
