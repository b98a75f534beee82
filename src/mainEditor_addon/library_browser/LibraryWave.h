#pragma once

#include "mainEditor_addon/library_browser/LibraryProgram.h"

// Waveforms, for an element of a part.
class KV_API LibraryWave : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryWave(MainEditorIEditorExtensions& window);

    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;

private:
    void fillCategoryList() override;
    void fillBankList() override;
};
