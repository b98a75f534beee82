#include "genericeditor/entry_points.h"

#include <atomic>

#include <QCoreApplication>

#include "com/class_objects.h"
#include "com/module_path.h"
#include "com/registry.h"
#include "genericeditor/main_object.h"
#include "genericeditor/property_page.h"

// The functions of this library that a host calls by name.

namespace {

constexpr HRESULT SELFREG_E_CLASS = static_cast<HRESULT>(0x80040201);
constexpr HRESULT CLASS_E_NOAGGREGATION = static_cast<HRESULT>(0x80040110);

std::atomic<int> objects = 0;
std::atomic<int> locks = 0;

template <class Object> class Factory : public ComObject<IClassFactory, IID_IClassFactory> {
public:
    HRESULT CreateInstance(IUnknown* outer, const GUID& interfaceId, void** out) override
    {
        if (!out)
            return E_POINTER;
        *out = nullptr;
        if (outer)
            return CLASS_E_NOAGGREGATION;
        const ComPtr<Object> object(new Object);
        return object->QueryInterface(interfaceId, out);
    }

    HRESULT LockServer(bool lock) override
    {
        locks += lock ? 1 : -1;
        return S_OK;
    }
};

const QString hostEntry = QStringLiteral("HKEY_LOCAL_MACHINE\\Software\\Drevan\\RW5\\Plugins\\");

QString text(const GUID& classId)
{
    return uuidFromGuid(classId).toString().toUpper();
}

QString classKey(const GUID& classId)
{
    return QStringLiteral("HKEY_CLASSES_ROOT\\CLSID\\") + text(classId);
}

bool registerClass(const GUID& classId, const QString& name, const QString& threading)
{
    const QString library = modulePath(reinterpret_cast<const void*>(&registerClass));
    const QString server = classKey(classId) + QStringLiteral("\\InprocServer32");
    return Registry::writeValue(classKey(classId), {}, name) && Registry::writeValue(server, {}, library)
           && Registry::writeValue(server, QStringLiteral("ThreadingModel"), threading);
}

} // namespace

void ObjectCount::raise()
{
    ++objects;
}

void ObjectCount::lowerWithApplication()
{
    qAddPostRoutine([] { --objects; });
}

extern "C" {

KV_API HRESULT DllGetClassObject(const GUID* classId, const GUID* interfaceId, void** out)
{
    if (!classId || !interfaceId || !out)
        return E_POINTER;
    *out = nullptr;
    ComPtr<IClassFactory> factory;
    if (*classId == CLSID_EditorMainObject)
        factory.reset(new Factory<CompIMPInitialise>);
    else if (*classId == CLSID_EditorPropertyPage)
        factory.reset(new Factory<CompIPropertyPage>);
    else
        return CLASS_E_CLASSNOTAVAILABLE;
    return factory->QueryInterface(*interfaceId, out);
}

KV_API HRESULT DllCanUnloadNow()
{
    return objects != 0 || locks != 0 ? S_FALSE : S_OK;
}

KV_API HRESULT DllRegisterServer()
{
    const QString host = hostEntry + text(CLSID_EditorMainObject);
    constexpr int editorOfDevice = 0x1802;
    const bool registered =
        registerClass(CLSID_EditorMainObject, QStringLiteral("CORDA-UNIT KV Editor"), QStringLiteral("Both"))
        && registerClass(CLSID_EditorPropertyPage, QStringLiteral("Property Page for CORDA-UNIT KV"),
                         QStringLiteral("Apartment"))
        && Registry::writeValue(host, QStringLiteral("RW5_KEY_TYPE"), editorOfDevice)
        && Registry::writeValue(host, QStringLiteral("RW5_KEY_PLUGIN_NAME"), QStringLiteral("CORDA-UNIT KV"));
    return registered ? S_OK : SELFREG_E_CLASS;
}

KV_API HRESULT DllUnregisterServer()
{
    const bool removed = Registry::removeKey(hostEntry + text(CLSID_EditorMainObject))
                         && Registry::removeKey(classKey(CLSID_EditorMainObject))
                         && Registry::removeKey(classKey(CLSID_EditorPropertyPage));
    return removed ? S_OK : SELFREG_E_CLASS;
}
}
