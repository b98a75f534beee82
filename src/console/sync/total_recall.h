#pragma once

#include <condition_variable>
#include <mutex>

#include <QObject>

#include "console/sync/sync_managers.h"
#include "include/api.h"

class IMPClientProgressHandler;

// Brings the device into step when the host recalls a project. The host's thread waits for it and hears how far it is.
class KV_API CTotalRecall : public QObject {
    Q_OBJECT

public:
    CTotalRecall(EditorMemory& memory, CAutoSyncManager& manager) : m_memory(memory), m_manager(manager) {}
    ~CTotalRecall() override { end(false); }

    // On the GUI thread it returns as soon as the recall has begun.
    void run(IMPClientProgressHandler* progress);
    void cancel();

public slots:
    void setNext(CSyncManager::SyncFeature feature, ZebEditorMidi::SyncDirection direction);
    void setProgress(int percent);
    void errorOccured(Bulk::Error error);
    void endSync(int percent);

private:
    void startOnGuiThread();
    void report(const QString& text, int percent);
    void fail(const QString& text, int percent);
    void end(bool completed);

    EditorMemory& m_memory;
    CAutoSyncManager& m_manager;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    IMPClientProgressHandler* m_progress = nullptr;
    int m_lastPercent = 0;
    QString m_nextText;
    QString m_statusText;
    bool m_started = false;
    bool m_ended = true;
};
