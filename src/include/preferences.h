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

// The numbers of the preferences. Those of ports stand in console/ports/port_preferences.h.
namespace Preference {

inline constexpr int deviceNumber = 0;
inline constexpr int outputPortKind = 521;
inline constexpr int asyncPortKind = 2; // a value of outputPortKind

// What a synchronisation brings into step. The next number has the direction: not 0 means from device to editor.
inline constexpr int syncSound = 512; // the multi or the single voice
inline constexpr int syncVoices = 514;
inline constexpr int syncGlobal = 538;
inline constexpr int syncWhenFound = 516;  // Auto Start
inline constexpr int storedInDevice = 569; // what KnownDevice knows of the device; only in projects
// Set while the device isn't the one that the editor knows: another one was chosen, or found in place of the chosen
// one, and nothing has been brought into step yet.
inline constexpr int hasStandInDevice = 570;

inline constexpr int knobMode = 517;
inline constexpr int sliderMode = 518;
inline constexpr int knobGuide = 520;
inline constexpr int wheelMode = 540;
inline constexpr int usesFixedVelocity = 530; // for the keys on the screen
inline constexpr int fixedVelocity = 531;
inline constexpr int informationPane = 519;
inline constexpr int startupMode = 567;
inline constexpr int automaticAudition = 541; // of the voices in the library
inline constexpr int importFolder = 537;      // the folder of the last imported file

} // namespace Preference
