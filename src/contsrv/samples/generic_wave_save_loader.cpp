#include "contsrv/samples/generic_wave_save_loader.h"

namespace ContSrv {

_ContSrvResult GenericWaveSaveLoader::save(unsigned int, unsigned int, unsigned int, GenericWaveFile&, unsigned int)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult GenericWaveSaveLoader::load(unsigned int, GenericWaveFile&, unsigned int, unsigned int, unsigned int)
{
    return ContSrvResult_NothingThere;
}

} // namespace ContSrv
