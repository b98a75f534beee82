#pragma once

#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "memapi/notifiers.h"

// Sets a value by its name and comes back when all who watch it know it.
inline void setNamedValue(EditorMemory& memory, const QString& name, int value, int part = 0)
{
    CSimpleNotifier last;
    last.setNamedAddress(name);
    memory.assignPartContext(&last, part);
    if (last.getValue() == value)
        return;
    bool told = false;
    QObject::connect(&last, &CSimpleNotifier::valueChanged, [&] { told = true; });
    memory.MAPI_setIndParam(last.element, last.parameter, last.channel, value, ~0U, IMemAPI::DefaultPostAction);
    EXPECT_TRUE(waitUntil([&] { return told; })) << name.toStdString();
}
