#include <QPointer>
#include <QWidget>

#include "memapi/mem_proxy.h"
#include "memapi/observer.h"
#include "model_service/model_service_state.h"
#include "utilities/threads.h"

// Names, and binding widgets to the addresses that they stand for.

namespace {

// Calls the action for the children first, since they are bound first.
template <class Action> void forEachProxy(QObject* root, const Action& action)
{
    const QObjectList children = root->children();
    for (QObject* child : children)
        forEachProxy(child, action);
    if (auto* proxy = dynamic_cast<TMemProxy*>(root))
        action(root, *proxy);
}

void deliverValues(QObject* root)
{
    // A page may delete some of its windows when it gets a value.
    std::vector<QPointer<QObject>> bound;
    forEachProxy(root, [&](QObject* object, const TMemProxy& proxy) {
        if (proxy.attached)
            bound.emplace_back(object);
    });
    for (const QPointer<QObject>& object : bound)
        if (auto* proxy = dynamic_cast<TMemProxy*>(object.data()); proxy && proxy->attached)
            proxy->process(nullptr, ProxyOperation::ValueChanged, 0);
}

} // namespace

HRESULT ModelServiceMemory::MAPI_parse(TCompleteAddress& result, const QString* namedAddress)
{
    const std::lock_guard lock(*mutex());
    result.entries.clear();
    for (const QStringView name : QStringView(*namedAddress).split(u';'))
        if (const auto address = m_state->parameters.resolve(name))
            result.entries.push_back(*address);
    return result.entries.empty() ? E_FAIL : S_OK;
}

HRESULT ModelServiceMemory::MAPI_assignServerChannel(TMemProxy* proxy, int channel)
{
    return assignProxyChannel(proxy, -1, -1, static_cast<short>(channel));
}

HRESULT ModelServiceMemory::MAPI_assignServer(QObject* root, int channel)
{
    return assignEditContext(root, channel, -1, -1);
}

void ModelServiceMemory::assignServerInit(TMemProxy* proxy)
{
    proxy->disconnectMemAPI();
    proxy->memApi = this;
    // The application object notes what is to be undone.
    if (auto* widget = dynamic_cast<QWidget*>(proxy); widget && MAPI_qself())
        widget->installEventFilter(MAPI_qself());

    if (proxy->namedAddress().isEmpty())
        return;
    if (proxy->parsedAddress.entries.empty())
        MAPI_parse(proxy->parsedAddress, &proxy->namedAddress());
    if (proxy->parsedAddress.entries.empty())
        static_cast<TSingleAddress&>(*proxy) = {}; // The old address is not meant any more.
}

void ModelServiceMemory::assignServerChannel(int mode, QObject* root, int)
{
    if (mode == 0) {
        forEachProxy(root, [](QObject*, TMemProxy& proxy) {
            if (proxy.attached)
                proxy.disconnectMemAPI();
        });
    } else if (NS_Utilities::mainThreadRunning()) {
        deliverValues(root);
    } else {
        forEachProxy(root, [this](QObject*, TMemProxy& proxy) {
            if (proxy.attached)
                MAPI_postObserverEvent(this, &proxy);
        });
    }
}
