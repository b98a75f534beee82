#include <algorithm>

#include "console/assistants/model_runtime.h"
#include "console/assistants/zeb_assistant.h"
#include "console/documents/editor_project_file.h"
#include "console/documents/multi_part_document.h"
#include "console/frame/editor_memory.h"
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

// Shows the mode in which a document was saved, before its sounds are loaded: they go into the mode that is shown, and
// those of the other mode beside it.
void showMode(EditorMemory& memory, EditorMode mode)
{
    memory.followMode(mode); // first, since a switch to the other mode may be on its way
    if ((mode == VoiceMode) != memory.isVoiceMode())
        memory.setEditorMode(mode);
}

} // namespace

bool ZebAssistant::saveEditorDocument(ByteImage& document, const ModeImages& own)
{
    document.clear();
    auto& memory = static_cast<EditorMemory&>(this->memory());
    const unsigned char mode = memory.isVoiceMode() ? VoiceMode : MultiMode;
    Data data;
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Write, memory, result);
    file.setOwnImages(own);
    const auto isAdded = [&](CEditorProjectFile::ModelData type) {
        return file.addModelDataEntries(type) == ContSrvResult_Success;
    };
    if (result != ContSrvResult_Success || file.addVoiceContent() != ContSrvResult_Success
        || !std::ranges::all_of(CEditorProjectFile::ownKind.models, isAdded)
        || file.setEditorData({mode}) != ContSrvResult_Success
        || file.setFavoriteData(memory.banks().readFavorites()) != ContSrvResult_Success
        || file.finish() != ContSrvResult_Success)
        return false;
    document.assign(data.getPayload(), data.getPayload() + data.getSize());
    return true;
}

HRESULT ZebAssistant::testEditorDocument(const ByteImage& document, int kindNumber)
{
    const VoiceFileKind kind = documentFileKind(kindNumber);
    if (isMultiPartDocument(kind))
        return MultiPartDocument(kind, document, m_runtime->server).getResult();
    if (kind == VoiceFileKind::None)
        return E_FAIL;
    Data data = dataOf(document);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, static_cast<EditorMemory&>(memory()), result);
    if (result != ContSrvResult_Success)
        return damagedDocument;
    return file.isWhole(contentsOf(kind)) ? S_OK : E_FAIL;
}

// Nothing changes before the whole document has been checked.
bool ZebAssistant::loadEditorDocument(const ByteImage& document, int kindNumber)
{
    const VoiceFileKind kind = documentFileKind(kindNumber);
    return isMultiPartDocument(kind) ? loadMultiPartDocument(document, kind)
                                     : kind != VoiceFileKind::None && loadWholeEditor(document, kind);
}

bool ZebAssistant::loadWholeEditor(const ByteImage& document, VoiceFileKind documentKind)
{
    const CEditorProjectFile::Kind& kind = contentsOf(documentKind);
    auto& memory = static_cast<EditorMemory&>(this->memory());
    Data data = dataOf(document);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, memory, result);
    if (result != ContSrvResult_Success || !file.isWhole(kind))
        return false;

    memory.modes().forgetHidden();
    showMode(memory, file.getEditorData().front() == VoiceMode ? VoiceMode : MultiMode);
    memory.modes().forgetHidden(); // again, since the change of the mode has kept the sound of the other one
    if (file.loadVoiceContent() != ContSrvResult_Success
        || m_runtime->work.setCurrentMultiNumber(ContType_Multi, 0) != ContSrvResult_Success)
        return false;
    const auto isLoaded = [&](CEditorProjectFile::ModelData type) {
        return file.extractModelDataEntries(type, kind) == ContSrvResult_Success;
    };
    if (!std::ranges::all_of(kind.models, isLoaded))
        return false;
    if (documentKind == VoiceFileKind::OwnDocument)
        memory.banks().writeFavorites(file.getFavoriteData());
    return true;
}

bool ZebAssistant::loadMultiPartDocument(const ByteImage& document, VoiceFileKind kind)
{
    auto& memory = static_cast<EditorMemory&>(this->memory());
    MultiPartDocument file(kind, document, m_runtime->server);
    if (file.getResult() != S_OK)
        return false;
    showMode(memory, MultiMode);
    if (!file.storeVoices(*m_runtime) || !memory.loadModeInitialProgram())
        return false;
    file.applyMulti(memory); // which lacks some settings of this device
    return true;
}

HRESULT ZebAssistant::importFileEntries(VoiceFileKind kind, const ByteImage& file, ContentNames& names)
{
    const VoiceFile& voices = m_runtime->lastVoiceFile.open(kind, file, m_runtime->server);
    names = voices.getNames();
    return voices.getResult();
}

bool ZebAssistant::importFileEntry(VoiceFileKind kind, const ByteImage& file, unsigned int number, ByteImage& data)
{
    const std::unique_ptr<Data> voice = m_runtime->lastVoiceFile.open(kind, file, m_runtime->server).readVoice(number);
    if (voice)
        data.assign(voice->getPayload(), voice->getPayload() + voice->getSize());
    return voice != nullptr;
}
