#include "host/simulated_device.h"

#include <QFileInfo>
#include <QLibrary>

#include "com/module_path.h"

// Loads the library only here, since it needs half of the editor's libraries.
bool plugInSimulatedDevice()
{
    QLibrary library(QFileInfo(modulePath(nullptr)).absolutePath() + "/unit_kv_simulated_device.so");
    const auto plugIn = reinterpret_cast<void (*)()>(library.resolve("plugInSimulatedUnit"));
    if (plugIn)
        plugIn();
    return plugIn;
}
