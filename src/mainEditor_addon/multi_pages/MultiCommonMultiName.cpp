#include "mainEditor_addon/multi_pages/MultiCommonMultiName.h"

#include "ui_MultiCommonMultiName.h"

MultiCommonMultiName::MultiCommonMultiName(MainEditorIEditorExtensions* window) : CEditor(window)
{
    keepWhenReplaced = false;
    Ui::MultiCommonMultiName ui;
    ui.setupUi(this);
    ui.multiNameEdit->setTextMargins(4, 0, 0, 0);
}
