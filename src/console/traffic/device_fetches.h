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

// Fetches whole sounds that are new in the device, one after the other.
class KV_API DeviceFetches : public QObject {
public:
    DeviceFetches(EditorCore& core, const EditorDocument& document);

    // Fetches this sound, at once or when the running transfer has ended. If that would replace a sound that only the
    // editor has, opens the sync window instead, so that the user chooses.
    void begin(Bulk::BulkType type);
    // Calls begin() only if the settling time is over. This time follows each synchronisation: the device then reports
    // the sounds that it has just got as new.
    void beginIfSettled(Bulk::BulkType type);
    void noteSynchronised() { m_synchronised = std::chrono::steady_clock::now(); } // Begins the settling time.
    void setSettlingTime(std::chrono::milliseconds time) { m_settlingTime = time; }

    // Notes that a value was changed at the panel. If a fetch runs, the sound comes with that edit.
    void noteEdit(const ZebEditorMidi::Address& address);

    void beginWaiting();      // Begins the fetches that waited for the end of a transfer.
    void end(bool completed); // Takes the sound that has come, and begins the next fetch.
    void abandon();           // Drops all fetches, since the editor is about to get other sounds.

private:
    bool isFetching() const;
    bool offerSyncInstead(); // Opens the sync window if the user must choose. Returns whether it did.
    void fetch(Bulk::BulkType type);
    std::optional<Bulk::BulkType> takeWaiting();

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorSignals& m_windows;
    const StartRule m_rule;
    bool m_isMultiWaiting = false;
    bool m_isVoiceWaiting = false;
    std::atomic<bool> m_isEdited = false; // whether the sound was edited at the panel during the fetch
    std::atomic<std::chrono::steady_clock::time_point> m_synchronised{};
    std::atomic<std::chrono::milliseconds> m_settlingTime{std::chrono::seconds(3)};
};
