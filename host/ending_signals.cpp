#include "host/ending_signals.h"

#include <csignal>
#include <cstdint>

#include <sys/eventfd.h>
#include <unistd.h>

namespace {

int eventDescriptor = -1;

void noteSignal(int)
{
    const std::uint64_t one = 1;
    [[maybe_unused]] const auto written = write(eventDescriptor, &one, sizeof one);
}

int openDescriptor()
{
    eventDescriptor = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    return eventDescriptor;
}

} // namespace

EndingSignals::EndingSignals(std::function<void()> end) : m_notifier(openDescriptor(), QSocketNotifier::Read)
{
    QObject::connect(&m_notifier, &QSocketNotifier::activated, [end] {
        std::uint64_t count = 0;
        if (read(eventDescriptor, &count, sizeof count) > 0)
            end();
    });
    for (const int number : {SIGINT, SIGTERM, SIGHUP})
        std::signal(number, noteSignal);
}
