#include "memapi/mem_proxy.h"

#include <algorithm>
#include <limits>

#include <QDataStream>
#include <QWidget>

namespace {

const Q_UINT8* asData(const QDataStream& stream)
{
    return reinterpret_cast<const Q_UINT8*>(&stream);
}

} // namespace

QDataStream* TMemProxyBasic::streamOf(const Q_UINT8* data)
{
    return reinterpret_cast<QDataStream*>(const_cast<Q_UINT8*>(data));
}

TMemProxy::~TMemProxy()
{
    if (m_informationShown && memApi)
        memApi->MAPI_hideInformation(this);
}

TMemProxy* TMemProxy::realMemoryProxy(QMouseEvent*)
{
    return this;
}

void TMemProxy::disconnectMemAPI()
{
    if (attached && memAPIReady() && memApi)
        memApi->MAPI_unregisterObserver(this, watcherKey(element, parameter, channel));
    attached = false;
}

void TMemProxy::copyParameters(QDataStream& stream, unsigned int extra)
{
    process(asData(stream), ProxyOperation::Copy, extra);
}

void TMemProxy::pasteParameters(const QDataStream& stream, unsigned int extra)
{
    process(asData(stream), ProxyOperation::Paste, extra);
}

void TMemProxy::reset2defaults(unsigned int extra)
{
    process(nullptr, ProxyOperation::ResetToDefault, extra);
}

void TMemProxy::reset2AltDefaults(unsigned int extra)
{
    process(nullptr, ProxyOperation::ResetToAltDefault, extra);
}

bool TMemProxy::getInformation(double& value, double& minimum, double& maximum, bool& valid)
{
    if (!memAPIReady() || !memApi)
        return false;
    minimum = memApi->MAPI_getIndParamMin(element, parameter, channel, nullptr);
    maximum = memApi->MAPI_getIndParamMax(element, parameter, channel, nullptr);
    value = memApi->MAPI_getIndParam(element, parameter, channel, false, nullptr);
    valid = true;
    return true;
}

bool TMemProxy::setInformation(const double& value)
{
    if (!memAPIReady() || !memApi)
        return false;
    using Limits = std::numeric_limits<int>;
    const int number = static_cast<int>(std::clamp<double>(value, Limits::min(), Limits::max()));
    memApi->MAPI_setIndParam(element, parameter, channel, number, memApi->MAPI_dirtyAllFlags(nullptr),
                             IMemAPI::DefaultPostAction);
    return true;
}

void TMemProxy::applyConnection(int)
{
    QWidget* widget = disableAutoHide() ? nullptr : dynamic_cast<QWidget*>(this);
    if (attached) {
        if (widget)
            widget->show();
        connectMemAPI();
    } else if (widget && !namedAddress().isEmpty()) {
        // What does not exist in this channel is not offered either.
        widget->hide();
    }
}

void TMemProxy::setNamedAddress(const QString& namedAddress)
{
    m_namedAddress = namedAddress;
    disconnectMemAPI();
    parsedAddress.entries.clear();
    if (memApi)
        memApi->MAPI_parse(parsedAddress, &m_namedAddress);
}

QList<IMemAPI::TSingleAddress*> TMemProxy::getAddressList()
{
    if (!memApi || !attached || !memAPIReady())
        return {};
    return {this};
}

void TMemProxy::setMemAPIaddress(short newElement, short newParameter, short newChannel)
{
    disconnectMemAPI();
    element = newElement;
    parameter = newParameter;
    if (newChannel != -1)
        channel = newChannel;
}

void TMemProxy::setWidgetShowState(QWidget* widget)
{
    bool visible = true;
    bool enabled = true;
    if (!widget || !memApi || memApi->MAPI_getIndParamEditState(element, parameter, channel, visible, enabled) != S_OK)
        return;
    if (widget->isEnabled() != enabled)
        widget->setEnabled(enabled);
    widget->setVisible(visible);
}

void TMemProxy::showInformation()
{
    if (!memApi)
        return;
    memApi->MAPI_showInformation(this);
    m_informationShown = true;
}

void TMemProxy::hideInformation()
{
    if (!memApi)
        return;
    memApi->MAPI_hideInformation(this);
    m_informationShown = false;
}
