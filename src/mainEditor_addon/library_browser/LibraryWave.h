#pragma once

#include <array>
#include <memory>

#include <QBuffer>

#include "console/name_map/value_address.h"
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
    struct Wave {
        int bank;
        int number;
        bool operator==(const Wave&) const = default;
    };

    void fillCategoryList() override;
    void fillBankList() override;
    void fill(CLibraryList& list, bool byBank);

    void keepChoice() override;
    void giveUpChoice() override;
    bool isOfSameVoice() const; // as what was saved

    int m_part = 0;
    ValueAddress m_bank = "kVoiceElementParam8/kWaveSelect"; // of the element
    ValueAddress m_number = "kVoiceElementParam16/kWaveNumber";
    bool m_isChanged = false;
    QList<Wave> m_waves; // of the items in the list that is shown

    // Before the first choice.
    std::array<int, 3> m_program{};
    int m_isEdited = 0;
    QByteArray m_voice;
    std::unique_ptr<QBuffer> m_undoStep;
};
