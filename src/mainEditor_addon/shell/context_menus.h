#pragma once

#include <functional>

#include "mainEditor_addon/foundation/view_host.h"
#include "utilities/menus/event_filter.h"

class MainEditorIEditorExtensions;

// The context menu of all places except the drum keys. Its entries depend on the place.
class KV_API CMainEditorEventFilter : public CEventFilter {
    Q_OBJECT

public:
    using Place = ViewHost::MenuPlace;

    CMainEditorEventFilter(Place place, MainEditorIEditorExtensions& window, QObject* parent,
                           std::function<void()> select = {});

protected:
    void selectWatched(QObject* watched) override;
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;
    void showMenu(const QPoint& globalPosition) override;

private:
    MainEditorIEditorExtensions& m_window;
    const Place m_place;
    const std::function<void()> m_select;
};

// The context menu of the drum keys.
class KV_API CKeyboardEventFilter : public CEventFilter {
    Q_OBJECT

public:
    CKeyboardEventFilter(MainEditorIEditorExtensions& window, QObject* parent);

protected:
    void fillMenu(QMenu& menu, const QPoint& globalPosition) override;

private:
    MainEditorIEditorExtensions& m_window;
};
