#include "mainEditor_addon/element_pages/ElementLFOEQ.h"

#include "ui_ElementLFOEQ.h"

ElementLFOEQ::ElementLFOEQ(MainEditorIEditorExtensions* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementLFOEQ>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

ElementLFOEQ::~ElementLFOEQ() = default;
