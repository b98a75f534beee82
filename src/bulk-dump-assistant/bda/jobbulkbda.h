#pragma once

#include <vector>

#include "bulk-dump-assistant/bda/bulkmessage.h"
#include "cma/client/message_model.h"
#include "cma/job_tools/job_tools.h"
#include "include/device_address_names.h"

namespace BDA {

class BulkDumpAssistant;

// Makes the assistant answer a bulk request that comes from the program itself.
class JobBulkTools {
public:
    JobBulkTools(BulkDumpAssistant& assistant, CMA::JobTools& tools, CMA::MessageModelInterface& messages)
        : m_assistant(assistant), m_tools(tools), m_messages(messages)
    {
    }

    CMA::JOB::Result sendBulkReqToBDA(const Address& address);
    // Returns the device number. If it is off, the user is told.
    std::optional<unsigned char> checkDeviceNumber();
    CMA::JobTools& getJobTools() const { return m_tools; }

private:
    BulkDumpAssistant& m_assistant;
    CMA::JobTools& m_tools;
    CMA::MessageModelInterface& m_messages;
};

// Sends the sound that is being edited.
template <class Base, Address header> class JobEditBulkBDA : public Base {
public:
    explicit JobEditBulkBDA(const JobBulkTools& tools) : Base(&tools.getJobTools()), m_bulkTools(tools) {}

private:
    CMA::JOB::Result requestBulk() override { return m_bulkTools.sendBulkReqToBDA(header); }

    JobBulkTools m_bulkTools;
};

using JobNormalVoiceBulkBDA = JobEditBulkBDA<CMA::JobNormalVoiceBulkBase, DeviceAddress::kEditedVoiceHeader>;
using JobDrumVoiceBulkBDA = JobEditBulkBDA<CMA::JobDrumVoiceBulkBase, DeviceAddress::kEditedDrumVoiceHeader>;
using JobMixBulkBDA = JobEditBulkBDA<CMA::JobMixBulkBase, DeviceAddress::kEditedMultiHeader>;

// Sends all that is stored, one content with each call of allBulkLoop. Setting a parameter of the model starts and
// stops this.
class JobAllBulkBDA : public CMA::JobAllBulkBase {
public:
    explicit JobAllBulkBDA(const JobBulkTools& tools);
    ~JobAllBulkBDA() override;

    void allBulkLoop();

private:
    struct AllBulkFlagUpdater : ModelSrv::ModelUpdater<unsigned char> {
        explicit AllBulkFlagUpdater(JobAllBulkBDA& owner) : job(owner) {}
        void update(ModelSrv::ModelPart*, unsigned char value, unsigned index) override;

        JobAllBulkBDA& job;
    };

    CMA::JOB::Result requestBulk() override;
    ModelSrv::ModelParameters<unsigned char>& getUtility();
    void setAllBulkFlag(bool isOn);

    JobBulkTools m_bulkTools;
    std::vector<Address> m_requests;
    std::size_t m_next = 0;
    bool m_isTransmitting = false;
    AllBulkFlagUpdater m_flagUpdater{*this};
};

} // namespace BDA
