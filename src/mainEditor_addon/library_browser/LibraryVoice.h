#pragma once

#include <optional>

#include <QPointer>

#include "mainEditor_addon/library_browser/LibraryProgram.h"
#include "mainEditor_addon/library_browser/voice_entries.h"

class CNameEditor;
class QLabel;
struct CopiedVoices;

// The voices of all banks, for a part. The user can also mark favourites, and rename and sort the voices of the user
// banks.
class KV_API LibraryVoice : public LibraryProgram {
    Q_OBJECT

public:
    explicit LibraryVoice(ViewHost& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int part, int index, bool fromLibrary) override;

    // voice_transfer.cpp
    bool canCopy() const;
    bool canPaste() const;

public slots:
    void programChange(int item) override;
    void voiceChange(int bank, int program); // loads the voice at once
    void decideClose() override;
    void externalClose() override;
    void cancel() override;
    void favoriteChange(int item, bool on);
    void doClearAllFavorites();

    // voice_audition.cpp
    void autoAudition(bool on);
    void updateOnlineState(int state) override;

    // voice_transfer.cpp
    void doCopy();
    void doPaste();
    void copyClicked(); // copies what the menu was opened on
    void pasteClicked();

    // voice_renaming.cpp
    void doRename(int item);
    void renameClicked() { doRename(m_clicked.item); }
    void nameEditorAbort();
    void nameEditorAccept();

protected:
    // voice_audition.cpp
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    struct Choice {
        int part;
        VoiceSlot slot;
    };
    struct Place { // an item or a folder of the shown list; the other number is -1
        int item = -1;
        int folder = -1; // the folder's first item
    };
    struct Voices {
        QList<int> items;
        bool isBank = false;
    };

    void fillCategoryList() override;
    void fillBankList() override;
    const QList<VoiceEntry>& entries() const { return groupMode() == ByBank ? m_byBank : m_byCategory; }
    int fillCategories(const QList<VoiceEntry>& voices); // returns the item of the voice that the part plays
    void showStored();
    void moveCategories(const QList<VoiceEntry>& stored);
    void showArrived();
    bool isDragged() const;
    void whenDropped(const std::function<void()>& change);
    static void tellNotStored(ViewHost& window);

    bool isBusy() const override { return m_isBusy || LibraryProgram::isBusy(); }
    void keepChoice() override;
    void giveUpChoice() override;
    bool prepareMenuRow(MenuRow row, const QPoint& globalPosition) override;
    bool mayClearAllFavorites();
    void loadWaitingChoice();
    bool load(int part, const VoiceSlot& slot);
    HRESULT waitFor(const std::function<HRESULT()>& work);

    // voice_audition.cpp
    void setAudition(bool on);

    // voice_renaming.cpp
    bool isRenaming() const;
    bool finishRenaming();
    std::optional<QString> nameToEdit(const VoiceSlot& slot) const;

    // voice_transfer.cpp
    Voices bankOf(int folder) const;
    Voices selectedVoices() const;
    Voices clickedVoices() const;
    std::optional<CopiedVoices> blockOf(const Voices& voices) const;
    void copy(const Voices& voices);
    void startDrag();
    void takeDrops();
    bool accepts(const CopiedVoices& block, int target) const;
    bool isFromHere(const CopiedVoices& block) const;
    bool canDropOnFolder(const CopiedVoices& block, int item, Qt::DropAction& action) const;
    bool canDropOnItem(const CopiedVoices& block, int item, Qt::DropAction& action) const;
    Place currentPlace() const;
    bool canPasteAt(const Place& place) const;
    void pasteAt(const Place& place);
    void placeVoices(const CopiedVoices& block, int target, bool isMove, int part);
    HRESULT moveVoices(const CopiedVoices& block, int* target);

    int m_part = -1;
    QList<VoiceEntry> m_byCategory; // by the items of the two lists
    QList<VoiceEntry> m_byBank;
    QList<VoiceEntry> m_staying; // clicked blank places: they keep their row when the device's voice arrives
    std::optional<Choice> m_waitingChoice;
    QTimer m_choiceTimer;
    bool m_isBusy = false;
    QLabel* m_okFlash;
    Place m_clicked; // where the menu was opened
    VoiceSlot m_renamed;
    QString m_nameBefore;
    QPointer<CNameEditor> m_nameEditor; // made when the first name is edited
    std::optional<int> m_partOfDrag;    // the library's part when the drag began; set only during a drag
};
