#pragma once

#include <map>
#include <memory>

#include "cma/models/system_parameter_model.h"
#include "content_service/data.h"
#include "content_service/waveform_data.h"

namespace ContSrv {

struct ConverterModels;

// Converts contents of the previous series' instruments into contents of this device. Afterwards, the position
// of the target is behind the converted content, and the caller sets it back.
class KV_API ContentConverter {
public:
    ContentConverter(EvtSrv::EventPortManager* manager, const CMA::SystemModelSpec& specification);
    ContentConverter(const ContentConverter&) = delete;
    ContentConverter& operator=(const ContentConverter&) = delete;
    virtual ~ContentConverter();

    _ContSrvResult convertNormalVoice(Data* source, Data* target);
    _ContSrvResult convertDrumVoice(Data* source, Data* target);
    _ContSrvResult convertSampleVoice(Data* source, Data* target);
    _ContSrvResult convertPerformance(Data* source, Data* target);
    _ContSrvResult convertMixing(Data* source, Data* target);
    _ContSrvResult convertSystemSetup(Data* source, Data* target);
    _ContSrvResult convertAlternateSystemSetup(Data* source, Data* target);
    _ContSrvResult convertArpeggio(Data* source, Data* target);
    _ContSrvResult convertPattern(Data* source, Data* target);
    _ContSrvResult convertSong(Data* source, Data* target);
    _ContSrvResult convertKeybanks(Data* source, WaveformData* target);

    // These three take contents of this device.
    _ContSrvResult renameVoice(Data* voice, const char* name);
    _ContSrvResult remapVoiceWaveforms(Data* voice, const std::map<unsigned int, unsigned int>& waveforms);
    bool usesUserVoice(Data* multi);

private:
    std::unique_ptr<ConverterModels> m_models;
};

} // namespace ContSrv
