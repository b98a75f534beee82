#include "genericeditor/main_object.h"

#include <QCoreApplication>
#include <QSettings>

#include "com/connection_point.h"
#include "com/module_path.h"
#include "console/frame/application_object.h"
#include "console/frame/factory.h"
#include "genericeditor/entry_points.h"
#include "genericeditor/gui_thread.h"
#include "genericeditor/host_tear_offs.h"
#include "genericeditor/preferences.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_lock.h"
#include "memapi/editor_interface.h"
#include "utilities/document.h"
#include "utilities/menus/menu_style.h"

namespace {

QString addOnFolder()
{
    return QFileInfo(modulePath(reinterpret_cast<const void*>(&addOnFolder))).absolutePath() + "/Plugins/";
}

} // namespace

CompIMPInitialise::CompIMPInitialise()
    : m_server(CAppServer::Instance()), m_tearOffs(std::make_unique<HostTearOffs>(*this)),
      m_preferences(std::make_unique<EditorIPrefsQuery>(*this)), m_menuStyle(std::make_unique<CMenuStyle>()),
      m_userInterface(std::make_unique<CUserInterfaceServer>(*this)), m_addOns(discoverAddOns(addOnFolder())),
      m_factory(MemAPI_Factory())
{
    ObjectCount::raise();
}

CompIMPInitialise::~CompIMPInitialise() = default;

HRESULT CompIMPInitialise::QueryInterface(const GUID& interfaceId, void** out)
{
    if (!out)
        return E_POINTER;
    *out = nullptr;
    if (interfaceId == IID_IMemAPI)
        return m_memory ? m_memory->QueryInterface(interfaceId, out) : E_NOINTERFACE;
    if (interfaceId == IID_IClientServices) { // this interface counts no references; it lives as long as this object
        *out = static_cast<IClientServices*>(m_userInterface.get());
        return *out ? S_OK : E_NOINTERFACE;
    }
    *out = interfaceId == IID_IUnknown || interfaceId == IID_IMPInitialise ? static_cast<IMPInitialise*>(this)
                                                                           : m_tearOffs->find(interfaceId);
    if (!*out)
        return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

ULONG CompIMPInitialise::AddRef()
{
    return ++m_references;
}

ULONG CompIMPInitialise::Release()
{
    const ULONG left = --m_references;
    if (left == 0 && !m_ending.exchange(true))
        end();
    return left;
}

NS_Utilities::TDocuSaveLoad* CompIMPInitialise::document() const
{
    return m_memory ? dynamic_cast<NS_Utilities::TDocuSaveLoad*>(m_memory->MAPI_qself()) : nullptr;
}

// Start

HRESULT CompIMPInitialise::Initialise(IUnknown* services, IMPMidiOutput* midiOutput, void*, void*, DWORD* flags)
{
    if (!services || !flags)
        return E_INVALIDARG;
    HRESULT result = S_OK;
    {
        const std::lock_guard lock(m_mutex);
        *flags &= TMidiFilterContext::forEditor;
        if (m_hostServices)
            Terminate();
        services->AddRef();
        m_hostServices.reset(services);
        if (midiOutput)
            midiOutput->AddRef();
        m_hostMidiOutput.reset(midiOutput);

        const bool first = !m_memory;
        result = createMemory();
        if (m_memory) {
            connectPorts();
            if (first)
                applyFirstSettings();
            m_memory->MAPI_setPortsFromPreferences();
            if (first && document())
                document()->DSL_noteUnchanged();
            initialiseAddOns();
        }
    }
    adviseSink(true);
    return result;
}

HRESULT CompIMPInitialise::createMemory()
{
    if (m_memory)
        return S_OK;
    if (!m_factory)
        return E_UNEXPECTED;
    void* memory = nullptr;
    const HRESULT result = m_factory->QueryInterface(IID_IMemAPI, &memory);
    if (result >= S_OK)
        m_memory.reset(static_cast<IMemAPI*>(memory));
    return result;
}

void CompIMPInitialise::connectPorts()
{
    const int count = static_cast<int>(m_memory->MAPI_proxiesNeeded());
    for (int i = 0; i < count; ++i) {
        ComPtr<TInputOutput> bridge(new TInputOutput(*this, m_hostMidiOutput.get(), i));
        m_memory->MAPI_associate(bridge.get(), m_preferences.get(), i, m_userInterface.get());
        bridge->setMemory(m_memory.get());
        const std::unique_lock lock(m_ports.mutex);
        m_ports.all.push_back(std::move(bridge));
    }
}

void CompIMPInitialise::applyFirstSettings()
{
    QSettings settings(QSettings::UserScope, "DREVAN", "CordaUnitKvEditor");
    m_preferences->readSettings(settings);
    auto* editor = dynamic_cast<ZebIMemAPI*>(m_memory.get());
    if (!editor)
        return;
    editor->applyStartupMode();
    editor->portsNeedSetup();
    editor->initializeAfterStart();
}

void CompIMPInitialise::adviseSink(bool advise)
{
    const auto container =
        queryInterface<IConnectionPointContainer>(m_hostServices.get(), IID_IConnectionPointContainer);
    IConnectionPoint* found = nullptr;
    if (!container || container->FindConnectionPoint(IID_IMPNotificationSink, &found) < S_OK || !found)
        return;
    const ComPtr<IConnectionPoint> point(found);
    if (advise)
        point->Advise(this, &m_sinkCookie);
    else
        point->Unadvise(std::exchange(m_sinkCookie, 0));
}

void CompIMPInitialise::initialiseAddOns()
{
    const std::lock_guard lock(m_mutex);
    if (!m_memory || std::exchange(m_addOnsInitialised, true))
        return;
    for (const auto& loaded : m_addOns)
        loaded->addOn->Initialise(m_memory.get(), m_userInterface.get());
}

void CompIMPInitialise::notifyAddOns(int code)
{
    const std::lock_guard lock(m_mutex);
    for (const auto& loaded : m_addOns)
        loaded->addOn->Notify(code);
}

// Ports

void CompIMPInitialise::refreshPorts()
{
    const std::lock_guard lock(m_mutex);
    const MemoryLock nobodyReadsThem(m_memory.get());
    for (auto bridge = m_ports.all.rbegin(); bridge != m_ports.all.rend(); ++bridge)
        (*bridge)->refreshPorts();
}

HRESULT CompIMPInitialise::portsChanged()
{
    refreshPorts();
    {
        const MemoryLock lock(m_memory.get());
        for (const auto& bridge : m_ports.all)
            bridge->reassignPorts();
    }
    findDevice();
    return m_ports.all.empty() ? S_FALSE : S_OK;
}

void CompIMPInitialise::findDevice()
{
    auto* editor = dynamic_cast<ZebIMemAPI*>(m_memory.get());
    if (!editor || m_ports.all.empty() || editor->portsAssigned())
        return;
    qobject_cast<ZebQObject*>(editor->MAPI_qself())->devicePortsLost();
    editor->findChosenDevice();
}

// End

HRESULT CompIMPInitialise::Terminate()
{
    if (m_hostServices && m_sinkCookie)
        adviseSink(false);
    if (m_memory) {
        const int count = static_cast<int>(m_memory->MAPI_proxiesNeeded());
        for (int i = 0; i < count; ++i)
            m_memory->MAPI_associate(nullptr, nullptr, i, nullptr);
    }
    // The bridges end outside the lock. They give their ports back, for which the host may wait for a MIDI thread, and
    // that thread may wait for the lock.
    std::vector<ComPtr<TInputOutput>> ended;
    {
        const std::unique_lock lock(m_ports.mutex);
        ended.swap(m_ports.all);
    }
    ended.clear();
    m_hostMidiOutput.reset();
    m_hostServices.reset();
    return S_OK;
}

void CompIMPInitialise::end()
{
    {
        const std::lock_guard lock(m_mutex);
        if (m_hostServices)
            Terminate();
        if (m_memory)
            m_memory->MAPI_closingDown(true);
    }
    if (GuiThread::isCurrent())
        dispose();
    else
        GuiThread::postAndWait([this] { dispose(); });
}

void CompIMPInitialise::dispose()
{
    // Dialogs close first: the functions that opened them go on then, and need these objects.
    NS_Utilities::TModalDialogObserver& dialogs = m_userInterface->dialogObserver();
    if (dialogs.moreProcessingNeeded()) {
        dialogs.cancelAllDialogs();
        GuiThread::postLater([this] { dispose(); });
        return;
    }
    m_userInterface.reset();
    m_addOns.clear();
    m_memory.reset(); // before the preferences, which its threads may still be reading
    m_factory.reset();
    GuiThread::post([this] {
        CAppServer* const server = m_server;
        delete this;
        ObjectCount::lowerWithApplication();
        server->release();
    });
}
