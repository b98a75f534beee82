#include "console/name_map/build_map.h"

#include "console/name_map/model_parameters.h"
#include "console/name_map/named_values.h"
#include "console/name_map/registration.h"
#include "model_service/model_service_assistant.h"

namespace {

// Ends the compilation if the table has a name that the device model doesn't have.
static_assert([] {
    for (const ParameterGroup& group : parameterGroups)
        parametersOf(group);
    return true;
}());

void nameParameters(NamedValues& memory)
{
    for (const ParameterGroup& group : parameterGroups) {
        const QString name = QLatin1String(group.name.data(), group.name.size());
        memory.addGroupNames(name, parametersOf(group), group.element);
        for (int number = 0; group.sum > 1 && number < group.sum; ++number)
            memory.addGroupLike(name, numberedGroup(number, name), static_cast<short>(group.element + number));
    }
}

} // namespace

void buildAssistantMap(ModelServiceAssistant& assistant, CMA::Assistant& deviceModel)
{
    auto& memory = static_cast<NamedValues&>(assistant.memory());
    nameParameters(memory);
    nameModelBlocks(deviceModel);
    bindSystemParameters(memory, deviceModel);
    bindMultiParameters(memory, deviceModel);
    bindArpeggioParameters(memory, deviceModel);
    bindVoiceParameters(memory, deviceModel);
    addEditorValues(memory);
}
