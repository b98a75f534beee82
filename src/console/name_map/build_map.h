#pragma once

class ModelServiceAssistant;

namespace CMA {
class Assistant;
}

// Names every parameter of the device and of the editor itself, and binds the names to the device model's values.
void buildAssistantMap(ModelServiceAssistant& assistant, CMA::Assistant& deviceModel);
