#pragma once

#include <vector>

#include "content_service/data.h"

namespace ContSrv {

// Where the samples of one wave block are: in a project file, and in the device.
struct WaveBlock {
    unsigned int size = 0;
    unsigned int waveId = WaveId_Void;
    unsigned int waveAddress = WaveAddress_Void;
};

// A waveform: the keybanks that spread its samples over the keyboard.
class KV_API WaveformData : public Data {
public:
    static constexpr unsigned int MaximumKeybankSum = 128;

    // Fields such as byte7 and words have no meaning here. They are only copied.
    struct Keybank {
        unsigned char keyRangeLow = 0;
        unsigned char keyRangeHigh = 0;
        unsigned char velocityRangeLow = 0;
        unsigned char velocityRangeHigh = 0;
        unsigned char level = 0;
        unsigned char pan = 0;
        unsigned char byte7 = 0;
        unsigned char byte8 = 0;
        unsigned char rootKey = 0;
        unsigned char coarsePitch = 0;
        unsigned char finePitch = 0;
        unsigned char channelCount = 0; // 1 mono, 2 stereo
        unsigned char byte13 = 0;
        unsigned char byte14 = 0;
        unsigned char byte15 = 0;
        unsigned char loopFraction = 0;
        unsigned char byte17 = 0;
        unsigned char byte18 = 0;
        unsigned char byte19 = 0;
        unsigned char byte20 = 0;
        unsigned short words[6] = {};
        unsigned int sampleRate = 0;
        unsigned int sampleStart = 0;
        unsigned int loopStart = 0;
        unsigned int loopEnd = 0;
        unsigned int sampleDataSize = 0;
        unsigned int waveAddressLeft = 0;
        unsigned int waveAddressRight = 0;
        unsigned int waveIdLeft = 0;
        unsigned int waveIdRight = 0;
    };

    WaveformData();
    // Reads the payload of a waveform's file. Other data give a waveform without keybanks.
    explicit WaveformData(const Data& data);

    unsigned int getKeybankSum() const;
    unsigned int getFreeKeybankSum() const { return MaximumKeybankSum - getKeybankSum(); }
    // Empty: there is no keybank with this index. NoFreeKeybank: the waveform can't take another keybank.
    _ContSrvResult getKeybank(unsigned int index, Keybank& keybank);
    _ContSrvResult setKeybank(unsigned int index, const Keybank& keybank);
    _ContSrvResult insertKeybank(unsigned int index, const Keybank& keybank);
    _ContSrvResult addKeybank(const Keybank& keybank) { return insertKeybank(getKeybankSum(), keybank); }
};

} // namespace ContSrv
