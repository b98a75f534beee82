#pragma once

#include "com/api.h"

class CRadioButton;

// The way that an element, or a key of a drum voice, takes through the insertion effects.
namespace ElementRoute {

enum { Thru, A, B };

// The buttons that choose the way. Their arrows are bright while the element is switched on.
struct KV_API Buttons {
    CRadioButton* a;
    CRadioButton* b;
    CRadioButton* thru;

    void light(bool on) const;
};

} // namespace ElementRoute

// The values that decide whether a key of a drum voice has an output and sends of its own.
struct KV_API DrumKeyOutput {
    bool voiceMode;
    bool partInsertsEffects; // matters in multi mode only
    int partOutput;
    int keyOutput;
    int route;

    bool bypassesEffects() const;
    bool isOwn() const; // false: the part's output counts
    bool hasSends() const;
};
