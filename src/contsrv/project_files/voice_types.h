#pragma once

#include "content_service/content_types.h"

// The previous series' files tell voices apart by where they are from; here all of them are voices.
namespace ContSrv::CordaType {

inline constexpr auto DrumVoice = static_cast<_ContType>(23);
inline constexpr auto MixingVoice = static_cast<_ContType>(24);
inline constexpr auto PatternSampleVoice = static_cast<_ContType>(25);
inline constexpr auto SongSampleVoice = static_cast<_ContType>(26);

inline constexpr _ContType voices[] = {DrumVoice, MixingVoice, PatternSampleVoice, SongSampleVoice};

// The type under which the content server keeps such a content.
constexpr _ContType toStoredType(_ContType type)
{
    return type >= DrumVoice && type <= SongSampleVoice ? ContType_Voice : type;
}

} // namespace ContSrv::CordaType
