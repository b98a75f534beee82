#pragma once

#include <vector>

#include "system_service/model_tree/model_updater.h"

namespace ModelSrv {

// A leaf that tells its updaters of its changes, in the order in which they were attached. The updaters
// belong to whoever attached them; one updater may serve many leaves.
template <class T> class KV_API ModelUpdateManager : public ModelPart {
public:
    using ModelPart::ModelPart;

    // With the current value, the new updater runs over it at once.
    void addUpdater(ModelUpdater<T>* updater, bool sendCurrentValue = false, unsigned index = ModelPartIndex_All);
    _ModelResult removeUpdater(ModelUpdater<T>* updater);

    // Tells the first updater, or all of them, the stored value again.
    void notifyUpdaters(unsigned index, bool all) { runUpdaters(getMemory(index), index, all); }

    unsigned getUpdaterSum() const override { return static_cast<unsigned>(m_updaters.size()); }
    _ModelResult handleEvent(unsigned event) override;
    _ModelResult update(const void* data, unsigned index) override;

protected:
    // Hands the updater the data as this kind of leaf keeps them.
    virtual void runUpdater(ModelUpdater<T>& updater, const void* data, unsigned index) = 0;
    void runUpdaters(const void* data, unsigned index, bool all);

private:
    std::vector<ModelUpdater<T>*> m_updaters;
};

extern template class ModelUpdateManager<unsigned char>;
extern template class ModelUpdateManager<unsigned short>;
extern template class ModelUpdateManager<unsigned int>;

} // namespace ModelSrv
