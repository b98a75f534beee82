#include <QCoreApplication>
#include <QFileInfo>
#include <QLocale>
#include <QTranslator>

#include "com/module_path.h"
#include "console/content/embedded_content.h"
#include "console/frame/editor_memory.h"
#include "console/traffic/midi_receive.h"
#include "content_service/file.h"
#include "utilities/fonts.h"
#include "utilities/threads.h"

// The start and the end of a memory interface.

namespace {

// Numbers are not used again, because a file of an earlier interface may still be open somewhere.
std::atomic<int> interfaceCounter = 0;

} // namespace

EditorMemory::EditorMemory()
{
    initialize();
}

EditorMemory::~EditorMemory() = default;

HRESULT EditorMemory::initialize()
{
    m_rootPath = QStringLiteral("/CORDA-UNIT KV%1").arg(++interfaceCounter);
    const std::string root = m_rootPath.toStdString();
    registerEmbeddedContent(root);

    const HRESULT result = ModelServiceMemory::initialize();
    setModelAssistant(
        std::make_unique<ZebAssistant>(*this, (root + "/Preset").c_str(), (root + "/UserTemplate").c_str()));
    modelAssistant()->buildMap();

    m_applicationObject = new ZebQObject(*this);
    setServiceObject(m_applicationObject);
    m_syncStarter = std::make_unique<SyncStarter>(m_core, *m_applicationObject);
    m_receiver = std::make_unique<CMidiReceive>(m_core, *m_applicationObject, *m_syncStarter);
    const auto goOnThere = [this] {
        setUpOnGuiThread();
        m_applicationObject->initialize();
    };
    if (NS_Utilities::mainThreadRunning())
        goOnThere();
    else
        QMetaObject::invokeMethod(m_applicationObject, goOnThere, Qt::QueuedConnection);

    m_core.banks.begin(root);
    m_core.comparison.resetReferences();
    m_receivedMessages = std::make_unique<ReceivedMessages>(*m_receiver);

    clearEffectBypass();
    m_core.device.notePlaysAndStoredEditorSound(DeviceBlocks().set());
    m_applicationObject->DSL_noteUnchanged();
    return result;
}

void EditorMemory::setUpOnGuiThread()
{
    const QString folder = QFileInfo(modulePath(&interfaceCounter)).absolutePath();
    auto translator = std::make_unique<QTranslator>();
    if (translator->load(folder + "/unit_kv_" + QLocale::system().name() + ".qm")) {
        NS_Utilities::setIsLanguageJp(true);
        QCoreApplication::installTranslator(translator.get());
        m_translator = std::move(translator);
    }

    m_identityRequest = std::make_unique<CIdentityRequest>(*this);
    m_autoSync = std::make_unique<CAutoSyncManager>(m_core, *m_applicationObject, *m_receiver);
    m_dataSync = std::make_unique<CDataSyncManager>(m_core, *m_applicationObject, *m_receiver);
    m_totalRecall = std::make_unique<CTotalRecall>(*this, *m_autoSync);
}

// Threads end first, then the objects that they use, and the lock last.
void EditorMemory::tearDown()
{
    MAPI_closingDown(true);
    m_ports.async().closePort(); // its driver calls the threads that receive
    releaseEditorIds();
    if (m_translator)
        QCoreApplication::removeTranslator(m_translator.get());
    m_translator.reset();
    MAPI_flushUndoBuffers();

    m_core.transfer.endTimer(); // its thread tells the sender of time-outs
    m_core.sender.stop();       // it may wait for the threads that receive
    m_core.presence.end();
    m_receivedMessages.reset();
    m_totalRecall.reset();
    m_autoSync.reset();
    m_dataSync.reset();
    m_identityRequest.reset();
    m_receiver.reset();

    m_core.edited.copyBefore();          // The project lacks a voice that is only tried out.
    m_core.edited.saveNeededCopiesNow(); // while the sounds are still there
    ContSrv::File::remove((m_rootPath + "/*").toStdString().c_str());
    m_applicationObject = nullptr; // deleted by terminate()
    terminate();
}

HRESULT EditorMemory::QueryInterface(const GUID& interfaceId, void** out)
{
    if (!out)
        return E_POINTER;
    *out = nullptr;
    if (interfaceId != IID_IUnknown && interfaceId != IID_IMemAPI)
        return E_NOINTERFACE;
    AddRef();
    *out = static_cast<IMemAPI*>(this);
    return S_OK;
}

ULONG EditorMemory::AddRef()
{
    return ++m_references;
}

ULONG EditorMemory::Release()
{
    const ULONG left = --m_references;
    if (left == 0) {
        tearDown();
        delete this;
    }
    return left;
}
