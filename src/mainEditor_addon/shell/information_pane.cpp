/*
 * Defines the window's functions for information texts with empty bodies, so calls such as the one
 * to setInfoHideMessage in Comparison::show have no effect. performUndoRedo is empty too; doUndo
 * and doRedo go to the memory instead.
 */
#include "mainEditor_addon/shell/main_window.h"

void MainEditorIEditorExtensions::setInfoText(TMemProxy*, const QString&) {}
void MainEditorIEditorExtensions::removeInfoText(TMemProxy*) {}
void MainEditorIEditorExtensions::performUndoRedo(bool, QList<IMemAPI::TSingleBaseAddress>) {}
void MainEditorIEditorExtensions::showInfoMessage(const QString&) {}
void MainEditorIEditorExtensions::showInfoParam(TMemProxy*) {}
void MainEditorIEditorExtensions::hideInfo() {}
void MainEditorIEditorExtensions::setInfoHideMessage(const QString&) {}
void MainEditorIEditorExtensions::updateInfo(bool) {}
void MainEditorIEditorExtensions::hideInfoAbout(const QWidget&) {}
