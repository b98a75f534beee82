#include "mainEditor_addon/library_browser/LibraryVoice.h"

LibraryVoice::LibraryVoice(MainEditorIEditorExtensions& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib.png", MenuRows::VoiceLibrary, {}, {.multiSelect = true})
{
}

void LibraryVoice::setPart(int, int, bool)
{
    updateListView();
}

void LibraryVoice::fillCategoryList() {}

void LibraryVoice::fillBankList() {}

void LibraryVoice::programChange(int) {}
