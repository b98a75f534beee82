#pragma once

#include <memory>
#include <vector>

#include "bulk-dump-assistant/bda/jobbulkbda.h"
#include "bulk-dump-assistant/bda/receiver.h"

namespace BDA {

// The kinds of received messages, as the assistant tells them apart.
enum BulkMsgType : int {
    BulkMsg_BulkDump = 0,
    BulkMsg_BulkRequest = 1,
    BulkMsg_ParamChange = 2,
    BulkMsg_ParamRequest = 3,
    BulkMsg_ParamChangeRequest = 4,
    BulkMsg_NotThisModel = 5,
    BulkMsg_NotSysEx = 6,
    BulkMsg_CheckSumError = 7,
    BulkMsg_DeviceNumberOff = 8,
    BulkMsg_WrongDeviceNumber = 9,
    BulkMsg_ReceiveBulkOff = 10,
    BulkMsg_Error = 11,
};

// The numbers by which the message model tells what happens. Storing, Receiving and Sending say that something begins;
// the number after each of them (2, 8 and 10) says that it has ended.
enum MessageId : unsigned short {
    Message_None = 0,
    Message_Storing = 1,
    Message_Receiving = 7,
    Message_Sending = 9,
    Message_CheckSumError = 13,
    Message_ReceiveBulkOff = 14,
    Message_DeviceNumberOff = 15,
    Message_WrongDeviceNumber = 16,
    Message_Error = 17,
    Message_Forbidden = 18, // wrong mode or wrong type of voice
    Message_MixingVoiceFull = 19,
};

// Receives bulk dumps from the device and answers bulk requests. It has no lock: callers must hold that of the memory
// interface.
class KV_API BulkDumpAssistant {
public:
    // Adds its jobs to bulkJobs, the device model's list. The model must not use them after the assistant is deleted.
    BulkDumpAssistant(EvtSrv::EventPortManager* manager, std::vector<CMA::JobReceiver*>& bulkJobs, CMA::JobTools* tools,
                      ContSrv::Work* work);
    BulkDumpAssistant(const BulkDumpAssistant&) = delete;
    BulkDumpAssistant& operator=(const BulkDumpAssistant&) = delete;
    ~BulkDumpAssistant();

    BulkMsgType checkBulkDumpMessage(const unsigned char* message, unsigned length);
    // Returns the type of the message, even if it is refused.
    BulkMsgType receiveBulkDump(const unsigned char* message, unsigned length, DevicePortNum port);
    // Whether the model has taken the last bulk dump.
    bool hasTakenDump() const { return m_hasTakenDump; }
    // The sound whose blocks are being received; null if there is none.
    CMA::TemporaryCoreModel* getArrivingSound() const { return m_state.temporaryModel.get(); }
    std::vector<Address> getMissingBlocks(const Address& footer) const { return m_table.getMissingBlocks(footer); }
    // Reads the blocks of an edited sound into these models. Values that no block has stay as they are.
    void readBlocks(std::span<const Frame> dumps, std::unique_ptr<CMA::TemporaryCoreModel>& models, unsigned char part);
    // Sends the next content while all of them are being sent. Call it again and again.
    void bdaLoop();

private:
    friend class BulkDumpBridge;

    void setBulkDumpBridge(BulkDumpBridge* bridge);
    bool receiveDump(ConstBytes frame, DevicePortNum port);
    void receiveRequest(ConstBytes frame, DevicePortNum port);
    bool isContentLibraryBusy();
    BDAErr checkAddress(const Address& address);
    void refuse(MessageId id);
    // Ends the transfer in progress.
    void initialize();
    void postMessageId(MessageId id);
    void closeMessageId();

    CMA::JobTools& m_tools;
    ContSrv::Work& m_work;
    CMA::MessageModelInterface m_messages;
    MessageId m_messageId = Message_None;
    bool m_hasTakenDump = false;
    BulkDumpBridge* m_bridge = nullptr;

    ExecuterState m_state{m_tools, nullptr};
    BulkExecuterCreator m_executers{m_state, m_work};
    BulkTable m_table{m_executers, m_tools};
    BulkDumpReceiver m_dumpReceiver{m_table, m_tools};
    BulkRequestReceiver m_requestReceiver{m_table, m_tools, m_work};

    JobBulkTools m_jobTools{*this, m_tools, m_messages};
    JobNormalVoiceBulkBDA m_normalVoiceJob{m_jobTools};
    JobDrumVoiceBulkBDA m_drumVoiceJob{m_jobTools};
    JobMixBulkBDA m_mixJob{m_jobTools};
    JobAllBulkBDA m_allBulkJob{m_jobTools};
};

} // namespace BDA
