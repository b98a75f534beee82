#pragma once

#include "system_service/model_tree/model_text.h"
#include "system_service/model_tree/parameter_set.h"

// The leaves of the device models. Loading their values can be switched off, for instance while a stored sound is
// compared with an edited one.
namespace CMA {

template <class Leaf> class KV_API LoadSwitch : public Leaf {
public:
    using Leaf::deserialize;
    using Leaf::Leaf;

    void enableLoad(bool enable) { m_loadEnabled = enable; }
    bool isLoadEnabled() const { return m_loadEnabled; }
    // While this is on, loaded values go to the first updater and are not stored.
    void enableRedirect(bool enable) { m_redirect = enable; }

    unsigned deserialize(const unsigned char* memory, unsigned index, ModelSrv::ModelRoot* root, bool notify) override
    {
        if (m_loadEnabled && !m_redirect)
            return Leaf::deserialize(memory, index, root, notify);
        const unsigned size = this->getMemorySize(index);
        if (m_loadEnabled && size > 0) {
            const std::vector<unsigned char> values(memory, memory + size); // aligned, unlike the memory
            this->runUpdaters(values.data(), index, false);
        }
        return size;
    }

private:
    bool m_loadEnabled = true;
    bool m_redirect = false;
};

template <unsigned size> using ModelLeafStr = LoadSwitch<ModelSrv::ModelLeafString<size>>;

template <class T> class KV_API ModelParams : public LoadSwitch<ModelSrv::ModelParameters<T>> {
    using Base = LoadSwitch<ModelSrv::ModelParameters<T>>;

public:
    using Base::Base;
    using Base::deserialize;

    ModelSrv::_ModelResult deserialize(std::istream& stream, unsigned index, ModelSrv::ModelRoot* root,
                                       bool notify) override
    {
        return this->isLoadEnabled()
                   ? Base::deserialize(stream, index, root, notify)
                   : skip(index, [&](void* values) { return this->fromString(stream, values, index); });
    }
    ModelSrv::_ModelResult deserialize(EvtSrv::MemoryHolder& holder, unsigned index, ModelSrv::ModelRoot* root,
                                       bool notify) override
    {
        return this->isLoadEnabled() ? Base::deserialize(holder, index, root, notify)
                                     : skip(index, [&](void* values) { return this->decode(holder, values, index); });
    }

private:
    // Reads the values and drops them, so that the input stands behind them.
    template <class Read> ModelSrv::_ModelResult skip(unsigned index, Read read) const
    {
        std::vector<unsigned char> dropped(this->getMemorySize(index));
        return dropped.empty() ? ModelSrv::ModelResult_NotHandled : read(dropped.data());
    }
};

// The parameters of an effect. A preset's values are sent to the device one by one.
template <class T> class KV_API EffectNodelParams : public ModelParams<T> {
public:
    using ModelParams<T>::ModelParams;

    void resetToDefault(ModelSrv::ModelRoot*, unsigned first, unsigned last) override
    {
        for (unsigned index = first; index <= last; ++index)
            this->setValue(this->getDefault(index), index, true);
    }
};

} // namespace CMA
