#pragma once

#include "contsrv/project_files/voice_types.h"

// A file of the previous series has two chunks for each type of content: the list of its entries ("E" and the
// type's name) and their data ("D" and the name).
namespace ContSrv {

struct ChunkKind {
    _ContType type;
    char name[4];
};

inline constexpr ChunkKind chunkKinds[] = {
    {ContType_Master, "MST"},
    {ContType_Performance, "PFM"},
    {ContType_Voice, "NVC"},
    {ContType_Waveform, "WFM"},
    {ContType_Arpeggio, "ARP"},
    {ContType_Pattern, "PTN"},
    {ContType_Song, "SNG"},
    {ContType_System, "SYS"},
    {ContType_SongChain, "SCH"},
    {ContType_PatternChain, "PCH"},
    {ContType_PatternMixing, "PMT"},
    {ContType_SongMixing, "SMT"},
    {CordaType::DrumVoice, "DVC"},
    {CordaType::MixingVoice, "MXV"},
    {CordaType::PatternSampleVoice, "PPT"},
    {CordaType::SongSampleVoice, "PST"},
};

// Identifiers have four characters. Void for an identifier of no known type.
_ContType typeOfChunk(const unsigned char* identifier);
bool isChunk(const unsigned char* identifier, char letter, _ContType type);

} // namespace ContSrv
