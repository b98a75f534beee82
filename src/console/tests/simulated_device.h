#pragma once

#include <array>
#include <functional>
#include <map>
#include <mutex>

#include "console/foundation/editor_midi_messages.h"
#include "console/frame/application_object.h"
#include "console/sync/sync_managers.h"
#include "console/tests/framework.h"
#include "console/traffic/midi_receive.h"
#include "host/simulated_device/simulated_unit.h"
#include "include/device_address_names.h"
#include "include/midi_ports.h"
#include "include/preferences.h"
#include "support/wait_until.h"

// Keeps preferences in memory only. They have a lock, because a test changes them while the framework's threads read.
class PreferencesInMemory : public IPrefsQuery {
public:
    using Values = QMap<int, QVariant>;
    Values values()
    {
        const std::lock_guard lock(m_mutex);
        return m_values;
    }
    void setValues(const Values& values)
    {
        const std::lock_guard lock(m_mutex);
        m_values = values;
    }

    QVariant value(int id) override { return values().value(id, 0); }
    QUuid portId(bool output) override { return QUuid(value(output ? 9 : 8).toString()); }
    HRESULT setValue(int id, const QVariant& value) override
    {
        const std::lock_guard lock(m_mutex);
        if (value.isValid())
            m_values[id] = value;
        else
            m_values.remove(id);
        return S_OK;
    }
    HRESULT queryHostInterface(void**) override { return E_NOTIMPL; }
    HRESULT save(QDataStream& stream) override
    {
        stream << values();
        return S_OK;
    }
    HRESULT load(QDataStream& stream) override
    {
        Values loaded;
        stream >> loaded;
        setValues(loaded);
        return S_OK;
    }
    HRESULT readSettings(QSettings&) override { return E_NOTIMPL; }
    HRESULT writeSettings(QSettings&) override { return E_NOTIMPL; }
    HRESULT selectSet(bool) override { return E_NOTIMPL; }

private:
    std::mutex m_mutex;
    Values m_values;
};

// A port of the host, as far as the framework sees it. The list of all ports is the same for every one.
class HostPort : public TMIDIProxyInOut, public IMIDIPortAccessor {
public:
    int read(int, const unsigned char*, bool, bool) override { return 0; }
    bool sendMidiToHost(int length, const unsigned char* bytes) override
    {
        return send && send({bytes, static_cast<std::size_t>(length)});
    }
    QUuid portDescriptor(int direction) const override { return assigned[direction]; }
    int assignPorts(const QUuid* inputAndOutput, int) override
    {
        std::copy_n(inputAndOutput, 2, assigned);
        return S_OK;
    }
    void setChannelPort(bool channelPort) override { m_isChannelPort = channelPort; }
    bool isChannelPort() const override { return m_isChannelPort; }

    void Release() override {}
    QUuid portIdentity(const QString&, bool) const override { return {}; }
    QString portName(const QUuid& port) const override
    {
        return ports[0].value(port, ports[1].value(port, "<unknown port name>"));
    }
    int numberOfPlugs(bool output) const override { return static_cast<int>(ports[output].size()); }
    const TSystemMIDIMap& plugs(bool output) const override { return ports[output]; }

    std::function<bool(std::span<const unsigned char>)> send;
    QUuid assigned[2];
    TSystemMIDIMap ports[2]; // inputs, outputs

private:
    bool m_isChannelPort = false;
};

// What the host gives a framework. The framework's threads use it until they end, so it must be destroyed last: it is
// the first base class.
struct HostSide {
    PreferencesInMemory preferences;
    HostPort channelPort;
    HostPort devicePort;
};

// Knows which messages belong to a voice that is stored in the unit: all from its header to its footer.
class DumpsOfVoice {
public:
    explicit DumpsOfVoice(const ZebEditorMidi::Address& header) : m_header(header) {}

    bool include(std::span<const unsigned char> message)
    {
        if (!ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data()))
            return false;
        const ZebEditorMidi::Address address = ZebEditorMidi::addressOfDump(message.data());
        m_isOpen |= address == m_header;
        return address == DeviceAddress::footerOf(m_header) ? std::exchange(m_isOpen, false) : m_isOpen;
    }

private:
    ZebEditorMidi::Address m_header;
    bool m_isOpen = false;
};

// Answers how far the synchronisation came, in percent; -1 when it did not begin.
inline int synchronise(EditorMemory& memory, std::initializer_list<int> settings,
                       ZebEditorMidi::SyncDirection direction, int milliseconds = longestWait)
{
    CDataSyncManager& manager = *memory.dataSyncManager();
    manager.settings = {};
    for (const int setting : settings)
        manager.settings[setting] = {direction, true};
    int end = -1;
    const auto connection =
        QObject::connect(&manager, &CSyncManager::syncAbort, [&end](int percent) { end = percent; });
    if (manager.start())
        waitUntil([&end] { return end >= 0; }, milliseconds);
    QObject::disconnect(connection);
    return end;
}

inline QString onlyInEditor(EditorMemory& memory, SyncRows::Row row, bool sendsSound = false)
{
    return memory.autoSyncManager()->rule.onlyInEditor(row, sendsSound);
}

// Carries the messages between an editor and its unit. The editor's threads use it under the editor's lock, so it is
// replaced under this lock, too.
class Line {
public:
    using Carry = std::function<void(std::span<const unsigned char>)>;

    Line(const EditorMemory& memory, Carry carry) : m_mutex(*memory.mutex()), m_carry(std::move(carry)) {}
    Line(const Line&) = default;
    Line& operator=(const Line& other) { return *this = other.m_carry; }
    Line& operator=(Carry carry)
    {
        const std::lock_guard lock(m_mutex);
        m_carry.swap(carry);
        return *this;
    }
    void operator()(std::span<const unsigned char> message) const { m_carry(message); }

private:
    std::recursive_mutex& m_mutex;
    Carry m_carry;
};

inline bool isRequestForPresence(std::span<const unsigned char> message)
{
    return message.size() == 9 && (message[2] & 0xF0) == 0x30
           && DeviceAddress::isPresence({message[5], message[6], message[7]});
}

// A framework whose device port leads to a simulated unit, without any delay.
class ConnectedFramework : public HostSide, public Framework {
public:
    explicit ConnectedFramework(std::chrono::milliseconds quietTime = std::chrono::milliseconds(5))
    {
        devicePort.send = [this](auto message) {
            if (!isRequestForPresence(message))
                m_sent.emplace_back(message.begin(), message.end());
            toUnit(message);
            return true;
        };
        devicePort.assigned[0] = devicePort.assigned[1] = QUuid::createUuid();
        memory().MAPI_associate(&channelPort, &preferences, 0, nullptr);
        memory().MAPI_associate(&devicePort, &preferences, 1, nullptr);
        memory().setPreventOpenSyncDialog(false);
        memory().receivedMessages()->setQuietTime(quietTime);
        memory().core().presence.setRequestInterval(std::chrono::milliseconds(50));
        memory().receiver()->fetches().setSettlingTime({}); // This unit never reports what it has just got.
    }
    ~ConnectedFramework()
    {
        memory().MAPI_associate(nullptr, nullptr, 0, nullptr);
        memory().MAPI_associate(nullptr, nullptr, 1, nullptr);
    }

    bool goOnline()
    {
        memory().startSync(true, true);
        return waitUntil([this] { return memory().isOnline(); });
    }
    bool goOnlineWithAllOfTheUnit() // as a user who has read what is replaced
    {
        for (const int what : {Preference::syncGlobal, Preference::syncSound, Preference::syncVoices}) {
            preferences.setValue(what, 1);
            preferences.setValue(what + 1, ZebEditorMidi::DeviceToPc);
        }
        memory().autoSyncManager()->takeSettings(true, {true, true, true, true});
        return memory().autoSyncManager()->start() && waitUntil([this] { return memory().isOnline(); });
    }
    int synchronise(std::initializer_list<int> settings, ZebEditorMidi::SyncDirection direction)
    {
        return ::synchronise(memory(), settings, direction);
    }
    // Acts at the unit as a musician does: between the messages of the editor.
    template <class Action> void atUnit(Action action)
    {
        const std::lock_guard lock(*memory().mutex());
        action(unit);
    }
    void chooseModeAtUnit(SimulatedUnit::Mode mode)
    {
        atUnit([mode](SimulatedUnit& unit) { unit.chooseMode(mode); });
        memory().flushReceiveQueue();
    }
    void chooseAtUnit(int part, std::array<unsigned char, 3> program) // of a multi: both bank selects and the number
    {
        atUnit([&](SimulatedUnit& unit) {
            for (unsigned char low = 0; low < program.size(); ++low)
                unit.setValue(DeviceAddress::kPartBankSelectMsb.plusMid(part).plusLow(low), 0, {&program[low], 1});
        });
        memory().flushReceiveQueue();
    }
    void storeAtUnit(int part, std::array<unsigned char, 2> place) // the second bank select and the number
    {
        const unsigned char data[] = {static_cast<unsigned char>(part), place[0], place[1]};
        atUnit([&](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kStoreVoice, 0, data); });
        memory().flushReceiveQueue();
    }
    void repeatMessages() // as two routes between the same ports do
    {
        atUnit([this](SimulatedUnit&) {
            for (auto* line : {&toEditor, &toUnit})
                *line = [carry = *line](auto message) {
                    carry(message);
                    carry(message);
                };
        });
    }
    // What the editor has sent, from any of its threads. Its requests for the device's presence are left out, since one
    // may be sent at any time.
    std::vector<MessageBytes> sent()
    {
        const std::lock_guard lock(*memory().mutex());
        return m_sent;
    }
    void forgetSent()
    {
        const std::lock_guard lock(*memory().mutex());
        m_sent.clear();
    }

    Line toEditor{memory(), [this](auto message) {
                      memory().MAPI_readMIDIFromPort(1, message.data(), static_cast<int>(message.size()), false, false);
                  }};
    Line toUnit{memory(), [this](auto message) { unit.receive(message); }};
    SimulatedUnit unit{[this](auto message) { toEditor(message); }};

private:
    std::vector<MessageBytes> m_sent;
};
