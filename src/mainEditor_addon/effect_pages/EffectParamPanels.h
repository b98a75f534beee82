#pragma once

#include "mainEditor_addon/effect_pages/EffectParamSuperClass.h"

// One of a part's two insertion effects.
class KV_API EffectParamPartInsertion : public EffectParamSuperClass {
    Q_OBJECT

public:
    explicit EffectParamPartInsertion(QWidget* parent = nullptr);

    void setPartInsertionBlock(int part, int block); // 0 is A, 1 is B

protected:
    void bindAddOnEditor(QWidget& editor) override;

private:
    int m_part = -1;
    int m_insertionBlock = -1;
};

// An effect that all parts share. Its look is that of the page, and changes with the mode.
class KV_API EffectParamSystem : public EffectParamSuperClass {
    Q_OBJECT

public:
    void setVoiceStyle(bool voiceMode);

protected:
    EffectParamSystem(QWidget* parent, const QString& block, const EffectEditors& editors, const char* titleBar);
};

class KV_API EffectParamChorus : public EffectParamSystem {
    Q_OBJECT

public:
    explicit EffectParamChorus(QWidget* parent = nullptr);
};

class KV_API EffectParamReverb : public EffectParamSystem {
    Q_OBJECT

public:
    explicit EffectParamReverb(QWidget* parent = nullptr);
};

class KV_API EffectParamMaster : public EffectParamSuperClass {
    Q_OBJECT

public:
    explicit EffectParamMaster(QWidget* parent = nullptr);
};
