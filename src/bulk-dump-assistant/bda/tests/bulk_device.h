#pragma once

#include <algorithm>

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/tests/assistant_device.h"

// A device model with its bulk dump assistant. It records what the assistant sends and tells.
struct BulkDevice : AssistantDevice {
    using Ids = std::vector<unsigned short>;

    struct Bridge : BDA::BulkDumpBridge {
        using BulkDumpBridge::BulkDumpBridge;
        void sendBulkMessage(const unsigned char* message, unsigned length, BDA::DevicePortNum port) override
        {
            sent.emplace_back(message, message + length);
            lastPort = port;
        }
        std::vector<BDA::Frame> sent;
        int lastPort = -1;
    };
    struct Listener : CMA::MessageReceiver {
        using MessageReceiver::MessageReceiver;
        void updateMessageId(unsigned short id) override { ids.push_back(id); }
        Ids ids;
    };

    using AssistantDevice::AssistantDevice;

    static BDA::Frame makeDump(const BDA::Address& address, const BDA::Frame& data = {})
    {
        const auto size = static_cast<unsigned>(data.size());
        BDA::Frame frame{0xF0,
                         0x43,
                         0x00,
                         0x7F,
                         0x03,
                         static_cast<unsigned char>(size >> 7),
                         static_cast<unsigned char>(size & 0x7F),
                         address.high,
                         address.mid,
                         address.low};
        std::ranges::copy(data, std::back_inserter(frame));
        frame.push_back(BDA::CheckSumCalculator::calculateCheckSum(frame));
        frame.push_back(0xF7);
        return frame;
    }

    BDA::BulkMsgType receive(const BDA::Frame& frame, BDA::DevicePortNum port = BDA::DevicePort_Editor)
    {
        return bulk.receiveBulkDump(frame.data(), frame.size(), port);
    }
    std::vector<BDA::Frame> request(const BDA::Address& address)
    {
        EXPECT_EQ(receive({0xF0, 0x43, 0x20, 0x7F, 0x03, address.high, address.mid, address.low, 0xF7}),
                  BDA::BulkMsg_BulkRequest);
        return takeAnswers();
    }
    std::vector<BDA::Frame> takeAnswers() { return std::exchange(bridge.sent, {}); }
    Ids takeIds() { return std::exchange(listener.ids, {}); }

    CMA::MessageModelInterface messages{&manager, CMA::BDA::ModelName, true};
    Listener listener{&manager, CMA::BDA::ModelName};
    std::vector<CMA::JobReceiver*> jobs;
    BDA::BulkDumpAssistant bulk{&manager, jobs, &tools, assistant.getWork()};
    Bridge bridge{bulk};
};
