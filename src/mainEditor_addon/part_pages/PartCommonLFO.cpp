#include "mainEditor_addon/part_pages/PartCommonLFO.h"

#include "ui_PartCommonLFO.h"

PartCommonLFO::PartCommonLFO(MainEditorIEditorExtensions* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonLFO>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

PartCommonLFO::~PartCommonLFO() = default;
