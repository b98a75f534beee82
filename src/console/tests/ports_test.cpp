#include <gtest/gtest.h>

#include <thread>

#include "console/name_map/output_pause.h"
#include "console/ports/port_name_strategies.h"
#include "console/tests/simulated_device.h"

namespace {

// Fills a port's lists with these names, each under an identifier that the name gives.
QUuid idOf(const QString& name, bool output)
{
    return QUuid::createUuidV5(QUuid(), name + (output ? "out" : "in"));
}

void plugIn(HostPort& port, const QStringList& inputs, const QStringList& outputs)
{
    for (const bool output : {false, true}) {
        port.ports[output].clear();
        int number = 0;
        for (const QString& name : output ? outputs : inputs)
            port.ports[output][idOf(name, output)] = QStringLiteral("%1;%2").arg(++number).arg(name);
    }
}

// A framework with the ports of the host, but nothing at their other ends.
class FrameworkWithPorts : public HostSide, public Framework {
public:
    FrameworkWithPorts(const QStringList& inputs, const QStringList& outputs)
    {
        plugIn(channelPort, inputs, outputs);
        memory().MAPI_associate(&channelPort, &preferences, 0, nullptr);
        memory().MAPI_associate(&devicePort, &preferences, 1, nullptr);
        names().refresh();
    }

    IMidiPortNameManager& names() { return *memory().portNameManager(); }
};

const QStringList twoUnits{"DREVAN CORDA-U KV 2 Port1", "DREVAN CORDA-U KV 2 Port4", "DREVAN CORDA-U KV Port1",
                           "DREVAN CORDA-U KV Port4", "Other"};

} // namespace

TEST(PortNames, DevicesComeFirstAndKeepTheirPlaces)
{
    FrameworkWithPorts framework(twoUnits, twoUnits);
    IMidiPortNameManager& names = framework.names();
    EXPECT_EQ(names.portDisplayNamesDeviceOrder(false),
              QStringList({"Not Assigned", "CORDA-U KV Port1", "CORDA-U KV Port4", "CORDA-U KV 2 Port1",
                           "CORDA-U KV 2 Port4", "Other"}));
    EXPECT_EQ(names.deviceNames(), QStringList({"Not Assigned", "CORDA-U KV", "CORDA-U KV 2"}));
    EXPECT_EQ(names.portNames(false)[names.devicePort4Input(1)], "DREVAN CORDA-U KV Port4");
    EXPECT_EQ(names.portNames(true)[names.devicePort1Output(2)], "DREVAN CORDA-U KV 2 Port1");

    const QUuid id = idOf("Other", true);
    EXPECT_EQ(names.findPortId(id, {}, true), id);
    EXPECT_EQ(names.findPortId(QUuid::createUuid(), "Other", true), id);
    EXPECT_EQ(names.findPortId(QUuid::createUuid(), "CORDA-U KV Port4", true), idOf("DREVAN CORDA-U KV Port4", true));
    EXPECT_TRUE(names.findPortId(QUuid::createUuid(), "Gone", true).isNull());
    EXPECT_EQ(names.portIndex(QUuid::createUuid(), true), -1);
}

TEST(PortNames, AreShownWithoutTheMaker)
{
    FrameworkWithPorts framework({}, {});
    const struct {
        const char* name;
        const char* shown;
    } rows[] = {{"DREVAN CORDA-U KV Port1", "CORDA-U KV Port1"},
                {"DREVAN CORDA-U KV 2 DREVAN CORDA-U KV 2 Port4", "CORDA-U KV 2 Port4"},
                {"2- Drevan CORDA-U KV-1", "2- CORDA-U KV-1"},
                {"DREVAN USB IN 1-4", "DREVAN USB IN 1-4"},
                {"drevan X", "drevan X"}};
    for (const auto& row : rows)
        EXPECT_EQ(framework.names().displayName(row.name), row.shown);
    EXPECT_EQ(framework.names().portNames(true), QStringList("Not Assigned"));
}

TEST(PortNames, EveryDriverHasItsWay)
{
    const struct {
        int strategy;
        QStringList inputs;
        QStringList outputs;
        TDevicePortEntry device;
    } rows[] = {
        {0,
         {"", "DREVAN CORDA-U KV Port4"},
         {"", "DREVAN CORDA-U KV Port1", "DREVAN CORDA-U KV Port4"},
         {"CORDA-U KV", 1, 1, 2}},
        {0, {"", "DREVAN CORDA-U KV Port4"}, {"", "DREVAN CORDA-U KV Port1"}, {"! CORDA-U KV", 1, 1, -1}},
        {0, {"DREVAN CORDA-U KV 2 Port2"}, {}, {"! CORDA-U KV 2", -1, -1, -1}},
        {1,
         {"DREVAN CORDA-U KV DREVAN CORDA-U KV Port4"},
         {"DREVAN CORDA-U KV DREVAN CORDA-U KV Port4", "DREVAN CORDA-U KV DREVAN CORDA-U KV Port1"},
         {"CORDA-U KV", 0, 1, 0}},
        {2,
         {"2- Drevan CORDA-U KV-4"},
         {"2- Drevan CORDA-U KV-1", "2- Drevan CORDA-U KV-4"},
         {"2- CORDA-U KV", 0, 0, 1}},
        {3, {"DREVAN USB IN 0-4"}, {"DREVAN USB OUT 0-1", "DREVAN USB OUT 0-4"}, {"DREVAN USB 0", 0, 0, 1}},
    };
    const auto ports = [](const QStringList& names) {
        QList<TPortEntry> entries;
        for (const QString& name : names)
            entries.append({name, {}});
        return entries;
    };
    for (const auto& row : rows) {
        const CPortNameStrategy& strategy = deviceStrategies()[row.strategy];
        EXPECT_TRUE(strategy.recognizes(ports(row.inputs), ports(row.outputs)));
        const QList<TDevicePortEntry> devices = strategy.devicePorts(ports(row.inputs), ports(row.outputs));
        ASSERT_EQ(devices.size(), 1);
        EXPECT_EQ(devices[0].name, row.device.name);
        EXPECT_EQ(devices[0].port4Input, row.device.port4Input);
        EXPECT_EQ(devices[0].port1Output, row.device.port1Output);
        EXPECT_EQ(devices[0].port4Output, row.device.port4Output);
    }
}

TEST(PortAssociation, EachEditorTakesADeviceOfItsOwn)
{
    FrameworkWithPorts first(twoUnits, twoUnits);
    FrameworkWithPorts second(twoUnits, twoUnits);
    ASSERT_TRUE(first.memory().portsNeedSetup());
    ASSERT_TRUE(second.memory().portsNeedSetup());
    EXPECT_EQ(first.preferences.value(526), "CORDA-U KV");
    EXPECT_EQ(second.preferences.value(526), "CORDA-U KV 2");

    first.memory().MAPI_setPortsFromPreferences();
    EXPECT_EQ(first.devicePort.portDescriptor(1), idOf("DREVAN CORDA-U KV Port4", true));
    EXPECT_EQ(first.channelPort.portDescriptor(1), idOf("DREVAN CORDA-U KV Port1", true));
    EXPECT_TRUE(first.memory().portsAssigned());
    EXPECT_EQ(first.memory().applyPortPreferences(true), S_OK);
    EXPECT_TRUE(first.memory().portsAssigned()) << "its own ports are no conflict";
    second.memory().MAPI_setPortsFromPreferences();
    EXPECT_TRUE(second.memory().portsAssigned());

    for (const int id : {522, 523, 524, 525})
        second.preferences.setValue(id, first.preferences.value(id));
    second.memory().applyPortPreferences(true);
    EXPECT_FALSE(second.memory().portsAssigned()) << "the first editor has them";
}

TEST(PortAssociation, ADeviceThatIsTakenInsteadOfTheChosenOneIsKnownAsThat)
{
    FrameworkWithPorts framework(twoUnits, twoUnits);
    const auto hasStandIn = [&] { return framework.preferences.value(Preference::hasStandInDevice).toBool(); };
    ASSERT_TRUE(framework.memory().portsNeedSetup());
    EXPECT_FALSE(hasStandIn()) << "it is the first one";

    const QStringList secondUnit = twoUnits.first(2);
    plugIn(framework.channelPort, secondUnit, secondUnit);
    ASSERT_TRUE(framework.memory().portsNeedSetup());
    EXPECT_TRUE(hasStandIn());
}

TEST(PortAssociation, MessagesTakeTheirPorts)
{
    FrameworkWithPorts framework({}, {});
    EditorMemory& memory = framework.memory();
    int notes = 0;
    int messages = 0;
    framework.channelPort.send = [&](auto) { return ++notes > 0; };
    framework.devicePort.send = [&](auto message) { return message[2] != 0x43 || ++messages > 0; }; // not the presence
    const unsigned char note[] = {0x90, 60, 100};
    const unsigned char message[] = {0xF0, 0x43, 0x43, 0xF7};
    EXPECT_EQ(memory.MAPI_writeMIDI(note, 3), S_OK);
    EXPECT_EQ(memory.MAPI_writeMIDI(message, 4), S_OK);
    memory.setOutputSuspended(true);
    EXPECT_EQ(memory.MAPI_writeMIDI(note, 3), S_FALSE);
    memory.setOutputSuspended(false);
    EXPECT_EQ(notes, 1);
    EXPECT_EQ(messages, 1);
    std::thread otherThread;
    {
        const std::lock_guard lock(*memory.mutex());
        const OutputPause pause(memory);
        otherThread = std::thread([&] { memory.MAPI_writeMIDI(message, 4); });
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    otherThread.join();
    EXPECT_EQ(messages, 2) << "the pause was not for this one";
    EXPECT_EQ(memory.MAPI_associate(nullptr, nullptr, 2, nullptr), E_INVALIDARG);

    const struct {
        int port;
        int length;
        bool channelMessage;
        HRESULT result;
    } received[] = {
        {0, 3, true, S_OK}, {0, 2, true, E_FAIL}, {1, 3, true, E_FAIL}, {0, 3, false, E_FAIL}, {1, 3, false, S_OK}};
    for (const auto& row : received)
        EXPECT_EQ(memory.MAPI_readMIDIFromPort(row.port, note, row.length, false, row.channelMessage), row.result);
}
