#include "mainEditor_addon/element_pages/ElementFilterTypeFEG.h"

#include "ui_ElementFilterTypeFEG.h"

ElementFilterTypeFEG::ElementFilterTypeFEG(MainEditorIEditorExtensions* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementFilterTypeFEG>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

ElementFilterTypeFEG::~ElementFilterTypeFEG() = default;
