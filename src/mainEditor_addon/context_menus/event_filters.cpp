#include "mainEditor_addon/context_menus/event_filters.h"

CEventFilter::CEventFilter(MainEditorIEditorExtensions& window, QObject* parent) : QObject(parent), m_window(window) {}

bool CEventFilter::eventFilter(QObject*, QEvent*)
{
    return m_open;
}

CMainEditorEventFilter::CMainEditorEventFilter(Place place, MainEditorIEditorExtensions& window, QObject* parent)
    : CEventFilter(window, parent), m_place(place)
{
}

void CMainEditorEventFilter::selectWatched(QObject*)
{
    if (m_select && m_place == Place::Strip)
        m_select();
}

void CMainEditorEventFilter::fillMenu(QMenu&, const QPoint&) {}

void CMainEditorEventFilter::menuClosed() {}

void CKeyboardEventFilter::fillMenu(QMenu&, const QPoint&) {}
