#pragma once

namespace BDA {

// The kinds of blocks that the device exchanges. Voices and multis travel between a header and its footer.
enum BlockType : int {
    Header_PresetVoice = 1,
    Header_GmVoice,
    Header_UserVoice,
    Header_EditedVoice,
    Header_PresetDrumVoice,
    Header_UserDrumVoice,
    Header_GmDrumVoice,
    Header_EditedDrumVoice,
    Header_PartVoice,
    Header_MixingVoice,
    Header_Multi,

    Footer_PresetVoice = 13, // the other footers follow in the order of their headers
    Footer_Multi = 23,

    // Whole stored contents.
    File_PresetVoice = 25,
    File_GmVoice,
    File_UserVoice,
    File_PresetDrumVoice,
    File_UserDrumVoice,
    File_GmDrumVoice,
    File_MixingVoice, // of the current multi
    File_MultiVoice,  // a mixing voice of any multi
    File_Multi,
    File_System,
    File_End,

    Block_SystemCommon = 37,
    Block_SystemMasterEq,
    Block_SystemMasterEffect,
    Block_SystemMicroTuning,
    Block_SystemMicroTuningName,
    Block_SystemQuickSetup,
    Block_SystemSequencer,
    Block_SystemAudioInputPart,

    Block_VoiceCommon = 46,
    Block_VoiceReverb,
    Block_VoiceChorus,
    Block_VoiceInsertionA,
    Block_VoiceInsertionB,
    Block_VoiceControllers,
    Block_VoiceArpeggio,
    Block_VoiceAudition,
    Block_VoiceOscillator,
    Block_VoiceFilter,

    Block_DrumCommon = 57,
    Block_DrumReverb,
    Block_DrumChorus,
    Block_DrumInsertionA,
    Block_DrumInsertionB,
    Block_DrumControllers,
    Block_DrumArpeggio,
    Block_DrumAudition,
    Block_DrumKey,

    Block_MultiCommon = 67,
    Block_MultiReverb,
    Block_MultiChorus,
    Block_MultiMasterEq,
    Block_MultiMasterEffect,
    Block_MultiArpeggio,
    Block_MultiPart,
    Block_MultiPartArpeggio,
    Block_MultiAudioInputPart,

    Block_WaveformNames = 77,
    Block_ArpeggioNames,
    Block_ScreenCapture = 80,

    Favorites_PresetVoices = 82,
    Favorites_UserVoices,
    Favorites_GmVoices,
    Favorites_PresetDrumVoices,
    Favorites_UserDrumVoices,
    Favorites_GmDrumVoice,

    BlockTypeSum
};

} // namespace BDA
