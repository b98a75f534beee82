/*
 * Builds the menu from one table, cut off at the size that the list was given. A chosen row calls
 * its slot directly on the owner.
 */
#include "widgets/library_list/library_list_menu.h"

#include <QMenu>

namespace {

using Rows = CLibraryEventFilter::Rows;
using Row = CLibraryEventFilter::Row;

struct Entry {
    const char* text;
    // The slot is found by its text at run time, so a renamed slot in the owner still compiles,
    // but its menu row stops working.
    const char* slot;
    Row row;
    Rows from; // the smallest menu with this row
    bool beginsGroup = false;
};

// The entries must stay ordered by their smallest menu, because fillMenu() stops at the first that
// is too large. FoldersAndGrouping thus gets the first four rows.
const Entry entries[] = {
    {"All &Open", SLOT(allOpen()), Row::AllOpen, Rows::Folders},
    {"All C&lose", SLOT(allClose()), Row::AllClose, Rows::Folders},
    {"C&ategory", SLOT(doCategory()), Row::Category, Rows::FoldersAndGrouping, true},
    {"&Bank", SLOT(doBank()), Row::Bank, Rows::FoldersAndGrouping},
    {"&Copy", SLOT(copyClicked()), Row::Copy, Rows::VoiceLibrary, true},
    {"&Paste", SLOT(pasteClicked()), Row::Paste, Rows::VoiceLibrary},
    {"&Rename", SLOT(renameClicked()), Row::Rename, Rows::VoiceLibrary, true},
    {"Clear All &Favorites", SLOT(doClearAllFavorites()), Row::ClearAllFavorites, Rows::VoiceLibrary, true},
};

} // namespace

CLibraryEventFilter::CLibraryEventFilter(Rows rows, QWidget& owner, QObject* parent, IsEnabled isEnabled)
    : CEventFilter(owner, parent), m_rows(rows), m_owner(owner), m_isEnabled(std::move(isEnabled))
{
}

void CLibraryEventFilter::fillMenu(QMenu& menu, const QPoint& globalPosition)
{
    for (const Entry& entry : entries) {
        if (entry.from > m_rows)
            break;
        if (entry.beginsGroup)
            menu.addSeparator();
        QAction* action = menu.addAction(CEventFilter::tr(entry.text));
        // Without a function, each row is enabled. The function is asked anew whenever the menu is
        // filled.
        action->setEnabled(!m_isEnabled || m_isEnabled(entry.row, globalPosition));
        connect(action, SIGNAL(triggered()), &m_owner, entry.slot);
    }
}
