/*
 * Tests the component library through its public calls: class registration and reference counts,
 * short and failing stream transfers, module paths, and registry keys. The class test counts live
 * factories to see who still holds one.
 */
#include <QCoreApplication>
#include <QFileInfo>

#include <gtest/gtest.h>

#include "com/class_objects.h"
#include "com/module_path.h"
#include "com/registry.h"
#include "com/stream.h"

namespace {

constexpr GUID classId{0x12345678, 0x1234, 0x1234, {1, 2, 3, 4, 5, 6, 7, 8}};

int liveFactories = 0;

// Makes memory streams.
class Factory : public ComObject<IClassFactory, IID_IClassFactory> {
public:
    Factory() { ++liveFactories; }
    ~Factory() override { --liveFactories; }

    HRESULT CreateInstance(IUnknown*, const GUID& interfaceId, void** out) override
    {
        // The stream starts with one reference, QueryInterface() adds a second, and the temporary
        // ComPtr drops the first at the end of the statement. So the caller owns the only one
        // left, or the stream is deleted if the interface is unknown.
        return ComPtr<IStream>(new MemoryStream)->QueryInterface(interfaceId, out);
    }
    HRESULT LockServer(bool) override { return S_OK; }
};

} // namespace

TEST(Classes, AreCreatedWhileRegistered)
{
    // Not null at first, so that the check below shows that the failed call clears it.
    void* object = &object;
    EXPECT_EQ(CoCreateInstance(classId, IID_IStream, &object), REGDB_E_CLASSNOTREG);
    EXPECT_EQ(object, nullptr);

    // The temporary ComPtr gives up its reference here, so the registration must hold one of its
    // own.
    CoRegisterClassObject(classId, ComPtr<IClassFactory>(new Factory).get());
    EXPECT_EQ(CoCreateInstance(classId, IID_IClassFactory, &object), E_NOINTERFACE);
    ASSERT_EQ(CoCreateInstance(classId, IID_IStream, &object), S_OK);
    const ComPtr<IStream> stream(static_cast<IStream*>(object));
    // 2 after one more AddRef() means that the caller's reference was the only one.
    EXPECT_EQ(stream->AddRef(), 2u);
    EXPECT_EQ(stream->Release(), 1u);

    CoRevokeClassObject(classId);
    EXPECT_EQ(liveFactories, 0);
    EXPECT_EQ(CoCreateInstance(classId, IID_IStream, &object), REGDB_E_CLASSNOTREG);
}

TEST(Streams, TellAShortRead)
{
    const ComPtr<MemoryStream> stream(new MemoryStream);
    ULONG moved = 0;
    EXPECT_EQ(stream->Write("bytes", 5, &moved), S_OK);
    EXPECT_EQ(moved, 5u);
    stream->rewind();
    char out[8] = {};
    EXPECT_EQ(stream->Read(out, 3, nullptr), S_OK);
    // Three of the five bytes are gone, so a request for 5 moves 2. The array's remaining zeros
    // end the text.
    EXPECT_EQ(stream->Read(out + 3, 5, &moved), S_FALSE);
    EXPECT_EQ(moved, 2u);
    EXPECT_STREQ(out, "bytes");
}

TEST(Streams, ReportADeviceThatFails)
{
    // Never opened, so the device refuses both directions.
    QBuffer closed;
    const ComPtr<IStream> stream(new DeviceStream(closed));
    char byte = 0;
    EXPECT_EQ(stream->Read(&byte, 1, nullptr), E_FAIL);
    EXPECT_EQ(stream->Write(&byte, 1, nullptr), E_FAIL);
}

TEST(Modules, KnowTheirFile)
{
    EXPECT_EQ(modulePath(nullptr), QCoreApplication::applicationFilePath());
    EXPECT_EQ(modulePath(&classId), QCoreApplication::applicationFilePath());
    // The function itself lies in the library, while classId above lies in the test program.
    EXPECT_EQ(QFileInfo(modulePath(reinterpret_cast<void*>(&modulePath))).fileName(), "unit_kv_com.so");
}

TEST(RegistryKeys, AreRemovedWithAllBelow)
{
    const QString key = "HKEY_CLASSES_ROOT\\CLSID\\{A2C4F7EA-9CE3-4178-8CED-51603046E40A}";
    EXPECT_FALSE(Registry::removeKey(key));
    EXPECT_TRUE(Registry::writeValue(key, "", "Editor"));
    EXPECT_TRUE(Registry::writeValue(key + "\\InprocServer32", "ThreadingModel", "Both"));
    EXPECT_TRUE(Registry::writeValue("HKEY_CLASSES_ROOT\\CLSID\\{other}", "number", 6146));
    EXPECT_EQ(Registry::value(key, ""), "Editor");

    EXPECT_TRUE(Registry::removeKey(key));
    EXPECT_FALSE(Registry::value(key + "\\InprocServer32", "ThreadingModel").isValid());
    // A neighbour under the same parent key must survive.
    EXPECT_EQ(Registry::value("HKEY_CLASSES_ROOT\\CLSID\\{other}", "number").toInt(), 6146);
}
