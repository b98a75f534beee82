#include "mainEditor_addon/library_browser/LibraryPhrase.h"

LibraryPhrase::LibraryPhrase(MainEditorIEditorExtensions& window)
    : LibrarySuperClass(window, ":/img/library/cukv_bak_lib_phr.png", MenuRows::Folders)
{
    showList(addList("Category/Name", {.commitsImmediately = false}));
}

void LibraryPhrase::setPart(int, int, bool) {}

void LibraryPhrase::programChange(int) {}
