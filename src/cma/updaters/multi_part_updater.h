#pragma once

#include "cma/updaters/block_updater.h"

namespace CMA {

// For the parts of the multi: packs their receive switches and shares out the insertion units.
class KV_API MultiPartParam8ConvertUpdater : public Param8Updater {
public:
    explicit MultiPartParam8ConvertUpdater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    void updateToInsSwitch(unsigned part, bool on);
};

} // namespace CMA
