#include <functional>

#include <QPointer>

#include "include/client_services.h"
#include "include/memory_interface.h"
#include "include/menu_entries.h"
#include "mainEditor_addon/shell/main_window.h"
#include "utilities/document.h"
#include "widgets/foundation/add_on_object.h"

// The editor's main window and its commands, as the host component finds them.

namespace {

using Window = MainEditorIEditorExtensions;
enum Item { MainWindow = 1, Undo, Redo, Copy, Paste, CompareMixing, CompareVoice, Manual };

constexpr Q_UINT16 windowFlags =
    TEditorDescriptor::SingleInstance | TEditorDescriptor::OpenAtStart | TEditorDescriptor::KeepWhenClosed;
constexpr Q_UINT16 command = TEditorDescriptor::SingleInstance | TEditorDescriptor::NoLocking;
constexpr Q_UINT16 firstOfGroup = command | TEditorDescriptor::SeparatorBefore;
constexpr AddOnEntry entries[] = {
    {.flags = windowFlags, .gdiObjects = 1000, .userObjects = 2200},
    {MenuTitle::edit, MenuEntry::undo, "Ctrl+Z", 200, 100, command},
    {MenuTitle::edit, MenuEntry::redo, "Ctrl+Y", 200, 200, command},
    {MenuTitle::edit, MenuEntry::copy, "Ctrl+C", 200, 300, firstOfGroup},
    {MenuTitle::edit, MenuEntry::paste, "Ctrl+V", 200, 400, command},
    {MenuTitle::edit, MenuEntry::mixingCompare, "Ctrl+M", 200, 1000, firstOfGroup},
    {MenuTitle::edit, MenuEntry::voiceCompare, "Ctrl+P", 200, 1100, command},
    {"&Help", "&Manual", "F1", 500, 100, command},
};
static_assert(std::size(entries) == Manual && entries[Undo - 1].text == MenuEntry::undo
              && entries[Redo - 1].text == MenuEntry::redo && entries[Copy - 1].text == MenuEntry::copy
              && entries[Paste - 1].text == MenuEntry::paste
              && entries[CompareMixing - 1].text == MenuEntry::mixingCompare
              && entries[CompareVoice - 1].text == MenuEntry::voiceCompare);
constexpr AddOnTable table{{0x95304B36, 0x33F5, 0x4803, {0xB8, 0xD7, 0x8D, 0xFF, 0xC9, 0xE2, 0xC2, 0x2B}},
                           "CORDA-UNIT KV Editor",
                           "mainEditorAddOn",
                           entries};

class MainEditorAddOn : public AddOnObject {
public:
    MainEditorAddOn() : AddOnObject(table) {}

private:
    QWidget* open(int item, HRESULT& result) override
    {
        if (!services() || !memory() || !dynamic_cast<NS_Utilities::TDocuSaveLoad*>(memory()->MAPI_qself()))
            result = E_FAIL;
        else if (item == MainWindow)
            return m_window = new Window(this, services());
        else
            result = carryOut(item);
        return nullptr;
    }

    HRESULT carryOut(int item)
    {
        switch (item) {
        case Undo:
        case Redo:
            return memory()->MAPI_performUndoRedo(item == Undo);
        case Copy:
            return tellWindow(&Window::doCopy);
        case Paste:
            return tellWindow(&Window::doPaste);
        case CompareMixing:
            return tellWindow(&Window::doMultiCompare);
        case CompareVoice:
            return tellWindow(&Window::doVoiceCompare);
        default:
            return services()->ShowHelp(editorManual);
        }
    }

    HRESULT tellWindow(void (Window::*slot)())
    {
        if (m_window)
            std::invoke(slot, *m_window);
        return S_OK;
    }

    QPointer<Window> m_window;
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new MainEditorAddOn;
}
