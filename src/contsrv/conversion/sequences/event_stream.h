#pragma once

#include "contsrv/conversion/sequences/track_writer.h"
#include "contsrv/conversion/source_reader.h"

namespace ContSrv {

// Reads the ticks of a step. Its status byte is 0x80 to 0xBF.
unsigned int readStep(SourceReader& source, unsigned char status);

// Converts the events of the previous series up to the end of their track.
_ContSrvResult convertEventStream(SourceReader source, TrackWriter& target);

// Writes a chunk with the events of a phrase or of a song's track.
_ContSrvResult writeNoteTrack(SourceReader source, ChunkWriter& target, const std::string& name);

} // namespace ContSrv
