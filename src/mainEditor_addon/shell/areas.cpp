#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::screenShift(bool, Area) {}
void MainEditorIEditorExtensions::screenSlide(bool, Area) {}
void MainEditorIEditorExtensions::editMode() {}
void MainEditorIEditorExtensions::mixerMode() {}
void MainEditorIEditorExtensions::cancel() {}
void MainEditorIEditorExtensions::cancelLibrary() {}
void MainEditorIEditorExtensions::edit(CEditor*) {}
