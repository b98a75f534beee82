#pragma once

#include <vector>

#include "system_service/model_tree/model_leaves.h"

namespace CMA {

// Sends nothing, but acts when a parameter changes that others depend on. The watched parameters must outlive it.
template <class T> class KV_API TriggerUpdater : public ModelSrv::ModelUpdater<T> {
public:
    TriggerUpdater() = default;
    TriggerUpdater(const TriggerUpdater&) = delete;
    TriggerUpdater& operator=(const TriggerUpdater&) = delete;
    ~TriggerUpdater() override
    {
        for (auto* parameters : m_watched)
            parameters->removeUpdater(this);
    }

    // Changes that happen while it is off are ignored, also afterwards.
    void enableExec(bool enable) { m_execEnabled = enable; }

    using ModelSrv::ModelUpdater<T>::update;
    void update(ModelSrv::ModelPart* part, T value, unsigned index) final
    {
        if (m_execEnabled)
            execUpdate(static_cast<ModelSrv::ModelLeavesBase<T>&>(*part), value, index);
    }

protected:
    void watch(ModelSrv::ModelLeavesBase<T>& parameters)
    {
        parameters.addUpdater(this);
        m_watched.push_back(&parameters);
    }

    virtual void execUpdate(ModelSrv::ModelLeavesBase<T>& parameters, T value, unsigned index) = 0;

private:
    std::vector<ModelSrv::ModelLeavesBase<T>*> m_watched;
    bool m_execEnabled = true;
};

} // namespace CMA
