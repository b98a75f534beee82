#pragma once

#include <algorithm>
#include <functional>
#include <istream>
#include <ostream>
#include <vector>

#include "system_service/model_tree/model_root.h"

// A block of one-byte values with updaters, as small as a model needs it. Value 0 is the kind: it
// decides how large the others may be (9, or 99 from kind 1 on). Kinds above 9 are refused.
class SmallBlock : public ModelSrv::ModelPart {
public:
    using Updater = std::function<void(unsigned char value, unsigned index)>;

    SmallBlock(ModelSrv::ModelPart* parent, const char* name, unsigned sum) : ModelPart(parent, name)
    {
        reserveValues(1, sum);
    }

    unsigned getUpdaterSum() const override { return static_cast<unsigned>(updaters.size()); }

    bool correctMemory(void* data, unsigned index) override
    {
        auto& value = *static_cast<unsigned char*>(data);
        if (index == 0)
            return value <= 9;
        value = std::min<unsigned char>(value, get(0) == 0 ? 9 : 99);
        return true;
    }

    ModelSrv::_ModelResult encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index) override
    {
        holder.writeBytes(data, getMemorySize(index));
        return ModelSrv::ModelResult_Success;
    }

    ModelSrv::_ModelResult toString(std::ostream& stream, const void* data, unsigned index) override
    {
        const auto* values = static_cast<const unsigned char*>(data);
        for (unsigned i = 0; i < getMemorySize(index); ++i)
            stream << int{values[i]} << ModelSrv::delmtr;
        return ModelSrv::ModelResult_Success;
    }

    ModelSrv::_ModelResult fromString(std::istream& stream, void* data, unsigned index) override
    {
        auto* values = static_cast<unsigned char*>(data);
        for (unsigned i = 0; i < getMemorySize(index); ++i) {
            int number = 0;
            if (!(stream >> number))
                return ModelSrv::ModelResult_Refused;
            values[i] = static_cast<unsigned char>(number);
        }
        return ModelSrv::ModelResult_Success;
    }

    ModelSrv::_ModelResult decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index) override
    {
        return holder.readBytes(data, getMemorySize(index)) ? ModelSrv::ModelResult_Success
                                                            : ModelSrv::ModelResult_Refused;
    }

    ModelSrv::_ModelResult handleEvent(unsigned event) override
    {
        if (event != ModelSrv::ModelRoot::EvtTyp_Model_Initialize)
            return ModelSrv::ModelResult_NotHandled;
        ++initializations;
        return ModelSrv::ModelResult_Success;
    }

    ModelSrv::_ModelResult update(const void* data, unsigned index) override
    {
        for (const auto& updater : updaters)
            updater(*static_cast<const unsigned char*>(data), index);
        return ModelSrv::ModelResult_Success;
    }

    unsigned char get(unsigned index)
    {
        unsigned char value = 0;
        getFromServer(&value, index, getRoot(), false);
        return value;
    }
    ModelSrv::_ModelResult set(unsigned char value, unsigned index, bool notify = true)
    {
        return setToServer(&value, index, getRoot(), notify);
    }

    std::vector<Updater> updaters;
    int initializations = 0;
};

// A text of 20 characters.
class SmallText : public ModelSrv::ModelPart {
public:
    SmallText(ModelSrv::ModelPart* parent, const char* name) : ModelPart(parent, name) { reserveValues(21, 1); }

    bool correctMemory(void* data, unsigned) override
    {
        static_cast<char*>(data)[20] = 0;
        return true;
    }
    const char* text() const { return static_cast<const char*>(getMemory(0)); }
};

struct SmallNode : ModelSrv::ModelNode {
    SmallNode(ModelSrv::ModelPart* parent, const char* nodeName, unsigned sum)
        : ModelNode(parent, nodeName), name(this, "name"), type(this, "type", 1), param8(this, "param8", sum)
    {
    }

    SmallText name;
    SmallBlock type;
    SmallBlock param8;
};

struct SmallModel : ModelSrv::ModelRoot {
    explicit SmallModel(EvtSrv::EventPortManager* manager)
        : ModelRoot(manager), common(this, "common", 93), part(this, nullptr, 2)
    {
    }

    SmallNode common;
    SmallNode part;
};
