#pragma once

#include <QObject>

#include "include/device_address.h"

class EditorMemory;
class ZebQObject;

// Takes what the device sends apart and acts on it.
class CMidiReceive : public QObject {
    Q_OBJECT

public:
    CMidiReceive(EditorMemory& memory, ZebQObject& application) : m_memory(memory), m_application(application) {}

    // Parameter changes to these addresses are swallowed.
    void setIgnoredAddress(const ZebEditorMidi::Address&, bool) {}

public slots:
    void setExpectedReplyNum(int) {}

signals:
    void parameterChangeReceive(ZebEditorMidi::Address address, int value); // on the receive thread

private:
    [[maybe_unused]] EditorMemory& m_memory;
    [[maybe_unused]] ZebQObject& m_application;
};
