/*
 * Common base of the lists of user banks: an item for each place, grouped by bank, with number,
 * name and the columns that the derived class wants. A derived class sets up its form, calls
 * setControls() and then fill() once. m_slots keeps the bank and program of each item under the
 * item's index, and this is how a choice in the list becomes a place in memory. showNames() later
 * renews the texts without changing that order.
 */
#include "import_store_addon/UserBankList.h"

#include <QAbstractButton>
#include <QScrollBar>

#include "console/frame/application_object.h"
#include "memapi/editor_interface.h"
#include "utilities/fonts.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/library_list_controls.h"
#include "widgets/library_list/library_list_menu.h"
#include "widgets/library_list/voice_text.h"

UserBankList::UserBankList(QWidget* parent, ZebIMemAPI& memory)
    : QWidget(parent), m_memory(memory), m_list(new CLibraryList(this, "Bank/Name", {.marksCommitted = false}))
{
    m_list->addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
    m_list->installEventFilter(new CLibraryEventFilter(CLibraryEventFilter::Rows::Folders, *this, this));
    connect(m_list, &CLibraryList::selectChanged, this, &UserBankList::selectChanged);
    // If the memory's object is of another type, names are renewed only by direct calls of
    // showNames().
    if (const auto* application = qobject_cast<ZebQObject*>(memory.MAPI_qself()))
        connect(application, &ZebQObject::voicesReceived, this, &UserBankList::showNames);
}

void UserBankList::setControls(QScrollBar& scrollBar, QAbstractButton& folderUp, QAbstractButton& folderDown)
{
    NS_Utilities::adjustFont(this);
    // Takes its size from the scroll bar and this widget, so setupUi() must have placed them
    // before.
    m_list->setFixedSize(scrollBar.x() - 2, height());
    (new LibraryListControls(scrollBar, folderUp, folderDown, this))->setList(m_list);
}

void UserBankList::fill(const std::function<bool(int)>& hasBank, const Columns& otherColumns)
{
    // Kept for showNames(), which builds the same columns again.
    m_otherColumns = otherColumns;
    ZebIMemAPI::TBankedNames banks;
    m_memory.voiceList(&banks);
    for (auto bank = banks.cbegin(); bank != banks.cend(); ++bank) {
        const int index = static_cast<int>(bank.key());
        QString bankName;
        // Leaves out a bank as a whole, before an item or slot is added for it.
        if (!m_memory.isUserBank(index) || !hasBank(index) || m_memory.bankName(index, &bankName) != S_OK)
            continue;
        for (auto voice = bank->cbegin(); voice != bank->cend(); ++voice) {
            const VoiceText text(*voice);
            const VoiceSlot slot{index, static_cast<int>(voice.key())};
            m_list->addItem(bankName, text.name, columnsOf(slot, text), {.open = true});
            // Must follow each addItem(), or the indexes of items and slots drift apart.
            m_slots.append(slot);
        }
    }
    m_list->restoreOpenFolders();
}

QStringList UserBankList::columnsOf(const VoiceSlot& slot, const VoiceText& voice) const
{
    // Programs count from 0 but are shown from 1, so program 0 reads "1".
    return QStringList(QString::number(slot.program + 1)) + m_otherColumns(voice);
}

void UserBankList::showNames()
{
    // Asks the memory for each place anew and overwrites the item in place, so item indexes held
    // elsewhere remain right.
    for (int item = 0; item < m_slots.size(); ++item) {
        QString text;
        m_memory.voiceName(m_slots[item].bank, m_slots[item].program, &text);
        const VoiceText voice(text);
        m_list->setItem(item, voice.name, columnsOf(m_slots[item], voice), false);
    }
}

std::optional<VoiceSlot> UserBankList::itemBankProgram(int item) const
{
    // No item, given as -1, and indexes past the end yield an empty result, so callers needn't
    // test the index.
    return item >= 0 && item < m_slots.size() ? std::optional(m_slots[item]) : std::nullopt;
}

std::optional<VoiceSlot> UserBankList::currentItemBankProgram() const
{
    return itemBankProgram(m_list->currentItem());
}

void UserBankList::allOpen()
{
    m_list->allOpen();
}

void UserBankList::allClose()
{
    m_list->allClose();
}

void UserBankList::showEvent(QShowEvent* event)
{
    QWidget::showEvent(event);
    // Gives the list the keyboard as soon as it appears, so the arrow keys work without a click.
    m_list->setFocus(Qt::OtherFocusReason);
}
