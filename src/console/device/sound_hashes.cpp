#include "console/device/sound_hashes.h"

#include <QCryptographicHash>
#include <QDataStream>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/voice_slot.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/controller_values.h"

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

QByteArray hashOf(const QByteArray& image)
{
    return image.isEmpty() ? QByteArray() : QCryptographicHash::hash(image, QCryptographicHash::Md5).toHex();
}

// The volume and the transposition are left out: people turn them at the device as they play, so they are nobody's
// work.
QByteArray hashOfSettings(EditorMemory& memory)
{
    QByteArray image;
    for (auto& tuning : memory.assistant()->deviceModel().getSystemModel().microTunings)
        append(image, tuning);
    image += static_cast<char>(memory.value("kSystemParam8/kLayer1to4PartsSwitch"));
    for (const ValueAddress address : controllerAssignments)
        image += static_cast<char>(memory.value(address));
    return hashOf(image);
}

QByteArray hashOfSettingsOfVoiceMode(EditorMemory& memory)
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

QByteArray hashOfVoice(EditorMemory& memory, const ByteImage& voice)
{
    return hashOf(memory.banks().toldOfVoice(voice));
}

QByteArray hashOfFile(const ByteImage& voice)
{
    return hashOf(bytesOf(voice));
}

QByteArray hashOfBankOfFiles(EditorMemory& memory, int bank)
{
    QByteArray image;
    QDataStream stream(&image, QIODevice::WriteOnly);
    for (int program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
        const ByteImage voice = memory.banks().voice({bank, program}).data;
        QString name;
        memory.voiceName(bank, program, &name);
        if (!name.isEmpty() || !voice.empty())
            stream << bank << program << name << bytesOf(voice);
    }
    return hashOf(image);
}

QByteArray hashOfUserVoices(EditorMemory& memory)
{
    QByteArray hashes = hashOfBankOfFiles(memory, CMA::drumUserBank);
    for (const int bank : CMA::normalUserBanks)
        hashes += hashOfBankOfFiles(memory, bank);
    return hashOf(hashes);
}
