/*
 * Copies blocks of the device model into flat images and back, and works out images of other
 * sounds in temporary models, which leaves the device model alone. Writing to the device model
 * goes through writeImage(), filling temporary models through putImage(). Images of whole multis
 * and voices pass through the functions that clear unused values before they are given out. The
 * methods that take a bare pointer get no length with it: the buffer must have the size that the
 * matching size method returns.
 */
#include <algorithm>

#include "cma/job_tools/job_tools.h"
#include "cma/job_tools/voice_content.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/image_values.h"
#include "console/assistants/job_assistant.h"
#include "console/assistants/mode_images.h"
#include "console/assistants/model_runtime.h"
#include "console/assistants/voice_image_mask.h"
#include "console/assistants/zeb_assistant.h"
#include "include/device_address_names.h"

namespace {

constexpr unsigned all = ModelSrv::ModelPartIndex_All;

int imageSize(const ModelSrv::ModelPart& node)
{
    return static_cast<int>(node.getImageSize(all));
}

bool readImage(ModelSrv::ModelPart& node, unsigned char* data)
{
    unsigned size = node.getImageSize(all);
    return node.createMemoryImage(size, data, all);
}

// Writes the values of knobs, too, but without the effect that turning them has.
bool writeImage(CMA::Assistant& model, ModelSrv::ModelPart& node, const unsigned char* data)
{
    // Works until the function returns, so it needs a name and must stand before the write.
    const CMA::ActionScope knobsRest(model.getOutputControl().actionState, CMA::Action::KnobValuesOnlyStored);
    // Only an outright refusal is a failure; any other result counts as written.
    return node.setMemoryImage(data, node.getImageSize(all), true, all) != ModelSrv::ModelResult_Refused;
}

// clearUnused gets the image together with the model it was read from. Models without such values
// pass a function that does nothing.
template <class Model, class Clear> QByteArray imageOf(Model& model, Clear clearUnused)
{
    QByteArray image(imageSize(model), '\0');
    auto* data = reinterpret_cast<unsigned char*>(image.data());
    readImage(model, data);
    clearUnused(model, data);
    return image;
}

// Fills the voice of one part only. The others stay empty, which ModeImages::take() understands as
// nothing to take over.
ModeImages soundOf(CMA::TemporaryCoreModel& models, int part)
{
    ModeImages sound;
    sound.multi = imageOf(models.getMultiModel(), clearUnusedEffectValues);
    sound.arpeggio = imageOf(models.getArpeggioModel(), [](auto&...) {});
    sound.voices[part] = imageOf(models.getVoiceModel(part), clearUnusedValues);
    return sound;
}

// Meant for temporary models: it doesn't touch the output control, and takes the length from the
// image instead of the model.
void putImage(const QByteArray& image, ModelSrv::ModelPart& model)
{
    model.setMemoryImage(reinterpret_cast<const unsigned char*>(image.data()), image.size(), false, all);
}

} // namespace

int ZebAssistant::multiDataSize()
{
    return imageSize(deviceModel().getMultiModel());
}

bool ZebAssistant::readMultiData(unsigned char* data)
{
    CMA::MultiParameterModel& multi = deviceModel().getMultiModel();
    if (!readImage(multi, data))
        return false;
    clearUnusedEffectValues(multi, data);
    return true;
}

bool ZebAssistant::writeMultiData(const unsigned char* data)
{
    CMA::MultiParameterModel& multi = deviceModel().getMultiModel();
    // Parts that use the insertion effects now would keep others from doing so.
    for (auto& part : multi.parts)
        part.param8.setValue(0, CMA::PartParam8::kInsertionSwitch, false);
    // Off only while the image is written, and on again whether or not that worked. A return
    // between the two calls would leave it off. The insertion switches cleared above get their
    // final values from the image.
    deviceModel().enableMultiParamCorrectAndProgramChange(false);
    const bool written = writeImage(deviceModel(), multi, data);
    deviceModel().enableMultiParamCorrectAndProgramChange(true);
    return written;
}

int ZebAssistant::multiPartDataSize()
{
    // Part 0 stands for all parts here, as it does for the sizes of the arpeggio parts and the
    // voices.
    return imageSize(deviceModel().getMultiModel().parts[0]);
}

bool ZebAssistant::readMultiPartData(unsigned char* data, int part)
{
    // The part is checked first, so a wrong number is never used as an index. The other methods
    // for single parts keep to the same order.
    return isPart(part) && readImage(deviceModel().getMultiModel().parts[part], data);
}

bool ZebAssistant::writeMultiPartData(const unsigned char* data, int part)
{
    return isPart(part) && writeImage(deviceModel(), deviceModel().getMultiModel().parts[part], data);
}

int ZebAssistant::arpeggioDataSize()
{
    return imageSize(deviceModel().getArpeggioModel());
}

bool ZebAssistant::readArpeggioData(unsigned char* data)
{
    return readImage(deviceModel().getArpeggioModel(), data);
}

bool ZebAssistant::writeArpeggioData(const unsigned char* data)
{
    return writeImage(deviceModel(), deviceModel().getArpeggioModel(), data);
}

QByteArray ZebAssistant::arrivingArpeggioData(const ZebEditorMidi::Address& voiceEnd)
{
    // Null if no sound is arriving; the missing blocks are only asked for if there is one.
    CMA::TemporaryCoreModel* models = m_bulk->dumps().getArrivingSound();
    const auto isArpeggio = [](const ZebEditorMidi::Address& block) {
        // Moves the start of a block to where its arpeggio type would be, so that it can be
        // compared with the known addresses. The low part comes from the normal voice for both
        // comparisons, so the drum voice must have the same one.
        const ZebEditorMidi::Address type = block.plusLow(DeviceAddress::kVoiceArpeggioType.low);
        return type == DeviceAddress::kVoiceArpeggioType || type == DeviceAddress::kDrumVoiceArpeggioType;
    };
    const bool hasArrived = models && std::ranges::none_of(m_bulk->dumps().getMissingBlocks(voiceEnd), isArpeggio);
    // Empty until the blocks with the arpeggio type have come, so the caller never gets the image
    // of an arpeggio that is still missing them.
    return hasArrived ? imageOf(models->getArpeggioModel(), [](auto&...) {}) : QByteArray();
}

int ZebAssistant::arpeggioPartDataSize()
{
    return imageSize(deviceModel().getArpeggioModel().parts[0]);
}

bool ZebAssistant::readArpeggioPartData(unsigned char* data, int part)
{
    return isPart(part) && readImage(deviceModel().getArpeggioModel().parts[part], data);
}

bool ZebAssistant::writeArpeggioPartData(const unsigned char* data, int part)
{
    return isPart(part) && writeImage(deviceModel(), deviceModel().getArpeggioModel().parts[part], data);
}

int ZebAssistant::arpeggioPartData2Size()
{
    // The data of an arpeggio part lie in two branches of the model, parts and partsFlag. Whoever
    // copies a part completely needs both images.
    return imageSize(deviceModel().getArpeggioModel().partsFlag[0]);
}

bool ZebAssistant::readArpeggioPartData2(unsigned char* data, int part)
{
    return isPart(part) && readImage(deviceModel().getArpeggioModel().partsFlag[part], data);
}

bool ZebAssistant::writeArpeggioPartData2(const unsigned char* data, int part)
{
    return isPart(part) && writeImage(deviceModel(), deviceModel().getArpeggioModel().partsFlag[part], data);
}

int ZebAssistant::voiceDataSize()
{
    return imageSize(deviceModel().getVoiceModel(0));
}

bool ZebAssistant::readVoiceData(unsigned char* data, int part)
{
    if (!isPart(part))
        return false;
    CMA::VoiceParameterModel& voice = deviceModel().getVoiceModel(part);
    if (!readImage(voice, data))
        return false;
    clearUnusedValues(voice, data);
    return true;
}

bool ZebAssistant::isDrumVoice(const ByteImage& voice)
{
    ContSrv::Data content = dataOf(voice);
    // Data that can't be read as a voice have no type, which is unequal to the drum type and so
    // gives false.
    return CMA::typeOfVoiceContent(content, *deviceModel().getJobTools()) == CMA::VoiceType_Drum;
}

ModeImages ZebAssistant::soundOfContent(const ByteImage& voice)
{
    const std::unique_ptr<CMA::TemporaryCoreModel> models(deviceModel().getJobTools()->createTemporaryModel());
    ContSrv::Data content = dataOf(voice);
    // Unreadable data give images that are all empty. A readable voice is put into part 0, and its
    // effects and arpeggio end up in the multi and arpeggio images.
    if (!CMA::readVoiceContent(content, *models, 0))
        return {};
    return soundOf(*models, 0);
}

QByteArray ZebAssistant::multiWithSettingsOf(const QByteArray& voiceImage)
{
    const std::unique_ptr<CMA::TemporaryCoreModel> models(deviceModel().getJobTools()->createTemporaryModel());
    CMA::VoiceParameterModel& voice = models->getVoiceModel(0);
    // The type is read straight out of the image, because the model has to be set up for it before
    // the rest of the image goes in. The image must therefore not be empty.
    voice.initialize(static_cast<unsigned char>(voiceImage[placeInImage({&voice.common.type, -1})]));
    putImage(voiceImage, voice);
    // Carries the settings of the voice over to part 0 of a new multi, whose image is the result.
    CMA::JobTools::applyVoice(voice, models->getMultiModel().parts[0].param8, true);
    return imageOf(models->getMultiModel(), clearUnusedEffectValues);
}

QByteArray ZebAssistant::initialVoice(unsigned char type)
{
    const std::unique_ptr<CMA::TemporaryCoreModel> models(deviceModel().getJobTools()->createTemporaryModel());
    CMA::VoiceParameterModel& voice = models->getVoiceModel(0);
    voice.initialize(type);
    return imageOf(voice, clearUnusedValues);
}

void ZebAssistant::putBlocks(std::span<const ByteImage> dumps, const ZebEditorMidi::Address& header, ModeImages& sound)
{
    // Compares all of the address but its low part, which is the number of the part: a part voice
    // header with low 5 means part 5. Any other header is handled as part 0.
    const bool isOfPart = header == DeviceAddress::kPartVoiceHeader.plusLow(header.low);
    const int part = isOfPart ? header.low : 0;
    std::unique_ptr<CMA::TemporaryCoreModel> models(deviceModel().getJobTools()->createTemporaryModel());
    CMA::VoiceParameterModel& voice = models->getVoiceModel(part);
    voice.initialize(deviceModel().getVoiceModel(part).getVoiceType());
    // The old images go in before the dumps are read, so that values which no dump brings keep
    // what they had.
    putImage(sound.voices[part], voice);
    putImage(sound.multi, models->getMultiModel());
    putImage(sound.arpeggio, models->getArpeggioModel());
    // Gets the pointer itself and could put another object in its place, so voice must not be used
    // after this call.
    m_bulk->readBlocks(dumps, models, part);
    ModeImages now = soundOf(*models, part);
    sound.voices[part] = now.voices[part];
    if (isOfPart)
        return; // its effects and its arpeggio are those of the multi
    sound.multi = now.multi;
    sound.arpeggio = now.arpeggio;
}

bool ZebAssistant::writeVoiceData(const unsigned char* data, int part)
{
    if (!isPart(part))
        return false;
    CMA::VoiceParameterModel& voice = deviceModel().getVoiceModel(part);
    // The correction is off for all elements while the image is written, so that it can't change
    // values the image brings. Afterwards it is on for all of them, even for one that
    // setElementTypeCorrection() had switched off.
    for (auto& element : voice.elements)
        element.param8.changeCorrectType(false);
    const bool written = writeImage(deviceModel(), voice, data);
    for (auto& element : voice.elements)
        element.param8.changeCorrectType(true);
    return written;
}

QByteArray ZebAssistant::readSettings()
{
    return imageOf(deviceModel().getSystemModel(), [](auto&...) {});
}

void ZebAssistant::writeSettings(const QByteArray& image)
{
    // Only the pointer is passed on, and the length comes from the model, so the image must be as
    // long as one from readSettings().
    writeImage(deviceModel(), deviceModel().getSystemModel(), reinterpret_cast<const unsigned char*>(image.data()));
}

int ZebAssistant::effectParamAttribute(const ModelSrv::ModelPart* block, int type)
{
    const auto* parameters = dynamic_cast<const ModelSrv::ModelParameters<unsigned short>*>(block);
    if (!parameters)
        return 0;
    const auto* effect = dynamic_cast<const CMA::EffectParameterSpecTableInterface*>(&parameters->getSpecification());
    // 0 is also the answer for a missing block, for parameters without an effect table, and for a
    // type outside the table: with 10 types, 9 is the last one that is looked up.
    return effect && type >= 0 && unsigned(type) < effect->getTypeSum() ? effect->getCategoryOfType(type) : 0;
}

bool ZebAssistant::setElementTypeCorrection(int part, int element, bool on)
{
    // The number of the part must be checked before the elements are counted, because the count is
    // taken from that part's voice.
    if (!isPart(part) || element < 0 || element >= int(deviceModel().getVoiceModel(part).elements.size()))
        return false;
    deviceModel().getVoiceModel(part).elements[element].param8.changeCorrectType(on);
    return true;
}

unsigned char ZebAssistant::multiMark()
{
    return deviceModel().getAdditionalModel().multi.param8.getValue(CMA::AdditionalMultiParam8::kModeEditCompare);
}

void ZebAssistant::setMultiMark(unsigned char mark)
{
    auto& multi = deviceModel().getAdditionalModel().multi;
    multi.param8.setValue(mark, CMA::AdditionalMultiParam8::kModeEditCompare, false);
}

void ZebAssistant::setVoiceOrigin(int part, int bankIndex, int program)
{
    CMA::CoreModel& models = deviceModel().getJobTools()->getCoreModel();
    auto& origin = models.getMultiModel().parts[part].voice;
    // The index is used unchecked, as is the part above, so both must be valid.
    const CMA::BankSelect bank = CMA::voiceBankSelTable[bankIndex];
    // Bank and program are only to name where the voice comes from. Program changes stay off until
    // all three values are written, and are on at the end whatever they were before.
    models.enableProgramChange(false);
    origin.setValue(bank.msb, CMA::PartVoice::kBankSelectMsb, true);
    origin.setValue(bank.lsb, CMA::PartVoice::kBankSelectLsb, true);
    origin.setValue(static_cast<unsigned char>(program), CMA::PartVoice::kProgramNumber, true);
    models.enableProgramChange(true);
}

bool ZebAssistant::resetMicroTuning(int number)
{
    auto& tunings = deviceModel().getSystemModel().microTunings;
    if (number < 0 || number >= int(tunings.size()))
        return false;
    tunings[number].initialize(true);
    return true;
}

bool ZebAssistant::resetAllMicroTunings()
{
    for (auto& tuning : deviceModel().getSystemModel().microTunings)
        tuning.initialize(true);
    return true;
}

bool ZebAssistant::resetMasterAndAudioInputs()
{
    CMA::SystemParameterModel& system = deviceModel().getSystemModel();
    system.master.initialize(true);
    for (auto& input : system.audioInputParts)
        input.initialize(true);
    return true;
}

bool ZebAssistant::unmuteAllAndReflectMulti(int number)
{
    // The mutes are taken off before the multi is played, and stay off if the job refuses.
    for (auto& part : deviceModel().getAdditionalModel().multi.parts)
        part.param8.setValue(0, CMA::AdditionalMuteParam8::kMuteSwitch, false);
    return m_jobs->reflectMulti(number);
}

bool ZebAssistant::setEditMode(int mode)
{
    if (mode != VoiceMode && mode != MultiMode)
        return false;
    CMA::Assistant& model = deviceModel();
    // Unknown modes have been turned away by now, so neither the state nor a name changes for
    // them.
    model.changeState(mode == VoiceMode ? StmcSrv::StateTyp_GeneralVoice : StmcSrv::StateTyp_GeneralMulti,
                      StmcSrv::StateTyp_GeneralMain);

    // In voice mode nothing is called a part, because there is only one.
    const char* part = mode == VoiceMode ? nullptr : "Part1";
    // Six branches have a first part of their own, and all must be named alike. The other parts
    // keep their names in both modes.
    model.getAdditionalModel().multi.parts[0].setName(part);
    model.getAdditionalModel().asgnSw.parts[0].setName(part);
    model.getMultiModel().parts[0].setName(part);
    model.getArpeggioModel().parts[0].setName(part);
    model.getArpeggioModel().partsFlag[0].setName(part);
    model.getVoiceModel(0).setName(part);
    model.getMultiModel().setName(mode == VoiceMode ? nullptr : "Multi");
    return true;
}
