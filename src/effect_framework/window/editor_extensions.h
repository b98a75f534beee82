#pragma once

#include "effect_framework/window/anx_editor.h"
#include "effect_framework/window/effect_place.h"
#include "include/add_on.h"

// An effect's window for one of the blocks that can hold the effect. Each effect derives its editor from it.
class KV_API AnxEditorIEditorExtensions : public AnxEditor, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    AnxEditorIEditorExtensions(IGenericEditorPluginInterface& addOn, const EffectPlace& place);

    HRESULT SavePrivateData(QVariant&) override { return S_OK; }
    HRESULT LoadPrivateData(const QVariant&) override { return S_OK; }
    HRESULT Attach(IMemAPI* memory) override; // to the first of several such blocks; the owner may bind it to another
    HRESULT Detach() override { return E_NOTIMPL; }
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;

private:
    IGenericEditorPluginInterface& m_addOn;
    const EffectPlace m_place;
};
