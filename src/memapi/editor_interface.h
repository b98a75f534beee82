#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include <QBuffer>
#include <QByteArray>
#include <QList>
#include <QMap>
#include <QString>

#include "include/device_address.h"
#include "include/midi_port_names.h"
#include "include/transfer_types.h"
#include "memapi/model_service_interface.h"

class CAutoSyncManager;
class CDataSyncManager;
class CIdentityRequest;
class ZebAssistant;
struct VoiceChange;

// A place for a voice in one of the banks.
struct VoiceSlot {
    int bank = -1;
    int program = -1;
    auto operator<=>(const VoiceSlot&) const = default;
};

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-parameter"

// The editor's own operations beside the common memory interface. The one object behind it lives in the
// framework and holds all state. The bodies here mean "not offered", so that every library can cast
// IMemAPI to this class (dynamic_cast) without linking the framework.
//
// Parts are counted from 0 to 15, elements from 0, drum keys as elements 0 to 72.
class KV_API ZebIMemAPI : public ModelServiceIMemAPI {
public:
    using TNames = QMap<unsigned int, QString>;      // number to name
    using TBankedNames = QMap<unsigned int, TNames>; // bank to its names
    using TNoteCallback = void (*)(QObject* receiver, int channel, int note, int velocity);

    // The device model, ports and start-up.
    virtual HRESULT applyPortPreferences(bool releaseConflicts) { return E_NOTIMPL; }
    virtual ZebAssistant* assistant() { return nullptr; }
    virtual IMidiPortNameManager* portNameManager() { return nullptr; }
    virtual HRESULT applyStartupMode() { return E_NOTIMPL; }
    virtual int effectParamAttribute(short element, short parameter, short channel, int index) { return 0; }

    // Banks, categories and library lists.
    virtual HRESULT bankIndexFromBankSelect(int msb, int lsb, int* index) { return E_NOTIMPL; }
    virtual HRESULT bankSelectFromBankIndex(int index, int* msb, int* lsb) { return E_NOTIMPL; }
    virtual HRESULT bankName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT bankShortName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT partVoiceDisplayString(int part, QString* text) { return E_NOTIMPL; }
    virtual HRESULT voiceName(int bankIndex, int program, QString* name) { return E_NOTIMPL; }
    virtual HRESULT voiceList(TBankedNames* list) { return E_NOTIMPL; }
    virtual HRESULT voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second) { return E_NOTIMPL; }
    virtual HRESULT clearAllFavorites() { return E_NOTIMPL; }
    virtual HRESULT voiceMainCategoryName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT voiceSubCategoryName(int main, int sub, QString* name) { return E_NOTIMPL; }
    virtual HRESULT voiceMainCategoryShortName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT arpeggioBankName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT arpeggioName(int number, QString* name) { return E_NOTIMPL; }
    virtual HRESULT arpeggioList(TNames* list) { return E_NOTIMPL; }
    virtual HRESULT arpeggioMainCategoryName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT arpeggioSubCategoryName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT waveBankName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT waveName(int bank, int number, QString* name) { return E_NOTIMPL; }
    virtual HRESULT waveList(TBankedNames* list) { return E_NOTIMPL; }
    virtual HRESULT waveCategoryName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT multiBankName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT multiList(TBankedNames* list) { return E_NOTIMPL; }
    virtual HRESULT phraseName(int number, QString* name) { return E_NOTIMPL; }
    virtual HRESULT phraseList(TNames* list) { return E_NOTIMPL; }
    virtual HRESULT phraseCategoryName(int index, QString* name) { return E_NOTIMPL; }
    virtual HRESULT initTemplateList(TNames* list) { return E_NOTIMPL; }

    // Images of whole model blocks; a written image must have the block's exact size.
    virtual HRESULT getMultiData(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setMultiData(const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getMultiPartData(QByteArray* image, int part) { return E_NOTIMPL; }
    virtual HRESULT setMultiPartData(const QByteArray& image, int part) { return E_NOTIMPL; }
    virtual HRESULT getPartVoiceParams(QByteArray* image, int part) { return E_NOTIMPL; }
    virtual HRESULT setPartVoiceParams(const QByteArray& image, int part) { return E_NOTIMPL; }
    virtual HRESULT getArpeggioData(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setArpeggioData(const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getArpeggioPartData(QByteArray* image, int part) { return E_NOTIMPL; }
    virtual HRESULT setArpeggioPartData(const QByteArray& image, int part) { return E_NOTIMPL; }
    virtual HRESULT getArpeggioPartData2(QByteArray* image, int part) { return E_NOTIMPL; }
    virtual HRESULT setArpeggioPartData2(const QByteArray& image, int part) { return E_NOTIMPL; }
    virtual HRESULT getPartVoiceData(QByteArray* image, int part) { return E_NOTIMPL; }
    virtual HRESULT setPartVoiceData(const QByteArray& image, int part) { return E_NOTIMPL; }
    virtual HRESULT readContentData(QByteArray* data, int bankIndex, int number) { return E_NOTIMPL; }
    virtual HRESULT writeContentData(const char* name, const QByteArray& data, int bankIndex, int number)
    {
        return E_NOTIMPL;
    }
    virtual bool isDrumBank(int index) { return false; }
    virtual bool isDrumVoice(const QByteArray& contentData) { return false; } // The mixing bank has both kinds.
    virtual bool isUserBank(int index) { return false; }

    // Compare.
    virtual HRESULT resetCompareData() { return E_NOTIMPL; }
    virtual HRESULT resetPartCompareData(int part) { return E_NOTIMPL; }
    virtual HRESULT setCompare(bool on) { return E_NOTIMPL; }
    virtual HRESULT setPartCompare(int part, bool on) { return E_NOTIMPL; }
    virtual HRESULT cancelPartCompare(int part) { return E_NOTIMPL; }
    virtual HRESULT getPartCompareData(int part, QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setPartCompareData(int part, const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getMultiCompareData(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setMultiCompareData(const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getArpeggioCompareData(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setArpeggioCompareData(const QByteArray& image) { return E_NOTIMPL; }

    // Trying out the sounds of a library. There is one choice at a time. Until it is kept, the user's own sound is the
    // one from before it.
    enum class Choice { Voice, ArpeggioType, Waveform, Phrase };
    // Begins a choice, or continues the present one if kind and part are the same. Call it before each change, but not
    // before chooseVoice(). The step brings back what was there: keepChoice() puts it on the undo list. Without a step,
    // keepChoice() empties that list.
    virtual HRESULT beginChoice(Choice kind, int part, std::unique_ptr<QBuffer> step) { return E_NOTIMPL; }
    virtual HRESULT chooseVoice(int part, int msb, int lsb, int program) { return E_NOTIMPL; }
    virtual bool hasChoice() { return false; } // False also if the part plays another sound by now.
    virtual void keepChoice() {}
    // Lets the part play its own voice again. Call it before giveUpChoice().
    virtual HRESULT playOwnProgram() { return E_NOTIMPL; }
    virtual HRESULT giveUpChoice() { return E_NOTIMPL; }

    // Defaults.
    virtual HRESULT resetParamToDefault(short element, short parameter, short channel) { return E_NOTIMPL; }
    virtual bool resetMicroTuning(int number) { return false; }
    virtual bool resetAllMicroTunings() { return false; }
    virtual HRESULT initializeControllerAssignments() { return E_NOTIMPL; }
    virtual HRESULT clearEffectBypass() { return E_NOTIMPL; }
    virtual void initializeAfterStart() {}

    // Bind widgets to a part and an element. parameterOffset is for values that an element has several times. -1 keeps
    // what the widget has.
    virtual HRESULT assignProxyChannel(TMemProxy* proxy, int elementOffset, int parameterOffset, short channel)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT assignEditContext(QObject* root, int channel, int elementOffset, int parameterOffset)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT assignElementContext(QObject* root, int element) { return E_NOTIMPL; }
    virtual HRESULT assignPartContext(QObject* root, int part) { return E_NOTIMPL; }
    virtual HRESULT assignPartElementContext(QObject* root, int part, int element) { return E_NOTIMPL; }
    virtual HRESULT assignPartElementContext2(QObject* root, int part, int element) { return E_NOTIMPL; }

    // Undo, redo and type changes.
    virtual HRESULT canUndoRedo(bool undo) { return E_NOTIMPL; }
    virtual HRESULT connectPerformedUndoRedo(QObject* receiver, const char* slot) { return E_NOTIMPL; }
    virtual HRESULT connectUpdateUndoRedoStatus(QObject* receiver, const char* slot) { return E_NOTIMPL; }
    virtual HRESULT addTypeChangeListener(void* key, QObject* receiver, const char* slot) { return E_NOTIMPL; }
    virtual HRESULT removeTypeChangeListener(void* key) { return E_NOTIMPL; }

    // Storing, loading and initialising.
    virtual HRESULT storeGlobal() { return E_NOTIMPL; }
    virtual HRESULT storeMixing() { return E_NOTIMPL; }
    // Asks the user if one of the present voices would be lost, in the editor or in the device. Call it before you
    // write voices, and write them only after S_OK. S_FALSE: the user wants to keep the present ones. A failure: the
    // device does not tell what it has.
    virtual HRESULT mayReplaceVoices(const QList<VoiceChange>& changes) { return S_OK; }
    // The same for the voice that a part plays.
    virtual HRESULT mayReplacePartVoice(int part) { return S_OK; }
    // Calls paste(), which writes into this part what Undo can't take back. If that replaces an edit, "Before Start" gets
    // a copy.
    virtual void pasteInto(int part, const std::function<void()>& paste) { paste(); }
    virtual bool isUnused(const VoiceSlot& place) { return false; } // The place is blank in the editor.
    virtual bool isVoiceEdited(int part) { return false; }          // The user has edited and not stored it.
    static constexpr HRESULT storedOnlyInEditor = static_cast<HRESULT>(0x8007001F); // The device did not take it.
    virtual HRESULT storePartVoice(int part, int bankIndex, int program) { return E_NOTIMPL; }
    virtual HRESULT storeVoice(int bankIndex, int program) { return E_NOTIMPL; }
    // Gives a stored voice another name, after mayReplaceVoices(). Parts that play it show the new name, too.
    virtual HRESULT renameVoice(int bankIndex, int program, const QString& name) { return E_NOTIMPL; }
    virtual bool portsNeedSetup() { return false; }
    virtual void findChosenDevice() {} // Opens its ports if they are there. If none was ever chosen, chooses one.
    virtual HRESULT loadMixingContent(const QByteArray& data, int number) { return E_NOTIMPL; }
    virtual HRESULT contentNames(const QByteArray& data, QStringList* names) { return E_NOTIMPL; }
    // Voices in a file of any editor, by their content numbers. A failure tells why, as TDocuSaveLoad::DSL_loadTest
    // does.
    virtual HRESULT importFileEntries(const QString& path, std::map<unsigned int, std::string>* entries)
    {
        return E_NOTIMPL;
    }
    // One voice of such a file as data for writeContentData. E_FAIL when the file has no such voice, or several.
    virtual HRESULT importFileEntry(const QString& path, int number, QByteArray* data) { return E_NOTIMPL; }
    virtual HRESULT initializeMixing(int all, int gm, int common, const char partFlags[16],
                                     const char audioInputFlags[2], bool initOutputs, bool fromInitialTemplate,
                                     int templateNumber)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT initializePartNormalVoice(int part, int all, int withWave, int common, const char elementFlags[8])
    {
        return E_NOTIMPL;
    }
    virtual HRESULT initializePartDrumVoice(int part, int all, int withWave, int common, const char keyFlags[73])
    {
        return E_NOTIMPL;
    }
    virtual HRESULT initializeNewSession() { return E_NOTIMPL; }

    // Traffic with the device.
    virtual bool tryAcquireTransfer(TransferHolder holder) { return false; }
    virtual void releaseTransfer(TransferHolder holder) {} // Does nothing if another holder has it.
    // Opens the sync window. With `request`, the transfer starts at once if it needs no question, or if `force` is set.
    virtual HRESULT startSync(bool request, bool force) { return E_NOTIMPL; }
    virtual void setPreventOpenSyncDialog(bool prevent) {}
    // Ends setPreventOpenSyncDialog(). What follows depends on the wish:
    // - Question: opens the sync window
    // - Click: opens the sync window and, with Auto Start, begins at once
    // - DeviceOfStart: with Auto Start, begins if the device answers; otherwise does nothing
    enum class SyncWish { Question, Click, DeviceOfStart };
    virtual HRESULT allowSync(SyncWish wish) { return E_NOTIMPL; }
    virtual void holdSync(QObject& object) {} // no transfer begins by itself as long as the object lives
    virtual CAutoSyncManager* autoSyncManager() { return nullptr; }
    virtual CDataSyncManager* dataSyncManager() { return nullptr; }
    virtual CIdentityRequest* identityRequest() { return nullptr; }
    virtual void sendQueuedContent() {}
    virtual HRESULT arpeggioTypeAddress(int subFunction, short* element, short* parameter) { return E_NOTIMPL; }
    virtual HRESULT loadPresetMulti(int bank, int number) { return E_NOTIMPL; }
    // Online, the voice comes from the device a moment later and replaces what was edited meanwhile. With `wait`, the
    // call returns only after that. With `force`, the device is asked even while the editor is offline.
    virtual HRESULT changePartProgram(int part, int msb, int lsb, int program, bool wait, bool force)
    {
        return E_NOTIMPL;
    }
    virtual HRESULT setArpeggioType(int part, int subFunction, int number) { return E_NOTIMPL; }
    virtual HRESULT sendMode() { return E_NOTIMPL; }
    virtual HRESULT requestHardwareMode() { return E_NOTIMPL; }
    virtual HRESULT sendQuickSetup(int value) { return E_NOTIMPL; }
    virtual HRESULT sendAudioSetup(int value) { return E_NOTIMPL; }
    virtual HRESULT startBulkRequest(int bankIndex, int number) { return E_NOTIMPL; }
    virtual HRESULT startBulk(int type) { return E_NOTIMPL; }
    virtual int continueBulkSend() { return E_FAIL; }
    virtual int continueBulkReceive() { return E_FAIL; }
    virtual HRESULT finishBulk() { return E_NOTIMPL; }
    // Returns when all that was received is in the model. With `untilQuiet`, it also waits until nothing more comes.
    virtual void flushReceiveQueue(bool untilQuiet = true) {}
    virtual void setOutputSuspended(bool suspended) {}
    virtual HRESULT transmitParameter(const ZebEditorMidi::Address& address) { return E_NOTIMPL; }
    virtual HRESULT asyncPortNames(QStringList* names) { return E_NOTIMPL; }
    virtual HRESULT asyncPortIndex(int* index, const std::uint64_t& device, int port) { return E_NOTIMPL; }
    virtual HRESULT asyncPortInfo(int index, std::uint64_t* device, int* port) { return E_NOTIMPL; }

    // State that several windows share.
    virtual HRESULT cancelCompare() { return E_NOTIMPL; }
    virtual HRESULT cancelLibrary() { return E_NOTIMPL; }
    virtual HRESULT setElementTypeCorrection(int part, int element, bool on) { return E_NOTIMPL; }
    virtual void setArpeggiosChooseVoices(bool on) {} // False: a new arpeggio type chooses no voice for its part.
    virtual void resetMenuBar() {}
    virtual void setMenuBarDisabled(bool disabled) {}
    virtual bool isMenuBarDisabled() { return false; }
    virtual bool isVoiceMode() { return false; }

    // The images that these functions get and set are those of the mode that isn't shown. They have nothing to do with
    // comparing.
    virtual bool hasCompareData() { return false; }
    virtual HRESULT getCompareReferenceMulti(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setCompareReferenceMulti(const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getCompareReferenceArpeggio(QByteArray* image) { return E_NOTIMPL; }
    virtual HRESULT setCompareReferenceArpeggio(const QByteArray& image) { return E_NOTIMPL; }
    virtual HRESULT getCompareReferenceVoice(QByteArray* image, int index) { return E_NOTIMPL; }
    virtual HRESULT setCompareReferenceVoice(const QByteArray& image, int index) { return E_NOTIMPL; }

    // Notes from the device, for the keyboard on the screen.
    virtual HRESULT setNoteOnCallback(TNoteCallback callback, QObject* receiver) { return E_NOTIMPL; }
    virtual HRESULT setNoteOffCallback(TNoteCallback callback, QObject* receiver) { return E_NOTIMPL; }
    virtual HRESULT clearNoteOnCallback() { return E_NOTIMPL; }
    virtual HRESULT clearNoteOffCallback() { return E_NOTIMPL; }

    // Undo steps and documents of the application object.
    virtual bool pushUndoBuffer(QBuffer* record, bool toUndo, bool clearRedo, int reserved) { return false; }
    virtual bool saveDocumentData(QByteArray* document) { return false; }
    virtual bool loadDocumentData(const QByteArray& document) { return false; }
    virtual bool loadForeignDocumentData(const QByteArray& document, int kind) { return false; }
    virtual void projectSaved() {} // What MAPI_saveViaStream() gave is saved, so nothing counts as edited.
    virtual void setDialogOpen(bool open) {}
    virtual void releaseEditorIds() {}
    virtual bool portsAssigned() { return false; }
    virtual HRESULT currentAsyncPort(std::uint64_t* device, int* port) { return E_NOTIMPL; }
};

#pragma GCC diagnostic pop
