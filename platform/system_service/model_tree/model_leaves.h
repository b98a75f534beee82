#pragma once

#include <limits>

#include "system_service/model_tree/update_manager.h"

namespace ModelSrv {

// A block of values of one type.
template <class T> class KV_API ModelLeavesBase : public ModelUpdateManager<T> {
public:
    ModelLeavesBase(ModelPart* parent, const char* name, unsigned valueSum);

    // notify: calls the updaters.
    _ModelResult setValue(T value, unsigned index, bool notify);
    // 0: there is no such index.
    T getValue(unsigned index) const;
    // Calls the first updater, or all of them, with this value without storing it.
    void notifyUpdatersWithValue(T value, unsigned index, bool all) { this->runUpdaters(&value, index, all); }

    _ModelResult update(const void* data, unsigned index) override;
    _ModelResult encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index) override;
    _ModelResult decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index) override;
    _ModelResult toString(std::ostream& stream, const void* data, unsigned index) override;
    _ModelResult fromString(std::istream& stream, void* data, unsigned index) override;

protected:
    void runUpdater(ModelUpdater<T>& updater, const void* data, unsigned index) override;

    // Convert a value into a text, and back. valueFromText() returns false if the text is no value.
    virtual void valueToStream(std::ostream& stream, T value, unsigned index) const;
    virtual bool valueFromText(const char* text, T& value, unsigned index) const;

private:
    // Calls action(value, index) for one value of the data, or for all until it returns false.
    template <class Data, class Action> bool onValues(Data* data, unsigned index, Action action) const;
};

extern template class ModelLeavesBase<unsigned char>;
extern template class ModelLeavesBase<unsigned short>;
extern template class ModelLeavesBase<unsigned int>;

template <class T> class KV_API ModelLeaf : public ModelLeavesBase<T> {
public:
    ModelLeaf(ModelPart* parent, const char* name) : ModelLeavesBase<T>(parent, name, 1) {}

    _ModelResult setValue(T value, bool notify) { return ModelLeavesBase<T>::setValue(value, 0, notify); }
    T getValue() const { return ModelLeavesBase<T>::getValue(0); }

    virtual T getMax() const { return std::numeric_limits<T>::max(); }
    virtual T getMin() const { return std::numeric_limits<T>::min(); }

    // At the end of the range, they store nothing.
    void increment(bool notify = false)
    {
        if (getValue() < getMax())
            setValue(getValue() + 1, notify);
    }
    void decrement(bool notify = false)
    {
        if (getValue() > getMin())
            setValue(getValue() - 1, notify);
    }
};

enum LimitMode : unsigned { LimitMode_Clamp, LimitMode_Reject };

// A single value that is always kept between min and max.
template <class T, T min, T max> class KV_API ModelLeafLimit : public ModelLeaf<T> {
public:
    using ModelLeaf<T>::ModelLeaf;

    void setLimitMode(LimitMode mode) { m_mode = mode; }
    T getMax() const override { return max; }
    T getMin() const override { return min; }

    bool correctMemory(void* data, unsigned) override
    {
        T& value = *static_cast<T*>(data);
        if (m_mode == LimitMode_Reject && value > max)
            return false;
        value = value > max ? max : value > min ? value : min;
        return true;
    }

private:
    LimitMode m_mode = LimitMode_Clamp;
};

} // namespace ModelSrv
