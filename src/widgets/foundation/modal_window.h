#pragma once

#include <functional>
#include <optional>

#include <QFrame>

#include "include/add_on.h"
#include "widgets/foundation/window_freeze.h"

class CExpress;
class IClientServices;
class ZebIMemAPI;

// A window that has to be answered before the other editor windows can be used again. It covers them, and is deleted
// when it is closed or hidden. Escape closes it.
//
// A window derives from it, builds its form in the constructor, and does the rest in attach().
class KV_API ModalWindow : public QFrame, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    enum Effect {
        HoldsNotes = 1,              // those that the device sends
        EndsCompareAndLibraries = 2, // so that it finds the sound as it is edited
        FollowsPart = 4,             // its controls belong to the part and element that are selected
    };
    Q_DECLARE_FLAGS(Effects, Effect)
    static constexpr Effects allEffects{HoldsNotes, EndsCompareAndLibraries, FollowsPart};

    explicit ModalWindow(IClientServices* services, Effects effects = allEffects);

    HRESULT SavePrivateData(QVariant&) override { return S_OK; }
    HRESULT LoadPrivateData(const QVariant&) override { return S_OK; }
    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override { return E_NOTIMPL; }
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override; // fails: not kept in the project

protected:
    virtual void attach() {} // the memory interface is there, the form's controls are not bound yet
    virtual void leave() {}  // it is hidden and about to close

    ZebIMemAPI* memory() const { return m_memory; } // null until attached

    // Return and Enter do the same as the key in this frame, which pulses.
    void setStart(CExpress& frame, const std::function<void()>& start);

    // For a window whose controls mean another sound in the other mode. The address is that of the editor's mode or of
    // the device's.
    void closeWithMode(const QString& namedAddress);
    virtual void modeChanged() { close(); }

    // For a window whose Return replaces something, and that people may open without knowing it, in the middle of a
    // name. Whoever goes on typing closes it.
    void closeWhenTypedInto() { m_closesWhenTypedInto = true; }

    // Whether people type a text that no control has taken. Delete and Backspace count, too.
    bool isTyped(const QKeyEvent& press) const;

    // Closes the window after something was done. A failure is told instead, and people can try again.
    void closeIfDone(HRESULT result, const QString& complaint);

    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;

private:
    struct KeyMoment {
        int key = 0;
        quint64 time = 0;

        bool operator==(const KeyMoment&) const = default;
    };

    void addShortcut(const QKeySequence& keys, const std::function<void()>& command);
    QWidget* container() const;
    void holdOthers();
    void releaseOthers();

    IClientServices* const m_services;
    const Effects m_effects;
    ZebIMemAPI* m_memory = nullptr;
    bool m_isShown = false;
    bool m_closesWhenTypedInto = false;
    KeyMoment m_lastRelease;
    std::optional<WindowFreeze> m_others;
};

Q_DECLARE_OPERATORS_FOR_FLAGS(ModalWindow::Effects)
