#pragma once

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// Phrases that the device plays to audition a voice. Each part has its own.
class KV_API LibraryPhrase : public LibrarySuperClass {
    Q_OBJECT

public:
    explicit LibraryPhrase(ViewHost& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;

private:
    void giveUpChoice() override;

    int m_part = -1;
};
