#pragma once

#include <array>

#include <QLabel>

#include "mainEditor_addon/foundation/widget_filters.h"
#include "mainEditor_addon/page_base/captioned_frame.h"

class CExpress;
class CSimpleNotifier;
class IMemAPI;
class ViewHost;
class TMemProxy;
class ZebIMemAPI;
enum class LibraryKind;

// A page of the main window. It also works without a window, with only a memory interface.
//
// The navigation pane makes a page, gives it the memory interface and shows it.
class KV_API CEditor : public CaptionedFrame {
    Q_OBJECT

public:
    enum class EditLamp { All, Global, Multi, Voice };

    explicit CEditor(ViewHost* window);
    ~CEditor() override;

    virtual void setMemAPI(IMemAPI* memory);
    virtual void refresh() {}    // reads names again, which report no changes
    virtual void cover(bool on); // covers the page while a compare runs

    // Copying and pasting of what is selected on the page itself.
    virtual bool canCopy() { return false; }
    virtual bool canPaste() { return false; }
    virtual void copy() {}
    virtual void paste() {}

    // While locked, the page is not painted. Locks can be nested; showing the page ends them all.
    void lockUpdates();
    void unlockUpdates();

    void showEditLamp(EditLamp lamp, bool on);

    // Whether the page stays when another one takes its place; if not, it is built anew next time.
    bool keepWhenReplaced = true;

signals:
    void replaced(); // The window shows another page now.

public slots:
    virtual void suspendUpdate() { setUpdatesEnabled(false); }
    virtual void restartUpdate() { setUpdatesEnabled(true); }
    virtual void widgetShowHide() {} // shows and hides controls, by mode, voice type and values
    virtual void updateMode() {}     // called after attaching, and when the mode changes

protected:
    void showEvent(QShowEvent* event) override;
    void attach(IMemAPI* memory); // does what setMemAPI() does, except for binding the controls
    bool isCovered() const { return !m_cover.isHidden(); }
    bool voiceMode() const; // false: multi mode

    // What the information pane tells about a control without a parameter; forgotten with the page.
    void setInfoText(TMemProxy& control, const QString& text);
    void openLibrary(LibraryKind kind, int index); // for an arpeggio type or element

    ViewHost* const mainWindow; // may be null
    ZebIMemAPI* memAPI = nullptr;
    KeyBlock keyBlock; // takes the keys from covered controls

private:
    QLabel m_cover;
    std::array<CExpress*, 4> m_editLamps{};
    CSimpleNotifier* m_modeNotifier = nullptr;
    int m_lockCount = 0;
    QList<TMemProxy*> m_described;
};

// Holds a page's update lock.
class CEditorUpdateLock {
public:
    explicit CEditorUpdateLock(CEditor& page) : m_page(page) { m_page.lockUpdates(); }
    ~CEditorUpdateLock() { m_page.unlockUpdates(); }
    CEditorUpdateLock(const CEditorUpdateLock&) = delete;
    CEditorUpdateLock& operator=(const CEditorUpdateLock&) = delete;

private:
    CEditor& m_page;
};
