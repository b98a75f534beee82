#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

class ImportList;
class ImportUserBankList;
struct ImportEntry;
struct VoiceChange;
namespace Ui {
class import;
}

// Copies voices out of other documents into the user banks.
//
// Entries are the items of the list that shows the file, targets those of the user banks.
class KV_API Import : public ModalWindow {
    Q_OBJECT

public:
    explicit Import(IClientServices* services);
    ~Import() override;

    void open(const QString& path); // lists its voices

    bool canImport(int entry, int target) const;
    bool canImportFolder(int entry, int target) const;
    // Imports the entries into the places from the first target on, up to the end of its bank. If an entry cannot be
    // imported, tells the user and stops.
    bool importEntries(const QList<int>& entries, int firstTarget);
    bool importFolder(int entry, int target); // the entry's whole folder, into the target's bank from its beginning

public slots:
    void fileOpenClicked();
    void importClicked();

protected:
    void attach() override;

private:
    void showView(bool byBank);
    void selectChanged();
    bool isDrumVoice(const ImportEntry& voice) const;
    QList<VoiceChange> readVoices(const QList<int>& entries, const QList<int>& targets) const;

    const std::unique_ptr<Ui::import> m_form;
    QString m_path;               // empty while no file is listed
    ImportList* m_list = nullptr; // set by attach(), like m_banks
    ImportUserBankList* m_banks = nullptr;
};
