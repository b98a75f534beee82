#include "system_service/tests/model_tree.h"

#include <cstring>
#include <sstream>

#include <gtest/gtest.h>

using namespace ModelSrv;

namespace {

struct ModelParts : testing::Test {
    EvtSrv::EventPortManager manager;
    SmallModel model{&manager};
    SmallBlock& block = model.part.param8;
};

using Calls = std::vector<std::pair<int, unsigned>>;

} // namespace

TEST_F(ModelParts, KnowTheirPlaceInTheTree)
{
    EXPECT_EQ(model.common.getId(), 0u);
    EXPECT_EQ(model.part.getId(), 1u);
    EXPECT_EQ(block.getId(), 2u);
    EXPECT_EQ(block.getParentNode(), &model.part);
    EXPECT_EQ(block.getRoot(), &model);
    EXPECT_EQ(model.getChildPart(1), &model.part);
    EXPECT_EQ(model.getChildPart(2), nullptr);
    EXPECT_EQ(model.part.getName(), nullptr);
    std::vector<std::string> names;
    EXPECT_EQ(model.part.getChildNames(names), ModelResult_Success);
    EXPECT_EQ(names, (std::vector<std::string>{"name", "type", "param8"}));

    auto late = std::make_unique<SmallNode>(&model, "late", 1);
    SmallNode last(&model, "last", 1);
    late.reset();
    EXPECT_EQ(last.getId(), 2u);
}

TEST_F(ModelParts, StoreBeforeTheirUpdatersRun)
{
    Calls calls;
    block.updaters.push_back([&](unsigned char value, unsigned index) {
        EXPECT_EQ(block.get(index), value);
        calls.emplace_back(value, index);
    });
    EXPECT_EQ(block.set(5, 1), ModelResult_Success);
    EXPECT_EQ(block.set(5, 1), ModelResult_Success); // an unchanged value counts, too
    EXPECT_EQ(block.set(50, 1), ModelResult_Success);
    EXPECT_EQ(block.set(3, 1, false), ModelResult_Success);
    EXPECT_EQ(block.get(1), 3);
    EXPECT_EQ(calls, (Calls{{5, 1}, {5, 1}, {9, 1}}));
}

TEST_F(ModelParts, RefuseAValueAndKeepTheOld)
{
    int calls = 0;
    block.set(4, 0);
    block.updaters.push_back([&](unsigned char, unsigned) { ++calls; });
    EXPECT_EQ(block.set(10, 0), ModelResult_Refused);
    EXPECT_EQ(block.set(1, 2), ModelResult_NotHandled); // past the last value
    EXPECT_EQ(model.part.setToServer("", 0, &model, true), ModelResult_NotHandled);
    EXPECT_EQ(block.get(0), 4);
    EXPECT_EQ(calls, 0);
}

TEST_F(ModelParts, LetUpdatersSetValuesThemselves)
{
    Calls calls;
    block.updaters.push_back([&](unsigned char value, unsigned index) {
        if (value == 5)
            block.set(6, index);
    });
    block.updaters.push_back([&](unsigned char value, unsigned index) { calls.emplace_back(value, index); });
    block.set(5, 1);
    // Who hears of a change last must not be left with the value that was overtaken.
    EXPECT_EQ(calls, (Calls{{6, 1}, {6, 1}}));
}

TEST_F(ModelParts, TakeAllValuesOneAfterTheOther)
{
    Calls calls;
    block.updaters.push_back([&](unsigned char value, unsigned index) { calls.emplace_back(value, index); });
    const unsigned char values[] = {1, 80}; // 80 is allowed only once the kind is 1
    EXPECT_EQ(block.setToServer(values, ModelPartIndex_All, &model, true), ModelResult_Success);
    EXPECT_EQ(calls, (Calls{{1, 0}, {80, 1}}));

    const unsigned char refused[] = {10, 7};
    EXPECT_EQ(block.setToServer(refused, ModelPartIndex_All, &model, true), ModelResult_Refused);
    EXPECT_EQ(block.get(0), 1);
    EXPECT_EQ(block.get(1), 7);
}

TEST_F(ModelParts, MakeImagesOfWholeTrees)
{
    SmallModel other(&manager);
    std::strcpy(static_cast<char*>(other.common.name.getMemory(0)), "Full Concert Grand");
    other.common.type.set(1, 0);
    other.common.param8.set(1, 0);
    other.common.param8.set(77, 92);

    unsigned size = 0;
    unsigned char* image = other.common.createMemoryImage(size, nullptr, ModelPartIndex_All);
    EXPECT_EQ(size, 124u); // 21, 1 and 93 bytes, each filled up
    EXPECT_EQ(image[24], 1);
    EXPECT_EQ(image[28 + 92], 77);
    EXPECT_EQ(image[28 + 93], 0);

    int updates = 0;
    model.common.param8.updaters.push_back([&](unsigned char, unsigned) { ++updates; });
    EXPECT_EQ(model.common.setMemoryImage(image, size - 1, true, ModelPartIndex_All), ModelResult_Refused);
    EXPECT_EQ(model.common.setMemoryImage(nullptr, size, true, ModelPartIndex_All), ModelResult_Refused);
    EXPECT_STREQ(model.common.name.text(), "");
    EXPECT_EQ(model.common.setMemoryImage(image, size, false, ModelPartIndex_All), ModelResult_Success);
    EXPECT_STREQ(model.common.name.text(), "Full Concert Grand");
    EXPECT_EQ(model.common.param8.get(92), 77);
    EXPECT_EQ(updates, 0);
    EXPECT_EQ(model.common.setMemoryImage(image, size, true, ModelPartIndex_All), ModelResult_Success);
    EXPECT_EQ(updates, 93);
    other.common.destroyMemoryImage(image);
}

TEST_F(ModelParts, CopyTheirImageOnlyIntoEnoughRoom)
{
    model.part.type.set(3, 0);
    std::vector<unsigned char> room(40, 0xFF);
    unsigned size = 31;
    EXPECT_EQ(model.part.createMemoryImage(size, room.data(), ModelPartIndex_All), nullptr);
    EXPECT_EQ(size, 32u);
    EXPECT_EQ(room[0], 0xFF);
    EXPECT_EQ(model.part.createMemoryImage(size, room.data(), ModelPartIndex_All), room.data());
    EXPECT_EQ(room[24], 3);
    EXPECT_EQ(room[32], 0xFF);
}

TEST_F(ModelParts, TravelAsTextAndAsEventPayload)
{
    block.set(1, 0);
    block.set(80, 1);
    std::stringstream text;
    EvtSrv::MemoryHolder payload(28);
    EXPECT_EQ(model.part.serialize(text, ModelPartIndex_All), ModelResult_Success);
    EXPECT_EQ(model.part.serialize(payload, ModelPartIndex_All), ModelResult_Success);
    EXPECT_EQ(text.str(), "0\n1\n80\n");

    SmallModel fromText(&manager), fromPayload(&manager);
    EXPECT_EQ(fromText.part.deserialize(text, ModelPartIndex_All, &fromText, false), ModelResult_Success);
    EXPECT_EQ(fromText.part.param8.get(1), 80);
    payload.seek(28, 0);
    EXPECT_EQ(fromPayload.part.deserialize(payload, ModelPartIndex_All, &fromPayload, false), ModelResult_Success);
    EXPECT_EQ(fromPayload.part.param8.get(1), 80);
    // Nothing is left to read.
    EXPECT_EQ(fromText.part.deserialize(text, ModelPartIndex_All, &fromText, false), ModelResult_Refused);
    EXPECT_EQ(fromPayload.part.deserialize(payload, ModelPartIndex_All, &fromPayload, false), ModelResult_Refused);
}
