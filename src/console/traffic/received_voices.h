#pragma once

#include <deque>
#include <optional>
#include <span>
#include <vector>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "include/device_address.h"

class NamedValues;
class ReceivedFiles;
struct EditorCore;

// Makes files of the user's stored voices, which come from the device as blocks. The rest of the editor takes files.
class ReceivedVoices {
public:
    using Address = ZebEditorMidi::Address;

    ReceivedVoices(EditorCore& core, ReceivedFiles& files);

    struct File {
        std::vector<unsigned char> dump;
        bool isDamaged = false;
    };
    // Takes a block of a voice, its header or its footer. Returns the whole voice with the last one, unless the editor
    // has only asked whether the device has a voice that was sent.
    std::optional<File> takeBlock(std::span<const unsigned char> dump, bool isDamaged);

    // Returns whether this file is in the device's own layout, which the editor can't read. Then requests the voice as
    // blocks: at once if the editor has asked for it, else with requestUnread().
    bool requestInsteadOf(std::span<const unsigned char> file);
    void requestUnread();                        // Call it when all files have come.
    void requestNextUnread(const Address& file); // Call it when this voice has been taken.

private:
    void checkSentVoice(const BDA::VoiceBlocks& answer, bool isWhole);

    EditorCore& m_core;
    NamedValues& m_memory;
    ReceivedFiles& m_files;
    std::deque<Address> m_unread; // voices to request as blocks; the first one is requested
};
