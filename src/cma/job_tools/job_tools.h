#pragma once

#include <memory>
#include <string>
#include <vector>

#include "cma/assistant/received_control_tools.h"
#include "cma/assistant/send_message_tools.h"
#include "cma/jobs/job_receiver.h"
#include "cma/models/core_model_server.h"
#include "cma/models/temporary_core_model.h"
#include "content_service/data.h"

namespace ContSrv {
class DataFile;
class Work;
} // namespace ContSrv

namespace CMA {

// What jobs work with. The assistant has one; the bulk dump assistant and the framework use it, too.
//
// Node images: a section is a 32-bit size and that many bytes, the image of one node with all below it. A multi's
// content and a voice's content are sections in a fixed order, see node_images.cpp.
class KV_API JobTools {
public:
    JobTools(CoreModelServer& models, OutputControl& output, SendMessageTools& messages,
             RecevedMidiCtrlManagementTool& receivedControl, ContSrv::Work& work, EvtSrv::EventPortManager* manager);
    JobTools(const JobTools&) = delete;
    JobTools& operator=(const JobTools&) = delete;
    virtual ~JobTools();

    // The live models. Parts count modulo 16.
    CoreModel& getCoreModel() { return m_models; }
    MultiParameterModel& getMultiModel() { return m_models.getMultiModel(); }
    VoiceParameterModel& getVoiceModel(unsigned part) { return m_models.getVoiceModel(part & 0x0F); }
    VoiceParameterModelMap& getVoiceModels() { return m_models.getVoiceModels(); }
    WaveParameterModel& getWaveformModel() { return m_models.getWaveformModel(); }
    ArpeggioParameterModel& getArpeggioModel() { return m_models.getArpeggioModel(); }
    SystemParameterModel& getSystemModel() { return m_models.getSystemModel(); }
    AdditionalParameterModel& getAdditionalModel() { return m_models.getAdditionalModel(); }

    // Output control (output_control_tools.cpp).

    // Whoever changes the models says so, see OutputGroup. Every call needs its resumeOutputMidi.
    void suspendOutputMidi(unsigned groupId = OutputGroup::Silent) { m_output.groupId.pushGroupId(groupId); }
    void resumeOutputMidi() { m_output.groupId.popGroupId(); }
    unsigned currentGroupId() const { return m_output.groupId.currentGroupId(); }
    GroupIdManagementTool& getGroupIdTool() { return m_output.groupId; }
    const GeneralStateManagementTool& getGeneralState() const { return m_output.generalState; }
    bool isVoiceState() const { return m_output.generalState.isVoiceState(); }
    bool isMultiState() const { return m_output.generalState.isMultiState(); }
    bool isDemoState() const { return m_output.generalState.isDemoState(); }

    // Actions that updaters take notice of. Switch off only what is on.
    void setMultiReflectAction(bool on) { markAction(Action::MultiReflect, on); }
    void setVoiceReflectAction(bool on) { markAction(Action::VoiceReflect, on); }
    void setBulkTransmissionAction(bool on) { markAction(Action::BulkTransmission, on); }
    bool isMultiReflectAction() const { return m_output.actionState.isActionActive(Action::MultiReflect); }

    // Whether the multi or a part's voice counts as edited.
    void clearMultiEditMark();
    void setMultiEditMark();
    void clearPartEditMark(unsigned part);
    void setPartEditMark(unsigned part);

    void turnoffAllInsertionSwitch();
    void turnoffAllArpeggioSwitch();
    void turnoffMultiMutoSoloSwitch();
    void turnoffVoiceMutoSoloSwitch(unsigned part);
    void turnoffAssignableFuncSwitch(unsigned part);
    void turnoffAssignableFuncSwitch();
    // Resets the controllers of one part or of all; restore makes the device follow its own setting again.
    void changeoverControllerReset(unsigned part, bool restore);
    void changeoverControllerReset(bool restore);

    // The client that plays. Without one the notifications do nothing.
    void setClientPort(EvtSrv::EventPort* port, unsigned client);
    bool hasClientPort() const { return m_clientPort != nullptr; }
    void notifyStopAll(bool waitForReply, EvtSrv::MemoryHolder* input = nullptr);
    void notifyStopArpeggio(bool waitForReply = false, EvtSrv::MemoryHolder* input = nullptr);

    // Tell the device to do the same.
    void sendStoreCommand(unsigned char first, unsigned char second, unsigned char third);
    void sendSystemStoreCommand();
    void sendMixStoreCommand();
    void sendVoiceInitCommand();
    void sendTgParameter(unsigned char first, unsigned char second, unsigned value);

    // Contents (content_tools.cpp).

    static unsigned getVoiceContentNumber(unsigned char msb, unsigned char lsb, unsigned char program)
    {
        return msb << 16 | lsb << 8 | program;
    }
    // By the bank's place in voiceBankSelTable.
    static unsigned getVoiceContentNumber(unsigned bank, unsigned char program);
    static bool isDrumVoiceContent(unsigned number);

    JOB::Result getVoiceContentName(unsigned number, std::string& name);
    // Kind 1 for the user's, kind 0 for the factory's.
    JOB::Result getWaveformContentName(unsigned number, unsigned kind, std::string& name);
    JOB::Result getArpeggioContentName(unsigned number, unsigned kind, std::string& name);
    // Any number that a part can choose.
    JOB::Result getArpeggioContentName(unsigned number, std::string& name);
    // Give a stored content the name of the voice, with its categories, or of the live multi.
    JOB::Result setVoiceContentName(unsigned number, VoiceParameterModel& voice);
    JOB::Result setTemplateName(unsigned number);

    // Open the file, catch its data, work on them, release them into the file, close it: what stands in the file then
    // replaces its old contents as a whole. Null when the file cannot be had.
    ContSrv::DataFile* openContentDataFile(const char* path, unsigned openMode);
    ContSrv::DataFile* openContentDataFile(ContSrv::_ContType type, unsigned number, unsigned openMode);
    ContSrv::Data* catchContentData(ContSrv::DataFile* file);
    JOB::Result releaseContentData(ContSrv::DataFile* file, ContSrv::Data* data);
    JOB::Result closeContentDataFile(ContSrv::DataFile* file);
    // All steps at once. Null for a content that is missing or empty.
    std::unique_ptr<ContSrv::Data> loadContent(ContSrv::_ContType type, unsigned number);
    JOB::Result storeContent(ContSrv::_ContType type, unsigned number, std::unique_ptr<ContSrv::Data> data);
    JOB::Result checkWaveformContent(unsigned number);

    // Voice numbers may be ContSrv::ContentNumber_All.
    JOB::Result copyMixingVoice(ContSrv::_ContType type1, unsigned number1, unsigned voice1, ContSrv::_ContType type2,
                                unsigned number2, unsigned voice2);
    JOB::Result copyMixingVoiceAll(ContSrv::_ContType type1, unsigned number1, ContSrv::_ContType type2,
                                   unsigned number2);
    JOB::Result removeMixingVoice(ContSrv::_ContType type, unsigned number, unsigned voice);
    // With notify, the user hears that there is no room.
    JOB::Result checkMixingVoiceStoreSpace(bool notify);
    JOB::Result checkPresenceOfMixVoiceContent(unsigned number);
    void setCurrentMultiNumber(unsigned number);

    // Single node images (node_images.cpp).

    void writeNodeImage(ContSrv::Data& data, ModelSrv::ModelPart& node);
    // False when the section is damaged or of another size than the node's: nothing has changed then.
    bool readNodeImage(ContSrv::Data& data, ModelSrv::ModelPart& node, bool notify = true);
    bool skipSection(ContSrv::Data& data);
    // As long as the node's image, but empty: nobody reads it.
    void reserveNodeSection(ContSrv::Data& data, ModelSrv::ModelPart& node);
    // What a mixing voice's content consists of.
    enum class Section {
        VoiceCommon = 0,
        Reverb = 1,
        Chorus = 2,
        Insertion = 3,
        PartEq = 4,
        ArpeggioCommon = 9,
        ArpeggioPart = 10,
        Element = 11
    };
    bool seekContentSection(ContSrv::Data& data, Section section, unsigned element = 0);

    // Load one node of the live models, with what its loading needs around it. They answer as readNodeImage.
    bool readReverbImage(ContSrv::Data& data, unsigned part);
    bool readChorusImage(ContSrv::Data& data, unsigned part);
    bool readMultiInsertionImage(ContSrv::Data& data);
    bool readMasterEqImage(ContSrv::Data& data);
    bool readMasterEffectImage(ContSrv::Data& data);
    bool readVoiceCommonImage(ContSrv::Data& data, unsigned part);
    bool readVoiceElementImage(ContSrv::Data& data, unsigned part, unsigned element);
    bool readVoiceInsertionImage(ContSrv::Data& data, unsigned part);
    bool readAuditionImage(ContSrv::Data& data, unsigned part);

    // Whole contents (content_images.cpp). The data stand at their start afterwards.

    JOB::Result writeMultiContentImage(TemporaryCoreModel* model, ContSrv::Data& data, unsigned partSum);
    JOB::Result writeMixingVoiceImage(TemporaryCoreModel* model, ContSrv::Data& data, unsigned part);
    JOB::Result readTemporaryMixingVoiceImage(TemporaryCoreModel* model, ContSrv::Data& data, unsigned part);

    // Initialise live nodes, or send them to the device as they are (node_refresh.cpp). With data, the refresh skips
    // one section of them.

    void enablePartUpdaters(bool enable);
    void enableElementUpdaters(bool enable);
    void initializeReverb();
    void initializeChorus();
    void initializeVoiceCommon(unsigned part, unsigned char voiceType);
    void initializeVoiceInsertion(unsigned part);
    // Without withWave the element keeps its waveform.
    void initializeVoiceElement(unsigned part, unsigned element, bool withWave);
    void resendReverb();
    void resendChorus();
    void resendVoiceCommon(unsigned part);
    void resendVoiceInsertion(unsigned part);
    void resendVoiceElement(unsigned part, unsigned element);

    // Parts and their voices (part_voice_settings.cpp): both have some settings, which must agree.

    void copyPartParametersToVoice(unsigned part);
    void copyPartParametersToDrumVoice(unsigned part);
    void sendPartVoiceSetup(unsigned part);

    // Received bulk dumps (received_bulk.cpp) go into a temporary model first.

    TemporaryCoreModel* createTemporaryModel();
    void destroyTemporaryModel(TemporaryCoreModel* model);
    // Null for a null model, and for a part that does not exist.
    MultiParameterModel* getTemporaryMultiModel(TemporaryCoreModel* model);
    VoiceParameterModel* getTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part);
    ArpeggioParameterModel* getTemporaryArpeggioModel(TemporaryCoreModel* model);
    SystemParameterModel* getTemporarySystemModel(TemporaryCoreModel* model);
    MultiParameterModel* initTemporaryMultiModel(TemporaryCoreModel* model);
    VoiceParameterModel* initTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part, bool normal);
    SystemParameterModel* initTemporarySystemModel(TemporaryCoreModel* model);
    ArpeggioParameterModel* initTemporaryArpeggioModel(TemporaryCoreModel* model);
    // With single, only that part plays an arpeggio.
    ArpeggioParameterModel* initTemporaryArpeggioModel(TemporaryCoreModel* model, bool single, unsigned part,
                                                       bool normal);

    JOB::Result checkBulkCtrlTarget(unsigned char mid, unsigned char low);
    // Whether a block of that address may be taken now.
    JOB::Result checkModeForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char high, unsigned char mid,
                                              unsigned char low);
    JOB::Result loadForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low);
    JOB::Result storeForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low);

    // What is being edited while the stored sound is heard: the multi, and each part's voice.
    ContSrv::Data& getCompareData() { return m_compareData; }
    ContSrv::Data& getPartCompareData(unsigned part) { return m_partCompareData.at(part); }

private:
    void markAction(unsigned action, bool on)
    {
        on ? m_output.actionState.setAction(action) : m_output.actionState.toggleAction(action);
    }
    JOB::Result checkVoiceBlock(bool drum);
    JOB::Result storeTemporaryVoiceContent(TemporaryCoreModel& model, unsigned number);
    JOB::Result reflectTemporaryVoice(TemporaryCoreModel& model, unsigned part);
    JOB::Result reflectTemporaryMulti(TemporaryCoreModel& model);

    CoreModelServer& m_models;
    OutputControl& m_output;
    SendMessageTools& m_messages;
    RecevedMidiCtrlManagementTool& m_receivedControl;
    ContSrv::Work& m_work;
    EvtSrv::EventPortManager* m_manager;
    EvtSrv::EventPort* m_clientPort = nullptr;
    unsigned m_client = EvtSrv::EventPort::NoClient;
    ContSrv::Data m_compareData;
    std::vector<ContSrv::Data> m_partCompareData{16};
};

} // namespace CMA
