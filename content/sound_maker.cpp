#include "sound_maker.h"

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/tables/parameter_indexes.h"

namespace {

constexpr unsigned nameLength = 20;

std::string padded(std::string name)
{
    name.resize(nameLength, ' ');
    return name;
}

} // namespace

SoundMaker::SoundMaker()
{
    m_models.getMultiModel().initialize(false);
    m_models.getArpeggioModel().initialize(false, false, false);
}

ContSrv::Data SoundMaker::makeVoice(CMA::VoiceType type, const std::string& name)
{
    auto& voice = m_models.getVoiceModel(0);
    voice.initialize(type);
    if (!name.empty())
        voice.common.name.setString(padded(name).c_str(), false);
    ContSrv::Data data;
    writeVoiceContent(data, m_models, 0);
    return data;
}

ContSrv::Data SoundMaker::makeSampleVoice(const std::string& name)
{
    ContSrv::Data data = makeVoice(CMA::VoiceType_Normal, name);
    const unsigned phrase = m_models.getVoiceModel(0).audition.getImageSize(ModelSrv::ModelPartIndex_All);
    data.setUsedSize(data.getUsedSize() - sizeof(phrase) - phrase);
    return data;
}

ContSrv::Data SoundMaker::makeMulti(const std::string& name)
{
    m_models.getMultiModel().common.name.setString(padded(name).c_str(), false);
    ContSrv::Data data;
    writeMultiContent(data, m_models);
    return data;
}

std::string SoundMaker::describeVoice()
{
    using namespace CMA::VoiceCommonParam8;
    auto& common = m_models.getVoiceModel(0).common;
    std::string text = common.name.getString();
    text.erase(text.find_last_not_of(' ') + 1);
    const auto category = [&](unsigned index) { return common.param8.getValue(index); };
    m_work.addCategoryString(text, category(kVoiceCategory1Main), category(kVoiceCategory1Sub),
                             category(kVoiceCategory2Main), category(kVoiceCategory2Sub));
    return text;
}
