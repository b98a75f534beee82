#include "console/name_map/registration.h"

#include "model_service/model_service_assistant.h"

QString numberedGroup(int number, const QString& group)
{
    return QStringLiteral("%1%2").arg(number, 2, 10, QChar('0')).arg(group);
}

void addEffectType(NamedValues& memory, ValueAddress address, short channel, ModelSrv::ModelPart* block, int leaf)
{
    memory.linkedValues().addEffectType(address, channel, {block, leaf});
}

void addAssistantMapEx(NamedValues& memory, const QString& group, const QString& name, short element, short parameter,
                       short index, short channel, ModelSrv::ModelPart* block, int leaf)
{
    memory.addAssistantMap(numberedGroup(index, group), name, element + index, parameter, channel, block, leaf);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addAssistantMapEx(NamedValues& memory, const QString& group, const QString& name, short element, short parameter,
                       short groupIndex, short nameIndex, short channel, ModelSrv::ModelPart* block, int leaf)
{
    const QString fullGroup = numberedGroup(groupIndex, group);
    const QString fullName = numberedGroup(nameIndex, name);
    memory.addAssistantMap(fullGroup, fullName, element + groupIndex, parameter + nameIndex, channel, block, leaf);
    if (groupIndex == 0 && nameIndex == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
    else if (groupIndex == 0)
        memory.addNamedAddressMap(group, fullName, element, parameter + nameIndex);
    else if (nameIndex == 0)
        memory.addNamedAddressMap(fullGroup, name, element + groupIndex, parameter);
}

void addInsideValMapEx(NamedValues& memory, const QString& group, const QString& name, short element, short parameter,
                       short index, short channel, int minimum, int maximum, int defaultValue)
{
    memory.addInsideValMap(numberedGroup(index, group), name, element + index, parameter, channel, minimum, maximum,
                           defaultValue);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addAssistantTypeMap(NamedValues& memory, const QString& group, const QString& name, short element, short parameter,
                         short channel, ModelSrv::ModelPart* block, int leaf)
{
    memory.addAssistantMap(group, name, element, parameter, channel, block, leaf);
    addEffectType(memory, ValueAddress(element, parameter), channel, block, leaf);
}

void addAssistantTypeMapEx(NamedValues& memory, const QString& group, const QString& name, short element,
                           short parameter, short index, short channel, ModelSrv::ModelPart* block, int leaf)
{
    addAssistantTypeMap(memory, numberedGroup(index, group), name, element + index, parameter, channel, block, leaf);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addVoiceModeParamMap(NamedValues& memory, const TMemLeaf& multiLeaf, const TMemLeaf& voiceLeaf)
{
    if (ModelServiceAssistant* assistant = memory.modelAssistant())
        assistant->addUpdater(voiceLeaf.node);
    memory.linkedValues().addForVoiceMode(multiLeaf, voiceLeaf);
}
