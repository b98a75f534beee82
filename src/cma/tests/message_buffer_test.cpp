/*
 * Checks the byte layout of the buffers that carry messages to and from the device. A
 * SysExMessageBuffer is filled by header, data and footer, in that order, and holds a record of a
 * length word, a type word and the message, which readMessage() returns without the two words. A
 * TGInterfaceBuffer gathers records of eight bytes until it is reset.
 */
#include <gtest/gtest.h>

#include "cma/foundation/sysex_message_buffer.h"
#include "cma/foundation/tg_interface_buffer.h"

using Bytes = std::vector<unsigned char>;

TEST(SysExMessageBuffer, HoldsOneMessageAtATime)
{
    // Data goes out in groups of seven bits, the highest first: 200 is 1 * 128 + 72 and becomes 01
    // 48. With one byte, 300 keeps just its low seven bits, 44 or 0x2C. Sizes 0 and 5 write no
    // data at all.
    const struct {
        unsigned value;
        unsigned size;
        Bytes data;
    } cases[] = {
        {5, 1, {0x05}},
        {300, 1, {0x2C}},
        {200, 2, {0x01, 0x48}},
        {0x1FFFFF, 3, {0x7F, 0x7F, 0x7F}},
        {0x200001, 4, {0x01, 0x00, 0x00, 0x01}},
        {5, 0, {}},
        {5, 5, {}},
    };
    // One buffer serves all cases, so setHeader() has to start over each time, or the previous
    // message would be read again.
    CMA::SysExMessageBuffer buffer(16);
    for (const auto& [value, size, data] : cases) {
        buffer.setHeader(CMA::ParameterChange | 3, 0x36, 0x01, 0x02);
        buffer.setData(value, size);
        buffer.setFooter(CMA::CommonMessage);

        Bytes expected = {0xF0, 0x43, 0x13, 0x7F, 0x03, 0x36, 0x01, 0x02};
        expected.insert(expected.end(), data.begin(), data.end());
        expected.push_back(0xF7);
        const auto message = CMA::SysExMessageBuffer::readMessage(buffer);
        EXPECT_EQ(Bytes(message.begin(), message.end()), expected);

        const unsigned char* record = buffer.getData() + EvtSrv::MemoryHolder::HeaderSize;
        // The length word is stored low byte first and counts the four type bytes too: a message
        // of 10 bytes gives 14. The 9 is the type set by the footer.
        EXPECT_EQ(Bytes(record, record + 8),
                  (Bytes{static_cast<unsigned char>(expected.size() + 4), 0, 0, 0, 9, 0, 0, 0}));
    }
}

TEST(SysExMessageBuffer, HoldsAShortBulkDump)
{
    CMA::SysExMessageBuffer buffer(16);
    buffer.setHeader(0x05, 4, 0x40, 0x01, 0x02);
    // The caller writes the closing bytes itself. Count, address and data add up to 81, and 0x2F
    // brings this to 128, so that the low seven bits of the sum are zero.
    for (const unsigned char byte : {0x01, 0x02, 0x03, 0x04, 0x2F, 0xF7})
        buffer.write8(byte);
    buffer.addMIDIDataBulk(4, CMA::ChannelMessage);
    const auto message = CMA::SysExMessageBuffer::readMessage(buffer);
    EXPECT_EQ(Bytes(message.begin(), message.end()),
              (Bytes{0xF0, 0x43, 0x05, 0x7F, 0x03, 0, 4, 0x40, 1, 2, 1, 2, 3, 4, 0x2F, 0xF7}));
}

TEST(SysExMessageBuffer, TellsThePartOfAParameterChange)
{
    // The part is byte 6, but only under an address that has parts, such as 0x37. Under 0x4A the
    // answer is 0 although that byte is 5, and 0xFF stands for no part, as for other message kinds
    // and messages cut short.
    const struct {
        Bytes message;
        unsigned char part;
    } cases[] = {
        {{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 5, 0, 1, 0xF7}, 5},
        {{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x36, 5, 0, 1, 0xF7}, 0xFF},
        {{0xF0, 0x43, 0x1F, 0x7F, 0x03, 0x4A, 5, 0, 1, 0xF7}, 0},
        {{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x45, 5, 0, 1, 0xF7}, 0xFF},
        {{0xF0, 0x43, 0x30, 0x7F, 0x03, 0x37, 5, 0, 0xF7}, 0xFF},
        {{0xF0, 0x43, 0x10}, 0xFF},
    };
    for (const auto& [message, expected] : cases) {
        // Starts from a number that no case expects, which proves that the function writes its
        // result each time.
        unsigned char part = 99;
        EXPECT_FALSE(CMA::cmaPartNumberFromParameterChange(message, part));
        EXPECT_EQ(part, expected);
    }
}

TEST(SysExMessageBuffer, NoMessageIsReadPastTheEndOfItsRecord)
{
    // Sizes 0 and 3 don't even cover the type word, 6 claims two message bytes where one was
    // written, and 0xFFFFFFFF would overflow if an offset were added to it.
    for (const unsigned size : {0u, 3u, 6u, 0xFFFFFFFFu}) {
        EvtSrv::MemoryHolder record(64);
        record.write32(size);
        record.write32(CMA::CommonMessage);
        record.write8(0xF0);
        EXPECT_TRUE(CMA::SysExMessageBuffer::readMessage(record).empty()) << size;
    }
    EvtSrv::MemoryHolder empty(64);
    EXPECT_TRUE(CMA::SysExMessageBuffer::readMessage(empty).empty());
}

TEST(TGInterfaceBuffer, CollectsRecordsUntilItIsEmptied)
{
    CMA::TGInterfaceBuffer buffer(36);
    buffer.addParameInterface({0x7F, 1, 2, 3}, 0x12345678);
    buffer.addParameInterface({4, 5, 6, 7}, 8);
    EXPECT_EQ(buffer.getBulkSize(), 2u);
    // The second argument is stored high byte first, so 8 becomes 0, 0, 0, 8, unlike the length
    // word of a SysEx record.
    EXPECT_EQ(Bytes(buffer.getRecords(), buffer.getRecords() + 16),
              (Bytes{0x7F, 1, 2, 3, 0x12, 0x34, 0x56, 0x78, 4, 5, 6, 7, 0, 0, 0, 8}));
    buffer.resetUsed();
    EXPECT_EQ(buffer.getBulkSize(), 0u);
}
