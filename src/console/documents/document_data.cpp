#include "console/documents/document_data.h"

#include <algorithm>

#include <QDataStream>

#include "console/assistants/model_runtime.h"
#include "console/device/sound_hashes.h"
#include "console/documents/editor_project_file.h"
#include "console/documents/multi_part_document.h"
#include "console/library/editor_core.h"
#include "console/library/mode_switch.h"
#include "console/name_map/update_pause.h"
#include "content_service/file.h"
#include "content_service/work.h"
#include "system_service/model_tree/change_count.h"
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

// addStoredVoices() and addSounds() add all that a document has. What they add is also compared with the document's
// file.
bool addStoredVoices(EditorCore& core, CEditorProjectFile& file)
{
    return file.addVoiceContent() == ContSrvResult_Success
           && file.setFavoriteData(core.banks.readFavorites()) == ContSrvResult_Success;
}

bool addSounds(EditorCore& core, CEditorProjectFile& file)
{
    const unsigned char mode = core.memory.isVoiceMode() ? VoiceMode : MultiMode;
    const auto isAdded = [&](CEditorProjectFile::ModelData type) {
        return file.addModelDataEntries(type) == ContSrvResult_Success;
    };
    return std::ranges::all_of(CEditorProjectFile::ownKind.models, isAdded)
           && file.setEditorData({mode}) == ContSrvResult_Success;
}

bool writeFile(CEditorProjectFile& file, QByteArray& bytes)
{
    if (file.finish() != ContSrvResult_Success)
        return false;
    const Data& data = *file.getData();
    bytes = QByteArray(reinterpret_cast<const char*>(data.getPayload()), data.getSize());
    return true;
}

} // namespace

bool saveEditorDocument(EditorCore& core, QByteArray& document, const ModeImages& own)
{
    Data data;
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Write, core.memory, result);
    file.setOwnImages(own);
    return addStoredVoices(core, file) && addSounds(core, file) && writeFile(file, document);
}

QByteArray documentOfSounds(EditorCore& core)
{
    return documentOfSounds(core, core.choice.unheardSound());
}

// Leaves out two values that change without any change of a sound: the selected part, and the model's own mark of an
// edited multi. Undo doesn't clear that mark, and a transfer does, even if it changes nothing.
QByteArray documentOfSounds(EditorCore& core, const ModeImages& own)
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
    const bool isSaved = saveEditorDocument(core, document, own);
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

QByteArray ComparedSounds::hashOfStoredVoices()
{
    QByteArray voices;
    Data data;
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Write, m_core.memory, result);
    return addStoredVoices(m_core, file) && writeFile(file, voices) ? hashOf(voices) : QByteArray();
}

ComparedSounds::Source ComparedSounds::source(const ModeImages& own) const
{
    const bool isVoiceMode = m_core.memory.isVoiceMode();
    return {File::changesInMemory(), ModelSrv::changesOfValues(), isVoiceMode, m_core.modes.soundOf(!isVoiceMode), own};
}

QByteArray ComparedSounds::hashOfSource(const ModeImages& own) const
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const Source present = source(own);
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << quint64(present.changesOfFiles) << quint64(present.changesOfModels) << present.isVoiceMode;
    for (const ModeImages& sound : {present.hidden, present.own}) {
        stream << sound.multi << sound.arpeggio;
        for (const QByteArray& voice : sound.voices)
            stream << voice;
    }
    return hashOf(bytes);
}

// Reads the counts of changes before the sounds. So if another thread stores a voice meanwhile, the next call makes new
// hashes.
QByteArrayList ComparedSounds::hashes(const ModeImages& own)
{
    const std::lock_guard lock(*m_core.memory.mutex());
    const Source present = source(own);
    if (!m_hashes.isEmpty() && present == m_source)
        return m_hashes;

    const bool hasSameVoices = !m_hashes.isEmpty() && present.changesOfFiles == m_source.changesOfFiles;
    const QByteArray storedVoices = hasSameVoices ? m_hashes.back() : hashOfStoredVoices();
    m_source = present;
    m_hashes.clear();
    Data data;
    _ContSrvResult result;
    CEditorProjectFile sounds(data, OpenMode_Write, m_core.memory, result);
    sounds.setOwnImages(own);
    if (!storedVoices.isEmpty() && addSounds(m_core, sounds))
        m_hashes = sounds.hashesOfEdited();
    if (!m_hashes.isEmpty())
        m_hashes += storedVoices;
    return m_hashes;
}
