#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::selectPartTab(bool) {}
void MainEditorIEditorExtensions::selectADnBUSTab(bool) {}
void MainEditorIEditorExtensions::selectMultiCommon(bool) {}
void MainEditorIEditorExtensions::selectMultiPart(int, bool, bool) {}
void MainEditorIEditorExtensions::selectVoicePart(bool) {}
void MainEditorIEditorExtensions::selectADnBUS(int, bool) {}
void MainEditorIEditorExtensions::partUp() {}
void MainEditorIEditorExtensions::partDown() {}
