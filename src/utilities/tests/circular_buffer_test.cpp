#include "utilities/circular_buffer.h"

#include <thread>

#include <gtest/gtest.h>

namespace {

const unsigned char digits[] = "0123456789";

}

TEST(CircularBuffer, WrapsAndTakesWhatFits)
{
    CircularBuffer buffer(8);
    EXPECT_EQ(buffer.write(digits, 6), 6);
    EXPECT_EQ(buffer.write(digits, 5), 2);
    EXPECT_EQ(buffer.space(), 0);
    EXPECT_EQ(buffer.read(nullptr, 6), 6);

    EXPECT_EQ(buffer.read(nullptr, 9), 2);
    buffer.write(digits, 6);
    buffer.read(nullptr, 6);
    ASSERT_EQ(buffer.tail(), 6);
    EXPECT_EQ(buffer.write(digits, 5), 5);
    EXPECT_EQ(buffer.head(), 3);
    EXPECT_EQ(buffer.contiguous(4), nullptr);
    ASSERT_NE(buffer.contiguous(2), nullptr);
    EXPECT_EQ(*buffer.contiguous(2), '0');

    unsigned char out[8] = {};
    EXPECT_EQ(buffer.read(out, 8), 5);
    EXPECT_STREQ(reinterpret_cast<char*>(out), "01234");
}

TEST(CircularBuffer, HandsBytesToAnotherThreadInOrder)
{
    constexpr int count = 200'000;
    CircularBuffer buffer(61);
    std::thread writer([&] {
        unsigned char piece[7];
        for (int sent = 0; sent < count;) {
            for (int i = 0; i < 7; ++i)
                piece[i] = static_cast<unsigned char>(sent + i);
            sent += buffer.write(piece, std::min(7, count - sent));
        }
    });
    int wrong = 0;
    unsigned char piece[11];
    for (int received = 0; received < count;) {
        const LONG read = buffer.read(piece, 11);
        for (LONG i = 0; i < read; ++i)
            wrong += piece[i] != static_cast<unsigned char>(received + i);
        received += read;
    }
    writer.join();
    EXPECT_EQ(wrong, 0);
}
