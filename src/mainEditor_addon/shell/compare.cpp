#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::doMultiCompare() {}
void MainEditorIEditorExtensions::doVoiceCompare() {}
void MainEditorIEditorExtensions::abortVoiceCompare() {}
void MainEditorIEditorExtensions::cancelCompare() {}
void MainEditorIEditorExtensions::showCompareInMenu() {}
