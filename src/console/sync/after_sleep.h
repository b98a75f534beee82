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
    static std::chrono::nanoseconds timeAsleep(); // Sum of all sleeps since the computer was started.

    std::chrono::nanoseconds m_before = timeAsleep();
};

// Checks after a sleep of the computer whether the device still plays the editor's sound. Meanwhile, it may have been
// switched off, played or changed at the panel. The check itself changes no sound.
class KV_API AfterSleep : public QObject {
public:
    AfterSleep(EditorCore& core, SyncStarter& syncStarter);

    // The caller holds the interface's lock, except for takeSetting().
    bool isCheckingSound() const { return m_isCheckingSound; } // While true, KnownDevice may be wrong.
    void deviceAnswered();
    bool confirmsMode(int mode) const; // True: the report only answers the check. Ignore it.
    // True: the message answers the check, so the caller must drop it.
    bool takeDump(std::span<const unsigned char> dump, bool isDamaged, bool isAwaited);
    bool takeSetting(std::span<const unsigned char> change);

private:
    using Address = ZebEditorMidi::Address;
    using Blocks = std::vector<std::vector<unsigned char>>;
    enum class Finding { None, Same, SwitchedOff, OtherSound };

    void actOnFinding();
    Finding continueCheck(); // Returns None if the check isn't finished.
    void begin();
    void ask();
    bool isAnswer(const Address& address) const;
    void take(const Address& request, const Blocks& blocks, bool isWhole);
    void giveUp(); // Drops the open requests and the answers that have come.
    SoundHashes hashesOfDevice();
    Finding judge();
    Finding findOtherSound(DeviceBlocks others);

    EditorCore& m_core;
    NamedValues& m_memory;
    SyncStarter& m_syncStarter;
    SleepWatch m_watch;
    bool m_isCheckingSound = false;
    DeviceBlocks m_doubted;        // blocks that the device has lost if it was switched off
    std::deque<Address> m_missing; // sounds (their headers) and settings; the first one is requested
    std::vector<std::pair<Address, Blocks>> m_arrived;
    SoundHashes m_heard;               // the editor's sound when this round began
    SoundHashes m_played;              // the device's sound in the last round
    std::vector<Address> m_unanswered; // requests, also of earlier rounds
    std::chrono::steady_clock::time_point m_lastMessage;
    int m_failures = 0;

    Blocks m_blocks;         // of the sound that is arriving
    bool m_isDamaged = true; // the sound that arrives is damaged, or none has begun
    bool m_isOthers = false;
};
