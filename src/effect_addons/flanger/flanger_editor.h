/*
 * Shows the flanger's panel and, where there is no Mix, takes its dial and value away and disables
 * the area around them.
 */
#pragma once

#include "effect_addons/flanger/tables.h"
#include "effect_framework/controls/front_panel.h"

class JANX_FlangerEditor : public JOldGuiEditor {
public:
    JANX_FlangerEditor(JEditorWrapper& wrapper, bool hasMix) : JOldGuiEditor(wrapper, flanger::tables), m_hasMix(hasMix)
    {
    }

protected:
    void onOpen() override
    {
        /* The base opens first, so that its work is done before the controls are looked up and
           changed. */
        JOldGuiEditor::onOpen();
        if (m_hasMix)
            return;
        panelControl(ControlKind::Dial, flanger::Mix).hide();
        panelControl(ControlKind::ReadOut, flanger::Mix).hide();
        panelControl(ControlKind::Area, flanger::Mix).setEnabled(false);
    }

private:
    const bool m_hasMix;
};
