#pragma once

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "console/name_map/editor_state.h"
#include "include/device_address.h"
#include "memapi/editor_interface.h"
#include "model_service/model_service_assistant.h"

class CZebBulkAssistant;
class CZebJobAssistant;
class NamedValues;
struct ArpeggioVoice;
struct ModeImages;
struct ZebModelRuntime;
enum class VoiceFileKind : int;

namespace CMA {
class Assistant;
}

namespace ContSrv {
class Data;
}

// Number to name, as the library lists them.
using ContentNames = std::map<unsigned int, std::string>;
using ByteImage = std::vector<unsigned char>;

// The framework's hand on the device model: it owns the model's run time and the assistants for jobs, files and bulk
// dumps, and every operation of the memory interface that needs the model goes through here.
//
// Parts count from 0 to 15. Operations return false for a number outside its range.
// The caller holds the interface's lock.
//
// Models: assistants/model_images.cpp. Contents: assistants/contents.cpp.
class KV_API ZebAssistant : public ModelServiceAssistant {
public:
    ZebAssistant(NamedValues& memory, const char* presetFolder, const char* userFolder);
    ~ZebAssistant() override;

    static bool isPart(int part) { return part >= 0 && part < partSum; }

    CMA::Assistant& deviceModel() const;
    ZebModelRuntime& runtime() const { return *m_runtime; }

    // The model service's view of a value.
    void buildMap() override;
    bool setCurrent(const TMemLeaf& leaf, unsigned value, bool notify) override;
    bool getNameFromValue(const TMemLeaf& leaf, unsigned value, std::string& name) override;
    bool setString(const TMemLeaf& leaf, const std::string& text) override;
    bool getParamNodeName(ModelSrv::ModelPart* node, std::string& name) override;

    // Messages.
    int partOfVoiceModel(const ModelSrv::ModelPart* block) const; // -1 when it is in no voice
    void receiveProgramChange(int part, const ArpeggioVoice& voice);
    bool feedSystemExclusive(int length, const unsigned char* message);
    bool feedBulkDump(int length, const unsigned char* message);

    // The queue of bulk dumps.
    CZebBulkAssistant& bulk() const { return *m_bulk; }
    void setBulkDeviceNumber(int number);
    bool queueBulkRequests(int type);
    bool queueContentBulkRequest(int bankIndex, int number);
    void clearBulkRequests();
    bool sendNextBulk();
    std::optional<int> requestNextBulk();
    int bulkProgressPercent();
    bool sendEmptyBulkDump();
    bool isBulkReceiving();

    bool setEditMode(int mode); // 0 voice, 5 multi

    // Whole blocks as bytes. `data` has the size that the function above it returns.
    int multiDataSize();
    bool readMultiData(unsigned char* data);
    bool writeMultiData(const unsigned char* data);
    int multiPartDataSize();
    bool readMultiPartData(unsigned char* data, int part);
    bool writeMultiPartData(const unsigned char* data, int part);
    int arpeggioDataSize();
    bool readArpeggioData(unsigned char* data);
    bool writeArpeggioData(const unsigned char* data);
    // The arpeggio of a voice that is still arriving; empty when it has not come.
    QByteArray arrivingArpeggioData(const ZebEditorMidi::Address& voiceEnd);
    int arpeggioPartDataSize();
    bool readArpeggioPartData(unsigned char* data, int part);
    bool writeArpeggioPartData(const unsigned char* data, int part);
    int arpeggioPartData2Size();
    bool readArpeggioPartData2(unsigned char* data, int part);
    bool writeArpeggioPartData2(const unsigned char* data, int part);
    int voiceDataSize();
    bool readVoiceData(unsigned char* data, int part);
    bool writeVoiceData(const unsigned char* data, int part);

    // All settings of the device.
    QByteArray readSettings();
    void writeSettings(const QByteArray& image);

    // Single settings.
    int effectParamAttribute(const ModelSrv::ModelPart* block, int type); // the category of an effect's type
    bool setElementTypeCorrection(int part, int element, bool on);
    void setVoiceOrigin(int part, int bankIndex, int program); // changes only the part's bank and program number
    // The device model's own mark of an edited multi, which documents hold: a CMA::EditMode.
    unsigned char multiMark();
    void setMultiMark(unsigned char mark);
    bool resetMicroTuning(int number);
    bool resetAllMicroTunings();
    bool resetMasterAndAudioInputs();
    bool unmuteAllAndReflectMulti(int number);

    // Contents. A voice's number is bank select MSB x 65536 + LSB x 256 + program.
    QString voiceName(unsigned int number);
    QString arpeggioName(unsigned int number);
    QString waveName(int bank, unsigned int number);
    void voiceInformation(unsigned int number, bool& firstMark, bool& secondMark);
    bool setVoiceFavorite(unsigned int number, bool firstMark, bool secondMark);
    bool clearAllFavorites(bool notify);
    ZebIMemAPI::TBankedNames voiceList();
    ZebIMemAPI::TNames arpeggioList();
    ZebIMemAPI::TBankedNames waveList();
    ZebIMemAPI::TBankedNames multiList();
    ZebIMemAPI::TNames initTemplateList();
    bool readContentData(ByteImage& data, int bankIndex, int number);
    bool writeContentData(const char* name, const ByteImage& data, int bankIndex, int number);
    bool isDrumVoice(const ByteImage& voice);
    bool isReadableFile(const ZebEditorMidi::Address& address, const ByteImage& content); // a file sent by a device
    ModeImages soundOfContent(const ByteImage& voice); // as voice mode plays it; empty for no voice
    // Returns a multi whose first part has the settings that a part takes over from this voice.
    QByteArray multiWithSettingsOf(const QByteArray& voiceImage);
    QByteArray initialVoice(unsigned char type);
    bool reloadContentConfiguration();
    // Writes the dumps into `sound`, a copy of the editor's sound. The editor's own sound and its marks stay.
    void putBlocks(std::span<const ByteImage> dumps, const ZebEditorMidi::Address& header, ModeImages& sound);

    // Jobs.
    bool reflectPresetMulti(int number, bool wait);
    bool reflectInitialMulti(int number, bool wait);
    bool copyMultiToCurrent(int source, int target);
    bool initMix(bool all, bool gm, bool common, const char partFlags[16], const char audioInputFlags[2]);
    bool initNormalVoice(int part, bool all, bool withWave, bool common, const char elementFlags[8]);
    bool initDrumVoice(int part, bool all, bool withWave, bool common, const char keyFlags[73]);
    bool storePartVoice(int part, int bankIndex, int number);
    bool storeVoice(int bankIndex, int number);
    bool renameVoice(const std::string& name, int bankIndex, int number);

    // Files
    bool loadAllContent(const ByteImage& file);
    bool listFileEntries(const ByteImage& file, std::vector<std::string>& lines);
    // Voices in a file of any kind, by the numbers that they get here.
    HRESULT importFileEntries(VoiceFileKind kind, const ByteImage& file, ContentNames& names);
    bool importFileEntry(VoiceFileKind kind, const ByteImage& file, unsigned int number, ByteImage& data);

private:
    void announceFavorite(unsigned int number, unsigned char flag);

    std::unique_ptr<ZebModelRuntime> m_runtime;
    std::unique_ptr<CZebJobAssistant> m_jobs;
    std::unique_ptr<CZebBulkAssistant> m_bulk;
};

// Make a file known to the content service, and read one whole (empty when there is none).
bool registerEmbeddedFile(const std::string& path, const unsigned char* data, unsigned int size, bool readOnly);
ByteImage readWholeFile(const std::string& path);
ContSrv::Data dataOf(std::span<const unsigned char> file); // the file, to be read from the start
