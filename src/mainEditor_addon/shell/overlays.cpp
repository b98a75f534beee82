#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::selfCompare(bool) {}
void MainEditorIEditorExtensions::selfAudition(bool) {}
void MainEditorIEditorExtensions::selfLock(bool) {}
void MainEditorIEditorExtensions::selfJob(bool) {}
void MainEditorIEditorExtensions::waitBulk(bool) {}
void MainEditorIEditorExtensions::removeOverlays() {}
