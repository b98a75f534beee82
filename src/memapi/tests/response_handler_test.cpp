#include <thread>

#include <gtest/gtest.h>

#include "memapi/response_handler.h"
#include "support/fake_memory_interface.h"

TEST(ResponseHandler, ReturnsTheAnswerOrThatNoneCame)
{
    FakeMemoryInterface memory;
    const unsigned char message[] = {0xF0, 0xF7};
    for (const LONG code : {0, 5}) {
        TResponseHandler handler(memory);
        EXPECT_EQ(memory.responseHandler, &handler);
        std::thread device([&] { handler.msgReceived(code); });
        EXPECT_EQ(handler.wait(message, 2, 10'000), code);
        EXPECT_EQ(memory.responseHandler, nullptr);
        device.join();
    }
    EXPECT_EQ(memory.sentMidi.size(), 2U);

    EXPECT_EQ(TResponseHandler(memory).wait(nullptr, 0, 1), 1460);
    EXPECT_EQ(memory.sentMidi.size(), 2U);

    memory.midiResult = E_FAIL;
    EXPECT_EQ(TResponseHandler(memory).wait(message, 2, 3'600'000), 1460) << "does not wait for an answer";
}

TEST(ResponseHandler, WithdrawsWhenItNeverWaited)
{
    FakeMemoryInterface memory;
    {
        TResponseHandler handler(memory);
    }
    EXPECT_EQ(memory.responseHandler, nullptr);
}
