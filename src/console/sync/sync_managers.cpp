#include "console/sync/sync_managers.h"

#include <algorithm>
#include <numeric>

#include "console/assistants/bulk_assistant.h"
#include "console/documents/editor_document.h"
#include "console/foundation/gui_wait.h"
#include "console/library/editor_core.h"
#include "console/library/mode_switch.h"
#include "console/sync/sync_steps.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "utilities/threads.h"

using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

namespace {

int sumOfWeights(const std::deque<int>& features)
{
    return std::accumulate(features.begin(), features.end(), 0,
                           [](int sum, int feature) { return sum + syncSteps::weight(feature); });
}

} // namespace

CSyncManager::CSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver, TransferHolder self)
    : rule(core, document), m_core(core), m_memory(core.memory), m_document(document), m_receiver(receiver),
      m_self(self), m_parameters(core, receiver), m_before(core, document)
{
    connect(&m_parameters, &CSyncParamSender::progress, this, &CSyncManager::progressed, Qt::QueuedConnection);
    connect(this, &CSyncManager::forceSyncError, this, &CSyncManager::slotSyncError, Qt::QueuedConnection);
}

bool CSyncManager::isRunning() const
{
    return m_memory.transferHolder() == m_self;
}

bool CSyncManager::isFetching() const
{
    return m_before.hasBegun() && settings.isAnyFetched();
}

bool CSyncManager::keepsMode() const
{
    return isRunning() && !m_parameters.isAskingFor(DeviceAddress::kMode);
}

bool CSyncManager::asksFor(const ZebEditorMidi::Address& parameter) const
{
    return m_parameters.isAskingFor(parameter);
}

QString CSyncManager::keepOwn() const
{
    return m_document.keepCopy() ? m_document.faultOfCopy() : tr("the sounds can't be read");
}

bool CSyncManager::takeTransfer()
{
    if (!m_memory.tryAcquireTransfer(m_self))
        return false;
    m_failed = false;
    m_progress = 0;
    if (!m_memory.portsAssigned()) {
        errorOccured(Bulk::PortsNotAssigned);
        return false;
    }
    if (settings.isAnyFetched())
        m_document.keepCopy();
    disconnectTransfer(); // from the transfer before
    // The transfer also fails if the device goes before it has answered: it may play something else when it is back.
    connect(m_memory.editorSignals(), &EditorSignals::bulkError, this, &CSyncManager::errorOccured,
            Qt::QueuedConnection);
    return true;
}

// Steps of a transfer may be reported while the interface's lock is held, so they are dealt with afterwards.
void CSyncManager::connectSteps()
{
    EditorSignals* windows = m_memory.editorSignals();
    connect(windows, &EditorSignals::bulkProgress, this, &CSyncManager::progressed, Qt::QueuedConnection);
    connect(windows, &EditorSignals::bulkEnd, this, &CSyncManager::slotBulkEnd, Qt::QueuedConnection);
}

void CSyncManager::disconnectTransfer()
{
    disconnect(m_memory.editorSignals(), nullptr, this, nullptr);
}

// While the editor's sound goes to the device, the device reports voices that it is about to lose.
void CSyncManager::ignoreChosenVoice(bool ignore)
{
    if (m_ignoresChosenVoice == ignore)
        return;
    m_ignoresChosenVoice = ignore;
    using namespace DeviceAddress;
    for (const auto& address : {kVoiceBankSelectMsb, kVoiceBankSelectLsb, kVoiceProgramNumber})
        m_receiver.setIgnoredAddress(address, ignore);
}

void CSyncManager::queueIfEnabled(int setting, std::initializer_list<int> features)
{
    if (settings[setting].enabled)
        m_features.insert(m_features.end(), features);
}

bool CSyncManager::begin(std::deque<int> firstFeatures)
{
    m_bulkStepRan = false;
    KnownDevice& device = m_core.device;
    const bool sendsSound = settings[Sound].isSent();
    m_apartInMixing = sendsSound ? KnownDevice::mixingVoices() & ~device.heard().present() : DeviceBlocks();
    if (m_memory.preference(Preference::hasStandInDevice) != 0) {
        m_memory.MAPI_prefs()->setValue(Preference::hasStandInDevice, 0); // The user has started the transfer.
        device.noteOtherDevice(DeviceBlocks().set());
    }
    connectSteps();
    if (settings[Sound].isFetched())
        m_core.comparison.end(); // Otherwise the compare's end would bring the replaced sound back.
    if (settings[Voices].isSent())
        device.voices.noteMissing(); // until all have arrived
    if (!m_memory.isOnline())
        device.noteNothingIsSure();
    m_before.begin();
    device.noteTransferBegun();
    m_features = std::move(firstFeatures);
    queueSettings();
    if (rule.losesOwnVoices(settings))
        m_before.noteVoicesToReplace();
    m_totalWeight = sumOfWeights(m_features);
    ignoreChosenVoice(sendsSound);
    return next();
}

ZebEditorMidi::SyncDirection CSyncManager::directionOf(int feature) const
{
    const auto chosen = [this](int setting) {
        return settings[setting].direction == DeviceToPc ? DeviceToPc : PcToDevice;
    };
    switch (feature) {
    case syncSteps::DeviceMode:
        return m_core.chosenMode.isUnconfirmed() || settings[Sound].isSent() ? PcToDevice : DeviceToPc;
    case syncSteps::DeviceState:
    case syncSteps::QuickSetups:
    case syncSteps::MixingVoices:
        return DeviceToPc;
    case syncSteps::GlobalBulk:
    case syncSteps::GlobalParameters:
        return chosen(Global);
    case syncSteps::SoundBulk:
    case syncSteps::SoundParameters:
        return chosen(Sound);
    case syncSteps::AllVoices:
        return chosen(Voices);
    default:
        return chosen(FirstUserBank + feature - syncSteps::FirstUserBank);
    }
}

bool CSyncManager::next()
{
    if (m_features.empty())
        return false;
    const int mode = m_memory.value("kEditorState/kMode");
    const bool voiceMode = mode == VoiceMode;
    if (voiceMode != m_memory.isVoiceMode())
        m_document.showMode(mode); // the window would do it a little later
    while (!prepareStep(m_features.front(), voiceMode))
        m_features.pop_front(); // Another feature always follows.
    m_current = m_features.front();
    m_features.pop_front();
    noteReplaced(m_current);
    if (syncSteps::isBulk(m_current))
        return startBulk(m_current, voiceMode);

    const auto parameters = syncSteps::parameters(m_current, voiceMode);
    if (!parameters.empty())
        return m_parameters.start(parameters, directionOf(m_current));
    emit m_memory.editorSignals()->bulkProgress(0);
    emit m_memory.editorSignals()->bulkProgress(100);
    return true;
}

bool CSyncManager::queueBulk(int feature, bool voiceMode)
{
    bool queued = true;
    for (const int type : syncSteps::bulkTypes(feature, voiceMode))
        queued = m_memory.startBulk(type) >= S_OK && queued;
    return queued;
}

bool CSyncManager::startBulk(int feature, bool voiceMode)
{
    const ZebEditorMidi::SyncDirection direction = directionOf(feature);
    const bool started = queueBulk(feature, voiceMode);
    if (direction == PcToDevice) {
        const std::lock_guard lock(*m_memory.mutex());
        m_memory.assistant()->bulk().dropRequests(
            [this](const auto& request) { return m_core.transfer.isBlankInEditor(request); });
    }
    m_bulkStepRan = true;
    emit syncNext(feature, direction);
    if (!started)
        errorOccured(Bulk::SyncFailed);
    else if (direction == DeviceToPc)
        m_memory.continueBulkReceive();
    else
        m_memory.continueBulkSend();
    return started;
}

void CSyncManager::progressed(int percent)
{
    if (GuiWait::putOff(this, [this, percent] { progressed(percent); }) || !isRunning())
        return;
    const int weight = syncSteps::weight(m_current);
    int overall = 0;
    if (m_totalWeight > 0)
        overall = ((m_totalWeight - sumOfWeights(m_features)) * 100 + weight * (percent - 100)) / m_totalWeight;
    if (percent == 100 && m_features.empty())
        overall = 100;
    else if (overall >= 100 && percent != 100)
        overall = 99;
    if (overall != m_progress) {
        m_progress = overall;
        emit syncProgress(std::min(overall, 99));
    }
    if (percent < 100)
        return;
    // What has been received is in the model when the next step begins. All answers to this step have come, so only the
    // end of the transfer waits until the device is quiet.
    m_memory.flushReceiveQueue(overall >= 100);
    if (overall >= 100)
        stop();
    else
        next();
}

void CSyncManager::errorOccured(Bulk::Error error)
{
    if (!NS_Utilities::mainThreadRunning()) {
        QMetaObject::invokeMethod(
            this, [this, error] { errorOccured(error); }, Qt::QueuedConnection);
        return;
    }
    m_failed = true;
    if (GuiWait::putOff(this, [this, error] { errorOccured(error); }) || !isRunning())
        return;
    ignoreChosenVoice(false);
    m_parameters.stop();
    m_features.clear();
    m_progress = std::min(m_progress, 99);
    noteEnd(false);
    syncEnded(m_progress);
    disconnect(m_memory.editorSignals(), &EditorSignals::bulkProgress, this, nullptr);
    disconnect(m_memory.editorSignals(), &EditorSignals::bulkError, this, nullptr);
    m_memory.finishBulk();
    m_memory.releaseTransfer(m_self);
    emit syncError(error);
    m_receiver.followChosenMode();
}

void CSyncManager::slotBulkEnd(bool completed)
{
    if (!GuiWait::putOff(this, [this, completed] { slotBulkEnd(completed); }))
        finish(completed);
}

void CSyncManager::stop()
{
    m_features.clear();
    if (!m_bulkStepRan && m_progress >= 100)
        finish(true);
}

void CSyncManager::finish(bool completed)
{
    if (completed && (m_progress < 100 || m_failed))
        return; // Only one feature has ended. Others follow, or the error of this one.
    ignoreChosenVoice(false);
    m_parameters.stop();
    const int progress = std::min(m_progress, completed ? 100 : 99);
    noteEnd(progress >= 100);
    syncEnded(progress);
    disconnectTransfer();
    if (isRunning())
        m_memory.finishBulk();
    m_memory.releaseTransfer(m_self);
    m_progress = 0;
    emit syncAbort(progress);
    m_receiver.followChosenMode();
}

// Notes what a step is about to replace in the editor or in the device.
void CSyncManager::noteReplaced(int feature)
{
    const bool voiceMode = m_memory.isVoiceMode();
    const bool fromDevice = directionOf(feature) == DeviceToPc;
    if (feature == syncSteps::GlobalParameters && !fromDevice)
        m_core.device.notePlaysUnknownSound(KnownDevice::settings(voiceMode));
    else if (feature == syncSteps::SoundParameters && !fromDevice)
        m_core.device.notePlaysUnknownSound(KnownDevice::sound(voiceMode) & ~m_apartInMixing);
    else if (feature == syncSteps::SoundParameters)
        m_core.soundOfDevice.expect();
    else if (feature != syncSteps::SoundBulk)
        m_core.soundOfDevice.take(false);
}

bool CDataSyncManager::start()
{
    return takeTransfer() && begin({});
}

void CDataSyncManager::queueSettings()
{
    queueIfEnabled(Global, {syncSteps::GlobalParameters, syncSteps::GlobalBulk});
    queueIfEnabled(Sound, {syncSteps::SoundParameters, syncSteps::SoundBulk});
    for (int bank = syncSteps::FirstUserBank; bank <= syncSteps::PresetFavorites; ++bank)
        queueIfEnabled(FirstUserBank + bank - syncSteps::FirstUserBank, {bank});
}
