#pragma once

#include <array>
#include <bitset>

#include <QByteArray>

#include "com/api.h"
#include "console/assistants/voice_banks.h"
#include "console/name_map/editor_state.h"

// The blocks that a synchronisation can replace: the sounds of voice mode and multi mode, and the settings. Each block
// is compared as a whole.
namespace DeviceBlock {
enum {
    Multi,
    FirstVoice,
    SoundOfVoiceMode = FirstVoice + partSum,
    Settings,
    SettingsOfVoiceMode,
    FirstMixingVoice, // a voice that is stored in the mixing bank, whether a part plays it or not
    Sum = FirstMixingVoice + 16
};
}
using DeviceBlocks = std::bitset<DeviceBlock::Sum>;

// One hash for each block. Equal sounds have equal hashes. An empty hash: there is no sound, or it is unknown.
struct KV_API SoundHashes : std::array<QByteArray, DeviceBlock::Sum> {
    void take(DeviceBlocks blocks, const SoundHashes& others);
    DeviceBlocks present() const;
    DeviceBlocks differences(const SoundHashes& others) const;
    DeviceBlocks missingIn(const SoundHashes& others) const; // blocks that are present here and differ there
};

QByteArray hashOf(const QByteArray& image);
QByteArray hashOfSettings(NamedValues& memory);
QByteArray hashOfSettingsOfVoiceMode(NamedValues& memory); // settings that only voice mode uses: each multi has its own

// Returns a hash of a stored voice, made only of what devices send back. So the voice has the same hash after it was
// sent and fetched again.
QByteArray hashOfVoice(VoiceBanks& banks, const ByteImage& voice);

// Hashes of whole files, as older versions made them.
QByteArray hashOfFile(const ByteImage& voice);
QByteArray hashOfBankOfFiles(VoiceBanks& banks, int bank);

QByteArray hashOfUserVoices(VoiceBanks& banks); // of the files in all user banks except the mixing bank
