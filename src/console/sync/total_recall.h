#pragma once

#include <QObject>

class CAutoSyncManager;
class EditorMemory;

// Brings the device into step when the host recalls a project.
class CTotalRecall : public QObject {
    Q_OBJECT

public:
    CTotalRecall(EditorMemory& memory, CAutoSyncManager& manager) : m_memory(memory), m_manager(manager) {}

private:
    [[maybe_unused]] EditorMemory& m_memory;
    [[maybe_unused]] CAutoSyncManager& m_manager;
};
