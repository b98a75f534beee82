#pragma GCC visibility push(default) // the program's library shall find these functions before the real ones
#include <alsa/asoundlib.h>
#pragma GCC visibility pop

#include <algorithm>
#include <utility>

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include "sequencer_stand_in.h"

SequencerStandIn& sequencer()
{
    static SequencerStandIn standIn;
    return standIn;
}

// Returns when the program has read the queue until it was empty, and so has dealt with this
// event. That needs an open sequencer and a reader on another thread: without one, this waits
// forever.
void SequencerStandIn::add(Event event)
{
    std::unique_lock lock(mutex);
    events.push_back(std::move(event));
    idle = false;
    eventfd_write(file, 1);
    changed.wait(lock, [this] { return idle; });
}

int SequencerStandIn::takeEvent(snd_seq_event_t** event)
{
    std::lock_guard lock(mutex);
    // Only this call, which finds nothing, shows that the program is done with the event before
    // it. Reading sets the counter of the eventfd back to 0, so that poll() sleeps again.
    if (events.empty()) {
        eventfd_t count;
        eventfd_read(file, &count);
        idle = true;
        changed.notify_all();
        return -EAGAIN;
    }
    // The program gets a pointer into "current", so the event must stay there until the next one
    // is taken. The pointer to the bytes is set after the move, when they have reached their final
    // place.
    current = std::move(events.front());
    events.pop_front();
    if (!current.bytes.empty())
        snd_seq_ev_set_sysex(&current.event, current.bytes.size(), current.bytes.data());
    *event = &current.event;
    // Usually 1. overflow() puts an error here, which the program gets instead of an event.
    return current.result;
}

namespace {

snd_seq_event_t eventFrom(std::pair<int, int> port, int type)
{
    snd_seq_event_t event;
    snd_seq_ev_clear(&event);
    event.type = type;
    event.source.client = port.first;
    event.source.port = port.second;
    return event;
}

} // namespace

void SequencerStandIn::plugIn(const Client& client)
{
    {
        std::lock_guard lock(mutex);
        clients.push_back(client);
    }
    // Before the program has opened the sequencer, nobody would read the event, and add() would
    // not return. The program finds such clients when it lists them.
    if (file >= 0)
        add({1, eventFrom({SND_SEQ_CLIENT_SYSTEM, SND_SEQ_PORT_SYSTEM_ANNOUNCE}, SND_SEQ_EVENT_PORT_START), {}});
}

void SequencerStandIn::unplug(int number)
{
    {
        std::lock_guard lock(mutex);
        std::erase_if(clients, [&](const Client& client) { return client.number == number; });
        // The connections go with the client, so the program must connect again even if the same
        // device comes back.
        for (auto* connections : {&readFrom, &writtenTo})
            std::erase_if(*connections, [&](const auto& port) { return port.first == number; });
    }
    add({1, eventFrom({SND_SEQ_CLIENT_SYSTEM, SND_SEQ_PORT_SYSTEM_ANNOUNCE}, SND_SEQ_EVENT_PORT_EXIT), {}});
}

void SequencerStandIn::bring(std::pair<int, int> from, const std::vector<unsigned char>& exclusive)
{
    add({1, eventFrom(from, SND_SEQ_EVENT_SYSEX), exclusive});
}

void SequencerStandIn::bringNote(std::pair<int, int> from, int key)
{
    snd_seq_event_t event = eventFrom(from, SND_SEQ_EVENT_NOTEON);
    event.data.note.note = key;
    event.data.note.velocity = 100;
    add({1, event, {}});
}

void SequencerStandIn::overflow()
{
    add({-ENOSPC, {}, {}});
}

std::vector<SequencerStandIn::Sent> SequencerStandIn::takeSent()
{
    std::lock_guard lock(mutex);
    return std::exchange(sent, {});
}

namespace {

// Connecting twice gives -EBUSY, and disconnecting what isn't connected gives -ENOENT. It locks
// the mutex itself, so a caller must not hold it.
int change(std::set<std::pair<int, int>>& connections, std::pair<int, int> port, bool connect)
{
    std::lock_guard lock(sequencer().mutex);
    if (connect)
        return connections.insert(port).second ? 0 : -EBUSY;
    return connections.erase(port) ? 0 : -ENOENT;
}

} // namespace

extern "C" {

int snd_seq_open(snd_seq_t** handle, const char*, int, int)
{
    if (!sequencer().present)
        return -ENOENT;
    *handle = reinterpret_cast<snd_seq_t*>(&sequencer());
    // From here on, "file" isn't negative, which is also the sign that the sequencer is open. It
    // doesn't block, so a read without events returns at once.
    sequencer().file = eventfd(0, EFD_NONBLOCK);
    return 0;
}

int snd_seq_close(snd_seq_t*)
{
    // Sets "file" back to -1, so that plugIn() no longer waits for a reader.
    close(std::exchange(sequencer().file, -1));
    sequencer().readFrom.clear();
    sequencer().writtenTo.clear();
    return 0;
}

int snd_seq_client_id(snd_seq_t*)
{
    return SequencerStandIn::ownClient;
}

int snd_seq_set_client_name(snd_seq_t*, const char*)
{
    return 0;
}

int snd_seq_set_client_pool_input(snd_seq_t*, size_t)
{
    return 0;
}

int snd_seq_set_input_buffer_size(snd_seq_t*, size_t)
{
    return 0;
}

int snd_seq_create_simple_port(snd_seq_t*, const char*, unsigned, unsigned)
{
    // This is the number of the new port, not just a sign of success.
    return 0;
}

int snd_seq_connect_from(snd_seq_t*, int, int client, int port)
{
    return change(sequencer().readFrom, {client, port}, true);
}

int snd_seq_connect_to(snd_seq_t*, int, int client, int port)
{
    return change(sequencer().writtenTo, {client, port}, true);
}

int snd_seq_disconnect_from(snd_seq_t*, int, int client, int port)
{
    return change(sequencer().readFrom, {client, port}, false);
}

int snd_seq_disconnect_to(snd_seq_t*, int, int client, int port)
{
    return change(sequencer().writtenTo, {client, port}, false);
}

int snd_seq_query_next_client(snd_seq_t*, snd_seq_client_info_t* info)
{
    std::lock_guard lock(sequencer().mutex);
    const SequencerStandIn::Client* next = nullptr;
    // Finds the smallest number above the one in "info". The program gets the clients in rising
    // order, however they were plugged in, and the error after the last one ends its search.
    for (const auto& client : sequencer().clients)
        if (client.number > snd_seq_client_info_get_client(info) && (!next || client.number < next->number))
            next = &client;
    if (!next)
        return -ENOENT;
    snd_seq_client_info_set_client(info, next->number);
    snd_seq_client_info_set_name(info, next->name.c_str());
    return 0;
}

int snd_seq_query_next_port(snd_seq_t*, snd_seq_port_info_t* info)
{
    std::lock_guard lock(sequencer().mutex);
    const auto client =
        std::ranges::find(sequencer().clients, snd_seq_port_info_get_client(info), &SequencerStandIn::Client::number);
    const std::size_t next = (snd_seq_port_info_get_port(info) + 1) % 256; // a search begins at -1, stored in a byte
    if (client == sequencer().clients.end() || next >= client->ports.size())
        return -ENOENT;
    // Writes the number back into "info", from where the next call goes on.
    snd_seq_port_info_set_port(info, next);
    snd_seq_port_info_set_name(info, client->ports[next].name.c_str());
    snd_seq_port_info_set_capability(info, client->ports[next].capabilities);
    return 0;
}

int snd_seq_poll_descriptors_count(snd_seq_t*, short)
{
    return 1;
}

int snd_seq_poll_descriptors(snd_seq_t*, pollfd* files, unsigned, short)
{
    *files = {sequencer().file, POLLIN, 0};
    return 1;
}

int snd_seq_event_input(snd_seq_t*, snd_seq_event_t** event)
{
    return sequencer().takeEvent(event);
}

int snd_seq_event_output_direct(snd_seq_t*, snd_seq_event_t* event)
{
    std::lock_guard lock(sequencer().mutex);
    const std::pair<int, int> port{event->dest.client, event->dest.port};
    // Without a connection nothing is kept, so a write to an unplugged device fails as a test
    // expects.
    if (!sequencer().writtenTo.contains(port))
        return -ENODEV;
    std::vector<unsigned char> bytes;
    // Such an event only points to its bytes, so they are copied before the caller can reuse them.
    // For other types, the list stays empty.
    if (event->type == SND_SEQ_EVENT_SYSEX) {
        const auto* const data = static_cast<const unsigned char*>(event->data.ext.ptr);
        bytes.assign(data, data + event->data.ext.len);
    }
    sequencer().sent.push_back({port, bytes, event->type});
    return 0;
}
}
