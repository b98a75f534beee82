#pragma once

#include <functional>

#include "utilities/menus/event_filter.h"

// The menu of a list. Its owner has the slots that the rows name: allOpen() and allClose(), for the grouping
// doCategory() and doBank(), and for voices copyClicked(), pasteClicked(), renameClicked() and doClearAllFavorites().
class KV_API CLibraryEventFilter : public CEventFilter {
    Q_OBJECT

public:
    enum class Rows { Folders, FoldersAndGrouping, VoiceLibrary };
    enum class Row { AllOpen, AllClose, Category, Bank, Copy, Paste, Rename, ClearAllFavorites };

    // Gets the place of the menu, too, since some rows depend on what is there.
    using IsEnabled = std::function<bool(Row row, const QPoint& globalPosition)>;

    CLibraryEventFilter(Rows rows, QWidget& owner, QObject* parent, IsEnabled isEnabled = {});

protected:
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;

private:
    const Rows m_rows;
    QWidget& m_owner;
    const IsEnabled m_isEnabled;
};
