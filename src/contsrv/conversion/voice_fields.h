#pragma once

#include "contsrv/conversion/fields.h"

// What becomes of the parameters of a voice, of its elements and of a drum voice's keys, as far as one value gives
// another.
namespace ContSrv {

extern const std::span<const Field> normalVoiceFields;
extern const std::span<const Field> drumVoiceFields;
extern const std::span<const Field> elementFields;
extern const std::span<const Field> drumKeyFields;

} // namespace ContSrv
