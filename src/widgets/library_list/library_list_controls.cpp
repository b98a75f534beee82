/*
 * Joins one scroll bar and two buttons to the list that is set now. The list's scroll changes
 * update the bar, and moving the bar scrolls the list. Setting another list first cuts the
 * connections of the old one, so a hidden list no longer reacts.
 */
#include "widgets/library_list/library_list_controls.h"

#include <algorithm>

#include <QAbstractButton>
#include <QScrollBar>
#include <QSignalBlocker>

LibraryListControls::LibraryListControls(QScrollBar& scrollBar, QAbstractButton& folderUp, QAbstractButton& folderDown,
                                         QObject* parent)
    : QObject(parent), m_scrollBar(scrollBar), m_folderUp(folderUp), m_folderDown(folderDown)
{
}

void LibraryListControls::setList(CLibraryList* list)
{
    if (m_list) {
        m_list->disconnect(this);
        m_scrollBar.disconnect(m_list);
        m_folderUp.disconnect(m_list);
        m_folderDown.disconnect(m_list);
    }
    m_list = list;
    // A control that is given the keyboard focus passes it on to the list; null takes the proxy
    // away.
    for (QWidget* control : {static_cast<QWidget*>(&m_scrollBar), static_cast<QWidget*>(&m_folderUp),
                             static_cast<QWidget*>(&m_folderDown)})
        control->setFocusProxy(list);
    if (!list)
        return;
    connect(list, &CLibraryList::scrollChanged, this, &LibraryListControls::scrollUpdate);
    connect(&m_scrollBar, &QScrollBar::valueChanged, list, &CLibraryList::setScrollOffset);
    connect(&m_folderUp, &QAbstractButton::clicked, list, &CLibraryList::folderUp);
    connect(&m_folderDown, &QAbstractButton::clicked, list, &CLibraryList::folderDown);
    scrollUpdate();
}

void LibraryListControls::scrollUpdate()
{
    // The signal would scroll the list, since a new range can change the old value.
    const QSignalBlocker blocker(m_scrollBar);
    // With 40 rows and 12 visible the largest offset is 28; a list that fits gives 0. The range
    // comes before the value, which Qt clamps to it.
    m_scrollBar.setRange(0, std::max(0, m_list->rowCount() - m_list->visibleRows()));
    m_scrollBar.setPageStep(m_list->visibleRows());
    m_scrollBar.setValue(m_list->scrollOffset());
}
