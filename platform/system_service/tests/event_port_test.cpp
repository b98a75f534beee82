#include "system_service/event_port.h"

#include <gtest/gtest.h>

using namespace EvtSrv;

namespace {

// Answers event 5 with the sender's name length and the byte it got, and notes who comes and goes.
class Listener : public EventPort {
public:
    using EventPort::EventPort;

    _EventResult receiveMain(const char* source, unsigned event, MemoryHolder* in, MemoryHolder* out) override
    {
        if (event != 5)
            return EventResult_NotHandled;
        std::uint8_t number = 0;
        EXPECT_TRUE(in->read8(number));
        log += std::string(source) + ":" + std::to_string(number) + " ";
        if (out)
            out->write8(number + 1);
        return EventResult_Success;
    }
    void receiveConnection(const char* client, MemoryHolder*) override
    {
        log += std::string("+") + (client ? client : "null") + " ";
        lastClient = getClientPortIndex(client);
    }
    void receiveDisconnection(const char* client) override { log += std::string("-") + client + " "; }
    void receiveMakeLocal(const char* server) override { log += std::string("lost ") + server + " "; }

    std::string log;
    unsigned lastClient = NoClient;
};

_EventResult send(EventPort& port, unsigned event, std::uint8_t& number)
{
    MemoryHolder in(996), out(996);
    in.write8(number);
    const auto result = port.sendServerPort(event, &in, &out, EvtBehave_Void);
    const bool answered = out.read8(number); // the answer stands at its start
    EXPECT_EQ(answered, result == EventResult_Success);
    return result;
}

} // namespace

TEST(EventPort, ServerAnswersBeforeTheCallReturns)
{
    EventPortManager manager;
    Listener server(&manager);
    server.makePublic("Server");
    EventPort named(&manager), nameless(&manager), stranger(&manager);
    EXPECT_EQ(named.connect("Server", "Port A", nullptr), EventResult_Success);
    EXPECT_EQ(nameless.connect("Server", nullptr, nullptr), EventResult_Success);
    EXPECT_EQ(stranger.connect("Nobody", nullptr, nullptr), EventResult_NotHandled);

    std::uint8_t number = 3;
    EXPECT_EQ(send(named, 5, number), EventResult_Success);
    EXPECT_EQ(number, 4);
    EXPECT_EQ(send(nameless, 5, number), EventResult_Success);
    EXPECT_EQ(send(named, 6, number), EventResult_NotHandled);
    EXPECT_EQ(send(stranger, 5, number), EventResult_NotHandled);
    EXPECT_EQ(server.log, "+Port A +null Port A:3 :4 ");
}

TEST(EventPort, ServerReachesEachClientByItsOwnNumber)
{
    EventPortManager manager;
    Listener server(&manager), second(&manager);
    server.makePublic("Server");
    MemoryHolder in(996);
    in.write8(9);
    unsigned firstIndex;
    {
        Listener first(&manager);
        first.connect("Server", "One", nullptr);
        firstIndex = server.lastClient;
        second.connect("Server", "Two", nullptr);
        EXPECT_EQ(server.sendClientPort(firstIndex, 5, &in, nullptr, EvtBehave_Void), EventResult_Success);
        EXPECT_EQ(first.log, "Server:9 ");
    }
    EXPECT_EQ(server.getClientPortIndex("One"), EventPort::NoClient);
    EXPECT_EQ(server.sendClientPort(firstIndex, 5, &in, nullptr, EvtBehave_Void), EventResult_NotHandled);
    EXPECT_EQ(server.sendClientPort(server.getClientPortIndex("Two"), 5, &in, nullptr, EvtBehave_Void),
              EventResult_Success);
    EXPECT_EQ(second.log, "Server:9 ");
    EXPECT_EQ(server.log, "+One +Two -One ");
}

TEST(EventPort, ClientsOutliveTheirServer)
{
    EventPortManager manager;
    Listener client(&manager);
    std::uint8_t number = 1;
    {
        Listener server(&manager);
        server.makePublic("Server");
        client.connect("Server", "One", nullptr);
    }
    EXPECT_EQ(client.log, "lost Server ");
    EXPECT_EQ(send(client, 5, number), EventResult_NotHandled);
    EXPECT_EQ(client.connect("Server", "One", nullptr), EventResult_NotHandled);
}

TEST(EventPort, NewestPortOfANameTakesIt)
{
    EventPortManager manager;
    Listener newer(&manager);
    {
        Listener older(&manager);
        older.makePublic("Server");
        newer.makePublic("Server");
    }
    EXPECT_EQ(manager.findPort("Server"), &newer);
}
