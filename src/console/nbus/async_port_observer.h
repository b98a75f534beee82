#pragma once

#include "nbus_driver/async_ports.h"

class CAsyncManager;
class IMemAPI;

// Hands on what the device sends. The manager owns the observer, so references are not counted.
class CAsyncPortObserver : public InBUSAsyncPortObserver {
public:
    CAsyncPortObserver(IMemAPI& memory, CAsyncManager& manager) : m_memory(memory), m_manager(manager) {}

    HRESULT QueryInterface(const GUID&, void**) override { return E_FAIL; }
    ULONG AddRef() override { return 0; }
    ULONG Release() override { return 0; }
    HRESULT Notify(std::uint32_t, std::uint32_t type, const TNBusData* data, std::uint32_t) override;

private:
    IMemAPI& m_memory;
    CAsyncManager& m_manager;
};
