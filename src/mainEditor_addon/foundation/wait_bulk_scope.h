#pragma once

#include "com/api.h"

class ViewHost;

// Brackets many changes at once. Nothing is sent meanwhile; at the end, an online device gets the whole edit
// buffer, and the windows wait for that.
class KV_API CWaitBulkScope {
public:
    explicit CWaitBulkScope(ViewHost& window, bool showWaiting = false);
    ~CWaitBulkScope();
    CWaitBulkScope(const CWaitBulkScope&) = delete;
    CWaitBulkScope& operator=(const CWaitBulkScope&) = delete;

    void cancelResync() { m_resync = false; } // sends nothing at the end, since nothing was changed

private:
    ViewHost& m_window;
    bool m_resync = true;
};
