#include "contsrv/conversion/content_converter.h"

#include "contsrv/conversion/converter_models.h"

namespace ContSrv {

ContentConverter::ContentConverter(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification)
    : m_models(std::make_unique<ConverterModels>(manager, specification))
{
}

ContentConverter::~ContentConverter() = default;

} // namespace ContSrv
