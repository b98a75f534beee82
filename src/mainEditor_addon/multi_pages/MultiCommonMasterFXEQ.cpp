#include "mainEditor_addon/multi_pages/MultiCommonMasterFXEQ.h"

#include "mainEditor_addon/effect_pages/EffectParamPanels.h"

#include "ui_MultiCommonMasterFXEQ.h"

MultiCommonMasterFXEQ::MultiCommonMasterFXEQ(MainEditorIEditorExtensions* window)
    : CEditor(window), m_ui(std::make_unique<Ui::MultiCommonMasterFXEQ>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    m_masterEffectPanel = new EffectParamMaster(m_ui->masterFXBackground);
}

MultiCommonMasterFXEQ::~MultiCommonMasterFXEQ() = default;

void MultiCommonMasterFXEQ::setMemAPI(IMemAPI* memory)
{
    CEditor::setMemAPI(memory);
    m_masterEffectPanel->attachMemAPI(memory);
}
