/*
 * Gives a panel in a test its surroundings: values from the editor go straight to a real effect,
 * and the pointer is a set of plain fields that the test writes and reads.
 */
#pragma once

#include <utility>

#include "effect_framework/panes/event.h"
#include "effect_framework/values/effect.h"

// What a panel needs around it, without a device and a widget.

class EffectAlone : public JEditorWrapper {
public:
    explicit EffectAlone(const EffectTables& tables) : m_effect(tables) {}

    JEffect& effect() override { return m_effect; }
    void setParameterFromEditor(int index, float normalised) override { m_effect.setParameter(index, normalised); }

private:
    JEffect m_effect;
};

class HeldPointer : public JEventImp {
public:
    void hideCursor() override { isHidden = true; }
    // Hands a movement over once and leaves zero behind, so it can't count twice.
    JPoint takeMovement() override { return std::exchange(movement, {}); }
    void showCursor() override { isHidden = false; }
    JPoint cursorPosition() const override { return place; }
    void setCursorPosition(const JPoint& point) override { place = point; }

    bool isHidden = false;
    JPoint movement;
    JPoint place;
};
