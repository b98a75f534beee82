#pragma once

#include "include/api.h"

class ZebAssistant;

namespace CMA {
class Assistant;
}

// Names every parameter of the device and of the editor itself, and binds the names to the device model's values.
KV_API void buildAssistantMap(ZebAssistant& assistant, CMA::Assistant& deviceModel);
