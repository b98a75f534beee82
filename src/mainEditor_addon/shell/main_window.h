#pragma once

#include <QAction>
#include <QTimer>

#include "include/add_on.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/areas.h"
#include "mainEditor_addon/shell/comparison.h"
#include "mainEditor_addon/shell/libraries.h"
#include "mainEditor_addon/shell/note_lamps.h"
#include "mainEditor_addon/shell/views.h"

class CSimpleNotifier;
class QMenu;

// The editor's main window: a mixer, the navigation pane with a page, the keyboard, and a library window that slides
// in when it is asked for. Its slots are called by name, from menus and from the framework's signals.
class KV_API MainEditorIEditorExtensions : public ViewHost, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    MainEditorIEditorExtensions(IGenericEditorPluginInterface* addOn, IClientServices* services,
                                QWidget* parent = nullptr);
    ~MainEditorIEditorExtensions() override;

    HRESULT SavePrivateData(QVariant& data) override;
    HRESULT LoadPrivateData(const QVariant& data) override;
    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override;
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;

    bool isEditView() const { return m_areas.isEditView(); }
    LibrarySuperClass* library(LibraryKind kind) const { return m_libraries.current(kind); }
    bool isComparing() const { return m_comparison.isRunning(); }
    QColor compareColor() const override { return m_comparison.color(); }

    void setViewKept(bool on) { m_areas.setViewKept(on); } // while on, selecting doesn't switch between mixer and page
    Mixer& mixer(Mixer::Kind kind, Mixer::Form form);
    QObject* newMenu(MenuPlace place, QObject* parent, const std::function<void()>& select = {}) override;
    void openLibrary(LibraryKind kind, int index = 0) override;

    // menu_state.cpp: which commands are available
    QAction* editAction(const QString& text) const; // in the "Edit" menu; null when no add-on has brought it
    bool canUndo() const;
    bool canRedo() const;
    // These two also make the area at this place the one that "Copy" and "Paste" are about.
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
    void screenShift(bool on = true, Area area = AreaEditor);          // shows or hides the area at once
    void screenSlide(bool on = true, Area area = AreaEditor) override; // lets the area slide in or out
    void editMode();
    void mixerMode();
    void cancel();
    void cancelLibrary();
    void edit(CEditor* page, bool keepsLibrary = false) override;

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
    void selectPartTab(bool force = false) override;
    void selectADnBUSTab(bool force = false) override;
    void selectMultiCommon(bool force = false) override;
    void selectMultiPart(int part, bool force = false, bool fromLibrary = false) override;
    void selectVoicePart(bool force = false) override;
    void selectADnBUS(int input, bool force = false) override;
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
    void muteAll() override;
    void soloChange(int part, bool on) override;
    void selectVoice(int part, int bank, int program) override;

    // copy_paste.cpp
    void doCopy();
    void doPaste();

    // comparison.cpp
    void doMultiCompare();
    void doVoiceCompare();
    void abortVoiceCompare(int part);
    void cancelCompare();

    // note_lamps.cpp
    void setNoteMonitor(bool on) override;
    void allNoteOff();

    // menu_state.cpp
    void updateMenuEnable(bool now = false) override;
    bool canDrumInitialize(QPoint globalPosition); // selects the drum key at this place, too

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

    IGenericEditorPluginInterface* const m_addOn;
    Views m_views;
    Libraries m_libraries{*this, m_views};
    Areas m_areas{*this, m_views, m_libraries};
    Comparison m_comparison{*this, m_views};
    NoteLamps m_noteLamps{m_selection, m_views};

    bool m_menuUpdateIsDue = false;
    int m_modeChangeDepth = 0;
    CSimpleNotifier* m_mode = nullptr;
    QObject m_partValues;           // notifiers that follow the part
    QTimer m_syncDialogTimer{this}; // the sync dialog waits until the device and the editor have settled
};
