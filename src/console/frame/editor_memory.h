#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>

#include "console/assistants/mode_images.h"
#include "console/assistants/vocabulary.h"
#include "console/assistants/voice_banks.h"
#include "console/device/voice_changes.h"
#include "console/editing/edited_data.h"
#include "console/editing/editor_modes.h"
#include "console/editing/leaf_state.h"
#include "console/editing/sound_comparison.h"
#include "console/editing/undo_steps.h"
#include "console/editing/widget_edits.h"
#include "console/frame/application_object.h"
#include "console/library/choice_state.h"
#include "console/name_map/editor_state.h"
#include "console/name_map/named_values.h"
#include "console/ports/device_ports.h"
#include "console/traffic/traffic_state.h"

class CAutoSyncManager;
class CDataSyncManager;
class CIdentityRequest;
class CMidiReceive;
class CMidiReceiveThread;
class CPreMidiReceiveThread;
class CSynchronousBulkSender;
class CTotalRecall;
class KnownDevice;
class QTranslator;
class SyncStarter;

// The one memory interface of an editor: all parameters of the device, and everything that the framework offers. It
// builds itself when it is made and ends with its last reference.
//
// Operations that belong to a class of their own have one line here. The others have their sources, named in front of
// each group.
class KV_API EditorMemory final : public NamedValues {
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

    // Changes of the device model, and what follows them. editing/leaf_updates.cpp
    void updateLeaf(ModelSrv::ModelPart* block, int leaf) override;
    void refreshLeaf(ModelSrv::ModelPart* block) override;
    TMemLeaf leafFromAddress(short element, short parameter, short channel) override;
    void setArpeggiosChooseVoices(bool on) override;
    HRESULT addTypeChangeListener(void* key, QObject* receiver, const char* slot) override;
    HRESULT removeTypeChangeListener(void* key) override;

    // Undo and redo
    UndoSteps& undoSteps() { return m_undoSteps; }
    WidgetEdits& widgetEdits() { return m_widgetEdits; }
    HRESULT MAPI_performUndoRedo(bool undo) override
    {
        const HRESULT result = m_undoSteps.perform(undo);
        if (result >= S_OK)
            m_applicationObject->unmarkUneditedSounds(); // which may have come back
        return result;
    }
    HRESULT MAPI_save4undo(TMemProxy* proxy) override { return m_undoSteps.pushValuesOf(proxy); }
    HRESULT MAPI_pushUndoObject(QBuffer* record) override
    {
        m_undoSteps.pushEdit(std::unique_ptr<QBuffer>(record));
        return S_OK;
    }
    HRESULT MAPI_flushUndoBuffers() override
    {
        m_undoSteps.clear();
        return S_OK;
    }
    bool pushUndoBuffer(QBuffer* record, bool toUndo, bool clearRedo, int) override
    {
        return m_undoSteps.push(record, toUndo, clearRedo);
    }
    HRESULT canUndoRedo(bool undo) override { return m_undoSteps.areEmpty(undo) ? E_FAIL : S_OK; }
    HRESULT connectPerformedUndoRedo(QObject* receiver, const char* slot) override
    {
        return m_applicationObject->connectPerformedUndoRedo(receiver, slot);
    }
    HRESULT connectUpdateUndoRedoStatus(QObject* receiver, const char* slot) override
    {
        return m_applicationObject->connectUpdateUndoRedoStatus(receiver, slot);
    }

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
    HRESULT writeContentData(const char* name, const QByteArray& data, int bankIndex, int number) override;

    // Compare, and the sound of the mode that is not shown.
    SoundComparison& comparison() { return m_comparison; }
    EditorModes& modes() { return m_modes; }
    bool isVoiceMode() override { return m_modes.isVoiceMode(); }
    HRESULT setCompare(bool on) override { return m_comparison.compareMulti(on); }
    HRESULT setPartCompare(int part, bool on) override { return m_comparison.compareVoice(part, on); }
    HRESULT cancelPartCompare(int part) override { return m_comparison.giveUpVoice(part); }
    HRESULT resetCompareData() override { return m_comparison.resetReferences(); }
    HRESULT resetPartCompareData(int part) override { return m_comparison.resetReferenceOfPart(part); }
    bool isVoiceEdited(int part) override { return m_comparison.isVoiceEdited(part); }
    HRESULT getPartCompareData(int part, QByteArray* image) override
    {
        return m_comparison.getPartCompareData(part, image);
    }
    HRESULT setPartCompareData(int part, const QByteArray& image) override
    {
        return m_comparison.setPartCompareData(part, image);
    }
    HRESULT getMultiCompareData(QByteArray* image) override { return m_comparison.getMultiCompareData(image); }
    HRESULT setMultiCompareData(const QByteArray& image) override { return m_comparison.setMultiCompareData(image); }
    HRESULT getArpeggioCompareData(QByteArray* image) override { return m_comparison.getArpeggioCompareData(image); }
    HRESULT setArpeggioCompareData(const QByteArray& image) override
    {
        return m_comparison.setArpeggioCompareData(image);
    }
    bool hasCompareData() override { return m_modes.hasCompareData(); }
    HRESULT getCompareReferenceMulti(QByteArray* image) override { return m_modes.getCompareReferenceMulti(image); }
    HRESULT setCompareReferenceMulti(const QByteArray& image) override
    {
        return m_modes.setCompareReferenceMulti(image);
    }
    HRESULT getCompareReferenceArpeggio(QByteArray* image) override
    {
        return m_modes.getCompareReferenceArpeggio(image);
    }
    HRESULT setCompareReferenceArpeggio(const QByteArray& image) override
    {
        return m_modes.setCompareReferenceArpeggio(image);
    }
    HRESULT getCompareReferenceVoice(QByteArray* image, int index) override
    {
        return m_modes.getCompareReferenceVoice(image, index);
    }
    HRESULT setCompareReferenceVoice(const QByteArray& image, int index) override
    {
        return m_modes.setCompareReferenceVoice(image, index);
    }

    // Trying out the sounds of a library. library/choice.cpp
    HRESULT beginChoice(Choice kind, int part, std::unique_ptr<QBuffer> step) override;
    HRESULT chooseVoice(int part, int msb, int lsb, int program) override;
    bool hasChoice() override;
    void keepChoice() override;
    HRESULT playOwnProgram() override;
    HRESULT giveUpChoice() override;
    ModeImages imagesBeforeChoice(); // as SoundComparison::ownSound
    KnownDevice::Hashes storedBeforeChoice();
    void playStoredVoice(int part, const ProgramOfPart& program);

    // The device sends the sound that it plays, which may be another one. library/sound_of_device.cpp
    void expectSoundOfDevice();
    bool takeSoundOfDevice(bool isWhole); // whether a compare has ended with it, of which the windows must hear
    void expectVoiceOfDevice(int part);   // with the settings that it brings along
    // What was heard just before is empty when nobody has asked for the voice.
    void takeVoiceOfDevice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio);

    // Voice mode and multi mode. library/mode_switch.cpp
    bool setEditorMode(int mode); // 0 voice, any other multi
    bool loadModeInitialProgram();
    HRESULT applyStartupMode() override;

    // Defaults and initial sounds. library/initialising.cpp
    HRESULT resetParamToDefault(short element, short parameter, short channel) override;
    bool resetMicroTuning(int number) override;
    bool resetAllMicroTunings() override;
    HRESULT initializeControllerAssignments() override;
    HRESULT clearEffectBypass() override;
    void initializeAfterStart() override;
    HRESULT initializeMixing(int all, int gm, int common, const char partFlags[16], const char audioInputFlags[2],
                             bool initOutputs, bool fromInitialTemplate, int templateNumber) override;
    HRESULT initializePartNormalVoice(int part, int all, int withWave, int common, const char elementFlags[8]) override;
    HRESULT initializePartDrumVoice(int part, int all, int withWave, int common, const char keyFlags[73]) override;
    HRESULT initializeNewSession() override;

    // Storing sounds, and loading them from presets and files. library/storing.cpp
    void userVoicesChanged(int bankIndex);            // here, and in the device when the editor is online
    void userVoiceWritten(int bankIndex, int number); // which the device gets with sendQueuedContent()
    HRESULT storeGlobal() override;
    void globalStoredAtPanel();
    HRESULT storeMixing() override;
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

    // A user's voice is replaced or renamed while parts play it. library/played_voices.cpp
    bool replaceVoice(const ProgramOfPart& program,
                      const std::function<bool()>& write); // the answer is that of "write"
    bool replaceVoices(std::vector<ProgramOfPart> programs, bool byTransfer, const std::function<bool()>& write);
    bool playsOtherVersion(int part, const VoiceSlot& place); // than is stored here
    HRESULT renameVoice(int bankIndex, int program, const QString& name) override;

    // Banks, categories and lists of sounds
    VoiceBanks& banks() { return m_banks; }
    HRESULT bankIndexFromBankSelect(int msb, int lsb, int* index) override
    {
        return VoiceBanks::bankIndexFromBankSelect(msb, lsb, index);
    }
    HRESULT bankSelectFromBankIndex(int index, int* msb, int* lsb) override
    {
        return VoiceBanks::bankSelectFromBankIndex(index, msb, lsb);
    }
    bool isDrumBank(int index) override { return CMA::isDrumBank(index); }
    bool isUserBank(int index) override { return CMA::isUserBank(index); }
    bool isDrumVoice(const QByteArray& contentData) override
    {
        return ask(&ZebAssistant::isDrumVoice, ByteImage(contentData.begin(), contentData.end()));
    }
    bool isUnused(const VoiceSlot& place) override { return m_banks.isUnused(place); }
    HRESULT readContentData(QByteArray* data, int bankIndex, int number) override
    {
        return m_banks.readContentData(data, bankIndex, number);
    }
    HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite) override
    {
        return m_banks.voiceInformation(bankIndex, program, firstFavorite, secondFavorite);
    }
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second) override;
    HRESULT clearAllFavorites() override;

    HRESULT bankName(int index, QString* name) override { return give(vocabulary::voiceBank(index), name); }
    HRESULT bankShortName(int index, QString* name) override { return give(vocabulary::voiceBankShort(index), name); }
    HRESULT partVoiceDisplayString(int part, QString* text) override;
    HRESULT voiceName(int bankIndex, int program, QString* name) override
    {
        return m_banks.voiceName(bankIndex, program, name);
    }
    HRESULT voiceMainCategoryName(int index, QString* name) override
    {
        return giveCategory(vocabulary::voiceMainCategory(index), name);
    }
    HRESULT voiceSubCategoryName(int main, int sub, QString* name) override
    {
        return giveCategory(vocabulary::voiceSubCategory(main, sub), name);
    }
    HRESULT voiceMainCategoryShortName(int index, QString* name) override
    {
        return give(vocabulary::voiceMainCategoryShort(index), name);
    }
    HRESULT arpeggioBankName(int index, QString* name) override { return give(vocabulary::arpeggioBank(index), name); }
    HRESULT arpeggioName(int number, QString* name) override
    {
        return give(ask(&ZebAssistant::arpeggioName, number), name);
    }
    HRESULT arpeggioMainCategoryName(int index, QString* name) override
    {
        return give(vocabulary::arpeggioMainCategory(index), name);
    }
    HRESULT arpeggioSubCategoryName(int index, QString* name) override
    {
        return give(vocabulary::arpeggioSubCategory(index), name);
    }
    HRESULT waveBankName(int index, QString* name) override { return give(vocabulary::waveBank(index), name); }
    HRESULT waveName(int bank, int number, QString* name) override
    {
        return vocabulary::waveBank(bank) ? give(ask(&ZebAssistant::waveName, bank, number), name) : E_FAIL;
    }
    HRESULT waveCategoryName(int index, QString* name) override { return give(vocabulary::waveCategory(index), name); }
    HRESULT multiBankName(int index, QString* name) override { return give(vocabulary::multiBank(index), name); }
    HRESULT phraseName(int number, QString* name) override { return give(vocabulary::phrase(number), name); }
    HRESULT phraseCategoryName(int index, QString* name) override
    {
        return give(vocabulary::phraseCategory(index), name);
    }

    HRESULT voiceList(TBankedNames* list) override { return give(ask(&ZebAssistant::voiceList), list); }
    HRESULT arpeggioList(TNames* list) override { return give(ask(&ZebAssistant::arpeggioList), list); }
    HRESULT waveList(TBankedNames* list) override { return give(ask(&ZebAssistant::waveList), list); }
    HRESULT multiList(TBankedNames* list) override { return give(ask(&ZebAssistant::multiList), list); }
    HRESULT phraseList(TNames* list) override { return give(vocabulary::phraseList(), list); }
    HRESULT initTemplateList(TNames* list) override { return give(ask(&ZebAssistant::initTemplateList), list); }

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

    // The ports that the preferences name.
    DevicePorts& ports() { return m_ports; }
    TMIDIProxyInOut* MAPI_ioProxy(int index) override
    {
        return index == 1 ? m_ports.hostPort() : NamedValues::MAPI_ioProxy(index);
    }
    unsigned int MAPI_proxiesNeeded() override { return 2; }
    HRESULT MAPI_setPortsFromPreferences() override { return m_ports.applyPreferences(false); }
    HRESULT applyPortPreferences(bool releaseConflicts) override { return m_ports.applyPreferences(releaseConflicts); }
    bool portsNeedSetup() override { return m_ports.chooseDevice(); }
    bool portsAssigned() override { return m_ports.areAssigned(); }
    void releaseEditorIds() override { m_ports.release(); }
    void findChosenDevice() override { m_ports.findChosenDevice(); }
    IMidiPortNameManager* portNameManager() override { return &m_ports.names(); }
    HRESULT asyncPortNames(QStringList* names) override { return m_ports.asyncPortNames(names); }
    HRESULT asyncPortIndex(int* index, const std::uint64_t& device, int port) override
    {
        return m_ports.asyncPortIndex(index, device, port);
    }
    HRESULT asyncPortInfo(int index, std::uint64_t* device, int* port) override
    {
        return m_ports.asyncPortInfo(index, device, port);
    }
    HRESULT currentAsyncPort(std::uint64_t* device, int* port) override
    {
        return m_ports.currentAsyncPort(device, port);
    }

    // Bytes from and to them. traffic/port_traffic.cpp
    HRESULT MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                           IClientServices* services) override;
    HRESULT MAPI_writeMIDI(const unsigned char* bytes, int length) override;
    HRESULT MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                  bool channelMessage) override;

    // Messages that the device model does not send by itself. traffic/device_messages.cpp
    VoiceChanges& voiceChanges() { return m_voiceChanges; }
    bool hasJustStored(const VoiceSlot& place) const { return m_traffic.justStored.load() == place; }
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
    HRESULT requestHardwareMode() override; // asks the device whether it compares
    void sendSelectedPart();                // whose voice is edited from now on, at both sides
    HRESULT sendQuickSetup(int value) override;
    HRESULT sendAudioSetup(int value) override;
    HRESULT transmitParameter(const ZebEditorMidi::Address& address) override;
    bool requestFromModel(const ZebEditorMidi::Address& address); // whether the model has sent the value
    HRESULT sendParameterRequest(const ZebEditorMidi::Address& address);
    HRESULT sendDumpRequest(const ZebEditorMidi::Address& address);
    HRESULT sendChangeRequest(const ZebEditorMidi::Address& address, std::initializer_list<unsigned char> data);
    HRESULT setElementTypeCorrection(int part, int element, bool on) override;

    // Transfers: one at a time. traffic/transfers.cpp
    TransferHolder transferHolder() const { return m_traffic.transferHolder; }
    bool isTransferFree() const { return transferHolder() == TransferHolder::Nobody; }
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

    // What several windows share.
    HRESULT cancelCompare() override
    {
        m_applicationObject->emitCancelCompare();
        return S_OK;
    }
    HRESULT cancelLibrary() override
    {
        m_applicationObject->emitCancelLibrary();
        return S_OK;
    }
    void resetMenuBar() override { m_applicationObject->resetMenuBar(); }
    void setMenuBarDisabled(bool disabled) override { m_applicationObject->setMenuBarDisabled(disabled); }
    bool isMenuBarDisabled() override { return m_applicationObject->isMenuBarDisabled(); }
    void setDialogOpen(bool open) override { m_applicationObject->setDialogOpen(open); }
    HRESULT setNoteOnCallback(TNoteCallback callback, QObject* receiver) override
    {
        return m_applicationObject->noteOnListener.set(callback, receiver);
    }
    HRESULT setNoteOffCallback(TNoteCallback callback, QObject* receiver) override
    {
        return m_applicationObject->noteOffListener.set(callback, receiver);
    }
    HRESULT clearNoteOnCallback() override { return m_applicationObject->noteOnListener.clear(); }
    HRESULT clearNoteOffCallback() override { return m_applicationObject->noteOffListener.clear(); }

private:
    template <class Answer, class... Parameters, class... Values>
    Answer ask(Answer (ZebAssistant::*question)(Parameters...), Values... values)
    {
        const std::lock_guard lock(*mutex());
        return (assistant()->*question)(values...);
    }
    template <class Answer> static HRESULT give(const Answer& answer, Answer* out)
    {
        if (!out)
            return E_FAIL;
        *out = answer;
        return S_OK;
    }
    static HRESULT give(const char* word, QString* name) { return word ? give(QString(word), name) : E_FAIL; }
    static HRESULT giveCategory(const char* word, QString* name)
    {
        const HRESULT result = give(word ? word : "No Assign", name);
        return word ? result : E_FAIL;
    }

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

    // editing/display_texts.cpp
    std::optional<HRESULT> voiceCommonText(ValueAddress address, int part, int value, QString& text);
    void adjustText(QString& text, ValueAddress address, int channel, int value);
    bool showsNoteLengths(ValueAddress address, int channel);

    // editing/edit_context.cpp
    void assignTree(QObject& object, int channel, int elementOffset, int parameterOffset);

    // library/choice.cpp
    void dropUndoStepsOfChoice(const ChoiceState& choice);
    void beginFetch(); // the device sends whole sounds, which may be others
    void endFetch();
    ProgramOfPart programOfPart(int part);
    ProgramOfPart programIn(const QByteArray& multi, int part); // of an image
    HRESULT playForChoice(int part, const ProgramOfPart& program);
    void followVoiceOfArpeggio(int part);
    HRESULT bringBack(const ChoiceState& choice, const ModeImages& own);
    void bringMarksBack(const ChoiceState& choice);
    QByteArray heardOfPart(int part);

    // library/sound_of_device.cpp
    bool isOtherMulti(const QByteArray& heard, const QByteArray& arrived, bool isChosen); // as images
    bool tellsOfReset(int part, QByteArray arrivedVoice);
    void takeSettingsOfVoice(int part);
    void takeArpeggioOfVoice(int part, QByteArray arrived);

    // library/mode_switch.cpp
    bool switchMode(bool toVoiceMode);
    std::array<int, partSum> restoreMode(bool voiceMode);
    void announceRedirectedValues();
    void repairPartBankSelects();

    // library/initialising.cpp
    void assignOutputsForAsyncPort();
    HRESULT finishVoiceInitialisation(bool done, int part, bool wholeVoice);

    // library/storing.cpp
    void noteOtherMulti(); // than the document's file has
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

    // traffic/device_messages.cpp
    void followOnlineState(int next);
    void tellChosenMode();

    std::atomic<ULONG> m_references = 1;
    QString m_rootPath;                                      // of this interface's files in the content service

    VoiceBanks m_banks{*this};
    LeafState m_leaves;
    UndoSteps m_undoSteps{*this};
    WidgetEdits m_widgetEdits{*this, m_undoSteps};
    EditorModes m_modes{*this};
    SoundComparison m_comparison{*this, m_modes};
    std::optional<ChoiceState> m_choice;
    TrafficState m_traffic;
    VoiceChanges m_voiceChanges;
    DevicePorts m_ports{*this};

    ZebQObject* m_applicationObject = nullptr; // deleted by terminate()
    std::unique_ptr<QTranslator> m_translator;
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
