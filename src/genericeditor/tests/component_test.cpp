/*
 * Tests the component from the outside, as a host meets it: class objects and registration through
 * the exported functions, then icons, release on a foreign thread and the property page's
 * refusals. The first test makes its page through the class factory, without an editor; others use
 * the Editor helper or a bare main object.
 */
#include <gtest/gtest.h>

#include <thread>

#include <QImage>
#include <QUrl>

#include "com/class_objects.h"
#include "com/registry.h"
#include "genericeditor/tests/host.h"

extern "C" {
HRESULT DllGetClassObject(const GUID* classId, const GUID* interfaceId, void** out);
HRESULT DllCanUnloadNow();
HRESULT DllRegisterServer();
HRESULT DllUnregisterServer();
}

TEST(Component, GivesItsObjectsToAHost)
{
    void* found = nullptr;
    // An interface's identifier serves here as a class that the component doesn't have.
    EXPECT_EQ(DllGetClassObject(&IID_IUnknown, &IID_IClassFactory, &found), CLASS_E_CLASSNOTAVAILABLE);
    ASSERT_EQ(DllGetClassObject(&CLSID_EditorPropertyPage, &IID_IClassFactory, &found), S_OK);
    const ComPtr<IClassFactory> factory(static_cast<IClassFactory*>(found));
    ASSERT_EQ(factory->CreateInstance(nullptr, IID_IPropertyPage, &found), S_OK);
    const ComPtr<IPropertyPage> page(static_cast<IPropertyPage*>(found));

    PROPPAGEINFO info;
    ASSERT_EQ(page->GetPageInfo(&info), S_OK);
    EXPECT_EQ(info.size.cx, 1014);
    EXPECT_EQ(info.size.cy, 679);
    // The page allocated these strings for its caller, so the test has to free them.
    for (void* text : {info.pszTitle, info.pszDocString, info.pszHelpFile})
        CoTaskMemFree(text);
    EXPECT_EQ(page->Show(5), E_FAIL) << "there is no editor yet";
    // The page and its factory are still held by the pointers above, so the component must stay
    // loaded.
    EXPECT_EQ(DllCanUnloadNow(), S_FALSE);
}

TEST(Component, RegistersAndWithdrawsItself)
{
    EXPECT_EQ(DllRegisterServer(), S_OK);
    // Registering over an existing entry succeeds, whereas withdrawing a second time below gives
    // an error.
    EXPECT_EQ(DllRegisterServer(), S_OK);
    const QString entry = "HKEY_LOCAL_MACHINE\\Software\\Drevan\\RW5\\Plugins\\{A2C4F7EA-9CE3-4178-8CED-51603046E40A}";
    EXPECT_EQ(Registry::value(entry, "RW5_KEY_TYPE").toInt(), 6146);
    EXPECT_EQ(DllUnregisterServer(), S_OK);
    EXPECT_EQ(DllUnregisterServer(), static_cast<HRESULT>(0x80040201));
}

TEST(Component, HasAnIconForEachStateThatAHostShows)
{
    const Editor editor;
    const auto services = queryInterface<IMPServices>(editor.object.get(), IID_IMPServices);
    unsigned short* urls[2] = {};
    ASSERT_EQ(services->GetIconUrls(&urls[0], &urls[1]), S_OK);
    QImage icons[2];
    for (const int state : {0, 1}) {
        const QUrl url(QString::fromUtf16(reinterpret_cast<const char16_t*>(urls[state])));
        EXPECT_TRUE(icons[state].load(url.toLocalFile())) << url.toString().toStdString();
        CoTaskMemFree(urls[state]);
    }
    // Both files could load and still show the same picture, so the images are compared too.
    EXPECT_NE(icons[0], icons[1]);
}

TEST(Component, MayBeLetGoOfOnAnyThread)
{
    auto* editor = new CompIMPInitialise;
    std::thread host([editor] { editor->Release(); });
    // The wait comes before the join, so that the GUI thread can go on while the other thread
    // releases the last reference.
    EXPECT_TRUE(waitUntil([] { return !CAppServer::s_marshallDispatcher; }));
    host.join();
}

TEST(PropertyPage, RefusesWhatItDoesNotKnow)
{
    Editor editor;
    editor.show();
    // Show knows 0, 1 and 5; any other command is refused.
    EXPECT_EQ(editor.page->Show(2), E_INVALIDARG);
    EXPECT_EQ(editor.page->Activate(&editor.window, nullptr, false), E_INVALIDARG);
    EXPECT_EQ(editor.page->Show(0), S_OK);
}
