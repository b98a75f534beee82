#include "widgets/foundation/parameter_value.h"

#include "memapi/observer.h"
#include "memapi/param_info.h"
#include "utilities/threads.h"

bool prepareProcess(TMemProxy& proxy)
{
    if (!proxy.memApi || !proxy.memAPIReady())
        return false;
    if (NS_Utilities::mainThreadRunning())
        return true;
    MAPI_postObserverEvent(proxy.memApi, &proxy);
    return false;
}

bool isBound(const TMemProxy& proxy)
{
    return proxy.memApi && proxy.attached && proxy.memAPIReady();
}

int storedValue(const TMemProxy& proxy)
{
    return proxy.memApi->MAPI_getIndParam(proxy.element, proxy.parameter, proxy.channel, false, nullptr);
}

int defaultValue(const TMemProxy& proxy, bool alternative)
{
    LONG status = S_OK;
    const int value =
        proxy.memApi->MAPI_getIndParamDefault(proxy.element, proxy.parameter, proxy.channel, alternative, &status);
    return alternative && status != S_OK ? defaultValue(proxy) : value;
}

QString displayText(const TMemProxy& proxy, int value, int tableId)
{
    QString text;
    proxy.memApi->MAPI_getDisplayStringForValue(static_cast<short>(proxy.channel + proxy.firstChannel), tableId, &text,
                                                nullptr, value, 0, proxy.element, proxy.parameter);
    return text;
}

void storeValue(TMemProxy& proxy, int value)
{
    if (isBound(proxy) && value != storedValue(proxy))
        writeValue(proxy, value);
}

void writeValue(TMemProxy& proxy, int value)
{
    if (isBound(proxy) && proxy.silentCounter == 0)
        proxy.memApi->MAPI_setIndParam(proxy.element, proxy.parameter, proxy.channel, value,
                                       proxy.memApi->MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
}

int requestedValue(const TMemProxy& proxy, const Q_UINT8* data, int operation)
{
    QDataStream* stream = TMemProxyBasic::streamOf(data);
    if (operation == ProxyOperation::ResetToDefault)
        return defaultValue(proxy);
    if (operation == ProxyOperation::ResetToAltDefault)
        return defaultValue(proxy, true);
    if (operation == ProxyOperation::Paste && stream) {
        const TParamInfoReader record(stream);
        if (record.variant.isValid()
            && proxy.memApi->MAPI_identicalElements(proxy.element, proxy.parameter, record.parameter, nullptr))
            return record.value;
    }
    return storedValue(proxy);
}

void copyValue(TMemProxy& proxy, QDataStream* stream)
{
    if (stream && proxy.memApi && proxy.memAPIReady())
        TParamInfoWriter(proxy, storedValue(proxy), stream);
}

void watchValue(TMemProxy& proxy)
{
    if (!isBound(proxy))
        return;
    const TMemSilentHelper silent(proxy.silentCounter, ProxyOperation::ValueChanged);
    proxy.memApi->MAPI_registerObserver(&proxy, watcherKey(proxy.element, proxy.parameter, proxy.channel), nullptr);
}

QList<CSimpleNotifier*> createNotifiers(QObject* owner, const QString& namedAddresses)
{
    QList<CSimpleNotifier*> notifiers;
    for (const QString& namedAddress : namedAddresses.split(';')) {
        notifiers.append(new CSimpleNotifier(owner));
        notifiers.last()->setNamedAddress(namedAddress);
    }
    return notifiers;
}

void UndoAddresses::setText(const QString& namedAddresses)
{
    m_text = namedAddresses;
    qDeleteAll(m_notifiers);
    m_notifiers.clear();
    if (!m_text.isEmpty())
        m_notifiers = createNotifiers(m_owner, m_text);
}

void UndoAddresses::copyTo(QDataStream* stream) const
{
    for (CSimpleNotifier* notifier : m_notifiers)
        if (isBound(*notifier))
            copyValue(*notifier, stream);
}
