#pragma once

#include <atomic>
#include <chrono>
#include <optional>

#include <QObject>

#include "com/api.h"
#include "console/sync/start_rule.h"
#include "include/transfer_types.h"

class EditorDocument;
class EditorSignals;
class NamedValues;
struct EditorCore;

// Fetches whole sounds, one after the other, because the device has new ones.
class KV_API DeviceFetches : public QObject {
public:
    DeviceFetches(EditorCore& core, const EditorDocument& document);

    // Fetches the sound, after the transfer that is running. If the editor's own sound would get lost, opens the sync
    // window instead, so that the user chooses.
    void begin(Bulk::BulkType type);
    void beginUnlessSynchronised(Bulk::BulkType type); // The same, unless both sides have just been brought into step.
    void beginWaiting();                               // Call it after a transfer: begins the fetches that waited.
    void end(bool completed);                          // Call it when the device has sent a sound, or has failed to.
    void abandon(); // Drops all fetches, since the editor is about to get other sounds.

    void noteSynchronised() { m_synchronised = std::chrono::steady_clock::now(); }
    // Sets how long after a synchronisation the device may still report its sounds as new.
    void setSettlingTime(std::chrono::milliseconds time) { m_settlingTime = time; }

private:
    bool isFetching() const;
    bool offerSyncInstead(); // Returns whether it did.
    void fetch(Bulk::BulkType type);
    std::optional<Bulk::BulkType> takeWaiting();

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorSignals& m_windows;
    const StartRule m_rule;
    bool m_isMultiWaiting = false;
    bool m_isVoiceWaiting = false;
    std::atomic<std::chrono::steady_clock::time_point> m_synchronised{};
    std::atomic<std::chrono::milliseconds> m_settlingTime{std::chrono::seconds(3)};
};
