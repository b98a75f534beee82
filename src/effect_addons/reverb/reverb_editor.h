/*
 * Declares the panel of the reverbs and the editor window that opens it; a derived window supplies
 * just its tables and its Kind.
 */
#pragma once

#include "effect_addons/reverb/reverb_curve.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/window/editor_extensions.h"

class JANX_ReverbDisplay;

class JANX_ReverbEditor : public JOldGuiEditor {
public:
    JANX_ReverbEditor(JEditorWrapper& wrapper, const EffectTables& tables, AnxReverbCurve::Kind kind);

    void valueChanged(int tag, float value) override;

protected:
    void onOpen() override;

private:
    const AnxReverbCurve::Kind m_kind;
    /* Null until onOpen() has added the display, which the view owns. */
    JANX_ReverbDisplay* m_display = nullptr;
};

class AnxReverbEditor : public AnxEditorIEditorExtensions {
public:
    AnxReverbEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place, const EffectTables& tables,
                    AnxReverbCurve::Kind kind);
};
