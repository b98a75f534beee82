#include "console/nbus/async_port_observer.h"

#include <algorithm>

#include "console/nbus/async_manager.h"
#include "include/memory_interface.h"

HRESULT CAsyncPortObserver::Notify(std::uint32_t, std::uint32_t type, const TNBusData* data, std::uint32_t)
{
    if (type == NBus::written) {
        m_manager.wakeOutputThread();
        return S_OK;
    }
    if (type != NBus::received || !data || data->length == 0)
        return E_FAIL;
    HRESULT result = S_OK;
    const unsigned char* const end = data->bytes + data->length;
    for (const unsigned char* message = data->bytes; message != end;) {
        const unsigned char* const last = std::find(message, end, 0xF7);
        if (*message != 0xF0 || last == end)
            return E_FAIL;
        const int length = static_cast<int>(last + 1 - message);
        const bool taken = m_memory.MAPI_readMIDIFromPort(1, message, length, false, false) >= S_OK;
        result = taken ? S_FALSE : S_OK;
        message = last + 1;
    }
    return result;
}
