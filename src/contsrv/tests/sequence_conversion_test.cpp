/*
 * Converts arpeggios, songs and patterns of the previous series and compares the outcome with
 * chunks written out by hand. The fixture cuts the converted bytes into chunks, each with four
 * letters, a length and a body, while small helpers build the expected names, times and tracks.
 * Tracks follow the style of MIDI files, with 480 ticks to a quarter note. Further tests feed in
 * wrong values, missing ends, cut sources and random damage, where the conversion has to fail
 * cleanly or at least stay within bounds.
 */
#include <random>

#include "contsrv/tests/old_sequences.h"

using namespace ContSrv;

namespace {

struct Chunk {
    std::string identifier;
    Bytes body;

    bool operator==(const Chunk&) const = default;
};

// GoogleTest finds this function through the namespace of Chunk, so both have to stay in the same
// one.
void PrintTo(const Chunk& chunk, std::ostream* stream)
{
    *stream << chunk.identifier << ' ' << testing::PrintToString(chunk.body);
}

class Sequences : public OldContents {
protected:
    // The converted chunks. Empty if the chunks' lengths don't match the content's size.
    std::vector<Chunk> chunks() const
    {
        std::vector<Chunk> found;
        for (std::size_t at = 0; at < converted.size();) {
            if (converted.size() - at < 8)
                return {};
            const unsigned char* head = converted.data() + at;
            // The first byte is widened before the shift; as an int, 0x80 << 24 would turn
            // negative and become a huge size.
            const std::size_t size = static_cast<std::size_t>(head[4]) << 24 | head[5] << 16 | head[6] << 8 | head[7];
            at += 8;
            // Compared with what is left instead of adding to the position, which a large length
            // could make overflow.
            if (size > converted.size() - at)
                return {};
            found.push_back({std::string(head, head + 4), Bytes(head + 8, head + 8 + size)});
            at += size;
        }
        return found;
    }
};

// A track of an arrangement, and a phrase on it.
Chunk trackChunk(unsigned char kind, unsigned char index)
{
    // Kind 0 carries the control phrases, 1 is one of the sixteen note tracks, and 3 belongs to an
    // arpeggio.
    return {"TRKa", {kind, 1, 1, index, 0, 0, 100, 0, 100, 0, 0, 100, 0, 100, 100, 0}};
}

Bytes name(const std::string& letters)
{
    // The length takes four bytes here, but only one in trackName(), which builds a MIDI event.
    return number(static_cast<unsigned int>(letters.size())) + text(letters);
}

Bytes ticks(unsigned int time)
{
    // The last two bytes are 480, the ticks of a quarter note.
    return Bytes{1} + number(time) + Bytes{0x01, 0xE0};
}

Chunk phraseChunk(const std::string& trackName, unsigned int start)
{
    return {"PHRa", number(0) + name(trackName) + ticks(start)};
}

Bytes trackName(const std::string& letters)
{
    return Bytes{0, 0xFF, 0x03, static_cast<unsigned char>(letters.size())} + text(letters);
}

const Bytes endOfTrack{0, 0xFF, 0x2F, 0};

} // namespace

TEST_F(Sequences, ConvertAnArpeggio)
{
    ASSERT_EQ(convert(&ContentConverter::convertArpeggio, arpeggio()), 1);
    // These 26 bytes and the 5 in front of them make up the length 31. Near the end are the 2
    // notes 60 and 62 with their values 10 and 20: the source's list stops at 0xFF, so 64 and 40
    // are left out.
    const Bytes rest{0xFF, 0, 0xFF, 0x0F, 0xFF, 7, 0xFF, 0xFF, 0xFF, 0xFF, 0,  0,  3,
                     0,    0, 6,    0,    0x7F, 0, 5,    2,    60,   10,   62, 20, 0};
    const Bytes first = number(31) + Bytes{0, 10, 1, 0x80, 6} + rest + trackName("A00:Up_Down")
                        + Bytes{0, 0x91, 60, 100, 0, 4} + endOfTrack;
    const Bytes third =
        number(31) + Bytes{0, 10, 1, 0x80, 2} + rest + trackName("A02:Up_Down") + Bytes{0x10, 0xFF, 0x2F, 0};
    // Empty tracks are dropped, but the others keep their index: the third is still A02, though
    // the header counts 2 tracks. The arpeggio ends after 2 measures of 6 eighths with 240 ticks
    // each, at 2880.
    const std::vector<Chunk> expected{
        {"PHhd", Bytes{0, 1, 0, 2, 0x01, 0xE0} + text("Up_Down")},
        {"ATrk", first},
        {"ATrk", third},
        {"ARPa", name("Up_Down") + Bytes{0, 0, 0, 1} + ticks(0) + ticks(2 * 6 * 240)
                     + Bytes{6, 3, 12, 8, 0xFF, 0xFF, 0xFF, 3, 0}},
        trackChunk(3, 0),
        phraseChunk("A00:Up_Down", 0),
        phraseChunk("A02:Up_Down", 0),
    };
    EXPECT_EQ(chunks(), expected);
}

TEST_F(Sequences, GiveTheTracksOfAnArpeggioOutputsOfTheirOwn)
{
    Bytes bytes = arpeggio();
    // The 4 skips the header's length. With these two bytes changed, the tracks 0 and 2 get 1 and
    // 3 in their last two bytes, their index plus one, instead of a common value.
    put(bytes, 4 + 17, {1, 0});
    ASSERT_EQ(convert(&ContentConverter::convertArpeggio, bytes), 1);
    const auto all = chunks();
    EXPECT_EQ(Bytes(all.at(1).body.begin() + 4, all[1].body.begin() + 8), Bytes({0, 0, 1, 1}));
    EXPECT_EQ(Bytes(all.at(2).body.begin() + 4, all[2].body.begin() + 8), Bytes({0, 0, 3, 3}));
}

TEST_F(Sequences, RefuseAnArpeggioThatTheyDoNotUnderstand)
{
    // Unsupported values give 35 and lengths beyond the data 43. Position 57 is the first track's
    // length, behind 4 + 53 bytes. Added to the position 61 in 32 bits, 0xFFFFFFF0 would wrap
    // around to 45 and seem to fit.
    const struct {
        const char* what;
        std::size_t position;
        Bytes bytes;
        int result;
    } faults[] = {
        {"a shorter header", 0, number(52), 35},
        {"a longer header", 0, number(54), 35},
        {"no beat", 4 + 11, {5 << 3 | 3}, 35},
        {"an unknown kind of track", 4 + 15, {27}, 35},
        {"a track that ends behind the data", 57, number(1000), 43},
        {"a track of almost four gigabytes", 57, number(0xFFFFFFF0), 43},
    };
    for (const auto& fault : faults) {
        Bytes bytes = arpeggio();
        put(bytes, fault.position, fault.bytes);
        EXPECT_EQ(convert(&ContentConverter::convertArpeggio, bytes), fault.result) << fault.what;
        EXPECT_EQ(converted, Bytes()) << fault.what;
    }
    Bytes noTrack = arpeggio();
    // Sixteen zeros make four track lengths of 0, and an arpeggio without a single track is
    // refused.
    put(noTrack, 57, Bytes(16));
    EXPECT_EQ(convert(&ContentConverter::convertArpeggio, noTrack), 35);
}

TEST_F(Sequences, ConvertEveryEvent)
{
    // Times and lengths of 130 come out as 0x81, 0x02, seven bits to a byte. Tempos are tenths of
    // a beat per minute, low seven bits first: 0x30, 9 is 9 * 128 + 48 = 1200, or 500000
    // microseconds a beat. A tempo of 0 becomes the same 120, and one too slow for three bytes is
    // held at 0xFFFFFF.
    const struct {
        Bytes source;
        Bytes target;
    } events[] = {
        {{0x00, 0x7F, 0xF7, 0xF8, 0xF0, 0xF2, 0xF4, 0xF2, 0xF9, 0xF2, 0xF2}, {}},
        {{0xC3, 60, 100}, {0, 0x91, 60, 100, 0, 3}},
        {{0xD1, 0x82, 60, 100}, {0, 0x91, 60, 100, 0, 0x81, 0x02}},
        {{0xE0, 1, 2, 3, 60, 100}, {0, 0x91, 60, 100, 0, 0x81, 0x82, 0x03}},
        {{0x81, 0xFD, 9, 0xA1, 2, 0xFD, 8, 0xFD, 7}, {1, 0xD0, 9, 0x81, 0x02, 0xD0, 8, 0, 0xD0, 7}},
        {{0xF3, 0x61, 1, 2, 3, 4}, {0, 0xB1, 1, 2, 3, 4}},
        {{0xF3, 0x20, 1, 2, 3, 4}, {0, 0xB2, 1, 2, 0xFF, 4}},
        {{0xF3, 0x40, 1, 2, 3, 4}, {0, 0xB2, 1, 2, 3, 0xFF}},
        {{0xF5, 0x30, 9}, {0, 0xFF, 0x51, 3, 0x07, 0xA1, 0x20}},
        {{0xF5, 1, 0}, {0, 0xFF, 0x51, 3, 0xFF, 0xFF, 0xFF}},
        {{0xF5, 0, 0}, {0, 0xFF, 0x51, 3, 0x07, 0xA1, 0x20}},
        {{0xF6, 0x43, 0xF2, 0xF7}, {0, 0xF0, 3, 0x43, 0xF2, 0xF7}},
        {{0xFA, 60, 1}, {0, 0xA0, 60, 1}},
        {{0xFB, 7, 100}, {0, 0xB0, 7, 100}},
        {{0xFC, 0, 1, 2, 3}, {0, 0xC0, 3}},
        {{0xFC, 1, 63, 2, 3}, {0, 0xC1, 3, 63, 2}},
        {{0xFE, 0, 64}, {0, 0xE0, 0, 64}},
        {{0xFF, 0xFF, 0xF2, 1, 0xFF}, {}},
    };
    for (const auto& event : events) {
        ASSERT_EQ(convert(&ContentConverter::convertSong, song(event.source + Bytes{0xF1})), 1);
        EXPECT_EQ(chunks().at(2), (Chunk{"NTrk", trackName("001:") + event.target + endOfTrack}));
    }
    EXPECT_EQ(convert(&ContentConverter::convertSong, song({0xFF, 0xF2})), 15);
}

// Without this a fault in one track would play, and take the time and memory of, all that follow.
TEST_F(Sequences, EndWithTheirTrackEvenIfItsEndIsMissing)
{
    // With three more bytes the track fills its block of 128 exactly, so the next track follows at
    // once and reading on would find an end there.
    const Bytes unfinished(125);
    const Bytes next{0xF2, 0xF7, 0xF2, 0xFF, 0xF2}; // would end each of them
    for (const Bytes& end : {Bytes{0, 0, 0}, Bytes{0xF6, 1, 2}, Bytes{0xFF, 0xFF, 1}, Bytes{0, 0xC1, 60}})
        EXPECT_EQ(convert(&ContentConverter::convertSong, song(unfinished + end, next)), 42);
}

TEST_F(Sequences, ConvertASong)
{
    // The first tempo replaces that of the song; the second measure of 3/8 begins with a tempo of its own.
    const Bytes tempos{0xF5, 0x58, 0x04, 0xF0, 9, 0xAF, 0, 0xA5, 0x50, 0xF5, 0x30, 0x09, 0x85, 0xF5, 0x58, 0x04, 0xF2};
    const Bytes meters{0xC0, 1, 0xF7, 0x80 | 2 << 3 | 2, 0xF0, 9, 0xC0, 1, 0xF7, 3 << 3 | 4, 0xF2};
    ASSERT_EQ(convert(&ContentConverter::convertSong, song({0xF2}, tempos, meters)), 1);
    // The changes of meter and tempo are merged by time, with the meter first if both fall
    // together. One measure of 4/4 is 1920 ticks, or 0x8F, 0x00, and one of 3/8 is 720, or 0x85,
    // 0x50.
    const Bytes control = trackName("C00:My_Song") + Bytes{0, 0xFF, 0x58, 4, 4, 2, 24, 8}
                          + Bytes{0, 0xFF, 0x51, 3, 0x0F, 0x42, 0x40} + Bytes{0x8F, 0x00, 0xFF, 0x58, 4, 3, 3, 12, 8}
                          + Bytes{0x85, 0x50, 0xFF, 0x58, 4, 4, 2, 24, 8} + Bytes{0, 0xFF, 0x51, 3, 0x07, 0xA1, 0x20}
                          + Bytes{5, 0xFF, 0x51, 3, 0x0F, 0x42, 0x40} + endOfTrack;
    std::vector<Chunk> expected{
        {"PHhd", Bytes{0, 1, 0, 2, 0x01, 0xE0} + text("My_Song")},
        {"CTrk", control},
        {"NTrk", trackName("001:") + endOfTrack},
        {"SNGa", name("My_Song") + Bytes{0, 0, 0}},
        trackChunk(0, 0),
        phraseChunk("C00:My_Song", 0),
    };
    for (unsigned char i = 0; i < 16; ++i) {
        expected.push_back(trackChunk(1, i));
        if (i == 1)
            expected.push_back(phraseChunk("001:", 0));
    }
    EXPECT_EQ(chunks(), expected);
}

TEST_F(Sequences, RefuseUnknownEventsOfTempoAndMeter)
{
    // The last two are valid in the meter track, just as 0xF5 below is valid in the tempo track;
    // neither track takes the other's events.
    for (const Bytes& tempos : {Bytes{0x00}, Bytes{0xF7, 28}, Bytes{0xC0, 1}})
        EXPECT_EQ(convert(&ContentConverter::convertSong, song({0xF2}, tempos)), 35);
    for (const Bytes& meters : {Bytes{0x81}, Bytes{0xF7, 3 << 3}, Bytes{0xF5, 1, 1}})
        EXPECT_EQ(convert(&ContentConverter::convertSong, song({0xF2}, {}, meters)), 35);
}

TEST_F(Sequences, ConvertAPattern)
{
    ASSERT_EQ(convert(&ContentConverter::convertPattern, pattern()), 1);
    // Adding 100 and cutting off the first digit gives two digits: 7 becomes 107 and then "07".
    const auto sectionName = [](unsigned int i) { return "C" + std::to_string(100 + i).substr(1) + ":Groove"; };
    // Section 1 has two measures, the others one of 1920 ticks, and a free measure follows each
    // section. So section 1 runs from 3840 to 7680 and section 2 starts at 9600.
    const auto start = [](unsigned int i) { return i < 2 ? i * 3840 : (i * 2 + 1) * 1920; };
    const auto end = [&](unsigned int i) { return start(i) + (i == 1 ? 3840 : 1920); };

    std::vector<Chunk> expected{{"PHhd", Bytes{0, 1, 0, 18, 0x01, 0xE0} + text("Groove")}};
    for (unsigned int i = 0; i < 16; ++i) {
        const Bytes tempo = i == 0 ? Bytes{0, 0xFF, 0x51, 3, 0x07, 0xA1, 0x20} : Bytes();
        expected.push_back(
            {"CTrk", trackName(sectionName(i)) + Bytes{0, 0xFF, 0x58, 4, 4, 2, 24, 8} + tempo + endOfTrack});
    }
    expected.push_back({"NTrk", trackName("007:Bass_1") + Bytes{0, 0x91, 40, 90, 0, 1} + endOfTrack});
    // Phrase 9 is converted though no section plays it. Phrase 8, which the sections name but the
    // pattern lacks, leaves no trace.
    expected.push_back({"NTrk", trackName("009:") + endOfTrack});
    expected.push_back({"PTNa", name("Groove") + Bytes{0, 0, 0, 16}});
    // Appends to the chunk added last, so this has to run before the next push_back.
    for (unsigned int i = 0; i < 16; ++i)
        expected.back().body = expected.back().body + ticks(start(i)) + ticks(end(i));
    expected.push_back(trackChunk(0, 0));
    for (unsigned int i = 0; i < 16; ++i)
        expected.push_back(phraseChunk(sectionName(i), start(i)));
    for (unsigned char i = 0; i < 16; ++i) {
        expected.push_back(trackChunk(1, i));
        if (i == 1) {
            // The phrase is stored once and placed twice, at the starts of sections 0 and 1.
            expected.push_back(phraseChunk("007:Bass_1", 0));
            expected.push_back(phraseChunk("007:Bass_1", 3840));
        }
    }
    EXPECT_EQ(chunks(), expected);

    Bytes noBeat = pattern();
    // The fault is in the last section, so nothing may be put out even when all before it was in
    // order.
    put(noBeat, 1024 + 600 + 15 * 66, {3 << 3});
    EXPECT_EQ(convert(&ContentConverter::convertPattern, noBeat), 35);
    EXPECT_EQ(converted, Bytes());
}

TEST_F(Sequences, SurviveDamagedSources)
{
    // Any source shorter than needed must be refused. The pattern can do without its last 32
    // bytes.
    const struct {
        Conversion conversion;
        Bytes bytes;
        std::size_t needed;
    } sources[] = {
        {&ContentConverter::convertArpeggio, arpeggio(), arpeggio().size()},
        {&ContentConverter::convertSong, song({0xC1, 60, 1, 0xF2}, {0xF5, 1, 1, 0xF2}, {0xF7, 28, 0xF2}), 564},
        {&ContentConverter::convertPattern, pattern(), pattern().size() - 32},
    };
    // Has its default seed, so each run damages the same bytes and a failure can be repeated.
    std::minstd_rand random;
    for (const auto& source : sources) {
        for (std::size_t size = 0; size < source.needed; ++size) {
            const int result = convert(source.conversion, Bytes(source.bytes.begin(), source.bytes.begin() + size));
            EXPECT_TRUE(result == 42 || result == 43) << size << " bytes gave " << result;
        }
        for (int i = 0; i < 3000; ++i) {
            Bytes damaged = source.bytes;
            for (int k = 0; k < 8; ++k)
                damaged[random() % damaged.size()] = static_cast<unsigned char>(random() >> 8);
            // The result is not checked, since damaged bytes can still form a valid source. What
            // counts is that the conversion returns and its output stays small.
            convert(source.conversion, damaged);
            EXPECT_LT(converted.size(), 20000u);
        }
    }
}
