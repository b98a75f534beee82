#include "include/add_on.h"
#include "com/com_object.h"
#include "include/client_services.h"
#include "mainEditor_addon/first_window.h"

// The editor's main window as the host component finds it.

namespace {

enum Item { MainWindow = 1, Manual = 2 };

constexpr GUID mainEditorClass{0x95304B36, 0x33F5, 0x4803, {0xB8, 0xD7, 0x8D, 0xFF, 0xC9, 0xE2, 0xC2, 0x2B}};

HRESULT answer(HRESULT* result, HRESULT value)
{
    if (result)
        *result = value;
    return value;
}

class MainEditorAddOn : public ComObject<IGenericEditorPluginInterface, IID_IGenericEditorPluginInterface> {
public:
    HRESULT Initialise(IMemAPI*, IClientServices* services) override
    {
        m_services = services;
        return S_OK;
    }
    HRESULT Reserved1() override { return S_OK; }
    HRESULT Notify(int) override { return S_OK; }
    HRESULT Broadcast(int) override { return S_OK; }
    HRESULT EditorOpened(QWidget*, int) override { return S_OK; }

    int GetDescriptorCount(HRESULT* result) override
    {
        answer(result, S_OK);
        return Manual;
    }

    TEditorDescriptor* GetDescriptor(int item, HRESULT* result) override
    {
        if (answer(result, item == MainWindow || item == Manual ? S_OK : E_FAIL) != S_OK)
            return nullptr;
        auto* descriptor = new TEditorDescriptor;
        descriptor->editorClass = mainEditorClass;
        descriptor->title = std::make_unique<QString>("CORDA-UNIT KV Editor");
        if (item == MainWindow) {
            descriptor->flags |= TEditorDescriptor::OpenAtStart | TEditorDescriptor::KeepWhenClosed;
        } else {
            descriptor->flags |= TEditorDescriptor::NoLocking;
            descriptor->menuPath = std::make_unique<QString>("&Help[/]&Manual");
            descriptor->shortcut = std::make_unique<QKeySequence>("F1");
            descriptor->menuGroup = 500;
            descriptor->menuOrder = 100;
        }
        return descriptor;
    }

    TEditorDescriptor* GetMenuDescriptor(int item, HRESULT* result) override { return GetDescriptor(item, result); }

    HRESULT FreeDescriptor(TEditorDescriptor* descriptor) override
    {
        delete descriptor;
        return descriptor ? S_OK : E_FAIL;
    }

    QWidget* CreateEditor(int item, HRESULT* result) override
    {
        if (item == MainWindow && m_services) {
            answer(result, S_OK);
            return new FirstWindow(*this, *m_services);
        }
        answer(result, item == Manual && m_services ? m_services->ShowHelp("RW_UNITKV") : E_FAIL);
        return nullptr;
    }

    IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT* result) override
    {
        answer(result, S_OK);
        return qobject_cast<IEditorExtensions*>(window);
    }

private:
    IClientServices* m_services = nullptr;
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new MainEditorAddOn;
}
