/*
 * Builds files of older devices byte by byte, next to a document of the editor's own, and reads
 * them in two ways. Single voices are listed and taken from a file on disk by their number, while
 * whole documents are loaded from a stream by their kind. The small builders feed each other:
 * voices go into a voice file, and withMulti adds the multi's data at its end. The tests then
 * compare names, parameter values and bytes, also after input that has to be refused.
 */
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

#include "console/assistants/p9d_conversion.h"
#include "console/frame/application_object.h"
#include "console/tests/simulated_device.h"
#include "support/corda_files.h"
#include "support/witness.h"
#include "utilities/document.h"

namespace {

using NS_Utilities::damagedDocument;
using Places = std::map<std::size_t, std::string>; // bytes by where they stand

// The multi's data take up the last 1614 bytes of a file.
constexpr std::size_t multiDataSize = 1614;

// Overwrites as many bytes as each entry has, so the length stays the same as long as the entries
// fit in. The map goes through the places in rising order, so where two overlap, the later place
// wins. Bytes with a zero among them need a string of explicit length, or they would end there.
std::string bytesAt(std::string file, const Places& places)
{
    for (const auto& [place, bytes] : places)
        file.replace(place, bytes.size(), bytes);
    return file;
}

// The name must keep within 12 characters, as the two bytes at 12 are written over it. The byte at
// 0x53 is the volume that play() reads back, such as 101.
std::string normalVoice(const std::string& name, char volume)
{
    return bytesAt(std::string(948, '\0'), {{0, name}, {12, "\1\1"}, {0x53, {volume}}});
}

// Unlike in a normal voice, the volume stands at 0x52, one byte earlier.
std::string drumVoice(const std::string& name, char volume)
{
    return bytesAt(std::string(5065, '\0'), {{0, name}, {12, "\1\1"}, {0x52, {volume}}});
}

// A file with voices of the previous series' keyboards.
std::string voiceFile(std::vector<CordaFiles::Item> normalVoices = {
                          {"Old Piano", 0x80005, normalVoice("Old Piano", 101)},
                          {"Old Organ", 0x90007, normalVoice("Old Organ", 102)}})
{
    std::string file =
        CordaFiles::makeProject({{"NVC", normalVoices}, {"DVC", {{"Old Kit", 3, drumVoice("Old Kit", 90)}}}});
    // Fills the file up with zeros to the size that a voice file must have.
    file.resize(522624);
    return file;
}

// The size is that of the finished file. With 524750, the voices are padded to 523136 bytes, which
// is 512 more than voiceFile() gives, and the 1614 bytes of the multi follow. The places in multi
// count from the beginning of the multi.
std::string withMulti(std::string file, std::size_t size, const Places& multi = {})
{
    file.resize(size - multiDataSize);
    return file + bytesAt(std::string(multiDataSize, '\0'), multi);
}

// A file with voices of the previous series' unit without a keyboard, which has three banks.
std::string unitVoiceFile()
{
    // The banks follow each other, with 128 voices of 952 bytes in each: voice(1, 7) is 8192 + 952
    // * 135 = 136712. The drum kits begin where the third bank ends, at 8192 + 952 * 384 = 373760.
    const auto voice = [](int bank, int program) { return std::size_t(8192 + 952 * (128 * bank + program)); };
    const std::size_t kit = 373760 + 4138 * 3;
    // The voices are cut to 312 bytes and the kit to 265, because in this form 4 more bytes lie
    // before what follows. The elements therefore start at 316 and the keys at 269.
    return bytesAt(std::string(551424, '\0'), {
                                                  {0, "Z1488 VCE V1.00"},
                                                  {voice(0, 5), normalVoice("Unit One", 101).substr(0, 312)},
                                                  {voice(1, 7), normalVoice("Unit Two", 102).substr(0, 312)},
                                                  {voice(2, 9), normalVoice("Unit Three", 103).substr(0, 312)},
                                                  {voice(2, 9) + 316 + 159, "ABCDEFGHIJKLMNOPQRSTUVWXYZ"},
                                                  {kit, drumVoice("Unit Kit", 91).substr(0, 265)},
                                                  {kit + 269 + 50, "abcdefgh"},
                                                  {kit + 269 + 100, std::string("abcdefgh\0\5k", 11)},
                                              });
}

class ImportingTest : public testing::Test {
protected:
    QString write(const QString& name, const std::string& bytes)
    {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes.data(), static_cast<qint64>(bytes.size()));
        return file.fileName();
    }

    // Writes a voice back to its place under a name that can be recognized, then saves. The voice
    // is the one that importing finds as 0x3F0805. The editor's memory stays changed by this.
    std::string ownDocument()
    {
        QByteArray voice, document;
        memory.readContentData(&voice, 8, 5);
        memory.writeContentData("16:256:Own Voice", voice, 8, 5);
        EXPECT_TRUE(memory.saveDocumentData(&document));
        return document.toStdString();
    }

    // What the third part plays after it has chosen the voice.
    std::string play(int bankLsb, int program)
    {
        constexpr int part = 2;
        constexpr ValueAddress name{"kVoiceCommon/kName"};
        // Chooses the voice by program change, so the result shows what really reaches the part
        // and not just what was stored. It is the name and the volume, as in "Old Piano 101".
        memory.changePartProgram(part, 63, bankLsb, program, true, false);
        QString text;
        memory.MAPI_getStringParam(name.element, name.parameter, part, text);
        return text.toStdString() + " " + std::to_string(memory.value("kVoiceCommonParam8/kVolume", part));
    }

    // Tests the document and then loads it, whatever the test said, since loading must refuse the
    // same documents. The result is that of the test; of the loading, only success or failure is
    // compared.
    HRESULT open(int kind, const std::string& document)
    {
        const QByteArray bytes = QByteArray::fromStdString(document);
        QDataStream stream(bytes);
        const HRESULT tested = memory.applicationObject()->DSL_loadTest(stream, kind);
        // Testing has read from the stream, so loading must start again at the beginning.
        stream.device()->seek(0);
        const HRESULT loaded = memory.applicationObject()->DSL_loadViaStream(stream, kind);
        EXPECT_EQ(loaded == S_OK, tested == S_OK);
        return tested;
    }

    // The order matters: memory refers to an object inside framework, which must be made before
    // it.
    QTemporaryDir folder;
    Framework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(ImportingTest, TakesVoicesFromEveryKindOfFile)
{
    const std::string own = ownDocument();
    // A number is made of bank MSB, bank LSB and program, one byte each: 0x3F2803 is 63, 40 and 3.
    // The files of the previous series leave out the MSB, so that an item 0x90007 is found as
    // 0x3F0907.
    const struct {
        const char* file;
        std::string bytes;
        unsigned number;
        std::string listed;
        std::string played;
    } cases[] = {
        {"own.K1D", own, 0x3F0805, "16:256:Own Voice", ""},
        {"keyboard.k0d", own, 0x3F0805, "16:256:Own Voice", ""},
        {"all.K0B", own, 0x3F0805, "16:256:Own Voice", ""},
        {"voices.P7D", voiceFile(), 0x3F0805, "0:256:Old Piano", "Old Piano 101"},
        {"voices.p7d", voiceFile(), 0x3F0907, "0:256:Old Organ", "Old Organ 102"},
        {"older.n2d", withMulti(voiceFile(), 524676), 0x3F0805, "0:256:Old Piano", "Old Piano 101"},
        {"multi.N4D", withMulti(voiceFile(), 524750), 0x3F2803, "0:256:Old Kit", "Old Kit 90"},
        {"unit.P9D", unitVoiceFile(), 0x3F0805, "0:256:Unit One", "Unit One 101"},
        {"unit.p9d", unitVoiceFile(), 0x3F0907, "0:256:Unit Two", "Unit Two 102"},
        {"unit.P9D", unitVoiceFile(), 0x3F0A09, "0:256:Unit Three", "Unit Three 103"},
        {"unit.n3d", withMulti(unitVoiceFile(), 553550), 0x3F2803, "0:256:Unit Kit", "Unit Kit 91"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.file);
        const QString path = write(one.file, one.bytes);
        std::map<unsigned, std::string> names;
        QByteArray voice;
        ASSERT_EQ(memory.importFileEntries(path, &names), S_OK);
        EXPECT_EQ(names[one.number], one.listed);
        ASSERT_EQ(memory.importFileEntry(path, static_cast<int>(one.number), &voice), S_OK);
        // The editor's own voice is not played, as its entry has no expected sound.
        if (one.played.empty())
            continue;
        // Drum voices have LSB 40, which is 0x28, so their numbers begin at 0x3F2800. They are
        // written to bank 14, which a part reaches with LSB 40; normal voices go to bank 10,
        // reached with LSB 10.
        const bool isDrum = one.number >= 0x3F2800;
        ASSERT_EQ(memory.writeContentData(one.listed.c_str(), voice, isDrum ? 14 : 10, 20), S_OK);
        EXPECT_EQ(play(isDrum ? 40 : 10, 20), one.played);
    }
}

TEST_F(ImportingTest, TellsWhatCannotBeRead)
{
    const std::string own = ownDocument();
    std::string blank = unitVoiceFile();
    // The unit's mark has 15 characters, and the zero behind it belongs to what is recognized. A
    // space in its place makes the file an unknown one.
    blank[15] = ' ';
    // E_FAIL stands for files whose ending or beginning does not fit, and damagedDocument for
    // those that are recognized but cut, too long or without content. The ending may be in
    // capitals or small letters, but not mixed. The long N4D file has just one byte more than the
    // 524750 allowed.
    const struct {
        const char* file;
        std::string bytes;
        HRESULT result;
    } cases[] = {
        {"mixed.K1d", own, E_FAIL},
        {"text.txt", own, E_FAIL},
        {"renamed.P7D", own, E_FAIL},
        {"renamed.K1D", voiceFile(), E_FAIL},
        {"renamed.P9D", voiceFile(), E_FAIL},
        {"blank.P9D", blank, E_FAIL},
        {"cut.K1D", own.substr(0, own.size() - 1), damagedDocument},
        {"zeros.P7D", std::string(522624, '\0'), damagedDocument},
        {"cut.P7D", voiceFile().substr(0, 600), damagedDocument},
        {"long.N4D", withMulti(voiceFile(), 524751), damagedDocument},
        {"cut.P9D", unitVoiceFile().substr(1), E_FAIL},
        {"long.P9D", unitVoiceFile() + "x", damagedDocument},
        {"cut.N3D", unitVoiceFile(), damagedDocument},
    };
    std::map<unsigned, std::string> names;
    // A mark that has to survive every failed import, as these must not touch the caller's data.
    QByteArray voice = "as before";
    for (const auto& [file, bytes, result] : cases) {
        const QString path = write(file, bytes);
        EXPECT_EQ(memory.importFileEntries(path, &names), result) << file;
        EXPECT_TRUE(names.empty()) << file;
        EXPECT_EQ(memory.importFileEntry(path, 0x3F0805, &voice), E_FAIL) << file;
    }
    EXPECT_EQ(memory.importFileEntries(folder.filePath("none.K1D"), &names), E_FAIL);

    // No such voice, two of them, and one that ends too early.
    const QString path = write("voices.P7D", voiceFile({{"Twice", 1, normalVoice("Twice", 1)},
                                                        {"Twice", 1, normalVoice("Twice", 1)},
                                                        {"Short", 2, normalVoice("Short", 1).substr(0, 900)}}));
    // Listing succeeds although some voices cannot be used. It is taking a single one that fails.
    EXPECT_EQ(memory.importFileEntries(path, &names), S_OK);
    for (const int number : {0x3F0805, 0x3F0801, 0x3F0802})
        EXPECT_EQ(memory.importFileEntry(path, number, &voice), E_FAIL) << number;
    EXPECT_EQ(voice, "as before");
}

// The unit has three banks and the keyboards' form has two, so the conversion gives two images.
// The first holds banks one and two; in the second, the third bank takes the place of the first,
// while bank two and the kits are there again.
TEST(UnitVoices, StandWhereTheKeyboardsEditorLooksForThem)
{
    const std::string file = unitVoiceFile();
    const auto converted = convertP9DToP7D({reinterpret_cast<const unsigned char*>(file.data()), file.size()});
    ASSERT_TRUE(converted);
    const auto at = [&](int image, std::size_t place, std::size_t size) {
        return std::string(reinterpret_cast<const char*>(&(*converted)[image][place]), size);
    };
    using CordaFiles::number32;
    // Fills a block's head of 32 bytes after the four letters and the size, 4 + 4 + 24. An unused
    // entry also has 32 bytes: 8 zeros, 4 for the offset and 20 of these.
    const std::string filler(24, '\xFF');
    const std::size_t third = 39712 + 960 * 9; // the voice that the second image has in the first bank
    // Kit 3 starts at 286528 + 5072 * 3 = 301744, and its keys 265 bytes later, without the 4
    // extra bytes of the unit's form. A key with two zeros after its eight letters comes out with
    // 0x3F and 0x10 there, while one with 0 and 5 is left alone.
    const std::size_t keys = 286528 + 5072 * 3 + 265;
    // Offsets count from the start of their block. The block at 31488 has a head of 32 bytes and
    // 256 entries of 32, so its first voice lies at 31488 + 8224 = 39712, and the others follow
    // every 960 bytes. In the row of letters from the second image, those that remain were copied,
    // and the others show which bytes the conversion changes.
    const struct {
        int image;
        std::size_t place;
        std::string bytes;
    } expected[] = {
        {0, 0, "Z1462 VCE EDITORVer 01.00       " + std::string(16, '\0') + "JSFC" + std::string(76, '\0')},
        {0, 128, "EROT" + number32(512) + "ENVC" + number32(576)},
        {0, 200, "DWFM" + number32(522592) + std::string(4, '\0')},
        {0, 576, "ENVC" + number32(8224) + filler},
        {0, 8800, "EDVC" + number32(1056) + filler},
        {0, 16032, "EWFM" + number32(32) + filler},
        {0, 31488, "DNVC" + number32(253984) + filler},
        {0, 285472, "DDVC" + number32(163360) + filler},
        {0, 608 + 32 * 5,
         "Unit One" + std::string(8, '\0') + number32(0x80005) + number32(948) + number32(32 + 32 * 5) + number32(0)},
        {0, 608 + 32 * (128 + 7), "Unit Two" + std::string(8, '\0') + number32(0x90007)},
        {0, 8832 + 32 * 3,
         "Unit Kit" + std::string(8, '\0') + number32(3) + number32(5065) + number32(32 + 32 * 3) + number32(0)},
        {0, 31520 + 32 * 255, std::string(8, '\0') + number32(8224 + 960 * 255) + filler.substr(4)},
        {0, 285504 + 32 * 31, std::string(8, '\0') + number32(1056 + 5072 * 31) + filler.substr(4)},
        {0, 39712 + 960 * 5, "Unit One"},
        {0, 39712 + 960 * 5 + 52, "\2"},
        {0, 286528 + 5072 * 3 + 52, "\2"},
        {0, keys + 50, "abcdefgh\x3F\x10"},
        {0, keys + 100, std::string("abcdefgh\0\5k", 11)},
        {1, 608 + 32 * 9, "Unit Three" + std::string(6, '\0') + number32(0x80009)},
        {1, 608 + 32 * (128 + 7), "Unit Two"},
        {1, third + 82 + 230 + 159, std::string("A\0\1DE\1\1\0IJKLMNOPQRS\x7F\x7FVW\0YZ", 26)},
        {1, 286528 + 5072 * 3, "Unit Kit"},
    };
    for (const auto& [image, place, bytes] : expected)
        EXPECT_EQ(at(image, place, bytes.size()), bytes) << image << " at " << place;
}

namespace {

// Where the multi's data begin in the two forms.
struct MultiLayout {
    int documentKind;
    // A function and not a string, so that the layouts can be constexpr.
    std::string (*voices)();
    std::size_t size;
    // This place and the next count from the beginning of the multi's data, not of the file.
    std::size_t masterEq;
    std::size_t parts;
};
// voiceFile takes a parameter, even if it has a default, so a lambda without one stands in for it.
constexpr MultiLayout keyboards{2, [] { return voiceFile(); }, 524750, 242, 365};
constexpr MultiLayout unit{3, unitVoiceFile, 553550, 174, 229};

// The arpeggio plays its third type, for the sixth part.
std::string multiPartDocument(const MultiLayout& form, const Places& changes = {})
{
    // Each part has 58 bytes. The sixth, number 5, begins at 365 + 290 = 655 for the keyboards and
    // at 229 + 290 = 519 for the unit.
    const auto part = [&](int number) { return form.parts + 58 * static_cast<std::size_t>(number); };
    // Five types as pairs of bytes, from (1, 1) to (1, 5). The pair (1, 3) at place 20 says which
    // of them is played, and that is how the index becomes 2.
    const std::string types("\1\1\1\2\1\3\1\4\1\5");
    Places multi{
        {0, "Old Stage "},
        {17, "\x09\1"},
        {20, "\1\3"},
        {22, "\1"},
        {24, "\4"},
        {32, "\2"},
        {34, "\1\2"},
        {42, types},
        {69, "\x21\x22"},
        {88, "\x11\x12\x13\x15\x14"},
        {98, "\4\2"},
        {form.masterEq, std::string("\x41\x10\x05\1\x42\x11\x06\1\x43\x12\x07\0\x44\x13\x08\0\x45\x1E\x09\1", 20)},
        {part(0), "\x3F\6\5"},
        {part(1), "\x3F\x28\3"},
        {part(2), "\x3F\x09\1"},
        {part(3), "\x3F\3\x1B"},
        {part(4), "\x3F\x08\x09"},
        {part(5) + 3, "\x10"},
        {part(5) + 13, "\x4D"},
        {part(5) + 16, "\x07\x09"},
        {part(5) + 31, "\x26"},
        {part(5) + 33, "\x03"},
        {part(5) + 46, "\1\x02\x46"},
        {part(6) + 3, "\x05"}};
    // A change at a place that is already listed replaces the whole entry, so it must name exactly
    // the same place to take effect instead of it.
    for (const auto& [place, bytes] : changes)
        multi[place] = bytes;
    return withMulti(form.voices(), form.size, multi);
}

struct Expected {
    ValueAddress address;
    int part;
    int value;
};

void expectValues(EditorMemory& memory, std::initializer_list<Expected> expected)
{
    for (const auto& [address, part, value] : expected)
        EXPECT_EQ(memory.value(address, part), value)
            << address.element << "/" << address.parameter << " of part " << part;
}

} // namespace

TEST_F(ImportingTest, OpensMultiPartDocuments)
{
    for (const MultiLayout& form : {keyboards, unit}) {
        SCOPED_TRACE(form.documentKind);
        const bool isOfUnit = form.documentKind == unit.documentKind;
        // Starts in voice mode, so that multi mode afterwards can only come from the document.
        memory.setValue("kEditorState/kMode", VoiceMode);
        setEditorMode(memory.core(), VoiceMode);
        ASSERT_EQ(open(form.documentKind, multiPartDocument(form)), S_OK);
        // Some values are joined from two bytes: 1 and 2 give 128 + 2 = 130 for the low frequency,
        // and 7 and 9 give 0x79 for the detune. The controller numbers at place 88 have foot
        // controller 2 before 1, hence 0x15 and 0x14. Bank LSB 6 becomes 8. An LSB of 8 becomes 10
        // for the unit, where its third bank ends up, but stays 8 for the keyboards.
        expectValues(memory, {
                                 {"kEditorState/kMode", 0, MultiMode},
                                 {"kMultiCommonParam8/kAssignableKnob1Value", 0, 0x21},
                                 {"kMultiCommonParam8/kAssignableKnob2Value", 0, 0x22},
                                 {"kSystemParam8/kBcControlNumber", 0, 0x13},
                                 {"kSystemParam8/kFc1ControlNumber", 0, 0x14},
                                 {"kSystemParam8/kFc2ControlNumber", 0, 0x15},
                                 {"kMultiMasterEqParam8/kEqGain1", 0, 0x41},
                                 {"kMultiMasterEqParam8/kEqFrequency2", 0, 0x11},
                                 {"kMultiMasterEqParam8/kEqQ4", 0, 0x08},
                                 {"kMultiMasterEqParam8/kEqFrequency5", 0, 0x1E},
                                 {"kMultiPartVoice/kBankSelectLsb", 0, 8},
                                 {"kMultiPartVoice/kProgramNumber", 0, 5},
                                 {"kVoiceCommonParam8/kVolume", 0, 101},
                                 {"kMultiPartVoice/kBankSelectLsb", 1, 40},
                                 {"kMultiPartVoice/kBankSelectLsb", 2, 9},
                                 {"kMultiPartVoice/kProgramNumber", 2, 1},
                                 {"kMultiPartVoice/kBankSelectLsb", 3, 32},
                                 {"kMultiPartVoice/kProgramNumber", 3, 0},
                                 {"kMultiPartVoice/kBankSelectLsb", 4, isOfUnit ? 10 : 8},
                                 {"kMultiPartParam8/kReceiveChannel", 5, 16},
                                 {"kMultiPartParam8/kReceiveChannel", 6, 5},
                                 {"kMultiPartParam8/kVolume", 5, 0x4D},
                                 {"kMultiPartParam8/kDetune", 5, 0x79},
                                 {"kMultiPartParam8/kReceiveControlChange", 5, 1},
                                 {"kMultiPartParam8/kReceiveBankSelect", 5, 0},
                                 {"kMultiPartParam8/kReceivePb", 5, 0},
                                 {"kMultiPartParam8/kReceiveFc2", 5, 1},
                                 {"kMultiPartParam8/kReceiveFc1", 5, 0},
                                 {"kMultiPartParam8/kInsertionSwitch", 1, 1},
                                 {"kMultiPartParam8/kInsertionSwitch", 9, 1},
                                 {"kMultiPartParam8/kInsertionSwitch", 2, 0},
                                 {"kMultiPartEqParam8/kEqLowFrequency", 5, 130},
                                 {"kMultiPartEqParam8/kEqLowGain", 5, 0x46},
                                 {"kArpeggioCommonParam8/kSwitch", 0, 1},
                                 {"kArpeggioCommonParam8/kIndex", 0, 2},
                                 {"kArpeggioPartParam8/kSwitch", 5, 1},
                                 {"kArpeggioPartParam8/kSwitch", 6, 0},
                                 {"kArpeggioPartParam8/kUnitMultiply", 5, 4},
                                 {"kArpeggioPartParam8/kVelocityRate", 5, 130},
                                 {"kArpeggioPartParam8/kMidiOutChannel", 5, 9},
                                 {"kArpeggioPartParam8/kMidiOutSwitch", 5, 1},
                                 {"kArpeggioPartParam8/kQuantizeValue", 5, 3},
                                 {"kArpeggioPartParam16/kAssignTypeSf1", 5, 12},
                                 {"kArpeggioPartParam16/kAssignTypeSf3", 5, 19},
                             });
        QString name;
        constexpr ValueAddress multiName{"kMultiCommonName/kName"};
        memory.MAPI_getStringParam(multiName.element, multiName.parameter, 0, name);
        // Only the unit's form brings its name along, without the space at its end. The keyboards'
        // multi gets the initial name.
        EXPECT_EQ(name, isOfUnit ? "Old Stage" : "Initialized Multi");
        // The third bank exists only in the unit's form. For the keyboards, the same place still
        // holds an initial voice.
        EXPECT_EQ(play(10, 9), isOfUnit ? "Unit Three 103" : "Initialized Voice 127");

        // Comparing shows the other state of the sound, which must be the opened one too and not
        // what was there before.
        memory.setCompare(true);
        expectValues(memory, {{"kMultiPartParam8/kVolume", 5, 0x4D}});
        memory.setCompare(false);

        // An arpeggio type that is none of the five takes the place of the first. Without a part, there is no arpeggio.
        ASSERT_EQ(open(form.documentKind, multiPartDocument(form, {{20, "\1\x09"}})), S_OK);
        expectValues(memory, {{"kArpeggioCommonParam8/kIndex", 0, 0},
                              {"kArpeggioPartParam16/kAssignTypeSf1", 5, 41},
                              {"kArpeggioPartParam16/kAssignTypeSf2", 5, 15}});
        // Replaces the byte 0x26 of the sixth part, which had its arpeggio on until now.
        ASSERT_EQ(open(form.documentKind, multiPartDocument(form, {{form.parts + 58 * 5 + 31, "\4"}})), S_OK);
        expectValues(memory, {{"kArpeggioPartParam8/kSwitch", 5, 0}});
    }
}

TEST_F(ImportingTest, AMultiPartDocumentSoundsTheSameWhateverPlayedBefore)
{
    for (const MultiLayout& form : {keyboards, unit}) {
        ASSERT_EQ(open(form.documentKind, multiPartDocument(form)), S_OK);
        // Takes the state after the first opening as the measure for the second.
        Witness witness(memory);
        ASSERT_EQ(memory.loadPresetMulti(0, 5), S_OK);
        for (const GroupName& each :
             {GroupName("kMultiCommonParam8"), GroupName("kMultiReverbParam8"), GroupName("kMultiMasterEffectParam8"),
              GroupName("kMultiPartParam8"), GroupName("kArpeggioPartParam8")}) {
            for (const NamedLeaf& leaf : parametersOf(each.group)) {
                const ValueAddress address(each.group.element, leaf.parameter);
                // Part 0 stands for the ordinary parts, and part 5 is the one the document's
                // arpeggio plays. The highest values make it show if the second opening leaves a
                // parameter as it was.
                for (const int part : {0, 5})
                    memory.setValue(address, memory.MAPI_getIndParamMax(address.element, address.parameter, part, {}),
                                    part);
            }
        }
        ASSERT_EQ(open(form.documentKind, multiPartDocument(form)), S_OK);
        EXPECT_EQ(witness.changesBut({"document", "edited/*"}), "") << form.documentKind;
    }
}

// No file of this editor has the opened sounds yet.
TEST_F(ImportingTest, AMultiPartDocumentCountsAsChanged)
{
    ZebQObject& document = *memory.applicationObject();
    bool titleHasStar = false;
    // The star is set by this callback and not asked for directly, so the test also notices if a
    // change is not announced.
    document.DSL_statusChanged = [&] { titleHasStar = document.DSL_documentDirty(); };
    memory.setValue("kMultiPartParam8/kVolume", 12);
    // The announcement may come later than the change, so it is waited for. Noting the document as
    // unchanged has to take effect at once.
    ASSERT_TRUE(waitUntil([&] { return titleHasStar; }));
    document.DSL_noteUnchanged();
    EXPECT_FALSE(titleHasStar);
    // The second round opens the same document again, which must count as a change even though the
    // sounds are the same.
    for (int time = 0; time < 2; ++time) {
        document.DSL_eraseCurrentDocument(keyboards.documentKind);
        ASSERT_EQ(open(keyboards.documentKind, multiPartDocument(keyboards)), S_OK);
        EXPECT_TRUE(waitUntil([&] { return titleHasStar; }));
    }
}

TEST_F(ImportingTest, DamagedMultiPartDocumentsChangeNothing)
{
    const std::string before = ownDocument();
    // One voice of 900 bytes instead of 948 is enough to refuse the whole document, although the
    // other one is complete. Importing is more lenient and still lists such a file.
    const std::string shortVoice = withMulti(
        voiceFile({{"Whole", 0x80000, normalVoice("Whole", 1)}, {"Short", 0x80001, std::string(900, '\0')}}), 524750);
    // The size 524676 is enough for importing voices, as the n2d case above shows, but not for
    // opening a multi. Each form is also offered under the other's kind, which must fail.
    const struct {
        const char* name;
        int kind;
        std::string document;
        HRESULT result;
    } cases[] = {
        {"one voice too short", 2, shortVoice, damagedDocument},
        {"without a whole multi", 2, withMulti(voiceFile(), 524676), E_FAIL},
        {"cut", 2, multiPartDocument(keyboards).substr(0, 524000), damagedDocument},
        {"of the unit", 2, multiPartDocument(unit), E_FAIL},
        {"of the keyboards", 3, multiPartDocument(keyboards), E_FAIL},
        {"cut", 3, multiPartDocument(unit).substr(0, 551424), damagedDocument},
        {"an own document", 2, before, E_FAIL},
        {"zeros", 3, std::string(553550, '\0'), damagedDocument},
    };
    // The cases share one memory, and after each the saved document must still equal the first one
    // byte for byte. A load that stopped halfway would show here, even if it gave the right error.
    for (const auto& [name, kind, document, result] : cases) {
        EXPECT_EQ(open(kind, document), result) << name;
        QByteArray after;
        EXPECT_TRUE(memory.saveDocumentData(&after));
        EXPECT_TRUE(after.toStdString() == before) << name;
    }
}
