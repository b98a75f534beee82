#pragma once

#include <chrono>
#include <deque>
#include <span>
#include <utility>
#include <vector>

#include <QObject>

#include "com/api.h"
#include "console/device/known_device.h"
#include "include/device_address.h"

class NamedValues;
class SyncStarter;
struct EditorCore;

// Tells whether the computer has slept since this was made.
class SleepWatch {
public:
    bool hasSlept() const;

private:
    static std::chrono::nanoseconds timeAsleep(); // since the computer was started

    std::chrono::nanoseconds m_before = timeAsleep();
};

// While the computer sleeps, the device goes on without the editor: people switch it off, play and store. When both are
// awake again, this looks whether it still plays what the editor does, and changes nothing for that.
class KV_API AfterSleep : public QObject {
public:
    AfterSleep(EditorCore& core, SyncStarter& syncStarter);

    // The caller holds the interface's lock.
    bool isCheckingSound() const { return m_isCheckingSound; } // else the device plays what is known of it
    void deviceAnswered();
    bool confirmsMode(int mode) const; // the report of a mode is no news while this asks for it
    // These answer whether the message answers this look, so that nobody else may take it.
    bool takeDump(std::span<const unsigned char> dump, bool isDamaged, bool isAwaited);
    bool takeSetting(std::span<const unsigned char> change);

private:
    using Address = ZebEditorMidi::Address;
    using Blocks = std::vector<std::vector<unsigned char>>;
    enum class Finding { None, Same, SwitchedOff, OtherSound };

    void goOn();
    Finding look();
    void begin();
    void ask();
    bool isAnswer(const Address& address) const;
    void take(const Address& request, const Blocks& blocks, bool isWhole);
    void giveUp(); // what has come; nobody knows any more whether it is true
    SoundHashes hashesOfDevice();
    Finding judge();
    Finding findOtherSound(DeviceBlocks others);

    EditorCore& m_core;
    NamedValues& m_memory;
    SyncStarter& m_syncStarter;
    SleepWatch m_watch;
    bool m_isCheckingSound = false;
    DeviceBlocks m_doubted;        // until the look has ended, whatever people do meanwhile
    std::deque<Address> m_missing; // sounds, by their headers, and settings; the first one is asked for
    std::vector<std::pair<Address, Blocks>> m_arrived;
    SoundHashes m_heard;               // in the editor, when the look began
    SoundHashes m_played;              // by the device, at the last look
    std::vector<Address> m_unanswered; // requests, also of earlier looks
    std::chrono::steady_clock::time_point m_lastMessage;
    int m_failures = 0;

    Blocks m_blocks;         // of the sound that comes
    bool m_isDamaged = true; // until a header comes
    bool m_isOthers = false;
};
