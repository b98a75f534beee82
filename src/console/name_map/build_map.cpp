#include "console/name_map/build_map.h"

#include "console/frame/editor_memory.h"
#include "console/name_map/model_parameters.h"

void buildAssistantMap(ZebAssistant& assistant, CMA::Assistant& deviceModel)
{
    auto& memory = static_cast<EditorMemory&>(assistant.memory());
    nameModelBlocks(deviceModel);
    nameSystemParameters(memory, deviceModel);
    nameMultiParameters(memory, deviceModel);
    nameArpeggioParameters(memory, deviceModel);
    nameVoiceParameters(memory, deviceModel);
    nameEditorValues(memory);
}
