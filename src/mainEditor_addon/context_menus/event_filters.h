#pragma once

#include <functional>

#include "utilities/menus/event_filter.h"

class MainEditorIEditorExtensions;

// The menu of all places but the drum keys. Which of its rows there are depends on the place.
class KV_API CMainEditorEventFilter : public CEventFilter {
    Q_OBJECT

public:
    enum class Place { Page, CopyablePage, Navigation, NavigationButton, Window, Strip, StripButton };

    CMainEditorEventFilter(Place place, MainEditorIEditorExtensions& window, QObject* parent);

    // Selects what a strip stands for, before its menu opens.
    void setSelection(std::function<void()> select) { m_select = std::move(select); }

protected:
    void selectWatched(QObject* watched) override;
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;
    void showMenu(const QPoint& globalPosition) override;

private:
    MainEditorIEditorExtensions& m_window;
    const Place m_place;
    std::function<void()> m_select;
};

// The menu of the drum keys.
class KV_API CKeyboardEventFilter : public CEventFilter {
    Q_OBJECT

public:
    CKeyboardEventFilter(MainEditorIEditorExtensions& window, QObject* parent);

protected:
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;

private:
    MainEditorIEditorExtensions& m_window;
};
