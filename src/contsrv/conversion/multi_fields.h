#pragma once

#include "contsrv/conversion/fields.h"

// Fields of performances, mixings and settings. Each of them sets one parameter.
namespace ContSrv {

extern const std::span<const Field> performanceFields;
extern const std::span<const Field> mixingFields;
extern const std::span<const Field> masterEqFields;
extern const std::span<const Field> partVoiceFields;
extern const std::span<const Field> partEqFields;
extern const std::span<const Field> partFields;
extern const std::span<const Field> audioInputPartFields;
extern const std::span<const Field> systemFields;

} // namespace ContSrv
