#pragma once

#include <optional>

#include <QTimer>

#include "com/fixed_types.h"
#include "include/device_address.h"
#include "memapi/notifiers.h"

class NamedValues;
class ZebIMemAPI;

// Shows an effect's level. The device sends levels only for a while after a request, so the requests are repeated as
// long as the editor is online.
class KV_API CMeterNotifier : public CSimpleNotifier {
    Q_OBJECT

public:
    // The owner's slot gets the level. The channel is the part.
    CMeterNotifier(ZebIMemAPI* memory, QObject* owner, const QString& namedAddress, int channel, const char* slot);
    ~CMeterNotifier() override;

    void applyConnection(int channel) override;

public slots:
    void start();
    void stop() { m_requestTimer.stop(); }
    void receiveMIDI(int length, BYTE* message);

protected slots:
    void updateOnline();
    void postMeterRequest();

private:
    std::optional<ZebEditorMidi::Address> meterAddress() const;

    NamedValues& m_memory;
    QTimer m_requestTimer;
};
