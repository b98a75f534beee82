#pragma once

#include <atomic>
#include <optional>
#include <vector>

#include <QPointer>

#include "com/api.h"
#include "console/sync/start_rule.h"
#include "memapi/editor_interface.h"

class EditorDocument;
class NamedValues;
struct EditorCore;

// Starts transfers without a click. If one may replace the user's work, it opens the sync window instead. ZebIMemAPI
// describes the operations.
class KV_API SyncStarter {
public:
    SyncStarter(EditorCore& core, EditorDocument& document);

    HRESULT start(bool request, bool force);
    HRESULT allow(ZebIMemAPI::SyncWish wish);
    void hold(QObject& object);
    bool arePeopleBusy();
    void prevent(bool prevent) { m_isPrevented = prevent; }

private:
    enum class Cause { ByItself, Clicked, Forced };

    void defer(bool request);
    HRESULT tryStart(bool request, Cause cause);
    void openDialog(Cause cause);

    NamedValues& m_memory;
    EditorDocument& m_document;
    const StartRule m_rule;
    std::atomic<bool> m_isPrevented = true;
    std::optional<bool> m_deferred; // the argument `request` of a start that has to wait
    std::vector<QPointer<QObject>> m_holders;
};
