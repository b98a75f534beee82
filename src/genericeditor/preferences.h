#pragma once

#include <mutex>

#include <QMap>

#include "include/preferences.h"

class CompIMPInitialise;

// The editor's preferences, kept with the project and as the user's settings. A few of them are settings of the device
// and live in its memory.
class KV_API EditorIPrefsQuery : public IPrefsQuery {
public:
    explicit EditorIPrefsQuery(CompIMPInitialise& owner);

    QVariant value(int id) override;
    QUuid portId(bool output) override;
    HRESULT setValue(int id, const QVariant& value) override;
    HRESULT queryHostInterface(void** out) override;
    HRESULT save(QDataStream& stream) override;
    HRESULT load(QDataStream& stream) override; // a damaged stream changes nothing
    HRESULT readSettings(QSettings& settings) override;
    HRESULT writeSettings(QSettings& settings) override;
    HRESULT selectSet(bool second) override;

private:
    using Values = QMap<int, QVariant>;
    void applyDefaults();

    CompIMPInitialise& m_owner;
    std::mutex m_mutex; // MIDI threads read the device number
    Values m_sets[2];
    int m_current = 0;
    Values m_defaults;
};
