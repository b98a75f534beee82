#include "console/assistants/voice_banks.h"

#include <algorithm>

#include "bulk-dump-assistant/bda/voiceblockconverter.h"
#include "cma/job_tools/job_tools.h"
#include "console/assistants/bulk_assistant.h"
#include "console/content/embedded_content.h"
#include "console/name_map/named_values.h"
#include "content_service/file.h"
#include "include/device_address_names.h"

using BDA::VoiceBlock;
using BDA::VoiceBlocks;

namespace {

constexpr const char* favoriteFile = "/UserTemplate/contents/current/favorite.fvt";

bool isVoiceBank(int index)
{
    return index >= 0 && index < int(CMA::voiceBankSum);
}

unsigned voiceNumber(int bankIndex, int program)
{
    return CMA::JobTools::getVoiceContentNumber(bankIndex, static_cast<unsigned char>(program));
}

// In an unused voice, these blocks differ from device to device.
bool isEffectOrArpeggio(const VoiceBlock& block)
{
    const auto& [high, mid, low] = block.address;
    const bool isCommon = high == 0x40 || high == 0x46;
    return isCommon && ((mid >= 0x01 && mid <= 0x04) || mid == DeviceAddress::kVoiceArpeggioType.mid);
}

} // namespace

void VoiceBanks::begin(const std::string& folder)
{
    m_folder = folder;
    for (int bank = 0; bank < std::ssize(m_unusedVoices); ++bank) {
        if (CMA::isUserBank(bank))
            m_unusedVoices[bank] = voice({bank, 0}).data;
    }
}

bool VoiceBanks::clear()
{
    const std::lock_guard lock(*m_memory.mutex());
    resetUserArea(m_folder);
    return m_memory.assistant()->reloadContentConfiguration();
}

StoredVoice VoiceBanks::voice(const VoiceSlot& place)
{
    QString name;
    QByteArray data;
    voiceName(place.bank, place.program, &name);
    readContentData(&data, place.bank, place.program);
    return {name.toStdString(), ByteImage(data.begin(), data.end())};
}

bool VoiceBanks::isUnused(const VoiceSlot& place)
{
    const ByteImage data = voice(place).data;
    return data.empty() || data == m_unusedVoices[place.bank];
}

// A voice that the editor can't read has no blocks. The device gets it as a file, so all its bytes count.
QByteArray VoiceBanks::bytesToCompare(const ByteImage& voice)
{
    QByteArray told;
    const auto append = [&](const ByteImage& data) {
        told.append(reinterpret_cast<const char*>(data.data()), std::ssize(data));
    };
    const VoiceBlocks blocks = m_memory.assistant()->bulk().voiceBlockConverter().getBlocks(voice);
    std::ranges::for_each(blocks, append, &VoiceBlock::data);
    if (blocks.empty())
        append(voice);
    return told;
}

// Returns the editor's voice of this place if the blocks are the same as its own. If they are another version of it,
// with the same name, values that are in no block come from the editor's voice.
std::optional<StoredVoice> VoiceBanks::voiceOfBlocks(const VoiceSlot& place, const VoiceBlocks& blocks)
{
    if (blocks.empty())
        return std::nullopt;
    BDA::VoiceBlockConverter& converter = m_memory.assistant()->bulk().voiceBlockConverter();
    const StoredVoice own = voice(place);
    const auto isIn = [&](const VoiceBlocks& others) {
        return [&](const VoiceBlock& block) { return std::ranges::count(others, block) > 0; };
    };
    if (std::ranges::all_of(blocks, isIn(converter.getBlocks(own.data))))
        return own;

    const ByteImage& unused = m_unusedVoices[BDA::isOfDrumVoice(blocks) ? CMA::drumUserBank : CMA::normalUserBanks[0]];
    const VoiceBlocks initial = converter.getBlocks(unused);
    const auto isOfBlankPlace = [&](const VoiceBlock& block) {
        return isEffectOrArpeggio(block) || isIn(initial)(block);
    };
    if (place.bank != int(CMA::mixingVoiceBank) && std::ranges::all_of(blocks, isOfBlankPlace))
        return converter.getContent(initial, unused);
    const auto told = converter.getContent(blocks, unused);
    const bool isVersionOfOwn = told && plainName(*told) == plainName(own);
    const auto version = isVersionOfOwn ? converter.getContent(blocks, own.data) : std::nullopt;
    return version ? version : told; // the editor's place may have no voice, or one that can't be read
}

ByteImage VoiceBanks::readFavorites()
{
    return readWholeFile(m_folder + favoriteFile);
}

void VoiceBanks::writeFavorites(const ByteImage& bytes)
{
    const std::lock_guard lock(*m_memory.mutex());
    const std::string path = m_folder + favoriteFile;
    if (bytes.empty())
        ContSrv::File::remove(path.c_str());
    else
        registerEmbeddedFile(path, bytes.data(), static_cast<unsigned>(bytes.size()), false);
    m_memory.assistant()->reloadContentConfiguration();
}

HRESULT VoiceBanks::bankIndexFromBankSelect(int msb, int lsb, int* index)
{
    const bool isByte = (msb & ~0x7F) == 0 && (lsb & ~0x7F) == 0;
    const std::optional<unsigned> bank =
        isByte ? CMA::findVoiceBank(static_cast<unsigned char>(msb), static_cast<unsigned char>(lsb), true)
               : std::nullopt;
    if (!bank || !index)
        return E_FAIL;
    *index = static_cast<int>(*bank);
    return S_OK;
}

HRESULT VoiceBanks::bankSelectFromBankIndex(int index, int* msb, int* lsb)
{
    if (!isVoiceBank(index) || !msb || !lsb)
        return E_FAIL;
    *msb = CMA::voiceBankSelTable[index].msb;
    *lsb = CMA::voiceBankSelTable[index].lsb;
    return S_OK;
}

HRESULT VoiceBanks::voiceName(int bankIndex, int program, QString* name)
{
    if (!isVoiceBank(bankIndex) || !name)
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    *name = m_memory.assistant()->voiceName(voiceNumber(bankIndex, program));
    return S_OK;
}

HRESULT VoiceBanks::voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite)
{
    if (!isVoiceBank(bankIndex) || !firstFavorite || !secondFavorite)
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    m_memory.assistant()->voiceInformation(voiceNumber(bankIndex, program), *firstFavorite, *secondFavorite);
    return S_OK;
}

HRESULT VoiceBanks::setVoiceFavorite(int bankIndex, int program, bool first, bool second)
{
    const std::lock_guard lock(*m_memory.mutex());
    return CMA::isVoice(bankIndex, program)
                   && m_memory.assistant()->setVoiceFavorite(voiceNumber(bankIndex, program), first, second)
               ? S_OK
               : E_FAIL;
}

HRESULT VoiceBanks::readContentData(QByteArray* data, int bankIndex, int number)
{
    const std::lock_guard lock(*m_memory.mutex());
    ByteImage content;
    if (!data || !CMA::isVoice(bankIndex, number) || !m_memory.assistant()->readContentData(content, bankIndex, number))
        return E_FAIL;
    *data = QByteArray(reinterpret_cast<const char*>(content.data()), static_cast<qsizetype>(content.size()));
    return S_OK;
}
