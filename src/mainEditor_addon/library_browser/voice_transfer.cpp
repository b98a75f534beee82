#include <algorithm>

#include <QClipboard>
#include <QDrag>
#include <QGuiApplication>
#include <QMimeData>

#include "console/foundation/wait_cursor.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/library_browser/copied_voices.h"
#include "memapi/editor_interface.h"
#include "widgets/library_list/drag_picture.h"
#include "widgets/value_fields/CNameEditor.h"

#include "ui_LibrarySuperClass.h"

// Copying and moving voices, through the clipboard and by dragging.

namespace {

std::optional<CopiedVoices> blockInClipboard()
{
    return CopiedVoices::from(QGuiApplication::clipboard()->mimeData());
}

} // namespace

// The voices of the folder's bank. In the list by categories there are none, because its folders are no banks.
LibraryVoice::Voices LibraryVoice::bankOf(int folder) const
{
    return {groupMode() == ByBank ? m_bankList->siblingItems(folder) : QList<int>(), true};
}

// The selected voices, or without any, those of the bank whose folder is current.
LibraryVoice::Voices LibraryVoice::selectedVoices() const
{
    const QList<int> selected = list().selectedItemIndexes();
    return selected.isEmpty() ? bankOf(list().currentFolderFirstItem()) : Voices{selected};
}

// The clicked voice, or all selected voices if it is one of them. After a click on a folder, those of its bank.
LibraryVoice::Voices LibraryVoice::clickedVoices() const
{
    if (m_clicked.item < 0)
        return bankOf(m_clicked.folder);
    const QList<int> selected = list().selectedItemIndexes();
    return {selected.contains(m_clicked.item) ? selected : QList{m_clicked.item}};
}

bool LibraryVoice::canCopy() const
{
    return !selectedVoices().items.isEmpty();
}

std::optional<CopiedVoices> LibraryVoice::blockOf(const Voices& voices) const
{
    if (!m_memory)
        return {};
    CopiedVoices block;
    block.isBank = voices.isBank;
    for (const int item : voices.items) {
        const VoiceSlot& slot = entries()[item].slot;
        if (const std::optional<VoiceContent> voice = readVoice(*m_memory, slot))
            block.voices.append({slot, *voice});
        else if (block.isBank)
            block.voices.append({slot, {}}); // an empty entry, which keeps the others in their places
    }
    if (block.voices.isEmpty())
        return {};
    const int bank = block.voices.first().slot.bank;
    block.window = static_cast<quint32>(window()->winId());
    block.isMixed =
        std::ranges::any_of(block.voices, [&](const VoiceChange& voice) { return voice.slot.bank != bank; });
    block.isDrum = block.isBank ? m_memory->isDrumBank(bank) : m_memory->isDrumVoice(block.voices.first().content.data);
    return block;
}

void LibraryVoice::copy(const Voices& voices)
{
    if (voices.isBank)
        list().flashItem(voices.items.value(0, -1));
    else
        list().flashItems(voices.items);
    if (const std::optional<CopiedVoices> block = blockOf(voices))
        QGuiApplication::clipboard()->setMimeData(block->toMimeData());
}

void LibraryVoice::doCopy()
{
    copy(selectedVoices());
}

void LibraryVoice::copyClicked()
{
    copy(clickedVoices());
}

void LibraryVoice::startDrag()
{
    const std::optional<CopiedVoices> block = m_partOfDrag || isRenaming() ? std::nullopt : blockOf(selectedVoices());
    if (!block)
        return;
    QStringList names;
    if (block->isBank) {
        m_memory->bankName(block->voices.first().slot.bank, &names.emplace_back());
    } else {
        for (const VoiceChange& voice : block->voices)
            names.append(VoiceText(QString::fromLatin1(voice.content.text)).name);
    }
    auto* drag = new QDrag(this); // it deletes itself
    drag->setMimeData(block->toMimeData());
    drag->setPixmap(dragPicture(names, devicePixelRatio()));
    m_partOfDrag = m_part;
    const QPointer<LibraryVoice> self(this);
    const bool isDropped = drag->exec(Qt::CopyAction | Qt::MoveAction) != Qt::IgnoreAction;
    if (!self)
        return;
    const std::optional<int> part = std::exchange(m_partOfDrag, std::nullopt);
    if (!isDropped && part == m_part && list().isPointerWherePressed())
        list().commitCurrent(); // it was only a click
}

// Dropping and pasting. The target is always a place in one of the user banks.

void LibraryVoice::takeDrops()
{
    using Check = bool (LibraryVoice::*)(const CopiedVoices&, int, Qt::DropAction&) const;
    const auto check = [this](Check canDrop) {
        return [this, canDrop](int item, const QMimeData& data, Qt::DropAction& action) {
            const std::optional<CopiedVoices> block = CopiedVoices::from(&data);
            return block && (this->*canDrop)(*block, item, action);
        };
    };
    // The voices are placed after the drag has ended: the user may be asked first, and can close the program then.
    const auto drop = [this](Check canDrop) {
        return [this, canDrop](int item, const QMimeData& data, Qt::DropAction& action) {
            const std::optional<CopiedVoices> block = CopiedVoices::from(&data);
            if (!block || !(this->*canDrop)(*block, item, action))
                return false;
            const int part = m_partOfDrag.value_or(m_part); // the device can select another part during the drag
            QTimer::singleShot(
                0, this, [=, this, isMove = action == Qt::MoveAction] { placeVoices(*block, item, isMove, part); });
            return true;
        };
    };
    m_bankList->setAcceptDrops(true);
    m_bankList->folderDragCheck = check(&LibraryVoice::canDropOnFolder);
    m_bankList->itemDragCheck = check(&LibraryVoice::canDropOnItem);
    m_bankList->folderDropHandler = drop(&LibraryVoice::canDropOnFolder);
    m_bankList->itemDropHandler = drop(&LibraryVoice::canDropOnItem);
}

bool LibraryVoice::accepts(const CopiedVoices& block, int target) const
{
    if (!m_memory || target < 0 || target >= m_byBank.size())
        return false;
    const int bank = m_byBank[target].slot.bank;
    const bool isOfKind = m_memory->isDrumBank(bank) == block.isDrum || block.voices.first().slot.bank == bank;
    // A filtered list may hide the voices that would be replaced by all but the first one.
    const bool isFiltered = !m_form->searchWord->text().isEmpty() || m_form->buttonFavorite->isChecked();
    return m_memory->isUserBank(bank) && isOfKind && (!isFiltered || block.voices.size() == 1);
}

bool LibraryVoice::isFromHere(const CopiedVoices& block) const
{
    return block.window == static_cast<quint32>(window()->winId());
}

bool LibraryVoice::canDropOnFolder(const CopiedVoices& block, int item, Qt::DropAction& action) const
{
    action = Qt::CopyAction;
    return accepts(block, item) && block.isBank
           && !(isFromHere(block) && block.voices.first().slot.bank == m_byBank[item].slot.bank);
}

// Sets the action: within a bank voices move, else they are copied.
bool LibraryVoice::canDropOnItem(const CopiedVoices& block, int item, Qt::DropAction& action) const
{
    if (!accepts(block, item) || block.isBank)
        return false;
    const VoiceSlot& target = m_byBank[item].slot;
    const bool isOnItself = std::ranges::find(block.voices, target, &VoiceChange::slot) != block.voices.end();
    const bool isMove = isFromHere(block) && !block.isMixed && block.voices.first().slot.bank == target.bank;
    action = isMove ? Qt::MoveAction : Qt::CopyAction;
    return !(isFromHere(block) && isOnItself);
}

LibraryVoice::Place LibraryVoice::currentPlace() const
{
    return {list().currentItem(), list().currentFolderFirstItem()};
}

bool LibraryVoice::canPasteAt(const Place& place) const
{
    const std::optional<CopiedVoices> block = groupMode() == ByBank ? blockInClipboard() : std::nullopt;
    return block && accepts(*block, block->isBank ? place.folder : place.item);
}

void LibraryVoice::pasteAt(const Place& place)
{
    const std::optional<CopiedVoices> block = canPasteAt(place) ? blockInClipboard() : std::nullopt;
    if (block)
        placeVoices(*block, block->isBank ? place.folder : place.item, false, m_part);
}

bool LibraryVoice::canPaste() const
{
    return canPasteAt(currentPlace());
}

void LibraryVoice::doPaste()
{
    pasteAt(currentPlace());
}

void LibraryVoice::pasteClicked()
{
    pasteAt(m_clicked);
}

void LibraryVoice::placeVoices(const CopiedVoices& block, int target, bool isMove, int part)
{
    const WaitCursor cursor;
    const auto placesFrom = [&](int item) {
        const QList<int> items = block.isBank ? m_bankList->siblingItems(item) : m_bankList->itemsFrom(item);
        return items.first(std::min(items.size(), block.voices.size())); // voices beyond the bank's end are left out
    };
    if (block.isBank)
        m_bankList->flashItem(target);
    else
        m_bankList->flashItems(placesFrom(target));

    const QPointer<LibraryVoice> self(this);
    const bool keepsVoice = m_memory->isVoiceEdited(part); // the edited voice is stored nowhere
    HRESULT result = E_FAIL;
    if (isMove) {
        result = moveVoices(block, &target);
    } else {
        QList<VoiceChange> changes;
        const QList<int> places = placesFrom(target);
        for (qsizetype i = 0; i < places.size(); ++i) {
            const VoiceContent& voice = block.voices[i].content;
            if (!voice.text.isEmpty() && !voice.data.isEmpty())
                changes.append({m_byBank[places[i]].slot, voice});
        }
        result = waitFor([&] { return writeVoices(*m_memory, changes); });
    }
    if (!self)
        return;
    showStored();
    if (result < S_OK) // queued, until the pointer no longer says that the program is busy
        QTimer::singleShot(0, &m_window, [&window = m_window] { tellNotStored(window); });
    if (isMove)
        searchAgain(); // the search must look at the new places
    if (block.isBank) {
        m_bankList->markFolderOf(target);
    } else if (result == S_OK && part == m_part) {
        m_bankList->selectItems(placesFrom(target));
        if (!keepsVoice) {
            m_bankList->setChosenItem(target);
            voiceChange(m_byBank[target].slot.bank, m_byBank[target].slot.program);
        }
    }
}

// Sets the target to the new item of the first voice.
HRESULT LibraryVoice::moveVoices(const CopiedVoices& block, int* target)
{
    const QList<int> items = m_bankList->siblingItems(*target);
    QList<int> programs;
    QList<int> moved;
    for (const int item : items)
        programs.append(m_byBank[item].slot.program);
    for (const VoiceChange& voice : block.voices)
        moved.append(voice.slot.program);
    const VoiceSlot before = m_byBank[*target].slot;
    int first = before.program;
    const HRESULT result =
        waitFor([&] { return ::moveVoices(*m_memory, before.bank, programs, moved, before.program, &first); });
    if (result == S_OK)
        *target = items[programs.indexOf(first)];
    return result;
}
