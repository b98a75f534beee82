#pragma once

#include <vector>

#include <QList>
#include <QMetaType>
#include <QStringList>

#include "com/unknown.h"

class CSimpleNotifier;
class IClientServices;
class IMPClientProgressHandler;
class IPrefsQuery;
class IStream;
class MemAPITask;
class QBuffer;
class QDataStream;
class QMdiArea;
class QObject;
class QPixmap;
class QString;
class QTimer;
class QWidget;
class TMIDIProxyInOut;
class TMemProxy;
class TMemProxyBasic;
class TObserverProxy;
class TResponseHandler;
struct tagMPMSG;

// The parameter memory interface: the one way by which pages, widgets and add-ons read, write and
// watch the device's parameters, and reach what the framework offers beside them.
//
// The memory is a set of elements; each has parameters, and each parameter exists once per channel.
// Records keep an address as element, channel, parameter; operations take it as element, parameter,
// channel. Where an operation has a "status" pointer, it may be null.
//
// Nothing in this program calls these, but other callers may: MAPI_stringList, MAPI_translateErrorCode,
// MAPI_forceRecursiveUpdate, MAPI_associateEditor, MAPI_getAssociatedEditor, MAPI_sendWindowControl,
// MAPI_ignoreIntermediateChanges, MAPI_setOnline, MAPI_pairCopy, MAPI_pairBreak, MAPI_getLibData, MAPI_setLibData,
// MAPI_getLibInfo, MAPI_assignServerChannel, MAPI_setWorkspace, MAPI_workspace, MAPI_frequency, MAPI_xtndInterface,
// MAPI_translateSymbolicNames, MAPI_maxAllChannels, MAPI_slotSignal, MAPI_getNQ731FromInpatch,
// MAPI_setNQ731FromInpatch, MAPI_reqMeterData, MAPI_meterTable, MAPI_reqTimeCodeCounter and MAPI_fsNotifier.
class KV_API IMemAPI : public IUnknown {
public:
    struct TSingleBaseAddress {
        short element = -1;
        short channel = -1;
        short parameter = -1;

        bool operator==(const TSingleBaseAddress&) const = default;
    };

    // An address, and the range of channels that it can have.
    struct TSingleAddress : TSingleBaseAddress {
        short firstChannel = 0;
        short channelCount = 0;

        bool operator==(const TSingleAddress&) const = default;
    };

    // What a named address resolves to; a name may stand for several parameters.
    struct TCompleteAddress {
        std::vector<TSingleAddress> entries;
    };

    struct TLibData;
    struct TSymbolQuery;
    enum EPostAction { NoPostAction = 0, DefaultPostAction = 1 };
    enum KnobMode : int {};
    enum SliderMode : int {};

    virtual HRESULT MAPI_stringList(int kind, QStringList* list) = 0;
    virtual HRESULT MAPI_translateErrorCode(LONG code, QString* text) = 0;
    virtual HRESULT MAPI_forceRecursiveUpdate(QWidget* widget) = 0;
    virtual HRESULT MAPI_associateEditor(short a, short b, short c, int d, const QUuid& editorClass, int instance) = 0;
    virtual HRESULT MAPI_getAssociatedEditor(short a, short b, short c, int d, QUuid& editorClass, int& instance) = 0;
    virtual HRESULT MAPI_registerWindowControl(const char* command, const QUuid& editorClass, int value) = 0;
    virtual HRESULT MAPI_sendWindowControl(const char* command, unsigned short value) = 0;
    virtual HRESULT MAPI_performUndoRedo(bool undo) = 0;
    virtual HRESULT MAPI_save4undo(TMemProxy* proxy) = 0;
    virtual HRESULT MAPI_pushUndoObject(QBuffer* record) = 0;
    virtual HRESULT MAPI_flushUndoBuffers() = 0;
    virtual HRESULT MAPI_totalRecall(void* reserved, bool flag, unsigned int number, IMPClientProgressHandler* progress,
                                     LONG* result) = 0;
    virtual HRESULT MAPI_recallFeatureSet(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d) = 0;
    virtual void MAPI_cancelRecall() = 0;
    virtual HRESULT MAPI_ignoreIntermediateChanges() = 0;
    virtual HRESULT MAPI_setIgnoreIntermediateChanges(bool ignore) = 0;
    virtual HRESULT MAPI_closingDown(bool set) = 0;
    virtual QObject* MAPI_qself() = 0;
    virtual unsigned int MAPI_online() = 0;
    virtual HRESULT MAPI_setOnline(unsigned int online) = 0;
    virtual HRESULT MAPI_pairCopy(short element, int from, int to, bool flag) = 0;
    virtual HRESULT MAPI_pairBreak(short element, int from, int to) = 0;

    virtual short MAPI_getNumElements(LONG* status) = 0;
    virtual int MAPI_getNumParams(short element, LONG* status) = 0;
    virtual short MAPI_getNumChannels(short element, LONG* status) = 0;
    virtual HRESULT MAPI_getLibData(bool flag, int kind, short from, short to, unsigned char* data, int size,
                                    int* used) = 0;
    virtual HRESULT MAPI_setLibData(int kind, short from, short to, const unsigned char* data, int size, bool flag) = 0;
    virtual HRESULT MAPI_getLibInfo(int kind, short number, QObject** object, TLibData* info, bool flag,
                                    unsigned char option) = 0;

    // Watching. A key is made by watcherKey(); all watchers of a key share one observer proxy.
    virtual HRESULT MAPI_registerObserver(TMemProxyBasic* watcher, unsigned int key, TObserverProxy* given) = 0;
    virtual HRESULT MAPI_unregisterObserver(TMemProxyBasic* watcher, unsigned int key) = 0;
    virtual TObserverProxy* MAPI_findObserver(unsigned int key, LONG* status) = 0;

    // Values. Callers pass false for "flag".
    virtual int MAPI_getIndParamDefault(short element, short parameter, short channel, bool flag, LONG* status) = 0;
    virtual int MAPI_getIndParamMin(short element, short parameter, short channel, LONG* status) = 0;
    virtual int MAPI_getIndParamMax(short element, short parameter, short channel, LONG* status) = 0;
    virtual int MAPI_getIndParam(short element, short parameter, short channel, bool flag, LONG* status) = 0;
    virtual HRESULT MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int dirtyFlags,
                                     EPostAction action) = 0;
    virtual unsigned int MAPI_dirtyAllFlags(LONG* status) = 0;
    virtual unsigned int MAPI_lcdFlags(LONG* status) = 0;
    virtual unsigned int MAPI_smFlags(LONG* status) = 0;

    virtual HRESULT MAPI_parse(TCompleteAddress& result, const QString* namedAddress) = 0;
    virtual HRESULT MAPI_assignServerChannel(TMemProxy* proxy, int channel) = 0;
    virtual HRESULT MAPI_assignServer(QObject* proxy, int channel) = 0;

    virtual HRESULT MAPI_lock(bool lock) = 0;
    virtual HRESULT MAPI_tryLock() = 0;
    virtual HRESULT MAPI_suspendNotifications(bool suspend) = 0;
    virtual HRESULT MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler* handler) = 0;
    virtual MemAPITask* MAPI_memApiTaskObject(LONG* status) = 0;
    virtual HRESULT MAPI_blocked() = 0;

    virtual HRESULT MAPI_writeMIDI(const unsigned char* bytes, int length) = 0;
    virtual HRESULT MAPI_readMIDI(const void* bytes, int length, bool systemExclusive, bool channelMessage) = 0;
    virtual HRESULT MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                   IClientServices* services) = 0;
    virtual HRESULT MAPI_setWorkspace(QMdiArea* workspace) = 0;
    virtual QMdiArea* MAPI_workspace(LONG* status) = 0;
    virtual TMIDIProxyInOut* MAPI_ioProxy(int index) = 0;
    virtual unsigned int MAPI_proxiesNeeded() = 0;
    virtual IClientServices* MAPI_cs() = 0;
    virtual IPrefsQuery* MAPI_prefs() = 0;

    virtual HRESULT MAPI_getIndParamDirectMemAPI(int& value, short element, short parameter, short channel) = 0;
    virtual HRESULT MAPI_getElementDirty(short element, unsigned int flags) = 0;
    virtual HRESULT MAPI_getIndParamDirty(short element, short parameter, short channel, unsigned int flags,
                                          bool flag) = 0;
    virtual int MAPI_getIndFloatParam(int a, float value, int b) = 0;
    virtual HRESULT MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value,
                                                  int b, short element, short parameter) = 0;
    virtual int MAPI_frequency(LONG* status) = 0;
    virtual HRESULT MAPI_faderConvertLinearToNonLinear(int& value, short element, short parameter, int steps) = 0;
    virtual HRESULT MAPI_faderConvertNonLinearToLinear(int& value, short element, short parameter, int steps) = 0;
    virtual IUnknown* MAPI_xtndInterface(LONG* status) = 0;
    virtual HRESULT MAPI_translateSymbolicNames(TSymbolQuery* query) = 0;
    virtual int MAPI_maxAllChannels(LONG* status) = 0;
    virtual QTimer* MAPI_blinkingTimer(bool* state, LONG* status) = 0;
    virtual HRESULT MAPI_postParamChangeMIDImsg(short element, short parameter, short channel, int value) = 0;
    virtual bool MAPI_identicalElements(short element, short parameter, short otherParameter, LONG* status) = 0;

    // Connect signals and slots of the application object (MAPI_qself) by signature text.
    virtual HRESULT MAPI_signalSlot(const char* signal, QObject* receiver, const char* slot, bool connect) = 0;
    virtual HRESULT MAPI_slotSignal(const char* slot, QObject* sender, const char* signal, bool connect) = 0;

    virtual HRESULT MAPI_serviceFrequentTasks() = 0;
    virtual int MAPI_MPNotify(const tagMPMSG& message) = 0;
    virtual HRESULT MAPI_saveViaStream(QDataStream& stream) = 0;
    virtual HRESULT MAPI_loadViaStream(QDataStream& stream) = 0;
    virtual HRESULT MAPI_getIndParamEditState(short element, short parameter, short channel, bool& visible,
                                              bool& enabled) = 0;
    virtual HRESULT MAPI_saveIStream(IStream* stream) = 0;
    virtual HRESULT MAPI_loadIStream(IStream* stream) = 0;
    virtual HRESULT MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                          bool channelMessage) = 0;
    virtual HRESULT MAPI_setPortsFromPreferences() = 0;
    virtual int MAPI_getNQ731FromInpatch(short a, short b, short c, bool* flag, TSingleBaseAddress* address,
                                         LONG* status) = 0;
    virtual HRESULT MAPI_setNQ731FromInpatch(short a, short b, short c, int value) = 0;
    virtual HRESULT MAPI_reqMeterData(bool request, TMemProxyBasic* watcher, short element, short parameter,
                                      short channel) = 0;
    virtual const unsigned short* MAPI_meterTable(int kind, int& size, LONG* status) = 0;
    virtual HRESULT MAPI_reqTimeCodeCounter(bool request, TMemProxyBasic* watcher) = 0;
    virtual CSimpleNotifier* MAPI_fsNotifier(LONG* status) = 0;
    virtual HRESULT MAPI_showInformation(TMemProxy* proxy) = 0;
    virtual HRESULT MAPI_hideInformation(TMemProxy* proxy) = 0;
    virtual bool MAPI_guideMode() = 0;
    virtual KnobMode MAPI_knobMode() = 0;
    virtual SliderMode MAPI_sliderMode() = 0;
    virtual int MAPI_wheelMode() = 0;

protected:
    ~IMemAPI() = default;
};

inline constexpr GUID IID_IMemAPI{0x276D36C7, 0xA738, 0x442A, {0xA2, 0xE4, 0xA5, 0x4D, 0x6C, 0x41, 0xE3, 0x04}};

// Distinct for parameters and channels below 2048 and elements below 1024.
constexpr unsigned int watcherKey(int element, int parameter, int channel)
{
    return static_cast<unsigned int>(element) << 22 | static_cast<unsigned int>(parameter) << 11
           | static_cast<unsigned int>(channel);
}

Q_DECLARE_METATYPE(IMemAPI::TSingleBaseAddress)
