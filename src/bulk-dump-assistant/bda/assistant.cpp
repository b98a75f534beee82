#include "bulk-dump-assistant/bda/assistant.h"

#include <optional>

#include "cma/tables/parameter_indexes.h"
#include "content_service/work.h"
#include "include/device_address_names.h"
#include "system_service/thread.h"

namespace BDA {

namespace {

// Raises the priority of the calling thread as long as the object lives, so that storing contents isn't delayed.
class ThreadPriorityBooster {
public:
    ThreadPriorityBooster()
    {
        m_thread.attach();
        m_policy = m_thread.getPolicy();
        m_priority = m_thread.getPriority();
        m_thread.change(2, 1, 0);
    }
    ~ThreadPriorityBooster() { m_thread.change(m_policy, m_priority, 0); }

private:
    UtilSrv::Thread m_thread;
    int m_policy;
    int m_priority;
};

// Whether receiving the block stores a content. The edited sounds have none.
bool isStoringBlock(const Address& address)
{
    return address.high == DeviceAddress::kBulkEnd.high
           || (address.high == DeviceAddress::kFooterHigh && !DeviceAddress::isOfEditedSound(address));
}

} // namespace

BulkDumpBridge::BulkDumpBridge(BulkDumpAssistant& assistant)
{
    assistant.setBulkDumpBridge(this);
}

BulkDumpAssistant::BulkDumpAssistant(EvtSrv::EventPortManager* manager, std::vector<CMA::JobReceiver*>& bulkJobs,
                                     CMA::JobTools* tools, ContSrv::Work* work)
    : m_tools(*tools), m_work(*work), m_messages(manager, CMA::BDA::ModelName, false)
{
    bulkJobs.insert(bulkJobs.end(), {&m_normalVoiceJob, &m_drumVoiceJob, &m_mixJob, &m_allBulkJob});
    UDebug::dumpDummy("Created Bulk Dump Assistant...ok!\n");
}

BulkDumpAssistant::~BulkDumpAssistant() = default;

void BulkDumpAssistant::setBulkDumpBridge(BulkDumpBridge* bridge)
{
    m_bridge = bridge;
    m_dumpReceiver.setBulkDumpBridge(bridge);
    m_requestReceiver.setBulkDumpBridge(bridge);
}

void BulkDumpAssistant::bdaLoop()
{
    m_allBulkJob.allBulkLoop();
}

BulkMsgType BulkDumpAssistant::checkBulkDumpMessage(const unsigned char* message, unsigned length)
{
    const ConstBytes frame(message, length);
    if (frame.empty() || frame[0] != 0xF0)
        return BulkMsg_NotSysEx;
    if (length < RequestSize || frame[1] != 0x43)
        return BulkMsg_NotThisModel;
    if (frame[3] != ModelId[0] || (frame[4] != ModelId[1] && frame[4] != SecondModelId)) {
        UDebug::dumpDummy("  Model ID Error(%02x %02x != 7F 03/0B) or QV SysEx!\n", frame[3], frame[4]);
        return BulkMsg_NotThisModel;
    }

    const auto& system = m_tools.getSystemModel().system.param8;
    const unsigned char deviceNumber = system.getValue(CMA::SystemParam8::kDeviceNumber);
    const unsigned char sentNumber = frame[2] & 0x0F;
    if (deviceNumber == DeviceNumberOff) {
        here().dumpError("Device Number is set to [OFF]... so can't send SysExc.\n");
        return BulkMsg_DeviceNumberOff;
    }
    if (deviceNumber != AllDevices && deviceNumber != sentNumber) {
        here().dumpError("Wrong Device Number... so can't send SysExc. Utility DevNum=[%d], Message Dev Num=[%d]\n",
                         deviceNumber, sentNumber);
        return BulkMsg_WrongDeviceNumber;
    }

    const unsigned char kind = frame[2] & 0xF0;
    switch (kind) {
    case 0x10:
        return BulkMsg_ParamChange;
    case 0x30:
        return BulkMsg_ParamRequest;
    case 0x40:
        return BulkMsg_ParamChangeRequest;
    case 0x00:
    case 0x20:
        break;
    default:
        UDebug::dumpDummy("Error...\n");
        return BulkMsg_Error;
    }
    const bool isDump = kind == 0x00;
    if (isDump ? length < DumpFrameSize : length != RequestSize)
        return BulkMsg_Error;
    if (system.getValue(CMA::SystemParam8::kReceiveBulk) == 0) {
        here().dumpError("Receive Bulk Sw is OFF !!!\n");
        return BulkMsg_ReceiveBulkOff;
    }
    if (!isDump)
        return BulkMsg_BulkRequest;
    if (CheckSumCalculator::verifyCheckSum(frame))
        return BulkMsg_BulkDump;
    if (const auto checkSum = CheckSumCalculator::getCheckSum(frame))
        here().dumpError("Check Sum Error!: Address=[%02x,%02x,%02x], Received Check Sum=[ 0x%02x ], "
                         "Correct Check Sum=[ 0x%02x ]\n",
                         frame[7], frame[8], frame[9], *checkSum, CheckSumCalculator::calculateCheckSum(frame));
    return BulkMsg_CheckSumError;
}

BulkMsgType BulkDumpAssistant::receiveBulkDump(const unsigned char* message, unsigned length, DevicePortNum port)
{
    const ConstBytes frame(message, length);
    const BulkMsgType type = checkBulkDumpMessage(message, length);
    m_hasTakenDump = false;
    switch (type) {
    case BulkMsg_BulkDump:
        m_hasTakenDump = receiveDump(frame, port);
        break;
    case BulkMsg_BulkRequest:
        receiveRequest(frame, port);
        break;
    case BulkMsg_ParamChange:
    case BulkMsg_ParamRequest:
    case BulkMsg_ParamChangeRequest:
    case BulkMsg_NotThisModel:
    case BulkMsg_NotSysEx:
        break;
    case BulkMsg_CheckSumError:
        postMessageId(Message_CheckSumError);
        break;
    case BulkMsg_DeviceNumberOff:
    case BulkMsg_WrongDeviceNumber:
        // A request for presence goes to all devices, so its device number may be wrong.
        if ((frame[2] & 0xF0) != 0x30 || Address(frame[5], frame[6], frame[7]) != DeviceAddress::kPresence)
            refuse(type == BulkMsg_DeviceNumberOff ? Message_DeviceNumberOff : Message_WrongDeviceNumber);
        break;
    case BulkMsg_ReceiveBulkOff:
        refuse(Message_ReceiveBulkOff);
        break;
    case BulkMsg_Error:
        here().dumpError("ERROR: Bulk Dump Msg receiving error!\n");
        refuse(Message_Error);
        break;
    }
    return type;
}

void BulkDumpAssistant::readBlocks(std::span<const Frame> dumps, std::unique_ptr<CMA::TemporaryCoreModel>& models,
                                   unsigned char part)
{
    initialize();
    m_state.temporaryModel.swap(models);
    m_state.targetPart = part;
    m_state.isServerModelTarget = false;
    for (const Frame& frame : dumps)
        m_dumpReceiver.readBlock(frame);
    m_state.temporaryModel.swap(models);
}

bool BulkDumpAssistant::receiveDump(ConstBytes frame, DevicePortNum port)
{
    const Address address(frame[7], frame[8], frame[9]);
    const BDAErr allowed = checkAddress(address);
    if (allowed == BDAErr_NothingToDo)
        return false;
    if (isFailure(allowed) || isContentLibraryBusy()) {
        initialize();
        return false;
    }

    const bool isStoring = isStoringBlock(address);
    postMessageId(isStoring ? Message_Storing : Message_Receiving);
    UDebug::dumpDummy("\nBulkDumpAssistant: received Bulk Dump Message: Midi Port Number=[%d]\n", port);
    BDAErr result;
    {
        std::optional<ThreadPriorityBooster> booster;
        if (isStoring)
            booster.emplace();
        // What has just come from the device is not sent back.
        m_tools.suspendOutputMidi();
        result = m_dumpReceiver.receiveBulkDump(frame, port);
        m_tools.resumeOutputMidi();
    }

    if (result == BDAErr_NotFound)
        closeMessageId();
    else if (isFailure(result))
        refuse((result & BDAErr_MixingVoiceFull) == BDAErr_MixingVoiceFull ? Message_MixingVoiceFull : Message_Error);
    else if (result != BDAErr_OK && result != BDAErr_FileDumpStored) {
        closeMessageId();
        initialize();
    } else if (isStoring)
        closeMessageId();

    if (m_bridge && (port == DevicePort_Job || port == DevicePort_Through))
        m_bridge->sendBulkMessage(frame.data(), frame.size(), DevicePort_Device);
    return !isFailure(result);
}

void BulkDumpAssistant::receiveRequest(ConstBytes frame, DevicePortNum port)
{
    if (isFailure(checkAddress({frame[5], frame[6], frame[7]})))
        return initialize();
    if (port == DevicePort_Through)
        return;
    if (isContentLibraryBusy())
        return initialize();

    postMessageId(Message_Sending);
    UDebug::dumpDummy("\nBulkDumpAssistant: received Bulk Dump Request Message: Midi Port Number=[%d]\n", port);
    if (isFailure(m_requestReceiver.receiveBulkRequest(frame, port)))
        postMessageId(Message_Error);
    else
        closeMessageId();
    initialize();
}

bool BulkDumpAssistant::isContentLibraryBusy()
{
    if (m_work.getLoadSaveFlag() != 1)
        return false;
    here().dumpError("error : can't receive bulk while loading/saving file !\n");
    return true;
}

BDAErr BulkDumpAssistant::checkAddress(const Address& address)
{
    const CMA::JOB::Result result =
        m_tools.checkModeForReceivedSysExBulk(m_state.temporaryModel.get(), address.high, address.mid, address.low);
    switch (result) {
    case CMA::JOB::Success:
        return BDAErr_OK;
    case CMA::JOB::Failure:
        return BDAErr_NothingToDo;
    case CMA::JOB::ModeError:
        here().dumpError("error : mode error...!\n");
        postMessageId(Message_Forbidden);
        break;
    case CMA::JOB::VoiceTypeError:
        here().dumpError("error : voice type error...!\n");
        postMessageId(Message_Forbidden);
        break;
    case CMA::JOB::EditCompareError:
        here().dumpError("error : edit/compare error...!\n");
        break;
    case CMA::JOB::NoSpace:
        here().dumpError("error : mixing voice full !\n");
        postMessageId(Message_MixingVoiceFull);
        break;
    default:
        here().dumpError("error : unknown jobTools check result ! [ JOB::Result = %d ]\n", result);
        postMessageId(Message_Error);
    }
    return BDAErr_Error;
}

void BulkDumpAssistant::refuse(MessageId id)
{
    postMessageId(id);
    initialize();
}

void BulkDumpAssistant::initialize()
{
    UDebug::dumpDummy("--> Initialize BDA!!!\n");
    m_state.temporaryModel.reset();
    m_table.resetHeader();
}

void BulkDumpAssistant::postMessageId(MessageId id)
{
    closeMessageId();
    if (id == Message_Storing)
        m_tools.getAdditionalModel().dialogResult.param8.setValue(0, CMA::AdditionalDialogResultParam8::kExecute, true);
    m_messages.setId(id);
    m_messageId = id;
}

void BulkDumpAssistant::closeMessageId()
{
    if (m_messageId == Message_Storing || m_messageId == Message_Receiving || m_messageId == Message_Sending)
        m_messages.setId(m_messageId + 1);
    m_messageId = Message_None;
}

} // namespace BDA
