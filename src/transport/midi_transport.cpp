#include "transport/midi_transport.h"

#include <algorithm>

#include "multimedia_midi/message_joiner.h"
#include "transport/push_thread.h"
#include "transport/win_midi.h"

namespace {

constexpr unsigned char exclusive = 0xF0;
constexpr unsigned char exclusiveEnd = 0xF7;

QString nextEventName()
{
    static std::atomic<int> transports = 0;
    return QStringLiteral("unit_kv.framework.transport - (%1) - ").arg(++transports);
}

QString entryPart(const QString& entry, int part)
{
    return entry.split(';', Qt::SkipEmptyParts).value(part);
}

} // namespace

TMIDITransport::TMIDITransport(IMIDIPortAccessor* accessor) : accessor(accessor), m_inputEvent(true, nextEventName()) {}

TMIDITransport::~TMIDITransport()
{
    stopPusherThread();
}

unsigned TMIDITransport::Release()
{
    const unsigned left = --m_references;
    if (left == 0) {
        terminate();
        delete this;
    }
    return left;
}

void TMIDITransport::registerMIDIobserver(TMIDIReaderRefConInterface* reader)
{
    std::lock_guard lock(m_mutex);
    if (std::ranges::find(m_readers, reader) == m_readers.end())
        m_readers.push_back(reader);
}

void TMIDITransport::removeMIDIobserver(TMIDIReaderRefConInterface* reader)
{
    std::lock_guard lock(m_mutex);
    std::erase(m_readers, reader);
}

void TMIDITransport::doEvent(const TMIDIEvent& event)
{
    std::lock_guard lock(m_mutex);
    deliver(event.bytes.size(), reinterpret_cast<const unsigned char*>(event.bytes.data()), true);
}

void TMIDITransport::deliver(int length, const unsigned char* bytes, bool first)
{
    const auto readers = m_readers; // Works on a copy, since a reader may remove readers.
    for (TMIDIReaderRefConInterface* reader : readers) {
        if (m_terminated)
            return;
        if (std::ranges::find(m_readers, reader) != m_readers.end())
            reader->read(length, bytes, first, false);
    }
}

int TMIDITransport::read(int length, const unsigned char* bytes, bool first, bool)
{
    std::lock_guard lock(m_mutex);
    if (m_terminated || length <= 0)
        return length;
    const bool channelMessage = bytes[0] >= 0x80 && bytes[0] < exclusive;
    if (channelMessage)
        deliver(length, bytes, true);
    else
        join(length, bytes, first);
    return length;
}

// Joins the chunks of a system-exclusive message. The message can only end with the last byte of a chunk.
void TMIDITransport::join(int length, const unsigned char* bytes, bool first)
{
    const bool ends = bytes[length - 1] == exclusiveEnd;
    const bool mayBegin = !first || bytes[0] == exclusive;
    if (!m_unfinished) {
        if (!mayBegin)
            return;
        if (ends) {
            deliver(length, bytes, first);
            return;
        }
        m_unfinished.emplace();
    }
    m_unfinished->append(reinterpret_cast<const char*>(bytes), length);
    if (m_unfinished->size() > qsizetype{longestExclusiveMessage}) {
        m_unfinished.reset();
    } else if (ends) {
        const QByteArray message = *std::exchange(m_unfinished, {});
        deliver(message.size(), reinterpret_cast<const unsigned char*>(message.data()), first);
    }
}

void TMIDITransport::forgetUnfinishedMessage()
{
    std::lock_guard lock(m_mutex);
    m_unfinished.reset();
}

int TMIDITransport::midi_msg_length(unsigned char status) const
{
    static constexpr int byKind[] = {1, 1, 1, 1, 1, 1, 1, 1, 3, 3, 3, 3, 2, 2, 3};
    static constexpr int bySystemStatus[] = {1, 1, 3, 2, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    return status < exclusive ? byKind[status >> 4] : bySystemStatus[status & 0x0F];
}

QString TMIDITransport::entry(const QUuid& port, bool output) const
{
    return accessor ? accessor->plugs(output).value(port) : QString();
}

QString TMIDITransport::friendlyName(const QUuid& port) const
{
    const QString asOutput = entry(port, true);
    QString name = entryPart(asOutput.isNull() ? entry(port, false) : asOutput, 1);
    name.remove(QStringLiteral("<[Inp]>")).remove(QStringLiteral("<[Out]>"));
    return name.isEmpty() ? port.toString() : name;
}

int TMIDITransport::getInpDescriptorPort(const QUuid& port) const
{
    return entryPart(entry(port, false), 0).toInt();
}

int TMIDITransport::getOutDescriptorPort(const QUuid& port) const
{
    return entryPart(entry(port, true), 0).toInt();
}

void TMIDITransport::startPusherThread()
{
    if (m_pushThread)
        return;
    m_pushThread = std::make_unique<TMIDIEventPushThread>(*this, m_inputEvent);
    m_pushThread->start(QThread::TimeCriticalPriority);
}

void TMIDITransport::stopPusherThread()
{
    if (!m_pushThread)
        return;
    m_pushThread->requestStop();
    m_inputEvent.set();
    m_pushThread->wait();
    m_pushThread.reset();
}

TMIDITransport* MIDITransportInstance(IMIDIPortAccessor* accessor)
{
    return new (std::nothrow) TWinMIDI(accessor);
}
