#include "console/device/sound_hashes.h"

#include <QCryptographicHash>
#include <QDataStream>

#include "cma/assistant/assistant.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/named_values.h"

namespace {

constexpr unsigned wholeNode = ModelSrv::ModelPartIndex_All;

void append(QByteArray& image, ModelSrv::ModelPart& block)
{
    unsigned size = block.getImageSize(wholeNode);
    const qsizetype place = image.size();
    image.resize(place + size);
    block.createMemoryImage(size, reinterpret_cast<unsigned char*>(image.data()) + place, wholeNode);
}

QByteArray bytesOf(const ByteImage& voice)
{
    return {reinterpret_cast<const char*>(voice.data()), std::ssize(voice)};
}

} // namespace

void SoundHashes::take(DeviceBlocks blocks, const SoundHashes& others)
{
    for (std::size_t block = 0; block < blocks.size(); ++block) {
        if (blocks[block])
            (*this)[block] = others[block];
    }
}

DeviceBlocks SoundHashes::present() const
{
    return differences({});
}

DeviceBlocks SoundHashes::differences(const SoundHashes& others) const
{
    DeviceBlocks blocks;
    for (std::size_t block = 0; block < blocks.size(); ++block)
        blocks.set(block, (*this)[block] != others[block]);
    return blocks;
}

DeviceBlocks SoundHashes::missingIn(const SoundHashes& others) const
{
    return present() & differences(others);
}

QByteArray hashOf(const QByteArray& image)
{
    return image.isEmpty() ? QByteArray() : QCryptographicHash::hash(image, QCryptographicHash::Md5).toHex();
}

// Leaves out the volume and the transposition: musicians turn them at the device as they play, which is no edit.
QByteArray hashOfSettings(NamedValues& memory)
{
    QByteArray image;
    for (auto& tuning : memory.assistant()->deviceModel().getSystemModel().microTunings)
        append(image, tuning);
    image += static_cast<char>(memory.value("kSystemParam8/kLayer1to4PartsSwitch"));
    for (const ValueAddress address : controllerAssignments)
        image += static_cast<char>(memory.value(address));
    return hashOf(image);
}

QByteArray hashOfSettingsOfVoiceMode(NamedValues& memory)
{
    QByteArray image;
    auto& system = memory.assistant()->deviceModel().getSystemModel();
    append(image, system.master);
    for (auto& input : system.audioInputParts)
        append(image, input);
    for (const int setting : {systemMidiOutSwitch, systemMidiOutChannel})
        image += static_cast<char>(system.system.param8.getValue(setting));
    return hashOf(image);
}

QByteArray hashOfVoice(VoiceBanks& banks, const ByteImage& voice)
{
    return hashOf(banks.bytesToCompare(voice));
}

QByteArray hashOfFile(const ByteImage& voice)
{
    return hashOf(bytesOf(voice));
}

QByteArray hashOfBankOfFiles(VoiceBanks& banks, int bank)
{
    QByteArray image;
    QDataStream stream(&image, QIODevice::WriteOnly);
    for (int program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
        const ByteImage voice = banks.voice({bank, program}).data;
        QString name;
        banks.voiceName(bank, program, &name);
        if (!name.isEmpty() || !voice.empty())
            stream << bank << program << name << bytesOf(voice);
    }
    return hashOf(image);
}

QByteArray hashOfUserVoices(VoiceBanks& banks)
{
    QByteArray hashes = hashOfBankOfFiles(banks, CMA::drumUserBank);
    for (const int bank : CMA::normalUserBanks)
        hashes += hashOfBankOfFiles(banks, bank);
    return hashOf(hashes);
}
