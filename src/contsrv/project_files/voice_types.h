#pragma once

#include "content_service/content_types.h"

// The files of the previous series have a type for each origin of a voice. Here all of them are voices.
namespace ContSrv::CordaType {

inline constexpr auto DrumVoice = static_cast<_ContType>(23);
inline constexpr auto MixingVoice = static_cast<_ContType>(24);
inline constexpr auto PatternSampleVoice = static_cast<_ContType>(25);
inline constexpr auto SongSampleVoice = static_cast<_ContType>(26);

inline constexpr _ContType voices[] = {DrumVoice, MixingVoice, PatternSampleVoice, SongSampleVoice};

// Returns the type under which the content server stores such a content.
constexpr _ContType toStoredType(_ContType type)
{
    return type >= DrumVoice && type <= SongSampleVoice ? ContType_Voice : type;
}

} // namespace ContSrv::CordaType
