/*
 * Decides whether a transfer starts at once, waits, or first shows the sync dialog as a question.
 * startSync() and allowSync() lead to trySync() on the main thread; from other threads the start
 * is posted there and goes through deferSync(), whose timer calls startSync() again. The second
 * half keeps a bit mask of work that was done offline. replacesOfflineWork() compares this mask
 * with what the preferences would fetch from the device, and a match makes trySync() ask instead
 * of starting.
 */
#include <algorithm>
#include <chrono>

#include <QApplication>
#include <QKeyEvent>
#include <QTimer>

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/gui_wait.h"
#include "console/sync/offline_work.h"
#include "console/sync/sync_managers.h"
#include "include/client_services.h"
#include "include/editor_classes.h"
#include "include/preferences.h"
#include "utilities/edit/line_edit.h"
#include "utilities/threads.h"

// When a transfer begins that nobody clicked, and when people are asked first.

using namespace std::chrono_literals;

namespace {

constexpr int syncDialogIndex = 6;
constexpr auto retryTime = 200ms;
constexpr auto keyPause = 1s;

QWidget* findSyncDialog(IClientServices* services)
{
    QWidget* dialog = nullptr;
    return services && services->FindEditor(&syncDialogClass, syncDialogIndex, &dialog) >= S_OK ? dialog : nullptr;
}

// Keys that were meant for what people had before them start nothing in a window that has come by itself.
class KeyPause : public QObject {
public:
    // The window is the parent, so the filter goes with it if it closes within the pause.
    // Otherwise the timer deletes the filter, and Qt then removes it from the application.
    explicit KeyPause(QWidget& window) : QObject(&window)
    {
        QCoreApplication::instance()->installEventFilter(this);
        QTimer::singleShot(keyPause, this, &QObject::deleteLater);
    }

    bool eventFilter(QObject*, QEvent* event) override
    {
        // Qt sends ShortcutOverride ahead of the key press, so both must be caught to keep the key
        // from the window.
        if (event->type() != QEvent::KeyPress && event->type() != QEvent::ShortcutOverride)
            return false;
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key != Qt::Key_Return && key != Qt::Key_Enter && key != Qt::Key_Space)
            return false;
        event->accept(); // or it would go on as a shortcut
        return true;
    }
};

} // namespace

void EditorMemory::setPreventOpenSyncDialog(bool prevent)
{
    m_traffic.preventSyncDialog = prevent;
}

void EditorMemory::holdSync(QObject& object)
{
    // Empty entries are dropped on each call, so the list does not grow with objects that are
    // gone.
    std::erase_if(m_traffic.syncHolders, [](const auto& holder) { return !holder; });
    m_traffic.syncHolders.emplace_back(&object);
}

// Whoever reads, chooses or types must not find something else in its place. A cursor that only rests is no typing.
bool EditorMemory::arePeopleBusy()
{
    return isMenuBarDisabled() || std::ranges::any_of(m_traffic.syncHolders, [](const auto& holder) { return holder; })
           || QApplication::activeModalWidget() || QApplication::activePopupWidget() || NS_Utilities::isTextBeingTyped()
           || GuiWait::isWaiting();
}

// S_FALSE means that starts are prevented. From another thread, S_OK only means that the start was
// posted, and `force` is not carried along.
HRESULT EditorMemory::startSync(bool request, bool force)
{
    if (m_traffic.preventSyncDialog)
        return S_FALSE;
    if (NS_Utilities::mainThreadRunning())
        return trySync(request, force ? SyncCause::Forced : SyncCause::ByItself);
    // A little later the device has also told its mode.
    const auto defer = [](QObject* object, int request) {
        static_cast<ZebQObject*>(object)->memory().deferSync(request != 0);
    };
    QCoreApplication::postEvent(CAppServer::s_marshallDispatcher,
                                new TMarshallEvent(m_applicationObject, defer, request));
    return S_OK;
}

HRESULT EditorMemory::allowSync(SyncWish wish)
{
    // This must come first, since startSync() returns S_FALSE while the flag is set.
    m_traffic.preventSyncDialog = false;
    const bool isUnasked = preference(Preference::syncWhenFound) != 0;
    if (!NS_Utilities::mainThreadRunning())
        return startSync(isUnasked && wish != SyncWish::Question, false);
    // A question passes no request, so trySync() opens the dialog. A click may start directly if
    // the preference is on. The device found at the start goes through startSync() as a start by
    // itself, so it also waits while people are busy.
    switch (wish) {
    case SyncWish::Question:
        return trySync(false, SyncCause::Clicked);
    case SyncWish::Click:
        return trySync(isUnasked, SyncCause::Clicked);
    case SyncWish::DeviceOfStart:
        return isUnasked && value("kEditorState/kOnline") == DeviceAnswers ? startSync(true, false) : S_FALSE;
    }
    return E_INVALIDARG;
}

// A question takes no start back that needs none.
void EditorMemory::deferSync(bool request)
{
    // The condition tests whether a start was already waiting, not whether it was a request. If
    // false waits and true arrives, true is stored and the running timer serves both.
    if (std::exchange(m_traffic.deferredSync, request || m_traffic.deferredSync.value_or(false)))
        return;
    QTimer::singleShot(retryTime, m_applicationObject, [this] {
        // Emptied before startSync(), because that may defer again. With the old value still in
        // place, deferSync() would return early and no new timer would run.
        const auto request = std::exchange(m_traffic.deferredSync, std::nullopt);
        if (value("kEditorState/kOnline") == DeviceAnswers) // else it has gone, or somebody was quicker
            startSync(*request, false);
    });
}

HRESULT EditorMemory::trySync(bool request, SyncCause cause)
{
    const QWidget* dialog = findSyncDialog(MAPI_cs());
    // An open dialog stops a start that comes by itself. A click or a forced start passes if no
    // transfer is running, and then uses the dialog that is there.
    if (dialog && (cause == SyncCause::ByItself || !isTransferFree())) {
        if (request && isTransferFree())
            m_applicationObject->emitSyncDialogRestart(); // of what the cable has interrupted
        return S_FALSE;
    }
    // S_OK here means put off, not begun. The retry comes back as a start by itself, even if a
    // click caused it, so from then on it also waits for busy people.
    if (!isTransferFree() || (cause == SyncCause::ByItself && arePeopleBusy())) {
        deferSync(request);
        return S_OK;
    }
    if (!MAPI_prefs())
        return E_FAIL;
    emit m_applicationObject->syncOffered();

    // Without a request the dialog opens and nothing starts. A forced request skips the check for
    // work that could be lost.
    if (!request || (cause != SyncCause::Forced && !mayBeginUnasked())) {
        openSyncDialog(cause);
    } else if (preference(Preference::syncGlobal) || preference(Preference::syncSound)
               || preference(Preference::syncVoices)) {
        // After a click the dialog may be open already. Otherwise it is opened before the signal,
        // so that it exists when the start is announced.
        if (!dialog)
            openSyncDialog(cause);
        m_applicationObject->emitSyncDialogStart();
    } else if (m_autoSync) {
        // With none of the three preferences on, the manager runs without a dialog.
        m_autoSync->takeSettings(false);
        m_autoSync->start();
    }
    return S_OK;
}

void EditorMemory::openSyncDialog(SyncCause cause)
{
    QWidget* dialog = nullptr;
    if (!MAPI_cs() || MAPI_cs()->OpenEditor(&syncDialogClass, syncDialogIndex, &dialog, nullptr, true) < S_OK
        || !dialog)
        return;
    // repaint() draws at once instead of waiting for the event loop, so the window is visible
    // before the caller goes on.
    dialog->repaint();
    if (cause == SyncCause::ByItself)
        new KeyPause(*dialog);
}

bool EditorMemory::mayBeginUnasked()
{
    // In a new session without edits, the transfer does not begin unasked, even if no offline work
    // is at stake.
    const bool isUntouched = m_applicationObject->isNewSession() && value("kEditFlag/kAll") == 0;
    return value("kEditorState/kOnline") != Offline && !isUntouched && !preference(Preference::hasStandInDevice)
           && !replacesOfflineWork();
}

// Work that only the editor has.

void EditorMemory::noteOfflineWork(int work)
{
    // While a manager runs, changes are not counted as the user's offline work. Otherwise the bits
    // add up until forgetOfflineWork() clears them.
    const bool isOfDevice = (m_autoSync && m_autoSync->isRunning()) || (m_dataSync && m_dataSync->isRunning());
    if (!isOfDevice && !isOnline())
        m_traffic.offlineWork |= work;
}

// A device that is switched off forgets the sound that it plays.
int EditorMemory::unstoredWork()
{
    // In voice mode only part 0 is looked at; in multi mode the flag of the multi and those of all
    // 16 parts count. Either way the result is a single bit for the current sound, or 0.
    bool isEdited = !isVoiceMode() && value("kEditFlag/kMulti") != 0;
    for (int part = 0; part < (isVoiceMode() ? 1 : 16); ++part)
        isEdited |= value("kEditFlag/kVoice", part) != 0;
    return !isEdited ? 0 : isVoiceMode() ? CurrentVoice : CurrentMulti;
}

void EditorMemory::forgetOfflineWork(int work)
{
    m_traffic.offlineWork &= ~work;
}

// While people only listen to another sound, the device has that one.
int EditorMemory::offlineWork()
{
    const bool isOwnSoundHeard = !m_compare.mixingCompareOn && !m_compare.voiceCompareOn && !hasChoice();
    // During a comparison or a choice, the current sound counts as offline work even if no edit
    // was noted, so a transfer that would replace it asks first.
    return m_traffic.offlineWork | (isOwnSoundHeard ? 0 : isVoiceMode() ? CurrentVoice : CurrentMulti);
}

bool EditorMemory::replacesOfflineWork()
{
    // The preference after `what` is read as its direction, with a value other than 0 for coming
    // from the device. The two must stay neighbours in the enumeration.
    const auto comesFromDevice = [this](int what) { return preference(what) != 0 && preference(what + 1) != 0; };
    int replaced = 0;
    if (comesFromDevice(Preference::syncGlobal))
        replaced |= GlobalSettings;
    if (comesFromDevice(Preference::syncVoices))
        replaced |= UserVoices;
    if (comesFromDevice(Preference::syncSound)) {
        const int mode = value("kEditorState/kModeOnHardwareSide"); // which the editor follows
        const bool isKnown = mode == VoiceMode || mode == MultiMode;
        // The device's mode decides which sound is replaced: if it reports MultiMode while the
        // editor is in voice mode, the result is CurrentMulti. If its mode is unknown, the
        // editor's own mode is used.
        replaced |= (isKnown ? mode == VoiceMode : isVoiceMode()) ? CurrentVoice : CurrentMulti;
    }
    return (offlineWork() & replaced) != 0;
}
