/*
 * Sends bulk dumps by building a bulk request and giving it to the program's own assistant on
 * DevicePort_Job. A single sound needs one such request. For the whole memory, requestBulk() only
 * sets a flag in the utility model; the updater on that flag starts or stops the run, and
 * allBulkLoop() then requests one address of m_requests with each call. So the flag in the model
 * is the switch, while m_isTransmitting and m_next follow it.
 */
#include "bulk-dump-assistant/bda/jobbulkbda.h"

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"

namespace BDA {

namespace {

// The requests for everything that the user can store, and for the end block.
std::vector<Address> makeAllRequests()
{
    using namespace DeviceAddress;
    struct Range {
        Address first;
        int midSum, lowSum;
    };
    constexpr Range ranges[] = {
        {kUserVoiceFiles[0], 3, 128}, {kUserDrumVoiceFile, 1, 32}, {kMultiVoiceFiles[0], 16, 128}, {kMultiFile, 1, 128},
        {kSettingsFile, 1, 1},        {kPresetFavorites[0], 8, 1}, {kUserFavorites[0], 3, 1},      {kGmFavorites, 1, 1},
        {kPresetDrumFavorites, 1, 1}, {kUserDrumFavorites, 1, 1},  {kGmDrumFavorites, 1, 1},       {kMemoryEnd, 1, 1},
    };
    std::vector<Address> requests;
    for (const Range& range : ranges) {
        // One loop counts through both parts of the address: with lowSum 128, i = 130 gives mid +
        // 1 and low + 2.
        for (int i = 0; i < range.midSum * range.lowSum; ++i)
            requests.push_back(range.first.plusMid(i / range.lowSum).plusLow(i % range.lowSum));
    }
    return requests;
}

} // namespace

std::optional<unsigned char> JobBulkTools::checkDeviceNumber()
{
    const auto deviceNumber = getSentDeviceNumber(m_tools);
    if (!deviceNumber) {
        UDebug::dumpDummy("device num is off.\n");
        m_messages.setId(Message_DeviceNumberOff);
    }
    return deviceNumber;
}

CMA::JOB::Result JobBulkTools::sendBulkReqToBDA(const Address& address)
{
    const auto deviceNumber = checkDeviceNumber();
    if (!deviceNumber)
        return CMA::JOB::Failure;
    const unsigned char request[] = {0xF0,        0x43,        static_cast<unsigned char>(0x20 | *deviceNumber),
                                     ModelId[0],  ModelId[1],  address.high,
                                     address.mid, address.low, 0xF7};
    // "Receive Bulk" keeps other devices from reading the memory, but not the user, so it is on during this request.
    auto& system = m_tools.getSystemModel().system.param8;
    const unsigned char receiveBulk = system.getValue(CMA::SystemParam8::kReceiveBulk);
    system.setValue(1, CMA::SystemParam8::kReceiveBulk, false);
    const BulkMsgType result = m_assistant.receiveBulkDump(request, sizeof(request), DevicePort_Job);
    // The old value comes back before the result is looked at, so the user's setting also survives
    // an error.
    system.setValue(receiveBulk, CMA::SystemParam8::kReceiveBulk, false);
    if (result == BulkMsg_BulkRequest)
        return CMA::JOB::Success;
    here().dumpError("Job Bulk Error !!!\n");
    return CMA::JOB::Failure;
}

JobAllBulkBDA::JobAllBulkBDA(const JobBulkTools& tools)
    : CMA::JobAllBulkBase(&tools.getJobTools()), m_bulkTools(tools), m_requests(makeAllRequests())
{
    getUtility().addUpdater(&m_flagUpdater, true, CMA::AdditionalUtilityParam8::kAllBulkTransmission);
}

JobAllBulkBDA::~JobAllBulkBDA()
{
    // The model must let go of the updater before this member is destroyed, or it would keep a
    // pointer to an object that is gone.
    getUtility().removeUpdater(&m_flagUpdater);
}

ModelSrv::ModelParameters<unsigned char>& JobAllBulkBDA::getUtility()
{
    return m_bulkTools.getJobTools().getAdditionalModel().utility.param8;
}

void JobAllBulkBDA::setAllBulkFlag(bool isOn)
{
    getUtility().setValue(isOn, CMA::AdditionalUtilityParam8::kAllBulkTransmission, true);
}

void JobAllBulkBDA::AllBulkFlagUpdater::update(ModelSrv::ModelPart*, unsigned char value, unsigned index)
{
    if (index != CMA::AdditionalUtilityParam8::kAllBulkTransmission)
        return;
    job.m_isTransmitting = value == 1;
    // Each start begins with the first address, even if the last run was stopped in the middle.
    job.m_next = 0;
    UDebug::dumpDummy("%s to transmit all bulk...\n", job.m_isTransmitting ? "start" : "finish");
}

CMA::JOB::Result JobAllBulkBDA::requestBulk()
{
    if (!m_bulkTools.checkDeviceNumber()) {
        // This also ends a run that is under way, as its next requests would get no device number
        // either.
        setAllBulkFlag(false);
        return CMA::JOB::Failure;
    }
    // An event during a run leaves the flag alone, because setting it again could send m_next back
    // to 0.
    if (!m_isTransmitting) {
        UDebug::dumpDummy("[ Execute Job All Bulk ]\n");
        setAllBulkFlag(true);
    }
    return CMA::JOB::Success;
}

void JobAllBulkBDA::allBulkLoop()
{
    if (!m_isTransmitting)
        return;
    const CMA::JOB::Result result = m_bulkTools.sendBulkReqToBDA(m_requests[m_next]);
    // An error costs only this address; the run goes on with the next one.
    if (result != CMA::JOB::Success)
        here().dumpError("error : all bulk send error ! [ CMA::JOB::Result = %d ]\n", result);
    if (++m_next == m_requests.size()) {
        UDebug::dumpDummy("finished to transmit all bulk...!\n");
        // By way of update() this also sets m_next back to 0, as m_requests.size() is no valid
        // index.
        setAllBulkFlag(false);
    }
}

} // namespace BDA
