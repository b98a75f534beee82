#pragma once

#include <optional>
#include <span>
#include <vector>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "com/api.h"
#include "com/fixed_types.h"
#include "include/device_address.h"

class KnownDevice;
class NamedValues;

// The user's stored voices go over the line as blocks between a header and a footer, which every device reads. For all
// else here they are files, one dump each. What stands in a file is up to each device, as it only keeps them.
class KV_API StoredVoiceTraffic {
public:
    using Address = ZebEditorMidi::Address;

    StoredVoiceTraffic(NamedValues& memory, KnownDevice& device) : m_memory(memory), m_device(device) {}

    // A stored voice is known by its file, also where its blocks come, and any other sound by its header.
    static Address soundOf(const Address& dump);
    HRESULT request(const Address& sound);
    void forgetRequest() { m_requestedBlocks.reset(); } // since something else is asked for
    bool requestBlocks(const Address& file);            // behind such a file; once

    // Sends a voice. One acknowledgement stands for all of its dumps, and any of them may have got lost, so the device
    // is asked afterwards what it has there.
    bool send(const Address& file, BDA::VoiceBlocks blocks);
    bool awaitsCheck() const { return m_sent.has_value(); }
    void acknowledged(); // by the device
    bool isAnswer(const Address& file) const { return m_sent && m_sent->isAcknowledged && m_sent->file == file; }
    enum class Check { Taken, SentAgain, NotTaken };
    Check check(const BDA::VoiceBlocks& answer, bool isWhole);
    bool forgetSent(); // whether an answer is still to come

    // Receives a voice. False for a dump that belongs to none.
    bool take(std::span<const unsigned char> dump, bool isDamaged);
    std::vector<Address> missingBlocks(const Address& footer) const;
    BDA::VoiceBlocks takeBlocks(const Address& footer); // in their order
    void forgetArriving() { m_arriving.reset(); }

private:
    struct Sent {
        Address file;
        BDA::VoiceBlocks blocks;
        int panelActionSum = 0; // before
        bool isAcknowledged = false;
        std::optional<BDA::VoiceBlocks> otherAnswer; // to the first time
    };

    bool sendBlocks();
    std::vector<Address> expectedBlocks() const;

    NamedValues& m_memory;
    KnownDevice& m_device;
    std::optional<Sent> m_sent;
    std::optional<Address> m_requestedBlocks; // the file of a voice that has not begun to come
    std::optional<Address> m_arriving;        // the file of the voice that comes
    BDA::VoiceBlocks m_blocks;
};
