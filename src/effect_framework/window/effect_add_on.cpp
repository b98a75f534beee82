#include "effect_framework/window/effect_add_on.h"

namespace {

HRESULT answer(HRESULT* result, bool succeeded)
{
    const HRESULT value = succeeded ? S_OK : E_FAIL;
    if (result)
        *result = value;
    return value;
}

} // namespace

int EffectAddOn::GetDescriptorCount(HRESULT* result)
{
    answer(result, true);
    return static_cast<int>(m_description.places.size());
}

TEditorDescriptor* EffectAddOn::GetDescriptor(int item, HRESULT* result)
{
    const bool exists = item >= 1 && item <= GetDescriptorCount(nullptr);
    if (answer(result, exists) != S_OK)
        return nullptr;
    auto* descriptor = new TEditorDescriptor;
    descriptor->editorClass = m_description.editorClass;
    descriptor->title = std::make_unique<QString>(m_description.name);
    descriptor->warnWithoutRoom = false;
    return descriptor;
}

HRESULT EffectAddOn::FreeDescriptor(TEditorDescriptor* descriptor)
{
    delete descriptor;
    return descriptor ? S_OK : E_FAIL;
}

QWidget* EffectAddOn::CreateEditor(int item, HRESULT* result)
{
    const bool exists = item >= 1 && item <= GetDescriptorCount(nullptr);
    answer(result, exists);
    return exists ? m_description.createWindow(*this, m_description.places[item - 1]) : nullptr;
}

IEditorExtensions* EffectAddOn::GetEditorExtensions(QWidget* window, HRESULT* result)
{
    auto* extensions = qobject_cast<IEditorExtensions*>(window);
    answer(result, extensions);
    return extensions;
}
