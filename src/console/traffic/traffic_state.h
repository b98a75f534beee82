#pragma once

#include <array>
#include <atomic>
#include <condition_variable>
#include <mutex>

#include <QElapsedTimer>
#include <QPointer>

#include "include/editor_interface.h"

// Who holds the device, what may go out, and what the windows share of it.
struct TrafficState {
    bool transferFree = true;
    bool syncDeferred = false;
    bool deferredSyncRequest = false;
    bool preventSyncDialog = true;
    std::atomic<bool> outputSuspended = false;

    // A part's new voice is on its way. Flag and condition have a mutex of their own, which is the last one taken.
    struct VoiceChange {
        std::mutex mutex;
        std::condition_variable executed;
        bool pending = false;
    };
    std::array<VoiceChange, 16> voiceChanges;
    std::array<QElapsedTimer, 16> arpeggioVoiceChanges; // since an arpeggio type chose the part's voice

    struct NoteCallback {
        ZebIMemAPI::TNoteCallback callback = nullptr;
        QPointer<QObject> receiver;
    };
    NoteCallback noteOn;
    NoteCallback noteOff;
    bool dialogOpen = false;
    int menuBarDisableCount = 0;
};
