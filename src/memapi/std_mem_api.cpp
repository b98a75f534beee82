#include "memapi/std_mem_api.h"

#include <tuple>

#include <QMdiArea>
#include <QTimer>

#include "include/preferences.h"
#include "memapi/mem_proxy.h"
#include "memapi/observer.h"

namespace {

void report(LONG* status, HRESULT result)
{
    if (status)
        *status = result;
}

} // namespace

StdIMemAPI::StdIMemAPI() = default;
StdIMemAPI::~StdIMemAPI() = default;

HRESULT StdIMemAPI::initialize()
{
    m_mutex = std::make_unique<std::recursive_mutex>();
    m_applicationObject = nullptr;
    m_blinkingTimer = nullptr;
    m_port = nullptr;
    m_preferences = nullptr;
    m_clientServices = nullptr;
    m_changes.clear();
    m_workspace.clear();
    m_midiChannel = 0;
    m_closingDown = false;
    m_ignoreIntermediateChanges = false;
    m_online = 1;
    m_blinkState = false;
    m_suspensions = 0;
    return S_OK;
}

HRESULT StdIMemAPI::terminate()
{
    m_blinkingTimer = nullptr;
    delete std::exchange(m_applicationObject, nullptr);
    m_mutex.reset(); // last, because what ends before may still take the lock
    return S_OK;
}

std::unique_lock<std::recursive_mutex> StdIMemAPI::lockIfPossible() const
{
    return m_mutex ? std::unique_lock(*m_mutex) : std::unique_lock<std::recursive_mutex>();
}

HRESULT StdIMemAPI::MAPI_lock(bool lock)
{
    if (!m_mutex)
        return E_FAIL;
    if (lock)
        m_mutex->lock();
    else
        m_mutex->unlock();
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_tryLock()
{
    return m_mutex && m_mutex->try_lock() ? S_OK : E_FAIL;
}

HRESULT StdIMemAPI::MAPI_translateErrorCode(LONG code, QString* text)
{
    if (!text)
        return E_FAIL;
    *text = QStringLiteral("error code:0x%1").arg(static_cast<quint64>(qint64{code}), 0, 16);
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_associateEditor(short a, short b, short c, int d, const QUuid& editorClass, int instance)
{
    const auto lock = lockIfPossible();
    m_associatedEditors[{a, b, c, d}] = {editorClass, instance};
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_getAssociatedEditor(short a, short b, short c, int d, QUuid& editorClass, int& instance)
{
    const auto lock = lockIfPossible();
    const auto found = m_associatedEditors.find({a, b, c, d});
    std::tie(editorClass, instance) = found == m_associatedEditors.end() ? std::pair(QUuid(), 0) : found->second;
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_ignoreIntermediateChanges()
{
    return m_ignoreIntermediateChanges ? S_OK : E_FAIL;
}

HRESULT StdIMemAPI::MAPI_setIgnoreIntermediateChanges(bool ignore)
{
    m_ignoreIntermediateChanges = ignore;
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_closingDown(bool set)
{
    if (set)
        m_closingDown = true;
    return m_closingDown ? S_OK : E_FAIL;
}

QObject* StdIMemAPI::MAPI_qself()
{
    return m_applicationObject;
}

unsigned int StdIMemAPI::MAPI_online()
{
    return m_online;
}

HRESULT StdIMemAPI::MAPI_setOnline(unsigned int online)
{
    m_online = online;
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_registerObserver(TMemProxyBasic* watcher, unsigned int key, TObserverProxy* given)
{
    const auto lock = lockIfPossible();
    if (MAPI_closingDown(false) == S_OK)
        return S_OK;

    std::unique_ptr<TObserverProxy>& observer = m_observers[key];
    if (!observer)
        observer.reset(given ? given : new TObserverProxy);
    if (auto* object = dynamic_cast<QObject*>(watcher))
        QObject::connect(observer.get(), SIGNAL(trigger(const Q_UINT8*, int, Q_UINT32)), object,
                         SLOT(process(const Q_UINT8*, int, Q_UINT32)));
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_unregisterObserver(TMemProxyBasic* watcher, unsigned int key)
{
    const auto lock = lockIfPossible();
    const auto found = m_observers.find(key);
    auto* object = dynamic_cast<QObject*>(watcher);
    if (found != m_observers.end() && object)
        QObject::disconnect(found->second.get(), SIGNAL(trigger(const Q_UINT8*, int, Q_UINT32)), object,
                            SLOT(process(const Q_UINT8*, int, Q_UINT32)));
    return S_OK;
}

TObserverProxy* StdIMemAPI::MAPI_findObserver(unsigned int key, LONG* status)
{
    report(status, S_OK);
    const auto lock = lockIfPossible();
    const auto found = m_observers.find(key);
    return found == m_observers.end() ? nullptr : found->second.get();
}

void StdIMemAPI::noteChange(short element, short parameter, short channel)
{
    const auto lock = lockIfPossible();
    MemAPITask* task = MAPI_memApiTaskObject(nullptr);
    if (!task || !m_observers.contains(watcherKey(element, parameter, channel)))
        return;
    m_changes.push_back({element, channel, parameter});
    if (m_changes.size() == 1)
        task->alert();
}

std::vector<IMemAPI::TSingleBaseAddress> StdIMemAPI::takeChanges()
{
    const auto lock = lockIfPossible();
    return std::exchange(m_changes, {});
}

HRESULT StdIMemAPI::MAPI_suspendNotifications(bool suspend)
{
    const auto lock = lockIfPossible();
    m_suspensions += suspend ? 1 : -1;
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_suspended()
{
    const auto lock = lockIfPossible();
    return m_suspensions > 0 ? S_OK : E_FAIL;
}

HRESULT StdIMemAPI::MAPI_blocked()
{
    return MAPI_suspended();
}

HRESULT StdIMemAPI::MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                   IClientServices* services)
{
    if (index != 0)
        return E_INVALIDARG;
    m_port = port;
    m_preferences = preferences;
    m_clientServices = services;

    constexpr int deviceNumberPreference = 0;
    const int deviceNumber = preferences ? preferences->value(deviceNumberPreference).toInt() & 0xFF : 0;
    m_midiChannel = deviceNumber > 7 ? 0 : static_cast<Q_UINT8>(deviceNumber);
    return S_OK;
}

HRESULT StdIMemAPI::MAPI_setWorkspace(QMdiArea* workspace)
{
    m_workspace = workspace;
    return S_OK;
}

QMdiArea* StdIMemAPI::MAPI_workspace(LONG* status)
{
    report(status, m_workspace ? S_OK : E_FAIL);
    return m_workspace;
}

TMIDIProxyInOut* StdIMemAPI::MAPI_ioProxy(int index)
{
    return index == 0 ? m_port : nullptr;
}

IClientServices* StdIMemAPI::MAPI_cs()
{
    return m_clientServices;
}

IPrefsQuery* StdIMemAPI::MAPI_prefs()
{
    return m_preferences;
}

QTimer* StdIMemAPI::MAPI_blinkingTimer(bool* state, LONG* status)
{
    report(status, S_OK);
    if (!m_blinkingTimer) {
        m_blinkingTimer = new QTimer(m_applicationObject);
        QObject::connect(m_blinkingTimer, SIGNAL(timeout()), m_applicationObject, SLOT(toggleBlinkOnOffState()));
        m_blinkingTimer->start(512);
    }
    if (state)
        *state = m_blinkState;
    return m_blinkingTimer;
}

HRESULT StdIMemAPI::MAPI_signalSlot(const char* signal, QObject* receiver, const char* slot, bool connect)
{
    const auto lock = lockIfPossible();
    const bool done = connect ? bool(QObject::connect(m_applicationObject, signal, receiver, slot))
                              : QObject::disconnect(m_applicationObject, signal, receiver, slot);
    return done ? S_OK : E_FAIL;
}

HRESULT StdIMemAPI::MAPI_slotSignal(const char* slot, QObject* sender, const char* signal, bool connect)
{
    const auto lock = lockIfPossible();
    const bool done = connect ? bool(QObject::connect(sender, signal, m_applicationObject, slot))
                              : QObject::disconnect(sender, signal, m_applicationObject, slot);
    return done ? S_OK : E_FAIL;
}

HRESULT StdIMemAPI::MAPI_readMIDIFromPort(int, const void* bytes, int length, bool systemExclusive, bool channelMessage)
{
    return MAPI_readMIDI(bytes, length, systemExclusive, channelMessage);
}

HRESULT StdIMemAPI::MAPI_getIndParamEditState(short, short, short, bool& visible, bool& enabled)
{
    visible = true;
    enabled = true;
    return E_FAIL;
}

int StdIMemAPI::MAPI_getNQ731FromInpatch(short, short, short, bool*, TSingleBaseAddress*, LONG* status)
{
    report(status, E_NOTIMPL);
    return 0;
}

const unsigned short* StdIMemAPI::MAPI_meterTable(int, int&, LONG* status)
{
    report(status, E_NOTIMPL);
    return nullptr;
}

CSimpleNotifier* StdIMemAPI::MAPI_fsNotifier(LONG* status)
{
    report(status, E_NOTIMPL);
    return nullptr;
}
