#pragma once

#include <QDeadlineTimer>

#include "mainEditor_addon/library_browser/LibraryProgram.h"

// Arpeggio types to choose from, for one of the arpeggios that a part has.
class KV_API LibraryArpeggio : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryArpeggio(ViewHost& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;
    void updateSF(int index); // closes the library when another of the part's arpeggios is edited

private:
    void fillCategoryList() override;
    void fillBankList() override;
    void fill(CLibraryList& list, bool byBank);

    int currentType() const;

    bool isBusy() const override;

    int m_part = 0;
    int m_index = 0;
    int m_chosenType = 0;
    QDeadlineTimer m_answerTime; // in which the device should answer
    QList<int> m_types;          // of the items in the list that is shown
};
