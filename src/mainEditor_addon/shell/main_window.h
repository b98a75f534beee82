#pragma once

#include <array>
#include <optional>

#include <QAction>
#include <QElapsedTimer>
#include <QFrame>
#include <QLabel>
#include <QPointer>
#include <QTimer>

#include "include/add_on.h"
#include "include/memory_interface.h"
#include "mainEditor_addon/mixers/mixer.h"
#include "mainEditor_addon/shell/information_pane.h"
#include "mainEditor_addon/shell/library_window.h"
#include "mainEditor_addon/shell/overlays.h"
#include "mainEditor_addon/shell/selection.h"

class CEditor;
class CSimpleNotifier;
class IClientServices;
class Keyboard;
class ModeSync;
class QMenu;
class TMemProxy;
class TreeAndInfo;
class ZebIMemAPI;
struct ValueAddress;

// The editor's main window: a mixer, the navigation pane with a page, the keyboard, and a library window that slides
// in when it is asked for. Its slots are called by name, from menus and from the framework's signals.
class KV_API MainEditorIEditorExtensions : public QFrame, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    enum Area { AreaLibrary, AreaMixer, AreaTree, AreaEditor, AreaKeyboard, AreaNone };
    enum CopyPasteArea { CopyLibrary, CopyPartStrip, CopyNavigationPane, CopyEditorPage, CopyNothing = 5 };
    enum CompareKind { MixingCompare, VoiceCompare, NeverCompared };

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

    const Selection& selection() const { return m_selection; }
    bool isEditView() const { return m_editView; } // a page is shown beside the mixer
    bool isLibraryShown() const { return m_libraryShown; }
    LibrarySuperClass* library(LibraryKind kind) const { return m_libraryKind == kind ? m_library.get() : nullptr; }
    bool isOnline() const;
    bool isComparing() const { return m_mixingCompare || m_voiceCompare; }
    QColor compareColor() const; // of the cover that the compare last begun lays over everything

    void setCopyPasteArea(CopyPasteArea area) { m_copyPasteArea = area; }
    void setModeSwitchByMenu(bool on) { m_modeSwitchByMenu = on; } // a right click selects without changing the view
    void setKeepLibrary(bool on) { m_keepLibrary = on; }           // selecting leaves the open library alone

    // information_pane.cpp: what it tells about a control that has no parameter of its own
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

    bool checkGuiHeadroom(); // libraries.cpp: whether the system can hold another page; tells the user if not

    bool eventFilter(QObject* watched, QEvent* event) override; // swallows all keys

public slots:
    // areas.cpp: what is shown where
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

    // compare.cpp
    void doMultiCompare();
    void doVoiceCompare();
    void abortVoiceCompare(int part);
    void cancelCompare();

    // notes.cpp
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
    // A value of the device or the editor; each part has its own of some.
    int value(ValueAddress address, int channel = 0) const;
    void setValue(ValueAddress address, int value, int channel = 0);
    const std::array<Mixer*, 2>& mixers(Mixer::Kind kind) const { return m_mixers[static_cast<std::size_t>(kind)]; }

    void showCompareInMenu();                // compare.cpp
    void watchNotes();                       // notes.cpp
    void hideInfoAbout(const QWidget& page); // information_pane.cpp: if it is about a control in there
    void removeOverlays();                   // overlays.cpp: ends what the framework said, as nobody sees it

    IGenericEditorPluginInterface* const m_addOn;
    IClientServices* const m_services;
    ZebIMemAPI* m_memory = nullptr;
    bool m_attached = false;

    Selection m_selection;
    bool m_mixingCompare = false;
    bool m_voiceCompare = false;
    CompareKind m_compareKind = NeverCompared;
    CopyPasteArea m_copyPasteArea = CopyNothing;
    bool m_modeSwitchByMenu = false;
    bool m_keepLibrary = false;

    ModeSync* m_modeSync = nullptr;
    std::array<std::array<Mixer*, 2>, 3> m_mixers{}; // by kind and form
    QFrame m_navigationFrame;                        // around the navigation pane and the page
    QPointer<TreeAndInfo> m_navigation;
    QPointer<CEditor> m_page;
    QPointer<Keyboard> m_keyboard;

    void connectFramework();

    // areas.cpp
    struct MixerLook {
        Mixer::Form form;
        int width;
        bool wide;
    };
    struct Slide {
        Area area = AreaNone; // none: nothing moves
        bool in = false;
        int from = 0;
        int to = 0;
        bool libraryOutNext = false;
        QElapsedTimer time;
    };
    Mixer::Kind mixerKind() const;
    Mixer* shownMixer() const;
    MixerLook settledLook() const;
    MixerLook slidingLook() const;
    Mixer& showMixer(const MixerLook& look);
    void arrange();
    void startSlide(Area area, bool in);
    void showPictures();
    void moveSlide();
    void settle();
    void showEditSwitch(int picture);

    // libraries.cpp
    void openLibrary(LibraryKind kind, int index = 0);
    void markOpening(bool on);
    void closeLibrary(); // unless it is to stay
    void dropLibrary();

    // modes.cpp, select_commands.cpp
    class UpdatePause {
    public:
        explicit UpdatePause(MainEditorIEditorExtensions& window) : m_window(window) { m_window.modeChanging(true); }
        ~UpdatePause() { m_window.modeChanging(false); }
        Q_DISABLE_COPY_MOVE(UpdatePause)

    private:
        MainEditorIEditorExtensions& m_window;
    };
    void showModeInMenu();
    void followPart(int part);
    void selectionMade();
    void switchElement(int element);

    int m_modeChangeDepth = 0;
    CSimpleNotifier* m_mode = nullptr;
    QObject m_partValues; // notifiers that follow the current part
    QTimer m_syncDialogTimer;

    bool m_editView = false;
    Slide m_slide;
    QTimer m_slideTimer;
    QLabel m_mixerPicture; // pictures move in the place of the widgets
    QLabel m_navigationPicture;
    QLabel m_libraryPicture;

    bool m_libraryShown = false;
    LibraryKind m_libraryKind = LibraryKind::Voice;
    int m_libraryPart = 0;
    int m_libraryIndex = 0; // the arpeggio type or element there
    QPointer<LibrarySuperClass> m_library;
    std::array<int, 5> m_libraryGrouping{}; // of each kind, kept while it is closed

    // edit_commands.cpp, copy_paste.cpp, compare.cpp
    void choose(const QString& editEntry, bool isAvailable);
    bool canCopyCurrent() const;
    bool canPasteCurrent() const;
    bool goToCopyPasteArea(const QPoint& globalPosition);
    void copyPartStrip();
    void pastePartStrip();
    void showCopyFrame();
    void compare(CompareKind kind);
    void showCompare(CompareKind kind, bool on);

    int m_comparedPart = 0;

    // notes.cpp
    int soundingParts() const;
    bool hears(int part, int channel) const;
    void showPartNote(int part, bool on);
    void noteOn(int channel, int note, int velocity);
    void noteOff(int channel, int note, int velocity);

    std::array<std::optional<int>, 16> m_litParts; // by which channel
    std::array<std::optional<int>, 88> m_litKeys;

    // menu_state.cpp
    QMenu* menu(const QString& title) const;
    bool canEdit() const;
    bool canMixingCompare() const;
    bool canVoiceCompare() const;

    bool m_menuUpdateIsDue = false;

    // overlays.cpp
    QWidget* container() const; // of all editor windows
    bool cover(Overlays::Kind kind, bool on);

    Overlays m_overlays{*this};
    bool m_holdsTransfer = false;
    bool m_deviceCompares = false;
    bool m_deviceAuditions = false;

    InformationPane m_information{m_selection};
};
