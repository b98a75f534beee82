#include <algorithm>
#include <cctype>
#include <cstdio>

#include "cma/job_tools/job_tools.h"
#include "content_service/catalogs/catalog_file.h"
#include "file_pack.h"
#include "sound_maker.h"

// Makes the preset contents: all places of the device's catalogs, each with an initialized sound.
namespace {

constexpr unsigned arpeggioSum = 6633;
constexpr unsigned waveformSum = 2671;
constexpr unsigned multiSum = 384;
constexpr unsigned initTemplateSum = 32;

struct PresetBank {
    unsigned bank; // in CMA::voiceBankSelTable
    const char* name;
};
constexpr PresetBank presetBanks[] = {{0, "PR1"}, {1, "PR2"}, {2, "PR3"}, {3, "PR4"}, {4, "PR5"}, {5, "PR6"},
                                      {6, "PR7"}, {7, "PR8"}, {11, "GM"}, {13, "PD"}, {12, "GD"}};
constexpr unsigned userBanks[] = {8, 9, 10, 14};
constexpr unsigned sampleVoices[] = {0x408080, 0x408081, 0x408180, 0x408181, 0x408280, 0x408281};

template <class... Values> std::string format(const char* pattern, Values... values)
{
    char text[64];
    std::snprintf(text, sizeof(text), pattern, values...);
    return text;
}

CMA::VoiceType voiceType(unsigned bank)
{
    const auto& select = CMA::voiceBankSelTable[bank];
    return CMA::isDrumVoiceBank(select.msb, select.lsb) ? CMA::VoiceType_Drum : CMA::VoiceType_Normal;
}

void addCatalog(FilePack& pack, const std::string& path, const ContSrv::Catalog& catalog)
{
    pack.add(path, *makeCatalogData(catalog));
}

// Contents that are nothing but a name here; the device has the rest. The category says "not assigned".
ContSrv::Catalog makeNames(const char* pattern, unsigned first, unsigned sum)
{
    ContSrv::Catalog catalog;
    for (unsigned number = first; number < first + sum; ++number)
        catalog[number].name = format(pattern, number);
    return catalog;
}

void addMultis(FilePack& pack, SoundMaker& sounds, const std::string& folder, const char* name, unsigned sum)
{
    ContSrv::Catalog catalog;
    for (unsigned number = 0; number < sum; ++number) {
        auto& entry = catalog[number];
        entry.name = format(name, number + 1);
        entry.fileName = format("%03u-Template.mlt", number);
        pack.add(folder + "/" + entry.fileName, sounds.makeMulti(entry.name));
    }
    addCatalog(pack, folder + ".cfg", catalog);
}

// In the order of their names, whatever their case.
struct FileNameOrder {
    bool operator()(const std::string& left, const std::string& right) const
    {
        return std::ranges::lexicographical_compare(
            left, right, {}, [](unsigned char c) { return std::toupper(c); },
            [](unsigned char c) { return std::toupper(c); });
    }
};

std::string voiceFileName(std::string name)
{
    for (const char forbidden : {'/', '<', '>', '?'})
        std::ranges::replace(name, forbidden, '_');
    return name + ".vce";
}

std::string numberedFileName(unsigned number)
{
    return format("%06X-Voice.vce", number);
}

void addPresetVoices(FilePack& pack, SoundMaker& sounds)
{
    ContSrv::Catalog catalog;
    std::map<std::string, ContSrv::Data, FileNameOrder> files;
    files.emplace("normal.vce", sounds.makeVoice(CMA::VoiceType_Normal, ""));
    files.emplace("drum.vce", sounds.makeVoice(CMA::VoiceType_Drum, ""));
    const auto add = [&](unsigned number, const std::string& fileName, const ContSrv::Data& voice) {
        catalog[number] = {0, sounds.describeVoice(), fileName};
        files.emplace(fileName, voice);
    };
    for (const auto& [bank, bankName] : presetBanks) {
        for (unsigned program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            const std::string name = format("Initialized %s-%03u", bankName, program + 1);
            add(CMA::JobTools::getVoiceContentNumber(bank, program), voiceFileName(name),
                sounds.makeVoice(voiceType(bank), name));
        }
    }
    for (const unsigned number : sampleVoices)
        add(number, numberedFileName(number), sounds.makeSampleVoice("Initialized Sample"));

    for (const auto& [fileName, voice] : files)
        pack.add("Preset/contents/voice/" + fileName, voice);
    addCatalog(pack, "Preset/contents/voice.cfg", catalog);
}

void addUserVoices(FilePack& pack, SoundMaker& sounds)
{
    const std::string folder = "UserTemplate/contents/current/voice";
    ContSrv::Catalog catalog;
    for (const unsigned bank : userBanks) {
        for (unsigned program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            const unsigned number = CMA::JobTools::getVoiceContentNumber(bank, program);
            const std::string fileName = numberedFileName(number);
            pack.add(folder + "/" + fileName, sounds.makeVoice(voiceType(bank), ""));
            catalog[number] = {0, sounds.describeVoice(), fileName};
        }
    }
    addCatalog(pack, folder + ".cfg", catalog);
}

FilePack makePresetFiles()
{
    FilePack pack;
    SoundMaker sounds;
    const std::string contents = "Preset/contents/";
    addCatalog(pack, contents + "arpeggio.cfg", makeNames("287:Arpeggio %04u", 1, arpeggioSum));
    addMultis(pack, sounds, contents + "inittemplate", "Initialized Mix %02u", initTemplateSum);
    addMultis(pack, sounds, contents + "template", "Initialized Mix %03u", multiSum);
    addPresetVoices(pack, sounds);
    addCatalog(pack, contents + "waveform.cfg", makeNames("0:Waveform %04u", 0, waveformSum));
    addUserVoices(pack, sounds);
    return pack;
}

// The voice that goes with each arpeggio type from 1: bank select, and program from 0. Types without a voice of
// their category get the first one.
ContSrv::Data makeArpeggioVoices()
{
    struct Voice {
        unsigned char msb, lsb, program;
    };
    std::vector<Voice> voices(arpeggioSum, Voice{63, 0, 0});
    std::fill_n(voices.begin(), 4, Voice{63, 0, 1});
    voices[101 - 1] = {63, 0, 24};
    voices[1001 - 1] = {63, 1, 91};
    ContSrv::Data data;
    for (const Voice& voice : voices)
        data.writeBytes(&voice, sizeof(voice));
    return data;
}

} // namespace

int main(int argumentCount, char** arguments)
{
    if (argumentCount != 3) {
        std::fprintf(stderr, "Usage: content_generator PRESET_FILES ARPEGGIO_VOICES\n");
        return 2;
    }
    if (makePresetFiles().write(arguments[1]) && FilePack::writeFile(arguments[2], makeArpeggioVoices()))
        return 0;
    std::fprintf(stderr, "The preset contents could not be written.\n");
    return 1;
}
