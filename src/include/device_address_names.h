#pragma once

#include <array>

#include "include/device_address.h"

// What the device's addresses mean. Where the middle byte counts parts or the low byte counts programs, the name stands
// for the first of them: kPartVolume.plusMid(3) is the volume of the fourth part.
namespace DeviceAddress {

using ZebEditorMidi::Address;

// Blocks that follow each other by their middle byte.
template <std::size_t sum> constexpr std::array<Address, sum> numbered(const Address& first)
{
    std::array<Address, sum> addresses;
    for (std::size_t i = 0; i < sum; ++i)
        addresses[i] = first.plusMid(static_cast<int>(i));
    return addresses;
}

// What the device plays.
inline constexpr Address kMode{0x0A, 0x00, 0x01};        // a voice, a multi or the demo
inline constexpr Address kPanelMode{0x70, 0x06, 0x00};   // the mode once more, as the panel tells it
inline constexpr Address kCompare{0x0A, 0x00, 0x02};     // whether the stored sound is heard in place of the edited one
inline constexpr Address kCurrentPart{0x0D, 0x00, 0x00}; // the part that the parameters of a voice belong to

// The question whether the device is there, and the answer.
inline constexpr Address kPresence{0x70, 0x00, 0x06};
inline constexpr Address kPresenceReply{0x70, 0x01, 0x00}; // Some answers come with kPresence instead.

constexpr bool isPresence(const Address& address)
{
    return address == kPresence || address == kPresenceReply;
}

// What happens to whole sounds. Editor and device tell each other what they do.
inline constexpr Address kStoreVoice{0x70, 0x00, 0x00};
inline constexpr Address kCopyMixingVoice{0x70, 0x00, 0x03};
inline constexpr Address kChangeMulti{0x70, 0x00, 0x04}; // Another multi is played: chosen, initialised or just stored.
inline constexpr Address kInitializeVoice{0x70, 0x00, 0x05};
inline constexpr Address kStoreSettings{0x70, 0x00, 0x07};
inline constexpr Address kStoreMulti{0x70, 0x00, 0x08};

// Switches of the panel.
inline constexpr Address kSelectQuickSetup{0x70, 0x02, 0x00};
inline constexpr Address kSelectAudioSetup{0x70, 0x02, 0x01};
inline constexpr Address kEffectSwitches{0x70, 0x03, 0x00};
inline constexpr Address kAudition{0x70, 0x04, 0x00};
inline constexpr Address kAssignableSwitches{0x70, 0x05, 0x00};
inline constexpr Address kTempoSource{0x70, 0x07, 0x00}; // internal or external

// The mixer of a multi. The part comes with the value.
inline constexpr Address kMute{0x64, 0x00, 0x00};
inline constexpr Address kSolo{0x64, 0x01, 0x00};
inline constexpr Address kMultiSetup{0x64, 0x02, 0x00};
inline constexpr Address kSelectPart{0x64, 0x03, 0x00};

// The choice of a voice that is played, alone or by a part.
inline constexpr Address kVoiceBankSelectMsb{0x65, 0x00, 0x00};
inline constexpr Address kVoiceBankSelectLsb{0x65, 0x00, 0x01};
inline constexpr Address kVoiceProgramNumber{0x65, 0x00, 0x02};
inline constexpr Address kPartBankSelectMsb{0x37, 0x00, 0x01};
inline constexpr Address kPartBankSelectLsb{0x37, 0x00, 0x02};
inline constexpr Address kPartProgramNumber{0x37, 0x00, 0x03};

inline constexpr Address kPartVolume{0x37, 0x00, 0x0E};

// Whether an address means a parameter of a voice. Which part plays the voice is told before, see kCurrentPart.
constexpr bool isOfVoice(const Address& address)
{
    return address.high >= 0x40 && address.high <= 0x47;
}

// Whether an address means a parameter of a multi, apart from those of its voices.
constexpr bool isOfMulti(const Address& address)
{
    return address.high >= 0x36 && address.high <= 0x39;
}

// Whether an address is that of the first part, or the same one of another part.
constexpr bool isOfSomePart(const Address& address, const Address& ofFirstPart)
{
    return address.mid < 16 && address == ofFirstPart.plusMid(address.mid);
}

// The first of five arpeggio types, which take two low bytes each.
inline constexpr Address kPartArpeggioType{0x38, 0x00, 0x38};
inline constexpr Address kVoiceArpeggioType{0x40, 0x30, 0x45};
inline constexpr Address kDrumVoiceArpeggioType{0x46, 0x30, 0x45};

// Level meters of effects; those of an insertion block belong to a part.
inline constexpr Address kMasterEffectMeter{0x61, 0x00, 0x00};
inline constexpr Address kInsertionAMeter{0x62, 0x00, 0x00};
inline constexpr Address kInsertionBMeter{0x63, 0x00, 0x00};

constexpr bool isMeter(const Address& address)
{
    return address.high >= kMasterEffectMeter.high && address.high <= kInsertionBMeter.high;
}

// Settings. Each is called like its parameter.
inline constexpr unsigned char kSettingsHigh = 0x00;
inline constexpr Address kMasterVolume{kSettingsHigh, 0x00, 0x00};
inline constexpr Address kMasterNoteShift{kSettingsHigh, 0x00, 0x01};
inline constexpr Address kMasterTune{kSettingsHigh, 0x00, 0x02};
inline constexpr Address kControllerReset{kSettingsHigh, 0x00, 0x06};
inline constexpr Address kLocalSwitch{kSettingsHigh, 0x00, 0x09};
inline constexpr Address kBasicReceiveChannel{kSettingsHigh, 0x00, 0x0A};
inline constexpr Address kBasicTransmitChannel{kSettingsHigh, 0x00, 0x0B};
inline constexpr Address kLayer1to4PartsSwitch{kSettingsHigh, 0x00, 0x0C};
inline constexpr Address kReceiveTransmitBankSelect{kSettingsHigh, 0x00, 0x14};
inline constexpr Address kReceiveTransmitProgramChange{kSettingsHigh, 0x00, 0x15};
inline constexpr Address kPowerOnMode{kSettingsHigh, 0x00, 0x1E};
inline constexpr Address kArp1to5SelectSwitchMode{kSettingsHigh, 0x00, 0x21};
inline constexpr Address kArp1to5SelectControlNumber{kSettingsHigh, 0x00, 0x22};
inline constexpr Address kArpSwitchControlNumber{kSettingsHigh, 0x00, 0x25};
inline constexpr Address kArpHoldControlNumber{kSettingsHigh, 0x00, 0x26};
inline constexpr Address kAudioSetup{kSettingsHigh, 0x00, 0x27};
inline constexpr Address kArpMidiOutSwitch{kSettingsHigh, 0x00, 0x28};
inline constexpr Address kArpMidiOutChannel{kSettingsHigh, 0x00, 0x29};
inline constexpr Address kRbControlNumber{kSettingsHigh, 0x00, 0x2A};
inline constexpr Address kFsAssign{kSettingsHigh, 0x00, 0x2B};
inline constexpr Address kAssign1ControlNumber{kSettingsHigh, 0x00, 0x2C};
inline constexpr Address kAssign2ControlNumber{kSettingsHigh, 0x00, 0x2D};
inline constexpr Address kBcControlNumber{kSettingsHigh, 0x00, 0x2E};
inline constexpr Address kFc1ControlNumber{kSettingsHigh, 0x00, 0x2F};
inline constexpr Address kFc2ControlNumber{kSettingsHigh, 0x00, 0x30};
inline constexpr Address kAssignableSwitch1Assign{kSettingsHigh, 0x00, 0x31};
inline constexpr Address kAssignableSwitch2Assign{kSettingsHigh, 0x00, 0x32};
inline constexpr Address kMidiSync{kSettingsHigh, 0x05, 0x0B};
inline constexpr Address kMidiClockOut{kSettingsHigh, 0x05, 0x0C};

// Settings that are dumped as whole blocks. The effects and the audio input are for voices that are played alone.
inline constexpr Address kMasterEq{kSettingsHigh, 0x20, 0x00};
inline constexpr Address kMasterEffect{kSettingsHigh, 0x21, 0x00};
inline constexpr Address kAudioInputPart{kSettingsHigh, 0x41, 0x00};
inline constexpr auto kMicroTunings = numbered<8>({kSettingsHigh, 0x30, 0x00});
inline constexpr auto kMicroTuningNames = numbered<8>({kSettingsHigh, 0x50, 0x00});
inline constexpr auto kQuickSetups = numbered<3>({kSettingsHigh, 0x60, 0x00});

// Favourite marks, bank by bank.
inline constexpr unsigned char kFavoritesHigh = 0x71;
inline constexpr auto kPresetFavorites = numbered<8>({kFavoritesHigh, 0x00, 0x00});
inline constexpr Address kGmFavorites{kFavoritesHigh, 0x09, 0x00};
inline constexpr auto kUserFavorites = numbered<3>({kFavoritesHigh, 0x0A, 0x00});
inline constexpr Address kPresetDrumFavorites{kFavoritesHigh, 0x20, 0x00};
inline constexpr Address kGmDrumFavorites{kFavoritesHigh, 0x21, 0x00};
inline constexpr Address kUserDrumFavorites{kFavoritesHigh, 0x28, 0x00};

// Sounds that are dumped as many blocks between a header and a footer.
inline constexpr unsigned char kHeaderHigh = 0x0E;
inline constexpr auto kPresetVoiceHeaders = numbered<8>({kHeaderHigh, 0x00, 0x00});
inline constexpr Address kGmVoiceHeader{kHeaderHigh, 0x09, 0x00};
inline constexpr auto kUserVoiceHeaders = numbered<3>({kHeaderHigh, 0x0A, 0x00});
inline constexpr Address kEditedVoiceHeader{kHeaderHigh, 0x0F, 0x00};
inline constexpr Address kPresetDrumVoiceHeader{kHeaderHigh, 0x20, 0x00};
inline constexpr Address kGmDrumVoiceHeader{kHeaderHigh, 0x21, 0x00};
inline constexpr Address kUserDrumVoiceHeader{kHeaderHigh, 0x28, 0x00};
inline constexpr Address kEditedDrumVoiceHeader{kHeaderHigh, 0x2F, 0x00};
inline constexpr Address kPartVoiceHeader{kHeaderHigh, 0x30, 0x00};
inline constexpr Address kMixingVoiceHeader{kHeaderHigh, 0x31, 0x00};
inline constexpr Address kEditedMultiHeader{kHeaderHigh, 0x5F, 0x00};

inline constexpr unsigned char kFooterHigh = 0x0F;

constexpr Address footerOf(const Address& header)
{
    return {kFooterHigh, header.mid, header.low};
}

constexpr Address headerOf(const Address& footerOrFile)
{
    return {kHeaderHigh, footerOrFile.mid, footerOrFile.low};
}

inline constexpr Address kPartVoiceFooter = footerOf(kPartVoiceHeader);

// Whether a header or footer is that of a sound that is played, and not of a stored one.
constexpr bool isOfEditedSound(const Address& address)
{
    return address.mid == kEditedVoiceHeader.mid || address.mid == kEditedDrumVoiceHeader.mid
           || address.mid == kPartVoiceHeader.mid || address.mid == kEditedMultiHeader.mid;
}

// Stored contents, each as one file. The receiver writes the files when the end comes.
inline constexpr unsigned char kFileHigh = 0x0C;

constexpr Address fileOf(const Address& header) // takes a footer, too
{
    return {kFileHigh, header.mid, header.low};
}

inline constexpr auto kUserVoiceFiles = numbered<3>({kFileHigh, 0x0A, 0x00});
inline constexpr auto kMultiVoiceFiles = numbered<16>({kFileHigh, 0x10, 0x00}); // mixing voices of the stored multis
inline constexpr Address kUserDrumVoiceFile{kFileHigh, 0x28, 0x00};
inline constexpr Address kMixingVoiceFile{kFileHigh, 0x31, 0x00}; // of the multi that is played
inline constexpr Address kMultiFile{kFileHigh, 0x50, 0x00};
inline constexpr Address kSettingsFile{kFileHigh, 0x7F, 0x00};
inline constexpr Address kBulkEnd{0x11, 0x00, 0x00};
// Ends a dump of the whole memory. Mixing voices that were not in it are deleted.
inline constexpr Address kMemoryEnd{0x11, 0x01, 0x00};

// What the device only tells.
inline constexpr Address kScreenCapture{0x51, 0x00, 0x00};
inline constexpr Address kArpeggioNames{0x70, 0x10, 0x00};
inline constexpr Address kWaveformNames{0x70, 0x20, 0x00};

} // namespace DeviceAddress
