#pragma once

#include <vector>

#include "system_service/model_tree/model_updater.h"

namespace ModelSrv {

// A leaf that calls its updaters at every change, in the order in which they were added. It doesn't own them. An
// updater can belong to many leaves.
template <class T> class KV_API ModelUpdateManager : public ModelPart {
public:
    using ModelPart::ModelPart;

    // sendCurrentValue: calls the new updater at once with the present value.
    void addUpdater(ModelUpdater<T>* updater, bool sendCurrentValue = false, unsigned index = ModelPartIndex_All);
    _ModelResult removeUpdater(ModelUpdater<T>* updater);

    // Calls the first updater, or all of them, with the stored value.
    void notifyUpdaters(unsigned index, bool all) { runUpdaters(getMemory(index), index, all); }

    unsigned getUpdaterSum() const override { return static_cast<unsigned>(m_updaters.size()); }
    _ModelResult handleEvent(unsigned event) override;
    _ModelResult update(const void* data, unsigned index) override;

protected:
    // Calls the updater with the data in the form that this kind of leaf has.
    virtual void runUpdater(ModelUpdater<T>& updater, const void* data, unsigned index) = 0;
    void runUpdaters(const void* data, unsigned index, bool all);

private:
    std::vector<ModelUpdater<T>*> m_updaters;
};

extern template class ModelUpdateManager<unsigned char>;
extern template class ModelUpdateManager<unsigned short>;
extern template class ModelUpdateManager<unsigned int>;

} // namespace ModelSrv
