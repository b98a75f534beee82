#include "transport/port_accessor.h"

#include <gtest/gtest.h>

#include "com/task_memory.h"
#include "multimedia_midi/memory_ports.h"
#include "transport/midi_transport.h"

namespace {

class PortAccessor : public testing::Test {
protected:
    PortAccessor() { setMidiBackEnd(m_ports); }
    ~PortAccessor() override
    {
        setMidiBackEnd(nullptr);
        clear();
    }

    void plugIn(const QStringList& inputs, const QStringList& outputs)
    {
        m_plugged.clear();
        for (const QString& name : inputs)
            m_plugged.push_back(m_ports->addInput(name));
        for (const QString& name : outputs)
            m_plugged.push_back(m_ports->addOutput(name, [](MidiBytes) {}));
    }

    // A test's own settings
    IMIDIPortAccessor* open()
    {
        return MIDIPortAccessor("Test", testing::UnitTest::GetInstance()->current_test_info()->name());
    }

    QStringList list(IMIDIPortAccessor* accessor, bool output)
    {
        clear();
        TMIDITransport::MIDIPorts(accessor, output, &m_list);
        QStringList texts;
        for (int i = 0; i < m_list.count; ++i) {
            const TMIDIPortInfo& port = m_list.ports[i];
            const QString name = QString::fromUtf16(reinterpret_cast<const char16_t*>(port.name));
            texts += QString::number(port.port) + ' ' + name;
            EXPECT_EQ(accessor->portName(uuidFromGuid(port.id)), QString("%1;%2").arg(port.port).arg(name));
        }
        return texts;
    }

    void clear()
    {
        for (int i = 0; i < m_list.count; ++i)
            CoTaskMemFree(m_list.ports[i].name);
        CoTaskMemFree(m_list.ports);
        m_list = {};
    }

    const std::shared_ptr<MemoryPorts> m_ports = std::make_shared<MemoryPorts>();
    std::vector<MidiConnection> m_plugged;
    TMIDIPortInfoList m_list;
};

} // namespace

TEST_F(PortAccessor, KeepsTheIdsOfPorts)
{
    plugIn({"A", "B"}, {"A"});
    IMIDIPortAccessor* accessor = open();
    const QUuid a = accessor->portIdentity("A", true), b = accessor->portIdentity("B", false);
    EXPECT_EQ(accessor->plugs(false).value(a), "1;A");
    EXPECT_EQ(accessor->portName(b), "2;B");
    EXPECT_EQ(accessor->portIdentity("a", false), QUuid());
    EXPECT_EQ(accessor->portName(QUuid::createUuid()), "<unknown port name>");
    accessor->Release();

    plugIn({"B"}, {});
    accessor = open();
    EXPECT_FALSE(accessor->portIdentity("B", false).isNull());
    EXPECT_NE(accessor->portIdentity("B", false), b); // another number is another port
    accessor->Release();

    plugIn({"A", "B"}, {});
    accessor = open();
    EXPECT_EQ(accessor->portIdentity("A", false), a);
    EXPECT_EQ(accessor->portIdentity("B", false), b);
    accessor->Release();
}

TEST_F(PortAccessor, ListsPortsByTheirText)
{
    plugIn({"a", "b", "c", "d", "e", "f", "g", "h", "i", "j"}, {});
    IMIDIPortAccessor* const accessor = open();
    EXPECT_EQ(list(accessor, false),
              QStringList({"10 j", "1 a", "2 b", "3 c", "4 d", "5 e", "6 f", "7 g", "8 h", "9 i"}));

    TMIDITransport::MIDIPorts(accessor, true, &m_list); // only an empty list is filled
    EXPECT_EQ(m_list.count, 10);
    EXPECT_TRUE(list(accessor, true).isEmpty());
    EXPECT_EQ(m_list.ports, nullptr);
    accessor->Release();
}

TEST_F(PortAccessor, NamesPortsForPeople)
{
    plugIn({"In<[Inp]>"}, {"Out<[Out]>", "<[Out]>"});
    IMIDIPortAccessor* const accessor = open();
    TMIDITransport* const transport = MIDITransportInstance(accessor);
    EXPECT_EQ(transport->numberOfInputs(), 1);
    EXPECT_EQ(transport->numberOfOutputs(), 2);
    const QUuid in = transport->getInpPortDescriptor(1), out = transport->getOutPortDescriptor(1);
    const QUuid nameless = transport->getOutPortDescriptor(2), unknown = QUuid::createUuid();
    EXPECT_EQ(transport->friendlyName(in), "In");
    EXPECT_EQ(transport->friendlyName(out), "Out");
    EXPECT_EQ(transport->friendlyName(nameless), nameless.toString());
    EXPECT_EQ(transport->friendlyName(unknown), unknown.toString());
    EXPECT_EQ(transport->getOutDescriptorPort(nameless), 2);
    EXPECT_EQ(transport->getInpDescriptorPort(nameless), 0);
    EXPECT_TRUE(transport->getInpPortDescriptor(2).isNull());
    EXPECT_EQ(transport->AddRef(), 2u);
    EXPECT_EQ(transport->Release(), 1u);
    EXPECT_EQ(transport->Release(), 0u);
    accessor->Release();
}
