#pragma once

#include "com/api.h"

class MainEditorIEditorExtensions;

// Brackets many changes at once. Nothing is sent meanwhile; at the end, an online device gets the whole edit
// buffer, and the windows wait for that.
class KV_API CWaitBulkScope {
public:
    explicit CWaitBulkScope(MainEditorIEditorExtensions& window, bool showWaiting = false);
    ~CWaitBulkScope();
    CWaitBulkScope(const CWaitBulkScope&) = delete;
    CWaitBulkScope& operator=(const CWaitBulkScope&) = delete;

    void cancelResync() { m_resync = false; } // nothing was changed

private:
    MainEditorIEditorExtensions& m_window;
    bool m_resync = true;
};
