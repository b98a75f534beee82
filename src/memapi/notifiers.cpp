#include "memapi/notifiers.h"

#include <algorithm>
#include <cstring>

#include "memapi/observer.h"
#include "memapi/param_info.h"
#include "utilities/threads.h"

CSimpleNotifier::CSimpleNotifier(QObject* parent, const char* objectName) : QObject(parent)
{
    setObjectName(QString::fromUtf8(objectName));
}

CSimpleNotifier* CSimpleNotifier::Create(IMemAPI& memApi, QObject* receiver, const QString& namedAddress, int channel,
                                         const char* slot, CSimpleNotifier* existing, void* refCon)
{
    CSimpleNotifier* notifier = existing ? existing : new CSimpleNotifier(receiver);
    if (!notifier->connectReceiver(receiver, slot, refCon))
        return notifier;
    notifier->setNamedAddress(namedAddress);
    if (channel >= 0)
        memApi.MAPI_assignServer(notifier, channel);
    return notifier;
}

CSimpleNotifier* CSimpleNotifier::Create(IMemAPI& memApi, QObject* receiver, const IMemAPI::TSingleAddress* address,
                                         int channel, const char* slot, CSimpleNotifier* existing, void* refCon)
{
    CSimpleNotifier* notifier = existing ? existing : new CSimpleNotifier(receiver);
    notifier->connectReceiver(receiver, slot, refCon);
    notifier->setMemAPIaddress(address->element, address->parameter, address->channel);
    if (channel >= 0)
        memApi.MAPI_assignServer(notifier, channel);
    return notifier;
}

bool CSimpleNotifier::connectReceiver(QObject* receiver, const char* slot, void* refCon)
{
    if (!receiver)
        receiver = parent();
    if (!receiver)
        return false;
    m_refCon = refCon;
    const bool slotTakesNotifier = std::strstr(slot, "CSimpleNotifier");
    // A notifier that is used again would otherwise call the same slot twice.
    connect(this, slotTakesNotifier ? SIGNAL(valueChangedObj(int, CSimpleNotifier*)) : SIGNAL(valueChanged(int)),
            receiver, slot, Qt::UniqueConnection);
    return true;
}

void CSimpleNotifier::connectMemAPI()
{
    if (!memAPIReady() || !memApi)
        return;
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    memApi->MAPI_registerObserver(this, watcherKey(element, parameter, channel), nullptr);
}

void CSimpleNotifier::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!memAPIReady() || !memApi)
        return;
    if (!NS_Utilities::mainThreadRunning()) {
        MAPI_postObserverEvent(memApi, this);
        return;
    }
    if (!inActiveMode())
        return;

    int value = memApi->MAPI_getIndParam(element, parameter, channel, false, nullptr);
    QDataStream* stream = streamOf(data);
    if (operation == ProxyOperation::ResetToDefault) {
        value = memApi->MAPI_getIndParamDefault(element, parameter, channel, false, nullptr);
    } else if (operation == ProxyOperation::Paste && stream) {
        const TParamInfoReader record(stream);
        if (record.variant.isValid() && memApi->MAPI_identicalElements(element, parameter, record.parameter, nullptr))
            value = record.value;
    } else if (operation == ProxyOperation::Copy && stream) {
        TParamInfoWriter(*this, value, stream);
    }
    const TMemSilentHelper silent(silentCounter, operation);
    setValue(clipWithinRange(value));
}

void CSimpleNotifier::setValue(int value)
{
    if (!NS_Utilities::mainThreadRunning())
        return;
    if (value == m_value) {
        if (visibilityChanged() || m_alwaysUpdate)
            triggerValueChanged();
        return;
    }
    m_value = value;
    if (inActiveMode() && memAPIReady() && memApi && silentCounter == 0)
        memApi->MAPI_setIndParam(element, parameter, channel, value, memApi->MAPI_dirtyAllFlags(nullptr),
                                 IMemAPI::DefaultPostAction);
    triggerValueChanged();
}

int CSimpleNotifier::getValue()
{
    if (inActiveMode() && memApi && attached && memAPIReady())
        m_value = memApi->MAPI_getIndParam(element, parameter, channel, false, nullptr);
    return m_value;
}

void CSimpleNotifier::triggerValueChanged()
{
    emit valueChanged(m_value);
    emit valueChangedObj(m_value, this);
}

bool CSimpleNotifier::visibilityChanged()
{
    if (!inActiveMode() || !memApi || !attached || !memAPIReady() || silentCounter != 0)
        return false;
    bool visible = m_visible;
    bool enabled = m_enabled;
    if (memApi->MAPI_getIndParamEditState(element, parameter, channel, visible, enabled) != S_OK
        || (visible == m_visible && enabled == m_enabled))
        return false;
    m_visible = visible;
    m_enabled = enabled;
    return true;
}

CSimpleNotifierRange::CSimpleNotifierRange(QObject* parent, const char* objectName, int channelCount)
    : CSimpleNotifier(parent, objectName), m_channelCount(channelCount)
{
}

void CSimpleNotifierRange::connectMemAPI()
{
    if (!memAPIReady() || !memApi)
        return;
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    for (int i = m_channelCount - 1; i >= 0; --i)
        memApi->MAPI_registerObserver(this, watcherKey(element, parameter, channel + i), nullptr);
}

void CSimpleNotifierRange::disconnectMemAPI()
{
    if (attached && memAPIReady() && memApi) {
        const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
        for (int i = m_channelCount - 1; i >= 0; --i)
            memApi->MAPI_unregisterObserver(this, watcherKey(element, parameter, channel + i));
    }
    attached = false;
}

void CSimpleNotifierRange::setChannelCount(int count)
{
    // Watchers were registered with the old count, so they are withdrawn before it changes.
    const bool wasAttached = attached;
    disconnectMemAPI();
    m_channelCount = count;
    attached = wasAttached;
    if (attached)
        connectMemAPI();
}

CValueRangeProxy::CValueRangeProxy(QObject* parent, const char* objectName) : CSimpleNotifier(parent, objectName) {}

void CValueRangeProxy::connectMemAPI()
{
    CSimpleNotifier::connectMemAPI();
    if (m_rangeSet || !memAPIReady() || !memApi)
        return;
    m_minimum = memApi->MAPI_getIndParamMin(element, parameter, 0, nullptr);
    m_maximum = memApi->MAPI_getIndParamMax(element, parameter, 0, nullptr);
}

int CValueRangeProxy::clipWithinRange(int value)
{
    return std::min(std::max(value, m_minimum), m_maximum);
}

void CValueRangeProxy::setRange(int minimum, int end)
{
    m_minimum = minimum;
    m_maximum = end - 1;
    m_rangeSet = true;
}

void CValueRangeProxy::incValue()
{
    if (const int value = getValue(); value < m_maximum)
        setValue(clipWithinRange(value + 1));
}

void CValueRangeProxy::decValue()
{
    if (const int value = getValue(); value > m_minimum)
        setValue(clipWithinRange(value - 1));
}
