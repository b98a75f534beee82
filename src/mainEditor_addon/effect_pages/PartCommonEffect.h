#pragma once

#include "mainEditor_addon/effect_pages/EffectSuperClass.h"

class CSimpleNotifier;
class EffectElementOutDrum;
class EffectElementOutNormal;
class EffectParamPartInsertion;
class EffectPartInsertion;

// The effects that a part's sound passes: its own two, and those that all parts share.
class KV_API PartCommonEffect : public EffectSuperClass {
    Q_OBJECT

public:
    explicit PartCommonEffect(ViewHost* window);

    void setMemAPI(IMemAPI* memory) override;
    void setPart(int part) override;
    // Selects the chorus instead of an insertion effect while the part has none.
    void effectSelect(EffectSelect effect) override;
    QStringList copyExclusions() const override;

public slots:
    void widgetShowHide() override;
    void updateMode() override;
    void updateVoiceType() override;

private slots:
    void drumKeyChanged();

private:
    CSimpleNotifier* decidingValue(QObject& values, const char* name);
    void followPanels();
    void followElements();
    bool hasInsertionEffects() const;

    EffectElementOutNormal* const m_normalPanel;
    EffectElementOutDrum* const m_drumPanel;
    EffectPartInsertion* const m_insertionPanel;
    EffectParamPartInsertion* const m_insertionParamPanel;
    int m_insertionBlock = 0; // the block that was selected last: 0 is A, 1 is B

    // The values that the page follows: those of the part, and those of the selected drum key.
    QObject m_partValues{this};
    QObject m_drumKeyValues{this};
    CSimpleNotifier* const m_partInsertion;
    CSimpleNotifier* const m_partOutput;
    CSimpleNotifier* const m_drumKeyRoute;
    CSimpleNotifier* const m_drumKeyOutput;
    CSimpleNotifier* m_selectedKey = nullptr;
};
