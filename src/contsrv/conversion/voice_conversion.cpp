#include <algorithm>
#include <cstring>

#include "cma/job_tools/node_images.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/arpeggios.h"
#include "contsrv/conversion/categories.h"
#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/converter_models.h"
#include "contsrv/conversion/effects.h"
#include "contsrv/conversion/names.h"
#include "contsrv/conversion/numbers.h"
#include "contsrv/conversion/voice_fields.h"

namespace ContSrv {

using CMA::VoiceParameterModel;
using CMA::writeNodeImage;

namespace {

constexpr unsigned int NormalVoiceElements = 8; // four more than the previous series had

void convertCommon(VoiceParameterModel::CommonNode& common, const unsigned char* record, std::span<const Field> fields)
{
    using namespace CMA::VoiceCommonParam8;
    common.name.setString(nameOf(record, 10).c_str(), false);
    const Category category = voiceCategory(record[0x0C], record[0x0D]);
    common.param8.setValue(category.main, kVoiceCategory1Main, false);
    common.param8.setValue(category.sub, kVoiceCategory1Sub, false);
    setFields(common.param8, fields, record);
}

// A controller goes on moving the same parameter, which may have another number here.
void followEffects(VoiceParameterModel::CommonNode& common, const unsigned char* effectA, const unsigned char* effectB)
{
    using namespace CMA::VoiceCommonParam8;
    constexpr unsigned int parameterSum = 16;
    constexpr unsigned int nextSet = kControllerSet2Destination - kControllerSet1Destination;
    for (unsigned int set = kControllerSet1Destination; set <= kControllerSet6Destination; set += nextSet) {
        const unsigned int destination = common.param8.getValue(set);
        if (destination == 0 || destination > 2 * parameterSum)
            continue; // no destination, or a setting of the voice itself
        const bool isOfA = destination <= parameterSum;
        const unsigned int before = isOfA ? 0 : parameterSum;
        const unsigned int parameter = effectParameter(isOfA ? effectA : effectB, destination - before);
        common.param8.setValue(parameter ? before + parameter : 0, set, false);
    }
}

void setWaveform(VoiceParameterModel::ElementNode& element, unsigned char bank, unsigned short number)
{
    element.param16.setValue(number, 0, false);
    element.param8.setValue(bank != 0, CMA::VoiceElementParam8::kWaveSelect, false);
}

// Sets the times of some steps to 0. If there was no hold time, the previous series skipped the first steps of the
// filter's envelope that change nothing. Here they would take their time.
void skipIdleSteps(VoiceParameterModel::ElementNode& element)
{
    using namespace CMA::VoiceElementParam8;
    const auto level = [&element](unsigned int step) { return element.param8.getValue(kFegHoldLevel + step); };
    const auto stays = [&level](unsigned int step) { return level(step) == level(step + 1); };
    if (element.param8.getValue(kFegHoldTime) != 0 || (stays(0) && stays(1) && stays(2) && stays(3)))
        return;
    if (stays(0))
        element.param8.setValue(0, kFegAttackTime, false);
    if (stays(1) && (stays(0) || level(1) == 0))
        element.param8.setValue(0, kFegDecay1Time, false);
    if (stays(2) && (stays(0) ? stays(1) : level(2) == 0 && !stays(1)))
        element.param8.setValue(0, kFegDecay2Time, false);
}

void convertElement(VoiceParameterModel::ElementNode& element, const unsigned char* record, unsigned int number)
{
    setWaveform(element, record[0x01], waveformNumber(record[0x01], pairAt(record, 0x03)));
    element.param8.setValue(number, CMA::VoiceElementParam8::kElementGroupNumber, false);
    element.param8.changeCorrectType(false);
    setFields(element.param8, elementFields, record);
    element.param8.changeCorrectType(true);
    skipIdleSteps(element);
}

void convertDrumKey(VoiceParameterModel::ElementNode& key, const unsigned char* record, unsigned int)
{
    const unsigned char bank = record[0x01];
    setWaveform(key, bank, bank == 1 ? 1 : waveformNumber(bank, pairAt(record, 0x06)));
    setFields(key.param8, drumKeyFields, record);
}

// The differences between the records of normal voices and those of drum voices.
struct Layout {
    CMA::VoiceType type;
    std::span<const Field> common;
    unsigned int insertionConnection;
    unsigned int insertionA;
    unsigned int insertionB;
    unsigned int reverb;
    unsigned int chorus;
    unsigned int elements;
    unsigned int elementSize;
    unsigned int elementSum;
    void (*convertElement)(VoiceParameterModel::ElementNode& element, const unsigned char* record, unsigned int number);

    unsigned int size() const { return elements + elementSum * elementSize; }
};

const Layout normalVoice{
    .type = CMA::VoiceType_Normal,
    .common = normalVoiceFields,
    .insertionConnection = 0x63,
    .insertionA = 0xB0,
    .insertionB = 0xD2,
    .reverb = 0x67,
    .chorus = 0x8B,
    .elements = 0x138,
    .elementSize = 159,
    .elementSum = 4,
    .convertElement = convertElement,
};
const Layout drumVoice{
    .type = CMA::VoiceType_Drum,
    .common = drumVoiceFields,
    .insertionConnection = 0x5A,
    .insertionA = 0xA7,
    .insertionB = 0xC9,
    .reverb = 0x5E,
    .chorus = 0x82,
    .elements = 0x109,
    .elementSize = 50,
    .elementSum = 73,
    .convertElement = convertDrumKey,
};

// If this device refuses a value, that of the previous element must not remain.
void initializeElement(VoiceParameterModel::ElementNode& element)
{
    element.initialize(false);
    element.param8.setValue(0, CMA::VoiceElementParam8::kElementAssign, false);
}

void writeHead(Data& target, ConverterModels& models)
{
    writeNodeImage(target, models.voice.common);
    writeNodeImage(target, models.voice.insertion);
    writeNodeImage(target, models.multi.reverb);
    writeNodeImage(target, models.multi.chorus);
}

void writeTail(Data& target, ConverterModels& models)
{
    writeNodeImage(target, models.multi.parts[0].eq);
    writeNodeImage(target, models.arpeggio.common);
    writeNodeImage(target, models.arpeggio.parts[0]);
    writeNodeImage(target, models.voice.audition);
}

_ContSrvResult convertVoice(ConverterModels& models, const Data& source, Data& target, const Layout& layout)
{
    if (source.getSize() < layout.size())
        return ContSrvResult_ReadError;
    const unsigned char* record = source.getPayload();
    auto& voice = models.voice;
    voice.initialize(layout.type);
    convertCommon(voice.common, record, layout.common);
    voice.insertion.param8.setValue(record[layout.insertionConnection], 0, false);
    voice.insertion.param16.setValue(0, CMA::EffectParam16::kTypeIndex, false);
    convertInsertionEffect(voice.insertion.blocks[0], record + layout.insertionA);
    convertInsertionEffect(voice.insertion.blocks[1], record + layout.insertionB);
    followEffects(voice.common, record + layout.insertionA, record + layout.insertionB);
    convertReverb(models.multi.reverb, record + layout.reverb);
    convertChorus(models.multi.chorus, record + layout.chorus);
    writeHead(target, models);

    const unsigned int elementSum = std::max(layout.elementSum, NormalVoiceElements);
    if (target.write(&elementSum, 1) != 1)
        return ContSrvResult_WriteError;
    auto& element = voice.elements[0];
    for (unsigned int number = 0; number < elementSum; ++number) {
        initializeElement(element);
        if (number < layout.elementSum)
            layout.convertElement(element, record + layout.elements + number * layout.elementSize, number);
        writeNodeImage(target, element);
    }

    models.multi.parts[0].eq.initialize(false);
    models.arpeggio.initialize(false, false, false);
    convertArpeggioCommon(models.arpeggio.common, record, ArpeggioOwner::Voice);
    convertArpeggioPart(models.arpeggio.parts[0], record, ArpeggioOwner::Voice);
    writeTail(target, models);
    return ContSrvResult_Success;
}

} // namespace

_ContSrvResult ContentConverter::convertNormalVoice(Data* source, Data* target)
{
    return convertVoice(*m_models, *source, *target, normalVoice);
}

_ContSrvResult ContentConverter::convertDrumVoice(Data* source, Data* target)
{
    return convertVoice(*m_models, *source, *target, drumVoice);
}

// Makes a voice that plays one waveform. The source has the waveform's number and a path, whose last name becomes that
// of the voice.
_ContSrvResult ContentConverter::convertSampleVoice(Data* source, Data* target)
{
    unsigned short waveform;
    unsigned int unused;
    source->seekPayload(0);
    if (source->read(&waveform, 1) != 1 || source->read(&unused, 1) != 1)
        return ContSrvResult_ReadError;
    const char* path = source->getStringPointer();
    if (!path)
        return ContSrvResult_ReadError;

    auto& [multi, voice, arpeggio, system] = *m_models;
    voice.initialize(CMA::VoiceType_Normal);
    multi.initialize(false);
    arpeggio.initialize(false, false, false);
    const char* separator = std::strrchr(path, ':');
    voice.common.name.setString(separator ? separator + 1 : path, false);
    voice.common.param8.setValue(1, CMA::VoiceCommonParam8::kNumberOfElement, false);
    voice.common.param8.setValue(0, CMA::VoiceCommonParam8::kReverbSend, false);
    voice.common.param8.setValue(0, CMA::VoiceCommonParam8::kChorusSend, false);
    multi.reverb.param16.setValue(0, CMA::EffectParam16::kTypeIndex, false);
    multi.chorus.param16.setValue(0, CMA::EffectParam16::kTypeIndex, false);
    writeHead(*target, *m_models);

    if (target->write(&NormalVoiceElements, 1) != 1)
        return ContSrvResult_WriteError;
    auto& element = voice.elements[0];
    setWaveform(element, 1, waveform);
    element.param8.setValue(0, CMA::VoiceElementParam8::kInsertionEffectSwitch, false);
    for (unsigned int number = 0; number < NormalVoiceElements; ++number) {
        writeNodeImage(*target, element);
        initializeElement(element);
    }
    writeTail(*target, *m_models);
    return ContSrvResult_Success;
}

} // namespace ContSrv
