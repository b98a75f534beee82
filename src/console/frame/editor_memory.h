#pragma once

#include <atomic>
#include <memory>

#include "console/assistants/vocabulary.h"
#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/documents/document_data.h"
#include "console/editing/shown_values.h"
#include "console/frame/application_object.h"
#include "console/library/editor_core.h"
#include "console/library/initialising.h"
#include "console/library/loading.h"
#include "console/library/mode_switch.h"
#include "console/ports/device_ports.h"
#include "console/sync/sync_managers.h"
#include "console/sync/sync_starter.h"
#include "console/sync/sync_steps.h"
#include "console/sync/total_recall.h"
#include "console/traffic/receive_threads.h"
#include "include/device_address_names.h"

class CMidiReceive;
class QTranslator;

// The one memory interface of an editor: all parameters of the device, and everything that the framework offers. It
// builds itself when it is made and ends with its last reference.
//
// Each operation belongs to another class, which its line names.
class KV_API EditorMemory final : public ShownValues {
public:
    EditorMemory();

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    ULONG AddRef() override;
    ULONG Release() override;
    HRESULT initialize() override;

    EditorCore& core() { return m_core; }
    ZebQObject* applicationObject() const { return m_applicationObject; }
    CMidiReceive* receiver() const { return m_receiver.get(); }
    ReceivedMessages* receivedMessages() const { return m_receivedMessages.get(); }
    const QString& rootPath() const { return m_rootPath; }
    ZebAssistant* assistant() override { return static_cast<ZebAssistant*>(modelAssistant()); }

    // Changes of the device model, and what follows them
    void updateLeaf(ModelSrv::ModelPart* block, int leaf) override { m_core.leafUpdates.update(block, leaf); }
    void refreshLeaf(ModelSrv::ModelPart* block) override { m_core.leafUpdates.refresh(block); }
    void setArpeggiosChooseVoices(bool on) override;
    HRESULT addTypeChangeListener(void* key, QObject* receiver, const char* slot) override
    {
        return m_core.leafUpdates.addTypeChangeListener(key, receiver, slot);
    }
    HRESULT removeTypeChangeListener(void* key) override { return m_core.leafUpdates.removeTypeChangeListener(key); }
    HRESULT MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int dirtyFlags,
                             EPostAction action) override;
    HRESULT setElementTypeCorrection(int part, int element, bool on) override
    {
        return ask(&ZebAssistant::setElementTypeCorrection, part, element, on) ? S_OK : E_FAIL;
    }

    // Undo and redo
    HRESULT MAPI_performUndoRedo(bool undo) override;
    HRESULT MAPI_save4undo(TMemProxy* proxy) override { return m_core.undoSteps.pushValuesOf(proxy); }
    HRESULT MAPI_pushUndoObject(QBuffer* record) override
    {
        m_core.undoSteps.pushEdit(std::unique_ptr<QBuffer>(record));
        return S_OK;
    }
    HRESULT MAPI_flushUndoBuffers() override
    {
        m_core.undoSteps.clear();
        return S_OK;
    }
    bool pushUndoBuffer(QBuffer* record, bool toUndo, bool clearRedo, int) override
    {
        return m_core.undoSteps.push(record, toUndo, clearRedo);
    }
    HRESULT canUndoRedo(bool undo) override { return m_core.undoSteps.areEmpty(undo) ? E_FAIL : S_OK; }
    HRESULT connectPerformedUndoRedo(QObject* receiver, const char* slot) override
    {
        return m_applicationObject->connectPerformedUndoRedo(receiver, slot);
    }
    HRESULT connectUpdateUndoRedoStatus(QObject* receiver, const char* slot) override
    {
        return m_applicationObject->connectUpdateUndoRedoStatus(receiver, slot);
    }

    // Compare, and the sound of the mode that is not shown
    bool isVoiceMode() override { return m_core.modes.isVoiceMode(); }
    HRESULT setCompare(bool on) override { return m_core.comparison.compareMulti(on); }
    HRESULT setPartCompare(int part, bool on) override { return m_core.comparison.compareVoice(part, on); }
    HRESULT cancelPartCompare(int part) override { return m_core.comparison.giveUpVoice(part); }
    HRESULT resetCompareData() override { return m_core.comparison.resetReferences(); }
    HRESULT resetPartCompareData(int part) override { return m_core.comparison.resetReferenceOfPart(part); }
    bool isVoiceEdited(int part) override { return m_core.comparison.isVoiceEdited(part); }
    HRESULT getPartCompareData(int part, QByteArray* image) override
    {
        return m_core.comparison.getPartCompareData(part, image);
    }
    HRESULT setPartCompareData(int part, const QByteArray& image) override
    {
        return m_core.comparison.setPartCompareData(part, image);
    }
    HRESULT getMultiCompareData(QByteArray* image) override { return m_core.comparison.getMultiCompareData(image); }
    HRESULT setMultiCompareData(const QByteArray& image) override
    {
        return m_core.comparison.setMultiCompareData(image);
    }
    HRESULT getArpeggioCompareData(QByteArray* image) override
    {
        return m_core.comparison.getArpeggioCompareData(image);
    }
    HRESULT setArpeggioCompareData(const QByteArray& image) override
    {
        return m_core.comparison.setArpeggioCompareData(image);
    }
    bool hasCompareData() override { return m_core.modes.hasCompareData(); }
    HRESULT getCompareReferenceMulti(QByteArray* image) override
    {
        return m_core.modes.getCompareReferenceMulti(image);
    }
    HRESULT setCompareReferenceMulti(const QByteArray& image) override
    {
        return m_core.modes.setCompareReferenceMulti(image);
    }
    HRESULT getCompareReferenceArpeggio(QByteArray* image) override
    {
        return m_core.modes.getCompareReferenceArpeggio(image);
    }
    HRESULT setCompareReferenceArpeggio(const QByteArray& image) override
    {
        return m_core.modes.setCompareReferenceArpeggio(image);
    }
    HRESULT getCompareReferenceVoice(QByteArray* image, int index) override
    {
        return m_core.modes.getCompareReferenceVoice(image, index);
    }
    HRESULT setCompareReferenceVoice(const QByteArray& image, int index) override
    {
        return m_core.modes.setCompareReferenceVoice(image, index);
    }

    // Trying out the sounds of a library
    HRESULT beginChoice(Choice kind, int part, std::unique_ptr<QBuffer> step) override
    {
        return m_core.choice.begin(kind, part, std::move(step));
    }
    HRESULT chooseVoice(int part, int msb, int lsb, int program) override
    {
        return m_core.choice.playVoice(part, {msb, lsb, program});
    }
    bool hasChoice() override { return m_core.choice.isOn(); }
    void keepChoice() override { m_core.choice.keep(); }
    HRESULT playOwnProgram() override { return m_core.choice.playOwnProgram(); }
    HRESULT giveUpChoice() override;

    // Defaults, initial sounds, presets and files
    HRESULT applyStartupMode() override { return ::applyStartupMode(m_core); }
    HRESULT resetParamToDefault(short element, short parameter, short channel) override
    {
        return ::resetParamToDefault(*this, element, parameter, channel);
    }
    bool resetMicroTuning(int number) override { return ask(&ZebAssistant::resetMicroTuning, number); }
    bool resetAllMicroTunings() override { return ask(&ZebAssistant::resetAllMicroTunings); }
    HRESULT initializeControllerAssignments() override { return ::initializeControllerAssignments(*this); }
    HRESULT clearEffectBypass() override { return ::clearEffectBypass(*this); }
    void initializeAfterStart() override { ::initializeAfterStart(m_core); }
    HRESULT initializeMixing(int all, int gm, int common, const char partFlags[16], const char audioInputFlags[2],
                             bool initOutputs, bool fromInitialTemplate, int templateNumber) override
    {
        return ::initializeMixing(m_core, all, gm, common, partFlags, audioInputFlags, initOutputs, fromInitialTemplate,
                                  templateNumber);
    }
    HRESULT initializePartNormalVoice(int part, int all, int withWave, int common, const char elementFlags[8]) override
    {
        return ::initializePartNormalVoice(m_core, part, all, withWave, common, elementFlags);
    }
    HRESULT initializePartDrumVoice(int part, int all, int withWave, int common, const char keyFlags[73]) override
    {
        return ::initializePartDrumVoice(m_core, part, all, withWave, common, keyFlags);
    }
    HRESULT initializeNewSession() override { return ::initializeNewSession(m_core); }
    HRESULT loadMixingContent(const QByteArray& data, int number) override
    {
        return ::loadMixingContent(m_core, data, number);
    }
    HRESULT loadPresetMulti(int bank, int number) override { return ::loadPresetMulti(m_core, bank, number); }
    HRESULT contentNames(const QByteArray& data, QStringList* names) override
    {
        return ::contentNames(*this, data, names);
    }
    HRESULT importFileEntries(const QString& path, std::map<unsigned int, std::string>* entries) override
    {
        return ::importFileEntries(*this, path, entries);
    }
    HRESULT importFileEntry(const QString& path, int number, QByteArray* data) override
    {
        return ::importFileEntry(*this, path, number, data);
    }

    // Storing sounds
    HRESULT storeGlobal() override { return m_core.store.storeGlobal(); }
    HRESULT storeMixing() override { return m_core.store.storeMixing(); }
    HRESULT mayReplaceVoices(const QList<VoiceChange>& changes) override
    {
        return m_core.store.mayReplaceVoices(changes);
    }
    void pasteInto(int part, const std::function<void()>& paste) override { m_core.edited.pasteInto(part, paste); }
    HRESULT mayReplacePartVoice(int part) override { return m_core.store.mayReplacePartVoice(part); }
    HRESULT storePartVoice(int part, int bankIndex, int program) override
    {
        return m_core.store.storePartVoice(part, bankIndex, program);
    }
    HRESULT storeVoice(int bankIndex, int program) override { return m_core.store.storeVoice(bankIndex, program); }
    HRESULT renameVoice(int bankIndex, int program, const QString& name) override
    {
        return m_core.store.renameVoice(bankIndex, program, name);
    }
    HRESULT writeContentData(const char* name, const QByteArray& data, int bankIndex, int number) override
    {
        return m_core.store.writeContentData(name, data, bankIndex, number);
    }
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second) override
    {
        return m_core.store.setVoiceFavorite(bankIndex, program, first, second);
    }
    HRESULT clearAllFavorites() override { return m_core.store.clearAllFavorites(); }

    // Banks, categories and lists of sounds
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
    bool isUnused(const VoiceSlot& place) override { return m_core.banks.isUnused(place); }
    HRESULT readContentData(QByteArray* data, int bankIndex, int number) override
    {
        return m_core.banks.readContentData(data, bankIndex, number);
    }
    HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite) override
    {
        return m_core.banks.voiceInformation(bankIndex, program, firstFavorite, secondFavorite);
    }

    HRESULT bankName(int index, QString* name) override { return give(vocabulary::voiceBank(index), name); }
    HRESULT bankShortName(int index, QString* name) override { return give(vocabulary::voiceBankShort(index), name); }
    HRESULT voiceName(int bankIndex, int program, QString* name) override
    {
        return m_core.banks.voiceName(bankIndex, program, name);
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

    // Documents and projects
    HRESULT MAPI_saveViaStream(QDataStream& stream) override { return m_applicationObject->saveProject(stream); }
    HRESULT MAPI_loadViaStream(QDataStream& stream) override { return m_applicationObject->loadProject(stream); }
    void projectSaved() override { m_applicationObject->noteProjectSaved(); }
    bool saveDocumentData(QByteArray* document) override;
    bool loadDocumentData(const QByteArray& document) override { return loadEditorDocument(m_core, document, 0); }
    bool loadForeignDocumentData(const QByteArray& document, int kind) override
    {
        return loadEditorDocument(m_core, document, kind);
    }

    // The ports that the preferences name
    DevicePorts& ports() { return m_ports; }
    HRESULT MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                           IClientServices* services) override;
    HRESULT MAPI_writeMIDI(const unsigned char* bytes, int length) override { return m_ports.write(bytes, length); }
    HRESULT MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                  bool channelMessage) override
    {
        return m_receivedMessages ? m_receivedMessages->read(port, bytes, length, systemExclusive, channelMessage)
                                  : E_FAIL;
    }
    TMIDIProxyInOut* MAPI_ioProxy(int index) override
    {
        return index == 1 ? m_ports.hostPort() : ShownValues::MAPI_ioProxy(index);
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

    // What the device is asked for
    HRESULT changePartProgram(int part, int msb, int lsb, int program, bool wait, bool force) override
    {
        m_core.edited.copyBefore(part);
        return m_core.programs.change(part, {msb, lsb, program}, wait, force);
    }
    HRESULT arpeggioTypeAddress(int subFunction, short* element, short* parameter) override
    {
        return PartPrograms::arpeggioTypeAddress(subFunction, element, parameter);
    }
    HRESULT setArpeggioType(int part, int subFunction, int number) override
    {
        return m_core.programs.setArpeggioType(part, subFunction, number);
    }
    HRESULT sendMode() override { return m_core.chosenMode.send(); }
    HRESULT requestHardwareMode() override; // Asks the device whether it is comparing.
    HRESULT sendQuickSetup(int value) override { return sendChoice(*this, DeviceAddress::kSelectQuickSetup, value); }
    HRESULT sendAudioSetup(int value) override { return sendChoice(*this, DeviceAddress::kSelectAudioSetup, value); }
    HRESULT transmitParameter(const ZebEditorMidi::Address& address) override
    {
        return isOnline() && sendValue(*this, address) ? S_OK : E_FAIL;
    }

    // Transfers: one at a time
    void releaseTransfer(TransferHolder holder) override;
    HRESULT startBulkRequest(int bankIndex, int number) override
    {
        return m_core.transfer.startBulkRequest(bankIndex, number);
    }
    HRESULT startBulk(int type) override { return m_core.transfer.startBulk(type); }
    int continueBulkSend() override { return m_core.transfer.continueBulkSend(); }
    int continueBulkReceive() override { return m_core.transfer.continueBulkReceive(); }
    HRESULT finishBulk() override { return m_core.transfer.finishBulk(); }
    void flushReceiveQueue(bool untilQuiet = true) override
    {
        if (m_receivedMessages)
            m_receivedMessages->flush(untilQuiet);
    }
    void sendQueuedContent() override { m_core.sender.sendQueued(); }
    CAutoSyncManager* autoSyncManager() override { return m_autoSync.get(); }
    CDataSyncManager* dataSyncManager() override { return m_dataSync.get(); }
    CIdentityRequest* identityRequest() override { return m_identityRequest.get(); }
    HRESULT MAPI_totalRecall(void*, bool, unsigned int, IMPClientProgressHandler* progress, LONG*) override;
    HRESULT MAPI_recallFeatureSet(ULONG* a, Q_UINT16** name, ULONG* b, bool* c, ULONG* d) override
    {
        return CTotalRecall::describeFeatures(a, name, b, c, d);
    }
    void MAPI_cancelRecall() override;

    HRESULT startSync(bool request, bool force) override { return m_syncStarter->start(request, force); }
    HRESULT allowSync(SyncWish wish) override { return m_syncStarter->allow(wish); }
    void holdSync(QObject& object) override { m_syncStarter->hold(object); }
    void setPreventOpenSyncDialog(bool prevent) override { m_syncStarter->prevent(prevent); }

    // What several windows share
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
    ~EditorMemory() override;
    void setUpOnGuiThread();
    void tearDown();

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

    std::atomic<ULONG> m_references = 1;
    QString m_rootPath; // where the content service has this interface's files

    EditorCore m_core{*this};
    DevicePorts m_ports{*this};
    ZebQObject* m_applicationObject = nullptr; // deleted by terminate()
    std::unique_ptr<QTranslator> m_translator;
    std::unique_ptr<SyncStarter> m_syncStarter;
    std::unique_ptr<CMidiReceive> m_receiver;
    std::unique_ptr<ReceivedMessages> m_receivedMessages;
    std::unique_ptr<CIdentityRequest> m_identityRequest;
    std::unique_ptr<CAutoSyncManager> m_autoSync;
    std::unique_ptr<CDataSyncManager> m_dataSync;
    std::unique_ptr<CTotalRecall> m_totalRecall;
};
