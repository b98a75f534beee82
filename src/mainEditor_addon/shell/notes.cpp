#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::setNoteMonitor(bool) {}
void MainEditorIEditorExtensions::allNoteOff() {}
void MainEditorIEditorExtensions::watchNotes() {}
