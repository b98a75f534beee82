#include "console/frame/application_object.h"

#include <QMessageBox>

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"
#include "console/device/known_device.h"
#include "console/editing/undo_pause.h"
#include "console/foundation/timers.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/editor_state.h"
#include "console/sync/identity_request.h"
#include "console/traffic/midi_receive.h"
#include "console/traffic/synchronous_bulk_sender.h"
#include "include/client_services.h"
#include "include/device_address_names.h"
#include "memapi/notifiers.h"
#include "utilities/threads.h"

namespace {

constexpr int heartBeatInterval = 3000;
constexpr int longestAnswerTime = 10000;

ZebQObject* applicationObject(QObject* object)
{
    return static_cast<ZebQObject*>(object);
}

} // namespace

ZebQObject::ZebQObject(EditorMemory& memory)
    : EditorSignals(memory), m_memory(memory), m_heartBeatTimer(new CTimerThread(heartBeatInterval))
{
    DSL_registerExtension(".K1D", "CORDA-UNIT KV Editor Files");
    DSL_registerExtension(".K0D", "CORDA KV Editor Files");
    DSL_registerExtension(".N4D", "CORDA LQ6/7/8 & TR6/TR8 Multi Part Editor Files", ".N2D");
    DSL_registerExtension(".N3D", "CORDA-UNIT LQ Multi Part Editor Files");

    // The heart beat is told to the GUI thread, which may not be the one that makes this object.
    if (QCoreApplication::instance())
        moveToThread(QCoreApplication::instance()->thread());
    connect(m_heartBeatTimer.get(), &CTimerThread::timeOut, this, &ZebQObject::heartBeatTimeOut, Qt::QueuedConnection);
    m_heartBeatTimer->start();
    m_heartBeatTimer->startTimer();
    setAnswerTime(longestAnswerTime);
}

ZebQObject::~ZebQObject()
{
    delete m_damageMessage;
}

void ZebQObject::initialize()
{
    // Two quick changes may end where they began, but the device has heard of them, and so has the title.
    for (CSimpleNotifier* watcher :
         {CSimpleNotifier::Create(m_memory, this, "00kEditorState/kMode", 0, SLOT(changingMode(int))),
          CSimpleNotifier::Create(m_memory, this, "00kEditFlag/kAll", 0, SLOT(editFlagChanged(int)))})
        watcher->setAlwaysUpdate(true);
    m_memory.assignEditContext(this, -1, -1, -1);

    m_undoTimer = std::make_unique<QTimer>();
    connect(m_undoTimer.get(), &QTimer::timeout, this, &ZebQObject::newUndoAction);
    m_memory.widgetEdits().turned = [this] { startUndoTimer(); };
    m_presenceRequests = std::make_unique<ActiveSenseRequest>(m_memory);
    startHeartBeatTimer();
    m_memory.ports().async().createOutputThread();
}

void ZebQObject::startUndoTimer()
{
    if (m_undoTimer)
        m_undoTimer->start(undoPause());
}

void ZebQObject::newUndoAction()
{
    m_memory.widgetEdits().beginNewStep();
}

void ZebQObject::setAnswerTime(int milliseconds)
{
    m_bulkTimer = std::make_unique<CTimerThread>(milliseconds);
    connect(m_bulkTimer.get(), &CTimerThread::timeOut, this, &ZebQObject::bulkTimeOut, Qt::DirectConnection);
    m_bulkTimer->start();
}

void ZebQObject::startBulkTimer()
{
    m_bulkTimer->startTimer();
}

void ZebQObject::stopBulkTimer()
{
    m_bulkTimer->stopTimer();
}

void ZebQObject::endBulkTimer()
{
    m_bulkTimer->end();
}

void ZebQObject::startHeartBeatTimer()
{
    m_heartBeatArmed = false;
    m_heartBeatTimer->startTimer();
}

void ZebQObject::stopHeartBeatTimer()
{
    m_heartBeatTimer->stopTimer();
}

// The device is gone when two periods pass without a message from it.
void ZebQObject::heartBeatTimeOut()
{
    if (!m_heartBeatArmed) {
        m_heartBeatTimer->startTimer();
        m_heartBeatArmed = true;
    } else {
        goOffline();
    }
}

// A device that is back at once would answer it, and not count as found anew.
void ZebQObject::endPresenceCheck()
{
    if (CIdentityRequest* identity = m_memory.identityRequest())
        identity->stop();
}

void ZebQObject::goOffline()
{
    if (m_memory.value("kEditorState/kOnline") == Offline)
        return;
    endPresenceCheck();
    m_memory.setValue("kEditorState/kOnline", Offline);
    emit selfJob(false);
}

// Nobody answers any more, so what waits for an answer ends, too.
void ZebQObject::devicePortsLost()
{
    endPresenceCheck(); // also of a device that nobody had heard of
    if (isBulkTransmitting())
        emitBulkError(Bulk::PortsNotAssigned);
    goOffline();
}

void ZebQObject::bulkTimeOut()
{
    if (!m_memory.receiver()->goOnWithoutReply())
        emitBulkError(Bulk::TimeOut);
}

void ZebQObject::changingMode(int mode)
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        const bool isAsInFile = !m_uneditedSounds.isEmpty() && !DSL_documentDirty();
        m_memory.setEditorMode(mode);
        if (isAsInFile) // it is no edit to look at the other mode
            m_uneditedSounds = soundsForFile();
    }
    if (m_syncsAfterModeChange.exchange(false))
        m_memory.allowSync(EditorMemory::SyncWish::Question);
}

// What the device says from now on may belong to the other mode, so nothing of it is taken until both are in step.
void ZebQObject::beginModeChange()
{
    if (!m_memory.isOnline())
        return;
    m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_syncsAfterModeChange = true;
}

void ZebQObject::editFlagChanged(int value)
{
    DSL_setDocumentDirty(value != 0);
}

void ZebQObject::callOffPreventOpenSyncDialog()
{
    m_memory.setPreventOpenSyncDialog(false);
}

bool ZebQObject::isBulkTransmitting() const
{
    return !m_memory.isTransferFree();
}

bool ZebQObject::isUntouched() const
{
    return isNewSession() && m_memory.value("kEditFlag/kAll") == 0;
}

bool ZebQObject::eventFilter(QObject* object, QEvent* event)
{
    return m_memory.widgetEdits().event(object, event);
}

void ZebQObject::clearAllEditFlags(const QByteArray& uneditedSounds)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_uneditedSounds = uneditedSounds;
    m_memory.setValue("kEditFlag/kAll", 0);
    m_memory.setValue("kEditFlag/kGlobal", 0);
    m_memory.setValue("kEditFlag/kMulti", 0);
    for (int part = 0; part < partSum; ++part)
        m_memory.setValue("kEditFlag/kVoice", 0, part);
    m_memory.modes().hidden().voiceEditFlags = {};
}

void ZebQObject::initialAllCompareData()
{
    m_memory.comparison().resetReferences();
}

void ZebQObject::clearInsEffArpSw()
{
    for (int part = 0; part < partSum; ++part) {
        m_memory.setValue("kMultiPartParam8/kInsertionSwitch", 0, part);
        m_memory.setValue("kArpeggioPartParam8/kSwitch", 0, part);
    }
}

// Bulk transfers go on in several threads; their signals all reach the GUI thread.

void ZebQObject::emitBulkTypeChange(Bulk::BulkType type)
{
    if (NS_Utilities::mainThreadRunning())
        emit bulkTypeChange(type);
    else
        postToGuiThread(
            [](QObject* object, int type) { emit applicationObject(object)->bulkTypeChange(Bulk::BulkType(type)); },
            type);
}

void ZebQObject::emitBulkProgress(int percent)
{
    if (m_lastBulkProgress.exchange(percent) == percent)
        return;
    emit bulkProgress(percent);
    if (percent >= 100)
        emitBulkEnd(true);
}

void ZebQObject::emitBulkError(Bulk::Error error)
{
    if (!NS_Utilities::mainThreadRunning()) {
        m_pendingBulkError = error;
        // Whoever waits for the transfer on the GUI thread must hear of its end without that thread's help.
        if (m_memory.bulkSender())
            m_memory.bulkSender()->bulkEnded(false);
        postToGuiThread(
            [](QObject* object, int error) {
                if (applicationObject(object)->isBulkError())
                    applicationObject(object)->emitBulkError(Bulk::Error(error));
            },
            error);
        return;
    }
    m_pendingBulkError = Bulk::NoError;
    m_memory.knownDevice().noteUnheard(); // it may have got a part of a sound
    m_memory.finishBulk();
    emit bulkError(error);
    emitBulkEnd(false);
}

void ZebQObject::emitBulkEnd(bool completed)
{
    const bool hasFailed = isBulkError(); // the message about that is on its way, and tells of the end
    if (m_memory.bulkSender())
        m_memory.bulkSender()->bulkEnded(completed && !hasFailed);
    if (NS_Utilities::mainThreadRunning())
        tellBulkEnd(completed);
    else if (!hasFailed) // when the sender, which knows already, may be sending something else
        postToGuiThread([](QObject* object, int completed) { applicationObject(object)->tellBulkEnd(completed != 0); },
                        completed);
}

void ZebQObject::tellBulkEnd(bool completed)
{
    if (isBulkError())
        emitBulkError(Bulk::Error(m_pendingBulkError.load()));
    else
        emit bulkEnd(completed);
}

void ZebQObject::postToGuiThread(TMarshallEvent::CallbackWithNumber callback, int number)
{
    QCoreApplication::postEvent(CAppServer::s_marshallDispatcher, new TMarshallEvent(this, callback, number));
}

// Whoever plays goes on playing, and a bad cable is told of once.
void ZebQObject::tellOfDamagedSound(const ZebEditorMidi::Address& sound)
{
    const bool isOfPart = sound == DeviceAddress::kPartVoiceHeader.plusLow(sound.low);
    const QString name = isOfPart ? tr("The voice of part %1").arg(sound.low + 1) : tr("A sound");
    const QString text = tr("%1 arrived damaged from the device, and so it did when it was asked for again. What you "
                            "see may differ from what you hear.\n\nPlease check the cable and choose the sound again.");
    const auto tell = [this, message = text.arg(name)] {
        if (m_damageMessage)
            return;
        QWidget* parent = nullptr;
        if (m_memory.MAPI_cs())
            m_memory.MAPI_cs()->GetMainWidget(&parent);
        m_damageMessage = new QMessageBox(QMessageBox::Warning, DSL_moduleName(), message, QMessageBox::Ok, parent);
        m_damageMessage->setAttribute(Qt::WA_DeleteOnClose);
        m_damageMessage->setModal(false);
        m_damageMessage->show();
    };
    QMetaObject::invokeMethod(this, tell, Qt::QueuedConnection);
}
