/*
 * Keeps a table of class factories by id, guarded by a mutex, and creates objects through them.
 */
#include "com/class_objects.h"

#include <map>
#include <mutex>

#include "com/com_object.h"

namespace {

std::mutex mutex;

std::map<QUuid, ComPtr<IClassFactory>>& classes()
{
    static std::map<QUuid, ComPtr<IClassFactory>> table;
    return table;
}

} // namespace

void CoRegisterClassObject(const GUID& classId, IClassFactory* factory)
{
    // The table holds its own reference; registering an id again replaces the former factory.
    factory->AddRef();
    const std::lock_guard lock(mutex);
    classes()[uuidFromGuid(classId)].reset(factory);
}

void CoRevokeClassObject(const GUID& classId)
{
    const std::lock_guard lock(mutex);
    classes().erase(uuidFromGuid(classId));
}

HRESULT CoCreateInstance(const GUID& classId, const GUID& interfaceId, void** out)
{
    if (!out)
        return E_POINTER;
    *out = nullptr;

    ComPtr<IClassFactory> factory;
    {
        const std::lock_guard lock(mutex);
        const auto found = classes().find(uuidFromGuid(classId));
        if (found == classes().end())
            return REGDB_E_CLASSNOTREG;
        // This extra reference keeps the factory alive if it is revoked meanwhile.
        // CreateInstance() runs without the lock, so it can use this table itself without a
        // deadlock.
        found->second->AddRef();
        factory.reset(found->second.get());
    }
    return factory->CreateInstance(nullptr, interfaceId, out);
}
