#pragma once

#include <optional>

#include "bulk-dump-assistant/bda/bulkexecuter.h"

// Data bytes of a system-exclusive message have seven bits. So seven bytes are coded as eight: the first one contains
// the top bits of the others.
namespace BDA {

Frame encode(ConstBytes bytes);
// Nothing if the codes can't have been made of bytes.
std::optional<Frame> decode(ConstBytes codes);

} // namespace BDA
