#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::modeChanging(bool) {}
void MainEditorIEditorExtensions::restartUpdate() {}
void MainEditorIEditorExtensions::updateMode() {}
void MainEditorIEditorExtensions::updateOnline() {}
void MainEditorIEditorExtensions::updateVoiceType() {}
void MainEditorIEditorExtensions::updateSelectPart(bool) {}
void MainEditorIEditorExtensions::refresh() {}
