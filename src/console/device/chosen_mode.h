#pragma once

#include <atomic>
#include <deque>

#include "com/api.h"
#include "com/fixed_types.h"

class NamedValues;

// The mode is chosen here or at the device, whose answers may be older than the choice. It reports one mode after the
// other, so whatever comes before it has reported all that were chosen here is old.
class KV_API ChosenMode {
public:
    explicit ChosenMode(NamedValues& memory) : m_memory(memory) {}

    void tell();             // the device, if it is there
    HRESULT requestChange(); // when all that it was asked before has been answered
    HRESULT send();
    void follow(int mode); // of the device or a document, which nobody has chosen here

    bool takeReport(int mode); // or older than what was chosen here
    bool isUnconfirmed();      // the device has not reported yet what was chosen here
    void forgetReports();      // that are still to come

    // What the device says from now on may belong to the other mode, so nothing of it is taken until both are in step.
    // People are asked about that once the editor shows that mode, too.
    void beginChange();
    bool takeQuestion() { return m_asksAfterChange.exchange(false); }

private:
    NamedValues& m_memory;
    std::deque<int> m_unreported; // that were chosen here, until the device reports them one by one
    std::atomic<bool> m_asksAfterChange = false;
};
