#include "console/device/bulk_transfer.h"

#include <algorithm>
#include <ranges>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/voice_banks.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/foundation/timers.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"
#include "utilities/threads.h"

using namespace DeviceAddress;

namespace {

constexpr int longestAnswerTime = 10000;

} // namespace

BulkTransfer::BulkTransfer(NamedValues& memory, VoiceBanks& banks, KnownDevice& device)
    : m_memory(memory), m_banks(banks), m_device(device), m_storedVoices(memory, device)
{
    setAnswerTime(longestAnswerTime);
}

BulkTransfer::~BulkTransfer() = default;

HRESULT BulkTransfer::startBulkRequest(int bankIndex, int number)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    m_memory.assistant()->setBulkDeviceNumber(m_memory.deviceNumber());
    return m_memory.assistant()->queueContentBulkRequest(bankIndex, number) ? S_OK : E_FAIL;
}

HRESULT BulkTransfer::startBulk(int type)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    m_memory.assistant()->setBulkDeviceNumber(m_memory.deviceNumber());
    if (type == Bulk::CurrentEditBuffer && m_memory.isVoiceMode())
        type = Bulk::CurrentVoice;
    return m_memory.assistant()->queueBulkRequests(type) ? S_OK : E_FAIL;
}

// Returns whether more is to come.
bool BulkTransfer::reportOwnProgress()
{
    std::unique_lock lock(*m_memory.mutex());
    const int percent = m_memory.assistant()->bulkProgressPercent();
    if (percent >= 100)
        stopTimer();
    lock.unlock();
    reportProgress(percent);
    return percent < 100;
}

// The next two functions release the lock before they report the end: on the GUI thread, a receiver of the signals may
// wait for the receive thread, which needs the lock.

int BulkTransfer::continueBulkSend()
{
    if (!reportOwnProgress())
        return 1;
    {
        const std::lock_guard lock(*m_memory.mutex());
        expectReplies(1); // before the device can answer
        if (sendNext()) {
            startTimer();
            return 0;
        }
    }
    fail(Bulk::SyncFailed);
    return 1;
}

int BulkTransfer::continueBulkReceive()
{
    if (!reportOwnProgress())
        return 1;
    bool hasEnded = false;
    {
        const std::lock_guard lock(*m_memory.mutex());
        m_storedVoices.forgetRequest();
        const std::optional<int> requests = m_memory.assistant()->requestNextBulk();
        if (requests && *requests > 0) {
            expectReplies(*requests); // replies wait for the lock
            startTimer();
            return 0;
        }
        stopTimer();
        hasEnded = requests && m_memory.assistant()->bulkProgressPercent() >= 100; // only the end marker was left
    }
    if (hasEnded)
        reportProgress(100);
    else
        fail(Bulk::SyncFailed);
    return 1;
}

HRESULT BulkTransfer::finishBulk()
{
    const std::lock_guard lock(*m_memory.mutex());
    stopTimer();
    // The device answers every end marker. The answer to a second one would come in the middle of the next transfer.
    ZebAssistant& assistant = *m_memory.assistant();
    const bool hasEnded = assistant.bulk().hasSentEnd() && !isReplyAwaited(false);
    expectReplies(-1);
    if (!assistant.isBulkReceiving() && !hasEnded)
        assistant.sendEmptyBulkDump();
    assistant.clearBulkRequests();
    return S_OK;
}

// Whole banks are sent without blank voices and empty lists of favourites, since the device may have the user's own
// there.
bool BulkTransfer::isBlankInEditor(const Address& request)
{
    if (const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(request))
        return m_banks.isUnused(*place);
    const auto favorites = std::ranges::find(CMA::favoriteBanks, request);
    if (favorites == CMA::favoriteBanks.end())
        return false;
    const int bank = static_cast<int>(favorites - CMA::favoriteBanks.begin());
    const auto isFavorite = [&](int program) {
        bool first = false;
        bool second = false;
        return m_banks.voiceInformation(bank, program, &first, &second) == S_OK && (first || second);
    };
    return std::ranges::none_of(std::views::iota(0, int(CMA::voiceProgramNumberSum[bank])), isFavorite);
}

bool BulkTransfer::hasFavorites()
{
    return !std::ranges::all_of(CMA::favoriteBanks, [this](const auto& list) { return isBlankInEditor(list); });
}

// Stored voices go as blocks. Only a voice that the editor can't read goes as a file: an older version has kept it as a
// device had sent it.
bool BulkTransfer::sendNext()
{
    ZebAssistant& assistant = *m_memory.assistant();
    m_lastSent = assistant.bulk().nextRequest().value_or(kBulkEnd);
    const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(m_lastSent);
    const BDA::VoiceBlocks voice =
        place ? assistant.bulk().voiceBlockConverter().getBlocks(m_banks.voice(*place).data) : BDA::VoiceBlocks();
    if (voice.empty())
        return assistant.sendNextBulk();
    assistant.bulk().skipNextBulk();
    return m_storedVoices.send(m_lastSent, voice);
}

void BulkTransfer::expectReplies(int count)
{
    const auto now = std::chrono::steady_clock::now();
    m_replies.expect(count, now);
    m_arrivingSounds.forgetRequests();
    if (m_storedVoices.forgetSent() && m_memory.portsAssigned())
        m_replies.ignore(1, now);                  // the answer to the check must not be stored here
    if (m_memory.assistant()->isBulkReceiving()) { // an unfinished sound is none of the awaited ones
        m_arrivingSounds.forgetOpenSound();
        m_storedVoices.forgetArriving();
    }
}

bool BulkTransfer::isReplyAwaited(bool isDump) const
{
    return isDump == m_memory.assistant()->isBulkReceiving() && m_replies.isExpected();
}

// While the editor reads stored voices, all answers are such voices.
bool BulkTransfer::isReadingStoredVoices() const
{
    return m_memory.transferHolder() == TransferHolder::Contents && m_memory.assistant()->isBulkReceiving();
}

bool BulkTransfer::isSoundAwaited() const
{
    return isReplyAwaited(true) && !isReadingStoredVoices();
}

bool BulkTransfer::isSyncReceiving() const
{
    const TransferHolder holder = m_memory.transferHolder();
    const bool isSync = holder == TransferHolder::AutoSync || holder == TransferHolder::DataSync;
    return isSync && m_memory.assistant()->isBulkReceiving();
}

void BulkTransfer::countReply(bool isDump)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isReplyAwaited(isDump))
        return;
    if (!m_replies.countReply())
        startTimer(); // a slow line needs its time for each reply
    else if (isDump)
        continueBulkReceive();
    else
        continueBulkSend();
}

void BulkTransfer::takeAcknowledgement()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_storedVoices.awaitsCheck()) {
        countReply(false);
        return;
    }
    m_storedVoices.acknowledged();
    startTimer();
}

bool BulkTransfer::requestSound(const Address& sound, AwaitedReplies::Use use)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_storedVoices.request(sound) != S_OK)
        return false;
    if (!isSoundAwaited())
        m_replies.expectSingle(StoredVoiceTraffic::soundOf(sound), use, std::chrono::steady_clock::now());
    return true;
}

ArrivingSounds::Arrival BulkTransfer::judge(const Address& dump, bool isDamaged)
{
    std::vector<Address> missing;
    if (dump.high == kFooterHigh)
        missing = StoredVoiceTraffic::soundOf(dump).high == kFileHigh
                      ? m_storedVoices.missingBlocks(dump)
                      : m_memory.assistant()->bulk().dumps().getMissingBlocks(dump);
    const auto [arrival, toRequest] = m_arrivingSounds.judge(dump, isDamaged, missing);
    if (!toRequest || requestSound(*toRequest, m_replies.useOf(StoredVoiceTraffic::soundOf(*toRequest))))
        return arrival;
    m_arrivingSounds.requestFailed(*toRequest);
    return arrival == ArrivingSounds::ComesAgain ? ArrivingSounds::Lost : arrival;
}

void BulkTransfer::setAnswerTime(int milliseconds)
{
    m_timer = std::make_unique<CTimerThread>(milliseconds);
    QObject::connect(
        m_timer.get(), &CTimerThread::timeOut, m_timer.get(), [this] { noteTimeOut(); }, Qt::DirectConnection);
    m_timer->start();
}

void BulkTransfer::startTimer()
{
    m_timer->startTimer();
}

void BulkTransfer::stopTimer()
{
    m_timer->stopTimer();
}

void BulkTransfer::endTimer()
{
    m_timer->end();
}

void BulkTransfer::noteTimeOut()
{
    if (!goOnWithoutReply())
        fail(Bulk::TimeOut);
}

// Goes on if the device has not answered a drum voice of the mixing bank, as not every device has room for one there.
// So the rest of the song still arrives.
bool BulkTransfer::goOnWithoutReply()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_storedVoices.forgetSent(); // the next answer must not count as the one to the check
    if (!isReplyAwaited(false) || !hasLastSentMixingKit())
        return false;
    countReply(false);
    return true;
}

// Whether the last dump was a drum voice of the mixing bank, or the voice of a part that plays one.
bool BulkTransfer::hasLastSentMixingKit()
{
    const bool isOfPart = CZebBulkAssistant::isPartVoice(m_lastSent);
    const std::optional<VoiceSlot> place =
        isOfPart ? slotOfPart(m_memory, m_lastSent.low) : CZebBulkAssistant::placeOfVoice(m_lastSent);
    if (!place || place->bank != int(CMA::mixingVoiceBank))
        return false;
    ZebAssistant& assistant = *m_memory.assistant();
    return isOfPart ? assistant.deviceModel().getVoiceModel(m_lastSent.low).getVoiceType() == CMA::VoiceType_Drum
                    : assistant.isDrumVoice(m_banks.voice(*place).data);
}

void BulkTransfer::reportProgress(int percent)
{
    if (m_lastProgress.exchange(percent) == percent)
        return;
    emit m_memory.editorSignals()->bulkProgress(percent);
    if (percent >= 100)
        reportEnd(true);
}

void BulkTransfer::fail(Bulk::Error error)
{
    if (!NS_Utilities::mainThreadRunning()) {
        m_pendingError = error;
        ended(false); // called on this thread, since the GUI thread may be waiting for it
        const auto failThere = [this, error] {
            if (hasFailed())
                fail(error);
        };
        QMetaObject::invokeMethod(m_memory.editorSignals(), failThere, Qt::QueuedConnection);
        return;
    }
    m_pendingError = Bulk::NoError;
    m_device.noteNothingIsSure(); // the device may have got a part of a sound
    finishBulk();
    emit m_memory.editorSignals()->bulkError(error);
    reportEnd(false);
}

void BulkTransfer::reportEnd(bool completed)
{
    const bool isErrorUntold = hasFailed(); // then fail() follows on the GUI thread and reports the end
    ended(completed && !isErrorUntold);
    if (NS_Utilities::mainThreadRunning())
        tellEnd(completed);
    else if (!isErrorUntold) // by the time this runs, the sender may have begun the next transfer
        QMetaObject::invokeMethod(
            m_memory.editorSignals(), [this, completed] { tellEnd(completed); }, Qt::QueuedConnection);
}

void BulkTransfer::tellEnd(bool completed)
{
    if (hasFailed())
        fail(Bulk::Error(m_pendingError.load()));
    else
        emit m_memory.editorSignals()->bulkEnd(completed);
}
