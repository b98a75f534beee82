#pragma once

#include "com/api.h"

namespace ContSrv {

// Lists the computers of the local network and their shared folders.
class KV_API NetBrowser {
public:
    virtual ~NetBrowser() = default;
};

class KV_API SambaBrowser : public NetBrowser {};

} // namespace ContSrv
