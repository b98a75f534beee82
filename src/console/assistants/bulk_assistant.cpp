#include "console/assistants/bulk_assistant.h"

#include <algorithm>
#include <numeric>

#include "cma/models/voice_banks.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

// Requests that follow each other: "count" addresses whose middle or low byte rises.
struct RequestRow {
    int type; // Bulk::BulkType
    Address first;
    enum Rising { Low, Mid } rising;
    int count;
    Bulk::BulkType kind;
};

constexpr RequestRow requestRows[] = {
    {Bulk::CurrentMulti, kEditedMultiHeader, RequestRow::Low, 1, Bulk::CurrentMulti},
    {Bulk::CurrentMulti, kPartVoiceHeader, RequestRow::Low, 16, Bulk::CurrentMulti},
    {Bulk::CurrentMulti, kMixingVoiceFile, RequestRow::Low, 16, Bulk::CurrentMulti},
    {Bulk::CurrentEditBuffer, kEditedMultiHeader, RequestRow::Low, 1, Bulk::CurrentMulti},
    {Bulk::CurrentEditBuffer, kPartVoiceHeader, RequestRow::Low, 16, Bulk::CurrentMulti},
    {Bulk::QuickSetups, kQuickSetups[0], RequestRow::Mid, 3, Bulk::QuickSetups},
    {Bulk::MasterEffects, kMasterEq, RequestRow::Mid, 1, Bulk::MasterEffects},
    {Bulk::MasterEffects, kMasterEffect, RequestRow::Mid, 1, Bulk::MasterEffects},
    {Bulk::MasterEffects, kAudioInputPart, RequestRow::Mid, 1, Bulk::MasterEffects},
    {Bulk::MicroTunings, kMicroTunings[0], RequestRow::Mid, 8, Bulk::MicroTunings},
    {Bulk::MicroTunings, kMicroTuningNames[0], RequestRow::Mid, 8, Bulk::MicroTunings},
    {Bulk::CurrentVoice, kEditedVoiceHeader, RequestRow::Low, 1, Bulk::CurrentVoice},
    {Bulk::NormalUserBank1, kUserVoiceFiles[0], RequestRow::Low, 128, Bulk::NormalUserBank1},
    {Bulk::NormalUserBank1, kUserFavorites[0], RequestRow::Low, 1, Bulk::NormalUserBank1},
    {Bulk::NormalUserBank2, kUserVoiceFiles[1], RequestRow::Low, 128, Bulk::NormalUserBank2},
    {Bulk::NormalUserBank2, kUserFavorites[1], RequestRow::Low, 1, Bulk::NormalUserBank2},
    {Bulk::NormalUserBank3, kUserVoiceFiles[2], RequestRow::Low, 128, Bulk::NormalUserBank3},
    {Bulk::NormalUserBank3, kUserFavorites[2], RequestRow::Low, 1, Bulk::NormalUserBank3},
    {Bulk::DrumUserBank, kUserDrumVoiceFile, RequestRow::Low, 32, Bulk::DrumUserBank},
    {Bulk::DrumUserBank, kUserDrumFavorites, RequestRow::Low, 1, Bulk::DrumUserBank},
    {Bulk::PresetFavorites, kPresetFavorites[0], RequestRow::Mid, 8, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, kGmFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, kGmDrumFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, kPresetDrumFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, kPresetFavorites[0], RequestRow::Mid, 8, Bulk::PresetFavorites},
    {Bulk::AllFavorites, kUserFavorites[0], RequestRow::Mid, 1, Bulk::NormalUserBank1},
    {Bulk::AllFavorites, kUserFavorites[1], RequestRow::Mid, 1, Bulk::NormalUserBank2},
    {Bulk::AllFavorites, kUserFavorites[2], RequestRow::Mid, 1, Bulk::NormalUserBank3},
    {Bulk::AllFavorites, kGmFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, kGmDrumFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, kPresetDrumFavorites, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, kUserDrumFavorites, RequestRow::Mid, 1, Bulk::DrumUserBank},
};

// The banks of the user's voices. The low byte of a voice's address is its number there.
struct VoiceFiles {
    int bank;
    Address first;
    Bulk::BulkType kind;
};

constexpr VoiceFiles voiceFiles[] = {
    {CMA::normalUserBanks[0], kUserVoiceFiles[0], Bulk::NormalUserBank1},
    {CMA::normalUserBanks[1], kUserVoiceFiles[1], Bulk::NormalUserBank2},
    {CMA::normalUserBanks[2], kUserVoiceFiles[2], Bulk::NormalUserBank3},
    {CMA::drumUserBank, kUserDrumVoiceFile, Bulk::DrumUserBank},
    {CMA::mixingVoiceBank, kMixingVoiceFile, Bulk::MixingVoice},
};

bool endsWithMarker(int type)
{
    return type != Bulk::QuickSetups && type != Bulk::AllFavorites;
}

} // namespace

CZebBulkAssistant::CZebBulkAssistant(CMA::Assistant& model, EvtSrv::EventPortManager& events, NamedValues& memory)
    : m_model(model), m_memory(memory), m_dumps(&events, model.getBulkReceiver(), model.getJobTools(), model.getWork()),
      m_bridge(m_dumps, memory), m_voiceBlockConverter(*model.getJobTools(), *model.getWork())
{
}

bool CZebBulkAssistant::receiveBulkDump(const unsigned char* bytes, int length)
{
    if (m_dumps.checkBulkDumpMessage(bytes, length) != BDA::BulkMsg_BulkDump)
        return false;
    m_dumps.receiveBulkDump(bytes, length, BDA::DevicePort_Editor);
    return true;
}

bool CZebBulkAssistant::sendEmptyBulkDump()
{
    ZebEditorMidi::CBulkDump dump;
    dump.setAddress(endMarker.address);
    dump.setDeviceNumber(m_deviceNumber);
    dump.setCheckSum();
    return m_memory.MAPI_writeMIDI(dump.msg(), dump.size()) >= S_OK;
}

bool CZebBulkAssistant::requestBulkFromModel(const Address& address)
{
    if (address == endMarker.address)
        return sendEmptyBulkDump();
    ZebEditorMidi::CBulkDumpRequest request;
    request.setAddress(address);
    request.setDeviceNumber(m_deviceNumber);
    m_bridge.begin();
    m_dumps.receiveBulkDump(request.msg(), request.size(), BDA::DevicePort_Editor);
    return m_bridge.hasSentAll();
}

std::vector<CZebBulkAssistant::BulkRequestEntry> CZebBulkAssistant::requestsOf(int type) const
{
    std::vector<BulkRequestEntry> requests;
    for (const RequestRow& row : requestRows) {
        if (row.type != type)
            continue;
        for (int i = 0; i < row.count; ++i) {
            const bool isMid = row.rising == RequestRow::Mid;
            requests.push_back({isMid ? row.first.plusMid(i) : row.first.plusLow(i), row.kind});
        }
    }
    if (type == Bulk::CurrentVoice && m_model.getVoiceModel(0).getVoiceType() == CMA::VoiceType_Drum)
        requests.back().address = kEditedDrumVoiceHeader;
    return requests;
}

bool CZebBulkAssistant::queueBulkRequests(int type)
{
    const std::vector<BulkRequestEntry> requests = requestsOf(type);
    if (requests.empty())
        return false;
    m_requests.insert(m_requests.end(), requests.begin(), requests.end());
    if (endsWithMarker(type))
        m_requests.push_back(endMarker);
    m_totalWeight = pendingWeight();
    return true;
}

bool CZebBulkAssistant::queueContentBulkRequest(int bankIndex, int number)
{
    const auto files = std::ranges::find(voiceFiles, bankIndex, &VoiceFiles::bank);
    if (files == std::end(voiceFiles) || !CMA::isVoice(bankIndex, number))
        return false;
    m_requests.push_back({files->first.plusLow(number), files->kind});
    std::erase(m_requests, endMarker);
    m_requests.push_back(endMarker);
    m_totalWeight = pendingWeight();
    return true;
}

void CZebBulkAssistant::bringVoicesForward(const std::set<VoiceSlot>& places)
{
    std::ranges::stable_partition(m_requests, [&](const BulkRequestEntry& request) {
        const std::optional<VoiceSlot> place = placeOfVoice(request.address);
        return place && places.contains(*place);
    });
}

Address CZebBulkAssistant::addressToRequest(const Address& sound)
{
    return placeOfVoice(sound) && sound.mid != kMixingVoiceFile.mid ? headerOf(sound) : sound;
}

std::optional<VoiceSlot> CZebBulkAssistant::placeOfVoice(const Address& file)
{
    const auto isOfBank = [&](const VoiceFiles& files) {
        return file == files.first.plusLow(file.low) && CMA::isVoice(files.bank, file.low);
    };
    const auto files = std::ranges::find_if(voiceFiles, isOfBank);
    return files == std::end(voiceFiles) ? std::nullopt : std::optional(VoiceSlot{files->bank, file.low});
}

std::optional<Address> CZebBulkAssistant::fileOfVoice(const VoiceSlot& place)
{
    const auto files = std::ranges::find(voiceFiles, place.bank, &VoiceFiles::bank);
    return files == std::end(voiceFiles) ? std::nullopt : std::optional(files->first.plusLow(place.program));
}

void CZebBulkAssistant::clearRequests()
{
    m_requests.clear();
    m_receiving = true;
    m_totalWeight = 0;
}

void CZebBulkAssistant::clearRequests(Bulk::BulkType kind)
{
    std::erase_if(m_requests, [kind](const BulkRequestEntry& request) { return request.kind == kind; });
}

void CZebBulkAssistant::dropRequests(const std::function<bool(const Address&)>& isUnwanted)
{
    std::erase_if(m_requests, [&](const BulkRequestEntry& request) { return isUnwanted(request.address); });
    m_totalWeight = pendingWeight();
}

std::optional<Address> CZebBulkAssistant::nextRequest() const
{
    return m_requests.empty() ? std::nullopt : std::optional(m_requests.front().address);
}

Address CZebBulkAssistant::takeNextRequest()
{
    const BulkRequestEntry request = m_requests.front();
    m_requests.pop_front();
    if (request.kind != m_lastKind) {
        m_lastKind = request.kind;
        if (request.kind <= Bulk::PresetFavorites && m_memory.editorSignals())
            m_memory.editorSignals()->emitBulkTypeChange(request.kind);
    }
    return request.address;
}

bool CZebBulkAssistant::sendNextBulk()
{
    if (m_requests.empty()) {
        m_lastKind = Bulk::EndMarker;
        return false;
    }
    m_receiving = false;
    return requestBulkFromModel(takeNextRequest());
}

void CZebBulkAssistant::skipNextBulk()
{
    m_receiving = false;
    takeNextRequest();
}

std::optional<int> CZebBulkAssistant::requestNextBulk()
{
    int sent = 0;
    m_awaited.clear();
    m_lastRequested.reset();
    while (!m_requests.empty()) {
        m_receiving = true;
        const Address address = takeNextRequest();
        if (address == endMarker.address)
            continue;
        m_lastRequested = address;
        m_awaited.push_back(address);
        ZebEditorMidi::CBulkDumpRequest request;
        request.setAddress(addressToRequest(address));
        request.setDeviceNumber(m_memory.deviceNumber());
        if (m_memory.MAPI_writeMIDI(request.msg(), request.size()) < S_OK)
            return std::nullopt;
        ++sent;
        if (!isPartVoice(address))
            return sent;
    }
    m_lastKind = Bulk::EndMarker;
    return sent;
}

int CZebBulkAssistant::pendingWeight() const
{
    return std::accumulate(m_requests.begin(), m_requests.end(), 0, [](int sum, const BulkRequestEntry& entry) {
        return sum + (isPartVoice(entry.address) ? 1 : 10);
    });
}

int CZebBulkAssistant::progressPercent() const
{
    if (m_totalWeight == 0)
        return 0;
    if (m_requests.empty())
        return 100;
    return std::min(99, (m_totalWeight - pendingWeight()) * 100 / m_totalWeight);
}
