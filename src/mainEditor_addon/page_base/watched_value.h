#pragma once

#include "memapi/notifiers.h"

// A value of the device, which can be read once the owner is bound.
inline CSimpleNotifier* valueOf(QObject* owner, const QString& namedAddress)
{
    auto* notifier = new CSimpleNotifier(owner);
    notifier->setNamedAddress(namedAddress);
    return notifier;
}

// The same, but also calls the owner's slot with every new value.
template <class Owner, class Slot> CSimpleNotifier* watchValueOf(Owner* owner, const QString& namedAddress, Slot slot)
{
    CSimpleNotifier* notifier = valueOf(owner, namedAddress);
    QObject::connect(notifier, &CSimpleNotifier::valueChanged, owner, slot);
    return notifier;
}
