#pragma once

#include "mainEditor_addon/effect_pages/EffectSuperClass.h"

class EffectOutput;

// Where the sound of an audio input goes, and the effects that it is sent to.
class KV_API ADnBusEffect : public EffectSuperClass {
    Q_OBJECT

public:
    explicit ADnBusEffect(ViewHost* window);

    void setPart(int part) override;

public slots:
    void widgetShowHide() override;
    void updateMode() override;

private:
    EffectOutput* const m_outputPanel;
};
