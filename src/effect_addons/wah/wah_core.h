#pragma once

#include "effect_framework/values/level_detector.h"
#include "effect_framework/values/plugin_core.h"

// Leaves the sound as it is and measures the controller that moves the wah.
class ANX_Wah : public JPluginCore {
public:
    ANX_Wah(JEffect& effect, int controllerParameter);

    void process(const float* const* inputs, float* const* outputs, int count) override;
    void parameterChanged(int index, float deviceValue) override;
    void resumed() override;

private:
    const int m_controllerParameter; // says which controller that is
    AnxLevelDetector m_detector;
};
