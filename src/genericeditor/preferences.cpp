/*
 * Keeps numbered preferences in two sets, one of them current, and moves them to and from projects
 * and the user's settings. value and setValue send a few ids to the device through the memory
 * interface and the others to the current set, with m_defaults behind it for reading. save and
 * load work on a project's stream and leave out what belongs to the computer, while readSettings
 * and writeSettings walk the tables and go through value and setValue. The mutex guards the sets
 * and the choice between them.
 */
#include "genericeditor/preferences.h"

#include <array>
#include <optional>

#include <QDataStream>
#include <QSettings>

#include "console/ports/port_preferences.h"
#include "genericeditor/main_object.h"
#include "genericeditor/stored_value.h"
#include "include/host_interfaces.h"
#include "include/memory_interface.h"

using namespace Preference;
using namespace StoredPorts;

namespace {

struct NumericPreference {
    int id;
    std::optional<int> defaultValue; // without one, the device keeps the value
};

// The user's settings keep the preferences in these tables. All others stand only in projects, for example
// storedInDevice. Preferences with a number instead of a name are kept for other add-ons, or belong to the device (see
// deviceSetting).

constexpr NumericPreference numericPreferences[] = {
    {deviceNumber, 0},
    {1, 1},
    {2, 1},
    {3, 1},
    {4, 1},
    {10, 1},
    {5, {}},
    {6, {}},
    {7, {}},
    {13, {}},
    {14, 0},
    {15, 1},
    {16, 1},
    {17, 0},
    {18, 0},
    {19, 0},
    {20, 0},
    {21, 0},
    {syncGlobal, 0},
    {syncGlobal + 1, 1}, // from the device: it may have the work of years, and the editor nothing yet
    {syncSound, 0},
    {syncSound + 1, 1},
    {syncVoices, 0},
    {syncVoices + 1, 1},
    {syncWhenFound, 0},
    {560, 0},
    {561, 1},
    {562, 1},
    {563, 0},
    {564, 0},
    {565, 1},
    {566, 1},
    {knobMode, 0},
    {sliderMode, 0},
    {informationPane, 1},
    {knobGuide, 1},
    {outputPortKind, 0},
    {usesFixedVelocity, 0},
    {fixedVelocity, 100},
    {wheelMode, 1},
    {automaticAudition, 0},
    {startupMode, 5},
    {568, 0},
    {hasStandInDevice, 0},
};

// Their default is an empty text, set in applyDefaults.
constexpr int textsWithDefault[] = {importFolder, 542, 543, 544, 545, 546, 547, 548, 549,
                                    550,          551, 552, 553, 554, 555, 556, 557};
constexpr int textsWithoutDefault[] = {channelInput.name,
                                       channelInput.id,
                                       channelOutput.name,
                                       channelOutput.id,
                                       deviceInput.id,
                                       deviceOutput.id,
                                       deviceInput.name,
                                       deviceOutput.name,
                                       deviceName,
                                       asyncDevice,
                                       asyncPort,
                                       asyncName,
                                       channelOutputBesideAsync.id,
                                       channelOutputBesideAsync.name,
                                       unusedWithAsync,
                                       558,
                                       559};

// Preferences that belong to this computer. Projects don't keep them.
constexpr int machineLocal[] = {knobMode,      sliderMode,   informationPane, knobGuide,         usesFixedVelocity,
                                fixedVelocity, importFolder, wheelMode,       automaticAudition, startupMode};

// save and load share this list, so save writes no type that load would refuse.
constexpr ValueTypes switchesNumbersAndTexts = {QMetaType::Bool,     QMetaType::Int,       QMetaType::UInt,
                                                QMetaType::LongLong, QMetaType::ULongLong, QMetaType::Double,
                                                QMetaType::QString};

constexpr short deviceSettings = 140; // element

// The channel of the device setting that a preference stands for. Nothing for all other preferences.
std::optional<short> deviceSetting(int id)
{
    switch (id) {
    case 5:
        return 11;
    case 6:
        return 9;
    case 7:
        return 10;
    case 13:
        return 12;
    default:
        return std::nullopt;
    }
}

// The id becomes part of the stored key: 560 gives "/preferences/enum560". Giving a preference
// another id would lose what users have stored.
QString settingsKey(int id)
{
    return QStringLiteral("/preferences/enum%1").arg(id);
}

} // namespace

EditorIPrefsQuery::EditorIPrefsQuery(CompIMPInitialise& owner) : m_owner(owner)
{
    applyDefaults();
}

// Takes no lock itself. load calls it with the mutex held, and the constructor before anyone else
// can use the object.
void EditorIPrefsQuery::applyDefaults()
{
    const auto apply = [this](int id, const QVariant& value) {
        if (!m_sets[m_current].contains(id))
            m_defaults[id] = value;
    };
    for (const NumericPreference& preference : numericPreferences) {
        // Those without a default, such as 5, get no entry. While there is no memory and no stored
        // value, value returns an invalid QVariant for them, which toInt turns into 0.
        if (preference.defaultValue)
            apply(preference.id, *preference.defaultValue);
    }
    for (const int id : textsWithDefault)
        apply(id, QString());
    for (const int id : {channelInput.id, channelOutput.id})
        apply(id, QUuid().toString());
}

QVariant EditorIPrefsQuery::value(int id)
{
    // Asked before the mutex is taken, so it isn't held during the call into the memory interface.
    // Without a memory these ids are looked up in the set like all others.
    if (const auto channel = deviceSetting(id); channel && m_owner.memory())
        return m_owner.memory()->MAPI_getIndParam(deviceSettings, 0, *channel, false, nullptr);
    const std::lock_guard lock(m_mutex);
    const Values& set = m_sets[m_current];
    const auto found = set.constFind(id);
    // A value in the set wins over the default. An id that is in neither gives an invalid
    // QVariant.
    return found != set.constEnd() ? *found : m_defaults.value(id);
}

QUuid EditorIPrefsQuery::portId(bool output)
{
    // Only the output depends on the kind: with asyncPortKind the id comes from
    // channelOutputBesideAsync, otherwise from channelOutput. The input is channelInput in both
    // cases.
    const bool async = value(outputPortKind).toInt() == asyncPortKind;
    return QUuid(value((!output ? channelInput : async ? channelOutputBesideAsync : channelOutput).id).toString());
}

HRESULT EditorIPrefsQuery::setValue(int id, const QVariant& value)
{
    IMemAPI* memory = m_owner.memory();
    // The value goes to the device as an int and isn't stored in the set, so the result is that of
    // the memory interface.
    if (const auto channel = deviceSetting(id); channel && memory)
        return memory->MAPI_setIndParam(deviceSettings, 0, *channel, value.toInt(), memory->MAPI_dirtyAllFlags(nullptr),
                                        IMemAPI::DefaultPostAction);
    const std::lock_guard lock(m_mutex);
    m_sets[m_current][id] = value;
    return S_OK;
}

HRESULT EditorIPrefsQuery::queryHostInterface(void** out)
{
    IUnknown* services = m_owner.hostServices();
    // Fails while no host is there, so callers must check the result before they use the pointer.
    return out && services ? services->QueryInterface(IID_HostPreferences, out) : E_FAIL;
}

HRESULT EditorIPrefsQuery::save(QDataStream& stream)
{
    // Works on a copy, so the mutex is free again while the stream is written.
    Values kept;
    {
        const std::lock_guard lock(m_mutex);
        kept = m_sets[m_current];
    }
    // Only values that were set are in the copy. Defaults are not written, and load restores them.
    for (const int id : machineLocal)
        kept.remove(id);
    kept.removeIf([](Values::iterator entry) { return !isOneOf(switchesNumbersAndTexts, entry->typeId()); });
    // From the highest id down: stored projects have this order.
    stream << quint32(kept.size());
    // Starts behind the last entry, so the iterator must step back before it is read. The ids 1, 5
    // and 560 are written as a count of 3, then 560, 5, 1.
    for (auto entry = kept.constEnd(); entry != kept.constBegin();) {
        --entry;
        stream << qint32(entry.key()) << entry.value();
    }
    return S_OK;
}

HRESULT EditorIPrefsQuery::load(QDataStream& stream)
{
    quint32 count = 0;
    stream >> count;
    Values loaded;
    // The status ends the loop when the data run out, however large the stored count is.
    for (quint32 i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        qint32 id = 0;
        QVariant value;
        stream >> id;
        readValue(stream, value, switchesNumbersAndTexts);
        loaded[id] = value;
    }
    // Everything is read before the set is touched, so a broken stream leaves the preferences as
    // they were.
    if (stream.status() != QDataStream::Ok)
        return E_FAIL;

    const std::lock_guard lock(m_mutex);
    Values& current = m_sets[m_current];
    // What the project says about these is dropped and the present value carried over. If knobMode
    // is 1 here and 0 in the project, it stays 1; if it was never set here, the default applies.
    for (const int id : machineLocal) {
        loaded.remove(id);
        if (current.contains(id))
            loaded[id] = current[id];
    }
    // Replaces the set instead of merging, so an id that the project lacks goes back to its
    // default.
    current = loaded;
    applyDefaults();
    return S_OK;
}

HRESULT EditorIPrefsQuery::readSettings(QSettings& settings)
{
    // A missing key falls back to the present value. As setValue runs for every id, defaults
    // become set values here, and save will write them from then on. The ids of device settings
    // reach the device if there is a memory.
    for (const NumericPreference& preference : numericPreferences)
        setValue(preference.id, settings.value(settingsKey(preference.id), value(preference.id).toInt()).toInt());
    const auto readText = [&](int id) {
        setValue(id, settings.value(settingsKey(id), value(id).toString()).toString());
    };
    std::ranges::for_each(textsWithDefault, readText);
    std::ranges::for_each(textsWithoutDefault, readText);
    return S_OK;
}

HRESULT EditorIPrefsQuery::writeSettings(QSettings& settings)
{
    // Writes what value returns, so defaults are stored too, and device settings are read from the
    // device if there is a memory.
    for (const NumericPreference& preference : numericPreferences)
        settings.setValue(settingsKey(preference.id), value(preference.id).toInt());
    const auto writeText = [&](int id) { settings.setValue(settingsKey(id), value(id).toString()); };
    std::ranges::for_each(textsWithDefault, writeText);
    std::ranges::for_each(textsWithoutDefault, writeText);
    return S_OK;
}

// Copies nothing between the sets. Reading, setting, save and load all use the chosen set from now
// on, so it must be selected before them. The defaults are common to both.
HRESULT EditorIPrefsQuery::selectSet(bool second)
{
    const std::lock_guard lock(m_mutex);
    m_current = second;
    return S_OK;
}
