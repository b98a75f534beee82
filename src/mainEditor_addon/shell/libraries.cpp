#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::voiceLibrary() {}
void MainEditorIEditorExtensions::arpeggioLibrary(int) {}
void MainEditorIEditorExtensions::waveLibrary(int) {}
void MainEditorIEditorExtensions::phraseLibrary() {}
void MainEditorIEditorExtensions::multiLibrary() {}
