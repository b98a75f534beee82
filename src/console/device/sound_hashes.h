#pragma once

#include <array>
#include <bitset>

#include <QByteArray>

#include "com/api.h"
#include "console/assistants/voice_banks.h"
#include "console/name_map/editor_state.h"

// What a synchronisation can replace, each compared as a whole: the sounds of both modes, and the settings.
namespace DeviceBlock {
enum {
    Multi,
    FirstVoice,
    SoundOfVoiceMode = FirstVoice + partSum,
    Settings,
    SettingsOfVoiceMode,
    FirstMixingVoice, // in their bank, whether a part plays them or not
    Sum = FirstMixingVoice + 16
};
}
using DeviceBlocks = std::bitset<DeviceBlock::Sum>;

// What tells whether two sounds are the same, of each block. Empty where nothing is there, or nobody knows.
struct KV_API SoundHashes : std::array<QByteArray, DeviceBlock::Sum> {
    void take(DeviceBlocks blocks, const SoundHashes& others);
    DeviceBlocks present() const;
    DeviceBlocks differences(const SoundHashes& others) const;
    DeviceBlocks missingIn(const SoundHashes& others) const; // of those that are present here
};

QByteArray hashOf(const QByteArray& image);
QByteArray hashOfSettings(NamedValues& memory);
QByteArray hashOfSettingsOfVoiceMode(NamedValues& memory); // which a multi has by itself

// Of a stored voice, by what a device tells of it: one that was only there and back is the same.
QByteArray hashOfVoice(VoiceBanks& banks, const ByteImage& voice);

// By all bytes of their files, as older versions had it.
QByteArray hashOfFile(const ByteImage& voice);
QByteArray hashOfBankOfFiles(VoiceBanks& banks, int bank);

QByteArray hashOfUserVoices(VoiceBanks& banks); // but for those of the mixing, by their files
