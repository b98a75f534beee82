#include "system_service/memory_holder.h"

#include <gtest/gtest.h>

using EvtSrv::MemoryHolder;

TEST(MemoryHolder, GrowsBeyondItsFirstCapacityAndKeepsWhatItHolds)
{
    MemoryHolder holder(30);
    EXPECT_EQ(holder.tell(), 28u);
    EXPECT_EQ(holder.getUsedSize(), 28u);
    EXPECT_EQ(holder.getCurrentOffset(1), 28u);
    holder.getData()[28] = 7;
    EXPECT_EQ(holder.currentOffset(5000), 29u);
    holder.getData()[5028] = 9;
    EXPECT_EQ(holder.currentOffset(0), 5029u);
    EXPECT_EQ(holder.getUsedSize(), 5029u);
    EXPECT_EQ(holder.getData()[28], 7);

    const MemoryHolder copy = holder;
    holder.clear();
    EXPECT_EQ(copy.getData()[5028], 9);
    EXPECT_EQ(copy.getUsedSize(), 5029u);
    EXPECT_EQ(holder.getUsedSize(), 28u);
}

TEST(MemoryHolder, ReadsNumbersInTheByteOrderOfItsHeader)
{
    const unsigned char bytes[] = {0x01, 0x02, 0x03, 0x04, 0x05, 0x06};
    MemoryHolder holder(28);
    holder.writeBytes(bytes, sizeof bytes);
    const auto read = [&holder](unsigned char order) {
        std::uint32_t word = 0;
        std::uint16_t half = 0;
        holder.getData()[0] = order;
        holder.seek(28, 0);
        EXPECT_TRUE(holder.read32(word) && holder.read16(half));
        return std::pair<unsigned, int>(word, half);
    };
    EXPECT_EQ(read(0), std::pair(0x04030201u, 0x0605));
    EXPECT_EQ(read(1), std::pair(0x01020304u, 0x0506));

    holder.clear(); // whatever order it held, it is ours again
    holder.write32(258);
    EXPECT_EQ(std::vector(holder.getData() + 28, holder.getData() + 32), (std::vector<unsigned char>{2, 1, 0, 0}));
}

TEST(MemoryHolder, ReadsNothingPastTheEnd)
{
    MemoryHolder holder(996);
    holder.write16(5);
    holder.write8(6);
    holder.seek(28, 0);
    std::uint32_t word = 77;
    std::uint16_t half = 0;
    unsigned char bytes[8];
    EXPECT_FALSE(holder.read32(word));
    EXPECT_FALSE(holder.readBytes(bytes, 0xFFFFFFFF));
    EXPECT_EQ(word, 77u);
    EXPECT_TRUE(holder.read16(half));
    EXPECT_EQ(half, 5);
    EXPECT_FALSE(holder.read16(half));
    EXPECT_FALSE(holder.writeBytes(bytes, 0xFFFFFFFF));
    EXPECT_EQ(holder.getUsedSize(), 31u);
}

TEST(MemoryHolder, SeeksOnlyInsideThePayload)
{
    struct {
        int offset, origin;
        bool done;
        unsigned place;
    } const cases[] = {
        {28, 0, true, 28},           {38, 0, true, 38}, {39, 0, false, 33},
        {27, 0, false, 33},          {5, 1, true, 38},  {-5, 1, true, 28},
        {6, 1, false, 33},           {0, 2, true, 38},  {-10, 2, true, 28},
        {-11, 2, false, 33},         {1, 2, false, 33}, {30, 3, false, 33},
        {-2147483647, 1, false, 33},
    };
    MemoryHolder holder(996);
    holder.currentOffset(10);
    for (const auto& c : cases) {
        ASSERT_EQ(holder.seek(33, 0), 0);
        EXPECT_EQ(holder.seek(c.offset, c.origin) == 0, c.done) << c.offset << " from " << c.origin;
        EXPECT_EQ(holder.tell(), c.place) << c.offset << " from " << c.origin;
    }
}

TEST(MemoryHolder, TakesANewUsedSize)
{
    MemoryHolder holder(28);
    holder.write32(0xFFFFFFFF);
    holder.setUsedSize(29);
    EXPECT_EQ(holder.tell(), 29u);
    holder.setUsedSize(100);
    EXPECT_EQ(holder.getData()[28], 0xFF);
    EXPECT_EQ(holder.getData()[29], 0);
    EXPECT_EQ(holder.getData()[99], 0);
}
