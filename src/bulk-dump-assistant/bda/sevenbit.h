#pragma once

#include <optional>

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// Data bytes of a system-exclusive message have seven bits. Seven bytes therefore travel as eight: the first holds
// the top bits of the others.
namespace BDA {

Frame encode(ConstBytes bytes);
// None for codes that no bytes give.
std::optional<Frame> decode(ConstBytes codes);

} // namespace BDA
