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

// Sends and receives the user's stored voices as blocks between a header and a footer, which every device can read. The
// rest of the editor handles them as files, one dump each. The layout of a file differs from device to device.
class KV_API StoredVoiceTraffic {
public:
    using Address = ZebEditorMidi::Address;

    StoredVoiceTraffic(NamedValues& memory, KnownDevice& device) : m_memory(memory), m_device(device) {}

    // Returns the address that stands for a sound, if this dump is its file, its header or its footer. A stored voice
    // has the address of its file, even if it comes as blocks. Other sounds have the address of their header.
    static Address soundOf(const Address& dump);
    HRESULT request(const Address& sound);
    void forgetRequest() { m_requestedBlocks.reset(); } // Call it when something else is requested.
    // Requests a voice as blocks, after it has come as a file. If these blocks are requested already and have not begun
    // to come, the file was only repeated on its way: sends nothing.
    bool requestBlocks(const Address& file);

    // Sends a voice. One acknowledgement stands for all of its dumps, and any of them may have got lost, so the device
    // is asked afterwards what it has there.
    bool send(const Address& file, BDA::VoiceBlocks blocks);
    bool awaitsCheck() const { return m_sent.has_value(); }
    void acknowledged(); // Asks what the device has now. Call it when the device has acknowledged the voice.
    bool isAnswer(const Address& file) const { return m_sent && m_sent->isAcknowledged && m_sent->file == file; }
    enum class Check { Taken, SentAgain, NotTaken };
    Check check(const BDA::VoiceBlocks& answer, bool isWhole);
    bool forgetSent(); // Returns whether an answer is still to come.

    // Takes a dump of a voice that is arriving. False for a dump that belongs to no voice.
    bool take(std::span<const unsigned char> dump, bool isDamaged);
    std::vector<Address> missingBlocks(const Address& footer) const;
    BDA::VoiceBlocks takeBlocks(const Address& footer); // Returns the voice's blocks in their order.
    void forgetArriving() { m_arriving.reset(); }

private:
    struct Sent {
        Address file;
        BDA::VoiceBlocks blocks;
        int panelActionSum = 0; // of KnownDevice, before the voice was sent
        bool isAcknowledged = false;
        std::optional<BDA::VoiceBlocks> otherAnswer; // the device's answer to the first attempt, if it differed
    };

    bool sendBlocks();
    std::vector<Address> expectedBlocks() const;

    NamedValues& m_memory;
    KnownDevice& m_device;
    std::optional<Sent> m_sent;
    std::optional<Address> m_requestedBlocks; // voice whose blocks have not begun to come
    std::optional<Address> m_arriving;        // voice whose blocks are coming
    BDA::VoiceBlocks m_blocks;
};
