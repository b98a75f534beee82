#pragma once

#include <string>

#include "memapi/std_mem_api.h"

struct TParamInfo;

namespace ModelSrv {
class ModelPart;
}

// A value in the device model: a block and the value's place in it, or the block itself (-1).
struct TMemLeaf {
    ModelSrv::ModelPart* node = nullptr;
    int index = -1;

    bool operator==(const TMemLeaf&) const = default;
};

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-parameter"

// What the memory interface offers over a device model. The bodies here stand for "not offered"; the
// framework implements them. There are no data here, so that every library can cast to this class
// without linking the framework.
class KV_API ModelServiceIMemAPI : public StdIMemAPI {
public:
    virtual HRESULT MAPI_setUpdatesEnabled(bool enabled) { return E_NOTIMPL; } // Calls nest.
    virtual bool MAPI_isUpdatesEnabled() { return true; }
    virtual HRESULT MAPI_getParamName(short element, short parameter, short channel, QString& name, bool& hasName)
    {
        hasName = false;
        return E_NOTIMPL;
    }
    virtual HRESULT MAPI_getParamPath(short element, short parameter, short channel, QString& path)
    {
        return E_NOTIMPL;
    }
    virtual bool MAPI_isStringParam(short element, short parameter, short channel) { return false; }
    virtual HRESULT MAPI_getStringParam(short element, short parameter, short channel, QString& text)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT MAPI_setStringParam(short element, short parameter, short channel, const QString& text)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT MAPI_getRawStringForValue(short element, short parameter, short channel, int value,
                                              std::string* text)
    {
        return E_NOTIMPL;
    }

    virtual void updateLeaf(ModelSrv::ModelPart* block, int leaf) {}
    virtual void updateInside(short element, short parameter, short channel) {}
    virtual void refreshLeaf(ModelSrv::ModelPart* block) {}

    virtual HRESULT getParamInfo(TParamInfo& record) { return E_NOTIMPL; }
    virtual HRESULT setParamInfo(const TParamInfo& record) { return E_NOTIMPL; }
    virtual TMemLeaf leafFromAddress(short element, short parameter, short channel) { return {}; }
    virtual bool addressFromLeaf(const TMemLeaf& leaf, TSingleBaseAddress& address) { return false; }
};

#pragma GCC diagnostic pop
