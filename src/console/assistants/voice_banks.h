#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "cma/models/voice_banks.h"
#include "console/assistants/stored_voice.h"
#include "console/assistants/zeb_assistant.h"
#include "memapi/editor_interface.h"

class NamedValues;

namespace BDA {
struct VoiceBlock;
}

// The voices that are stored in the editor: the user's and the presets. Each has two favourite marks, one for each of
// its two categories.
class KV_API VoiceBanks {
public:
    explicit VoiceBanks(NamedValues& memory) : m_memory(memory) {}

    // Notes the folder of all contents, and what the factory leaves in an unused place. Call it before any voice is
    // stored.
    void begin(const std::string& folder);
    bool clear(); // Brings the user's banks back to what the factory leaves there.

    StoredVoice voice(const VoiceSlot& place);
    bool isUnused(const VoiceSlot& place); // without data, or byte by byte as the factory leaves it

    // Returns those bytes of a voice that a device sends back: only they tell whether two versions are the same. A
    // device sends blocks, and some values are in none of them, such as the settings of a vocoder.
    QByteArray bytesToCompare(const ByteImage& voice);
    std::optional<StoredVoice> voiceOfBlocks(const VoiceSlot& place, const std::vector<BDA::VoiceBlock>& blocks);

    // All favourite marks, as documents keep them.
    ByteImage readFavorites();
    void writeFavorites(const ByteImage& bytes);

    // The operations of ZebIMemAPI.
    static HRESULT bankIndexFromBankSelect(int msb, int lsb, int* index);
    static HRESULT bankSelectFromBankIndex(int index, int* msb, int* lsb);
    HRESULT voiceName(int bankIndex, int program, QString* name);
    HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite);
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second);
    HRESULT readContentData(QByteArray* data, int bankIndex, int number);

private:
    NamedValues& m_memory;
    std::string m_folder;
    std::array<ByteImage, CMA::voiceBankSum> m_unusedVoices; // what an unused place of each bank has
};
