/*
 * Runs a synchronisation for a host and passes its course to the host's progress handler. run()
 * resets the state and has startOnGuiThread() connect to the manager and start it; the manager's
 * signals then drive the slots. Success, error and cancel all lead to end(), which acts once per
 * run, drops the handler and wakes the host's thread waiting in run(). The mutex guards the
 * handler and the two state flags, which both threads use.
 */
#include "console/sync/total_recall.h"

#include "com/task_memory.h"
#include "console/name_map/named_values.h"
#include "console/sync/sync_steps.h"
#include "include/progress_handler.h"
#include "utilities/com_functions.h"
#include "utilities/threads.h"

namespace {

const char* errorText(Bulk::Error error)
{
    switch (error) {
    case Bulk::TimeOut:
    case Bulk::ChecksumError:
    case Bulk::SyncFailed:
    case Bulk::PortsNotAssigned:
    case Bulk::OtherVoices:
        return "Sync Error";
    case Bulk::FirmwareVersionError:
        return "Firmware Version Error";
    case Bulk::IncorrectHardware:
        return "Incorrect Hardware";
    case Bulk::Busy:
        return "Sync Error - Busy";
    default:
        return "";
    }
}

} // namespace

void CTotalRecall::run(IMPClientProgressHandler* progress)
{
    {
        const std::lock_guard lock(m_mutex);
        m_progress = progress;
        m_ended = false;
        m_runs = false;
        // The text that cancel() reports, together with the last percentage.
        m_statusText = "Canceled";
        m_nextText.clear();
        m_lastPercent = 0;
    }
    if (NS_Utilities::mainThreadRunning()) {
        startOnGuiThread();
        const std::lock_guard lock(m_mutex);
        // Without the pointer, report() and fail() no longer call a handler whose run() has
        // returned. The transfer itself goes on.
        m_progress = nullptr;
        return;
    }
    QMetaObject::invokeMethod(this, &CTotalRecall::startOnGuiThread, Qt::QueuedConnection);
    std::unique_lock lock(m_mutex);
    // The predicate also covers a recall that has ended before the wait begins, which would
    // otherwise miss its wake-up.
    m_changed.wait(lock, [this] { return m_ended; });
}

void CTotalRecall::startOnGuiThread()
{
    {
        const std::lock_guard lock(m_mutex);
        if (m_ended)
            return; // cancelled meanwhile
    }
    connect(&m_manager, &CSyncManager::syncError, this, &CTotalRecall::errorOccured, Qt::UniqueConnection);
    if (!m_memory.isTransferFree()) {
        errorOccured(Bulk::Busy);
        return;
    }
    connect(&m_manager, &CSyncManager::syncNext, this, &CTotalRecall::setNext, Qt::UniqueConnection);
    connect(&m_manager, &CSyncManager::syncProgress, this, &CTotalRecall::setProgress, Qt::UniqueConnection);
    connect(&m_manager, &CSyncManager::syncAbort, this, &CTotalRecall::endSync, Qt::UniqueConnection);
    m_manager.takeSettings(true);
    // This has to come before start(), because the manager may report an error or be cancelled
    // while it is starting.
    setRuns(true); // From now on, cancel() also ends the transfer.
    if (!m_manager.start()) {
        setRuns(false);
        fail("Failed in the start", 0); // does nothing if the manager has reported an error
    }
}

void CTotalRecall::setRuns(bool runs)
{
    const std::lock_guard lock(m_mutex);
    m_runs = runs;
}

void CTotalRecall::report(const QString& text, int percent)
{
    const std::lock_guard lock(m_mutex);
    if (!m_progress)
        return;
    m_lastPercent = percent;
    // The copy is freed right after the call, so the pointer is valid for the handler only during
    // Progress().
    unsigned short* copy = CreateOLEString(text);
    m_progress->Progress(0, percent, 100, copy);
    CoTaskMemFree(copy);
}

void CTotalRecall::fail(const QString& text, int percent)
{
    report(text, percent);
    {
        const std::lock_guard lock(m_mutex);
        // Checked anew, because the host may have cancelled inside report(), and end() has then
        // cleared the pointer.
        if (m_progress)
            m_progress->Failed(0, E_FAIL);
    }
    end();
}

void CTotalRecall::setNext(CSyncManager::SyncFeature feature, ZebEditorMidi::SyncDirection direction)
{
    const QString name = syncSteps::name(feature, m_memory.isVoiceMode());
    const QString way = direction == ZebEditorMidi::DeviceToPc ? "CORDA-UNIT KV > PC" : "PC > CORDA-UNIT KV";
    // The leading space joins the text to "Synchronizing". A step without a name leaves just that
    // word.
    m_nextText = name.isEmpty() ? QString() : ' ' + name + " : " + way;
}

void CTotalRecall::setProgress(int percent)
{
    percent = std::min(percent, 100);
    // Repeated percentages are dropped, so the host hears only of changes. 100 is not reported
    // here, as endSync() sends it with "Complete".
    if (percent == m_lastPercent)
        return;
    m_lastPercent = percent;
    if (percent < 100)
        report("Synchronizing" + m_nextText, percent);
}

void CTotalRecall::errorOccured(Bulk::Error error)
{
    // Cleared before fail(), so that end() does not also stop a manager that has reported the
    // error itself.
    setRuns(false);
    fail(errorText(error), 0);
}

// The manager has set the editor online.
void CTotalRecall::endSync(int percent)
{
    // Lower values do not end the recall; it goes on waiting for an error, a cancel or 100.
    if (percent < 100)
        return;
    setRuns(false);
    report("Complete", percent);
    end();
}

void CTotalRecall::cancel()
{
    // m_runs stays as it is, which makes end() stop a transfer that is still running.
    fail(m_statusText, m_lastPercent);
}

void CTotalRecall::end()
{
    bool stillRuns = false;
    {
        const std::lock_guard lock(m_mutex);
        if (m_ended)
            return;
        // Set under the lock together with the other fields, so of several callers only the first
        // one goes on to the clean-up.
        m_ended = true;
        m_progress = nullptr;
        stillRuns = std::exchange(m_runs, false);
    }
    m_changed.notify_all();
    // Disconnected before the manager is stopped, so its last signals do not reach this recall.
    disconnect(&m_manager, nullptr, this, nullptr);
    if (stillRuns) {
        // The call is queued because cancel() may come from the host's thread, while the manager
        // is to be stopped on its own. The lambda holds the manager and not this object, which may
        // be gone by then, as the destructor calls end() too.
        QMetaObject::invokeMethod(
            &m_manager,
            [&manager = m_manager] {
                manager.finish(false);
                manager.stop();
            },
            Qt::QueuedConnection);
    }
}

HRESULT CTotalRecall::describeFeatures(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d)
{
    // Each output is optional, and a null pointer is skipped. The name is a newly allocated string
    // that passes to the caller.
    if (name)
        *name = CreateOLEString(QStringLiteral("According to Editor Setting"));
    if (b)
        *b = 0;
    if (a)
        *a = 0xFFFFFFFF;
    if (c)
        *c = false;
    if (d)
        *d = 0;
    return S_OK;
}
