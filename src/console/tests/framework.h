#pragma once

#include "app_server/app_server.h"
#include "com/com_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/factory.h"

// A whole framework without a device, as the host makes it.
class Framework {
public:
    Framework() : memoryInterface(queryInterface<IMemAPI>(factory.get(), IID_IMemAPI)) {}
    ~Framework()
    {
        memoryInterface.reset();
        factory.reset();
        server->release();
    }

    EditorMemory& memory() { return dynamic_cast<EditorMemory&>(*memoryInterface); }

private:
    CAppServer* server = CAppServer::Instance();
    ComPtr<IUnknown> factory{MemAPI_Factory()};
    ComPtr<IMemAPI> memoryInterface;
};
