/*
 * Checks how CordaProjectFile lists, converts and stores the contents of project files, and how it
 * refuses damaged ones. Helpers put the bytes of a project together, a fixture opens them with a
 * server of its own, loads the listed entries and reads back what the server stored. Stored texts
 * begin with the number of the type that the conversion was given, so the expected strings show
 * which way a content took. A second fixture adds the file of samples that waveforms need beside
 * the project.
 */
#include <random>

#include "content_service/waveform_file.h"
#include "contsrv/project_files/corda_project_file.h"
#include "contsrv/tests/station_fixture.h"
#include "support/corda_files.h"
#include "support/memory_folder.h"

using namespace ContSrv;
using namespace CordaFiles;

namespace {

// The data of a voice or performance, with its category.
std::string sound(unsigned char main, unsigned char sub, const std::string& text)
{
    // The category stands in the bytes 12 and 13 and shows up in the listed name: a voice with 13
    // and 1 is listed as "192:256:Kit", one with 0 and 0 as "256:256:Mix Voice".
    return std::string(12, '.') + static_cast<char>(main) + static_cast<char>(sub) + text;
}

std::string systemData()
{
    // The 32 mixings of the system start at byte 3095. Their names count from 10 to 41, so each
    // has two digits and each mixing has the same 10 + 1497 = 1507 bytes. The last one is "Mix 41/
    // ".
    std::string data = "system";
    data.resize(3095, '.');
    for (int number = 0; number < 32; ++number)
        data += "Mix " + std::to_string(10 + number) + "/   " + std::string(1497, 'm');
    return data;
}

std::string everything(const std::string& modelCode = "Z1462")
{
    // Some entries are there to be left out or changed: "Empty" has no data, "Short" is shorter
    // than the 184 bytes that stand before a mixing, "A/B:C" has characters that a listed name
    // can't keep, and the references to WFM 21 and XXX have no target. The reference to ARP 9
    // finds the arpeggios, whose entry has the same 9.
    return makeProject(
        {{"MST", {{"Master", 3, "master"}}},
         {"PFM", {{"Stage", 0x410001, sound(1, 0, "p")}, {"Low", 0x400002, sound(99, 0, "p")}}},
         {"NVC",
          {{"Piano", 0x80005, sound(1, 1, "piano"), 7, makeReference("WFM", 21, 0) + makeReference("ARP", 9, 8)},
           {"Empty", 0x80006, ""},
           {"A/B:C", 0x90001, sound(1, 2, "other")}}},
         {"ARP",
          {{"Arpeggios", 0, makeArpeggios({{0, {0, "Up", {"one", "", "three", ""}}}, {200, {18, "LongName", {"a"}}}}),
            9}}},
         {"PTN", {{"Beat", 1, "pattern"}}},
         {"SNG", {{"Song", 2, "song"}}},
         {"SYS", {{"System", 0, systemData(), 4, makeReference("XXX", 0, 0)}}},
         {"PCH", {{"Chain", 0, "chain"}}},
         {"PMT", {{"PMix", 5, std::string(184, '.') + "mixing"}, {"Short", 6, "short"}}},
         {"DVC", {{"Kit", 0x100003, sound(13, 1, "kit")}}},
         {"MXV", {{"Mix Voice", 0x1000105, sound(0, 0, "mixing voice")}}},
         {"PPT", {{"Pattern", 1, makeSampleVoices({{0, 4}, {127, 5}}), 3}}},
         {"PST", {{"None", 0, makeSampleVoices({}), 1}, {"Song", 63, makeSampleVoices({{2, 4}}), 2}}}},
        modelCode);
}

// Used to load everything in a file. A type without entries has to be handled too.
const _ContType listedTypes[] = {ContType_Multi,     ContType_Master,    ContType_Performance,  ContType_Voice,
                                 ContType_Waveform,  ContType_Arpeggio,  ContType_Pattern,      ContType_Song,
                                 ContType_System,    ContType_SongChain, ContType_PatternChain, ContType_PatternMixing,
                                 ContType_SongMixing};

} // namespace

class CordaProjectFileTest : public testing::Test {
protected:
    // The file gets a pointer to the member data, which each call replaces. A test must therefore
    // not go on using a file after opening the next one. The default of 1 is the result of
    // success.
    std::unique_ptr<CordaProjectFile> open(const std::string& bytes, int expected = 1)
    {
        data = Data(static_cast<unsigned int>(bytes.size()), 0);
        data.write(reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<unsigned int>(bytes.size()));
        _ContSrvResult result;
        auto file = std::make_unique<CordaProjectFile>(&data, OpenMode_Read, &server, 1, result);
        EXPECT_EQ(result, expected);
        return file;
    }

    // Returns the entries as the file gives them, so that a test can change their numbers before
    // it loads them.
    static std::vector<ProjectFile::EntryElement> list(CordaProjectFile& file, _ContType type)
    {
        std::vector<ProjectFile::EntryElement> entries;
        file.getEntryList(entries, type, ContentNumber_All);
        return entries;
    }

    // "number name" of every entry
    static std::string names(CordaProjectFile& file, _ContType type)
    {
        std::string text;
        for (const auto& entry : list(file, type)) {
            char number[16];
            // Voice numbers are written in hexadecimal, where their parts can be read off: 3FBF02
            // is place 02 of song 3F.
            std::snprintf(number, sizeof(number), type == ContType_Voice ? "%X " : "%u ", entry.contentNumber);
            text += number + entry.name + "\n";
        }
        return text;
    }

    // Loads all entries under the numbers with which they are listed.
    static int load(CordaProjectFile& file, _ContType type)
    {
        auto entries = list(file, type);
        return file.loadContentData(type, entries);
    }

    // Asks the server for the path, so it finds a content only where the server itself would look
    // for it. "none" means that no data could be opened there.
    std::string stored(_ContType type, unsigned int number)
    {
        std::string path;
        server.getFilename(type, number, path);
        const std::unique_ptr<Data> content(DataFile(path.c_str(), OpenMode_Read).openData());
        return content ? std::string(reinterpret_cast<char*>(content->getPayload()), content->getSize()) : "none";
    }

    // The folder is made before the server that works in it and removed after it. events also has
    // to outlive the server, which holds its address.
    const MemoryFolder folder{"/CORDA FILE TEST"};
    EvtSrv::EventPortManager events;
    LabellingServer server{&events, 128,  0, 0, 1, 0, 0, 0, "/CORDA FILE TEST/Preset", "/CORDA FILE TEST/User",
                           true,    false};
    Data data;
};

TEST_F(CordaProjectFileTest, ListsContentsUnderThisDevicesNamesAndNumbers)
{
    // Waveforms count from 0 in the project and from 1 on the server, so the sample voices made of
    // waveform 4 belong to number 5 and are listed as "Known". Waveform 5 would be number 6, which
    // isn't registered, and its voice 3FC17F has an empty name.
    ProjectFile::EntryElement known;
    known.name = "Known";
    known.contentNumber = 5;
    ASSERT_EQ(server.setEntryInformation(ContType_Waveform, known), 1);
    DataFile((server.getWorkDirectory(ContType_Waveform) + known.dataFilename).c_str(), OpenMode_Write)
        .closeData(new WaveformData);

    const auto file = open(everything());
    // Numbers move to this device's places: the performance 0x410001 becomes 128 + 1 = 129, the
    // voice 0x80005 becomes 3F0805 and the mixing voice 0x1000105 becomes 3FC185. Sample voices
    // have 256 places for each pattern or song: pattern 1 starts at 3FC000 + 100 = 3FC100, and
    // song 63 at 3F8000 + 3F00 = 3FBF00, where its place 2 is 3FBF02.
    const struct {
        _ContType type;
        std::string names;
    } cases[] = {
        {ContType_Master, "3 Master\n"},
        {ContType_Performance, "129 80:Stage\n2 112:Low\n"},
        {ContType_Voice, "3F0805 0:256:Piano\n"
                         "3F0901 3:256:A_B_C\n"
                         "3F2803 192:256:Kit\n"
                         "3FC185 256:256:Mix Voice\n"
                         "3FC100 Known\n"
                         "3FC17F \n"
                         "3FBF02 Known\n"},
        {ContType_Arpeggio, "0 223:Up\n200 287:LongName\n"},
        {ContType_Pattern, "1 Beat\n"},
        {ContType_Song, "2 Song\n"},
        {ContType_System, "0 System\n"},
        {ContType_PatternMixing, "5 PMix\n"},
        {ContType_SongMixing, ""},
    };
    for (const auto& [type, expected] : cases)
        EXPECT_EQ(names(*file, type), expected) << type;

    const auto mixings = list(*file, ContType_Multi);
    ASSERT_EQ(mixings.size(), 32u);
    // The slash becomes an underscore and the blanks at the end are dropped. Only the listed name
    // changes; the stored data keeps "Mix 41/   ".
    EXPECT_EQ(mixings[31].name, "Mix 41_");
    EXPECT_EQ(mixings[31].contentNumber, 31u);
    // The voice refers to a waveform and an arpeggio, but only the arpeggio is in the project, so
    // only that one is named.
    EXPECT_EQ(list(*file, ContType_Voice)[0].relatedFiles, std::vector<std::string>{"000-Arpeggio.arp"});

    std::vector<ProjectFile::EntryElement> entries;
    // getEntryList adds to the entries it is given: two come from these numbers, and the range of
    // song voices in the second call adds 3FBF02 as the third.
    std::set<unsigned int> numbers{0x3F2803, 0x3FC100};
    EXPECT_EQ(file->getEntryList(entries, ContType_Voice, numbers), 1);
    EXPECT_EQ(file->getEntryList(entries, ContType_Voice, 0x3F8000, 0x3FBFFF), 1);
    EXPECT_EQ(entries.size(), 3u);
    EXPECT_EQ(file->getContentNumber(ContType_Voice, "192:256:Kit"), 0x3F2803u);
    // A content is found by its listed name with the category in front, not by the bare name.
    EXPECT_EQ(file->getContentNumber(ContType_Voice, "Kit"), ContentNumber_Void);
}

TEST_F(CordaProjectFileTest, KnowsWhatAVoiceIsByItsNumber)
{
    // The cases stand at the borders. Drum voices have the 32 numbers from 3F2800 to 3F281F. From
    // 3F8000 for songs and 3FC000 for patterns, each block of 256 has sample voices in its lower
    // half and mixing voices from 80 on, until 400000 is a normal voice again.
    const struct {
        unsigned int number;
        int type;
    } cases[] = {{0x3F0800, 4},  {0x3F2800, 23}, {0x3F281F, 23}, {0x3F2820, 4},  {0x3F7FFF, 4}, {0x3F8000, 26},
                 {0x3F8080, 24}, {0x3FBF7F, 26}, {0x3FC000, 25}, {0x3FC0FF, 24}, {0x400000, 4}};
    for (const auto& [number, type] : cases)
        EXPECT_EQ(CordaProjectFile::getVoiceType(number), type) << std::hex << number;
}

TEST_F(CordaProjectFileTest, StoresWhatItConverts)
{
    const auto file = open(everything());
    // 15 is the result for a type of which the project has no entry.
    for (const _ContType type : listedTypes)
        EXPECT_EQ(load(*file, type), list(*file, type).empty() ? 15 : 1) << type;

    EXPECT_EQ(stored(ContType_Voice, 0x3F0805), "4:" + sound(1, 1, "piano"));
    EXPECT_EQ(stored(ContType_Voice, 0x3F2803), "23:" + sound(13, 1, "kit"));
    EXPECT_EQ(stored(ContType_Voice, 0x3FC185), "24:" + sound(0, 0, "mixing voice"));
    // A sample voice has no data of its own in the project. The source of its conversion is built
    // from the waveform's number on the server, which is 5 for waveform 4.
    EXPECT_EQ(stored(ContType_Voice, 0x3FC100), "25:" + number16(5) + number32(1) + '\0');
    EXPECT_EQ(stored(ContType_Performance, 129), "3:" + sound(1, 0, "p"));
    // The 184 bytes before the mixing are left out.
    EXPECT_EQ(stored(ContType_PatternMixing, 5), "17:mixing");
    EXPECT_EQ(stored(ContType_System, 0).substr(0, 10), "13:system.");
    EXPECT_EQ(stored(ContType_Multi, 31).substr(0, 12), "1:Mix 41/   ");
    // An arpeggio is stored as a head of 53 bytes with its length before it, 5 + 48, and then four
    // phrases, each after its own length. The two empty phrases keep their place with a length of
    // 0. The 5 is given because the text starts with a null, which would otherwise end it.
    EXPECT_EQ(stored(ContType_Arpeggio, 0), "6:" + number32(53) + std::string("\0\1\1Up", 5) + std::string(48, '\0')
                                                + number32(3) + "one" + number32(0) + number32(5) + "three"
                                                + number32(0));

    auto arpeggios = list(*file, ContType_Arpeggio);
    // The entry still leads to the first arpeggio in the file; its number only says where to store
    // it. So 200, which held "LongName", is overwritten with the content of 0.
    arpeggios[0].contentNumber = 200;
    arpeggios.pop_back();
    EXPECT_EQ(file->loadContentData(ContType_Arpeggio, arpeggios), 1);
    EXPECT_EQ(stored(ContType_Arpeggio, 200), stored(ContType_Arpeggio, 0));

    // Contents that this device doesn't have are neither stored nor registered, and that is no failure.
    std::string name;
    EXPECT_EQ(server.getContentName(ContType_Master, 3, name), 27);
    // Project files of this kind can only be read, and 44 is the answer to saving.
    EXPECT_EQ(file->saveContentData(ContType_Voice, {}), 44);
}

TEST_F(CordaProjectFileTest, ConvertsTheOtherInstrumentsSystemInItsOwnWay)
{
    // The model code in the file's first five bytes decides how the system is converted. The code
    // itself needs its leading blank to fill them.
    const auto file = open(everything(" 3K94"));
    EXPECT_EQ(load(*file, ContType_System), 1);
    EXPECT_EQ(stored(ContType_System, 0).substr(0, 16), "other 13:system.");
}

TEST_F(CordaProjectFileTest, RefusesWhatIsNoProject)
{
    const std::string whole = everything();
    // Overwrites bytes in a copy without changing its length, so that everything behind them stays
    // in place.
    const auto changed = [&](std::size_t position, const std::string& bytes) {
        return std::string(whole).replace(position, bytes.size(), bytes);
    };
    const std::string emptyDirectory = changed(128, std::string(1, '\0'));
    // The search starts at 512 to pass over the directory, which has the same four letters. The
    // case of the chunk behind the end searches from the start on purpose and changes the place
    // given in the directory.
    const auto chunk = whole.find("DNVC", 512);
    const struct {
        std::string what, bytes;
        // 1 stands for files that open but have no voices to list. The other numbers tell a file
        // that is too short (42) from a wrong content (35) and from a place or count that doesn't
        // fit (43). Song 64 is refused because 3F8000 + 64 * 100 in hexadecimal is 3FC000, where
        // the voices of the patterns begin.
        int result;
    } cases[] = {
        {"nothing", "", 42},
        {"another model", changed(0, "Z1463"), 35},
        {"no mark", changed(48, "JSFD"), 35},
        {"a cut header", whole.substr(0, 50), 42},
        {"a cut directory", whole.substr(0, 500), 1},
        {"an empty directory", emptyDirectory, 1},
        {"another chunk", changed(chunk, "DDVC"), 35},
        {"another key", changed(chunk + 32, number32(8)), 35},
        {"a chunk behind the end", changed(whole.find("DNVC") + 4, number32(0xFFFFFFF0)), 43},
        {"more references than the file has room for", changed(chunk + 36, number32(0xFFFFFFFF)), 43},
        {"waveforms without samples", makeProject({{"WFM", {{"Wave", 0, "w", 0, makeWaveReference(0)}}}}), 35},
        {"voices of a 65th song", makeProject({{"PST", {{"Song", 64, makeSampleVoices({{0, 0}})}}}}), 35},
    };
    for (const auto& [what, bytes, result] : cases) {
        SCOPED_TRACE(what);
        const auto file = open(bytes, result);
        if (result == 1) {
            EXPECT_EQ(names(*file, ContType_Voice), "");
        }
    }
    _ContSrvResult result;
    // data still holds the last case, which gives 35 when opened for reading. The 55 shows that
    // the mode is refused before the content is looked at.
    CordaProjectFile(&data, OpenMode_Write, &server, 1, result);
    EXPECT_EQ(result, 55);
}

TEST_F(CordaProjectFileTest, FollowsNoPointerOutOfTheFile)
{
    std::string bytes = makeProject({{"ARP", {{"Arpeggios", 0, makeArpeggios({{0, {0, "Up", {"one"}}}})}}}});
    const auto table = static_cast<unsigned int>(bytes.find("DARP", 512) + 64);
    // Unsigned arithmetic wraps: adding table and taking the constant away again gives 0xFFFFFFF8,
    // so adding 8 more would end at 0, inside the file.
    bytes.replace(table + 16, 4, number32(0xFFFFFFF8 - table + 0x8C6E1A48)); // leads to the last of all offsets
    const auto file = open(bytes);
    // The arpeggio is still listed, with an empty name; only loading its data fails.
    EXPECT_EQ(names(*file, ContType_Arpeggio), "0 287:\n");
    EXPECT_EQ(load(*file, ContType_Arpeggio), 43);
}

// Adds a project with two waveforms and the file with their samples. Kick uses the second group of
// blocks there and Snare the first, so a mix-up of the order in the two files shows in the root
// keys.
class CordaWaveformsTest : public CordaProjectFileTest {
protected:
    static std::string record(char root, bool belongsToNoKeybank = false)
    {
        std::string bytes(64, '\0');
        bytes[0] = root;
        // The root key is in byte 0, and 0x40 in byte 31 marks a block that belongs to no keybank.
        bytes[31] = belongsToNoKeybank ? 0x40 : 0;
        return bytes;
    }

    static std::string write(const std::string& name, const std::string& bytes)
    {
        const std::string path = "/CORDA FILE TEST/" + name;
        File::setFile(path.c_str(), reinterpret_cast<const unsigned char*>(bytes.data()),
                      static_cast<unsigned int>(bytes.size()));
        return path;
    }

    // The reference of "Piano" has the 8 of "Snare", and the song's voice in place 3 is made of
    // waveform 4, which is "Snare" too. Both therefore depend on number 5 on the server.
    const std::string project =
        makeProject({{"NVC", {{"Piano", 0, sound(1, 1, ""), 0, makeReference("WFM", 8, 99)}}},
                     {"WFM", {{"Kick", 0, "x", 7, makeWaveReference(1)}, {"Snare", 4, "x", 8, makeWaveReference(0)}}},
                     {"PST", {{"Song", 0, makeSampleVoices({{3, 4}})}}}});
    const std::string waves =
        makeWaves({{{record(60), std::string(100, 'a')}, {record(61), std::string(32, 'b')}},
                   {{record(62), "1234"}, {record(63, true), "dropped"}, {record(64), "567890"}}});
};

TEST_F(CordaWaveformsTest, FindsTheSamplesBesideTheProject)
{
    // The folder and the file name contain the extension more than once, and only the last one may
    // be exchanged to find the samples.
    const std::string path = write("Old.P7A things/Live.P7 set.P7A", project);
    write("Old.P7A things/Live.P7 set.P8A", waves);
    _ContSrvResult result;
    const std::unique_ptr<ProjectFile> file(server.createProjectFile(path.c_str(), OpenMode_Read, 1, result));
    ASSERT_NE(file, nullptr) << result;

    std::vector<ProjectFile::EntryElement> waveforms, samples, voices;
    file->getEntryList(waveforms, ContType_Waveform, ContentNumber_All);
    file->getEntryList(samples, ContType_WaveformData, ContentNumber_All);
    file->getEntryList(voices, ContType_Voice, ContentNumber_All);
    ASSERT_EQ(samples.size(), 2u);
    EXPECT_EQ(samples[1].name, "Snare");
    EXPECT_EQ(samples[1].dataSize, 304u);
    // A waveform and its samples are listed under two types but lead to the same place in the
    // file.
    EXPECT_EQ(waveforms[1].dataOffset, samples[1].dataOffset);
    ASSERT_EQ(voices.size(), 2u);
    EXPECT_EQ(voices[0].relatedFiles, std::vector<std::string>{"005-Waveform.wfm"});
    // The name comes from the project itself, as no waveform has been stored on the server yet.
    EXPECT_EQ(voices[1].name, "Snare");
    EXPECT_EQ(voices[1].relatedFiles, std::vector<std::string>{"005-Waveform.wfm"});

    // A block that belongs to no keybank must not become one.
    EXPECT_EQ(file->loadContentData(ContType_Waveform, waveforms), 1);
    // The bytes of each 16-bit sample are exchanged: "1234" becomes "2143" and "567890" becomes
    // "658709". "dropped" doesn't appear between them.
    EXPECT_EQ(server.samples.substr(0, 10), "2143658709");
    std::string wavePath;
    ASSERT_EQ(server.getWaveformFileName(1, wavePath), 1);
    const std::unique_ptr<WaveformData> kick(WaveformFile(wavePath.c_str(), OpenMode_Read).openWaveformData());
    WaveformData::Keybank keybank;
    // Of the three blocks with the root keys 62, 63 and 64, the one marked 63 is left out, so 64
    // moves up to index 1.
    ASSERT_EQ(kick->getKeybankSum(), 2u);
    kick->getKeybank(1, keybank);
    EXPECT_EQ(keybank.rootKey, 64);
}

// The caller chooses where contents go, and voices must find the waveforms there.
TEST_F(CordaWaveformsTest, StoresContentsUnderOtherNumbersThanInTheFile)
{
    const std::string path = write("Live.P7A", project);
    write("Live.P8A", waves);
    _ContSrvResult result;
    CordaProjectFile file(path.c_str(), OpenMode_Read, &server, 1, result);
    auto waveforms = list(file, ContType_Waveform);
    waveforms[0].contentNumber = 5; // the other waveform had this number
    // The server chooses the number, and 1 is free since Kick goes to 5. The two waveforms have
    // thus changed places, which the root keys 62 at 5 and 60 at 1 show.
    waveforms[1].contentNumber = ContentNumber_Unused;
    EXPECT_EQ(file.loadContentData(ContType_Waveform, waveforms), 1);
    for (const auto& [number, rootKey] : {std::pair{5, 62}, {1, 60}}) {
        std::string wavePath;
        server.getWaveformFileName(number, wavePath);
        const std::unique_ptr<WaveformData> waveform(WaveformFile(wavePath.c_str(), OpenMode_Read).openWaveformData());
        WaveformData::Keybank keybank;
        waveform->getKeybank(0, keybank);
        EXPECT_EQ(keybank.rootKey, rootKey);
    }

    auto voices = list(file, ContType_Voice);
    voices[1].contentNumber = 0x3F0801; // among the normal voices, but made of a sample all the same
    // Has to come after the waveforms, on the same file object, which remembers where they went.
    // The map leads from the listed number to the stored one: 1 to 5 for Kick and 5 to 1 for
    // Snare.
    EXPECT_EQ(file.loadContentData(ContType_Voice, voices), 1);
    EXPECT_EQ(server.waveformNumbers, (std::map<unsigned int, unsigned int>{{1, 5}, {5, 1}}));
    // 26 is the type of a song's sample voice. It follows from where the voice stood in the
    // project, not from the number under which it is stored.
    EXPECT_EQ(stored(ContType_Voice, 0x3F0801).substr(0, 3), "26:");
}

TEST_F(CordaWaveformsTest, RefusesAProjectWithoutItsSamples)
{
    const std::string path = write("Live.P7A", project);
    // Opens through the server, which must return a file exactly when the result is success.
    const auto open = [&] {
        _ContSrvResult result;
        const std::unique_ptr<ProjectFile> file(server.createProjectFile(path.c_str(), OpenMode_Read, 1, result));
        EXPECT_EQ(file != nullptr, result == 1);
        return static_cast<int>(result);
    };
    EXPECT_EQ(open(), 61);
    write("Live.P8A", waves);
    EXPECT_EQ(open(), 1);
    // One missing byte at the end is enough to refuse the samples.
    write("Live.P8A", waves.substr(0, waves.size() - 1));
    EXPECT_EQ(open(), 35);
    write("Live.P8A", std::string(waves).replace(512, 4, std::string(4, '\xFF')));
    EXPECT_EQ(open(), 35);
    // Blocks without end, each of a size that would lead back to its start
    const std::size_t firstBlock = 512 + 3 * 16;
    write("Live.P8A",
          std::string(waves).replace(516, 4, number32(0xFFFFFFFF)).replace(firstBlock, 4, number32(0xFFFFFFB0)));
    EXPECT_EQ(open(), 35);
}

// Each of the numbers in a file is made too large in turn, and files are cut and filled with noise. Whatever can
// still be opened must load or fail.
TEST_F(CordaWaveformsTest, TrustsNoNumberInTheFiles)
{
    // Only the path is needed here; tryFiles writes the contents.
    const std::string path = write("Live.P7A", "");
    const auto tryFiles = [&](const std::string& projectBytes, const std::string& waveBytes) {
        write("Live.P7A", projectBytes);
        write("Live.P8A", waveBytes);
        _ContSrvResult result;
        CordaProjectFile file(path.c_str(), OpenMode_Read, &server, 1, result);
        // A file that was refused must not be used. What load returns isn't compared, as success
        // and failure are both allowed.
        if (result != ContSrvResult_Success)
            return;
        for (const _ContType type : listedTypes)
            load(file, type);
    };
    const auto forge = [](std::string bytes, std::size_t position, unsigned int value) {
        return bytes.replace(position, 4, number32(value));
    };
    std::string small = everything();
    small.resize(small.size() + 64);
    // The fixed seed makes each run try the same files.
    std::mt19937 random(24);
    for (const unsigned int value : {0xFFFFFFFFu, 0xFFFFFFF0u, 0x7FFFFFFFu, 0x80000000u, 0u, 512u}) {
        // The changes start at 128, where the directory begins. The header before it stays whole,
        // as a wrong model or mark would be refused before any number is read.
        for (std::size_t position = 128; position + 4 <= project.size(); position += 4)
            tryFiles(forge(project, position, value), waves);
        for (std::size_t position = 512; position + 4 <= waves.size(); position += 4)
            tryFiles(project, forge(waves, position, value));
        for (int i = 0; i < 500; ++i)
            tryFiles(forge(small, 128 + random() % (small.size() - 132), value), waves);
    }
    // Steps of 7 cut the file at each of the four possible places within a number of four bytes,
    // not only between numbers.
    for (std::size_t size = 0; size < project.size(); size += 7)
        tryFiles(project.substr(0, size), waves);
    for (int i = 0; i < 500; ++i) {
        // Each round starts again from the whole project, so at most eight bytes differ and many
        // structures stay readable.
        std::string noise = small;
        for (int k = 0; k < 8; ++k)
            noise[128 + random() % (noise.size() - 128)] = static_cast<char>(random());
        tryFiles(noise, waves);
    }
}
