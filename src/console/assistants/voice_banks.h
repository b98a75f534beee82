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

// The voices that are stored in the editor: those of the user, which people have made, and the presets. Each has two
// marks, as a favourite of its two categories.
class KV_API VoiceBanks {
public:
    explicit VoiceBanks(NamedValues& memory) : m_memory(memory) {}

    void begin(const std::string& folder); // of all contents, where nobody has made a voice yet
    bool clear();                          // the user's

    StoredVoice voice(const VoiceSlot& place);
    bool isUnused(const VoiceSlot& place); // byte by byte as the factory leaves it

    // A device tells of a voice in blocks, which don't say everything: the settings of a vocoder are in none of them.
    QByteArray toldOfVoice(const ByteImage& voice);
    std::optional<StoredVoice> voiceOfBlocks(const VoiceSlot& place, const std::vector<BDA::VoiceBlock>& blocks);

    // As documents have them all.
    ByteImage readFavorites();
    void writeFavorites(const ByteImage& bytes);

    // As ZebIMemAPI has them.
    static HRESULT bankIndexFromBankSelect(int msb, int lsb, int* index);
    static HRESULT bankSelectFromBankIndex(int index, int* msb, int* lsb);
    HRESULT voiceName(int bankIndex, int program, QString* name);
    HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite);
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second);
    HRESULT readContentData(QByteArray* data, int bankIndex, int number);

private:
    NamedValues& m_memory;
    std::string m_folder;
    std::array<ByteImage, CMA::voiceBankSum> m_unusedVoices; // what new banks have in their places
};
