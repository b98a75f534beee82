/*
 * Lets tests run the editor's main window inside a plain QMainWindow. HostWindow answers the calls
 * for the main widget, menus and help, and keeps what the tests ask about afterwards. EditorWindow
 * joins it with a framework and attaches the window to the memory on construction, so values can
 * be set and read at once.
 */
#pragma once

#include <map>

#include <QMainWindow>
#include <QMenu>

#include "console/name_map/value_address.h"
#include "mainEditor_addon/shell/main_window.h"
#include "support/no_client_services.h"

// As much of the host as the main window needs: where editor windows stand, and menus.
class HostWindow : public QMainWindow, public NoClientServices {
public:
    static constexpr char title[] = "Song - Editor";

    HostWindow()
    {
        setWindowTitle(title);
        container.setFixedSize(1014, 655);
        setCentralWidget(&container);
    }
    // A QMainWindow owns its central widget, but the container is a member here. Taking it back
    // leaves it with one owner.
    ~HostWindow() override { takeCentralWidget(); }

    QAction& addEntry(const QString& title, const QString& text) { return *menu(title).addAction(text); }
    QMenu& menu(const QString& title)
    {
        // A new title gets a null entry, which the reference then fills, so later calls with that
        // title return the same menu.
        QMenu*& known = m_menus[title];
        return *(known ? known : known = new QMenu(title, this));
    }

    QList<QLabel*> overlays() const { return container.findChildren<QLabel*>(Qt::FindDirectChildrenOnly); }

    HRESULT GetMainWidget(QWidget** widget) override
    {
        *widget = &container;
        return S_OK;
    }
    HRESULT GetMenu(const QString& title, QMenu** found) override
    {
        *found = &menu(title);
        return S_OK;
    }
    HRESULT ShowHelp(const QString& name) override
    {
        shownHelp += name;
        return S_OK;
    }

    QWidget container;
    QString shownHelp; // the names of all calls, joined

private:
    std::map<QString, QMenu*> m_menus;
};

// The main window in its host, over a whole framework.
template <class FrameworkKind> struct EditorWindow {
    EditorWindow() { window.Attach(&framework.memory()); }
    // The window uses the host and the memory, so it is deleted here, before the members are
    // destroyed.
    ~EditorWindow() { delete &window; }

    int value(ValueAddress address, int channel = 0) { return framework.memory().value(address, channel); }
    void setValue(ValueAddress address, int value, int channel = 0)
    {
        framework.memory().setValue(address, value, channel);
    }

    FrameworkKind framework;
    HostWindow host;
    MainEditorIEditorExtensions& window = *new MainEditorIEditorExtensions(nullptr, &host, &host.container);
};
