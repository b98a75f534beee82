#pragma once

#include <functional>
#include <optional>

#include <QFrame>

#include "include/add_on.h"
#include "widgets/foundation/key_repeats.h"
#include "widgets/foundation/window_freeze.h"

class CExpress;
class IClientServices;
class ZebIMemAPI;

// A window that has to be answered before the other editor windows can be used again. It covers them, and is deleted
// when it is closed or hidden. Escape closes it.
//
// A derived window builds its form in the constructor, and does the rest in attach().
class KV_API ModalWindow : public QFrame, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    enum Effect {
        HoldsNotes = 1,              // the main window shows no played notes meanwhile
        EndsCompareAndLibraries = 2, // the user's own sound is heard while the window is open
        FollowsPart = 4,             // binds the controls to the selected part and element
    };
    Q_DECLARE_FLAGS(Effects, Effect)
    static constexpr Effects allEffects{HoldsNotes, EndsCompareAndLibraries, FollowsPart};

    explicit ModalWindow(IClientServices* services, Effects effects = allEffects);

    HRESULT SavePrivateData(QVariant&) override { return S_OK; }
    HRESULT LoadPrivateData(const QVariant&) override { return S_OK; }
    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override { return E_NOTIMPL; }
    // Fails, since the project doesn't keep this window.
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;

protected:
    virtual void attach() {} // Is called when the memory interface is there, but the form's controls are not bound yet.
    virtual void leave() {}  // Is called when the window is hidden and about to close.

    ZebIMemAPI* memory() const { return m_memory; } // null until attached

    // Makes Return and Enter do the same as the button in this frame. The frame pulses.
    void setStart(CExpress& frame, const std::function<void()>& start);

    // Closes the window when the mode changes, since its controls would then edit another sound. The address is that of
    // the editor's mode or of the device's.
    void closeWithMode(const QString& namedAddress);
    virtual void modeChanged() { close(); }

    // Closes the window when the user types text, so that a Return at the end of a name doesn't press its start key.
    // Call it if the window can open while the user is typing, and Return replaces something.
    void closeWhenTypedInto() { m_closesWhenTypedInto = true; }

    // Whether this key press is typed text. Delete and Backspace count, too.
    bool isTyped(const QKeyEvent& press) const;

    // Closes the window after a success. After a failure it shows the complaint and stays open, so the user can try
    // again.
    void closeIfDone(HRESULT result, const QString& complaint);

    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;

private:
    void addShortcut(const QKeySequence& keys, const std::function<void()>& command);
    QWidget* container() const;
    void holdOthers();
    void releaseOthers();

    IClientServices* const m_services;
    const Effects m_effects;
    ZebIMemAPI* m_memory = nullptr;
    bool m_isShown = false;
    bool m_closesWhenTypedInto = false;
    KeyRepeats m_repeats;
    std::optional<WindowFreeze> m_others;
};

Q_DECLARE_OPERATORS_FOR_FLAGS(ModalWindow::Effects)
