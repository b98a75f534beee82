#pragma once

#include "widgets/foundation/CExpress.h"
#include "widgets/looks/fields.h"
#include "widgets/looks/knob.h"

// The parameters of an effect depend on its type. So names and values of any length must fit into these controls.

// Shows the name of a parameter.
class KV_API EffectTitle : public CExpress {
public:
    explicit EffectTitle(QWidget* parent);
};

// Turns the parameter, and shows its value without the unit.
class KV_API EffectKnob : public Knob {
public:
    explicit EffectKnob(QWidget* parent);
};

// Shows the parameter's value.
class KV_API EffectField : public ValueField {
public:
    explicit EffectField(QWidget* parent);
};
