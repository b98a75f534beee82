#include "console/documents/document_data.h"

#include <algorithm>
#include <functional>

#include "console/assistants/model_runtime.h"
#include "console/device/sound_hashes.h"
#include "console/documents/editor_project_file.h"
#include "console/documents/multi_part_document.h"
#include "console/library/editor_core.h"
#include "console/library/mode_switch.h"
#include "console/name_map/update_pause.h"
#include "content_service/work.h"
#include "utilities/document.h"

using namespace ContSrv;
using NS_Utilities::damagedDocument;

namespace {

const CEditorProjectFile::Kind& contentsOf(VoiceFileKind kind)
{
    return kind == VoiceFileKind::OwnDocument ? CEditorProjectFile::ownKind : CEditorProjectFile::keyboardKind;
}

bool isMultiPartDocument(VoiceFileKind kind)
{
    return kind == VoiceFileKind::MultiParts || kind == VoiceFileKind::UnitMultiParts;
}

// Shows the mode in which a document was saved. Call it before the document's sounds are loaded: those of the shown
// mode go into the device model, those of the hidden one into EditorModes.
void showMode(EditorCore& core, EditorMode mode)
{
    core.chosenMode.follow(mode); // even if this mode is shown: a switch to the hidden one may be on its way
    if ((mode == VoiceMode) != core.memory.isVoiceMode())
        setEditorMode(core, mode);
}

bool loadWholeEditor(EditorCore& core, const ByteImage& document, VoiceFileKind documentKind)
{
    const CEditorProjectFile::Kind& kind = contentsOf(documentKind);
    Data data = dataOf(document);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, core.memory, result);
    if (result != ContSrvResult_Success || !file.isWhole(kind))
        return false;

    core.modes.forgetHidden();
    showMode(core, file.getEditorData().front() == VoiceMode ? VoiceMode : MultiMode);
    core.modes.forgetHidden(); // again, since the change of the mode has kept the sound of the old one
    if (file.loadVoiceContent() != ContSrvResult_Success
        || core.memory.assistant()->runtime().work.setCurrentMultiNumber(ContType_Multi, 0) != ContSrvResult_Success)
        return false;
    const auto isLoaded = [&](CEditorProjectFile::ModelData type) {
        return file.extractModelDataEntries(type, kind) == ContSrvResult_Success;
    };
    if (!std::ranges::all_of(kind.models, isLoaded))
        return false;
    if (documentKind == VoiceFileKind::OwnDocument)
        core.banks.writeFavorites(file.getFavoriteData());
    return true;
}

bool loadMultiPartDocument(EditorCore& core, const ByteImage& document, VoiceFileKind kind)
{
    ZebModelRuntime& runtime = core.memory.assistant()->runtime();
    MultiPartDocument file(kind, document, runtime.server);
    if (file.getResult() != S_OK)
        return false;
    showMode(core, MultiMode);
    if (!file.storeVoices(runtime) || !loadModeInitialProgram(core))
        return false;
    file.applyMulti(core.memory); // settings that the file lacks keep their initial values
    return true;
}

// Writes a file with these models, and with what addOthers() adds to them.
bool writeFile(EditorCore& core, QByteArray& bytes, const ModeImages& own,
               std::span<const CEditorProjectFile::ModelData> models,
               const std::function<bool(CEditorProjectFile&)>& addOthers)
{
    Data data;
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Write, core.memory, result);
    file.setOwnImages(own);
    const auto isAdded = [&](CEditorProjectFile::ModelData type) {
        return file.addModelDataEntries(type) == ContSrvResult_Success;
    };
    if (result != ContSrvResult_Success || !addOthers(file) || !std::ranges::all_of(models, isAdded)
        || file.finish() != ContSrvResult_Success)
        return false;
    bytes = QByteArray(reinterpret_cast<const char*>(data.getPayload()), data.getSize());
    return true;
}

bool addStoredVoices(EditorCore& core, CEditorProjectFile& file)
{
    return file.addVoiceContent() == ContSrvResult_Success
           && file.setFavoriteData(core.banks.readFavorites()) == ContSrvResult_Success;
}

QByteArray hashOfStoredVoices(EditorCore& core)
{
    QByteArray voices;
    const auto addVoices = [&](CEditorProjectFile& file) { return addStoredVoices(core, file); };
    return writeFile(core, voices, {}, {}, addVoices) ? hashOf(voices) : QByteArray();
}

QByteArray editedSettings(NamedValues& memory)
{
    QByteArray settings = hashOfSettings(memory) + hashOfSettingsOfVoiceMode(memory);
    settings += static_cast<char>(memory.value("kSystemParam8/kMasterVolume"));
    settings += static_cast<char>(memory.value("kPartSoloParam8/kSoloSwitch"));
    for (int part = 0; part < partSum; ++part)
        settings += static_cast<char>(memory.value("kPartMuteParam8/kMuteSwitch", part));
    return settings;
}

} // namespace

bool saveEditorDocument(EditorCore& core, QByteArray& document, const ModeImages& own)
{
    const unsigned char mode = core.memory.isVoiceMode() ? VoiceMode : MultiMode;
    return writeFile(core, document, own, CEditorProjectFile::ownKind.models, [&](CEditorProjectFile& file) {
        return addStoredVoices(core, file) && file.setEditorData({mode}) == ContSrvResult_Success;
    });
}

QByteArrayList hashesOfEditedSounds(EditorCore& core, const ModeImages& own)
{
    using Models = std::initializer_list<CEditorProjectFile::ModelData>;
    const std::lock_guard lock(*core.memory.mutex());
    const QByteArray stored = core.banks.hash([&] { return hashOfStoredVoices(core); });
    const auto addNothing = [](CEditorProjectFile&) { return true; };
    QByteArray shared;
    QByteArray multi;
    QByteArray voice;
    using enum CEditorProjectFile::ModelData;
    if (stored.isEmpty() || !writeFile(core, shared, own, Models{AssignableSwitchModel, EffectBypassModel}, addNothing)
        || !writeFile(core, multi, own, Models{MultiModel, ArpeggioModel, VoiceModel}, addNothing)
        || !writeFile(core, voice, own, Models{VoiceModeMultiModel, VoiceModeArpeggioModel, VoiceModeVoiceModel},
                      addNothing))
        return {};
    return {hashOf(stored + shared + editedSettings(core.memory)), hashOf(multi), hashOf(voice)};
}

// Leaves out two values that change without any change of a sound: the selected part, and the model's own mark of an
// edited multi. Undo doesn't clear that mark, and a transfer does, even if it changes nothing.
QByteArray documentOfSounds(EditorCore& core)
{
    using namespace CMA::AdditionalMultiParam8;
    const std::lock_guard lock(*core.memory.mutex());
    auto& multi = core.memory.assistant()->deviceModel().getAdditionalModel().multi.param8;
    const auto setValues = [&multi](unsigned char selectedPart, unsigned char editMode) {
        multi.setValue(selectedPart, kCurrentSelectPart, false);
        multi.setValue(editMode, kModeEditCompare, false);
    };
    const unsigned char selectedPart = multi.getValue(kCurrentSelectPart);
    const unsigned char editMode = multi.getValue(kModeEditCompare);
    QByteArray document;
    setValues(0, CMA::EditMode_Stored);
    const bool isSaved = saveEditorDocument(core, document, core.choice.ownSound());
    setValues(selectedPart, editMode);
    return isSaved ? document : QByteArray();
}

HRESULT testEditorDocument(EditorCore& core, const QByteArray& document, int kindNumber)
{
    const std::lock_guard lock(*core.memory.mutex());
    const VoiceFileKind kind = documentFileKind(kindNumber);
    const ByteImage bytes(document.begin(), document.end());
    if (isMultiPartDocument(kind))
        return MultiPartDocument(kind, bytes, core.memory.assistant()->runtime().server).getResult();
    if (kind == VoiceFileKind::None)
        return E_FAIL;
    Data data = dataOf(bytes);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, core.memory, result);
    if (result != ContSrvResult_Success)
        return damagedDocument;
    return file.isWhole(contentsOf(kind)) ? S_OK : E_FAIL;
}

// Nothing changes before the whole document has been checked.
bool loadEditorDocument(EditorCore& core, const QByteArray& document, int kindNumber)
{
    NamedValues& memory = core.memory;
    const std::lock_guard lock(*memory.mutex());
    const UpdatePause quietPages(memory);
    const VoiceFileKind kind = documentFileKind(kindNumber);
    const ByteImage bytes(document.begin(), document.end());
    const bool loaded = isMultiPartDocument(kind) ? loadMultiPartDocument(core, bytes, kind)
                                                  : kind != VoiceFileKind::None && loadWholeEditor(core, bytes, kind);
    if (loaded)
        repairPartBankSelects(core);
    if (memory.MAPI_prefs()) // the document may come from another device, with another number
        memory.setValue("kSystemParam8/kDeviceNumber", memory.deviceNumber());
    return loaded;
}
