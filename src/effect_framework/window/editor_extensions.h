#pragma once

#include "effect_framework/window/anx_editor.h"
#include "effect_framework/window/effect_place.h"
#include "include/add_on.h"

// The window of an effect in one of the blocks that can hold it. Each effect derives its editor from this class.
class KV_API AnxEditorIEditorExtensions : public AnxEditor, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    AnxEditorIEditorExtensions(IGenericEditorPluginInterface& addOn, const EffectPlace& place);

    HRESULT SavePrivateData(QVariant&) override { return S_OK; }
    HRESULT LoadPrivateData(const QVariant&) override { return S_OK; }
    // If there are several such blocks, it binds the window to the first one. The owner can bind it to another one.
    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override { return E_NOTIMPL; }
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;

private:
    IGenericEditorPluginInterface& m_addOn;
    const EffectPlace m_place;
};
