#pragma once

#include "mainEditor_addon/effect_pages/EffectSuperClass.h"

class EffectElementOutDrum;
class EffectElementOutNormal;
class EffectParamPartInsertion;
class EffectPartInsertion;

// The effects that a part's sound passes: its own two, and those that all parts share.
class KV_API PartCommonEffect : public EffectSuperClass {
    Q_OBJECT

public:
    explicit PartCommonEffect(MainEditorIEditorExtensions* window);

    void setMemAPI(IMemAPI* memory) override;
    void setPart(int part) override;
    void effectSelect(EffectSelect effect) override;
    QStringList copyExclusions() const override;

private:
    EffectElementOutNormal* const m_normalPanel;
    EffectElementOutDrum* const m_drumPanel;
    EffectPartInsertion* const m_insertionPanel;
    EffectParamPartInsertion* const m_insertionParamPanel;
    int m_insertionBlock = 0; // A or B, whichever was selected last
};
