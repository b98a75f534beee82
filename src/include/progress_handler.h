#pragma once

#include "com/api.h"
#include "com/fixed_types.h"

// How the host hears of a long operation that it has asked for.
class KV_API IMPClientProgressHandler {
public:
    virtual HRESULT Progress(int id, int value, int maximum, const Q_UINT16* text) = 0;
    virtual HRESULT Failed(int id, HRESULT result) = 0;

protected:
    ~IMPClientProgressHandler() = default;
};
