#include "mainEditor_addon/library_browser/LibraryWave.h"

LibraryWave::LibraryWave(MainEditorIEditorExtensions& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib_wave.png", MenuRows::FoldersAndGrouping, {.sortColumn = 1}, {})
{
}

void LibraryWave::setPart(int, int, bool)
{
    updateListView();
}

void LibraryWave::fillCategoryList() {}

void LibraryWave::fillBankList() {}

void LibraryWave::programChange(int) {}
