/*
 * Asks the dynamic linker which module holds an address, and resolves /proc/self/exe when the
 * answer is the program itself.
 */
#include "com/module_path.h"

#include <dlfcn.h>
#include <link.h>

#include <QFileInfo>

QString modulePath(const void* addressInside)
{
    Dl_info info{};
    link_map* module = nullptr;
    const bool inLibrary = addressInside
                           && dladdr1(addressInside, &info, reinterpret_cast<void**>(&module), RTLD_DL_LINKMAP)
                           && module && *module->l_name;
    // The program itself has no name in the list of modules.
    if (!inLibrary)
        return QFileInfo(QStringLiteral("/proc/self/exe")).symLinkTarget();
    // The linker may know the library by a relative name.
    return QFileInfo(QFile::decodeName(module->l_name)).absoluteFilePath();
}
