#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <span>
#include <thread>
#include <vector>

#include "com/api.h"
#include "console/nbus/node_changes.h"
#include "nbus_driver/control_device.h"

// Speaks with the driver through its control devices. One of them is the current one, which sees the network.
class KV_API CPJSystemWin : public CPJSystem {
public:
    CPJSystemWin() {} // "= default" would also write zeros into all command slots
    ~CPJSystemWin() override;

    int open() override;
    int getSystemInfo(CPJSystemInfo* info) override;
    int getSystemWord(int* word) override;
    int getSystemList(std::uint32_t* count, int* list) override;
    int getLocalNode(int* key) override;
    int getNodeSelection(int keyLow, int keyHigh, int* selection) override;
    int getNodeValues(int keyLow, int keyHigh, std::uint32_t* count, int* values) override;
    int getNodeSecondSelection(int keyLow, int keyHigh, int* selection) override;
    int getPlugEntryCount(int keyLow, int keyHigh, bool output, int* count) override;
    int getPlugEntries(int keyLow, int keyHigh, bool output, CPJText* entries, std::uint32_t capacity) override;
    int getPlugSecondEntryCount(int keyLow, int keyHigh, bool output, int* count) override;
    int getPlugSecondEntries(int keyLow, int keyHigh, bool output, CPJText* entries, std::uint32_t capacity) override;
    int getDriverPair(int* first, int* second) override;
    int getDriverBlock(int* block) override;
    int getSnapshotPair(int* first, int* second) override;
    int sendCommand4(int argument) override;
    int sendNodeCommand14(int keyLow, int keyHigh) override;
    int sendCommand5(int first, int second, int third) override;
    int sendCommand8(int first, int second, int third) override;
    int queryDriverValue(int value, int* answer) override;
    int setDriverBlock(const int* block) override;
    int setNotificationCallback(Callback callback, std::intptr_t userData) override;
    int sendCommand16(int first, int second) override;
    int sendCommand15ToAll() override;
    int reserved() override { return PJError::failed; }

private:
    // A command and its result. The slot belongs to the driver while the command runs.
    struct CommandSlot {
        CPJCommand command;
        int error;
        std::atomic<bool> running = false;
    };
    struct ChangeRequest {
        NBusControlDevice& device;
        std::uint32_t flags = 0;
    };
    using EntriesOfPlug = std::span<const CPJText> (*)(const CPJPlug& plug);

    int findEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf, std::vector<CPJText>& entries);
    int countEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf, int* count);
    int copyEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf, CPJText* copy, std::uint32_t capacity);
    int findNodeInfo(int keyLow, int keyHigh, CPJNodeInfo& node);
    template <std::size_t size>
    int query(std::uint32_t code, const std::array<int, size>& input, std::array<int, size>& answer);
    int sendCommand(const CPJCommand& command);

    // Callers of these hold the lock.
    int enumerateDevices();
    void selectDevice();
    bool readNodes(NBusControlDevice& device);
    int readSnapshot(NBusControlDevice& device);
    int refreshSnapshot();
    int executeCommand(const CPJCommand& command, bool wait);

    // driver_changes.cpp
    void startMessageThread();
    void endMessageThread();
    bool waitForChange(ChangeRequest& request);
    void post(ChangeRequest& request);
    void handleMessages();
    void tellChange(std::uint32_t flags);

    std::mutex m_lock;
    std::vector<std::unique_ptr<NBusControlDevice>> m_devices;
    NBusControlDevice* m_current = nullptr;
    CPJSnapshot m_snapshot{};
    bool m_snapshotValid = false;
    NodeChanges m_changes;
    Callback m_callback = nullptr;
    std::intptr_t m_userData = 0;
    std::array<CommandSlot, 32> m_commands;
    std::size_t m_nextCommand = 0;

    std::deque<ChangeRequest> m_changeRequests;
    std::thread m_messageThread;
    std::mutex m_messagesMutex;
    std::condition_variable m_messagesChanged;
    std::deque<ChangeRequest*> m_messages; // the answered ones
    bool m_stopping = false;
};
