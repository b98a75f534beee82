#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include <alsa/asoundlib.h>

// Takes the place of the machine's sequencer: the program's calls of the library end here.
class SequencerStandIn {
public:
    struct Port {
        std::string name;
        unsigned capabilities =
            SND_SEQ_PORT_CAP_READ | SND_SEQ_PORT_CAP_SUBS_READ | SND_SEQ_PORT_CAP_WRITE | SND_SEQ_PORT_CAP_SUBS_WRITE;
    };
    struct Client {
        int number;
        std::string name;
        std::vector<Port> ports;
    };
    struct Sent {
        std::pair<int, int> port;
        std::vector<unsigned char> bytes; // of a system-exclusive event
        int type;
    };
    static constexpr int ownClient = 128;

    // Tell the program that a client has come or gone, and return when the program has taken the message.
    void plugIn(const Client& client);
    void unplug(int client);

    // Returns when the program has taken the event, or the loss of events.
    void bring(std::pair<int, int> from, const std::vector<unsigned char>& exclusive);
    void bringNote(std::pair<int, int> from, int key);
    void overflow();

    std::vector<Sent> takeSent();

    bool present = true;
    std::set<std::pair<int, int>> readFrom, writtenTo; // what the program is connected to

    // The library's side
    struct Event {
        int result;
        snd_seq_event_t event;
        std::vector<unsigned char> bytes;
    };
    void add(Event event);
    int takeEvent(snd_seq_event_t** event);

    std::mutex mutex;
    std::condition_variable changed;
    std::vector<Client> clients;
    std::deque<Event> events;
    Event current;
    bool idle = true;
    int file = -1; // can be read while there are events
    std::vector<Sent> sent;
};

SequencerStandIn& sequencer();
