#include "contsrv/conversion/content_converter.h"

#include "contsrv/conversion/converter_models.h"

namespace ContSrv {

ContentConverter::ContentConverter(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification)
    : m_models(std::make_unique<ConverterModels>(manager, specification))
{
}

ContentConverter::~ContentConverter() = default;

// Until a kind of content is converted, there is nothing to be had from it.

_ContSrvResult ContentConverter::convertKeybanks(Data*, WaveformData*)
{
    return ContSrvResult_NothingThere;
}

} // namespace ContSrv
