#pragma once

#include <array>
#include <memory>
#include <span>

#include "cma/foundation/job_receiver.h"
#include "cma/foundation/received_control_tools.h"
#include "cma/model_updaters/core_model_server.h"
#include "cma/updaters/updater_context.h"
#include "content_service/content_types.h"

namespace ContSrv {
class Work;
}

namespace CMA {

class AnxMonitorManagementTool;
class ContentsWork;
class JobTools;
class PhysicalControllers;
class StandardJobs;
class SystemExclusiveHolder;
class UpdaterWiring;

// Clients and jobs find the device model under this name.
inline constexpr const char* CmaEventPortName = "Port_CoreModelandAssistant";
// The port of a client that plays sounds. It is asked to stop before another sound is loaded.
inline constexpr const char* CmaToMmsEventPortName = "Port_CmaToMms";

// The device model at work. It owns the live models, turns their changes into device messages, takes what the
// device sends, and runs jobs.
//
// The model has no lock, and all that it sends goes through one buffer. Every caller (of values, names, images, jobs or
// received messages) must hold the recursive mutex of the memory interface; a second lock in here would deadlock with
// notifications.
class KV_API Assistant : public EvtSrv::EventPort, public AssistantRequests {
public:
    // With ownsBridge, the bridge is deleted at the end. The state machine may be null.
    Assistant(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification, SendMessageBridge* bridge,
              StmcSrv::StateMachine* stateMachine, bool ownsBridge);
    ~Assistant() override;

    MultiParameterModel& getMultiModel() { return m_models.getMultiModel(); }
    VoiceParameterModel& getVoiceModel(unsigned part) { return m_models.getVoiceModel(part); }
    VoiceParameterModelMap& getVoiceModels() { return m_models.getVoiceModels(); }
    WaveParameterModel& getWaveformModel() { return m_models.getWaveformModel(); }
    ArpeggioParameterModel& getArpeggioModel() { return m_models.getArpeggioModel(); }
    SystemParameterModel& getSystemModel() { return m_models.getSystemModel(); }
    AdditionalParameterModel& getAdditionalModel() { return m_models.getAdditionalModel(); }
    InsertionUnitManagementTool& getInsertionUnitTool() { return m_models.getInsertionUnitTool(); }

    OutputControl& getOutputControl() { return m_output; }
    SendMessageBridge& getSendMessageUnit() { return m_output.bridge; }
    SendMessageTools& getSendMessageTools() { return m_messages; }
    JobTools* getJobTools() { return m_jobTools.get(); }
    ContSrv::Work* getWork();

    StmcSrv::StateType currentState() const { return m_output.generalState.currentState(); }
    bool isStateVoice() const { return m_output.generalState.isVoiceState(); }
    bool isStateMulti() const { return m_output.generalState.isMultiState(); }
    bool isStateDemo() const { return m_output.generalState.isDemoState(); }
    // Ends what plays and sets up the new state. The second argument is the state above it.
    void changeState(StmcSrv::StateType state, StmcSrv::StateType parentState);
    // Switches the updaters on or off that correct values and load voices. Switch them off while you set many values of
    // the multi that belong together.
    void enableMultiParamCorrectAndProgramChange(bool enable);

    // Call it before you change the model: the group says who causes the change, and so what is sent (OutputGroup).
    // Afterwards, call resumeOutputMidi.
    void suspendOutputMidi(unsigned groupId) { m_output.groupId.pushGroupId(groupId); }
    void resumeOutputMidi() { m_output.groupId.popGroupId(); }
    unsigned currentGroupId() const { return m_output.groupId.currentGroupId(); }

    // The commands that pass a MIDI message on to the tone generator. Their last byte, the owner, says where the
    // message came from.
    static unsigned ownerIdFromGroupId(unsigned groupId);
    static unsigned tgiMidiCommand(unsigned groupId) { return 0x01000000 | ownerIdFromGroupId(groupId); }
    static constexpr unsigned tgiMidiCommandOfPhyController = 0x01000007;

    // The part that received controllers are for.
    unsigned char receivedPart() const { return m_receivedControl.receivedPart(); }
    void setReceivedPart(unsigned char part) { m_receivedControl.setReceivedPart(part); }
    // What has arrived of a part's bank select, by control changes and by system exclusive.
    BankSelectManagementTool& bankSelectTool(unsigned part) { return m_bankSelects[part & 0x0F]; }
    BankSelectManagementTool& secondBankSelectTool(unsigned part) { return m_sysExBankSelects[part & 0x0F]; }
    RegisterdParameterManagementTool& registeredParameterTool(unsigned part)
    {
        return m_registeredParameters[part & 0x0F];
    }

    // Measures again for the effect meters that are on, at about every 50th call. Call it regularly.
    void cycleAnxMonitoring();

    // Take a message from the device, or one that counts as such. NotHandled: it may be passed on.
    // receiveSystemExclusive always returns Success, and its last argument has no meaning.
    ModelSrv::_ModelResult receiveSystemExclusive(unsigned length, const unsigned char* message, unsigned groupId,
                                                  unsigned char = 0xFF);
    ModelSrv::_ModelResult receiveProgramChange(unsigned char channel, unsigned char program, unsigned groupId);
    ModelSrv::_ModelResult receiveControlChange(unsigned char control, unsigned char value, unsigned groupId,
                                                unsigned char channel) override;
    ModelSrv::_ModelResult receiveAfterTouch(unsigned char channel, unsigned char value);
    ModelSrv::_ModelResult receivePitchBend(unsigned char channel, unsigned char lsb, unsigned char msb,
                                            unsigned groupId);
    ModelSrv::_ModelResult receiveNoteOn(unsigned char, unsigned char, unsigned char, unsigned)
    {
        return ModelSrv::ModelResult_NotHandled;
    }
    ModelSrv::_ModelResult receiveNoteOff(unsigned char, unsigned char, unsigned char, unsigned)
    {
        return ModelSrv::ModelResult_NotHandled;
    }
    ModelSrv::_ModelResult receiveRealTimeMessage(unsigned char status, unsigned groupId);

    // Runs the job of the event. The answer begins with four bytes, the first of which is the job's result. Further
    // data follow them.
    EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder* out) override;
    void receiveConnection(const char* client, EvtSrv::MemoryHolder* payload) override;
    // Appends the job that the event starts; false when there is none.
    bool getJobReceiver(unsigned event, std::vector<JobReceiver*>& receivers);
    // The bulk dump jobs. They belong to the code that adds them, and must outlive their last use.
    std::vector<JobReceiver*>& getBulkReceiver() { return m_bulkJobs; }

private:
    JobReceiver* findJob(unsigned event);
    void showJobResult(unsigned char execute);
    void receiveDeviceMessage(std::span<const unsigned char> message, unsigned groupId);
    void receiveUniversalMessage(std::span<const unsigned char> message);
    void switchGmModeOn();
    bool receives(unsigned char channel, unsigned receiveSwitch);
    void leaveVoiceState();
    void leaveMultiState();
    void enterVoiceState();
    void enterMultiState();

    std::unique_ptr<SendMessageBridge> m_ownedBridge;
    CoreModelServer m_models;
    OutputControl m_output;
    RecevedMidiCtrlManagementTool m_receivedControl;
    SendMessageTools m_messages{m_output, m_receivedControl};
    std::array<BankSelectManagementTool, 16> m_bankSelects;
    std::array<BankSelectManagementTool, 16> m_sysExBankSelects;
    std::array<RegisterdParameterManagementTool, 16> m_registeredParameters;
    unsigned m_client = NoClient;

    std::unique_ptr<ContentsWork> m_work;
    std::unique_ptr<JobTools> m_jobTools;
    std::unique_ptr<StandardJobs> m_jobs;
    std::vector<JobReceiver*> m_bulkJobs;
    UpdaterContext m_context{m_output, m_models, m_messages, *this};
    std::unique_ptr<UpdaterWiring> m_updaters;
    std::unique_ptr<PhysicalControllers> m_controllers;
    std::unique_ptr<SystemExclusiveHolder> m_received;
    std::array<std::unique_ptr<AnxMonitorManagementTool>, 2> m_effectMeters;
};

} // namespace CMA
