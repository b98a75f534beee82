/*
 * Holds the names under which the live models are served, so that a server and its clients use the
 * same strings.
 */
#pragma once

#include <string>

// The names of the live models.
namespace CMA::modelNames {

inline constexpr const char* multi = "Model_MultiParameter";
inline constexpr const char* wave = "Model_WaveParameter";
inline constexpr const char* arpeggio = "Model_ArpeggioParameter";
inline constexpr const char* system = "Model_SystemParameter";
inline constexpr const char* additional = "Model_AdditionalParameter";

// Parts count from 0 but names from 1, so part 0 gives "Model_VoiceParameterPart1".
inline std::string voice(unsigned part)
{
    return "Model_VoiceParameterPart" + std::to_string(part + 1);
}

} // namespace CMA::modelNames
