#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/tests/host_window.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};

struct MenuState : testing::Test {
    std::string available()
    {
        QStringList texts;
        for (const char* menu : {"&File", "&Edit", "&Bulk"})
            for (const QAction* entry : editor.host.menu(menu).actions())
                if (entry->isEnabled())
                    texts += entry->text().remove('&');
        return texts.join(", ").toStdString();
    }

    EditorWindow<ConnectedFramework> editor;
    MainEditorIEditorExtensions& window = editor.window;
};

TEST_F(MenuState, FollowsWhatIsSelectedAndEdited)
{
    editor.host.addEntry("&File", "&Hardware Utility...");
    for (const char* entry :
         {"&Undo", "&Redo", "&Copy", "&Paste", "&Initialize Current Mixing...", "I&nitialize Current Part Voice...",
          "Store Global", "Store Mixing", "&Store Voice...", "&Mixing Compare", "&Voice Compare"})
        editor.host.addEntry("&Edit", entry);
    editor.host.addEntry("&Bulk", "&Send");
    QGuiApplication::clipboard()->clear();

    const struct {
        const char* state;
        std::function<void()> reach;
        const char* available;
    } steps[] = {
        {"a part is selected",
         [&] {
             window.selectMultiPart(1);
             editor.framework.memory().applicationObject()->DSL_noteUnchanged();
         },
         "Copy, Initialize Current Mixing..., Initialize Current Part Voice..., Store Voice..., Send"},
        {"the whole multi is selected", [&] { window.selectMultiCommon(); }, "Initialize Current Mixing..., Send"},
        {"the device is there", [&] { ASSERT_TRUE(editor.framework.goOnline()); },
         "Hardware Utility..., Initialize Current Mixing..., Store Global, Store Mixing, Send"},
        {"a part was edited and copied",
         [&] {
             window.selectMultiPart(1);
             window.soloChange(1, true);
             editor.setValue(volume, 33, 1);
             editor.setValue("kVoiceCommonParam8/kVoiceCategory1Main", 5, 1);
             window.doCopy();
         },
         "Hardware Utility..., Undo, Copy, Paste, Initialize Current Mixing..., Initialize Current Part Voice..., "
         "Store Global, Store Mixing, Store Voice..., Mixing Compare, Voice Compare, Send"},
        {"a voice is compared", [&] { window.doVoiceCompare(); },
         "Hardware Utility..., Initialize Current Mixing..., Initialize Current Part Voice..., Mixing Compare, Voice "
         "Compare"},
    };
    for (const auto& [state, reach, expected] : steps) {
        reach();
        waitUntil([&] { return available() == expected; });
        EXPECT_EQ(available(), expected) << state;
    }
}

TEST_F(MenuState, FitsTheModeThatANewWindowFinds)
{
    QAction& store = editor.host.addEntry("&Edit", "Store Mixing");
    QAction& initialize = editor.host.addEntry("&Edit", "I&nitialize Current Voice...");
    store.setVisible(false); // by a window that ended in voice mode
    MainEditorIEditorExtensions next(nullptr, &editor.host);
    next.Attach(&editor.framework.memory());
    EXPECT_TRUE(store.isVisible());
    EXPECT_EQ(initialize.text(), "I&nitialize Current Part Voice...");
}

} // namespace
