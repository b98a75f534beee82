#pragma once

#include "mainEditor_addon/library_browser/LibraryProgram.h"

// Arpeggio types, for one of those that a part has.
class KV_API LibraryArpeggio : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryArpeggio(MainEditorIEditorExtensions& window);

    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;

private:
    void fillCategoryList() override;
    void fillBankList() override;
};
