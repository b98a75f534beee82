/*
 * Calls the add-on through its plug-in interface, as the host does, with a simulated device behind
 * the editor's memory. One test compares the store commands with and without a connection; the
 * other leaves a name half typed when the command comes. Both judge by the edit flags and by what
 * the memory holds or the device was sent.
 */
#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "include/add_on.h"
#include "include/device_address_names.h"
#include "widgets/value_fields/CNameEditor.h"

extern "C" IGenericEditorPluginInterface* zeb_factory();

TEST(ImportStoreAddOn, HasTheDeviceStoreAtOnceWhileItIsThere)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    const ComPtr<IGenericEditorPluginInterface> addOn(zeb_factory());
    HRESULT result = S_OK;
    // The add-on has had no Initialise yet, so there is no memory to store from.
    EXPECT_FALSE(addOn->CreateEditor(2, &result));
    EXPECT_EQ(result, E_FAIL) << "without a memory";
    addOn->Initialise(&memory, nullptr);

    const struct {
        int item;
        ValueAddress editFlag;
        ZebEditorMidi::Address command;
    } cases[] = {
        {2, "kEditFlag/kGlobal", DeviceAddress::kStoreSettings},
        {3, "kEditFlag/kMulti", DeviceAddress::kStoreMulti},
    };
    // Offline comes first because the connection, once made, stays for the rest of the test.
    for (const bool isOnline : {false, true}) {
        ASSERT_TRUE(!isOnline || framework.goOnline());
        for (const auto& [item, editFlag, command] : cases) {
            SCOPED_TRACE(testing::Message() << "item " << item << (isOnline ? " online" : " offline"));
            // The flag is raised so that its fall can be seen: online it goes to 0, offline it
            // must stay 1, as nothing was stored.
            memory.setValue(editFlag, 1);
            framework.forgetSent();
            EXPECT_FALSE(addOn->CreateEditor(item, &result));
            EXPECT_EQ(result, S_OK);
            EXPECT_EQ(memory.value(editFlag), isOnline ? 0 : 1);
            const auto isCommand = [&command](const MessageBytes& message) {
                // The size test also keeps the reads of bytes 5 to 7 within the message.
                return message.size() > 8 && command == ZebEditorMidi::Address(message[5], message[6], message[7]);
            };
            EXPECT_EQ(std::ranges::any_of(framework.sent(), isCommand), isOnline);
        }
    }
}

TEST(ImportStoreAddOn, HasTheDeviceStoreWhatIsStillBeingTyped)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const ComPtr<IGenericEditorPluginInterface> addOn(zeb_factory());
    addOn->Initialise(&memory, nullptr);
    QWidget page;
    CNameEditor name(&page);
    name.setNamedAddress("00kMultiCommonName/kName");
    memory.assignPartContext(&name, 0);
    page.show();
    page.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&page));
    name.setFocus();
    name.selectAll();
    QTest::keyClicks(&name, "Stage");
    HRESULT result = S_OK;
    // No Return has been typed, so the name is still being edited when item 3 is called.
    addOn->CreateEditor(3, &result);
    constexpr ValueAddress address("kMultiCommonName/kName");
    QString stored;
    memory.MAPI_getStringParam(address.element, address.parameter, 0, stored);
    EXPECT_TRUE(stored.contains("Stage"));
    EXPECT_EQ(memory.value("kEditFlag/kMulti"), 0);
}
