/*
 * Passes sound through by copying count samples of two channels from inputs to outputs.
 */
#include "effect_framework/values/plugin_core.h"

#include <algorithm>

void JPluginCore::process(const float* const* inputs, float* const* outputs, int count)
{
    for (int channel = 0; channel < 2; ++channel)
        std::copy_n(inputs[channel], count, outputs[channel]);
}
