#pragma once

#include <QBuffer>

#include "app_server/app_server.h"
#include "com/com_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/factory.h"
#include "memapi/param_info.h"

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

// Edits a value as a page does, in one undo step.
inline void edit(EditorMemory& memory, ValueAddress address, int value, int part)
{
    TParamInfo before{address.element, static_cast<short>(part), address.parameter, 0, {}};
    memory.getParamInfo(before);
    auto* step = new QBuffer;
    step->open(QIODevice::WriteOnly);
    QDataStream stream(step);
    TParamInfoWriter(before, &stream);
    step->close();
    memory.MAPI_pushUndoObject(step);
    memory.setValue(address, value, part);
}
