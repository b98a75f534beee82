#include "cma/job_tools/node_images.h"

#include "system_service/debug.h"

namespace CMA {

void writeNodeImage(ContSrv::Data& data, ModelSrv::ModelPart& node)
{
    unsigned size = 0;
    unsigned char* image = node.createMemoryImage(size, nullptr, ModelSrv::ModelPartIndex_All);
    UDebug::dumpDummy(".createMemoryImage : size=%dbyte.\n", size);
    data.write(&size, 1);
    data.writeBytes(image, size);
    node.destroyMemoryImage(image);
}

void reserveNodeSection(ContSrv::Data& data, ModelSrv::ModelPart& node)
{
    const unsigned size = node.getImageSize(ModelSrv::ModelPartIndex_All);
    UDebug::dumpDummy("++ skipData : size=%dbyte.\n", size);
    data.write(&size, 1);
    data.currentOffset(size);
}

bool skipSections(ContSrv::Data& data, std::span<ModelSrv::ModelPart* const> nodes)
{
    for (ModelSrv::ModelPart* node : nodes) {
        const unsigned start = data.tell();
        if (!skipSection(data)
            || data.tell() - start != sizeof(unsigned) + node->getImageSize(ModelSrv::ModelPartIndex_All))
            return false;
    }
    return true;
}

bool skipSection(ContSrv::Data& data)
{
    unsigned size = 0;
    if (data.read(&size, 1) != 1 || size > data.getUsedSize() - data.tell())
        return false;
    UDebug::dumpDummy("++ Data : size=%dbyte.\n", size);
    return data.seek(size, 1) == 0;
}

void NodeImageReader::readNode(ModelSrv::ModelPart& node)
{
    unsigned size = 0;
    m_data.read(&size, 1);
    UDebug::dumpDummy(".setMemoryImage : size=%dbyte.\n", size);
    const unsigned start = m_data.tell();
    node.setMemoryImage(m_data.getData() + start, size, true, ModelSrv::ModelPartIndex_All);
    m_data.seek(start + size, 0);
}

template <class... Effects> void NodeImageReader::readUnlinked(ModelSrv::ModelPart& node, Effects&... effects)
{
    (effects.getSpecification().enableLink(false), ...);
    readNode(node);
    (effects.getSpecification().enableLink(true), ...);
    (effects.sendInitialize(effects.getRoot()), ...);
}

void NodeImageReader::readReverb()
{
    auto& reverb = m_models.getMultiModel().reverb;
    readUnlinked(reverb, reverb.param16);
}

void NodeImageReader::readChorus()
{
    auto& chorus = m_models.getMultiModel().chorus;
    readUnlinked(chorus, chorus.param16);
}

void NodeImageReader::readMultiInsertion()
{
    auto& insertion = m_models.getMultiModel().insertion;
    readUnlinked(insertion, insertion.blocks[0].param16, insertion.blocks[1].param16);
}

void NodeImageReader::readMasterEffect(MasterEffectNode& masterEffect)
{
    readUnlinked(masterEffect, masterEffect.param16);
}

// Reads the part without loading its voice, which is done afterwards.
void NodeImageReader::readPart(MultiParameterModel::PartNode& part)
{
    m_models.enableProgramChange(false);
    m_models.enableVoiceCommonCorrect(false);
    readNode(part);
    m_models.enableProgramChange(true);
    m_models.enableVoiceCommonCorrect(true);
}

void NodeImageReader::readVoiceCommon(VoiceParameterModel& voice)
{
    m_models.enableVoiceTypeChange(false);
    readNode(voice.common);
    m_models.enableVoiceTypeChange(true);
}

void NodeImageReader::readVoiceInsertion(VoiceParameterModel& voice)
{
    auto& insertion = voice.insertion;
    readUnlinked(insertion, insertion.blocks[0].param16, insertion.blocks[1].param16, insertion.param16);
}

void NodeImageReader::readVoiceElement(VoiceParameterModel::ElementNode& element)
{
    element.param8.changeCorrectType(false);
    m_models.enableWaveChange(false);
    m_models.enableVoiceElementCorrect(false);
    readNode(element);
    m_models.enableWaveChange(true);
    m_models.enableVoiceElementCorrect(true);
    element.param8.changeCorrectType(true);
}

} // namespace CMA
