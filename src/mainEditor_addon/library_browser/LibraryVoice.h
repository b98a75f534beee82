#pragma once

#include "mainEditor_addon/library_browser/LibraryProgram.h"

// Voices, for a part.
class KV_API LibraryVoice : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryVoice(MainEditorIEditorExtensions& window);

    void setPart(int part, int index, bool fromLibrary) override;

    bool canCopy() { return false; }
    bool canPaste() { return false; }

public slots:
    void voiceChange(int, int) {}
    void doCopy() {}
    void doPaste() {}
    void programChange(int item) override;

private:
    void fillCategoryList() override;
    void fillBankList() override;
};
