/*
 * Builds a page from its form alone, whose widgets belong to the page.
 */
#include "mainEditor_addon/multi_pages/MultiCommonMultiName.h"

#include "ui_MultiCommonMultiName.h"

MultiCommonMultiName::MultiCommonMultiName(ViewHost* window) : CEditor(window)
{
    keepWhenReplaced = false;
    Ui::MultiCommonMultiName ui;
    ui.setupUi(this);
}
