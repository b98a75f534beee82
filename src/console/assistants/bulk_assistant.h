#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <set>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "cma/assistant/assistant.h"
#include "console/assistants/midi_bridges.h"
#include "console/assistants/voice_slot.h"
#include "include/device_address_names.h"
#include "include/transfer_types.h"

// Splits transfers of whole banks, sounds and settings into requests, one for each address, and works them off in
// order. When the editor sends, a request makes the bulk dump assistant build dumps from the model. When it receives,
// the request goes to the device.
class CZebBulkAssistant {
public:
    CZebBulkAssistant(CMA::Assistant& model, EvtSrv::EventPortManager& events, NamedValues& memory);

    void setDeviceNumber(int number) { m_deviceNumber = number; }
    bool receiveBulkDump(const unsigned char* bytes, int length);
    const BDA::BulkDumpAssistant& dumps() const { return m_dumps; }
    BDA::VoiceBlockConverter& voiceBlockConverter() { return m_voiceBlockConverter; }
    void readBlocks(std::span<const std::vector<unsigned char>> dumps, std::unique_ptr<CMA::TemporaryCoreModel>& models,
                    int part)
    {
        m_dumps.readBlocks(dumps, models, static_cast<unsigned char>(part));
    }
    bool sendEmptyBulkDump(); // ends a transfer

    // These two append requests to the queue.
    bool queueBulkRequests(int type);
    bool queueContentBulkRequest(int bankIndex, int number); // one voice of the user
    void bringVoicesForward(const std::set<VoiceSlot>& places);
    // The address to request a sound with. User voices are requested as blocks, mixing voices as files: most mixing
    // places are blank, and the file of a blank place is short.
    static ZebEditorMidi::Address addressToRequest(const ZebEditorMidi::Address& sound);
    static std::optional<VoiceSlot> placeOfVoice(const ZebEditorMidi::Address& file);
    static std::optional<ZebEditorMidi::Address> fileOfVoice(const VoiceSlot& place); // empty for presets
    void clearRequests();
    void clearRequests(Bulk::BulkType kind); // Drops only the requests of this kind.

    // Drops these requests. Call it before the first request is taken from the queue.
    void dropRequests(const std::function<bool(const ZebEditorMidi::Address&)>& isUnwanted);

    std::optional<ZebEditorMidi::Address> nextRequest() const;
    bool sendNextBulk();
    void skipNextBulk(); // Drops the next request: its voice is sent as blocks.
    // Sends the next request, or those for the voices of all parts in one go. Returns how many went out: 0 at the end,
    // nothing if one could not be sent.
    std::optional<int> requestNextBulk();
    // Removes the sound from the awaited ones. Returns whether it was there.
    bool takeAwaited(const ZebEditorMidi::Address& sound) { return std::erase(m_awaited, sound) > 0; }
    bool hasLastRequested(const ZebEditorMidi::Address& address) const { return m_lastRequested == address; }
    void forgetLastRequest() { m_lastRequested.reset(); }
    int progressPercent() const;
    bool isReceiving() const { return m_receiving; }
    bool hasSentEnd() const { return !m_receiving && m_lastKind == Bulk::EndMarker; }

    struct BulkRequestEntry {
        ZebEditorMidi::Address address;
        Bulk::BulkType kind = Bulk::EndMarker;

        bool operator==(const BulkRequestEntry&) const = default;
    };
    std::vector<BulkRequestEntry> requestsOf(int type) const; // empty for an unknown type

    static bool isPartVoice(const ZebEditorMidi::Address& address)
    {
        return address == DeviceAddress::kPartVoiceHeader.plusLow(address.low);
    }

private:
    static constexpr BulkRequestEntry endMarker{DeviceAddress::kBulkEnd, Bulk::EndMarker};

    int pendingWeight() const;
    ZebEditorMidi::Address takeNextRequest();
    bool requestBulkFromModel(const ZebEditorMidi::Address& address);

    CMA::Assistant& m_model;
    NamedValues& m_memory;
    BDA::BulkDumpAssistant m_dumps;
    CEditorSendBulk m_bridge;
    BDA::VoiceBlockConverter m_voiceBlockConverter;
    std::deque<BulkRequestEntry> m_requests;
    int m_totalWeight = 0; // of what was queued when the last request was added
    int m_deviceNumber = 0;
    bool m_receiving = true;
    std::vector<ZebEditorMidi::Address> m_awaited;         // sounds of the last requests that have not come yet
    std::optional<ZebEditorMidi::Address> m_lastRequested; // empty after the last answer, or if an answer came too late
    Bulk::BulkType m_lastKind = Bulk::EndMarker;
};
