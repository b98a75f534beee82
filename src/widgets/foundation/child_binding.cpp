#include "widgets/foundation/child_binding.h"

#include <QObject>

void bindToOwner(TMemProxy& child, const TMemProxy& owner)
{
    child.disconnectMemAPI();
    child.memApi = owner.memApi;
    if (auto* object = dynamic_cast<QObject*>(&child))
        object->installEventFilter(owner.memApi->MAPI_qself());

    child.parsedAddress = owner.parsedAddress;
    static_cast<IMemAPI::TSingleAddress&>(child) = owner;
    child.attached = true;
    child.applyConnection(owner.channel);
    child.process(nullptr, ProxyOperation::ValueChanged, 0);
}
