#pragma once

#include <functional>
#include <optional>

#include <QList>
#include <QWidget>

#include "com/api.h"
#include "console/assistants/voice_slot.h"

class CLibraryList;
class QAbstractButton;
class QScrollBar;
struct VoiceText;

// The user's banks with their voices, to choose a place from.
class KV_API UserBankList : public QWidget {
    Q_OBJECT

public:
    CLibraryList& list() const { return *m_list; }
    std::optional<VoiceSlot> itemBankProgram(int item) const;
    std::optional<VoiceSlot> currentItemBankProgram() const;
    void showNames(); // as they are now

signals:
    void selectChanged();

public slots:
    void allOpen();
    void allClose();

protected:
    UserBankList(QWidget* parent, ZebIMemAPI& memory);

    // The list fills the form up to its scroll bar.
    void setControls(QScrollBar& scrollBar, QAbstractButton& folderUp, QAbstractButton& folderDown);
    // The number of a voice's place stands in front of the other columns.
    using Columns = std::function<QStringList(const VoiceText& voice)>;
    void fill(const std::function<bool(int bank)>& hasBank, const Columns& otherColumns);
    int itemOf(const VoiceSlot& slot) const { return static_cast<int>(m_slots.indexOf(slot)); } // -1: none

    void showEvent(QShowEvent* event) override;

    ZebIMemAPI& m_memory;

private:
    QStringList columnsOf(const VoiceSlot& slot, const VoiceText& voice) const;

    CLibraryList* const m_list;
    Columns m_otherColumns;
    QList<VoiceSlot> m_slots; // by the list's items
};
