#pragma once

#include "cma/updaters/block_updater.h"

namespace CMA {

// For the settings of the whole device.
class KV_API SystemParam8ConvertUpdater : public Param8Updater {
public:
    explicit SystemParam8ConvertUpdater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

// The updaters of the system model, one for each kind of block.
struct KV_API SystemParameterUpdater {
    explicit SystemParameterUpdater(const UpdaterContext& context);

    SystemParam8ConvertUpdater systemParam8;
    Param16Updater systemParam16;
    Param8Updater audioInputPartParam8;
    Param8Updater masterEqParam8;
    EffectParam16Updater masterEffectParam16;
    Param8Updater masterEffectParam8;
    NameUpdater microTuningName;
    Param8Updater microTuningParam8;
    NameUpdater quickSetupName;
    MidiParam8Updater quickSetupParam8;
    MidiParam8Updater sequencerParam8;
};

} // namespace CMA
