#pragma once

#include <QObject>
#include <QPointer>

#include "widgets/library_list/CLibraryList.h"

class QAbstractButton;
class QScrollBar;

// Connects a scroll bar, and the buttons that scroll by folders, to one list. A window with several lists calls
// setList() when it shows another one.
class KV_API LibraryListControls : public QObject {
public:
    LibraryListControls(QScrollBar& scrollBar, QAbstractButton& folderUp, QAbstractButton& folderDown, QObject* parent);

    void setList(CLibraryList* list); // null: none
    CLibraryList* list() const { return m_list; }

private:
    void scrollUpdate();

    QScrollBar& m_scrollBar;
    QAbstractButton& m_folderUp;
    QAbstractButton& m_folderDown;
    QPointer<CLibraryList> m_list;
};
