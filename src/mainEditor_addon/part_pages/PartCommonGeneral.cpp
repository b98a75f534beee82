#include "mainEditor_addon/part_pages/PartCommonGeneral.h"

PartCommonGeneral::PartCommonGeneral(MainEditorIEditorExtensions* window) : CPartEditor(window) {}
