#pragma once

#include "console/name_map/value_address.h"
#include "mainEditor_addon/library_browser/LibraryProgram.h"

// Waveforms, for an element of a part.
class KV_API LibraryWave : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryWave(ViewHost& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;
    void followDrumKey(int key);

private:
    struct Wave {
        int bank;
        int number;
        bool operator==(const Wave&) const = default;
    };

    void fillCategoryList() override;
    void fillBankList() override;
    void fill(CLibraryList& list, bool byBank);

    int m_part = -1;
    int m_element = 0; // an element of the part's voice, or a key of its drum voice
    ValueAddress m_bank = "kVoiceElementParam8/kWaveSelect"; // of the element
    ValueAddress m_number = "kVoiceElementParam16/kWaveNumber";
    QList<Wave> m_waves; // of the items in the list that is shown
};
