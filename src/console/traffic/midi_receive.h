#pragma once

#include <mutex>
#include <span>
#include <vector>

#include <QObject>

#include "com/api.h"
#include "console/sync/after_sleep.h"
#include "console/traffic/device_fetches.h"
#include "console/traffic/device_values.h"
#include "console/traffic/panel_voices.h"
#include "console/traffic/received_dumps.h"
#include "include/device_address.h"

class EditorDocument;
class EditorSignals;
class NamedValues;
class SyncStarter;
struct EditorCore;

// Recognises what the device sends. dispatch() says what each message causes; other classes do it.
class KV_API CMidiReceive : public QObject {
    Q_OBJECT

public:
    CMidiReceive(EditorCore& core, EditorDocument& document, SyncStarter& syncStarter);

    // Notes that the device has sent something. Returns false if the message is from elsewhere. The thread that
    // delivers the message calls it, so it never waits for the interface's lock.
    bool noteArrival(int length, const unsigned char* message);
    // Handles only the device's answer that it is there. Called on a thread of its own, so that the answer doesn't wait
    // for other messages.
    void preReceive(int length, const unsigned char* message);
    void receive(int length, const unsigned char* message, bool channelMessage);
    void endReceivedFileDumps() { m_dumps.storeFiles(); } // Stores the files. Call it when no messages wait.
    void followChosenMode(); // Takes over the mode that was chosen at the panel during a transfer. Call it afterwards.

    // True: ignores parameter changes to this address from now on. False: takes them again.
    void setIgnoredAddress(const ZebEditorMidi::Address& address, bool add);
    DeviceFetches& fetches() { return m_fetches; }

public slots:
    void setExpectedReplyNum(int count); // as BulkTransfer::expectReplies
    void bulkEnded(bool completed) { m_fetches.end(completed); }

signals:
    void parameterChangeReceive(ZebEditorMidi::Address address, int value); // on the receive thread

private:
    using Address = ZebEditorMidi::Address;

    void deviceAnswered();
    void receiveNote(const unsigned char* message);

    void dispatch(std::span<const unsigned char> message);
    void noteForTransfer(const Address& change);
    void answer(std::span<const unsigned char> request);
    void takeDuringTransfer(std::span<const unsigned char> change);
    void noteNotFollowed(const Address& change);
    void receiveCompare(bool isOn, bool isInStep);
    void receiveMeter(std::span<const unsigned char> message);
    void receiveFavorites(std::span<const unsigned char> change);
    void receiveStoredSettings(std::span<const unsigned char> message);

    bool isOwnDeviceMessage(std::span<const unsigned char> message) const;
    bool isPresenceAnswer(std::span<const unsigned char> message) const;
    bool isIgnored(const Address& address);
    bool isAskedFor(const Address& parameter) const;
    bool isDeviceInStep() const;

    void receiveMode(int mode);
    bool isModeKept() const;
    bool isDeviceInOtherMode() const;
    void goOnInMode(int mode, std::unique_lock<std::recursive_mutex> lock);

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorSignals& m_windows; // signals that tell the windows what has come
    AfterSleep m_afterSleep;
    DeviceFetches m_fetches;
    DeviceValues m_values;
    ReceivedDumps m_dumps;
    PanelVoices m_panelVoices;
    std::mutex m_ignoredMutex;
    std::vector<Address> m_ignored;
};
