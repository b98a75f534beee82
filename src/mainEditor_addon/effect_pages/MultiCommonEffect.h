#pragma once

#include "mainEditor_addon/effect_pages/EffectSuperClass.h"

// The chorus and the reverb of a multi, and which parts have insertion effects.
class KV_API MultiCommonEffect : public EffectSuperClass {
    Q_OBJECT

public:
    explicit MultiCommonEffect(ViewHost* window);

    void setMemAPI(IMemAPI* memory) override;
    void setPart(int) override {} // the page belongs to no part

public slots:
    void widgetShowHide() override;
    void updateMode() override { widgetShowHide(); }
};
