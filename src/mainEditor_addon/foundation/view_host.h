#pragma once

#include <functional>

#include <QFrame>

#include "mainEditor_addon/foundation/information_pane.h"
#include "mainEditor_addon/foundation/overlays.h"
#include "mainEditor_addon/foundation/selection.h"
#include "memapi/mem_proxy.h"

class CEditor;
class IClientServices;
struct ValueAddress;

enum class LibraryKind { Voice, Arpeggio, Wave, Phrase, Multi };

// The main window as its views know it. The window itself derives from this class, and it alone knows all views.
class KV_API ViewHost : public QFrame {
    Q_OBJECT

public:
    enum Area { AreaLibrary, AreaMixer, AreaTree, AreaEditor, AreaKeyboard, AreaNone };
    enum CopyPasteArea { CopyLibrary, CopyPartStrip, CopyNavigationPane, CopyEditorPage, CopyNothing = 5 };
    enum class MenuPlace { Page, CopyablePage, Navigation, NavigationButton, Window, Strip, StripButton, DrumKeys };

    ZebIMemAPI* memAPI() const { return m_memory; } // null until attached
    bool isAttached() const { return m_attached; }  // all views have the memory interface; pages can be built
    bool isOnline() const;
    bool isTransferring() const; // any transfer between editor and device is running
    bool takeDevice();           // Allows no other transfer until leaveDevice(). False: one is running.
    void leaveDevice();          // If the windows wait for the device by then, it is theirs until they are uncovered.
    const Selection& selection() const { return m_selection; }

    void setCopyPasteArea(CopyPasteArea area) { m_copyPasteArea = area; }
    bool checkGuiHeadroom(); // whether the system can hold another page; tells the user if not

    // What the information pane tells about a control that has no parameter of its own.
    InformationPane& information() { return m_information; }
    void setInfoText(TMemProxy* control, const QString& text) { m_information.setControlText(control, text); }
    void removeInfoText(TMemProxy* control) { m_information.removeControlText(control); }

    virtual QColor compareColor() const = 0;
    // Makes the menu of a place: an event filter for the widgets there. "select" selects what the place stands for,
    // before the menu opens.
    virtual QObject* newMenu(MenuPlace place, QObject* parent, const std::function<void()>& select = {}) = 0;
    virtual void openLibrary(LibraryKind kind, int index = 0) = 0; // the index is that of an arpeggio type or element
    virtual void screenSlide(bool on = true, Area area = AreaEditor) = 0;
    virtual void edit(CEditor* page, bool keepsLibrary = false) = 0; // shows the page
    virtual void updateMenuEnable(bool now = false) = 0;
    virtual void setNoteMonitor(bool on) = 0; // whether received notes light keys and lamps

    // Clicks in the mixers.
    virtual void selectPartTab(bool force) = 0;
    virtual void selectADnBUSTab(bool force) = 0;
    virtual void selectMultiCommon(bool force) = 0;
    virtual void selectMultiPart(int part, bool force, bool fromLibrary) = 0;
    virtual void selectVoicePart(bool force) = 0;
    virtual void selectADnBUS(int input, bool force) = 0;
    virtual void selectVoice(int part, int bank, int program) = 0;
    virtual void muteAll() = 0;
    virtual void soloChange(int part, bool on) = 0;

public slots:
    void performUndoRedo(bool undo, QList<IMemAPI::TSingleBaseAddress> addresses)
    {
        m_information.showUndoneStep(undo, addresses);
    }
    void showInfoMessage(const QString& message) { m_information.showMessage(message); }
    void showInfoParam(TMemProxy* proxy) { m_information.showControl(proxy); }
    void hideInfo() { m_information.clear(); }
    void setInfoHideMessage(const QString& message) { m_information.setIdleText(message); }
    void updateInfo(bool rebuild = false) { rebuild ? m_information.followControl() : m_information.update(); }

    // overlays.cpp: cover all editor windows while the framework is busy
    void selfCompare(bool on);
    void selfAudition(bool on);
    void selfLock(bool on);
    void selfJob(bool on);
    void waitBulk(bool on = false);

protected:
    ViewHost(IClientServices* services, QWidget* parent) : QFrame(parent), m_services(services) {}

    int value(ValueAddress address, int channel = 0) const;
    void setValue(ValueAddress address, int value, int channel = 0);
    QWidget* container() const; // of all editor windows
    void removeOverlays();      // removes the covers over the windows

    IClientServices* const m_services;
    ZebIMemAPI* m_memory = nullptr;
    bool m_attached = false;
    Selection m_selection;
    InformationPane m_information{m_selection};
    CopyPasteArea m_copyPasteArea = CopyNothing;

private:
    bool cover(Overlays::Kind kind, bool on);

    Overlays m_overlays;
    bool m_deviceCompares = false;
    bool m_deviceAuditions = false;
};
