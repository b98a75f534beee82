/*
 * Holds the fixed rules by which contents are stored: a table from type to folder, file name
 * ending and owners, and the number ranges of the voices. File names are made and parsed by the
 * same rule, so that one reverses the other. The bank of the current multi's mixing voices lies
 * outside the user's banks; its numbers must be turned into real mixing voice numbers before
 * isUserVoiceNumber() can accept them.
 */
#include "content_service/catalogs/content_kinds.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace ContSrv {

namespace {

// User and preset waveforms share a folder name and an ending but have different owners; arpeggios
// do the same. Only voices have both owners under one type.
constexpr ContentKind kinds[] = {
    {ContType_Multi, "multi", "-Multi.mlt", false, true},
    {ContType_Master, "master", "-Master.mst", false, true},
    {ContType_Performance, "performance", "-Performance.pfm", false, true},
    {ContType_Voice, "voice", "-Voice.vce", true, true},
    {ContType_Waveform, "waveform", "-Waveform.wfm", false, true},
    {ContType_Arpeggio, "arpeggio", "-Arpeggio.arp", false, true},
    {ContType_Pattern, "pattern", "-Pattern.ptn", false, true},
    {ContType_Song, "song", "-Song.sng", false, true},
    {ContType_PresetWaveform, "waveform", "-Waveform.wfm", true, false},
    {ContType_PresetArpeggio, "arpeggio", "-Arpeggio.arp", true, false},
    {ContType_System, "system", "-System.sys", false, true},
    {ContType_SongChain, "songchain", "-SongChain.sch", false, true},
    {ContType_PatternChain, "patternchain", "-PatternChain.pch", false, true},
    {ContType_PatternMixing, "patternmixing", "-PatternMixing.pmt", false, true},
    {ContType_SongMixing, "songmixing", "-SongMixing.smt", false, true},
    {ContType_Demo, "demo", "-Demo.mlt", true, false},
    {ContType_MultiTemplate, "template", "-Template.mlt", true, false},
    {ContType_InitTemplate, "inittemplate", "-Template.mlt", true, false},
};

struct VoiceBank {
    unsigned int first;
    unsigned int last;
};

constexpr VoiceBank userVoiceBanks[] = {
    {0x3F0800, 0x3F087F}, {0x3F0900, 0x3F097F}, {0x3F0A00, 0x3F0A7F}, // normal voices
    {0x3F2800, 0x3F281F},                                             // drum voices
    {0x3F8000, 0x3FFFFF},                                             // mixing and sample voices
};

} // namespace

const ContentKind* findContentKind(_ContType type)
{
    const auto* kind = std::ranges::find(kinds, type, &ContentKind::type);
    return kind == std::end(kinds) ? nullptr : kind;
}

std::string makeContentFileName(const ContentKind& kind, unsigned int number)
{
    char digits[16];
    // Three digits are the minimum, not the limit: 1000 gives "1000-Multi.mlt".
    std::snprintf(digits, sizeof(digits), kind.type == ContType_Voice ? "%06X" : "%03u", number);
    return digits + std::string(kind.fileNameEnd);
}

unsigned int parseContentFileName(const ContentKind& kind, const std::string& name)
{
    const auto number =
        static_cast<unsigned int>(std::strtoul(name.c_str(), nullptr, kind.type == ContType_Voice ? 16 : 10));
    // strtoul() stops at the first character that isn't a digit, so the name is built again and
    // compared. "5-Multi.mlt" yields 5, but 5 makes "005-Multi.mlt", so the name is refused.
    // Lower-case hex digits fail in the same way.
    return makeContentFileName(kind, number) == name ? number : ContentNumber_Void;
}

bool isUserVoiceNumber(unsigned int number)
{
    return std::ranges::any_of(userVoiceBanks,
                               [=](const VoiceBank& bank) { return number >= bank.first && number <= bank.last; });
}

unsigned int makeMixingVoiceNumber(unsigned int multi, unsigned int part)
{
    // Part 3 of multi 2 is 0x3F8080 + 0x200 + 3 = 0x3F8283.
    return 0x3F8080 + 0x100 * multi + part;
}

bool isMixingVoiceNumber(unsigned int number)
{
    // The low byte must be 0x80 to 0x8F: 0x3F8283 passes, 0x3F8293 doesn't.
    return number >= 0x3F8080 && number <= 0x3FFFFF && (number & 0xFF) >= 0x80
           && (number & 0xFF) < 0x80 + MixingVoicesPerMulti;
}

bool isMixingVoiceBank(unsigned int number)
{
    return number >= 0x3F3C00 && number < 0x3F3C00 + MixingVoicesPerMulti;
}

} // namespace ContSrv
