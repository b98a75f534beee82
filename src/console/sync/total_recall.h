#pragma once

#include <condition_variable>
#include <mutex>

#include <QObject>

#include "com/api.h"
#include "console/sync/sync_managers.h"

class IMPClientProgressHandler;

// Brings the device into step when the host recalls a project. The host's thread waits for it and hears how far it is.
class KV_API CTotalRecall : public QObject {
    Q_OBJECT

public:
    CTotalRecall(NamedValues& memory, CAutoSyncManager& manager) : m_memory(memory), m_manager(manager) {}
    ~CTotalRecall() override { end(); }

    // On the GUI thread it returns as soon as the recall has begun, and the host hears no more of it.
    void run(IMPClientProgressHandler* progress);
    void cancel();
    static HRESULT describeFeatures(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d); // what can be recalled

public slots:
    void setNext(CSyncManager::SyncFeature feature, ZebEditorMidi::SyncDirection direction);
    void setProgress(int percent);
    void errorOccured(Bulk::Error error);
    void endSync(int percent);

private:
    void startOnGuiThread();
    void setRuns(bool runs);
    void report(const QString& text, int percent);
    void fail(const QString& text, int percent);
    void end();

    NamedValues& m_memory;
    CAutoSyncManager& m_manager;
    std::recursive_mutex m_mutex; // recursive: the host may cancel while it is told the progress
    std::condition_variable_any m_changed;
    IMPClientProgressHandler* m_progress = nullptr;
    int m_lastPercent = 0;
    QString m_nextText;
    QString m_statusText;
    bool m_runs = false; // whether the manager runs
    bool m_ended = true;
};
