#pragma once

#include <span>

#include "com/com_object.h"
#include "effect_framework/window/editor_extensions.h"

// What an effect's library offers to the host.
struct EffectAddOnDescription {
    GUID editorClass;
    const char* name;
    std::span<const EffectPlace> places; // of the windows 1, 2 ...
    QWidget* (*createWindow)(IGenericEditorPluginInterface& addOn, const EffectPlace& place);
};

template <class Editor> QWidget* createEffectWindow(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
{
    return new Editor(addOn, place);
}

// The add-on of an effect. It has no menu entry: the pages on which an effect is chosen open its window.
//
//     constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}};
//     constexpr EffectAddOnDescription addOn{{...}, "ANX_Flanger", places, createEffectWindow<AnxFlangerEditor>};
//
//     extern "C" KV_API IGenericEditorPluginInterface* zeb_factory() { return new EffectAddOn(addOn); }
class KV_API EffectAddOn : public ComObject<IGenericEditorPluginInterface, IID_IGenericEditorPluginInterface> {
public:
    explicit EffectAddOn(const EffectAddOnDescription& description) : m_description(description) {}

    HRESULT Initialise(IMemAPI*, IClientServices*) override { return S_OK; }
    HRESULT Reserved1() override { return S_OK; }
    HRESULT Notify(int) override { return S_OK; }
    HRESULT Broadcast(int) override { return S_OK; }
    HRESULT EditorOpened(QWidget*, int) override { return E_NOTIMPL; }
    int GetDescriptorCount(HRESULT* result) override;
    TEditorDescriptor* GetDescriptor(int item, HRESULT* result) override;
    TEditorDescriptor* GetMenuDescriptor(int item, HRESULT* result) override { return GetDescriptor(item, result); }
    HRESULT FreeDescriptor(TEditorDescriptor* descriptor) override;
    QWidget* CreateEditor(int item, HRESULT* result) override;
    IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT* result) override;

private:
    const EffectAddOnDescription& m_description;
};
