/*
 * Shows the user banks as the target side of the import and takes drops of voices and of whole
 * banks. takeDrops() gives the list a check and a drop handler for each of the two kinds, and both
 * go through acceptedBlock(), so a drop follows the same rules as the hint during the drag.
 * Accepted drops are handed to the Import window, which does the actual copying.
 */
#include "import_store_addon/ImportUserBankList.h"

#include <algorithm>

#include <QMimeData>
#include <QTimer>

#include "import_store_addon/Import.h"
#include "import_store_addon/import_block.h"
#include "widgets/library_list/CLibraryList.h"

#include "ui_importUserBankList.h"

ImportUserBankList::ImportUserBankList(Import& window, ZebIMemAPI& memory)
    : UserBankList(&window, memory), m_window(window)
{
    // Needed only during setup: the widgets become children of this one and outlive the form
    // object.
    Ui::importUserBankList form;
    form.setupUi(this);
    setControls(*form.scrollBar, *form.buttonFolderUp, *form.buttonFolderDown);
    // Accepts each user bank and adds no columns beyond the number.
    fill([](int) { return true; }, [](const VoiceText&) { return QStringList(); });
    takeDrops();
}

void ImportUserBankList::takeDrops()
{
    // Builds the same check for folders and for items; isFolder fixes which kind of block fits.
    const auto check = [this](bool isFolder) {
        return [this, isFolder](int target, const QMimeData& data, Qt::DropAction& action) {
            action = Qt::CopyAction;
            return acceptedBlock(target, data, isFolder).has_value();
        };
    };
    // The import begins when the drag has ended, since it can take a while.
    const auto drop = [this](bool isFolder) {
        return [this, isFolder](int target, const QMimeData& data, Qt::DropAction& action) {
            action = Qt::CopyAction;
            const std::optional<ImportBlock> block = acceptedBlock(target, data, isFolder);
            if (!block)
                return false;
            const QList<int>& entries = block->entries;
            if (isFolder) {
                list().flashItem(target);
                // The copying capture matters: the block is gone when the timer fires, so the
                // lambda keeps its own list of entries.
                QTimer::singleShot(0, this, [=, this] { m_window.importFolder(entries.first(), target); });
            } else {
                const QList<int> targets = list().itemsFrom(target);
                // Flashes as many places as can get a voice: four entries dropped two places
                // before the end of the bank flash two.
                list().flashItems(targets.first(std::min(targets.size(), entries.size())));
                QTimer::singleShot(0, this, [=, this] { m_window.importEntries(entries, target); });
            }
            return true;
        };
    };
    list().setAcceptDrops(true);
    list().folderDragCheck = check(true);
    list().itemDragCheck = check(false);
    list().folderDropHandler = drop(true);
    list().itemDropHandler = drop(false);
}

// The entries mean something only in the window that they come from.
std::optional<ImportBlock> ImportUserBankList::acceptedBlock(int target, const QMimeData& data, bool isFolder) const
{
    const std::optional<ImportBlock> block = ImportBlock::from(data);
    // The first entry stands for all here, and importEntries() checks the rest when it reads them.
    // The window is compared before the entries are looked at, because their indexes would mean
    // other voices elsewhere.
    const bool isAccepted = block && block->window == static_cast<quint32>(window()->winId())
                            && block->isFolder == isFolder
                            && (isFolder ? m_window.canImportFolder(block->entries.first(), target)
                                         : m_window.canImport(block->entries.first(), target));
    return isAccepted ? block : std::nullopt;
}
