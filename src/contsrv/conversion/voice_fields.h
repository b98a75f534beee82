#pragma once

#include "contsrv/conversion/fields.h"

// Fields of a voice, of its elements and of a drum voice's keys. Each of them sets one parameter.
namespace ContSrv {

extern const std::span<const Field> normalVoiceFields;
extern const std::span<const Field> drumVoiceFields;
extern const std::span<const Field> elementFields;
extern const std::span<const Field> drumKeyFields;

} // namespace ContSrv
