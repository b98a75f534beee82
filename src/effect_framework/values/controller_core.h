#pragma once

#include "effect_framework/values/level_detector.h"
#include "effect_framework/values/plugin_core.h"

// Leaves the sound as it is, and shows on the meters how the controller moves that people have chosen for the effect.
class KV_API JControllerCore : public JPluginCore {
public:
    JControllerCore(JEffect& effect, int controllerParameter);

    void process(const float* const* inputs, float* const* outputs, int count) override;
    void parameterChanged(int index, float deviceValue) override;
    void resumed() override;

private:
    const int m_controllerParameter; // says which controller that is
    AnxLevelDetector m_detector;
};
