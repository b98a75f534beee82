#pragma once

#include <functional>

#include <QObject>
#include <QPoint>

#include "com/api.h"

class MainEditorIEditorExtensions;
class QMenu;

// Opens a menu where people click right. It is installed as event filter on all widgets that have this menu; what
// the menu offers are slots of the main window.
class KV_API CEventFilter : public QObject {
    Q_OBJECT

public:
    CEventFilter(MainEditorIEditorExtensions& window, QObject* parent);

    bool eventFilter(QObject* watched, QEvent* event) override;

protected:
    virtual void selectWatched(QObject*) {} // the menu is about what was clicked
    virtual void fillMenu(QMenu& menu, const QPoint& globalPosition) = 0;

    MainEditorIEditorExtensions& m_window;

private:
    void openMenu(const QPoint& globalPosition);

    bool m_open = false;
};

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

private:
    const Place m_place;
    std::function<void()> m_select;
};

// The menu of the drum keys.
class KV_API CKeyboardEventFilter : public CEventFilter {
    Q_OBJECT

public:
    using CEventFilter::CEventFilter;

protected:
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;
};
