/*
 * Puts the IStream calls on top of a QIODevice: both stream classes pass their device to the same
 * two helpers, which turn Qt's byte counts into results.
 */
#include "com/stream.h"

#include <algorithm>

namespace {

void report(qint64 count, ULONG* moved)
{
    // Qt's -1 for a failure is reported as 0 bytes moved.
    if (moved)
        *moved = static_cast<ULONG>(std::max<qint64>(count, 0));
}

HRESULT read(QIODevice& device, void* data, ULONG size, ULONG* moved)
{
    const qint64 count = device.read(static_cast<char*>(data), size);
    report(count, moved);
    if (count < 0)
        return E_FAIL;
    return count == size ? S_OK : S_FALSE;
}

HRESULT write(QIODevice& device, const void* data, ULONG size, ULONG* moved)
{
    const qint64 count = device.write(static_cast<const char*>(data), size);
    report(count, moved);
    // Unlike a short read, a short write is a failure.
    return count == size ? S_OK : E_FAIL;
}

} // namespace

HRESULT DeviceStream::Read(void* data, ULONG size, ULONG* moved)
{
    return read(device, data, size, moved);
}

HRESULT DeviceStream::Write(const void* data, ULONG size, ULONG* moved)
{
    return write(device, data, size, moved);
}

MemoryStream::MemoryStream(const QByteArray& bytes)
{
    // The bytes must be set before open(). Reading and writing then share one position, which
    // starts at 0.
    buffer.setData(bytes);
    buffer.open(QIODevice::ReadWrite);
}

HRESULT MemoryStream::Read(void* data, ULONG size, ULONG* moved)
{
    return read(buffer, data, size, moved);
}

HRESULT MemoryStream::Write(const void* data, ULONG size, ULONG* moved)
{
    return write(buffer, data, size, moved);
}
