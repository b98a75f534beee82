#include "console/assistants/bulk_assistant.h"

#include <algorithm>
#include <numeric>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/editor_midi_messages.h"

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
    {Bulk::CurrentMulti, {0x0E, 0x5F, 0x00}, RequestRow::Low, 1, Bulk::CurrentMulti},
    {Bulk::CurrentMulti, {0x0E, 0x30, 0x00}, RequestRow::Low, 16, Bulk::CurrentMulti},
    {Bulk::CurrentMulti, {0x0C, 0x31, 0x00}, RequestRow::Low, 16, Bulk::CurrentMulti},
    {Bulk::QuickSetups, {0x00, 0x60, 0x00}, RequestRow::Mid, 3, Bulk::QuickSetups},
    {Bulk::MasterEffects, {0x00, 0x20, 0x00}, RequestRow::Mid, 2, Bulk::MasterEffects},
    {Bulk::MasterEffects, {0x00, 0x41, 0x00}, RequestRow::Mid, 1, Bulk::MasterEffects},
    {Bulk::MicroTunings, {0x00, 0x30, 0x00}, RequestRow::Mid, 8, Bulk::MicroTunings},
    {Bulk::MicroTunings, {0x00, 0x50, 0x00}, RequestRow::Mid, 8, Bulk::MicroTunings},
    {Bulk::CurrentVoice, {0x0E, 0x0F, 0x00}, RequestRow::Low, 1, Bulk::CurrentVoice},
    {Bulk::NormalUserBank1, {0x0C, 0x0A, 0x00}, RequestRow::Low, 128, Bulk::NormalUserBank1},
    {Bulk::NormalUserBank1, {0x71, 0x0A, 0x00}, RequestRow::Low, 1, Bulk::NormalUserBank1},
    {Bulk::NormalUserBank2, {0x0C, 0x0B, 0x00}, RequestRow::Low, 128, Bulk::NormalUserBank2},
    {Bulk::NormalUserBank2, {0x71, 0x0B, 0x00}, RequestRow::Low, 1, Bulk::NormalUserBank2},
    {Bulk::NormalUserBank3, {0x0C, 0x0C, 0x00}, RequestRow::Low, 128, Bulk::NormalUserBank3},
    {Bulk::NormalUserBank3, {0x71, 0x0C, 0x00}, RequestRow::Low, 1, Bulk::NormalUserBank3},
    {Bulk::DrumUserBank, {0x0C, 0x28, 0x00}, RequestRow::Low, 32, Bulk::DrumUserBank},
    {Bulk::DrumUserBank, {0x71, 0x28, 0x00}, RequestRow::Low, 1, Bulk::DrumUserBank},
    {Bulk::PresetFavorites, {0x71, 0x00, 0x00}, RequestRow::Mid, 8, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, {0x71, 0x09, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, {0x71, 0x21, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::PresetFavorites, {0x71, 0x20, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, {0x71, 0x00, 0x00}, RequestRow::Mid, 8, Bulk::PresetFavorites},
    {Bulk::AllFavorites, {0x71, 0x0A, 0x00}, RequestRow::Mid, 1, Bulk::NormalUserBank1},
    {Bulk::AllFavorites, {0x71, 0x0B, 0x00}, RequestRow::Mid, 1, Bulk::NormalUserBank2},
    {Bulk::AllFavorites, {0x71, 0x0C, 0x00}, RequestRow::Mid, 1, Bulk::NormalUserBank3},
    {Bulk::AllFavorites, {0x71, 0x09, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, {0x71, 0x21, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, {0x71, 0x20, 0x00}, RequestRow::Mid, 1, Bulk::PresetFavorites},
    {Bulk::AllFavorites, {0x71, 0x28, 0x00}, RequestRow::Mid, 1, Bulk::DrumUserBank},
};

constexpr Address currentDrumVoice{0x0E, 0x2F, 0x00};

bool endsWithMarker(int type)
{
    return type != Bulk::QuickSetups && type != Bulk::AllFavorites;
}

} // namespace

CZebBulkAssistant::CZebBulkAssistant(CMA::Assistant& model, EvtSrv::EventPortManager& events, EditorMemory& memory)
    : m_model(model), m_memory(memory), m_dumps(&events, model.getBulkReceiver(), model.getJobTools(), model.getWork()),
      m_bridge(m_dumps, memory)
{
}

bool CZebBulkAssistant::receiveBulkDump(const unsigned char* bytes, int length)
{
    if (m_dumps.checkBulkDumpMessage(bytes, length) != BDA::BulkMsg_BulkDump)
        return false;
    m_dumps.receiveBulkDump(bytes, length, BDA::DevicePort_Editor);
    return true;
}

bool CZebBulkAssistant::sendBulkDumpRequest(const Address& address)
{
    ZebEditorMidi::CBulkDumpRequest request;
    request.setAddress(address);
    request.setDeviceNumber(m_deviceNumber);
    return m_memory.MAPI_writeMIDI(request.msg(), request.size()) >= S_OK;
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

bool CZebBulkAssistant::queueBulkRequests(int type)
{
    if (type < Bulk::CurrentMulti || type > Bulk::AllFavorites)
        return false;
    for (const RequestRow& row : requestRows) {
        if (row.type != type)
            continue;
        for (int i = 0; i < row.count; ++i) {
            Address address = row.first;
            (row.rising == RequestRow::Mid ? address.mid : address.low) += i;
            m_requests.push_back({address, row.kind});
        }
    }
    if (type == Bulk::CurrentVoice && m_model.getVoiceModel(0).getVoiceType() == CMA::VoiceType_Drum)
        m_requests.back().address = currentDrumVoice;
    if (endsWithMarker(type))
        m_requests.push_back(endMarker);
    m_totalWeight = pendingWeight();
    return true;
}

bool CZebBulkAssistant::queueContentBulkRequest(int bankIndex, int number)
{
    const auto low = static_cast<unsigned char>(number);
    BulkRequestEntry entry;
    switch (bankIndex) {
    case 8:
        entry = {{0x0C, 0x0A, low}, Bulk::NormalUserBank1};
        break;
    case 9:
        entry = {{0x0C, 0x0B, low}, Bulk::NormalUserBank2};
        break;
    case 10:
        entry = {{0x0C, 0x0C, low}, Bulk::NormalUserBank3};
        break;
    case 14:
        entry = {{0x0C, 0x28, low}, Bulk::DrumUserBank};
        break;
    case 15:
        entry = {{0x0C, 0x31, low}, Bulk::MixingVoice};
        break;
    default:
        return false;
    }
    m_requests.push_back(entry);
    std::erase(m_requests, endMarker);
    m_requests.push_back(endMarker);
    m_totalWeight = pendingWeight();
    return true;
}

void CZebBulkAssistant::clearRequests()
{
    m_requests.clear();
    m_receiving = true;
    m_totalWeight = 0;
}

Address CZebBulkAssistant::takeNextRequest()
{
    const BulkRequestEntry request = m_requests.front();
    m_requests.pop_front();
    if (request.kind != m_lastKind) {
        m_lastKind = request.kind;
        if (request.kind <= Bulk::PresetFavorites && m_memory.applicationObject())
            m_memory.applicationObject()->emitBulkTypeChange(request.kind);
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

std::optional<int> CZebBulkAssistant::requestNextBulk()
{
    int sent = 0;
    while (!m_requests.empty()) {
        m_receiving = true;
        const Address address = takeNextRequest();
        if (address == endMarker.address)
            continue;
        if (!sendBulkDumpRequest(address))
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
