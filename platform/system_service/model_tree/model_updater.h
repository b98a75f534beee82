#pragma once

#include "com/api.h"
#include "system_service/debug.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

// Is called at every change of the parts that it is attached to, before the change returns. Override the function for
// the kind of part: names are given as texts, everything else as values.
template <class T> class KV_API ModelUpdater {
public:
    virtual ~ModelUpdater() = default;

    virtual void update(ModelPart*, const char*, unsigned) { complain(); }
    virtual void update(ModelPart*, T, unsigned) { complain(); }
    // Is called when all values of the part were set anew.
    virtual void initialize(ModelPart*) {}

private:
    static void complain() { UDebug::dumpDummy("ModelUpdater::update:: call a base class method!\n"); }
};

} // namespace ModelSrv
