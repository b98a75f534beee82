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

// Takes transfers of whole banks, sounds and settings apart into requests, each for one thing that the device has an
// address for, and works them off one after the other. Sending, a request makes the bulk dump assistant build dumps
// from the model; receiving, it goes to the device.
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

    // Append to what is queued already.
    bool queueBulkRequests(int type);
    bool queueContentBulkRequest(int bankIndex, int number); // one voice of the user's
    void bringVoicesForward(const std::set<VoiceSlot>& places);
    // What to ask the device for. Stored voices come in blocks, but for those of the mixing: few of its places have
    // one, and the file tells it in no time.
    static ZebEditorMidi::Address addressToRequest(const ZebEditorMidi::Address& sound);
    static std::optional<VoiceSlot> placeOfVoice(const ZebEditorMidi::Address& file);
    static std::optional<ZebEditorMidi::Address> fileOfVoice(const VoiceSlot& place); // only the user's have one
    void clearRequests();
    void clearRequests(Bulk::BulkType kind); // the others stay

    // Before the first one is taken.
    void dropRequests(const std::function<bool(const ZebEditorMidi::Address&)>& isUnwanted);

    std::optional<ZebEditorMidi::Address> nextRequest() const;
    bool sendNextBulk();
    void skipNextBulk(); // which has been sent otherwise
    // Answers how many requests went out, because those for the parts' voices go out together; 0 at the end, and
    // nothing when one could not be sent.
    std::optional<int> requestNextBulk();
    // Whether the transfer awaits this sound, which it does not any more then.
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
    std::vector<BulkRequestEntry> requestsOf(int type) const; // none for a type that there isn't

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
    std::vector<ZebEditorMidi::Address> m_awaited;         // of the requests that went out together
    std::optional<ZebEditorMidi::Address> m_lastRequested; // none after a whole transfer, or a late answer
    Bulk::BulkType m_lastKind = Bulk::EndMarker;
};
