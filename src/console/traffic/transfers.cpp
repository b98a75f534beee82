#include "console/device/known_device.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/sync/identity_request.h"
#include "console/sync/sync_managers.h"
#include "console/sync/sync_starter.h"
#include "console/sync/sync_steps.h"
#include "console/sync/total_recall.h"
#include "console/traffic/midi_receive.h"
#include "console/traffic/receive_threads.h"
#include "console/traffic/synchronous_bulk_sender.h"
#include "include/preferences.h"
#include "utilities/com_functions.h"

namespace {

// Answers whether more is to come.
bool reportBulkProgress(EditorMemory& memory)
{
    ZebQObject& application = *memory.applicationObject();
    std::unique_lock lock(*memory.mutex());
    const int percent = memory.assistant()->bulkProgressPercent();
    if (percent >= 100)
        application.stopBulkTimer();
    lock.unlock();
    application.emitBulkProgress(percent);
    return percent < 100;
}

} // namespace

// Whoever has the lock and finds the device free can rely on it.
bool EditorMemory::tryAcquireTransfer(TransferHolder holder)
{
    const std::lock_guard lock(*mutex());
    TransferHolder nobody = TransferHolder::Nobody;
    return m_traffic.transferHolder.compare_exchange_strong(nobody, holder);
}

void EditorMemory::releaseTransfer(TransferHolder holder)
{
    if (m_traffic.transferHolder.compare_exchange_strong(holder, TransferHolder::Nobody) && m_receiver)
        m_receiver->fetchPending();
}

// Bulk transfers go on step by step: each reply of the device lets the next step begin. Whoever hears of the end on the
// GUI thread may wait for the receive thread, so this is told without the lock.

HRESULT EditorMemory::startBulkRequest(int bankIndex, int number)
{
    const std::lock_guard lock(*mutex());
    if (!MAPI_prefs())
        return E_FAIL;
    assistant()->setBulkDeviceNumber(deviceNumber());
    return assistant()->queueContentBulkRequest(bankIndex, number) ? S_OK : E_FAIL;
}

HRESULT EditorMemory::startBulk(int type)
{
    const std::lock_guard lock(*mutex());
    if (!MAPI_prefs())
        return E_FAIL;
    assistant()->setBulkDeviceNumber(deviceNumber());
    if (type == Bulk::CurrentEditBuffer && isVoiceMode())
        type = Bulk::CurrentVoice;
    return assistant()->queueBulkRequests(type) ? S_OK : E_FAIL;
}

int EditorMemory::continueBulkSend()
{
    if (!m_receiver)
        return E_FAIL;
    if (!reportBulkProgress(*this))
        return 1;
    {
        const std::lock_guard lock(*mutex());
        m_receiver->setExpectedReplyNum(1); // before the device can answer
        if (assistant()->sendNextBulk()) {
            m_applicationObject->startBulkTimer();
            return 0;
        }
    }
    m_applicationObject->emitBulkError(Bulk::SyncFailed);
    return 1;
}

int EditorMemory::continueBulkReceive()
{
    if (!m_receiver)
        return E_FAIL;
    if (!reportBulkProgress(*this))
        return 1;
    bool ended = false;
    {
        const std::lock_guard lock(*mutex());
        const std::optional<int> requests = assistant()->requestNextBulk();
        if (requests && *requests > 0) {
            m_receiver->setExpectedReplyNum(*requests); // replies wait for the lock
            m_applicationObject->startBulkTimer();
            return 0;
        }
        m_applicationObject->stopBulkTimer();
        ended = requests && assistant()->bulkProgressPercent() >= 100; // only the end marker was left
    }
    if (ended)
        m_applicationObject->emitBulkProgress(100);
    else
        m_applicationObject->emitBulkError(Bulk::SyncFailed);
    return 1;
}

HRESULT EditorMemory::finishBulk()
{
    const std::lock_guard lock(*mutex());
    if (!m_receiver)
        return E_FAIL;
    m_applicationObject->stopBulkTimer();
    // The device answers every end. Told twice, it would answer in the middle of the next transfer.
    const bool hasEnded = assistant()->hasSentBulkEnd() && !m_receiver->isReplyAwaited(false);
    m_receiver->setExpectedReplyNum(-1);
    if (!assistant()->isBulkReceiving() && !hasEnded)
        assistant()->sendEmptyBulkDump();
    assistant()->clearBulkRequests();
    return S_OK;
}

void EditorMemory::flushReceiveQueue()
{
    if (m_receiveThread)
        m_receiveThread->flush(m_traffic.quietTime);
}

void EditorMemory::queueContentForDevice(int bankIndex, int number)
{
    m_bulkSender->enqueue(bankIndex, number);
}

void EditorMemory::sendQueuedContent()
{
    m_bulkSender->sendQueued();
}

HRESULT EditorMemory::startSync(bool request, bool force)
{
    return m_syncStarter->start(request, force);
}

HRESULT EditorMemory::allowSync(SyncWish wish)
{
    return m_syncStarter->allow(wish);
}

void EditorMemory::holdSync(QObject& object)
{
    m_syncStarter->hold(object);
}

void EditorMemory::setPreventOpenSyncDialog(bool prevent)
{
    m_syncStarter->prevent(prevent);
}

QString EditorMemory::onlyInEditor(int what, bool sendsSound)
{
    if (!m_knownDevice->lacks(what, sendsSound))
        return {};
    const int feature = what == Preference::syncVoices  ? syncSteps::AllVoices
                        : what == Preference::syncSound ? syncSteps::SoundBulk
                                                        : syncSteps::GlobalBulk;
    return syncSteps::name(feature, m_knownDevice->isVoiceModeCompared(sendsSound));
}

CAutoSyncManager* EditorMemory::autoSyncManager()
{
    return m_autoSync.get();
}

CDataSyncManager* EditorMemory::dataSyncManager()
{
    return m_dataSync.get();
}

CIdentityRequest* EditorMemory::identityRequest()
{
    return m_identityRequest.get();
}

HRESULT EditorMemory::MAPI_totalRecall(void*, bool, unsigned int, IMPClientProgressHandler* progress, LONG*)
{
    if (!m_totalRecall)
        return E_FAIL;
    m_totalRecall->run(progress);
    return S_OK;
}

HRESULT EditorMemory::MAPI_recallFeatureSet(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d)
{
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

void EditorMemory::MAPI_cancelRecall()
{
    if (m_totalRecall)
        m_totalRecall->cancel();
}
