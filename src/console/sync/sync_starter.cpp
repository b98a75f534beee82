#include "console/sync/sync_starter.h"

#include <algorithm>
#include <chrono>

#include <QApplication>
#include <QTimer>

#include "console/documents/editor_document.h"
#include "console/foundation/gui_wait.h"
#include "console/library/editor_core.h"
#include "console/sync/input_pause.h"
#include "console/sync/sync_managers.h"
#include "include/client_services.h"
#include "include/editor_classes.h"
#include "include/preferences.h"
#include "utilities/edit/line_edit.h"
#include "utilities/threads.h"

// Decides when a transfer begins without a click, and when the user is asked first.

using namespace std::chrono_literals;

namespace {

constexpr auto retryTime = 200ms;

QWidget* findSyncDialog(IClientServices* services)
{
    QWidget* dialog = nullptr;
    return services && services->FindEditor(&syncDialogClass, syncDialogIndex, &dialog) >= S_OK ? dialog : nullptr;
}

} // namespace

SyncStarter::SyncStarter(EditorCore& core, EditorDocument& document)
    : m_memory(core.memory), m_document(document), m_rule(core, document)
{
}

void SyncStarter::hold(QObject& object)
{
    std::erase_if(m_holders, [](const auto& holder) { return !holder; });
    m_holders.emplace_back(&object);
}

// While the user reads, chooses or types, no window may open and no sound may change. A cursor that only rests in a
// text box is no typing.
bool SyncStarter::arePeopleBusy()
{
    return m_memory.isMenuBarDisabled() || std::ranges::any_of(m_holders, [](const auto& holder) { return holder; })
           || QApplication::activeModalWidget() || QApplication::activePopupWidget() || NS_Utilities::isTextBeingTyped()
           || GuiWait::isWaiting() || m_document.DSL_isLoading();
}

HRESULT SyncStarter::start(bool request, bool force)
{
    if (m_isPrevented)
        return S_FALSE;
    if (NS_Utilities::mainThreadRunning())
        return tryStart(request, force ? Cause::Forced : Cause::ByItself);
    // The start waits a moment, until the device has also told its mode.
    QMetaObject::invokeMethod(
        m_memory.editorSignals(), [this, request] { defer(request); }, Qt::QueuedConnection);
    return S_OK;
}

HRESULT SyncStarter::allow(ZebIMemAPI::SyncWish wish)
{
    m_isPrevented = false;
    const bool isUnasked = m_memory.preference(Preference::syncWhenFound) != 0;
    if (!NS_Utilities::mainThreadRunning())
        return start(isUnasked && wish != ZebIMemAPI::SyncWish::Question, false);
    switch (wish) {
    case ZebIMemAPI::SyncWish::Question:
        return tryStart(false, Cause::Clicked);
    case ZebIMemAPI::SyncWish::Click:
        return tryStart(isUnasked, Cause::Clicked);
    case ZebIMemAPI::SyncWish::DeviceOfStart:
        return isUnasked && m_memory.value("kEditorState/kOnline") == DeviceAnswers ? start(true, false) : S_FALSE;
    }
    return E_INVALIDARG;
}

// Puts a start off for a moment. If several wait, they become one, which needs no question if one of them needs none.
void SyncStarter::defer(bool request)
{
    if (std::exchange(m_deferred, request || m_deferred.value_or(false)))
        return;
    QTimer::singleShot(retryTime, m_memory.editorSignals(), [this] {
        const auto request = std::exchange(m_deferred, std::nullopt);
        // In any other state, the device has gone, or another start was quicker.
        if (m_memory.value("kEditorState/kOnline") == DeviceAnswers)
            start(*request, false);
    });
}

HRESULT SyncStarter::tryStart(bool request, Cause cause)
{
    const QWidget* dialog = findSyncDialog(m_memory.MAPI_cs());
    if (dialog && (cause == Cause::ByItself || !m_memory.isTransferFree())) {
        if (!request)
            defer(false); // until the dialog is closed; it may just say that all is done
        else if (m_memory.isTransferFree() && m_rule.mayBeginUnasked())
            m_memory.editorSignals()->emitSyncDialogRestart(); // repeats the transfer that the cable has interrupted
        return S_FALSE;
    }
    if (!m_memory.isTransferFree() || (cause == Cause::ByItself && arePeopleBusy())) {
        defer(request);
        return S_OK;
    }
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    emit m_memory.editorSignals()->syncOffered();

    if (!request || (cause != Cause::Forced && !m_rule.mayBeginUnasked())) {
        openDialog(cause);
    } else if (SyncRows::ofPreferences(m_memory).isAnyOn()) {
        if (!dialog)
            openDialog(cause);
        m_memory.editorSignals()->emitSyncDialogStart();
    } else if (m_memory.autoSyncManager()) {
        m_memory.autoSyncManager()->takeSettings(false);
        m_memory.autoSyncManager()->start();
    }
    return S_OK;
}

void SyncStarter::openDialog(Cause cause)
{
    QWidget* dialog = nullptr;
    if (!m_memory.MAPI_cs()
        || m_memory.MAPI_cs()->OpenEditor(&syncDialogClass, syncDialogIndex, &dialog, nullptr, true) < S_OK || !dialog)
        return;
    dialog->repaint();
    if (cause == Cause::ByItself)
        new InputPause(*dialog);
}
