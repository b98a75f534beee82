#pragma once

#include <QObject>

class EditorMemory;

// Brings editor and device into step.
class CSyncManager : public QObject {
    Q_OBJECT

public:
    explicit CSyncManager(EditorMemory& memory) : m_memory(memory) {}

protected:
    [[maybe_unused]] EditorMemory& m_memory;
};

class CAutoSyncManager : public CSyncManager {
    Q_OBJECT

public:
    using CSyncManager::CSyncManager;
};

class CDataSyncManager : public CSyncManager {
    Q_OBJECT

public:
    using CSyncManager::CSyncManager;
};
