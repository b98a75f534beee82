#include "memapi/response_handler.h"

#include <chrono>
#include <utility>

TResponseHandler::TResponseHandler(IMemAPI& memApi) : m_memApi(memApi)
{
    m_memApi.MAPI_setIncomingMidiMsgParamChangeHandle(this);
}

TResponseHandler::~TResponseHandler()
{
    withdraw();
}

void TResponseHandler::withdraw()
{
    if (std::exchange(m_installed, false))
        m_memApi.MAPI_setIncomingMidiMsgParamChangeHandle(nullptr);
}

// No lock is held while sending: the answer may come, and be kept, before the sending returns.
LONG TResponseHandler::wait(const void* message, int length, int timeoutMs)
{
    LONG result = TimedOut;
    if (length < 1 || m_memApi.MAPI_writeMIDI(static_cast<const unsigned char*>(message), length) == S_OK) {
        std::unique_lock lock(m_mutex);
        m_answered.wait_for(lock, std::chrono::milliseconds(timeoutMs), [this] { return m_received; });
        result = m_result;
    }
    withdraw();
    return result;
}

void TResponseHandler::match(short, short, short) {}

void TResponseHandler::match(const unsigned char*, int) {}

void TResponseHandler::msgReceived(LONG code)
{
    std::lock_guard lock(m_mutex);
    m_result = code;
    m_received = true;
    m_answered.notify_all();
}
