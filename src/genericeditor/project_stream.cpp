/*
 * Moves the project between the host's stream and the memory interface. Load and Save first offer
 * the host's stream to the memory itself; the answer E_NOTIMPL leads to the second way, a
 * QDataStream over a byte array that is written or read behind its length. Load may come before
 * the memory exists and then carries itself over to the GUI thread. Save clears the dirty state
 * once the bytes are written.
 */
#include "genericeditor/project_stream.h"

#include <QDataStream>
#include <QtEndian>

#include "com/stream.h"
#include "genericeditor/gui_thread.h"
#include "include/memory_lock.h"
#include "memapi/editor_interface.h"
#include "utilities/document.h"

namespace {

constexpr auto streamVersion = QDataStream::Qt_4_8;

// Reads in pieces, so that a wrong length does not take memory for bytes that the stream doesn't have.
bool readBytes(IStream& stream, quint32 length, QByteArray& bytes)
{
    // A length of 3,000,000 is read as two pieces of 1,048,576 and one of 902,848; a length of 0
    // reads nothing and succeeds.
    constexpr quint32 largestPiece = 1 << 20;
    while (length > 0) {
        const ULONG piece = std::min(length, largestPiece);
        const qsizetype end = bytes.size();
        bytes.resize(end + piece);
        ULONG count = 0;
        if (stream.Read(bytes.data() + end, piece, &count) != S_OK || count != piece)
            return false;
        length -= piece;
    }
    return true;
}

} // namespace

HRESULT CompIPersistStream::GetClassID(GUID* classId)
{
    if (!classId)
        return E_FAIL;
    *classId = CLSID_EditorMainObject;
    return S_OK;
}

HRESULT CompIPersistStream::IsDirty()
{
    auto* document = m_owner.document();
    return document && document->DSL_documentDirty() ? S_OK : E_FAIL;
}

HRESULT CompIPersistStream::Load(IStream* stream)
{
    if (!stream || !m_owner.userInterface())
        return E_FAIL;
    IMemAPI* memory = m_owner.memory();
    if (!memory) {
        // A call posted from below that still finds no memory ends here, instead of posting itself
        // again without end.
        if (GuiThread::isCurrent())
            return E_FAIL;
        // Both references are taken before the call is posted and given back by the shared
        // pointers, so the objects last until it has run. The host gets S_OK at once and never
        // learns how that later load ended.
        AddRef();
        stream->AddRef();
        GuiThread::post([self = std::shared_ptr<IPersistStream>(this, ReleaseReference()),
                         source = std::shared_ptr<IStream>(stream, ReleaseReference())] { self->Load(source.get()); });
        return S_OK;
    }
    if (const HRESULT result = memory->MAPI_loadIStream(stream); result != E_NOTIMPL)
        return result;

    QByteArray length;
    QByteArray bytes;
    // The bytes 00 00 01 00 stand for 256 bytes of data.
    if (!readBytes(*stream, sizeof(quint32), length)
        || !readBytes(*stream, qFromBigEndian<quint32>(length.constData()), bytes))
        return E_FAIL;
    QDataStream data(bytes);
    data.setVersion(streamVersion);
    const HRESULT result = memory->MAPI_loadViaStream(data);
    m_owner.findDevice(); // the project may have been saved while no device was there
    return result;
}

HRESULT CompIPersistStream::Save(IStream* stream, bool clearDirty)
{
    IMemAPI* memory = m_owner.memory();
    if (!stream || !m_owner.userInterface() || !memory)
        return E_FAIL;
    if (const HRESULT result = memory->MAPI_saveIStream(stream); result != E_NOTIMPL)
        return result;

    QByteArray bytes;
    QDataStream data(&bytes, QIODevice::WriteOnly);
    data.setVersion(streamVersion);
    const MemoryLock nothingChanges(clearDirty ? memory : nullptr); // a change before the end would count as saved
    if (const HRESULT result = memory->MAPI_saveViaStream(data); result != S_OK)
        return result;
    const quint32 length = qToBigEndian(static_cast<quint32>(bytes.size()));
    HRESULT result = stream->Write(&length, sizeof length, nullptr);
    if (result == S_OK)
        result = stream->Write(bytes.constData(), static_cast<ULONG>(bytes.size()), nullptr);
    // After a failed write the project stays dirty, so the change isn't lost from sight.
    if (result == S_OK && clearDirty) {
        if (auto* editor = dynamic_cast<ZebIMemAPI*>(memory))
            editor->projectSaved();
        if (auto* document = m_owner.document())
            document->DSL_setDocumentDirty(false);
    }
    return result;
}

HRESULT CompIPersistStream::GetSizeMax(std::uint64_t* size)
{
    if (!size)
        return E_FAIL;
    *size = 0x1000000;
    return S_OK;
}
