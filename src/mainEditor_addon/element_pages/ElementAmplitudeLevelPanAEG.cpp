#include "mainEditor_addon/element_pages/ElementAmplitudeLevelPanAEG.h"

#include "ui_ElementAmplitudeLevelPanAEG.h"

ElementAmplitudeLevelPanAEG::ElementAmplitudeLevelPanAEG(MainEditorIEditorExtensions* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementAmplitudeLevelPanAEG>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

ElementAmplitudeLevelPanAEG::~ElementAmplitudeLevelPanAEG() = default;
