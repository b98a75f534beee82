#pragma once

#include <QAction>
#include <QFrame>
#include <QTimer>

#include "include/add_on.h"
#include "include/memory_interface.h"
#include "mainEditor_addon/foundation/selection.h"
#include "mainEditor_addon/shell/areas.h"
#include "mainEditor_addon/shell/comparison.h"
#include "mainEditor_addon/shell/information_pane.h"
#include "mainEditor_addon/shell/libraries.h"
#include "mainEditor_addon/shell/note_lamps.h"
#include "mainEditor_addon/shell/overlays.h"
#include "mainEditor_addon/shell/views.h"

class CSimpleNotifier;
class IClientServices;
class QMenu;
struct ValueAddress;

// The editor's main window: a mixer, the navigation pane with a page, the keyboard, and a library window that slides
// in when it is asked for. Its slots are called by name, from menus and from the framework's signals.
class KV_API MainEditorIEditorExtensions : public QFrame, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    using Area = Areas::Area;
    using enum Areas::Area;
    enum CopyPasteArea { CopyLibrary, CopyPartStrip, CopyNavigationPane, CopyEditorPage, CopyNothing = 5 };

    MainEditorIEditorExtensions(IGenericEditorPluginInterface* addOn, IClientServices* services,
                                QWidget* parent = nullptr);
    ~MainEditorIEditorExtensions() override;

    HRESULT SavePrivateData(QVariant& data) override;
    HRESULT LoadPrivateData(const QVariant& data) override;
    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override;
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;

    ZebIMemAPI* memAPI() const { return m_memory; } // null until attached
    bool isAttached() const { return m_attached; }  // all views have the memory interface; pages can be built
    bool isOnline() const;
    const Selection& selection() const { return m_selection; }
    bool isEditView() const { return m_areas.isEditView(); }
    LibrarySuperClass* library(LibraryKind kind) const { return m_libraries.current(kind); }
    bool isComparing() const { return m_comparison.isRunning(); }
    QColor compareColor() const { return m_comparison.color(); }

    void setCopyPasteArea(CopyPasteArea area) { m_copyPasteArea = area; }
    void setModeSwitchByMenu(bool on) { m_areas.setViewKept(on); } // a right click selects without changing the view
    void setKeepLibrary(bool on) { m_libraries.setKept(on); }      // selecting leaves the open library alone
    Mixer& mixer(Mixer::Kind kind, Mixer::Form form);
    bool checkGuiHeadroom(); // whether the system can hold another page; tells the user if not

    void openLibrary(LibraryKind kind, int index = 0); // for an arpeggio type or element of the part

    // information_pane.cpp: what it tells about a control that has no parameter of its own
    InformationPane& information() { return m_information; }
    void setInfoText(TMemProxy* control, const QString& text);
    void removeInfoText(TMemProxy* control);

    // menu_state.cpp: which commands are available
    QAction* editAction(const QString& text) const; // in the "Edit" menu; null when no add-on has brought it
    bool canUndo() const;
    bool canRedo() const;
    bool canCopy(const QPoint& globalPosition);
    bool canPaste(const QPoint& globalPosition);
    bool canMultiInitialize() const;
    bool canVoiceInitialize() const;
    bool canGlobalStore() const;
    bool canMultiStore() const;
    bool canVoiceStore() const;
    bool canMixerMode() const;
    bool canEditMode() const;

public slots:
    // areas.cpp
    void screenShift(bool on = true, Area area = AreaEditor); // at once
    void screenSlide(bool on = true, Area area = AreaEditor); // moving
    void editMode();
    void mixerMode();
    void cancel();
    void cancelLibrary();
    void edit(CEditor* page);

    // libraries.cpp
    void voiceLibrary();
    void arpeggioLibrary(int type);
    void waveLibrary(int element);
    void phraseLibrary();
    void multiLibrary();

    // modes.cpp: what the device and the framework decide
    void modeChanging(bool changing);
    void restartUpdate();
    void updateMode();
    void updateOnline();
    void updateVoiceType();
    void updateSelectPart(bool follow = true);
    void refresh();

    // select_commands.cpp
    void selectPartTab(bool force = false);
    void selectADnBUSTab(bool force = false);
    void selectMultiCommon(bool force = false);
    void selectMultiPart(int part, bool force = false, bool fromLibrary = false);
    void selectVoicePart(bool force = false);
    void selectADnBUS(int input, bool force = false);
    void partUp();
    void partDown();

    // edit_commands.cpp
    void doUndo();
    void doRedo();
    void doMultiInitialize();
    void doVoiceInitialize();
    void doGlobalStore();
    void doMultiStore();
    void doVoiceStore();
    void doDrumInitializekey();
    void doDrumInitializeKeyWithWav();
    bool canDrumInitialize(QPoint globalPosition);
    void muteAll();
    void soloChange(int part, bool on);
    void selectVoice(int part, int bank, int program);

    // copy_paste.cpp
    void doCopy();
    void doPaste();

    // comparison.cpp
    void doMultiCompare();
    void doVoiceCompare();
    void abortVoiceCompare(int part);
    void cancelCompare();

    // note_lamps.cpp
    void setNoteMonitor(bool on);
    void allNoteOff();

    // information_pane.cpp
    void performUndoRedo(bool undo, QList<IMemAPI::TSingleBaseAddress> addresses);
    void showInfoMessage(const QString& message);
    void showInfoParam(TMemProxy* proxy);
    void hideInfo();
    void setInfoHideMessage(const QString& message);
    void updateInfo(bool rebuild = false);

    // menu_state.cpp
    void updateMenuEnable(bool now = false);

    // overlays.cpp: cover all editor windows while the framework is busy
    void selfCompare(bool on);
    void selfAudition(bool on);
    void selfLock(bool on);
    void selfJob(bool on);
    void waitBulk(bool on = false);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    class UpdatePause {
    public:
        explicit UpdatePause(MainEditorIEditorExtensions& window) : m_window(window) { m_window.modeChanging(true); }
        ~UpdatePause() { m_window.modeChanging(false); }
        Q_DISABLE_COPY_MOVE(UpdatePause)

    private:
        MainEditorIEditorExtensions& m_window;
    };

    void connectFramework();
    void endSyncPause();
    int value(ValueAddress address, int channel = 0) const;
    void setValue(ValueAddress address, int value, int channel = 0);
    QWidget* container() const; // of all editor windows

    void showModeInMenu();
    void followPart(int part);
    void selectionMade();
    void switchElement(int element);
    void choose(const QString& editEntry, bool isAvailable);
    bool canCopyCurrent() const;
    bool canPasteCurrent() const;
    bool goToCopyPasteArea(const QPoint& globalPosition);
    QMenu* menu(const QString& title) const;
    bool canEdit() const;
    bool canMixingCompare() const;
    bool canVoiceCompare() const;
    bool cover(Overlays::Kind kind, bool on);
    void removeOverlays(); // ends what the framework said, as nobody sees it

    IGenericEditorPluginInterface* const m_addOn;
    IClientServices* const m_services;
    ZebIMemAPI* m_memory = nullptr;
    bool m_attached = false;

    Selection m_selection;
    Views m_views;
    InformationPane m_information{m_selection};
    Libraries m_libraries{*this, m_views};
    Areas m_areas{*this, m_views, m_libraries};
    Comparison m_comparison{*this, m_views};
    NoteLamps m_noteLamps{m_selection, m_views};
    Overlays m_overlays;

    CopyPasteArea m_copyPasteArea = CopyNothing;
    bool m_menuUpdateIsDue = false;
    int m_modeChangeDepth = 0;
    CSimpleNotifier* m_mode = nullptr;
    QObject m_partValues;           // notifiers that follow the part
    QTimer m_syncDialogTimer{this}; // the sync dialog waits until the device and the editor have settled
    bool m_deviceCompares = false;
    bool m_deviceAuditions = false;
};
