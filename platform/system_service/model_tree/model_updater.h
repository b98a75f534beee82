#pragma once

#include "com/api.h"
#include "system_service/debug.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

// Is told of every change of the parts it is attached to, before the change returns. Override the form
// that those parts use: names are texts, everything else is values.
template <class T> class KV_API ModelUpdater {
public:
    virtual ~ModelUpdater() = default;

    virtual void update(ModelPart*, const char*, unsigned) { complain(); }
    virtual void update(ModelPart*, T, unsigned) { complain(); }
    // The part's values have been set anew as a whole.
    virtual void initialize(ModelPart*) {}

private:
    static void complain() { UDebug::dumpDummy("ModelUpdater::update:: call a base class method!\n"); }
};

} // namespace ModelSrv
