#pragma once

#include <memory>
#include <string>
#include <vector>

#include "cma/foundation/job_receiver.h"
#include "cma/foundation/received_control_tools.h"
#include "cma/model_updaters/core_model_server.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/updaters/send_message_tools.h"
#include "content_service/data.h"

namespace ContSrv {
class DataFile;
class WaveformData;
class WaveformFile;
class Work;
} // namespace ContSrv

namespace CMA {

// What jobs work with. The assistant has one; the bulk dump assistant and the framework use it, too.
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

    OutputControl& getOutputControl() { return m_output; }
    // Call it before you change the models: the group says who causes the change, and so what is sent (OutputGroup).
    // Afterwards, call resumeOutputMidi.
    void suspendOutputMidi(unsigned groupId = OutputGroup::Silent) { m_output.groupId.pushGroupId(groupId); }
    void resumeOutputMidi() { m_output.groupId.popGroupId(); }
    unsigned currentGroupId() const { return m_output.groupId.currentGroupId(); }
    bool isVoiceState() const { return m_output.generalState.isVoiceState(); }
    bool isMultiState() const { return m_output.generalState.isMultiState(); }
    bool isDemoState() const { return m_output.generalState.isDemoState(); }
    bool isActionActive(unsigned mask) const { return m_output.actionState.isActionActive(mask); }

    // Mark the multi or a part's voice as stored or as edited.
    void clearMultiEditMark() { markMulti(EditMode_Stored); }
    void setMultiEditMark() { markMulti(EditMode_Edited); }
    void clearPartEditMark(unsigned part) { markPart(part, EditMode_Stored); }
    void setPartEditMark(unsigned part) { markPart(part, EditMode_Edited); }

    void turnoffAllInsertionSwitch() { getMultiModel().insertionSwitchAllOff(); }
    void turnoffAllArpeggioSwitch();
    void turnoffMultiMutoSoloSwitch();
    void turnoffVoiceMutoSoloSwitch(unsigned part);
    void turnoffAssignableFuncSwitch(unsigned part);
    void resetControllers();
    // Resets the controllers of one part, or of all. With restore, it only sends the setting "Controller Reset" again.
    void changeoverControllerReset(unsigned char part, bool restore);
    void changeoverControllerReset(bool restore);

    // Ask the client that plays to stop. If there is none, they do nothing.
    void setClientPort(EvtSrv::EventPort* port, unsigned client);
    bool hasClientPort() const { return m_clientPort; }
    void notifyStopAll() { askClient(EvtTyp_StopAll); }
    void notifyStopArpeggio() { askClient(EvtTyp_StopArpeggio); }

    // Tell the device that a sound or the settings were stored, loaded or initialised here.
    void sendStoreCommand(unsigned char part, unsigned char bankLsb, unsigned char program);
    void sendSystemStoreCommand();
    void sendMixStoreCommand() { m_messages.sendRemoteCommand4(); }
    void sendVoiceInitCommand();
    SendMessageTools& getSendMessageTools() { return m_messages; }

    // Contents (content_tools.cpp).

    static unsigned getVoiceContentNumber(unsigned char msb, unsigned char lsb, unsigned char program)
    {
        return msb << 16 | lsb << 8 | program;
    }
    // The bank is a place in voiceBankSelTable.
    static unsigned getVoiceContentNumber(unsigned bank, unsigned char program);
    unsigned getPlayedVoiceNumber(unsigned part);
    // The content number of a multi. Its MSB is always the same, and the bank is a place in multiBankSelTable.
    static unsigned getPerfContentNumber(unsigned char msb, unsigned char lsb, unsigned char program);
    static unsigned getPerfContentNumber(unsigned bank, unsigned char program);
    static bool isDrumVoiceContent(unsigned number);

    JOB::Result getVoiceContentName(unsigned number, std::string& name);
    // Kind 0 is the factory's, kind 1 the user's.
    JOB::Result getWaveformContentName(unsigned number, unsigned kind, std::string& name);
    JOB::Result getArpeggioContentName(unsigned number, unsigned kind, std::string& name);
    // Takes any number that a part can choose.
    JOB::Result getArpeggioContentName(unsigned number, std::string& name);
    std::string getContentName(VoiceParameterModel& voice); // with the voice's categories
    // Give a stored content the name of the voice with its categories, or the name of the live multi.
    JOB::Result setVoiceContentName(unsigned number, VoiceParameterModel& voice);
    JOB::Result setPerformanceContentName(unsigned number);
    JOB::Result setTemplateName(unsigned number);
    // Give a stored content this name and these categories.
    JOB::Result setVoiceContentName(unsigned number, std::string name, unsigned main1, unsigned sub1, unsigned main2,
                                    unsigned sub2);
    JOB::Result setPerformanceContentName(unsigned number, std::string name, unsigned main, unsigned sub);
    JOB::Result setTemplateName(unsigned number, const std::string& name);
    // Finds the last voice for samples in a group of 128.
    JOB::Result getLastSampleVoiceNumber(unsigned group, unsigned& number);

    // Replace a content as a whole, in four steps: open its file, catch the data and change them, release the data into
    // the file, and close it. Null: the file can't be opened.
    ContSrv::DataFile* openContentDataFile(const char* path, unsigned openMode);
    ContSrv::DataFile* openContentDataFile(ContSrv::_ContType type, unsigned number, unsigned openMode);
    ContSrv::Data* catchContentData(ContSrv::DataFile* file);
    JOB::Result releaseContentData(ContSrv::DataFile* file, ContSrv::Data* data);
    JOB::Result closeContentDataFile(ContSrv::DataFile* file);
    // Take all steps at once. They return null for a content that is missing or empty.
    std::unique_ptr<ContSrv::Data> loadContent(const char* path);
    std::unique_ptr<ContSrv::Data> loadContent(ContSrv::_ContType type, unsigned number);
    JOB::Result storeContent(ContSrv::_ContType type, unsigned number, std::unique_ptr<ContSrv::Data> data);
    JOB::Result checkWaveformContent(unsigned number);
    // The same four steps for the user's waveforms.
    ContSrv::WaveformFile* openWaveformDataFile(unsigned number, unsigned openMode);
    ContSrv::WaveformData* catchWaveformData(ContSrv::WaveformFile* file);
    JOB::Result releaseWaveformData(ContSrv::WaveformFile* file, ContSrv::WaveformData* data);
    JOB::Result closeWaveformDataFile(ContSrv::WaveformFile* file);

    // Voice numbers may be ContSrv::ContentNumber_All.
    JOB::Result copyMixingVoice(ContSrv::_ContType type1, unsigned number1, unsigned voice1, ContSrv::_ContType type2,
                                unsigned number2, unsigned voice2);
    JOB::Result copyMixingVoiceAll(ContSrv::_ContType type1, unsigned number1, ContSrv::_ContType type2,
                                   unsigned number2);
    JOB::Result removeMixingVoice(ContSrv::_ContType type, unsigned number, unsigned voice);
    // notify: tells the user that there is no room.
    JOB::Result checkMixingVoiceStoreSpace(bool notify);
    JOB::Result checkPresenceOfMixVoiceContent(unsigned number);
    void setCurrentMultiNumber(unsigned number);

    // Settings that parts and their voices share (part_voice_settings.cpp).

    // Call it before a part's voice is stored: it copies the part's settings into the voice.
    void copyPartParametersToVoice(unsigned part);
    // Sets the part up for a voice that was just loaded into it. In a multi, the part takes over settings of the voice:
    // always those for playing, and those of the sound only if a switch of the part says so. While a multi is loaded,
    // the part takes none, since the multi brings its own.
    void sendPartVoiceSetup(unsigned part);
    void applyVoiceToPart(unsigned part); // without telling the device
    static void applyVoice(const VoiceParameterModel& voice, ModelParams<unsigned char>& settings, bool takesSound);

    // Received bulk dumps (jobs/received_bulk.cpp) go into a temporary model first.

    TemporaryCoreModel* createTemporaryModel();
    void destroyTemporaryModel(TemporaryCoreModel* model);
    // These return null for a null model, and for a part that does not exist.
    MultiParameterModel* getTemporaryMultiModel(TemporaryCoreModel* model);
    VoiceParameterModel* getTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part);
    VoiceParameterModelMap* getTemporaryVoiceModels(TemporaryCoreModel* model);
    WaveParameterModel* getTemporaryWaveformModel(TemporaryCoreModel* model);
    ArpeggioParameterModel* getTemporaryArpeggioModel(TemporaryCoreModel* model);
    SystemParameterModel* getTemporarySystemModel(TemporaryCoreModel* model);
    MultiParameterModel* initTemporaryMultiModel(TemporaryCoreModel* model);
    VoiceParameterModel* initTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part, bool normal);
    VoiceParameterModelMap* initTemporaryVoiceModels(TemporaryCoreModel* model);
    WaveParameterModel* initTemporaryWaveformModel(TemporaryCoreModel* model);
    SystemParameterModel* initTemporarySystemModel(TemporaryCoreModel* model);
    ArpeggioParameterModel* initTemporaryArpeggioModel(TemporaryCoreModel* model);
    // single: only that part plays an arpeggio.
    ArpeggioParameterModel* initTemporaryArpeggioModel(TemporaryCoreModel* model, bool single, unsigned part,
                                                       bool normal);

    JOB::Result checkBulkCtrlTarget(unsigned char mid, unsigned char low);
    // Whether a block of that address may be taken now.
    JOB::Result checkModeForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char high, unsigned char mid,
                                              unsigned char low);
    JOB::Result loadForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low);
    JOB::Result storeForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low);

    // What the user is editing while the stored sound is heard: the multi, and each part's voice.
    ContSrv::Data& getCompareData() { return m_compareData; }
    ContSrv::Data& getPartCompareData(unsigned part) { return m_partCompareData.at(part); }

private:
    void markMulti(EditMode mode);
    void markPart(unsigned part, EditMode mode);
    void notifyControllerReset(bool restore);
    void askClient(JobEvent event);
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
