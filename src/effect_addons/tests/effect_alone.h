/*
 * Lets tests open a panel on a bare JEffect and send it mouse events without a real pointer.
 */
#pragma once

#include "effect_framework/panes/event.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/values/wrapper.h"

// What a panel needs around it, without a device.
class EffectAlone : public JEditorWrapper {
public:
    explicit EffectAlone(const EffectTables& tables) : m_effect(tables) {}

    JEffect& effect() override { return m_effect; }
    // Goes straight into the effect, so a test can read the change back at once.
    void setParameterFromEditor(int index, float normalised) override { m_effect.setParameter(index, normalised); }

private:
    JEffect m_effect;
};

class NoPointer : public JEventImp {
public:
    void hideCursor() override {}
    JPoint takeMovement() override { return {}; }
    void showCursor() override {}
};
