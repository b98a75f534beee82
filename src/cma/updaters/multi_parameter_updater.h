#pragma once

#include "cma/updaters/multi_part_updater.h"

namespace CMA {

// For the common parameters of the multi. Its assignable knobs act as if they were turned on the device.
class KV_API MultiCommonParam8ConvertUpdater : public BulkParam8Updater {
public:
    explicit MultiCommonParam8ConvertUpdater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    void updateToAssignableKnobValue(unsigned char value, unsigned controlNumberIndex);
};

// The updaters of the multi model, one for each kind of block.
struct KV_API MultiParameterUpdater {
    explicit MultiParameterUpdater(const UpdaterContext& context);

    NameUpdater commonName;
    MultiCommonParam8ConvertUpdater commonParam8;
    EffectParam16Updater reverbParam16;
    Param8Updater reverbParam8;
    EffectParam16Updater chorusParam16;
    Param8Updater chorusParam8;
    EffectParam16Updater audioInputInsertionA;
    EffectParam16Updater audioInputInsertionB;
    Param8Updater masterEqParam8;
    Param8Updater masterEffectParam8;
    EffectParam16Updater masterEffectParam16;
    BulkParam8Updater partVoice;
    Param8Updater partEqParam8;
    MultiPartParam8ConvertUpdater partParam8;
    Param8Updater audioInputPartParam8;
};

} // namespace CMA
