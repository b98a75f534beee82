#pragma once

#include <atomic>
#include <chrono>
#include <memory>

#include "com/api.h"
#include "console/foundation/timers.h"

class ActiveSenseRequest;
class BulkTransfer;
class ChosenMode;
class KnownDevice;
class NamedValues;

// Notices when the device leaves: it stays silent although it is asked all the time, or its ports vanish. When the
// editor goes online or offline, it also tells KnownDevice.
class KV_API DevicePresence {
public:
    DevicePresence(NamedValues& memory, ChosenMode& chosenMode, KnownDevice& device, BulkTransfer& transfer);
    ~DevicePresence();

    void begin(); // Call it on the GUI thread.
    void end();
    void setRequestInterval(std::chrono::milliseconds interval); // Sets how often the device is asked.

    void noteAnswer();  // Call it as soon as any message of the device arrives. It needs no lock.
    void noteSilence(); // The device has been silent for a whole period.
    // Whether a whole period of silence has passed, and no message has arrived since then.
    bool isSilent() const { return m_isSilent; }
    void stopWaiting(); // Pauses until the next answer.
    void notePortsLost();
    void goOffline();
    void followState(int next); // Ends auditions and tells KnownDevice. Call it before kEditorState/kOnline changes.

private:
    void endPresenceCheck();

    NamedValues& m_memory;
    ChosenMode& m_chosenMode;
    KnownDevice& m_device;
    BulkTransfer& m_transfer;
    std::unique_ptr<ActiveSenseRequest> m_requests;
    CTimerThread m_timer;
    std::atomic<bool> m_isSilent = false;
};
