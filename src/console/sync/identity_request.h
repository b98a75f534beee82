#pragma once

#include <QObject>
#include <QThread>

#include "include/transfer_types.h"

class EditorMemory;

// Asks the device all the time whether it is there.
class ActiveSenseRequest : public QThread {
public:
    explicit ActiveSenseRequest(EditorMemory& memory) : m_memory(memory) {}

private:
    [[maybe_unused]] EditorMemory& m_memory;
};

// Finds out whether the device is there and is the right one.
class CIdentityRequest : public QObject {
    Q_OBJECT

public:
    explicit CIdentityRequest(EditorMemory& memory) : m_memory(memory) {}

signals:
    void emitMachineVersion(int version);
    void emitTimeOutErr(Bulk::Error error);
    void emitIncorrectHardware();

private:
    [[maybe_unused]] EditorMemory& m_memory;
};
