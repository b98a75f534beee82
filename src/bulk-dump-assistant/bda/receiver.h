#pragma once

#include "bulk-dump-assistant/bda/bulkbridge.h"
#include "bulk-dump-assistant/bda/bulktable.h"

namespace ContSrv {
class Work;
}

// The receivers only get whole messages for this device.
namespace BDA {

class BulkReceiverBase {
public:
    BulkReceiverBase(BulkTable& table, CMA::JobTools& tools) : m_table(table), m_tools(tools) {}

    void setBulkDumpBridge(BulkDumpBridge* bridge) { m_bridge = bridge; }

protected:
    bool hasBridge() const;

    BulkTable& m_table;
    CMA::JobTools& m_tools;
    BulkDumpBridge* m_bridge = nullptr;
};

// Passes a bulk dump to its block.
class BulkDumpReceiver : public BulkReceiverBase {
public:
    using BulkReceiverBase::BulkReceiverBase;

    BDAErr receiveBulkDump(ConstBytes frame, DevicePortNum port);
    void readBlock(ConstBytes frame); // needs no header before it

private:
    void sendAcknowledge(DevicePortNum port);
};

// Answers a bulk request with the dumps of all blocks that belong to it.
class BulkRequestReceiver : public BulkReceiverBase {
public:
    BulkRequestReceiver(BulkTable& table, CMA::JobTools& tools, ContSrv::Work& work)
        : BulkReceiverBase(table, tools), m_work(work)
    {
    }

    BDAErr receiveBulkRequest(ConstBytes frame, DevicePortNum port);

private:
    BDAErr sendDrumVoiceFavorite();

    ContSrv::Work& m_work;
};

} // namespace BDA
