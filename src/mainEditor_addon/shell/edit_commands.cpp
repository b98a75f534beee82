#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::doUndo() {}
void MainEditorIEditorExtensions::doRedo() {}
void MainEditorIEditorExtensions::doCopy() {}
void MainEditorIEditorExtensions::doPaste() {}
void MainEditorIEditorExtensions::doMultiInitialize() {}
void MainEditorIEditorExtensions::doVoiceInitialize() {}
void MainEditorIEditorExtensions::doGlobalStore() {}
void MainEditorIEditorExtensions::doMultiStore() {}
void MainEditorIEditorExtensions::doVoiceStore() {}
void MainEditorIEditorExtensions::doDrumInitializekey() {}
void MainEditorIEditorExtensions::doDrumInitializeKeyWithWav() {}
bool MainEditorIEditorExtensions::canDrumInitialize(QPoint) { return false; }
void MainEditorIEditorExtensions::muteAll() {}
void MainEditorIEditorExtensions::soloChange(int, bool) {}
void MainEditorIEditorExtensions::selectVoice(int, int, int) {}
