#pragma once

#include <deque>
#include <span>

#include <QObject>

#include "include/device_address.h"
#include "include/transfer_types.h"

class CMidiReceive;
class NamedValues;
struct EditorCore;

// Brings single parameters into step, one after the other. After a request, the next parameter waits for the answer.
// Answers are handled on the receive thread, under the interface's lock.
class CSyncParamSender : public QObject {
    Q_OBJECT

public:
    CSyncParamSender(EditorCore& core, CMidiReceive& receiver);

    bool start(std::span<const ZebEditorMidi::Address> parameters, ZebEditorMidi::SyncDirection direction);
    void stop();
    bool isAskingFor(const ZebEditorMidi::Address& address) const;

signals:
    void progress(int percent);

private slots:
    void parameterChangeReceived(ZebEditorMidi::Address address, int value);

private:
    bool sendNext();
    bool ask(const ZebEditorMidi::Address& address);
    void reportProgress();

    EditorCore& m_core;
    NamedValues& m_memory;
    CMidiReceive& m_receiver;
    std::deque<ZebEditorMidi::Address> m_parameters;
    ZebEditorMidi::SyncDirection m_direction = ZebEditorMidi::DeviceToPc;
    ZebEditorMidi::Address m_pending;
    int m_total = 0; // 0 while there is nothing to do
    int m_modeRequests = 0;
};
