/*
 * Gives out the names, lists and favourite marks of the stored contents, and checks, loads and
 * lists files that are held in memory. The names come from the content store in m_runtime->work.
 * Files are first copied into a Data object by dataOf(). From there they are read into temporary
 * models or opened as a project that loads its entries into the content server. Loading a whole
 * file replaces the user's voices and multis, so everything that can be checked is checked before
 * anything is removed.
 */
#include <algorithm>

#include "cma/job_tools/job_tools.h"
#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/tables/parameter_indexes.h"
#include "console/assistants/job_assistant.h"
#include "console/assistants/model_runtime.h"
#include "console/assistants/zeb_assistant.h"
#include "content_service/file.h"
#include "include/device_address_names.h"
#include "model_service/model_service_memory.h"

using namespace ContSrv;

namespace {

constexpr unsigned lastPresetNumber = 8191; // of arpeggios and waveforms; the user's follow
constexpr unsigned multisInBank = 128;

// What an all-data file brings, in the order in which the contents need each other.
constexpr _ContType allDataTypes[] = {ContType_Voice, ContType_Multi, ContType_SongMixing};

// An empty place counts as found, so a list shows it with a blank name; any other result makes
// this return false. The name is cleared first, so that nothing of an earlier content can remain
// in it.
bool contentName(Work& work, _ContType type, unsigned number, std::string& name)
{
    name.clear();
    const _ContSrvResult result = work.getContentName(type, number, name);
    return result == ContSrvResult_Success || result == ContSrvResult_Empty;
}

// The device fills names up with blanks.
QString shown(const std::string& name)
{
    return QString::fromStdString(name).trimmed();
}

// Drops the result of the lookup: a number that can't be found and a content with a blank name
// look the same to the caller.
QString contentName(Work& work, _ContType type, unsigned number)
{
    std::string name;
    contentName(work, type, number, name);
    return shown(name);
}

// The contents in the order of their catalog, numbered from the first one's number on.
ZebIMemAPI::TNames listContents(Work& work, _ContType type, unsigned firstNumber, unsigned skipped = 0)
{
    ZebIMemAPI::TNames names;
    std::vector<_ContentInfo> contents;
    work.getContentInfoList(type, contents);
    // The number comes from the position in the catalog, not from the number stored with the
    // content. With firstNumber 1 and skipped 1, entry 0 is left out and entry 1 gets the number
    // 1. A catalog that is not longer than skipped gives an empty list.
    for (std::size_t i = skipped; i < contents.size(); ++i)
        names[firstNumber + static_cast<unsigned>(i - skipped)] = shown(contents[i].name);
    return names;
}

bool isOneOf(_ContSrvResult result, std::initializer_list<_ContSrvResult> expected)
{
    return std::ranges::find(expected, result) != expected.end();
}

} // namespace

// Puts the position at the start of the payload after writing, so that whoever reads the copy
// begins at its first byte.
Data dataOf(std::span<const unsigned char> file)
{
    Data data(static_cast<unsigned>(file.size()));
    data.write(file.data(), static_cast<unsigned>(file.size()));
    data.seekPayload(0);
    return data;
}

QString ZebAssistant::voiceName(unsigned int number)
{
    return contentName(m_runtime->work, ContType_Voice, number);
}

QString ZebAssistant::arpeggioName(unsigned int number)
{
    // Only presets are looked up: 8191 still gets its name, 8192 and above give the dashes.
    return number > lastPresetNumber ? "---" : contentName(m_runtime->work, ContType_PresetArpeggio, number);
}

QString ZebAssistant::waveName(int bank, unsigned int number)
{
    return bank == 0 ? contentName(m_runtime->work, ContType_PresetWaveform, number) : QString();
}

void ZebAssistant::voiceInformation(unsigned int number, bool& firstMark, bool& secondMark)
{
    _ContentInfo information;
    m_runtime->work.getContentInformation(ContType_Voice, number, information);
    // One flag holds both marks: Both sets the two of them, First or Second sets one, and None
    // leaves both false. setVoiceFavorite() goes the opposite way.
    const _ContFavoriteFlag flag = information.favoriteFlag;
    firstMark = flag == ContFavoriteFlag_Both || flag == ContFavoriteFlag_First;
    secondMark = flag == ContFavoriteFlag_Both || flag == ContFavoriteFlag_Second;
}

// The device hears of a favourite with the last of the four values.
void ZebAssistant::announceFavorite(unsigned int number, unsigned char flag)
{
    // The number carries the place of the voice in three bytes: 0x3F0105 gives the bank bytes 0x3F
    // and 0x01 and the program 5. These must be in the model before the flag is written, because
    // the flag is what makes the device hear of them.
    auto& favorite = deviceModel().getAdditionalModel().favorite.param8;
    favorite.setValue(number >> 16 & 0xFF, CMA::AdditionalFavoriteParam8::kBankSelectMsb, false);
    favorite.setValue(number >> 8 & 0xFF, CMA::AdditionalFavoriteParam8::kBankSelectLsb, false);
    favorite.setValue(number & 0xFF, CMA::AdditionalFavoriteParam8::kProgramNumber, false);
    favorite.setValue(flag, CMA::AdditionalFavoriteParam8::kFavoriteFlag, true);
}

bool ZebAssistant::setVoiceFavorite(unsigned int number, bool firstMark, bool secondMark)
{
    const _ContFavoriteFlag flag = firstMark ? (secondMark ? ContFavoriteFlag_Both : ContFavoriteFlag_First)
                                             : (secondMark ? ContFavoriteFlag_Second : ContFavoriteFlag_None);
    // The device is told whatever the store answers. The return value speaks of the store alone.
    const bool stored =
        m_runtime->work.setContentFavoriteFlag(ContType_Voice, number, flag, true) == ContSrvResult_Success;
    announceFavorite(number, flag);
    return stored;
}

bool ZebAssistant::clearAllFavorites(bool notify)
{
    std::vector<_ContentInfo> voices;
    m_runtime->work.getContentInfoList(ContType_Voice, voices);
    for (const _ContentInfo& voice : voices) {
        // The last argument is true for the last voice alone, which is found by its address. The
        // loop therefore has to go by reference: a copy would never have the address of back().
        // With an empty list, back() is not reached.
        m_runtime->work.clearContentFavoriteFlag(ContType_Voice, voice.number, &voice == &voices.back());
        if (notify)
            announceFavorite(voice.number, ContFavoriteFlag_None);
    }
    return true;
}

// In voice mode, nothing plays the voices of the mixing.
ZebIMemAPI::TBankedNames ZebAssistant::voiceList()
{
    ZebIMemAPI::TBankedNames names;
    // In voice mode the loop ends before the bank of the mixing voices, so the result has no entry
    // for it.
    for (unsigned bank = 0; bank < (memory().isVoiceMode() ? CMA::mixingVoiceBank : CMA::voiceBankSum); ++bank) {
        for (unsigned program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            const unsigned number = CMA::JobTools::getVoiceContentNumber(bank, static_cast<unsigned char>(program));
            std::string name;
            // Blank places stay in the list with an empty name. A place is left out only if its
            // lookup fails.
            if (contentName(m_runtime->work, ContType_Voice, number, name))
                names[bank][program] = shown(name);
        }
    }
    return names;
}

ZebIMemAPI::TNames ZebAssistant::arpeggioList()
{
    // Nothing is skipped here, unlike in waveList(): the first entry of the catalog gets the
    // number 1.
    return listContents(m_runtime->work, ContType_PresetArpeggio, 1);
}

ZebIMemAPI::TBankedNames ZebAssistant::waveList()
{
    ZebIMemAPI::TBankedNames names;
    // Leaves out the first entry of the catalog, so that the others keep their position as their
    // number.
    for (const auto& [number, name] : listContents(m_runtime->work, ContType_PresetWaveform, 1, 1).asKeyValueRange()) {
        // Numbers up to 8191 stay as they are in bank 0. The user's waveforms go to bank 1 and
        // count from 0 again: 8195 becomes 8195 - 8192 = 3.
        const unsigned bank = number > lastPresetNumber;
        names[bank][number - bank * (lastPresetNumber + 1)] = name;
    }
    return names;
}

ZebIMemAPI::TBankedNames ZebAssistant::multiList()
{
    ZebIMemAPI::TBankedNames names;
    for (const auto& [number, name] : listContents(m_runtime->work, ContType_MultiTemplate, 0).asKeyValueRange()) {
        // The first two banks take 128 multis each, and all the rest go to bank 2, however many
        // there are. 300 becomes number 300 - 256 = 44 there, and 400 becomes 144, since its
        // quotient 3 is cut to 2.
        const unsigned bank = std::min(number / multisInBank, 2u);
        names[bank][number - bank * multisInBank] = name;
    }
    return names;
}

ZebIMemAPI::TNames ZebAssistant::initTemplateList()
{
    return listContents(m_runtime->work, ContType_InitTemplate, 0);
}

bool ZebAssistant::reloadContentConfiguration()
{
    return m_runtime->server.reloadAllConfiguration() == ContSrvResult_Success;
}

// The mid part of the address chooses the check; what is neither a multi nor the settings is
// checked as a voice. The content is read with temporary models, so the sound being edited stays
// as it is.
bool ZebAssistant::isReadableFile(const ZebEditorMidi::Address& address, const ByteImage& content)
{
    CMA::JobTools& tools = *deviceModel().getJobTools();
    Data data = dataOf(content);
    const std::unique_ptr<CMA::TemporaryCoreModel> models(tools.createTemporaryModel());
    if (address.mid == DeviceAddress::kMultiFile.mid)
        return CMA::isMultiContent(data, *models);
    if (address.mid == DeviceAddress::kSettingsFile.mid)
        return CMA::readSystemContent(data, *models);
    return CMA::typeOfVoiceContent(data, tools).has_value();
}

bool ZebAssistant::loadAllContent(const ByteImage& file)
{
    Data data = dataOf(file);
    _ContSrvResult opened = ContSrvResult_OpenError;
    // The project works on a pointer to data, so data has to be declared before it and outlive it.
    ProjectFile project(&data, OpenMode_Read, &m_runtime->server, 1, opened);
    if (opened != ContSrvResult_Success)
        return false;

    // The file is looked at first: one that can't be read must not cost the user's sounds.
    std::map<_ContType, std::vector<ProjectFile::EntryElement>> contents;
    // A type that the file has nothing of is fine and leaves an empty list. Any other failure ends
    // the method while the stored sounds are still untouched.
    for (const _ContType type : allDataTypes) {
        const _ContSrvResult listed = project.getEntryList(contents[type], type, ContentNumber_All);
        if (!isOneOf(listed, {ContSrvResult_Success, ContSrvResult_NothingThere}))
            return false;
    }
    // From here on, a return of false no longer means that nothing has changed. Both removals run
    // before either result is looked at, and having nothing to remove is no failure.
    const _ContSrvResult voicesRemoved = m_runtime->work.removeContent(ContType_Voice, ContentNumber_All);
    const _ContSrvResult multisRemoved = m_runtime->work.removeContent(ContType_Multi, ContentNumber_All);
    if (!isOneOf(voicesRemoved, {ContSrvResult_Success, ContSrvResult_NothingThere})
        || !isOneOf(multisRemoved, {ContSrvResult_Success, ContSrvResult_NothingThere, ContSrvResult_Empty}))
        return false;
    // Loads in the order of allDataTypes, voices before the multis, and stops at the first type
    // that fails, so the later ones are not loaded then.
    return std::ranges::all_of(allDataTypes, [&](_ContType type) {
        return isOneOf(project.loadContentData(type, contents[type]),
                       {ContSrvResult_Success, ContSrvResult_NothingThere});
    });
}

bool ZebAssistant::listFileEntries(const ByteImage& file, std::vector<std::string>& lines)
{
    Data data = dataOf(file);
    _ContSrvResult opened = ContSrvResult_OpenError;
    ProjectFile project(&data, OpenMode_Read, &m_runtime->server, 1, opened);
    std::vector<ProjectFile::EntryElement> multis;
    // Opening and listing must both succeed before lines is touched, so the caller keeps its old
    // lines on failure. Unlike in loadAllContent(), a result of NothingThere is a failure here.
    if (opened != ContSrvResult_Success
        || project.getEntryList(multis, ContType_Multi, ContentNumber_All) != ContSrvResult_Success)
        return false;
    lines.clear();
    // Content numbers count from 0, the shown ones from 1: the multi with number 0 is listed as "1
    // : " and its name.
    for (const ProjectFile::EntryElement& multi : multis)
        lines.push_back(std::to_string(multi.contentNumber + 1) + " : " + multi.name);
    return true;
}

HRESULT ZebAssistant::importFileEntries(VoiceFileKind kind, const ByteImage& file, ContentNames& names)
{
    // Both import methods hand the whole file to the one lastVoiceFile of the runtime, so neither
    // needs the other to be called first. The names are set even if the result is an error.
    const VoiceFile& voices = m_runtime->lastVoiceFile.open(kind, file, m_runtime->server);
    names = voices.getNames();
    return voices.getResult();
}

bool ZebAssistant::importFileEntry(VoiceFileKind kind, const ByteImage& file, unsigned int number, ByteImage& data)
{
    const std::unique_ptr<Data> voice = m_runtime->lastVoiceFile.open(kind, file, m_runtime->server).readVoice(number);
    // The bytes are copied because the voice is gone when the method returns. Without a voice,
    // data keeps what it had.
    if (voice)
        data.assign(voice->getPayload(), voice->getPayload() + voice->getSize());
    return voice != nullptr;
}

bool registerEmbeddedFile(const std::string& path, const unsigned char* data, unsigned int size, bool readOnly)
{
    return (readOnly ? File::setFixedFile(path.c_str(), data, size) : File::setFile(path.c_str(), data, size))
           == ContSrvResult_Success;
}

ByteImage readWholeFile(const std::string& path)
{
    File file(path.c_str(), OpenMode_Read);
    // A file that can't be opened gives no bytes, just as an empty one does. Afterwards the buffer
    // is cut to the count that read() returned, so a short read leaves no zeros at the end.
    ByteImage bytes(file.isOpen() ? file.getSize() : 0);
    bytes.resize(bytes.empty() ? 0 : file.read(bytes.data(), static_cast<unsigned>(bytes.size())));
    return bytes;
}
