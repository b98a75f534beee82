#include "system_service/tests/model_tree.h"

#include <gtest/gtest.h>

using namespace ModelSrv;

namespace {

struct CountedModel : SmallModel {
    using SmallModel::SmallModel;
    CountedModel(EvtSrv::EventPortManager* manager, int& aliveModels) : SmallModel(manager), alive(&aliveModels)
    {
        ++*alive;
    }
    ~CountedModel() override { --*alive; }
    int* alive;
};

} // namespace

TEST(ModelRoot, LivesUntilItsLastUserReleasesIt)
{
    EvtSrv::EventPortManager manager;
    int alive = 0;
    ModelRoot* server = new CountedModel(&manager, alive);
    server->startAsLocalServer("Model", false);
    ModelRoot* client = ModelRoot::getModelClientProxy(&manager, "Model");
    EXPECT_EQ(client, server);

    // A client stops and releases what it took; the server's model goes on.
    client->stop();
    EXPECT_TRUE(client->releaseModel());
    EXPECT_EQ(ModelRoot::getModelClientProxy(&manager, "Model"), server);
    EXPECT_TRUE(server->releaseModel());

    server->stop();
    EXPECT_EQ(ModelRoot::getModelClientProxy(&manager, "Model"), nullptr);
    EXPECT_FALSE(server->releaseModel());
    EXPECT_EQ(alive, 0);
}

TEST(ModelRoot, ClientsWithoutAServerShareTheFirstOnesModel)
{
    EvtSrv::EventPortManager manager;
    SmallModel first(&manager), second(&manager), unnamed(&manager);
    EXPECT_EQ(ModelRoot::getModelClientProxy(&manager, "Model"), nullptr);
    EXPECT_EQ(unnamed.start(false), ModelResult_Success);
    EXPECT_EQ(first.startAsClient("Model"), ModelResult_Success);
    EXPECT_EQ(second.startAsClient("Model"), ModelResult_NotHandled);
    EXPECT_EQ(ModelRoot::getModelClientProxy(&manager, "Model"), &first);

    SmallModel server(&manager);
    server.startAsServer("Model", true);
    EXPECT_EQ(ModelRoot::getModelClientProxy(&manager, "Model"), &server);
}

TEST(ModelRoot, TakesValuesAndInitialisationsAsEvents)
{
    EvtSrv::EventPortManager manager;
    SmallModel model(&manager);
    model.startAsServer("Model", false);
    EvtSrv::EventPort client(&manager);
    client.connect("Model", nullptr, nullptr);

    const auto send = [&client](unsigned event, std::vector<unsigned> path, std::vector<unsigned char> rest) {
        EvtSrv::MemoryHolder holder(996);
        holder.write32(static_cast<unsigned>(path.size()));
        for (const unsigned id : path)
            holder.write32(id);
        holder.writeBytes(rest.data(), static_cast<unsigned>(rest.size()));
        return client.sendServerPort(event, &holder, nullptr, EvtSrv::EvtBehave_Void);
    };
    const auto set = ModelRoot::EvtTyp_Model_Set;
    const std::vector<unsigned char> indexOneIsSeven = {1, 0, 0, 0, 1, 7};
    EXPECT_EQ(send(set, {1, 2}, indexOneIsSeven), EvtSrv::EventResult_Success);
    EXPECT_EQ(model.part.param8.get(1), 7);
    EXPECT_EQ(send(set, {1, 2}, {1, 0, 0, 0, 1}), EvtSrv::EventResult_NotHandled); // the value is missing
    EXPECT_EQ(send(set, {1, 2}, {9, 0, 0, 0, 1, 7}), EvtSrv::EventResult_NotHandled);
    EXPECT_EQ(send(set, {1, 5}, indexOneIsSeven), EvtSrv::EventResult_NotHandled);
    EXPECT_EQ(send(ModelRoot::EvtTyp_Model_Initialize, {1, 2}, {}), EvtSrv::EventResult_Success);
    EXPECT_EQ(model.part.param8.initializations, 1);
    EXPECT_EQ(send(0, {1, 2}, {}), EvtSrv::EventResult_NotHandled);
}
