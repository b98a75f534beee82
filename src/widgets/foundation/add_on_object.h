#pragma once

#include <span>

#include "com/com_object.h"
#include "include/add_on.h"

// One window or command that an add-on offers. If it has no menu, only other windows open it.
struct AddOnEntry {
    const char* menu = nullptr;
    const char* text = "";
    const char* shortcut = "";
    Q_UINT16 group = 2100;
    Q_UINT16 order = 2100;
    Q_UINT16 flags = TEditorDescriptor::SingleInstance;
    int gdiObjects = 100; // an estimate
    int userObjects = 100;
    bool warnWithoutRoom = true;
};

struct AddOnTable {
    GUID editorClass;
    const char* title;   // the title of all entries; null: none
    const char* context; // the context of translations
    std::span<const AddOnEntry> entries;
};

// The base of all add-ons. An add-on gives it a table that is never deleted, and opens the items of this table:
//
//     class AboutAddOn : public AddOnObject {
//         QWidget* open(int, HRESULT&) override { return new AboutWindow(services()); }
//     };
//     extern "C" KV_API IGenericEditorPluginInterface* zeb_factory() { return new AboutAddOn(table); }
class KV_API AddOnObject : public ComObject<IGenericEditorPluginInterface, IID_IGenericEditorPluginInterface> {
public:
    explicit AddOnObject(const AddOnTable& table) : m_table(table) {}

    HRESULT Initialise(IMemAPI* memory, IClientServices* services) override;
    HRESULT Reserved1() override { return S_OK; }
    HRESULT Notify(int) override { return S_OK; }
    int GetDescriptorCount(HRESULT* result) override;
    TEditorDescriptor* GetDescriptor(int item, HRESULT* result) override;
    TEditorDescriptor* GetMenuDescriptor(int item, HRESULT* result) override { return GetDescriptor(item, result); }
    HRESULT FreeDescriptor(TEditorDescriptor* descriptor) override;
    QWidget* CreateEditor(int item, HRESULT* result) override;
    IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT* result) override;
    HRESULT EditorOpened(QWidget*, int) override { return E_NOTIMPL; }
    HRESULT Broadcast(int) override { return S_OK; }

protected:
    // Opens an item of the table. A command is carried out at once: it returns no window, but sets the result.
    virtual QWidget* open(int item, HRESULT& result) = 0;

    IMemAPI* memory() const { return m_memory; } // Memory and services are null before Initialise().
    IClientServices* services() const { return m_services; }

private:
    bool has(int item) const { return item >= 1 && item <= static_cast<int>(m_table.entries.size()); }

    const AddOnTable& m_table;
    IMemAPI* m_memory = nullptr;
    IClientServices* m_services = nullptr;
};
