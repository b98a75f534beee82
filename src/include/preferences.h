#pragma once

#include <QUuid>
#include <QVariant>

#include "com/api.h"
#include "com/fixed_types.h"

class QDataStream;
class QSettings;

// The editor's numbered preferences.
class KV_API IPrefsQuery {
public:
    virtual QVariant value(int id) = 0;
    virtual QUuid portId(bool output) = 0;
    virtual HRESULT setValue(int id, const QVariant& value) = 0;
    virtual HRESULT queryHostInterface(void** out) = 0;
    virtual HRESULT save(QDataStream& stream) = 0;
    virtual HRESULT load(QDataStream& stream) = 0;
    virtual HRESULT readSettings(QSettings& settings) = 0;
    virtual HRESULT writeSettings(QSettings& settings) = 0;
    virtual HRESULT selectSet(bool second) = 0;
    virtual ~IPrefsQuery() = default;
};

// Numbers of those that every library can read.
namespace Preference {
inline constexpr int usesFixedVelocity = 530; // for the keys on the screen
inline constexpr int fixedVelocity = 531;
} // namespace Preference
