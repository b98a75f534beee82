#pragma once

#include "effect_framework/values/level_detector.h"
#include "effect_framework/values/plugin_core.h"

// Doesn't change the sound. The meters show the value of the controller that the user has chosen for the effect.
class KV_API JControllerCore : public JPluginCore {
public:
    JControllerCore(JEffect& effect, int controllerParameter);

    void process(const float* const* inputs, float* const* outputs, int count) override;
    void parameterChanged(int index, float deviceValue) override;
    void resumed() override;

private:
    const int m_controllerParameter; // the parameter that chooses the controller
    AnxLevelDetector m_detector;
};
