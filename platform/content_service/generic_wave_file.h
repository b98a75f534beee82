#pragma once

#include <string>

#include "com/api.h"
#include "content_service/content_types.h"

namespace ContSrv {

// A sample file of a common audio format. The file types derive from it.
class KV_API GenericWaveFile {
public:
    virtual ~GenericWaveFile() = default;

    std::string path;
    unsigned int progressId = 0;          // number by which the server knows whether the transfer was cancelled
    unsigned int remainingImageBytes = 0; // what readImage() or writeImage() still has to move

    unsigned char keyRangeLow = 0;
    unsigned char keyRangeHigh = 127;
    unsigned char velocityRangeLow = 1;
    unsigned char velocityRangeHigh = 127;
    unsigned char level = 127;
    unsigned char pan = 64;
    unsigned char rootKey = 60;
    unsigned char coarsePitch = 64;
    unsigned char finePitch = 64;
    unsigned short channelCount = 1;
    unsigned short bitsPerSample = 16;
    unsigned int sampleRate = 44100;
    unsigned char loopFraction = 0;
    unsigned int loopStart = 0; // in bytes; without a loop, start and end are the end of the sample data
    unsigned int loopEnd = 0;
    unsigned int sampleDataSize = 0; // in bytes, for all channels together

    // The number of bytes to transfer.
    virtual int imageSize() const = 0;
    // 1: the samples have the byte order of the wave memory.
    virtual int sampleByteOrder() const = 0;
    virtual _ContSrvResult initImageReadWrite() = 0;
    // Move up to "count" bytes, in whole samples, and set "count" to the number of moved bytes. 0: the end.
    virtual _ContSrvResult readImage(unsigned char* bytes, unsigned int& count) = 0;
    virtual _ContSrvResult writeImage(const unsigned char* bytes, unsigned int& count) = 0;
};

} // namespace ContSrv
