#pragma once

#include "system_service/model_tree/update_manager.h"

namespace ModelSrv {

// A name of up to size - 1 characters. The updaters get it as a text.
template <unsigned size> class KV_API ModelLeafString : public ModelUpdateManager<unsigned char> {
public:
    ModelLeafString(ModelPart* parent, const char* name);

    // Cuts a text that is too long.
    _ModelResult setString(const char* text, bool notify);
    const char* getString() const { return static_cast<const char*>(getMemory(0)); }

    bool correctMemory(void* data, unsigned index) override;
    _ModelResult encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index) override;
    _ModelResult decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index) override;
    _ModelResult toString(std::ostream& stream, const void* data, unsigned index) override;
    _ModelResult fromString(std::istream& stream, void* data, unsigned index) override;

protected:
    void runUpdater(ModelUpdater<unsigned char>& updater, const void* data, unsigned index) override;
};

extern template class ModelLeafString<9>;
extern template class ModelLeafString<21>;

} // namespace ModelSrv
