#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "console/device/known_device.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/update_pause.h"
#include "include/preferences.h"
#include "multimedia_midi/back_end.h"

// One window can compare while another one has a library open.
ModeImages EditorMemory::ownImages()
{
    const std::lock_guard lock(*mutex());
    ModeImages compared = m_comparison.ownSound();
    if (!compared.multi.isEmpty() || !hasChoice())
        return compared;
    ModeImages own = imagesBeforeChoice();
    for (std::size_t part = 0; part < own.voices.size(); ++part) {
        if (!compared.voices[part].isEmpty())
            own.voices[part] = compared.voices[part];
    }
    return own;
}

// A project of the host holds the preferences and, from there to its end, the document.

// Changes nothing in the editor, so that a host can do it while people work.
HRESULT EditorMemory::MAPI_saveViaStream(QDataStream& stream)
{
    if (!MAPI_prefs())
        return E_FAIL;
    const QString stored = forgetsStoredSounds() ? QString() : m_knownDevice->toText(storedBeforeChoice());
    MAPI_prefs()->setValue(Preference::storedInDevice, stored);
    const HRESULT result = MAPI_prefs()->save(stream);
    MAPI_prefs()->setValue(Preference::storedInDevice, QVariant()); // no setting that stays
    if (result != S_OK)
        return result;
    const std::lock_guard lock(*mutex());
    QByteArray document;
    const bool saved = saveSounds(document, ownImages());
    return saved && stream.device()->write(document) == document.size() ? S_OK : E_FAIL;
}

void EditorMemory::projectSaved()
{
    m_comparison.end(); // the references are taken anew
    MAPI_flushUndoBuffers();
    m_applicationObject->endNewSession();
    m_applicationObject->clearAllEditFlags(m_applicationObject->soundsForFile());
    m_comparison.resetReferences();
}

HRESULT EditorMemory::MAPI_loadViaStream(QDataStream& stream)
{
    if (!MAPI_prefs())
        return E_FAIL;
    setPreventOpenSyncDialog(true);
    const HRESULT preferences = MAPI_prefs()->load(stream);
    MAPI_setPortsFromPreferences();
    if (preferences != S_OK)
        return preferences;
    const HRESULT result = m_applicationObject->DSL_loadViaStream(stream, 0);
    m_applicationObject->DSL_eraseCurrentDocument(0); // it has no file of its own
    m_knownDevice->readText(MAPI_prefs()->value(Preference::storedInDevice).toString());
    return result;
}

// What people try out in a library belongs to the document, as they hear it.
bool EditorMemory::saveDocumentData(QByteArray* document)
{
    const std::lock_guard lock(*mutex());
    return saveSounds(*document, m_comparison.ownSound());
}

// Another part gets selected without a change of anything, and transfers turn to the first one, too. The model's own
// mark of an edited multi stays when the edit is taken back, and goes with a transfer that changes nothing.
QByteArray EditorMemory::documentOfSounds()
{
    using namespace CMA::AdditionalMultiParam8;
    const std::lock_guard lock(*mutex());
    auto& multi = assistant()->deviceModel().getAdditionalModel().multi.param8;
    const auto setValues = [&multi](unsigned char selectedPart, unsigned char editMode) {
        multi.setValue(selectedPart, kCurrentSelectPart, false);
        multi.setValue(editMode, kModeEditCompare, false);
    };
    const unsigned char selectedPart = multi.getValue(kCurrentSelectPart);
    const unsigned char editMode = multi.getValue(kModeEditCompare);
    QByteArray document;
    setValues(0, CMA::EditMode_Stored);
    const bool isSaved = saveSounds(document, ownImages());
    setValues(selectedPart, editMode);
    return isSaved ? document : QByteArray();
}

bool EditorMemory::saveSounds(QByteArray& document, const ModeImages& own)
{
    ByteImage bytes;
    const bool saved = assistant()->saveEditorDocument(bytes, own);
    document = QByteArray(reinterpret_cast<const char*>(bytes.data()), static_cast<qsizetype>(bytes.size()));
    return saved;
}

HRESULT EditorMemory::testDocumentData(const QByteArray& document, int kind)
{
    const std::lock_guard lock(*mutex());
    return assistant()->testEditorDocument(ByteImage(document.begin(), document.end()), kind);
}

bool EditorMemory::loadDocumentData(const QByteArray& document)
{
    return loadForeignDocumentData(document, 0);
}

bool EditorMemory::loadForeignDocumentData(const QByteArray& document, int kind)
{
    const std::lock_guard lock(*mutex());
    const UpdatePause quietPages(*this);
    const bool loaded = assistant()->loadEditorDocument(ByteImage(document.begin(), document.end()), kind);
    if (loaded)
        repairPartBankSelects();
    if (MAPI_prefs()) // the document has the number of whoever saved it
        setValue("kSystemParam8/kDeviceNumber", deviceNumber());
    return loaded;
}
