#pragma once

#include <span>

#include "cma/models/core_model.h"
#include "content_service/data.h"

// Stored contents are sections in a fixed order: a 32-bit size and the image of one node with all below it.
namespace CMA {

KV_API void writeNodeImage(ContSrv::Data& data, ModelSrv::ModelPart& node);
// Writes a section as long as the node's image. Its bytes are never read.
void reserveNodeSection(ContSrv::Data& data, ModelSrv::ModelPart& node);

// Skips a section for each of the nodes. False when one is cut off or is not as long as its node's image.
KV_API bool skipSections(ContSrv::Data& data, std::span<ModelSrv::ModelPart* const> nodes);
// Skips one section of any length.
KV_API bool skipSection(ContSrv::Data& data);

// Loads sections into their nodes. Updates that would follow a single edit are off meanwhile. Check the sections with
// skipSections first.
class KV_API NodeImageReader {
public:
    NodeImageReader(CoreModel& models, ContSrv::Data& data) : m_models(models), m_data(data) {}

    void readNode(ModelSrv::ModelPart& node);
    void readReverb();
    void readChorus();
    void readMultiInsertion();
    void readMasterEffect(MasterEffectNode& masterEffect);
    void readPart(MultiParameterModel::PartNode& part);
    void readVoiceCommon(VoiceParameterModel& voice);
    void readVoiceInsertion(VoiceParameterModel& voice);
    void readVoiceElement(VoiceParameterModel::ElementNode& element);

private:
    // Reads effects. A type or preset that is read doesn't set the other values, as it does otherwise.
    template <class... Effects> void readUnlinked(ModelSrv::ModelPart& node, Effects&... effects);

    CoreModel& m_models;
    ContSrv::Data& m_data;
};

} // namespace CMA
