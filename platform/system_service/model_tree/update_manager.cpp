#include "system_service/model_tree/update_manager.h"

#include <algorithm>

#include "system_service/model_tree/model_root.h"

namespace ModelSrv {

template <class T>
void ModelUpdateManager<T>::addUpdater(ModelUpdater<T>* updater, bool sendCurrentValue, unsigned index)
{
    m_updaters.push_back(updater);
    const void* value = sendCurrentValue ? getMemory(index) : nullptr;
    if (value)
        runUpdater(*updater, value, index);
    if (m_updaters.size() == 1)
        subscribeToServer(getRoot(), value != nullptr, value, index);
}

template <class T> _ModelResult ModelUpdateManager<T>::removeUpdater(ModelUpdater<T>* updater)
{
    const auto found = std::ranges::find(m_updaters, updater);
    if (found == m_updaters.end())
        return ModelResult_Success;
    m_updaters.erase(found);
    return m_updaters.empty() ? unsubscribeToServer(getRoot()) : ModelResult_Success;
}

template <class T> _ModelResult ModelUpdateManager<T>::handleEvent(unsigned event)
{
    if (event != ModelRoot::EvtTyp_Model_Initialize)
        return ModelResult_NotHandled;
    for (std::size_t i = 0; i < m_updaters.size(); ++i)
        m_updaters[i]->initialize(this);
    return ModelResult_Success;
}

template <class T> _ModelResult ModelUpdateManager<T>::update(const void* data, unsigned index)
{
    if (!data)
        return ModelResult_NotHandled;
    runUpdaters(data, index, true);
    return ModelResult_Success;
}

template <class T> void ModelUpdateManager<T>::runUpdaters(const void* data, unsigned index, bool all)
{
    // Checks the size each time, since an updater may add or remove others.
    for (std::size_t i = 0; data && i < m_updaters.size() && (all || i == 0); ++i)
        runUpdater(*m_updaters[i], data, index);
}

template class ModelUpdateManager<unsigned char>;
template class ModelUpdateManager<unsigned short>;
template class ModelUpdateManager<unsigned int>;

} // namespace ModelSrv
