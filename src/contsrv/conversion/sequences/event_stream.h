#pragma once

#include "contsrv/conversion/sequences/track_writer.h"
#include "contsrv/conversion/source_reader.h"

namespace ContSrv {

// The ticks of a step, which a status byte from 0x80 to 0xBF begins.
unsigned int readStep(SourceReader& source, unsigned char status);

// Converts the events of the previous series up to the end of their track.
_ContSrvResult convertEventStream(SourceReader source, TrackWriter& target);

// Writes a chunk with the events of a phrase or of a song's track.
_ContSrvResult writeNoteTrack(SourceReader source, ChunkWriter& target, const std::string& name);

} // namespace ContSrv
