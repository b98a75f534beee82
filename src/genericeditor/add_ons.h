#pragma once

#include <memory>
#include <vector>

#include <QDir>
#include <QLibrary>

#include "com/com_object.h"
#include "include/add_on.h"

// A loaded add-on.
struct TAddOnDescriptor {
    GUID editorClass; // of the add-on's windows; known once the menus are built
    std::unique_ptr<QLibrary> library;
    ComPtr<IGenericEditorPluginInterface> addOn;
    QDir folder;
};

using AddOns = std::vector<std::unique_ptr<TAddOnDescriptor>>;

// Every add-on in the folder and below it. One that cannot be loaded is named on the console and left out.
AddOns discoverAddOns(const QString& folder);

// An editor or command that an add-on offers, given back at the end.
class AddOnItem {
public:
    AddOnItem(IGenericEditorPluginInterface& addOn, int number, bool fromMenu);
    ~AddOnItem();
    AddOnItem(AddOnItem&& other) noexcept
        : m_addOn(std::move(other.m_addOn)), m_descriptor(std::exchange(other.m_descriptor, nullptr))
    {
    }
    AddOnItem& operator=(AddOnItem&& other) noexcept
    {
        std::swap(m_addOn, other.m_addOn);
        std::swap(m_descriptor, other.m_descriptor);
        return *this;
    }

    explicit operator bool() const { return m_descriptor; }
    const TEditorDescriptor* operator->() const { return m_descriptor; }
    bool has(TEditorDescriptor::Flag flag) const { return m_descriptor->flags & flag; }

private:
    ComPtr<IGenericEditorPluginInterface> m_addOn;
    TEditorDescriptor* m_descriptor;
};
