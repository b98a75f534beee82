#pragma once

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace CMA {

class JobTools;

namespace JOB {
enum Result : unsigned {
    NotExecuted = 0,
    Success = 1,
    Failure = 2,
    NotHandled = 15,
    FileError = 22,   // stored content cannot be opened
    NoInputData = 23, // no input, or no room for the answer
    InvalidArgument = 24,
    ModeError = 25,        // the device plays something else
    VoiceTypeError = 26,   // a bulk dump is for the other type of voice
    EditCompareError = 27, // the target is being compared or stored
    TargetOutOfRange = 28,
    ContentError = 29,
    NoSpace = 32, // no room for another mixing voice
};
}

// The events that start jobs.
enum JobEvent : unsigned {
    EvtTyp_GetInfoFromSystemModel = 0,
    EvtTyp_GetInfoFromMultiModel = 1,
    EvtTyp_GetInfoFromVoiceModel = 2,
    EvtTyp_GetInfoFromWaveModel = 3,
    EvtTyp_StoreOfSystem = 10,
    EvtTyp_StoreOfMix = 11,
    EvtTyp_StoreOfMixVoice = 12,
    EvtTyp_StoreOfVoice = 13,
    EvtTyp_ReflectOfSystem = 15,
    EvtTyp_ReflectOfMulti = 16,
    EvtTyp_ReflectOfVoice = 17,
    EvtTyp_ReflectOfWaveform = 18,
    EvtTyp_ReflectOfMultiAtPreStore = 19,
    EvtTyp_ReflectOfVoiceAtPreStore = 20,
    EvtTyp_ReflectOfMultiCommonBlock = 25,
    EvtTyp_ReflectOfMultiPartBlock = 26,
    EvtTyp_ReflectOfDemoCommonBlock = 27,
    EvtTyp_ReflectOfDemoPartBlock = 28,
    EvtTyp_RecallCompareOfMulti = 30,
    EvtTyp_RecallCompareOfVoice = 31,
    EvtTyp_RecallCompareOfMultiAtPreStore = 32,
    EvtTyp_RecallCompareOfVoiceAtPreStore = 33,
    EvtTyp_GetProgramNumberForAppointPart = 40,
    EvtTyp_UserWaveformReload = 50,
    EvtTyp_ExecInsEffAllOff = 60,
    EvtTyp_ExecArpSwAllOff = 61,
    // These two start no job: they go out to the client and ask it to stop playing.
    EvtTyp_StopAll = 71,
    EvtTyp_StopArpeggio = 72,
    EvtTyp_JobVoiceInit_Normal = 80,
    EvtTyp_JobVoiceInit_Drum = 81,
    EvtTyp_JobMixInit = 90,
    EvtTyp_JobSystemBulk = 100,
    EvtTyp_JobMixBulk = 101,
    EvtTyp_JobNormalVoiceBulk = 102,
    EvtTyp_JobDrumVoiceBulk = 103,
    EvtTyp_JobAllBulk = 104,
};

// One of the longer operations of the device model. It reads its input from the holder's current position. The holders
// may be null.
class KV_API JobReceiver {
public:
    JobReceiver(JobTools* tools, JobEvent event) : m_tools(tools), m_event(event) {}
    JobReceiver(const JobReceiver&) = delete;
    JobReceiver& operator=(const JobReceiver&) = delete;
    virtual ~JobReceiver() = default;

    JobEvent eventType() const { return m_event; }
    // Runs the job if the event is its own.
    JOB::Result receiveEvent(unsigned event, EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out)
    {
        return event == m_event ? execEvent(in, out) : JOB::NotHandled;
    }
    virtual JOB::Result execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*) { return JOB::NotExecuted; }

protected:
    JobTools* tools() const { return m_tools; }

private:
    JobTools* m_tools;
    JobEvent m_event;
};

// Sends a bulk dump of one kind. The bulk dump assistant derives from these and adds its jobs to the lists.
template <JobEvent event> class BulkJobBase : public JobReceiver {
public:
    explicit BulkJobBase(JobTools* tools) : JobReceiver(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*) override { return requestBulk(); }

protected:
    virtual JOB::Result requestBulk() = 0;
};

using JobSystemBulkBase = BulkJobBase<EvtTyp_JobSystemBulk>;
using JobMixBulkBase = BulkJobBase<EvtTyp_JobMixBulk>;
using JobNormalVoiceBulkBase = BulkJobBase<EvtTyp_JobNormalVoiceBulk>;
using JobDrumVoiceBulkBase = BulkJobBase<EvtTyp_JobDrumVoiceBulk>;
using JobAllBulkBase = BulkJobBase<EvtTyp_JobAllBulk>;

} // namespace CMA
