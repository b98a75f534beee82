#include "console/documents/editor_project_file.h"

#include <algorithm>

#include "console/assistants/model_runtime.h"
#include "console/device/sound_hashes.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/named_values.h"
#include "console/name_map/update_pause.h"

using namespace ContSrv;
namespace AdditionalMultiParam8 = CMA::AdditionalMultiParam8;
namespace SystemParam8 = CMA::SystemParam8;

namespace {

using File = CEditorProjectFile;

constexpr unsigned wholeNode = ModelSrv::ModelPartIndex_All;
constexpr unsigned masterTune = std::tuple_size_v<decltype(CMA::systemParam8Spec)>; // stands behind those of one byte

struct EntryName {
    File::ModelData type;
    const char* name;
    int count;
};

constexpr EntryName entryNames[] = {
    {File::MultiModel, "MultiModel", 1},
    {File::ArpeggioModel, "ArpeggioModel", 1},
    {File::VoiceModel, "VoiceModel", 16},
    {File::SystemModel, "SystemModel", 1},
    {File::EditorData, "EditorData", 1},
    {File::MicroTuningModel, "MicroTuningModel", 8},
    {File::VoiceModeMultiModel, "VoiceModeMultiModel", 1},
    {File::VoiceModeArpeggioModel, "VoiceModeArpeggioModel", 1},
    {File::VoiceModeVoiceModel, "VoiceModeVoiceModel", 1},
    {File::MasterModel, "MasterModel", 1},
    {File::AudioInputModel, "AudioInputModel", 2},
    {File::AssignableSwitchModel, "AssignableSwitchModel", 1},
    {File::EffectBypassModel, "EffectBypassModel", 1},
    {File::AdditionalMultiModel, "AdditionalMultiModel", 1},
    {File::FavoriteData, "FavoriteData", 1},
};

const EntryName& entryName(File::ModelData type)
{
    return entryNames[type - File::MultiModel];
}

// The multi comes before what belongs to its parts, and sounds before settings.
constexpr File::ModelData ownModels[] = {
    File::MultiModel,          File::ArpeggioModel,          File::VoiceModel,
    File::VoiceModeMultiModel, File::VoiceModeArpeggioModel, File::VoiceModeVoiceModel,
    File::SystemModel,         File::MicroTuningModel,       File::MasterModel,
    File::AudioInputModel,     File::AssignableSwitchModel,  File::EffectBypassModel,
    File::AdditionalMultiModel};

// Values that documents have, but that change without an edit. All others are compared with the document's file. Each
// line names the first and the last byte in the data of an entry. The data of a model begin with its parameters of one
// byte, so the number of such a parameter is also its place.
constexpr struct {
    File::ModelData type;
    unsigned first;
    unsigned last;
} uneditedValues[] = {
    // what is shown and selected, and the model's own marks
    {File::EditorData, 0, 0},
    {File::AdditionalMultiModel, AdditionalMultiParam8::kProgramNumber, AdditionalMultiParam8::kStoreCompareFlag},
    {File::AdditionalMultiModel, AdditionalMultiParam8::kChangeDisturb, AdditionalMultiParam8::kChangeDisturb},
    // the device's own state, which comes with each transfer
    {File::SystemModel, SystemParam8::kMasterNoteShift, SystemParam8::kBasicTransmitChannel},
    {File::SystemModel, SystemParam8::kLayer1to4PartsSwitch + 1, SystemParam8::kArp1to5SelectSwitchMode - 1},
    {File::SystemModel, SystemParam8::kArpHoldControlNumber + 1, systemMidiOutSwitch - 1},
    {File::SystemModel, SystemParam8::kReceiveBulk, SystemParam8::kDeviceNumber + 4},
    {File::SystemModel, masterTune, masterTune + 1},
};

constexpr File::ModelData keyboardModels[] = {
    File::MultiModel,          File::ArpeggioModel,          File::VoiceModel,
    File::VoiceModeMultiModel, File::VoiceModeArpeggioModel, File::VoiceModeVoiceModel,
    File::MicroTuningModel};
constexpr unsigned char keyboardVoiceEnd[] = {0x40, 0x40, 0x40, 0x40, 0, 0, 0, 0};

bool isVoice(File::ModelData type)
{
    return type == File::VoiceModel || type == File::VoiceModeVoiceModel;
}

bool isSoundOfMultiMode(File::ModelData type)
{
    return type >= File::MultiModel && type <= File::VoiceModel;
}

bool isSoundOfVoiceMode(File::ModelData type)
{
    return type >= File::VoiceModeMultiModel && type <= File::VoiceModeVoiceModel;
}

} // namespace

const File::Kind File::ownKind{ownModels, {}};
const File::Kind File::keyboardKind{keyboardModels, keyboardVoiceEnd};

CEditorProjectFile::CEditorProjectFile(Data& data, unsigned openMode, NamedValues& memory, _ContSrvResult& result)
    : ProjectFile(&data, openMode, &memory.assistant()->runtime().server, 1, result), m_memory(memory)
{
}

// The model's images

// The device model has the sounds of the mode that is shown; the memory interface keeps those of the other one.
bool CEditorProjectFile::isShown(ModelData type)
{
    return m_memory.isVoiceMode() ? !isSoundOfMultiMode(type) : !isSoundOfVoiceMode(type);
}

ModelSrv::ModelPart& CEditorProjectFile::modelNode(ModelData type, int index)
{
    CMA::Assistant& model = m_memory.assistant()->deviceModel();
    switch (type) {
    case MicroTuningModel:
        return model.getSystemModel().microTunings[index];
    case MasterModel:
        return model.getSystemModel().master;
    case AudioInputModel:
        return model.getSystemModel().audioInputParts[index];
    case AssignableSwitchModel:
        return model.getAdditionalModel().asgnSw;
    case EffectBypassModel:
        return model.getAdditionalModel().efSwitch;
    case AdditionalMultiModel:
        return model.getAdditionalModel().multi;
    default:
        return model.getSystemModel().system;
    }
}

int CEditorProjectFile::imageSize(ModelData type)
{
    switch (type) {
    case MultiModel:
    case VoiceModeMultiModel:
        return m_memory.assistant()->multiDataSize();
    case ArpeggioModel:
    case VoiceModeArpeggioModel:
        return m_memory.assistant()->arpeggioDataSize();
    case VoiceModel:
    case VoiceModeVoiceModel:
        return m_memory.assistant()->voiceDataSize();
    default:
        return static_cast<int>(modelNode(type, 0).getImageSize(wholeNode));
    }
}

QByteArray CEditorProjectFile::ownImage(ModelData type, int index)
{
    switch (type) {
    case MultiModel:
    case VoiceModeMultiModel:
        return m_ownImages.multi;
    case ArpeggioModel:
    case VoiceModeArpeggioModel:
        return m_ownImages.arpeggio;
    case VoiceModel:
    case VoiceModeVoiceModel:
        return m_ownImages.voices[index];
    default:
        return {};
    }
}

bool CEditorProjectFile::getImage(ModelData type, int index, QByteArray& image)
{
    const bool shown = isShown(type);
    if (shown)
        image = ownImage(type, index);
    if (!image.isEmpty())
        return true;
    switch (type) {
    case MultiModel:
    case VoiceModeMultiModel:
        return (shown ? m_memory.getMultiData(&image) : m_memory.getCompareReferenceMulti(&image)) >= S_OK;
    case ArpeggioModel:
    case VoiceModeArpeggioModel:
        return (shown ? m_memory.getArpeggioData(&image) : m_memory.getCompareReferenceArpeggio(&image)) >= S_OK;
    case VoiceModel:
    case VoiceModeVoiceModel:
        return (shown ? m_memory.getPartVoiceData(&image, index) : m_memory.getCompareReferenceVoice(&image, index))
               >= S_OK;
    default:
        unsigned size = imageSize(type);
        image.resize(size);
        return modelNode(type, index)
            .createMemoryImage(size, reinterpret_cast<unsigned char*>(image.data()), wholeNode);
    }
}

bool CEditorProjectFile::setImage(ModelData type, int index, const QByteArray& image)
{
    const SwitchedOff soloStays(m_memory.afterChange().mutingEndsSolo);
    const bool shown = isShown(type);
    switch (type) {
    case MultiModel:
    case VoiceModeMultiModel:
        return (shown ? m_memory.setMultiData(image) : m_memory.setCompareReferenceMulti(image)) >= S_OK;
    case ArpeggioModel:
    case VoiceModeArpeggioModel:
        return (shown ? m_memory.setArpeggioData(image) : m_memory.setCompareReferenceArpeggio(image)) >= S_OK;
    case VoiceModel:
    case VoiceModeVoiceModel:
        return (shown ? m_memory.setPartVoiceData(image, index) : m_memory.setCompareReferenceVoice(image, index))
               >= S_OK;
    default:
        // A single value that the model mends or refuses does not make the document unreadable.
        modelNode(type, index)
            .setMemoryImage(reinterpret_cast<const unsigned char*>(image.data()), image.size(), true, wholeNode);
        return true;
    }
}

// Writing

// Writes names without the blanks at their end, with which the device fills them up. The library has these blanks after
// a part's voice was stored, and lacks them after the same voice has come back from the device.
_ContSrvResult CEditorProjectFile::addVoiceContent()
{
    std::vector<_ContentInfo> voices;
    const _ContSrvResult listed = getServer()->getContentInfoList(ContType_Voice, voices);
    for (_ContentInfo& voice : voices)
        voice.name.erase(voice.name.find_last_not_of(' ') + 1);
    return listed == ContSrvResult_Success ? saveContentData(ContType_Voice, voices) : listed;
}

_ContSrvResult CEditorProjectFile::addModelDataEntries(ModelData type)
{
    if (!isShown(type) && !m_memory.hasCompareData())
        return ContSrvResult_Success;
    _ContSrvResult result = ContSrvResult_Success;
    EntryElement entry;
    entry.name = entryName(type).name;
    entry.dataFilename = "::" + entry.name;
    for (int index = 0; index < entryName(type).count && result == ContSrvResult_Success; ++index) {
        entry.contentNumber = index;
        result = addEntry(static_cast<_ContType>(type), entry);
    }
    return result;
}

_ContSrvResult CEditorProjectFile::setOwnData(ModelData type, const ByteImage& bytes)
{
    (type == EditorData ? m_editorData : m_favoriteData) = bytes;
    return addModelDataEntries(type);
}

bool CEditorProjectFile::getBytes(ModelData type, const EntryElement& entry, QByteArray& bytes)
{
    if (type != EditorData && type != FavoriteData)
        return getImage(type, static_cast<int>(entry.contentNumber), bytes);
    const ByteImage& own = type == EditorData ? m_editorData : m_favoriteData;
    bytes = QByteArray(reinterpret_cast<const char*>(own.data()), std::ssize(own));
    return true;
}

_ContSrvResult CEditorProjectFile::writeModelDataChunk(_ContType type, const EntryElement& entry)
{
    QByteArray bytes;
    if (!getBytes(static_cast<ModelData>(type), entry, bytes))
        return ContSrvResult_ReadError;
    write(reinterpret_cast<const unsigned char*>(bytes.constData()), static_cast<unsigned>(bytes.size()));
    return getResult();
}

QByteArrayList CEditorProjectFile::hashesOfEdited()
{
    QByteArrayList sections(ForVoiceMode + 1);
    for (const auto& [contentType, info] : m_dataFileInfos) {
        const auto type = static_cast<ModelData>(contentType);
        const Section section = isSoundOfMultiMode(type)   ? ForMultiMode
                                : isSoundOfVoiceMode(type) ? ForVoiceMode
                                                           : ForBothModes;
        for (const EntryElement& entry : info.entries) {
            QByteArray bytes;
            if (!getBytes(type, entry, bytes))
                return {};
            for (const auto& [unedited, first, last] : uneditedValues) {
                if (unedited == type)
                    std::fill(bytes.begin() + first, bytes.begin() + last + 1, '\0');
            }
            sections[section] += bytes;
        }
    }
    std::ranges::transform(sections, sections.begin(), hashOf);
    return sections;
}

// Reading

std::vector<ProjectFile::EntryElement> CEditorProjectFile::entriesOf(int type)
{
    std::vector<EntryElement> entries;
    getEntryList(entries, static_cast<_ContType>(type), ContentNumber_All);
    return entries;
}

bool CEditorProjectFile::isWhole(const Kind& kind)
{
    const std::string usersFolder = getServer()->getWorkDirectory(ContType_Voice);
    const auto isUserVoice = [&](const EntryElement& voice) {
        std::string path;
        return getServer()->getFilename(ContType_Voice, voice.contentNumber, path) == ContSrvResult_Success
               && path.starts_with(usersFolder);
    };
    const auto fits = [&](ModelData type) {
        const std::size_t size = imageSize(type) - (isVoice(type) ? kind.voiceEnd.size() : 0);
        return std::ranges::all_of(entriesOf(type), [&](const EntryElement& entry) {
            return entry.contentNumber < unsigned(entryName(type).count) && entry.dataSize == size;
        });
    };
    return !getEditorData().empty() && std::ranges::all_of(entriesOf(ContType_Voice), isUserVoice)
           && std::ranges::all_of(kind.models, fits);
}

_ContSrvResult CEditorProjectFile::loadVoiceContent()
{
    const _ContSrvResult removed = getServer()->removeContent(ContType_Voice, ContentNumber_All);
    if (removed != ContSrvResult_Success && removed != ContSrvResult_NothingThere)
        return removed;
    std::vector<EntryElement> voices = entriesOf(ContType_Voice);
    return voices.empty() ? ContSrvResult_Success : loadContentData(ContType_Voice, voices);
}

QByteArray CEditorProjectFile::readEntry(const EntryElement& entry)
{
    QByteArray bytes(entry.dataSize, Qt::Uninitialized); // the size was checked when the file was opened
    seekToData(entry);
    read(reinterpret_cast<unsigned char*>(bytes.data()), entry.dataSize);
    return bytes;
}

_ContSrvResult CEditorProjectFile::extractModelDataEntries(ModelData type, const Kind& kind)
{
    for (const EntryElement& entry : entriesOf(type)) {
        QByteArray image = readEntry(entry);
        if (isVoice(type))
            image.append(reinterpret_cast<const char*>(kind.voiceEnd.data()), kind.voiceEnd.size());
        if (getResult() != ContSrvResult_Success)
            return getResult();
        if (!setImage(type, static_cast<int>(entry.contentNumber), image))
            return ContSrvResult_FormatError;
    }
    return ContSrvResult_Success;
}

ByteImage CEditorProjectFile::getOwnData(ModelData type)
{
    const std::vector<EntryElement> entries = entriesOf(type);
    if (entries.empty())
        return {};
    const QByteArray bytes = readEntry(entries.back());
    return ByteImage(bytes.begin(), bytes.end());
}
