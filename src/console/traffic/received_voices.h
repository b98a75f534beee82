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
    // Takes one dump of a voice, and returns the whole voice with the last one. Returns nothing if the voice only shows
    // what the device has got from the editor.
    std::optional<File> takeBlock(std::span<const unsigned char> dump, bool isDamaged);

    // Requests the voice as blocks if this file is in the device's own layout, which the editor can't read: at once if
    // the editor has asked for the voice, else with requestUnread(). Returns false if the editor can read the file.
    bool requestInsteadOf(std::span<const unsigned char> file);
    void requestUnread(); // Requests the first voice that came in such a file. Call it when all files have come.
    void requestNextUnread(const Address& file); // Requests the next one, if this was the requested one.

private:
    void checkSentVoice(const BDA::VoiceBlocks& answer, bool isWhole);

    EditorCore& m_core;
    NamedValues& m_memory;
    ReceivedFiles& m_files;
    std::deque<Address> m_unread; // voices to request as blocks; the first one is requested
};
