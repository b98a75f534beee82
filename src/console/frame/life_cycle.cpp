#include <QCoreApplication>
#include <QFileInfo>
#include <QLocale>
#include <QTranslator>

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"
#include "com/module_path.h"
#include "console/assistants/voice_slot.h"
#include "console/content/embedded_content.h"
#include "console/device/known_device.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/sync/identity_request.h"
#include "console/sync/sync_managers.h"
#include "console/sync/sync_starter.h"
#include "console/sync/total_recall.h"
#include "console/traffic/midi_receive.h"
#include "console/traffic/receive_threads.h"
#include "console/traffic/synchronous_bulk_sender.h"
#include "content_service/file.h"
#include "utilities/fonts.h"
#include "utilities/threads.h"

namespace {

// Numbers are not used again, because a file of an earlier interface may still be open somewhere.
std::atomic<int> interfaceCounter = 0;

EditorMemory& memoryOf(QObject* applicationObject)
{
    return static_cast<ZebQObject*>(applicationObject)->memory();
}

} // namespace

EditorMemory::EditorMemory()
    : m_knownDevice(std::make_unique<KnownDevice>(*this)), m_syncStarter(std::make_unique<SyncStarter>(*this))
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
    if (NS_Utilities::mainThreadRunning()) {
        setUpOnGuiThread();
        m_applicationObject->initialize();
    } else {
        const auto post = [this](TMarshallEvent::Callback callback) {
            QCoreApplication::postEvent(CAppServer::s_marshallDispatcher,
                                        new TMarshallEvent(m_applicationObject, callback));
        };
        post([](QObject* object) { memoryOf(object).setUpOnGuiThread(); });
        post([](QObject* object) { static_cast<ZebQObject*>(object)->initialize(); });
    }

    m_banks.begin(root);
    m_comparison.resetReferences();

    m_receiver = std::make_unique<CMidiReceive>(*this, *m_applicationObject);
    m_receiveThread = std::make_unique<CMidiReceiveThread>(*m_receiver);
    m_preReceiveThread = std::make_unique<CPreMidiReceiveThread>(*m_receiver);
    m_bulkSender = std::make_unique<CSynchronousBulkSender>(*this);

    clearEffectBypass();
    m_knownDevice->noteShared(DeviceBlocks().set());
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
    m_autoSync = std::make_unique<CAutoSyncManager>(*this);
    m_dataSync = std::make_unique<CDataSyncManager>(*this);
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

    m_applicationObject->endBulkTimer(); // its thread tells the sender of time-outs
    if (m_bulkSender)
        m_bulkSender->stop(); // it may wait for the threads that receive
    m_receiveThread.reset();
    m_preReceiveThread.reset();
    m_totalRecall.reset();
    m_autoSync.reset();
    m_dataSync.reset();
    m_bulkSender.reset();
    m_identityRequest.reset();
    m_receiver.reset();

    ContSrv::File::remove((m_rootPath + "/*").toStdString().c_str());
    m_applicationObject = nullptr; // goes with the interface's own end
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

ZebAssistant* EditorMemory::assistant()
{
    return static_cast<ZebAssistant*>(modelAssistant());
}
