#include <functional>

#include <QCoreApplication>

#include "com/com_object.h"
#include "include/add_on.h"
#include "include/client_services.h"
#include "include/memory_interface.h"
#include "mainEditor_addon/shell/main_window.h"
#include "utilities/document.h"

// The editor's main window and its commands, as the host component finds them.

namespace {

constexpr GUID mainEditorClass{0x95304B36, 0x33F5, 0x4803, {0xB8, 0xD7, 0x8D, 0xFF, 0xC9, 0xE2, 0xC2, 0x2B}};

using Window = MainEditorIEditorExtensions;
enum Item { MainWindow = 1, Undo, Redo, Copy, Paste, CompareMixing, CompareVoice, Manual };

struct Command {
    const char* menu;
    const char* text;
    const char* shortcut;
    Q_UINT16 group;
    Q_UINT16 order;
    bool separatorBefore;
    void (Window::*slot)();
};
// From the second item on.
constexpr Command commands[] = {
    {"&Edit", "&Undo", "Ctrl+Z", 200, 100, false, nullptr},
    {"&Edit", "&Redo", "Ctrl+Y", 200, 200, false, nullptr},
    {"&Edit", "&Copy", "Ctrl+C", 200, 300, true, &Window::doCopy},
    {"&Edit", "&Paste", "Ctrl+V", 200, 400, false, &Window::doPaste},
    {"&Edit", "&Mixing Compare", "Ctrl+M", 200, 1000, true, &Window::doMultiCompare},
    {"&Edit", "&Voice Compare", "Ctrl+P", 200, 1100, false, &Window::doVoiceCompare},
    {"&Help", "&Manual", "F1", 500, 100, false, nullptr},
};

QString translated(const char* text)
{
    return QCoreApplication::translate("mainEditorAddOn", text);
}

HRESULT answer(HRESULT* result, HRESULT value)
{
    if (result)
        *result = value;
    return value;
}

class MainEditorAddOn : public ComObject<IGenericEditorPluginInterface, IID_IGenericEditorPluginInterface> {
public:
    HRESULT Initialise(IMemAPI* memory, IClientServices* services) override
    {
        m_memory = memory;
        m_services = services;
        m_window = nullptr;
        return S_OK;
    }
    HRESULT Reserved1() override { return S_OK; }
    HRESULT Notify(int) override { return S_OK; }
    HRESULT Broadcast(int) override { return S_OK; }
    HRESULT EditorOpened(QWidget*, int) override { return E_NOTIMPL; }

    int GetDescriptorCount(HRESULT* result) override
    {
        answer(result, S_OK);
        return Manual;
    }

    TEditorDescriptor* GetDescriptor(int item, HRESULT* result) override
    {
        if (answer(result, item >= MainWindow && item <= Manual ? S_OK : E_FAIL) != S_OK)
            return nullptr;
        auto* descriptor = new TEditorDescriptor;
        descriptor->editorClass = mainEditorClass;
        descriptor->title = std::make_unique<QString>("CORDA-UNIT KV Editor");
        if (item == MainWindow) {
            descriptor->flags |= TEditorDescriptor::OpenAtStart | TEditorDescriptor::KeepWhenClosed;
            descriptor->gdiObjects = 1000;
            descriptor->userObjects = 2200;
            return descriptor;
        }
        const Command& command = commands[item - Undo];
        descriptor->flags |= TEditorDescriptor::NoLocking;
        if (command.separatorBefore)
            descriptor->flags |= TEditorDescriptor::SeparatorBefore;
        descriptor->menuPath = std::make_unique<QString>(translated(command.menu) + "[/]" + translated(command.text));
        descriptor->shortcut = std::make_unique<QKeySequence>(command.shortcut);
        descriptor->menuGroup = command.group;
        descriptor->menuOrder = command.order;
        return descriptor;
    }

    TEditorDescriptor* GetMenuDescriptor(int item, HRESULT* result) override { return GetDescriptor(item, result); }

    HRESULT FreeDescriptor(TEditorDescriptor* descriptor) override
    {
        delete descriptor;
        return descriptor ? S_OK : E_FAIL;
    }

    // Commands have no window: they are carried out at once.
    QWidget* CreateEditor(int item, HRESULT* result) override
    {
        if (!m_services || !m_memory || !dynamic_cast<NS_Utilities::TDocuSaveLoad*>(m_memory->MAPI_qself())) {
            answer(result, E_FAIL);
            return nullptr;
        }
        if (item == MainWindow) {
            answer(result, S_OK);
            m_window = new Window(this, m_services);
            return m_window;
        }
        answer(result, carryOut(item));
        return nullptr;
    }

    IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT* result) override
    {
        answer(result, S_OK);
        return qobject_cast<IEditorExtensions*>(window);
    }

private:
    HRESULT carryOut(int item)
    {
        switch (item) {
        case Undo:
        case Redo:
            return m_memory->MAPI_performUndoRedo(item == Undo);
        case Copy:
        case Paste:
        case CompareMixing:
        case CompareVoice:
            if (m_window)
                std::invoke(commands[item - Undo].slot, m_window.data());
            return S_OK;
        case Manual:
            return m_services->ShowHelp("RW_UNITKV");
        default:
            return E_FAIL;
        }
    }

    IMemAPI* m_memory = nullptr;
    IClientServices* m_services = nullptr;
    QPointer<Window> m_window;
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new MainEditorAddOn;
}
