#pragma once

#include <atomic>
#include <deque>

#include "com/api.h"
#include "com/fixed_types.h"

class NamedValues;

// Keeps editor and device in the same mode, which can be chosen in the editor or at the device. The device reports each
// mode that was chosen in the editor. Until it has reported all of them, its reports are old.
class KV_API ChosenMode {
public:
    explicit ChosenMode(NamedValues& memory) : m_memory(memory) {}

    void tell();             // If the device is there, sends the mode and awaits its report.
    HRESULT requestChange(); // Asks the device to change to the mode. Call it when all earlier requests are answered.
    HRESULT send();          // Only sends the mode.
    void follow(int mode);   // Takes over a mode of the device or a document, and forgets unconfirmed choices.

    bool takeReport(int mode); // Notes a report of the device. False: it is older than the last choice in the editor.
    bool isUnconfirmed();      // Whether the device has still to report modes that were chosen in the editor.
    void forgetReports();      // Awaits no more reports.

    // Takes the editor out of the state Online, since the device's messages may belong to the other mode from now on.
    // Call takeQuestion() when the editor shows that mode, too. If it returns true, ask the user how to bring editor
    // and device into step.
    void beginChange();
    bool takeQuestion() { return m_asksAfterChange.exchange(false); }

private:
    NamedValues& m_memory;
    std::deque<int> m_unreported; // modes that were chosen in the editor and not reported yet, in this order
    std::atomic<bool> m_asksAfterChange = false;
};
