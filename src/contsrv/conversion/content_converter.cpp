#include "contsrv/conversion/content_converter.h"

namespace ContSrv {

struct ContentConverter::Models {};

ContentConverter::ContentConverter(EvtSrv::EventPortManager*, const CMA::SystemModelSpec&) {}

ContentConverter::~ContentConverter() = default;

// Until a kind of content is converted, there is nothing to be had from it.

_ContSrvResult ContentConverter::convertNormalVoice(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertDrumVoice(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::convertSampleVoice(Data*, Data*)
{
    return ContSrvResult_NothingThere;
}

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

_ContSrvResult ContentConverter::renameVoice(Data*, const char*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult ContentConverter::remapVoiceWaveforms(Data*, const std::map<unsigned int, unsigned int>&)
{
    return ContSrvResult_NothingThere;
}

bool ContentConverter::usesUserVoice(Data*)
{
    return false;
}

} // namespace ContSrv
