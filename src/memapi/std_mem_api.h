#pragma once

#include <array>
#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <utility>
#include <vector>

#include <QPointer>
#include <QUuid>

#include "include/memory_interface.h"

// The part of the memory interface that needs no device model: lock, watchers, ports, services and the
// state that all windows share. Optional services answer "not offered" here; what the device model must
// answer stays abstract.
class KV_API StdIMemAPI : public IMemAPI {
public:
    StdIMemAPI();
    StdIMemAPI(const StdIMemAPI&) = delete;
    StdIMemAPI& operator=(const StdIMemAPI&) = delete;

    HRESULT MAPI_translateErrorCode(LONG code, QString* text) override;

    HRESULT MAPI_associateEditor(short a, short b, short c, int d, const QUuid& editorClass, int instance) override;
    HRESULT MAPI_getAssociatedEditor(short a, short b, short c, int d, QUuid& editorClass, int& instance) override;

    HRESULT MAPI_ignoreIntermediateChanges() override;
    HRESULT MAPI_setIgnoreIntermediateChanges(bool ignore) override;
    HRESULT MAPI_closingDown(bool set) override; // once set, it stays until the next initialize()
    QObject* MAPI_qself() override;
    unsigned int MAPI_online() override;
    HRESULT MAPI_setOnline(unsigned int online) override;

    HRESULT MAPI_registerObserver(TMemProxyBasic* watcher, unsigned int key, TObserverProxy* given) override;
    HRESULT MAPI_unregisterObserver(TMemProxyBasic* watcher, unsigned int key) override;
    TObserverProxy* MAPI_findObserver(unsigned int key, LONG* status) override;

    // The lock is recursive and exists from initialize() to terminate().
    HRESULT MAPI_lock(bool lock) override;
    HRESULT MAPI_tryLock() override;
    HRESULT MAPI_suspendNotifications(bool suspend) override; // Calls nest.
    HRESULT MAPI_blocked() override;

    HRESULT MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                           IClientServices* services) override;
    HRESULT MAPI_setWorkspace(QMdiArea* workspace) override;
    QMdiArea* MAPI_workspace(LONG* status) override;
    TMIDIProxyInOut* MAPI_ioProxy(int index) override;
    IClientServices* MAPI_cs() override;
    IPrefsQuery* MAPI_prefs() override;

    QTimer* MAPI_blinkingTimer(bool* state, LONG* status) override;
    HRESULT MAPI_signalSlot(const char* signal, QObject* receiver, const char* slot, bool connect) override;
    HRESULT MAPI_slotSignal(const char* slot, QObject* sender, const char* signal, bool connect) override;
    HRESULT MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                  bool channelMessage) override;

    // Operations that this class doesn't offer, or that have nothing to do here. Derived interfaces can.
    HRESULT MAPI_stringList(int, QStringList*) override { return E_NOTIMPL; }
    HRESULT MAPI_forceRecursiveUpdate(QWidget*) override { return E_NOTIMPL; }
    HRESULT MAPI_registerWindowControl(const char*, const QUuid&, int) override { return E_NOTIMPL; }
    HRESULT MAPI_sendWindowControl(const char*, unsigned short) override { return E_NOTIMPL; }
    HRESULT MAPI_performUndoRedo(bool) override { return E_NOTIMPL; }
    HRESULT MAPI_save4undo(TMemProxy*) override { return E_NOTIMPL; }
    HRESULT MAPI_pushUndoObject(QBuffer*) override { return E_NOTIMPL; }
    HRESULT MAPI_flushUndoBuffers() override { return E_NOTIMPL; }
    HRESULT MAPI_totalRecall(void*, bool, unsigned int, IMPClientProgressHandler*, LONG*) override { return E_FAIL; }
    HRESULT MAPI_recallFeatureSet(ULONG*, Q_UINT16**, ULONG*, bool*, ULONG*) override { return E_NOTIMPL; }
    void MAPI_cancelRecall() override {}
    unsigned int MAPI_proxiesNeeded() override { return 1; }
    HRESULT MAPI_serviceFrequentTasks() override { return S_OK; }
    int MAPI_MPNotify(const tagMPMSG&) override { return 1; }
    HRESULT MAPI_saveViaStream(QDataStream&) override { return E_FAIL; }
    HRESULT MAPI_loadViaStream(QDataStream&) override { return E_FAIL; }
    HRESULT MAPI_getIndParamEditState(short, short, short, bool& visible, bool& enabled) override;
    HRESULT MAPI_saveIStream(IStream*) override { return E_NOTIMPL; }
    HRESULT MAPI_loadIStream(IStream*) override { return E_NOTIMPL; }
    HRESULT MAPI_setPortsFromPreferences() override { return S_OK; }
    int MAPI_getNQ731FromInpatch(short, short, short, bool*, TSingleBaseAddress*, LONG* status) override;
    HRESULT MAPI_setNQ731FromInpatch(short, short, short, int) override { return E_NOTIMPL; }
    HRESULT MAPI_reqMeterData(bool, TMemProxyBasic*, short, short, short) override { return E_NOTIMPL; }
    const unsigned short* MAPI_meterTable(int, int&, LONG* status) override;
    HRESULT MAPI_reqTimeCodeCounter(bool, TMemProxyBasic*) override { return E_NOTIMPL; }
    CSimpleNotifier* MAPI_fsNotifier(LONG* status) override;
    HRESULT MAPI_showInformation(TMemProxy*) override { return E_NOTIMPL; }
    HRESULT MAPI_hideInformation(TMemProxy*) override { return E_NOTIMPL; }
    bool MAPI_guideMode() override { return false; }
    KnobMode MAPI_knobMode() override { return KnobMode(0); }
    SliderMode MAPI_sliderMode() override { return SliderMode(1); }

    virtual ~StdIMemAPI();
    virtual HRESULT MAPI_suspended(); // S_OK while notifications are suspended
    virtual HRESULT initialize();
    virtual HRESULT terminate();

    std::recursive_mutex* mutex() const { return m_mutex.get(); }
    Q_UINT8 midiCommunicationChannel() const { return m_midiChannel; }
    void toggleBlinkState() { m_blinkState = !m_blinkState; }

    // For the observer task: what noteChange() has collected since the last call.
    std::vector<TSingleBaseAddress> takeChanges();

protected:
    // The application object belongs to the interface from then on; terminate() deletes it.
    void setApplicationObject(QObject* object) { m_applicationObject = object; }

    // For interfaces without dirty flags: makes the observer task tell the watchers that the value has changed.
    void noteChange(short element, short parameter, short channel);

private:
    std::unique_lock<std::recursive_mutex> lockIfPossible() const;

    std::unique_ptr<std::recursive_mutex> m_mutex;
    QObject* m_applicationObject = nullptr;
    QTimer* m_blinkingTimer = nullptr;
    TMIDIProxyInOut* m_port = nullptr;
    IPrefsQuery* m_preferences = nullptr;
    IClientServices* m_clientServices = nullptr;
    std::unordered_map<unsigned int, std::unique_ptr<TObserverProxy>> m_observers;
    std::vector<TSingleBaseAddress> m_changes;
    QPointer<QMdiArea> m_workspace;
    std::map<std::array<int, 4>, std::pair<QUuid, int>> m_associatedEditors;
    Q_UINT8 m_midiChannel = 0;
    std::atomic<bool> m_closingDown = false;
    std::atomic<bool> m_ignoreIntermediateChanges = false;
    std::atomic<unsigned int> m_online = 1;
    std::atomic<bool> m_blinkState = false;
    int m_suspensions = 0;
};
