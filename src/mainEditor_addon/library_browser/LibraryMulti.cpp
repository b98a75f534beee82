#include "mainEditor_addon/library_browser/LibraryMulti.h"

LibraryMulti::LibraryMulti(MainEditorIEditorExtensions& window)
    : LibrarySuperClass(window, ":/img/library/cukv_bak_lib_multi.png", MenuRows::Folders)
{
    showList(addList("Bank/Name", {.commitsImmediately = false}));
}

void LibraryMulti::setPart(int, int, bool) {}

void LibraryMulti::programChange(int) {}
