#pragma once

#include "com/unknown.h"

// How the nBUS network's driver offers MIDI ports. CoCreateInstance gives its device manager if a driver has registered
// one of the classes. No driver for this system exists yet.

inline constexpr GUID nBUSDriverClasses[] = {
    {0x25DC25B0, 0x75C4, 0x476C, {0x9D, 0x68, 0x41, 0x65, 0x55, 0xC3, 0xF7, 0xB6}},
    {0xA6F5A3DD, 0x6897, 0x444B, {0xAB, 0x55, 0x18, 0xC0, 0x08, 0x19, 0x08, 0x04}}};
inline constexpr GUID IID_InBUSAsyncDeviceManager{
    0xC21B0B5C, 0xD9D3, 0x410F, {0x84, 0x2B, 0x47, 0xF1, 0x79, 0x18, 0x5E, 0xEC}};

struct TNBusDeviceInfo {
    std::uint32_t idLow;
    std::uint32_t idHigh;
    std::uint32_t vendor;
    std::uint32_t model;
    std::uint32_t unread[2];
    char name[256];
};
static_assert(sizeof(TNBusDeviceInfo) == 280);

struct TNBusPortInfo {
    std::uint32_t port;
    std::uint32_t unread;
    std::uint32_t size; // how many bytes the port takes at once
};
static_assert(sizeof(TNBusPortInfo) == 12);

struct TNBusData {
    std::uint32_t length;
    const unsigned char* bytes;
};

// The driver allocates the array. The caller frees it with CoTaskMemFree.
template <class Info> struct TNBusList {
    std::uint32_t count = 0;
    Info* array = nullptr;
};

namespace NBus {

// What a port is asked to do: the first number of each call.
inline constexpr std::uint32_t write = 2;
inline constexpr std::uint32_t close = 3;
inline constexpr std::uint32_t advise = 7;

// The kinds of messages that an observer gets.
inline constexpr std::uint32_t received = 1;
inline constexpr std::uint32_t written = 4; // the port can take more bytes

} // namespace NBus

// Is called on a thread of the driver.
class KV_API InBUSAsyncPortObserver : public IUnknown {
public:
    virtual HRESULT Notify(std::uint32_t, std::uint32_t type, const TNBusData* data, std::uint32_t) = 0;

protected:
    ~InBUSAsyncPortObserver() = default;
};

class KV_API InBUSAsyncPort : public IUnknown {
public:
    virtual HRESULT Advise(std::uint32_t call, InBUSAsyncPortObserver* observer) = 0;
    virtual HRESULT Write(std::uint32_t call, std::uint32_t length, const unsigned char* bytes, std::uint32_t) = 0;
    virtual HRESULT Close(std::uint32_t call) = 0; // Waits for a running call of an observer.

protected:
    ~InBUSAsyncPort() = default;
};

class KV_API InBUSAsyncDevice : public IUnknown {
public:
    virtual HRESULT GetPorts(TNBusList<TNBusPortInfo>* ports) = 0;
    virtual HRESULT OpenPort(std::uint32_t port, InBUSAsyncPort** opened) = 0;

protected:
    ~InBUSAsyncDevice() = default;
};

class KV_API InBUSAsyncDeviceManager : public IUnknown {
public:
    virtual HRESULT GetDevices(TNBusList<TNBusDeviceInfo>* devices) = 0;
    virtual HRESULT OpenDev(std::uint32_t idLow, std::uint32_t idHigh, InBUSAsyncDevice** opened) = 0;

protected:
    ~InBUSAsyncDeviceManager() = default;
};
