#include "console/name_map/registration.h"

QString numberedGroup(int number, const QString& group)
{
    return QStringLiteral("%1%2").arg(number, 2, 10, QChar('0')).arg(group);
}

void addEffectType(EditorMemory& memory, ValueAddress address, short channel, ModelSrv::ModelPart* block, int leaf)
{
    const unsigned int key = watcherKey(address.element, address.parameter, channel);
    memory.leafState().typeBlockByAddress.insert(key, block);
    memory.leafState().typeLeafByBlock.insert(block, leaf);
}

void addAssistantMapEx(EditorMemory& memory, const QString& group, const QString& name, short element, short parameter,
                       short index, short channel, ModelSrv::ModelPart* block, int leaf)
{
    memory.addAssistantMap(numberedGroup(index, group), name, element + index, parameter, channel, block, leaf);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addAssistantMapEx(EditorMemory& memory, const QString& group, const QString& name, short element, short parameter,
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

void addInsideValMapEx(EditorMemory& memory, const QString& group, const QString& name, short element, short parameter,
                       short index, short channel, int minimum, int maximum, int defaultValue)
{
    memory.addInsideValMap(numberedGroup(index, group), name, element + index, parameter, channel, minimum, maximum,
                           defaultValue);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addAssistantTypeMap(EditorMemory& memory, const QString& group, const QString& name, short element,
                         short parameter, short channel, ModelSrv::ModelPart* block, int leaf)
{
    memory.addAssistantMap(group, name, element, parameter, channel, block, leaf);
    addEffectType(memory, ValueAddress(element, parameter), channel, block, leaf);
}

void addAssistantTypeMapEx(EditorMemory& memory, const QString& group, const QString& name, short element,
                           short parameter, short index, short channel, ModelSrv::ModelPart* block, int leaf)
{
    addAssistantTypeMap(memory, numberedGroup(index, group), name, element + index, parameter, channel, block, leaf);
    if (index == 0)
        memory.addNamedAddressMap(group, name, element, parameter);
}

void addVoiceModeParamMap(EditorMemory& memory, const TMemLeaf& multiLeaf, const TMemLeaf& voiceLeaf)
{
    if (ModelServiceAssistant* assistant = memory.modelAssistant())
        assistant->addUpdater(voiceLeaf.node);
    LeafState& leaves = memory.leafState();
    leaves.voiceModeByMultiLeaf.insert(multiLeaf, voiceLeaf);
    leaves.multiModeByVoiceLeaf.insert(voiceLeaf, multiLeaf);
    const auto type = leaves.typeLeafByBlock.constFind(multiLeaf.node);
    if (type != leaves.typeLeafByBlock.constEnd() && *type == multiLeaf.index)
        leaves.typeLeafByBlock.insert(voiceLeaf.node, voiceLeaf.index);
}
