#include "contsrv/conversion/content_converter.h"

#include "contsrv/conversion/converter_models.h"

namespace ContSrv {

ConverterModels::ConverterModels(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification)
    : multi(manager, {1, 1, 2}), voice(manager, 0, {1, 2, 1}), arpeggio(manager), system(manager, specification)
{
    for (CMA::CustomModelRoot* model : std::initializer_list<CMA::CustomModelRoot*>{&multi, &voice, &arpeggio, &system})
        model->start(false);
    multi.initialize(false);
    voice.initialize(CMA::VoiceType_Normal);
    arpeggio.initialize(false, false, false);
    system.initialize(false);
}

ContentConverter::ContentConverter(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification)
    : m_models(std::make_unique<ConverterModels>(manager, specification))
{
}

ContentConverter::~ContentConverter() = default;

// Until a kind of content is converted, there is nothing to be had from it.

_ContSrvResult ContentConverter::convertPerformance(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertMixing(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertSystemSetup(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertAlternateSystemSetup(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertArpeggio(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertPattern(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertSong(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertKeybanks(Data*, WaveformData*)
{
    return ContSrvResult_NothingThere;
}

} // namespace ContSrv
