#pragma once

#include <QBuffer>

#include "com/com_object.h"

// A run of bytes that is read or written in order.
class KV_API IStream : public IUnknown {
public:
    // "moved" may be null. S_FALSE: the stream has ended before "size" bytes.
    virtual HRESULT Read(void* data, ULONG size, ULONG* moved) = 0;
    virtual HRESULT Write(const void* data, ULONG size, ULONG* moved) = 0;

protected:
    ~IStream() = default;
};

inline constexpr GUID IID_IStream{0x0000000C, 0x0000, 0x0000, {0xC0, 0, 0, 0, 0, 0, 0, 0x46}};

// Reads and writes an open device, which must outlive the stream.
class KV_API DeviceStream : public ComObject<IStream, IID_IStream> {
public:
    explicit DeviceStream(QIODevice& device) : device(device) {}

    HRESULT Read(void* data, ULONG size, ULONG* moved) override;
    HRESULT Write(const void* data, ULONG size, ULONG* moved) override;

private:
    QIODevice& device;
};

// A stream in memory.
class KV_API MemoryStream : public ComObject<IStream, IID_IStream> {
public:
    explicit MemoryStream(const QByteArray& bytes = {});

    HRESULT Read(void* data, ULONG size, ULONG* moved) override;
    HRESULT Write(const void* data, ULONG size, ULONG* moved) override;

    const QByteArray& bytes() const { return buffer.data(); }
    void rewind() { buffer.seek(0); }

private:
    QBuffer buffer;
};
