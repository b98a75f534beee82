#pragma once

#include "mainEditor_addon/mixers/mixer.h"

// Give a mixer, or a strip that is not part of its mixer's form, their controls.
void setUpMixer(QFrame& mixer, Mixer::Kind kind, Mixer::Form form);
void setUpStrip(QFrame& strip, Mixer::Kind kind, Mixer::Form form);
