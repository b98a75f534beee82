#include <algorithm>

#include "console/assistants/model_runtime.h"
#include "console/assistants/zeb_assistant.h"
#include "console/documents/editor_project_file.h"
#include "console/frame/editor_memory.h"
#include "content_service/work.h"
#include "utilities/document.h"

using namespace ContSrv;
using NS_Utilities::damagedDocument;

namespace {

// Null for documents that this editor doesn't read yet.
const CEditorProjectFile::Kind* findKind(int kind)
{
    return kind == 0 ? &CEditorProjectFile::ownKind : kind == 1 ? &CEditorProjectFile::keyboardKind : nullptr;
}

// The sounds of a document then go where they belong.
void showMode(EditorMemory& memory, EditorMode mode)
{
    memory.followMode(mode); // first, since a switch to the other mode may be on its way
    if ((mode == VoiceMode) == memory.isVoiceMode())
        return;
    memory.setEditorMode(mode);
    memory.clearCompareReferenceStore();
}

} // namespace

bool ZebAssistant::saveEditorDocument(ByteImage& document)
{
    document.clear();
    auto& memory = static_cast<EditorMemory&>(this->memory());
    const unsigned char mode = memory.isVoiceMode() ? VoiceMode : MultiMode;
    Data data;
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Write, memory, result);
    const auto isAdded = [&](CEditorProjectFile::ModelData type) {
        return file.addModelDataEntries(type) == ContSrvResult_Success;
    };
    if (result != ContSrvResult_Success || file.addVoiceContent() != ContSrvResult_Success
        || !std::ranges::all_of(CEditorProjectFile::ownKind.models, isAdded)
        || file.setEditorData({mode}) != ContSrvResult_Success
        || file.setFavoriteData(memory.readFavoriteFile()) != ContSrvResult_Success
        || file.finish() != ContSrvResult_Success)
        return false;
    document.assign(data.getPayload(), data.getPayload() + data.getSize());
    return true;
}

HRESULT ZebAssistant::testEditorDocument(const ByteImage& document, int kindNumber)
{
    const CEditorProjectFile::Kind* kind = findKind(kindNumber);
    Data data = dataOf(document);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, static_cast<EditorMemory&>(memory()), result);
    if (result != ContSrvResult_Success)
        return damagedDocument;
    return kind && file.isWhole(*kind) ? S_OK : E_FAIL;
}

// Nothing changes before the whole document has been checked.
bool ZebAssistant::loadEditorDocument(const ByteImage& document, int kindNumber)
{
    const CEditorProjectFile::Kind* kind = findKind(kindNumber);
    auto& memory = static_cast<EditorMemory&>(this->memory());
    Data data = dataOf(document);
    _ContSrvResult result;
    CEditorProjectFile file(data, OpenMode_Read, memory, result);
    if (!kind || result != ContSrvResult_Success || !file.isWhole(*kind))
        return false;

    showMode(memory, file.getEditorData().front() == VoiceMode ? VoiceMode : MultiMode);
    if (file.loadVoiceContent() != ContSrvResult_Success
        || m_runtime->work.setCurrentMultiNumber(ContType_Multi, 0) != ContSrvResult_Success)
        return false;
    const auto isLoaded = [&](CEditorProjectFile::ModelData type) {
        return file.extractModelDataEntries(type, *kind) == ContSrvResult_Success;
    };
    if (!std::ranges::all_of(kind->models, isLoaded))
        return false;
    if (kind == &CEditorProjectFile::ownKind)
        memory.writeFavoriteFile(file.getFavoriteData());
    return true;
}

// Documents of other devices are not converted yet.

bool ZebAssistant::importFileEntries(int, const ByteImage&, ContentNames& names)
{
    names.clear();
    return false;
}

bool ZebAssistant::importFileEntry(int, const ByteImage&, int, ByteImage&)
{
    return false;
}
