#include "console/frame/editor_memory.h"

HRESULT EditorMemory::MAPI_saveViaStream(QDataStream& stream)
{
    return ModelServiceMemory::MAPI_saveViaStream(stream);
}

HRESULT EditorMemory::MAPI_loadViaStream(QDataStream& stream)
{
    return ModelServiceMemory::MAPI_loadViaStream(stream);
}

bool EditorMemory::saveDocumentData(QByteArray*)
{
    return false;
}

bool EditorMemory::loadDocumentData(const QByteArray&)
{
    return false;
}

bool EditorMemory::loadForeignDocumentData(const QByteArray&, int)
{
    return false;
}
