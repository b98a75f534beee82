#include "utilities/com_functions.h"

#include <cstring>

#include <QString>

#include "com/class_objects.h"
#include "com/task_memory.h"

unsigned short* CreateOLEString(const unsigned short* text)
{
    return CreateOLEString(QString::fromUtf16(reinterpret_cast<const char16_t*>(text)));
}

unsigned short* CreateOLEString(const QString& text)
{
    const std::size_t size = (text.size() + 1) * sizeof(unsigned short);
    auto* copy = static_cast<unsigned short*>(CoTaskMemAlloc(size));
    if (copy)
        std::memcpy(copy, text.utf16(), size);
    return copy;
}

IUnknown* CreateIUnknown(const GUID& interfaceId, const GUID& classId)
{
    void* object = nullptr;
    return CoCreateInstance(classId, interfaceId, &object) < 0 ? nullptr : static_cast<IUnknown*>(object);
}
