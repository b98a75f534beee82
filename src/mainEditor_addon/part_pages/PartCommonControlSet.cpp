#include "mainEditor_addon/part_pages/PartCommonControlSet.h"

#include "ui_PartCommonControlSet.h"

PartCommonControlSet::PartCommonControlSet(MainEditorIEditorExtensions* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonControlSet>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

PartCommonControlSet::~PartCommonControlSet() = default;
