#include "contsrv/station_server.h"

namespace ContSrv {

_ContSrvResult StationServer::loadWaveform(unsigned int, GenericWaveFile*, unsigned int, unsigned int, unsigned int,
                                           unsigned int, unsigned int)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::saveWaveform(unsigned int, GenericWaveFile*, unsigned int, unsigned int, unsigned int&)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::setKeybankWaveAddresses(WaveformData*, const std::vector<WaveBlock>&)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::getKeybankWaveAddresses(WaveformData*, std::vector<WaveBlock>&)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::getSampleVoiceFilePath(unsigned int, unsigned int&, std::string&)
{
    return ContSrvResult_NothingThere;
}

} // namespace ContSrv
