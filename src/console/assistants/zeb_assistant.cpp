#include "console/assistants/zeb_assistant.h"

#include "console/frame/editor_memory.h"

struct ZebModelRuntime {};
class CZebJobAssistant {};
class CZebStorageAssistant {};
class CZebBulkAssistant {};

ZebAssistant::ZebAssistant(EditorMemory& memory, const char*, const char*) : ModelServiceAssistant(memory) {}
ZebAssistant::~ZebAssistant() = default;

CMA::Assistant* ZebAssistant::deviceModel() const
{
    return {};
}

void ZebAssistant::buildMap() {}

bool ZebAssistant::setCurrent(const TMemLeaf&, unsigned, bool)
{
    return {};
}

bool ZebAssistant::getNameFromValue(const TMemLeaf&, unsigned, std::string&)
{
    return {};
}

bool ZebAssistant::getParamName(const TMemLeaf&, std::string&, bool*)
{
    return {};
}

bool ZebAssistant::setString(const TMemLeaf&, const std::string&)
{
    return {};
}

bool ZebAssistant::getParamNodeName(ModelSrv::ModelPart*, std::string&)
{
    return {};
}

int ZebAssistant::partOfVoiceModel(const ModelSrv::ModelPart*) const
{
    return {};
}

bool ZebAssistant::receiveProgramChange(int, int)
{
    return {};
}

bool ZebAssistant::feedSystemExclusive(int, const unsigned char*)
{
    return {};
}

bool ZebAssistant::feedBulkDump(int, const unsigned char*)
{
    return {};
}

void ZebAssistant::setBulkDeviceNumber(int) {}

bool ZebAssistant::queueBulkRequests(int)
{
    return {};
}

bool ZebAssistant::queueContentBulkRequest(int, int)
{
    return {};
}

void ZebAssistant::clearBulkRequests() {}

bool ZebAssistant::sendNextBulk()
{
    return {};
}

bool ZebAssistant::requestNextBulk()
{
    return {};
}

int ZebAssistant::bulkProgressPercent()
{
    return {};
}

bool ZebAssistant::sendEmptyBulkDump()
{
    return {};
}

bool ZebAssistant::isBulkReceiving()
{
    return {};
}

bool ZebAssistant::setEditMode(int)
{
    return {};
}

int ZebAssistant::multiDataSize()
{
    return {};
}

bool ZebAssistant::readMultiData(unsigned char*)
{
    return {};
}

bool ZebAssistant::writeMultiData(const unsigned char*)
{
    return {};
}

int ZebAssistant::multiPartDataSize()
{
    return {};
}

bool ZebAssistant::readMultiPartData(unsigned char*, int)
{
    return {};
}

bool ZebAssistant::writeMultiPartData(const unsigned char*, int)
{
    return {};
}

int ZebAssistant::arpeggioDataSize()
{
    return {};
}

bool ZebAssistant::readArpeggioData(unsigned char*)
{
    return {};
}

bool ZebAssistant::writeArpeggioData(const unsigned char*)
{
    return {};
}

int ZebAssistant::arpeggioPartDataSize()
{
    return {};
}

bool ZebAssistant::readArpeggioPartData(unsigned char*, int)
{
    return {};
}

bool ZebAssistant::writeArpeggioPartData(const unsigned char*, int)
{
    return {};
}

int ZebAssistant::arpeggioPartData2Size()
{
    return {};
}

bool ZebAssistant::readArpeggioPartData2(unsigned char*, int)
{
    return {};
}

bool ZebAssistant::writeArpeggioPartData2(const unsigned char*, int)
{
    return {};
}

int ZebAssistant::voiceDataSize()
{
    return {};
}

bool ZebAssistant::readVoiceData(unsigned char*, int)
{
    return {};
}

bool ZebAssistant::writeVoiceData(const unsigned char*, int)
{
    return {};
}

int ZebAssistant::effectParamAttribute(const ModelSrv::ModelPart*, int)
{
    return {};
}

bool ZebAssistant::setElementTypeCorrection(int, int, bool)
{
    return {};
}

bool ZebAssistant::resetMicroTuning(int)
{
    return {};
}

bool ZebAssistant::resetAllMicroTunings()
{
    return {};
}

bool ZebAssistant::resetMasterAndAudioInputs()
{
    return {};
}

bool ZebAssistant::unmuteAllAndReflectMulti(int)
{
    return {};
}

bool ZebAssistant::voiceName(unsigned int, std::string&)
{
    return {};
}

bool ZebAssistant::arpeggioName(unsigned int, std::string&)
{
    return {};
}

bool ZebAssistant::waveName(int, unsigned int, std::string&)
{
    return {};
}

bool ZebAssistant::voiceInformation(unsigned int, bool&, bool&)
{
    return {};
}

bool ZebAssistant::setVoiceFavorite(unsigned int, bool, bool)
{
    return {};
}

bool ZebAssistant::clearAllFavorites(bool)
{
    return {};
}

bool ZebAssistant::voiceList(ContentNames&)
{
    return {};
}

bool ZebAssistant::arpeggioList(ContentNames&)
{
    return {};
}

bool ZebAssistant::waveList(ContentNames&)
{
    return {};
}

bool ZebAssistant::multiList(ContentNames&)
{
    return {};
}

bool ZebAssistant::initTemplateList(ContentNames&)
{
    return {};
}

bool ZebAssistant::readContentData(ByteImage&, int, int)
{
    return {};
}

bool ZebAssistant::writeContentData(const char*, const ByteImage&, int, int)
{
    return {};
}

bool ZebAssistant::reloadContentConfiguration()
{
    return {};
}

bool ZebAssistant::reflectPresetMulti(int, bool)
{
    return {};
}

bool ZebAssistant::reflectInitialMulti(int, bool)
{
    return {};
}

bool ZebAssistant::copyMultiToCurrent(int, int)
{
    return {};
}

bool ZebAssistant::initMix(int, int, int, const char[16], const char[2])
{
    return {};
}

bool ZebAssistant::initNormalVoice(int, int, int, int, const char[8])
{
    return {};
}

bool ZebAssistant::initDrumVoice(int, int, int, int, const char[73])
{
    return {};
}

bool ZebAssistant::storePartVoice(int, int, int)
{
    return {};
}

bool ZebAssistant::storeVoice(int, int)
{
    return {};
}

bool ZebAssistant::saveEditorDocument(ByteImage&, const ByteImage&)
{
    return {};
}

bool ZebAssistant::loadEditorDocument(const ByteImage&, ByteImage&)
{
    return {};
}

bool ZebAssistant::loadForeignEditorDocument(const ByteImage&, ByteImage&, int)
{
    return {};
}

bool ZebAssistant::loadAllContent(const ByteImage&)
{
    return {};
}

bool ZebAssistant::listFileEntries(const ByteImage&, std::vector<std::string>&)
{
    return {};
}

bool ZebAssistant::importFileEntries(int, const ByteImage&, ContentNames&)
{
    return {};
}

bool ZebAssistant::importFileEntry(int, const ByteImage&, int, ByteImage&)
{
    return {};
}

bool ZebAssistant::importMultiPartFile(const ByteImage&)
{
    return {};
}

bool ZebAssistant::importRackMultiPartFile(const ByteImage&)
{
    return {};
}
