#pragma once

#include <QMap>
#include <QMenuBar>
#include <QPointer>
#include <QRect>
#include <QVariant>
#include <QWidget>

#include "genericeditor/add_ons.h"
#include "include/client_services.h"
#include "utilities/dialogs.h"

class CompIMPInitialise;
class IEditorExtensions;
class MemoryLock;

// The editor windows and menus of all add-ons. A window is known by its editor key: its instance number and the class
// of its add-on. Use this object on the GUI thread only.
class KV_API CUserInterfaceServer : public QObject, public IClientServices {
    Q_OBJECT

public:
    explicit CUserInterfaceServer(CompIMPInitialise& owner);
    ~CUserInterfaceServer() override;

    // From now on, windows live in the container and menus in the menu bar. Both are null at the end.
    void setMenuBarAndContainer(QMenuBar* menuBar, QWidget* container);
    NS_Utilities::TModalDialogObserver& dialogObserver() { return m_dialogObserver; }

    // menu_bar.cpp
    void buildMenuBar();

    // window_states.cpp: which windows are open, where, and with which private data
    void saveStatesToBuffer(); // keeps the states until the user interface is shown again
    void restoreStatesFromBuffer();
    bool isRestoring() const { return m_restoring; }

    // client_services.cpp
    HRESULT GetMainWidget(QWidget** widget) override;
    HRESULT GetAddOnFolder(IUnknown* addOn, QString* folder) override;
    HRESULT FindAddOn(const GUID* editorClass, IGenericEditorPluginInterface** addOn) override;
    HRESULT FindEditor(const GUID* editorClass, int instance, QWidget** window) override;
    HRESULT ReparentEditor(QWidget* window, QWidget* parent, const QPoint& position, bool show) override;
    HRESULT OpenEditor(const GUID* editorClass, int index, QWidget** window, const QRect* geometry, bool show) override;
    HRESULT CloseEditor(QWidget* window) override;
    HRESULT ReopenEditors(bool fromBuffer) override;
    HRESULT GetMenu(const QString& title, QMenu** menu) override;
    HRESULT GetMenuByKey(int key, QMenu** menu) override;
    HRESULT GetActiveEditor(QWidget** window) override;
    HRESULT RefreshPorts() override;
    HRESULT CloseTopLevel() override;
    HRESULT ShowHelp(const QString& name) override;
    HRESULT SaveWindowStates(QDataStream* stream) override;
    HRESULT LoadWindowStates(QDataStream* stream) override;
    CompIMPInitialise* GetMainObject() override { return &m_owner; }
    HRESULT BroadcastToAddOns(int code) override;

public slots:
    void doCloseWindow(); // closes the active window
    void doCloseAllWindows();
    void destroyHiddenWindows();
    void window_close(int) { doCloseWindow(); }
    void window_closeAll(int) { doCloseAllWindows(); }
    void layerMenuAboutToShow(); // menu_bar.cpp: fills "&View" with the layers of the active window

private:
    // open_editors.cpp
    struct Request {
        int index = 0;          // among the add-on's items; 0 stands for all that open at the start
        unsigned int flags = 0; // modifier keys; with Ctrl, the index counts the menu items, not the windows
        const QRect* geometry = nullptr;
        QWidget** window = nullptr; // receives the window
        bool show = true;
        bool defer = false; // the caller shows the last window
    };
    struct Opening {
        const AddOnItem& item;
        IGenericEditorPluginInterface& addOn; // makes the window
        const Request& request;
        int number;
        int instance;
        QString key;
        QWidget* existing = nullptr; // an open window with the same key
        QWidget* window = nullptr;
    };
    void openAddOnEditors(const GUID& editorClass, Request request); // the null class stands for all add-ons
    void openEditorWindows(TAddOnDescriptor& addOn, const Request& request);
    bool openItem(TAddOnDescriptor& addOn, const AddOnItem& item, int number, const Request& request,
                  QPointer<QWidget>& deferred);
    void closeOtherWindows(const Opening& opening);
    QWidget* createWindow(const Opening& opening);
    bool attachWindow(const Opening& opening); // false: it was a command, and is done
    void showWindow(const Opening& opening, QPointer<QWidget>& deferred);
    void showSplash();
    void hideSplash();

    // window_states.cpp
    void writeStates(QDataStream& stream);
    void readStates(QDataStream& stream);
    void writeState(QDataStream& stream, QWidget& window, IEditorExtensions& extensions);
    void scheduleReopen(bool force);
    void reopenSavedEditorWindows();
    void reopenWindow(const QVariantList& record, MemoryLock& lock);

    // menu_bar.cpp
    struct Menu {
        QPointer<QMenu> menu;
        int key = -1;
        bool added = false; // to the menu bar or another menu
    };
    Menu& menuForTitle(const QString& title, int key = -1);
    void buildWindowsMenu();
    void addMenuItem(TAddOnDescriptor& addOn, const AddOnItem& item, int number);

    bool eventFilter(QObject* object, QEvent* event) override;
    void windowDestroyed(QObject* window);
    void closeWindow(QWidget* window);
    void closeWindows(bool thoseOpenedAtStartToo);
    void lockUntilDestroyed(QWidget* window);
    QList<QWidget*> editorWindows() const;

    CompIMPInitialise& m_owner;
    QPointer<QWidget> m_container;
    QPointer<QMenuBar> m_menuBar;
    QMap<QString, Menu> m_menus; // by title
    NS_Utilities::TModalDialogObserver m_dialogObserver;

    struct Window {
        int instance = 0; // negative while ReparentEditor() has put the window into another one
        bool opensAtStart = false;
    };
    QMap<QString, QWidget*> m_openEditors; // by editor key
    QMap<QString, QRect> m_geometries;     // of closed windows, by editor key
    QMap<QObject*, Window> m_windows;
    QList<QObject*> m_beingDestroyed; // the memory interface's lock is held for each of them
    QPointer<QWidget> m_splash;

    QList<QVariantList> m_savedWindows; // windows that wait to be opened again
    QByteArray m_stateBuffer;
    bool m_restoring = false;
    std::atomic<bool> m_reopenPending = false;
};

// The instance number and the add-on's class, as the project keeps them.
QString editorKey(int instance, const GUID& editorClass);
