#include "widgets/foundation/add_on_object.h"

#include <QCoreApplication>
#include <QWidget>

namespace {

HRESULT answer(HRESULT* result, HRESULT value)
{
    if (result)
        *result = value;
    return value;
}

} // namespace

HRESULT AddOnObject::Initialise(IMemAPI* memory, IClientServices* services)
{
    m_memory = memory;
    m_services = services;
    return S_OK;
}

int AddOnObject::GetDescriptorCount(HRESULT* result)
{
    answer(result, S_OK);
    return static_cast<int>(m_table.entries.size());
}

TEditorDescriptor* AddOnObject::GetDescriptor(int item, HRESULT* result)
{
    if (answer(result, has(item) ? S_OK : E_FAIL) != S_OK)
        return nullptr;
    const AddOnEntry& entry = m_table.entries[item - 1];
    auto* descriptor = new TEditorDescriptor;
    descriptor->editorClass = m_table.editorClass;
    if (m_table.title)
        descriptor->title = std::make_unique<QString>(m_table.title);
    if (entry.menu) {
        const auto translated = [this](const char* text) { return QCoreApplication::translate(m_table.context, text); };
        descriptor->menuPath = std::make_unique<QString>(translated(entry.menu) + "[/]" + translated(entry.text));
        descriptor->shortcut = std::make_unique<QKeySequence>(entry.shortcut);
    }
    descriptor->menuGroup = entry.group;
    descriptor->menuOrder = entry.order;
    descriptor->flags = entry.flags;
    descriptor->gdiObjects = entry.gdiObjects;
    descriptor->userObjects = entry.userObjects;
    descriptor->warnWithoutRoom = entry.warnWithoutRoom;
    return descriptor;
}

HRESULT AddOnObject::FreeDescriptor(TEditorDescriptor* descriptor)
{
    delete descriptor;
    return descriptor ? S_OK : E_FAIL;
}

QWidget* AddOnObject::CreateEditor(int item, HRESULT* result)
{
    HRESULT outcome = has(item) ? S_OK : E_FAIL;
    QWidget* window = outcome == S_OK ? open(item, outcome) : nullptr;
    answer(result, outcome);
    return window;
}

IEditorExtensions* AddOnObject::GetEditorExtensions(QWidget* window, HRESULT* result)
{
    answer(result, S_OK);
    return qobject_cast<IEditorExtensions*>(window);
}
