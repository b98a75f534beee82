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

// Begins the transfers that nobody clicked, and asks people first where that is right. Its operations are those of the
// memory interface.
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
    std::optional<bool> m_deferred; // its request, until the device and people are free
    std::vector<QPointer<QObject>> m_holders;
};
