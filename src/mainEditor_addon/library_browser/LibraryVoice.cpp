#include "mainEditor_addon/library_browser/LibraryVoice.h"

#include <algorithm>
#include <chrono>
#include <functional>

#include <QLabel>
#include <QMessageBox>

#include "cma/models/voice_banks.h"
#include "console/frame/application_object.h"
#include "include/preferences.h"
#include "include/transfer_types.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "memapi/editor_interface.h"
#include "utilities/dialogs.h"
#include "utilities/film_strip.h"
#include "utilities/picture.h"
#include "widgets/value_fields/CNameEditor.h"

#include "ui_LibrarySuperClass.h"

using namespace std::chrono_literals;

namespace {

constexpr auto okFlashTime = 200ms;
constexpr auto pauseWhileDragged = 50ms;
constexpr auto pauseWhileTransferring = 50ms;

constexpr Qt::Alignment right = Qt::AlignRight | Qt::AlignVCenter;

bool isSamePlace(const VoiceEntry& one, const VoiceEntry& other)
{
    return one.slot == other.slot && one.place.category == other.place.category
           && one.place.otherCategory == other.place.otherCategory;
}

} // namespace

LibraryVoice::LibraryVoice(ViewHost& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib.png", MenuRows::VoiceLibrary, {}, {.multiSelect = true}),
      m_okFlash(new QLabel(this))
{
    m_okFlash->setGeometry(m_form->closeOK->geometry());
    m_okFlash->setPixmap(FilmStrip(picture(":/img/library/cukv_nsw_lib_ok.png"), 1, 2).frame(0, 1));
    m_okFlash->hide();

    m_categoryList->addHeader("Sub", 90, Qt::AlignCenter);
    m_categoryList->addHeader("2nd", 92, Qt::AlignCenter);
    m_categoryList->addHeader("Bank", 79, Qt::AlignCenter);
    m_categoryList->addHeader("No.", 24, right);
    connect(m_categoryList, &CLibraryList::toggled, this, &LibraryVoice::favoriteChange);
    m_bankList->addHeader("No.", 24, right);
    m_bankList->addHeader("Category", 103, Qt::AlignCenter);
    m_bankList->addHeader("Sub", 90, Qt::AlignCenter);
    m_bankList->addHeader("2nd", 68, Qt::AlignCenter);
    for (CLibraryList* list : {m_categoryList, m_bankList}) {
        for (const auto signal : {&CLibraryList::selectChanged, &CLibraryList::moved})
            connect(list, signal, &window, [&window] { window.updateMenuEnable(); });
        connect(list, &CLibraryList::nameSelected, this, &LibraryVoice::doRename);
        list->dragStartHandler = [this] { startDrag(); };
    }
    takeDrops();

    // Keys pressed while the device changes its voice arrive all at once afterwards. Only the last of them counts.
    // While the editor fetches a sound, the choice waits, too: until all has come, the editor has parts of two sounds.
    m_choiceTimer.setSingleShot(true);
    connect(&m_choiceTimer, &QTimer::timeout, this, [this] {
        if (m_window.isTransferring())
            m_choiceTimer.start(pauseWhileTransferring);
        else
            loadWaitingChoice();
    });
}

void LibraryVoice::setMemAPI(ZebIMemAPI& memory)
{
    LibraryProgram::setMemAPI(memory);
    if (IPrefsQuery* preferences = memory.MAPI_prefs())
        m_form->buttonAudition->setChecked(preferences->value(Preference::automaticAudition).toInt() != 0);
    connect(m_form->buttonAudition, &QAbstractButton::toggled, this, &LibraryVoice::autoAudition);
    if (const auto* application = qobject_cast<ZebQObject*>(memory.MAPI_qself()))
        connect(application, &ZebQObject::voicesReceived, this, &LibraryVoice::showArrived);
}

void LibraryVoice::setPart(int part, int, bool fromLibrary)
{
    if (!finishRenaming())
        return;
    const QPointer<LibraryVoice> self(this);
    loadWaitingChoice(); // the choice for the part before
    if (!self)
        return;
    if (m_memory && m_memory->hasChoice()) {
        m_okFlash->show();
        m_okFlash->repaint();
        QTimer::singleShot(okFlashTime, m_okFlash, &QWidget::hide);
    }
    LibraryProgram::keepChoice();
    m_part = part;
    if (!fromLibrary)
        whenDropped([this] { updateListView(); });
}

// Filling the lists.

void LibraryVoice::fillCategoryList()
{
    m_staying.clear();
    m_categoryList->setCurrentItem(fillCategories(voicesByCategory(*m_memory)));
}

int LibraryVoice::fillCategories(const QList<VoiceEntry>& voices)
{
    const std::optional<VoiceSlot> playing = slotOfPart(*m_memory, m_part);
    VoiceEntry current = m_byCategory.value(m_categoryList->currentItem()); // it may have been dragged and not chosen
    if (current.slot != playing)
        current = m_byCategory.value(m_categoryList->chosenItem());
    m_categoryList->saveOpenFolders();
    m_byCategory = voices;
    const auto isCurrent = [&](const VoiceEntry& entry) {
        return current.slot == playing && current.place.isSecond == entry.place.isSecond;
    };
    int playingItem = -1; // a voice with two categories has two items; the current one stays current
    for (int item = 0; item < m_byCategory.size(); ++item) {
        const VoiceEntry& entry = m_byCategory[item];
        m_categoryList->addItem(
            voiceMainCategory(*m_memory, entry.place.category), entry.name, categoryListColumns(*m_memory, entry),
            {.checked = entry.isFavorite, .checkable = entry.slot.bank != int(CMA::mixingVoiceBank)});
        if (entry.slot == playing && (playingItem < 0 || isCurrent(entry)))
            playingItem = item;
    }
    m_categoryList->restoreOpenFolders();
    return playingItem;
}

void LibraryVoice::fillBankList()
{
    const bool isFirstTime = m_byBank.isEmpty(); // later, folders that the user has closed stay closed
    m_bankList->saveOpenFolders();
    m_byBank = voicesByBank(*m_memory);
    const std::optional<VoiceSlot> playing = slotOfPart(*m_memory, m_part);
    int playingItem = -1;
    for (int item = 0; item < m_byBank.size(); ++item) {
        const VoiceEntry& entry = m_byBank[item];
        const int bank = entry.slot.bank;
        QString name;
        m_memory->bankName(bank, &name);
        m_bankList->addItem(name, entry.name, bankListColumns(*m_memory, entry),
                            {.kind = m_memory->isDrumBank(bank),
                             .open = isFirstTime && m_memory->isUserBank(bank),
                             .checked = entry.isFavorite});
        if (entry.slot == playing)
            playingItem = item;
    }
    m_bankList->restoreOpenFolders();
    m_bankList->setCurrentItem(playingItem);
}

// Shows the stored voices as they are now. In the list by categories, items move when a voice has changed its category.
void LibraryVoice::showStored()
{
    if (groupMode() == ByBank) {
        m_byBank = voicesByBank(*m_memory);
        for (int item = 0; item < m_byBank.size(); ++item) {
            const VoiceEntry& entry = m_byBank[item];
            m_bankList->setItem(item, entry.name, bankListColumns(*m_memory, entry), entry.isFavorite);
        }
        return;
    }
    const QList<VoiceEntry> stored = voicesByCategory(*m_memory, m_staying);
    if (!std::ranges::equal(m_byCategory, stored, isSamePlace))
        return moveCategories(stored);
    m_byCategory = stored;
    for (int item = 0; item < m_byCategory.size(); ++item) {
        const VoiceEntry& entry = m_byCategory[item];
        m_categoryList->setItem(item, entry.name, categoryListColumns(*m_memory, entry), entry.isFavorite);
    }
}

// Moves the items. A menu that is open stays with the voice that was clicked.
void LibraryVoice::moveCategories(const QList<VoiceEntry>& stored)
{
    const VoiceSlot clicked = m_byCategory.value(m_clicked.item).slot;
    const auto itemNow = [&stored, before = m_byCategory](int item) {
        const auto found = std::ranges::find_if(stored, std::bind_front(isSamePlace, before.value(item)));
        return found != stored.end() ? int(found - stored.begin()) : -1;
    };
    m_categoryList->refill([&] { return fillCategories(stored); }, itemNow);
    const auto found = std::ranges::find(m_byCategory, clicked, &VoiceEntry::slot);
    m_clicked.item = found != m_byCategory.end() ? int(found - m_byCategory.begin()) : -1;
}

// Shows the voices that have arrived from the device, and searches again.
void LibraryVoice::showArrived()
{
    if (isDragged() && groupMode() == ByBank)
        showStored(); // the user must see what a drop would replace
    whenDropped([this] {
        if (isRenaming())
            return; // the end of the renaming shows them
        showStored();
        list().searchAgain();
    });
}

bool LibraryVoice::isDragged() const
{
    return m_partOfDrag || list().isDraggedOver();
}

// Makes the change when no drag is under way. If rows moved during a drag, the drop would replace another voice than
// the one seen there.
void LibraryVoice::whenDropped(const std::function<void()>& change)
{
    if (isDragged())
        QTimer::singleShot(pauseWhileDragged, this, [this, change] { whenDropped(change); });
    else
        change();
}

void LibraryVoice::tellNotStored(ViewHost& window)
{
    QMessageBox::warning(&window, window.window()->windowTitle(),
                         tr("This could not be stored. The voices are as they were before."));
}

// Choosing.

void LibraryVoice::programChange(int item)
{
    if (item < 0 || item >= entries().size())
        return;
    const VoiceEntry& entry = entries()[item];
    if (m_memory->isUnused(entry.slot))
        m_staying.append(entry); // the device's own voice may arrive there, and has to stay under the pointer
    m_waitingChoice = {m_part, entry.slot};
    m_choiceTimer.start(0);
}

void LibraryVoice::voiceChange(int bank, int program)
{
    if (isClosing())
        return; // the part may belong to the other mode's sound by now
    m_waitingChoice = {m_part, {bank, program}};
    loadWaitingChoice();
}

void LibraryVoice::loadWaitingChoice()
{
    if (m_isBusy || !m_waitingChoice)
        return; // a waiting choice is loaded after the one before
    m_choiceTimer.stop();
    const Choice choice = *std::exchange(m_waitingChoice, std::nullopt);
    load(choice.part, choice.slot);
}

// Returns whether the part plays the voice now: the device can refuse it, or not answer. If the library chooses for
// another part by now, the voice can't be given up any more.
bool LibraryVoice::load(int part, const VoiceSlot& slot)
{
    int msb = 0;
    int lsb = 0;
    if (!m_memory || m_memory->bankSelectFromBankIndex(slot.bank, &msb, &lsb) != S_OK)
        return false;
    const HRESULT loaded = waitFor([&memory = *m_memory, part, slot, msb, lsb, isDecided = part != m_part] {
        if (isDecided)
            memory.changePartProgram(part, msb, lsb, slot.program, true, false);
        else
            memory.chooseVoice(part, msb, lsb, slot.program);
        return slotOfPart(memory, part) == slot ? S_OK : E_FAIL;
    });
    return loaded == S_OK;
}

// Does work that waits for the device. Returns E_FAIL if the library was deleted meanwhile.
HRESULT LibraryVoice::waitFor(const std::function<HRESULT()>& work)
{
    const QPointer<LibraryVoice> self(this);
    m_isBusy = true;
    const HRESULT result = work();
    if (!self)
        return E_FAIL;
    m_isBusy = false;
    if (m_waitingChoice)
        m_choiceTimer.start(0);
    return result;
}

// Closing. It clears the undo steps, even if nothing was chosen.

void LibraryVoice::decideClose()
{
    if (isRenaming())
        finishRenaming(); // the library stays open
    else
        LibraryProgram::decideClose();
}

void LibraryVoice::externalClose()
{
    if (finishRenaming())
        LibraryProgram::externalClose();
}

void LibraryVoice::cancel()
{
    if (!isRenaming())
        LibraryProgram::cancel();
}

void LibraryVoice::keepChoice()
{
    if (!m_memory)
        return;
    ZebIMemAPI& memory = *m_memory;
    loadWaitingChoice();
    memory.keepChoice();
    memory.MAPI_flushUndoBuffers();
}

void LibraryVoice::giveUpChoice()
{
    if (!finishRenaming())
        return;
    m_waitingChoice.reset();
    if (!m_memory)
        return;
    ZebIMemAPI& memory = *m_memory;
    LibraryProgram::giveUpChoice();
    memory.MAPI_flushUndoBuffers();
}

// Favourites.

void LibraryVoice::favoriteChange(int item, bool on)
{
    VoiceEntry& entry = m_byCategory[item];
    VoiceMarks marks = marksOf(*m_memory, entry.slot);
    (entry.place.isSecond ? marks.second : marks.first) = on;
    m_memory->setVoiceFavorite(entry.slot.bank, entry.slot.program, marks.first, marks.second);
    entry.isFavorite = on;
}

// Asks the user, since the stars can't be brought back. Without any star there is no question, except online: the
// device may have others than the editor.
bool LibraryVoice::mayClearAllFavorites()
{
    const QPointer<LibraryVoice> self(this);
    return (!m_window.isOnline() && std::ranges::none_of(voicesByCategory(*m_memory), &VoiceEntry::isFavorite))
           || (NS_Utilities::ask(&m_window, m_window.window()->windowTitle(),
                                 tr("This takes the stars of all voices away. Do you want that?"),
                                 QMessageBox::Yes | QMessageBox::No, QMessageBox::No)
                   == QMessageBox::Yes
               && self);
}

void LibraryVoice::doClearAllFavorites()
{
    if (!m_memory || !mayClearAllFavorites())
        return;
    m_window.waitBulk(true);
    m_memory->setOutputSuspended(true);
    m_memory->clearAllFavorites();
    m_memory->setOutputSuspended(false);
    const bool isSending =
        m_window.isOnline() && m_memory->startBulk(Bulk::AllFavorites) == S_OK && m_memory->continueBulkSend() == 0;
    if (!isSending)
        m_window.waitBulk(false); // no transfer runs whose end would remove the cover
    updateListView();
}

bool LibraryVoice::prepareMenuRow(MenuRow row, const QPoint& globalPosition)
{
    const QPoint position = list().mapFromGlobal(globalPosition);
    m_clicked = {list().itemAt(position), list().folderAt(position)};
    switch (row) {
    case MenuRow::Copy:
        return !clickedVoices().items.isEmpty();
    case MenuRow::Paste:
        return canPasteAt(m_clicked);
    case MenuRow::Rename:
        return list().itemTextRect(m_clicked.item).contains(position)
               && nameToEdit(entries().value(m_clicked.item).slot);
    case MenuRow::ClearAllFavorites:
        return groupMode() == ByCategory;
    default:
        return LibraryProgram::prepareMenuRow(row, globalPosition);
    }
}
