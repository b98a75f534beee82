#include "console/documents/editor_document.h"

#include <algorithm>

#include <QDataStream>

#include "cma/models/voice_banks.h"
#include "console/assistants/voice_file.h"
#include "console/documents/before_start.h"
#include "console/documents/document_data.h"
#include "console/documents/editor_project_file.h"
#include "console/documents/multi_part_data.h"
#include "console/foundation/editor_name.h"
#include "console/foundation/wait_cursor.h"
#include "console/library/editor_core.h"
#include "console/library/mode_switch.h"
#include "console/name_map/update_pause.h"
#include "include/client_services.h"
#include "include/preferences.h"
#include "multimedia_midi/back_end.h"

namespace {

constexpr int ownKind = 0;

// Returns the voices of all user banks except the mixing bank, place by place. Those of unused places are empty.
std::vector<ByteImage> userVoices(VoiceBanks& banks)
{
    std::vector<ByteImage> voices;
    for (int bank = 0; bank < int(CMA::mixingVoiceBank); ++bank) {
        for (int program = 0; CMA::isUserBank(bank) && program < int(CMA::voiceProgramNumberSum[bank]); ++program) {
            const VoiceSlot place{bank, program};
            voices.push_back(banks.isUnused(place) ? ByteImage() : banks.voice(place).data);
        }
    }
    return voices;
}

// Returns whether the document has brought a voice that was not in the same place before. Its unused places don't
// count: the device keeps its own voices there.
bool bringsVoices(VoiceBanks& banks, const std::vector<ByteImage>& before)
{
    const auto isSame = [&](const ByteImage& voice, const ByteImage& other) {
        return voice == other || (!other.empty() && banks.bytesToCompare(voice) == banks.bytesToCompare(other));
    };
    return !std::ranges::equal(userVoices(banks), before, [&](const ByteImage& voice, const ByteImage& other) {
        return voice.empty() || isSame(voice, other);
    });
}

} // namespace

EditorDocument::EditorDocument(EditorCore& core) : m_core(core), m_memory(core.memory), m_sounds(core)
{
    DSL_registerExtension(".K1D", "CORDA-UNIT KV Editor Files");
    DSL_registerExtension(".K0D", "CORDA KV Editor Files");
    DSL_registerExtension(".N4D", "CORDA LQ6/7/8 & TR6/TR8 Multi Part Editor Files", ".N2D");
    DSL_registerExtension(".N3D", "CORDA-UNIT LQ Multi Part Editor Files");
}

// Leaves the device as it is while all sounds of the editor change. The next synchronisation brings it into step again.
void EditorDocument::leaveSounds()
{
    abandonFetches();
    if (m_memory.isOnline())
        m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    // Otherwise, the end of a compare or a choice would bring the old sound back later.
    m_core.comparison.end();
    m_core.choice.keep();
    m_core.edited.saveNeededCopiesNow(); // now, since a copy gets the title of the present document
}

bool EditorDocument::isUntouched() const
{
    return isNewSession() && m_memory.value("kEditFlag/kAll") == 0;
}

void EditorDocument::clearAllEditFlags()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_memory.setValue("kEditFlag/kAll", 0);
    m_memory.setValue("kEditFlag/kGlobal", 0);
    m_memory.setValue("kEditFlag/kMulti", 0);
    for (int part = 0; part < partSum; ++part)
        m_memory.setValue("kEditFlag/kVoice", 0, part);
    m_core.modes.forgetHiddenMarks();
}

void EditorDocument::updateEditFlags()
{
    const std::lock_guard lock(*m_memory.mutex()); // a knob that is turned at the device now must keep its mark
    if (!m_core.choice.isOn())
        m_ownReplacedInFile.clear();
    if (DSL_documentDirty()) {
        m_memory.setValue("kEditFlag/kAll", 1);
        return;
    }
    clearAllEditFlags();
    DSL_setFileHash(DSL_fileHash()); // the editor has all again that the file has
}

// A mode that is shown for the first time gets its initial sound, which the file lacks. This is no edit, so the sound
// counts as that of the file.
void EditorDocument::showMode(int mode)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isFirstTime = !m_core.modes.hasCompareData() && (mode == VoiceMode) != m_memory.isVoiceMode();
    const QByteArrayList before = isFirstTime ? ownHashes() : QByteArrayList();
    setEditorMode(m_core, mode);
    const auto inFile = m_soundsOfFiles.find(DSL_fileHash());
    if (before.isEmpty() || inFile == m_soundsOfFiles.end() || inFile->size() != before.size())
        return; // Of a file that was written since the last start, no hash is known.
    const int section = mode == VoiceMode ? CEditorProjectFile::ForVoiceMode : CEditorProjectFile::ForMultiMode;
    if (inFile->value(section) == before[section])
        (*inFile)[section] = m_sounds.hashes({}).value(section);
}

QString EditorDocument::DSL_moduleName()
{
    return QString::fromLatin1(DSL_hostAppName());
}

const char* EditorDocument::DSL_hostAppName()
{
    return editorName;
}

bool EditorDocument::isInFile(const QByteArrayList& sounds) const
{
    return !DSL_isFileMissing() && !sounds.isEmpty() && sounds == m_soundsOfFiles.value(DSL_fileHash());
}

QByteArrayList EditorDocument::ownHashes()
{
    return m_sounds.hashes(m_core.choice.unheardSound());
}

// A document is saved with the sound of a choice, and opening another one replaces the user's own sound, too. So both
// sounds count, except an own sound that the user has replaced in the file.
bool EditorDocument::DSL_documentDirty()
{
    const std::lock_guard lock(*m_memory.mutex());
    return !isInFile(m_sounds.hashes(m_core.comparison.unheardSound()))
           || (m_core.choice.isOn() && DSL_hasOwnChanges() && ownHashes() != m_ownReplacedInFile);
}

bool EditorDocument::DSL_hasOwnChanges()
{
    const std::lock_guard lock(*m_memory.mutex());
    return !isInFile(ownHashes());
}

// Notes what the document's file has.
void EditorDocument::noteInFile(const QByteArrayList& sounds)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_soundsOfFiles[DSL_fileHash()] = sounds;
    updateEditFlags();
    DSL_tellStatus();
}

void EditorDocument::DSL_noteUnchanged()
{
    const std::lock_guard lock(*m_memory.mutex()); // no value changes in between
    noteInFile(ownHashes());
}

QByteArray EditorDocument::DSL_savedContent()
{
    return m_soundsOfFiles.value(DSL_fileHash()).join(' ');
}

void EditorDocument::DSL_setSavedContent(const QByteArray& content)
{
    noteInFile(content.split(' '));
}

QByteArray EditorDocument::DSL_hashOfProject()
{
    QByteArray project;
    QDataStream stream(&project, QIODevice::WriteOnly);
    return saveSettings(stream) == S_OK ? hashOf(project + m_sounds.hashOfSource(m_core.choice.unheardSound()))
                                        : QByteArray();
}

HRESULT EditorDocument::DSL_newSession()
{
    QWidget* parent = nullptr;
    if (m_memory.MAPI_cs())
        m_memory.MAPI_cs()->GetMainWidget(&parent);
    HRESULT result = DSL_discardCurrentDocument(parent, 0);
    if (result < S_OK)
        return result;
    {
        const WaitCursor cursor;
        leaveSounds();
        result = m_memory.initializeNewSession();
    }
    if (result < S_OK)
        return result;
    m_newSession = true;
    m_memory.allowSync(ZebIMemAPI::SyncWish::Question);
    return S_OK;
}

HRESULT EditorDocument::DSL_saveViaStream(QDataStream& stream, int kind)
{
    const WaitCursor cursor;
    m_core.comparison.end(); // the user's own sound is saved, not the reference
    QByteArray document;
    std::unique_lock lock(*m_memory.mutex()); // document and hashes are of one moment
    bool saved = kind == ownKind && m_memory.saveDocumentData(&document);
    if (saved) {
        m_soundsOfFiles[DSL_hashOf(document)] = m_sounds.hashes({});
        m_ownReplacedInFile = ownHashes();
    }
    lock.unlock();
    saved = saved && stream.device()->write(document) == document.size();
    m_memory.MAPI_flushUndoBuffers();
    if (!saved)
        return E_FAIL;
    m_newSession = false;
    return S_OK;
}

// Tests the file while the present document is still there.
HRESULT EditorDocument::DSL_loadTest(QDataStream& stream, int kind)
{
    QByteArray document;
    const HRESULT result = readVoiceFile(*stream.device(), documentFileKind(kind), document);
    return result == S_OK ? testEditorDocument(m_core, document, kind) : result;
}

HRESULT EditorDocument::DSL_loadViaStream(QDataStream& stream, int kind)
{
    const WaitCursor cursor;
    QByteArray document;
    if (readVoiceFile(*stream.device(), documentFileKind(kind), document) != S_OK
        || testEditorDocument(m_core, document, kind) != S_OK)
        return E_FAIL;

    leaveSounds();
    clearInsEffArpSw(m_memory);
    const SwitchedOff voicesStay(m_memory.afterChange().followsArpeggioTypes);
    const std::vector<ByteImage> voicesBefore = userVoices(m_core.banks);
    KnownDevice& device = m_core.device;
    const bool wereOfDocument = device.voices.state() == VoicesInDevice::OfDocument;
    const bool loaded = m_memory.loadForeignDocumentData(document, kind);
    if (wereOfDocument || bringsVoices(m_core.banks, voicesBefore))
        device.voices.noteDocument();
    m_memory.MAPI_flushUndoBuffers();
    if (!loaded)
        return E_FAIL;
    if (kind != ownKind) // for an own document, DSL_updateDocumentStatus does this
        m_core.edited.noteOpened();
    m_newSession = false;
    return S_OK;
}

bool EditorDocument::keepCopy()
{
    m_core.edited.saveNeededCopiesNow(); // first, so that the copies are in the order of what happened
    const QByteArray document = documentOfSounds(m_core);
    if (!document.isEmpty())
        m_copies.write({document, DSL_documentTitle(), BeforeStart::Transfer});
    return !document.isEmpty();
}

std::function<void()> EditorDocument::DSL_copy()
{
    return [this, document = documentOfSounds(m_core, m_core.comparison.unheardSound())] {
        if (!document.isEmpty())
            m_copies.write({document, DSL_documentTitle(), BeforeStart::Choice});
    };
}

bool EditorDocument::DSL_isCopy(const QString& path)
{
    return BeforeStart::hasCopy(path);
}

// Makes the copy a new document, which has no file yet. It counts as edited and as missing in the device, so that no
// transfer replaces it again without a question.
void EditorDocument::DSL_takeCopy()
{
    m_memory.assistant()->setMultiMark(CMA::EditMode_Edited);
    DSL_eraseCurrentDocument(ownKind);
    m_core.device.voices.forgetDocument();
    m_memory.setValue("kEditFlag/kAll", 1);
}

// True during every fetch: if the program ends in the middle of it, nothing else tells that sounds were replaced.
bool EditorDocument::DSL_hasOtherMulti()
{
    return TDocuSaveLoad::DSL_hasOtherMulti() || isFetching();
}

void EditorDocument::DSL_eraseCurrentDocument(int)
{
    documentName.clear();
    DSL_setDocumentSaved(false);
    DSL_setFileHash({});
    m_soundsOfFiles.remove({});
    m_memory.MAPI_flushUndoBuffers();
    clearAllEditFlags();
    DSL_tellStatus();
    m_core.edited.noteOpened();
}

void EditorDocument::DSL_updateDocumentStatus(QString& path)
{
    documentName = path;
    DSL_setDocumentSaved(true);
    clearAllEditFlags();
    updateEditFlags(); // something may have been edited at the panel while the file was written
    DSL_tellStatus();
    if (DSL_isLoading())
        m_core.edited.noteOpened();
    else
        m_core.comparison.resetReferences();
}

HRESULT EditorDocument::saveSettings(QDataStream& stream)
{
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    const QString stored = forgetsStoredSounds()
                               ? QString()
                               : m_core.device.toText(m_core.choice.storedBefore(), m_core.sender.hasUnsent());
    m_memory.MAPI_prefs()->setValue(Preference::storedInDevice, stored);
    const HRESULT result = m_memory.MAPI_prefs()->save(stream);
    m_memory.MAPI_prefs()->setValue(Preference::storedInDevice, QVariant()); // only projects have it
    return result;
}

// Changes nothing in the editor, so that a host can save while the user works.
HRESULT EditorDocument::saveProject(QDataStream& stream)
{
    if (const HRESULT result = saveSettings(stream); result != S_OK)
        return result;
    const std::lock_guard lock(*m_memory.mutex());
    QByteArray document;
    const bool saved = saveEditorDocument(m_core, document, m_core.choice.unheardSound());
    return saved && stream.device()->write(document) == document.size() ? S_OK : E_FAIL;
}

void EditorDocument::noteProjectSaved()
{
    m_core.comparison.end(); // first, since the references are taken anew below
    m_memory.MAPI_flushUndoBuffers();
    endNewSession();
    DSL_noteUnchanged();
    m_core.comparison.resetReferences();
}

HRESULT EditorDocument::loadProject(QDataStream& stream)
{
    if (!m_memory.MAPI_prefs())
        return E_FAIL;
    m_memory.setPreventOpenSyncDialog(true);
    const HRESULT preferences = m_memory.MAPI_prefs()->load(stream);
    m_memory.MAPI_setPortsFromPreferences();
    if (preferences != S_OK)
        return preferences;
    const QByteArrayList inFile = m_soundsOfFiles.value(DSL_fileHash());
    const HRESULT result = DSL_loadViaStream(stream, 0);
    DSL_eraseCurrentDocument(0); // the document of a project has no file
    if (result == S_OK)
        DSL_noteUnchanged();
    else
        noteInFile(inFile); // A damaged project has changed nothing.
    m_core.device.readText(m_memory.MAPI_prefs()->value(Preference::storedInDevice).toString());
    return result;
}
