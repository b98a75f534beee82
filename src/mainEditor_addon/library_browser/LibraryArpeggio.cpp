#include "mainEditor_addon/library_browser/LibraryArpeggio.h"

LibraryArpeggio::LibraryArpeggio(MainEditorIEditorExtensions& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib_arp.png", MenuRows::FoldersAndGrouping, {.sortColumn = 1}, {})
{
}

void LibraryArpeggio::setPart(int, int, bool)
{
    updateListView();
}

void LibraryArpeggio::fillCategoryList() {}

void LibraryArpeggio::fillBankList() {}

void LibraryArpeggio::programChange(int) {}
