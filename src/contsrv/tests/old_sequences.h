#pragma once

#include "contsrv/tests/old_contents.h"

// Arpeggio types, songs and patterns as the previous series keeps them.

// A 6/8 arpeggio of two measures. Its first track goes on behind its end, the second and the fourth are empty.
inline Bytes arpeggio()
{
    Bytes header = Bytes{0, 0, 0} + text("Up/Down ") + Bytes{5 << 3 | 2, 1, 2, 0, 17, 0, 0, 3};
    header.resize(53);
    put(header, 19, {60, 62, 0xFF, 64});
    put(header, 35, {10, 20, 30, 40});
    put(header, 51, {5, 7});
    return number(53) + header + number(6) + Bytes{0xC4, 60, 100, 0xF2, 0xFD, 1} + number(0) + number(2)
           + Bytes{0x90, 0xF1} + number(0);
}

// A song whose only track, its second one, has the given events.
inline Bytes song(const Bytes& events, const Bytes& tempoTrack = {}, const Bytes& meterTrack = {})
{
    const auto blocks = [](const Bytes& track) { return static_cast<unsigned char>((track.size() + 127) / 128); };
    Bytes bytes(128);
    put(bytes, 32, text("My:Song   "));
    put(bytes, 86, {0, blocks(tempoTrack), 0, blocks(meterTrack)});
    put(bytes, 94, {0, blocks(events)});
    for (const Bytes& track : {events, tempoTrack, meterTrack}) {
        const std::size_t end = bytes.size() + blocks(track) * 128u;
        put(bytes, bytes.size(), track);
        bytes.resize(end);
    }
    put(bytes, bytes.size() + 48, {0x04, 0xB0, 0, 0});
    return bytes;
}

// A pattern of 4/4 with the phrases 7 and 9. Sections 0 and 1 play phrase 7 on track 2, and name one that is not there.
inline Bytes pattern()
{
    Bytes bytes(640);
    put(bytes, 32, text("Groove    "));
    put(bytes, 128 + 7 * 2, {0, 2, 0, 0, 0, 1});
    put(bytes, 640, text("Bass/1  "));
    put(bytes, 640 + 26, {0xC1, 40, 90, 0xF2});
    put(bytes, 896, text("        "));
    put(bytes, 896 + 26, {0xF2});
    const std::size_t end = 1024;
    put(bytes, end + 48, {0x04, 0xB0});
    for (unsigned int i = 0; i < 16; ++i)
        put(bytes, end + 600 + i * 66, {3 << 3 | 4, static_cast<unsigned char>(i == 1)});
    for (const std::size_t section : {end + 600, end + 666}) {
        put(bytes, section + 2, {0, 0xF8, 0xF8});
        put(bytes, section + 18, {7, 7, 8});
    }
    bytes.resize(end + 600 + 16 * 66);
    return bytes;
}
