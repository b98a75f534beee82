#pragma once

#include <string>

#include "content_service/content_types.h"

namespace ContSrv {

// Where the contents of one type are: in a folder and a catalog of the factory's, of the user's or of both.
struct ContentKind {
    _ContType type;
    const char* folder; // below "contents" and, for the user's, "contents/current"
    const char* fileNameEnd;
    bool factory;
    bool user;
};

// Null for types that are no stored contents.
const ContentKind* findContentKind(_ContType type);

// "3F0805-Voice.vce" for a voice, "005-Multi.mlt" for a multi.
std::string makeContentFileName(const ContentKind& kind, unsigned int number);
// ContentNumber_Void for a name that makeContentFileName does not make.
unsigned int parseContentFileName(const ContentKind& kind, const std::string& name);

// The voice banks that the user may write.
bool isUserVoiceNumber(unsigned int number);

// Every multi has 16 mixing voices of its own, numbered 0x3F8080 + 0x100 x multi + part.
inline constexpr unsigned int MixingVoicesPerMulti = 16;
unsigned int makeMixingVoiceNumber(unsigned int multi, unsigned int part);
bool isMixingVoiceNumber(unsigned int number);
// The bank 0x3F3C00 shows the mixing voices of the current multi.
bool isMixingVoiceBank(unsigned int number);

} // namespace ContSrv
