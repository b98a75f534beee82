#pragma once

#include <string>

namespace ContSrv {

// The results of the operations on contents.
enum _ContSrvResult : int {
    ContSrvResult_Success = 1,
    ContSrvResult_NotHandled = 2, // the operation doesn't know this type or command, or the list is empty
    ContSrvResult_NothingThere = 15,
    ContSrvResult_Empty = 27, // the place exists, but is empty
    ContSrvResult_NoFreeKeybank = 31,
    ContSrvResult_NotRegistered = 32,
    ContSrvResult_NoMixingVoiceSpace = 33,
    ContSrvResult_FormatError = 35,
    ContSrvResult_CloseDirectoryError = 38,
    ContSrvResult_OpenError = 41,
    ContSrvResult_ReadError = 42, // fewer bytes than asked for
    ContSrvResult_SeekError = 43,
    ContSrvResult_WriteError = 44,
    ContSrvResult_RemoveError = 45,
    ContSrvResult_MountError = 47,
    ContSrvResult_CreateDirectoryError = 49,
    ContSrvResult_StatusError = 51,
    ContSrvResult_OpenedForWriting = 55,
    ContSrvResult_OpenedForReading = 59,
    ContSrvResult_NotOpen = 61,
    ContSrvResult_ShareError = 63,
    ContSrvResult_TooLarge = 64,
};

// Types of content. From 23 on, each editor uses the numbers for types of its own in its project files.
enum _ContType : int {
    ContType_Void = 0,
    ContType_Multi = 1,
    ContType_Master = 2,
    ContType_Performance = 3,
    ContType_Voice = 4,
    ContType_Waveform = 5,
    ContType_Arpeggio = 6,
    ContType_Pattern = 7,
    ContType_Song = 8,
    ContType_PresetWaveform = 9,
    ContType_PresetArpeggio = 10,
    ContType_System = 13,
    ContType_SongChain = 15,
    ContType_PatternChain = 16,
    ContType_PatternMixing = 17,
    ContType_SongMixing = 18,
    ContType_WaveformData = 19,
    ContType_Demo = 20,
    ContType_MultiTemplate = 21,
    ContType_InitTemplate = 22,
};

// The two favourite marks of a voice.
enum _ContFavoriteFlag : int {
    ContFavoriteFlag_None = 0,
    ContFavoriteFlag_Both = 1,
    ContFavoriteFlag_First = 2,
    ContFavoriteFlag_Second = 3,
};

inline constexpr unsigned int ContentNumber_Void = 0xFFFFFFFF;
inline constexpr unsigned int ContentNumber_All = 0xFFFFFFFE;
inline constexpr unsigned int ContentNumber_Unused = 0xFFFFFFFD; // asks for a free number

inline constexpr unsigned int OpenMode_Read = 1;
inline constexpr unsigned int OpenMode_Write = 2;
inline constexpr unsigned int OpenMode_ReadWrite = 3;

inline constexpr unsigned int ProgressValue_End = 1000;
inline constexpr unsigned int ProgressValue_CancelEnd = 1001;
inline constexpr unsigned int ProgressValue_ErrorEnd = 1002;

inline constexpr unsigned int WaveId_Void = 0xFFFFFFFF;
inline constexpr unsigned int WaveAddress_Void = 0xFFFFFFFF;

// The name under which Work finds the content server.
inline constexpr char cmsName[] = "ContentServer";

struct _ContentInfo {
    _ContType type = ContType_Void;
    unsigned int number = ContentNumber_Void;
    std::string name; // category codes and name, joined by ":"
    _ContFavoriteFlag favoriteFlag = ContFavoriteFlag_None;
};

} // namespace ContSrv
