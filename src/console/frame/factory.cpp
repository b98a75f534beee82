#include "console/frame/factory.h"

#include <mutex>

#include "console/frame/editor_memory.h"

namespace {

std::mutex factoryMutex;
ZebFactory* theFactory = nullptr;

} // namespace

ZebFactory::~ZebFactory()
{
    const std::lock_guard lock(factoryMutex);
    theFactory = nullptr;
}

ModelServiceMemory* ZebFactory::createModelServiceIMemAPI()
{
    return new EditorMemory;
}

IUnknown* MemAPI_Factory()
{
    const std::lock_guard lock(factoryMutex);
    if (theFactory)
        theFactory->AddRef();
    else
        theFactory = new ZebFactory;
    return theFactory;
}
