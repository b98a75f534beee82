#include "genericeditor/event_filter.h"

#include "com/task_memory.h"
#include "include/memory_interface.h"
#include "include/midi_kinds.h"

namespace {

constexpr DWORD wantedKinds = 0x3F0FFF;

} // namespace

HRESULT CompIMPEventFilter::filterHostEvents(IMPEventSource* source, const TMidiFilterContext* context)
{
    const std::shared_lock bridgesStay(m_owner.ports().mutex);
    IMemAPI* memory = m_owner.memory();
    if (!memory)
        return E_FAIL;
    const auto isEnding = [memory] { return memory->MAPI_closingDown(false) == S_OK; };
    if (isEnding() || !source || !context || m_owner.ports().all.empty()
        || !(context->flags & TMidiFilterContext::forEditor))
        return S_OK;

    LONG handle = 0;
    LONG more = 0;
    THostMidiEvent event;
    HRESULT next = source->FirstEvent(&handle, &event, &more, wantedKinds);
    while (next == S_OK && handle != 0) {
        if (!isEnding())
            deliver(event);
        if (event.kind & THostMidiEvent::kindsWithData)
            CoTaskMemFree(std::exchange(event.data, nullptr));
        if (isEnding() || more == 0)
            break;
        next = source->NextEvent(&handle, &event, &more, wantedKinds);
    }
    return S_OK;
}

void CompIMPEventFilter::deliver(const THostMidiEvent& event)
{
    for (const auto& bridge : m_owner.ports().all) {
        if (bridge->hostInput() != event.port)
            continue;
        if (event.kind == THostMidiEvent::SystemExclusive) {
            if (event.data)
                bridge->read(event.length, event.data, true, false);
        } else if (const auto status = statusOfKind(event.kind); status && bridge->isChannelPort()) {
            const auto first = static_cast<unsigned char>(*status + (event.channel & 0x0F));
            const unsigned char message[] = {first, event.bytes[0], event.bytes[1]};
            bridge->read(kindOfStatus(first).length, message, false, true);
        }
    }
}

HRESULT CompIMPEventFilter::filterInfo(DWORD* a, DWORD* b, DWORD* c)
{
    *a = 2;
    *b = 2;
    *c = 7;
    return S_OK;
}

HRESULT CompIMPEventFilter::queryFilter(DWORD kinds)
{
    return kinds & 7 ? S_OK : E_FAIL;
}
