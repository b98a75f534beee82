#include <algorithm>

#include <QDataStream>

#include "cma/models/voice_banks.h"
#include "console/assistants/voice_file.h"
#include "console/device/known_device.h"
#include "console/documents/before_start.h"
#include "console/foundation/editor_name.h"
#include "console/foundation/wait_cursor.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/update_pause.h"
#include "console/sync/sync_managers.h"
#include "console/traffic/midi_receive.h"
#include "include/client_services.h"

// The application object as the document that people open and save.

namespace {

constexpr int ownKind = 0;

// While the sounds change as a whole, the device stays as it is. It is brought into step again afterwards.
void leaveDevice(EditorMemory& memory)
{
    memory.receiver()->abandonBulks();
    if (memory.isOnline())
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
}

// Place by place, but for those of the mixing. Empty where nobody has made one.
std::vector<ByteImage> userVoices(EditorMemory& memory)
{
    std::vector<ByteImage> voices;
    for (int bank = 0; bank < int(CMA::mixingVoiceBank); ++bank) {
        for (int program = 0; memory.isUserBank(bank) && program < int(CMA::voiceProgramNumberSum[bank]); ++program) {
            const VoiceSlot place{bank, program};
            voices.push_back(memory.isUnused(place) ? ByteImage() : memory.banks().voice(place).data);
        }
    }
    return voices;
}

// Where a document has no voice, the device keeps its own, and lacks nothing.
bool bringsVoices(EditorMemory& memory, const std::vector<ByteImage>& before)
{
    const auto isSame = [&](const ByteImage& voice, const ByteImage& other) {
        return voice == other || (!other.empty() && memory.banks().toldOfVoice(voice) == memory.banks().toldOfVoice(other));
    };
    return !std::ranges::equal(userVoices(memory), before, [&](const ByteImage& voice, const ByteImage& other) {
        return voice.empty() || isSame(voice, other);
    });
}

} // namespace

QString ZebQObject::DSL_moduleName()
{
    return QString::fromLatin1(DSL_hostAppName());
}

const char* ZebQObject::DSL_hostAppName()
{
    return editorName;
}

// The mark follows the edit flag a little later.
bool ZebQObject::DSL_documentDirty()
{
    return TDocuSaveLoad::DSL_documentDirty() || m_memory.value("kEditFlag/kAll") != 0;
}

HRESULT ZebQObject::DSL_newSession()
{
    QWidget* parent = nullptr;
    if (m_memory.MAPI_cs())
        m_memory.MAPI_cs()->GetMainWidget(&parent);
    HRESULT result = DSL_discardCurrentDocument(parent, 0);
    if (result < S_OK)
        return result;
    {
        const WaitCursor cursor;
        leaveDevice(m_memory);
        m_memory.comparison().end();
        m_memory.keepChoice();
        result = m_memory.initializeNewSession();
    }
    if (result < S_OK)
        return result;
    clearAllEditFlags(soundsForFile());
    m_newSession = true;
    m_memory.allowSync(EditorMemory::SyncWish::Question);
    return S_OK;
}

// Nothing while people try out a sound in a library, or compare: what they hear may not stay.
QByteArray ZebQObject::soundsForFile()
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_memory.comparison().isOn() || m_memory.hasChoice() ? QByteArray() : m_memory.documentOfSounds();
}

// The marks go as after saving when everything is as it was then.
void ZebQObject::unmarkUneditedSounds()
{
    const std::lock_guard lock(*m_memory.mutex()); // or a knob that is turned at the device now would lose its mark
    if (!m_uneditedSounds.isEmpty() && soundsForFile() == m_uneditedSounds)
        clearAllEditFlags(m_uneditedSounds);
}

HRESULT ZebQObject::DSL_saveViaStream(QDataStream& stream, int kind)
{
    const WaitCursor cursor;
    m_memory.comparison().end(); // the user's sound is to be saved, not the one that it is compared with
    QByteArray document;
    std::unique_lock lock(*m_memory.mutex()); // both are of one moment
    m_streamedSounds = soundsForFile();
    bool saved = kind == ownKind && m_memory.saveDocumentData(&document);
    lock.unlock();
    saved = saved && stream.device()->write(document) == document.size();
    m_memory.MAPI_flushUndoBuffers();
    if (!saved)
        return E_FAIL;
    m_newSession = false;
    return S_OK;
}

// What can't be read is refused while the present document is still there.
HRESULT ZebQObject::DSL_loadTest(QDataStream& stream, int kind)
{
    QByteArray document;
    const HRESULT result = readVoiceFile(*stream.device(), documentFileKind(kind), document);
    return result == S_OK ? m_memory.testDocumentData(document, kind) : result;
}

HRESULT ZebQObject::DSL_loadViaStream(QDataStream& stream, int kind)
{
    const WaitCursor cursor;
    QByteArray document;
    if (readVoiceFile(*stream.device(), documentFileKind(kind), document) != S_OK
        || m_memory.testDocumentData(document, kind) != S_OK)
        return E_FAIL;

    leaveDevice(m_memory);
    // Or the end of a compare would bring the old sound back, and so would that of a library.
    m_memory.comparison().end();
    m_memory.keepChoice();
    clearInsEffArpSw();
    const SwitchedOff voicesStay(m_memory.afterChange().followsArpeggioTypes);
    const std::vector<ByteImage> voicesBefore = userVoices(m_memory);
    KnownDevice& device = m_memory.knownDevice();
    const bool wereOfDocument = device.userVoices() == KnownDevice::UserVoices::OfDocument;
    const bool loaded = m_memory.loadForeignDocumentData(document, kind);
    if (wereOfDocument || bringsVoices(m_memory, voicesBefore))
        device.noteVoicesOfDocument();
    m_memory.MAPI_flushUndoBuffers();
    if (!loaded)
        return E_FAIL;
    if (kind != ownKind) // an own document gets new compare data with its path
        initialAllCompareData();
    m_streamedSounds = soundsForFile();
    m_newSession = false;
    return S_OK;
}

bool ZebQObject::DSL_isCopy(const QString& path)
{
    return BeforeStart::hasCopy(path);
}

// People bring back what a transfer has replaced, which no other one may take again unasked. It is in no file of
// theirs.
void ZebQObject::DSL_takeCopy()
{
    DSL_eraseCurrentDocument(ownKind);
    if (m_memory.knownDevice().userVoices() == KnownDevice::UserVoices::OfDocument)
        m_memory.knownDevice().noteOnlyInEditor();
    m_memory.setValue("kEditFlag/kAll", 1);
}

// Nobody notes what a transfer has replaced when the program ends in the middle of it.
bool ZebQObject::DSL_hasOtherMulti()
{
    const auto fetches = [](const CSyncManager* sync) { return sync && sync->isFetching(); };
    return TDocuSaveLoad::DSL_hasOtherMulti() || m_memory.transferHolder() == TransferHolder::Fetch
           || fetches(m_memory.autoSyncManager()) || fetches(m_memory.dataSyncManager());
}

void ZebQObject::DSL_eraseCurrentDocument(int)
{
    documentName.clear();
    DSL_setDocumentSaved(false);
    m_streamedSounds.clear();
    m_memory.MAPI_flushUndoBuffers();
    clearAllEditFlags();
    DSL_setDocumentDirty(false);
    initialAllCompareData();
}

void ZebQObject::DSL_updateDocumentStatus(QString& path)
{
    documentName = path;
    DSL_setDocumentSaved(true);
    std::unique_lock lock(*m_memory.mutex());
    const QByteArray inFile = std::exchange(m_streamedSounds, {});
    const bool isEdited = !inFile.isEmpty() && soundsForFile() != inFile; // at the device, while the file was written
    clearAllEditFlags(inFile);
    m_memory.setValue("kEditFlag/kAll", isEdited);
    lock.unlock();
    DSL_setDocumentDirty(isEdited);
    initialAllCompareData();
}
