#pragma once

#include <array>

#include <QList>
#include <QTimer>

#include "com/api.h"

class IMemAPI;

// Plays the device, one note at a time. A note ends on the channel where it began.
class KV_API NotePlayer {
public:
    NotePlayer();
    ~NotePlayer() { end(); }

    void setMemAPI(IMemAPI& memory) { m_memory = &memory; }

    void press(int channel, int note, int velocity); // Channels above 15, such as "all" or "off", become channel 0.
    void release(int note, int velocity);
    void end(); // Ends the note that is held, if there is one.

private:
    using Message = std::array<unsigned char, 3>;

    bool send(const Message& message);
    void sendNoteOffs();
    int velocityFor(int velocity) const;

    IMemAPI* m_memory = nullptr;
    int m_channel = 0;
    int m_heldNote = -1;
    QList<Message> m_noteOffs; // still to be sent
    QTimer m_retry;
};
