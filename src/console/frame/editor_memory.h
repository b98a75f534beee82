#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>

#include "cma/models/voice_banks.h"
#include "console/assistants/zeb_assistant.h"
#include "console/editing/choice_state.h"
#include "console/editing/compare_state.h"
#include "console/editing/edited_data.h"
#include "console/editing/leaf_state.h"
#include "console/editing/undo_state.h"
#include "console/frame/editor_state.h"
#include "console/library/stored_voice.h"
#include "console/name_map/value_address.h"
#include "console/ports/port_state.h"
#include "console/traffic/traffic_state.h"
#include "model_service/model_service_memory.h"

class CAsyncManager;
class CAutoSyncManager;
class CDataSyncManager;
class CIdentityRequest;
class CMidiPortNameManager;
class CMidiReceive;
class CMidiReceiveThread;
class CPreMidiReceiveThread;
class CSynchronousBulkSender;
class CTotalRecall;
class KnownDevice;
class QMouseEvent;
class QTranslator;
class SyncStarter;
class ZebQObject;
struct StoredPort;

namespace BDA {
struct VoiceBlock;
}

// The one memory interface of an editor: all parameters of the device, and everything that the framework offers. It
// builds itself when it is made and ends with its last reference.
//
// Every group of operations has its own source, named in front of it, and keeps its data in a state struct of its own.
class KV_API EditorMemory final : public ModelServiceMemory {
public:
    EditorMemory();

    // Start and end. frame/life_cycle.cpp
    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    ULONG AddRef() override;
    ULONG Release() override;
    HRESULT initialize() override;
    ZebQObject* applicationObject() const { return m_applicationObject; }
    const QString& rootPath() const { return m_rootPath; }
    CMidiReceive* receiver() const { return m_receiver.get(); }
    ZebAssistant* assistant() override;
    IMidiPortNameManager* portNameManager() override;

    // Values that the framework uses by itself.
    int value(ValueAddress address, int channel = 0)
    {
        return MAPI_getIndParam(address.element, address.parameter, static_cast<short>(channel), false, nullptr);
    }
    HRESULT setValue(ValueAddress address, int value, int channel = 0)
    {
        return MAPI_setIndParam(address.element, address.parameter, static_cast<short>(channel), value, 0xFFFFFFFF,
                                DefaultPostAction);
    }
    bool isOnline() { return value("kEditorState/kOnline") == Online; }
    int preference(int id); // as a number, 0 without preferences

    // Changes of the device model, and what follows them. editing/leaf_updates.cpp
    void updateLeaf(ModelSrv::ModelPart* block, int leaf) override;
    void refreshLeaf(ModelSrv::ModelPart* block) override;
    TMemLeaf leafFromAddress(short element, short parameter, short channel) override;
    LeafState& leafState() { return m_leaves; }
    void setArpeggiosChooseVoices(bool on) override;
    HRESULT addTypeChangeListener(void* key, QObject* receiver, const char* slot) override;
    HRESULT removeTypeChangeListener(void* key) override;

    // Undo and redo. editing/undo.cpp
    bool parameterWidgetEvent(QObject* object, QEvent* event); // true when the event is done with
    void beginNewUndoStep() { m_undo.lastTurned = {}; }
    HRESULT MAPI_performUndoRedo(bool undo) override;
    HRESULT MAPI_save4undo(TMemProxy* proxy) override;
    HRESULT MAPI_pushUndoObject(QBuffer* record) override;
    HRESULT MAPI_flushUndoBuffers() override;
    void dropUndoStepsOf(EditedData data); // of the multi without its voices
    bool pushUndoBuffer(QBuffer* record, bool toUndo, bool clearRedo, int reserved) override;
    HRESULT canUndoRedo(bool undo) override;
    HRESULT connectPerformedUndoRedo(QObject* receiver, const char* slot) override;
    HRESULT connectUpdateUndoRedoStatus(QObject* receiver, const char* slot) override;

    // Texts of values, and how widgets behave. editing/display_texts.cpp
    HRESULT MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value, int b,
                                          short element, short parameter) override;
    int effectParamAttribute(short element, short parameter, short channel, int index) override;
    bool MAPI_guideMode() override;
    KnobMode MAPI_knobMode() override;
    SliderMode MAPI_sliderMode() override;
    int MAPI_wheelMode() override;

    // Binding a page to the part, element and further offset being edited. editing/edit_context.cpp
    HRESULT assignProxyChannel(TMemProxy* proxy, int elementOffset, int parameterOffset, short channel) override;
    HRESULT assignEditContext(QObject* root, int channel, int elementOffset, int parameterOffset) override;
    HRESULT assignElementContext(QObject* root, int element) override;
    HRESULT assignPartContext(QObject* root, int part) override;
    HRESULT assignPartElementContext(QObject* root, int part, int element) override;
    HRESULT assignPartElementContext2(QObject* root, int part, int element) override;

    // Whole blocks as bytes. editing/images.cpp
    HRESULT getMultiData(QByteArray* image) override;
    HRESULT setMultiData(const QByteArray& image) override;
    HRESULT getMultiPartData(QByteArray* image, int part) override;
    HRESULT setMultiPartData(const QByteArray& image, int part) override;
    HRESULT getPartVoiceParams(QByteArray* image, int part) override;
    HRESULT setPartVoiceParams(const QByteArray& image, int part) override;
    HRESULT getArpeggioData(QByteArray* image) override;
    HRESULT setArpeggioData(const QByteArray& image) override;
    HRESULT getArpeggioPartData(QByteArray* image, int part) override;
    HRESULT setArpeggioPartData(const QByteArray& image, int part) override;
    HRESULT getArpeggioPartData2(QByteArray* image, int part) override;
    HRESULT setArpeggioPartData2(const QByteArray& image, int part) override;
    HRESULT getPartVoiceData(QByteArray* image, int part) override;
    HRESULT setPartVoiceData(const QByteArray& image, int part) override;
    HRESULT readContentData(QByteArray* data, int bankIndex, int number) override;
    HRESULT writeContentData(const char* name, const QByteArray& data, int bankIndex, int number) override;

    // Compare, and the data of the mode that is not shown. editing/compare.cpp
    ModeImages soundOfMode(bool voiceMode); // as it is heard, or kept meanwhile; empty before it was shown
    HRESULT resetCompareData() override;
    HRESULT resetPartCompareData(int part) override;
    HRESULT setCompare(bool on) override;
    HRESULT setPartCompare(int part, bool on) override;
    HRESULT cancelPartCompare(int part) override;
    bool isComparing() const { return m_compare.mixingCompareOn || m_compare.voiceCompareOn; }
    void endCompare();                      // any, with the user's own sound
    ModeImages imagesBeforeCompare() const; // what its end brings back; empty where nothing was replaced
    HRESULT getPartCompareData(int part, QByteArray* image) override;
    HRESULT setPartCompareData(int part, const QByteArray& image) override;
    HRESULT getMultiCompareData(QByteArray* image) override;
    HRESULT setMultiCompareData(const QByteArray& image) override;
    HRESULT getArpeggioCompareData(QByteArray* image) override;
    HRESULT setArpeggioCompareData(const QByteArray& image) override;
    bool isVoiceEdited(int part) override;
    bool isVoiceMode() override;
    bool hasCompareData() override;
    HRESULT getCompareReferenceMulti(QByteArray* image) override;
    HRESULT setCompareReferenceMulti(const QByteArray& image) override;
    HRESULT getCompareReferenceArpeggio(QByteArray* image) override;
    HRESULT setCompareReferenceArpeggio(const QByteArray& image) override;
    HRESULT getCompareReferenceVoice(QByteArray* image, int index) override;
    HRESULT setCompareReferenceVoice(const QByteArray& image, int index) override;

    // Trying out the sounds of a library. editing/choice.cpp
    HRESULT beginChoice(Choice kind, int part, std::unique_ptr<QBuffer> step) override;
    HRESULT chooseVoice(int part, int msb, int lsb, int program) override;
    bool hasChoice() override;
    void keepChoice() override;
    HRESULT playOwnProgram() override;
    HRESULT giveUpChoice() override;
    ModeImages imagesBeforeChoice(); // as imagesBeforeCompare
    KnownDevice::Hashes storedBeforeChoice();
    void playStoredVoice(int part, const ProgramOfPart& program);

    // The device sends the sound that it plays, which may be another one. editing/sound_of_device.cpp
    void expectSoundOfDevice();
    bool expectsSoundOfDevice();
    bool takeSoundOfDevice(bool isWhole); // whether a compare has ended with it, of which the windows must hear
    void endCompareOfVoice(int part);
    void expectVoiceOfDevice(int part); // with the settings that it brings along
    // What was heard just before is empty when nobody has asked for the voice.
    void takeVoiceOfDevice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio);

    // Voice mode and multi mode. editing/mode_switch.cpp
    bool setEditorMode(int mode); // 0 voice, any other multi
    bool loadModeInitialProgram();
    void clearCompareReferenceStore();
    void clearHiddenEditFlags(); // of the mode that is not shown
    HRESULT applyStartupMode() override;

    // Defaults and initial sounds. editing/initialising.cpp
    HRESULT resetParamToDefault(short element, short parameter, short channel) override;
    bool resetMicroTuning(int number) override;
    bool resetAllMicroTunings() override;
    HRESULT initializeControllerAssignments() override;
    HRESULT clearEffectBypass() override;
    void initializeAfterStart() override;
    HRESULT initializeMixing(int kind, int a, int b, const char partFlags[16], const char audioInputFlags[2],
                             bool initOutputs, bool fromInitialTemplate, int templateNumber) override;
    HRESULT initializePartNormalVoice(int part, int a, int b, int c, const char elementFlags[8]) override;
    HRESULT initializePartDrumVoice(int part, int a, int b, int c, const char keyFlags[73]) override;
    HRESULT initializeNewSession() override;

    // Storing sounds, and loading them from presets and files. library/storing.cpp
    void userVoicesChanged(int bankIndex);            // here, and in the device when the editor is online
    void userVoiceWritten(int bankIndex, int number); // which the device gets with sendQueuedContent()
    HRESULT storeGlobal() override;
    void globalStoredAtPanel();
    HRESULT storeMixing() override;
    StoredVoice storedVoice(const VoiceSlot& place);
    bool isUnused(const VoiceSlot& place) override; // byte by byte as the factory leaves it
    // The device's own voice takes a place where nobody has made one here.
    bool fetchMissingVoice(const VoiceSlot& place);
    void takeMissingVoice(const VoiceSlot& place, const StoredVoice& voice);
    HRESULT mayReplaceVoices(const QList<VoiceChange>& changes) override;
    HRESULT mayReplacePartVoice(int part) override;
    HRESULT storePartVoice(int part, int bankIndex, int program) override;
    HRESULT storeVoice(int bankIndex, int program) override;
    HRESULT loadMixingContent(const QByteArray& data, int number) override;
    HRESULT loadPresetMulti(int bank, int number) override;
    HRESULT contentNames(const QByteArray& data, QStringList* names) override;
    HRESULT importFileEntries(const QString& path, std::map<unsigned int, std::string>* entries) override;
    HRESULT importFileEntry(const QString& path, int number, QByteArray* data) override;

    // As the device tells it. library/voice_blocks.cpp
    QByteArray toldOfVoice(const ByteImage& voice);
    std::optional<StoredVoice> voiceOfBlocks(const VoiceSlot& place, const std::vector<BDA::VoiceBlock>& blocks);

    // A user's voice is replaced or renamed while parts play it. library/played_voices.cpp
    bool replaceVoice(const ProgramOfPart& program,
                      const std::function<bool()>& write); // the answer is that of "write"
    bool replaceVoices(std::vector<ProgramOfPart> programs, bool byTransfer, const std::function<bool()>& write);
    bool playsOtherVersion(int part, const VoiceSlot& place); // than is stored here
    HRESULT renameVoice(int bankIndex, int program, const QString& name) override;

    // Banks, categories and library lists. library/content_names.cpp
    ByteImage readFavoriteFile();
    void writeFavoriteFile(const ByteImage& bytes);
    HRESULT bankIndexFromBankSelect(int msb, int lsb, int* index) override;
    HRESULT bankSelectFromBankIndex(int index, int* msb, int* lsb) override;
    HRESULT bankName(int index, QString* name) override;
    HRESULT bankShortName(int index, QString* name) override;
    HRESULT partVoiceDisplayString(int part, QString* text) override;
    HRESULT voiceName(int bankIndex, int program, QString* name) override;
    HRESULT voiceList(TBankedNames* list) override;
    HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite) override;
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second) override;
    HRESULT clearAllFavorites() override;
    HRESULT voiceMainCategoryName(int index, QString* name) override;
    HRESULT voiceSubCategoryName(int main, int sub, QString* name) override;
    HRESULT voiceMainCategoryShortName(int index, QString* name) override;
    HRESULT arpeggioBankName(int index, QString* name) override;
    HRESULT arpeggioName(int number, QString* name) override;
    HRESULT arpeggioList(TNames* list) override;
    HRESULT arpeggioMainCategoryName(int index, QString* name) override;
    HRESULT arpeggioSubCategoryName(int index, QString* name) override;
    HRESULT waveBankName(int index, QString* name) override;
    HRESULT waveName(int bank, int number, QString* name) override;
    HRESULT waveList(TBankedNames* list) override;
    HRESULT waveCategoryName(int index, QString* name) override;
    HRESULT multiBankName(int index, QString* name) override;
    HRESULT multiList(TBankedNames* list) override;
    HRESULT phraseName(int number, QString* name) override;
    HRESULT phraseList(TNames* list) override;
    HRESULT phraseCategoryName(int index, QString* name) override;
    HRESULT initTemplateList(TNames* list) override;
    bool isDrumBank(int index) override;
    bool isDrumVoice(const QByteArray& contentData) override;
    bool isUserBank(int index) override;

    // Documents and projects. documents/document_data.cpp
    HRESULT MAPI_saveViaStream(QDataStream& stream) override;
    HRESULT MAPI_loadViaStream(QDataStream& stream) override;
    void projectSaved() override;
    ModeImages ownImages(); // of people who compare or try something out: what a project has in the place of that
    bool saveDocumentData(QByteArray* document) override;
    bool loadDocumentData(const QByteArray& document) override;
    bool loadForeignDocumentData(const QByteArray& document, int kind) override;
    HRESULT testDocumentData(const QByteArray& document, int kind); // as DSL_loadTest
    QByteArray documentOfSounds();                                  // and settings: not of what people look at

    // The ports that the preferences name. ports/port_association.cpp
    HRESULT MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                           IClientServices* services) override;
    TMIDIProxyInOut* MAPI_ioProxy(int index) override;
    unsigned int MAPI_proxiesNeeded() override;
    HRESULT MAPI_setPortsFromPreferences() override;
    HRESULT applyPortPreferences(bool releaseConflicts) override;
    bool portsNeedSetup() override;
    bool portsAssigned() override;
    void releaseEditorIds() override;
    void findChosenDevice() override;
    HRESULT asyncPortNames(QStringList* names) override;
    HRESULT asyncPortIndex(int* index, const std::uint64_t& device, int port) override;
    HRESULT asyncPortInfo(int index, std::uint64_t* device, int* port) override;
    HRESULT currentAsyncPort(std::uint64_t* device, int* port) override;
    CAsyncManager& asyncPorts() { return *m_asyncPorts; }

    // Bytes from and to the ports, in the same source.
    HRESULT MAPI_writeMIDI(const unsigned char* bytes, int length) override;
    HRESULT MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                  bool channelMessage) override;

    // Messages that the device model does not send by itself. traffic/device_messages.cpp
    void voiceChangeStarted(int part);
    void voiceChangeExecuted(int part, bool byDump = false);
    void setVoiceDumpAwaited(int part, bool awaited);
    bool hasJustStored(const VoiceSlot& place) const { return m_traffic.justStored.load() == place; }
    bool isVoiceChangePending(int part);
    void setVoiceChangeTime(std::chrono::milliseconds time) { m_traffic.voiceChangeTime = time; }
    void arpeggioChoseVoice(int part);
    bool replyTimeoutElapsed(int part);
    int deviceNumber(); // of the preferences; -1 without them
    HRESULT arpeggioTypeAddress(int subFunction, short* element, short* parameter) override;
    HRESULT changePartProgram(int part, int msb, int lsb, int program, bool wait, bool force) override;
    HRESULT setArpeggioType(int part, int subFunction, int number) override;
    HRESULT MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int dirtyFlags,
                             EPostAction action) override;
    void followMode(int mode);        // of the device or a document, which nobody has chosen here
    bool isReportedModeNew(int mode); // or older than what was chosen here
    bool isModeUnconfirmed();         // the device has not reported yet what was chosen here
    HRESULT tellModeAgain();          // when all that it was asked before has been answered
    HRESULT sendMode() override;
    HRESULT requestHardwareMode() override;
    void sendSelectedPart(); // whose voice is edited from now on, at both sides
    HRESULT sendQuickSetup(int value) override;
    HRESULT sendAudioSetup(int value) override;
    HRESULT transmitParameter(const ZebEditorMidi::Address& address) override;
    bool requestFromModel(const ZebEditorMidi::Address& address); // whether the model has sent the value
    HRESULT sendParameterRequest(const ZebEditorMidi::Address& address);
    HRESULT sendDumpRequest(const ZebEditorMidi::Address& address);
    HRESULT sendChangeRequest(const ZebEditorMidi::Address& address, std::initializer_list<unsigned char> data);
    void setOutputSuspended(bool suspended) override;
    HRESULT setElementTypeCorrection(int part, int element, bool on) override;

    // Transfers: one at a time. traffic/transfers.cpp
    TransferHolder transferHolder() const { return m_traffic.transferHolder; }
    bool isTransferFree() const { return transferHolder() == TransferHolder::Nobody; }
    bool isOutputSuspended() const { return m_traffic.outputSuspended; }
    CSynchronousBulkSender* bulkSender() const { return m_bulkSender.get(); }
    bool tryAcquireTransfer(TransferHolder holder) override;
    void releaseTransfer(TransferHolder holder) override;
    HRESULT startBulkRequest(int bankIndex, int number) override;
    HRESULT startBulk(int type) override;
    int continueBulkSend() override;
    int continueBulkReceive() override;
    HRESULT finishBulk() override;
    void flushReceiveQueue() override;
    void setQuietTime(std::chrono::milliseconds time) { m_traffic.quietTime = time; } // before the end of a flush
    void queueContentForDevice(int bankIndex, int number);
    void sendQueuedContent() override;
    CAutoSyncManager* autoSyncManager() override;
    CDataSyncManager* dataSyncManager() override;
    CIdentityRequest* identityRequest() override;
    HRESULT MAPI_totalRecall(void* reserved, bool flag, unsigned int number, IMPClientProgressHandler* progress,
                             LONG* result) override;
    HRESULT MAPI_recallFeatureSet(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d) override;
    void MAPI_cancelRecall() override;

    HRESULT startSync(bool request, bool force) override;
    HRESULT allowSync(SyncWish wish) override;
    void holdSync(QObject& object) override;
    void setPreventOpenSyncDialog(bool prevent) override;
    SyncStarter& syncStarter() { return *m_syncStarter; }
    KnownDevice& knownDevice() { return *m_knownDevice; }
    QString onlyInEditor(int what, bool sendsSound = false) override;

    // What several windows share. traffic/shared_window_state.cpp
    void callNoteOnCallback(int channel, int note, int velocity);
    void callNoteOffCallback(int channel, int note, int velocity);
    HRESULT cancelCompare() override;
    HRESULT cancelLibrary() override;
    void resetMenuBar() override;
    void setMenuBarDisabled(bool disabled) override;
    bool isMenuBarDisabled() override;
    void setDialogOpen(bool open) override;
    HRESULT setNoteOnCallback(TNoteCallback callback, QObject* receiver) override;
    HRESULT setNoteOffCallback(TNoteCallback callback, QObject* receiver) override;
    HRESULT clearNoteOnCallback() override;
    HRESULT clearNoteOffCallback() override;

private:
    // frame/life_cycle.cpp
    ~EditorMemory() override;
    void setUpOnGuiThread();
    void tearDown();

    // editing/leaf_updates.cpp
    void announceTypeChange(const TSingleBaseAddress& address);
    void followChange(const TSingleBaseAddress& address);
    void voiceReplaced(int part);
    void selectVoiceOfArpeggio(int part, int index);
    void markEdited(const TSingleBaseAddress& address, const TMemLeaf& changed, bool redirected);
    int partOfVoice(const TMemLeaf& value, EditedData data);
    EditedData dataOfValue(ValueAddress address, short channel);
    bool isSoundOfPart(ValueAddress address, short channel, int part);

    // editing/display_texts.cpp
    std::optional<HRESULT> voiceCommonText(ValueAddress address, int part, int value, QString& text);
    void adjustText(QString& text, ValueAddress address, int channel, int value);
    bool showsNoteLengths(ValueAddress address, int channel);

    // editing/edit_context.cpp
    void assignTree(QObject& object, int channel, int elementOffset, int parameterOffset);

    // editing/undo.cpp
    void announceUndoStatus();
    void dropUndoSteps(const std::function<bool(const TParamInfo&)>& isReplaced, unsigned firstNumber = 0);
    void dropUndoStepsOfPart(int part);
    void dropUndoStepsOfChoice(const ChoiceState& choice);
    void noteValuesBefore(TMemProxy& proxy);
    void keepStepIfChanged(TMemProxy& proxy);
    bool isHeldForAnother(const TMemProxy& proxy);
    bool mouseEvent(QObject& widget, TMemProxy& proxy, QMouseEvent& event);
    bool keyOrWheelEvent(QObject& widget, TMemProxy& proxy, QEvent& event);

    // editing/compare.cpp
    class CompareStep;
    HRESULT takeImages(ModeImages& images, int voices);
    HRESULT putImages(const ModeImages& images, int voices);
    void setVoiceEditFlags(const std::array<int, partSum>& flags);
    void resetMixingCompareData(); // to the multi that was chosen or stored
    void noteOtherMulti();         // than the document's file has
    bool bringBackOwnSound();      // whether another one was compared with it
    HRESULT comparePart(int part, bool on);
    HRESULT compareInVoiceMode(int part, bool on);
    HRESULT checkHiddenMode();

    // editing/choice.cpp
    void beginFetch(); // the device sends whole sounds, which may be others
    void endFetch();
    ProgramOfPart programOfPart(int part);
    ProgramOfPart programIn(const QByteArray& multi, int part); // of an image
    HRESULT playForChoice(int part, const ProgramOfPart& program);
    void followVoiceOfArpeggio(int part);
    HRESULT bringBack(const ChoiceState& choice, const ModeImages& own);
    void bringMarksBack(const ChoiceState& choice);
    QByteArray heardOfPart(int part);

    // editing/sound_of_device.cpp
    bool isOtherMulti(const QByteArray& heard, const QByteArray& arrived, bool isChosen); // as images
    bool tellsOfReset(int part, QByteArray arrivedVoice);
    void takeSettingsOfVoice(int part);
    void takeArpeggioOfVoice(int part, QByteArray arrived);

    // editing/mode_switch.cpp
    bool switchMode(bool toVoiceMode);
    std::array<int, partSum> restoreMode(bool voiceMode);
    void announceRedirectedValues();
    void repairPartBankSelects();

    // editing/initialising.cpp
    void assignOutputsForAsyncPort();
    HRESULT finishVoiceInitialisation(bool done, int part, bool wholeVoice);

    // library/storing.cpp
    HRESULT storePlayedVoice(int part, int bankIndex, int program, const std::function<bool()>& store);
    void noteUneditedVoicesStored();

    // library/played_voices.cpp
    std::vector<ModeImages*> soundsBeside(bool voiceMode);
    std::vector<ModeImages*> soundsBeside();
    bool isPlayed(const ProgramOfPart& program); // in any of them, or heard
    void markPlayers(const ProgramOfPart& program, const ModeImages& before, const ModeImages& now, bool voiceMode,
                     bool byTransfer);
    void renameInParts(const ProgramOfPart& program, const QString& before, const QString& name);

    // documents/document_data.cpp
    bool saveSounds(QByteArray& document, const ModeImages& own);

    // ports/port_association.cpp
    QUuid findStoredPort(const StoredPort& port, bool output, bool releaseConflicts);
    void reservePorts(int port, const QUuid& input, const QUuid& output);
    void reserveAsyncPort(const AsyncPort& port);
    HRESULT applyChannelPort(bool releaseConflicts);
    HRESULT applyDevicePort(bool releaseConflicts);
    HRESULT applyAsyncPort(bool releaseConflicts);

    // ports/automatic_association.cpp
    bool hasStoredPorts();
    bool wasDeviceChosen();
    QString storedDeviceName();
    bool areStoredPortsPresent();
    bool associateAsyncPort();
    bool associateDevice();

    // traffic/device_messages.cpp
    bool waitForVoiceChange(int part);
    void followOnlineState(int next);
    void tellChosenMode();

    std::atomic<ULONG> m_references = 1;
    QString m_rootPath;                                      // of this interface's files in the content service
    std::array<ByteImage, CMA::voiceBankSum> m_unusedVoices; // what new banks have in their places

    LeafState m_leaves;
    UndoState m_undo;
    CompareState m_compare;
    std::optional<ChoiceState> m_choice;
    TrafficState m_traffic;
    PortState m_ports;

    ZebQObject* m_applicationObject = nullptr; // deleted by terminate()
    std::unique_ptr<QTranslator> m_translator;
    std::unique_ptr<CMidiPortNameManager> m_portNames;
    std::unique_ptr<CAsyncManager> m_asyncPorts;
    std::unique_ptr<CMidiReceive> m_receiver;
    std::unique_ptr<CMidiReceiveThread> m_receiveThread;
    std::unique_ptr<CPreMidiReceiveThread> m_preReceiveThread;
    std::unique_ptr<CSynchronousBulkSender> m_bulkSender;
    std::unique_ptr<CIdentityRequest> m_identityRequest;
    std::unique_ptr<CAutoSyncManager> m_autoSync;
    std::unique_ptr<CDataSyncManager> m_dataSync;
    std::unique_ptr<CTotalRecall> m_totalRecall;
    const std::unique_ptr<KnownDevice> m_knownDevice;
    const std::unique_ptr<SyncStarter> m_syncStarter;
};
