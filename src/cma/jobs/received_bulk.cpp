#include "cma/job_tools/job_tools.h"
#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/jobs/multi_reflect.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"

// A bulk dump names its target in the address of its header and footer: the middle byte is the kind of target, the low
// byte its number.
namespace CMA {

namespace {

using namespace DeviceAddress;

enum class Target { Preset, UserVoice, MixingVoice, NormalEdit, DrumEdit, PartEdit, MultiEdit };

struct BulkTarget {
    Address header;
    unsigned char midSum;
    Target target;
    unsigned char sum;  // how many low bytes there are
    unsigned char bank; // bank of the first middle byte, in voiceBankSelTable
};

constexpr BulkTarget bulkTargets[] = {
    {kPresetVoiceHeaders[0], 8, Target::Preset, 128, 0},  {kGmVoiceHeader, 1, Target::Preset, 128, 11},
    {kUserVoiceHeaders[0], 3, Target::UserVoice, 128, 8}, {kEditedVoiceHeader, 1, Target::NormalEdit, 1, 0},
    {kPresetDrumVoiceHeader, 1, Target::Preset, 64, 13},  {kGmDrumVoiceHeader, 1, Target::Preset, 1, 12},
    {kUserDrumVoiceHeader, 1, Target::UserVoice, 32, 14}, {kEditedDrumVoiceHeader, 1, Target::DrumEdit, 1, 0},
    {kPartVoiceHeader, 1, Target::PartEdit, 16, 0},       {kMixingVoiceHeader, 1, Target::MixingVoice, 16, 15},
    {kEditedMultiHeader, 1, Target::MultiEdit, 1, 0},
};

const BulkTarget* findTarget(unsigned char mid)
{
    for (const BulkTarget& target : bulkTargets) {
        if (mid >= target.header.mid && mid < target.header.mid + target.midSum)
            return &target;
    }
    return nullptr;
}

bool isStored(Target target)
{
    return target == Target::Preset || target == Target::UserVoice || target == Target::MixingVoice;
}

unsigned contentNumber(const BulkTarget& target, unsigned char mid, unsigned char low)
{
    return JobTools::getVoiceContentNumber(target.bank + mid - target.header.mid, low);
}

// During a compare, or while the user chooses where to store it, the edited sound must not be replaced.
bool isHeld(const ModelSrv::ModelParameters<unsigned char>& editor, unsigned modeIndex, unsigned storeFlagIndex)
{
    return editor.getValue(modeIndex) == EditMode_Compared || editor.getValue(storeFlagIndex) == 1;
}

} // namespace

TemporaryCoreModel* JobTools::createTemporaryModel()
{
    const auto& multi = getMultiModel();
    const auto& voices = getVoiceModels();
    const auto& waveform = getWaveformModel();
    const auto& system = getSystemModel();
    const CoreModelSpec specification{{multi.getPartSum(), multi.getAudioInputPartSum(), multi.getInsertionEffectSum()},
                                      {voices.getPartSum(), voices.getInsBlockSum(), voices.getElementSum()},
                                      {waveform.getPartSum(), waveform.getElementSum(), waveform.getKeybankSum()},
                                      {system.getAudioInputPartSum(), system.getMicroTuningSum(), 1}};
    return new TemporaryCoreModel(m_manager, specification);
}

void JobTools::destroyTemporaryModel(TemporaryCoreModel* model)
{
    delete model;
}

MultiParameterModel* JobTools::getTemporaryMultiModel(TemporaryCoreModel* model)
{
    return model ? &model->getMultiModel() : nullptr;
}

VoiceParameterModel* JobTools::getTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part)
{
    return model && part < 16 ? &model->getVoiceModel(part) : nullptr;
}

VoiceParameterModelMap* JobTools::getTemporaryVoiceModels(TemporaryCoreModel* model)
{
    return model ? &model->getVoiceModels() : nullptr;
}

WaveParameterModel* JobTools::getTemporaryWaveformModel(TemporaryCoreModel* model)
{
    return model ? &model->getWaveformModel() : nullptr;
}

ArpeggioParameterModel* JobTools::getTemporaryArpeggioModel(TemporaryCoreModel* model)
{
    return model ? &model->getArpeggioModel() : nullptr;
}

SystemParameterModel* JobTools::getTemporarySystemModel(TemporaryCoreModel* model)
{
    return model ? &model->getSystemModel() : nullptr;
}

MultiParameterModel* JobTools::initTemporaryMultiModel(TemporaryCoreModel* model)
{
    MultiParameterModel* multi = getTemporaryMultiModel(model);
    if (multi)
        multi->initialize(false);
    return multi;
}

VoiceParameterModel* JobTools::initTemporaryVoiceModel(TemporaryCoreModel* model, unsigned part, bool normal)
{
    VoiceParameterModel* voice = getTemporaryVoiceModel(model, part);
    if (voice)
        voice->initialize(normal ? 0 : 1);
    return voice;
}

VoiceParameterModelMap* JobTools::initTemporaryVoiceModels(TemporaryCoreModel* model)
{
    VoiceParameterModelMap* voices = getTemporaryVoiceModels(model);
    if (voices)
        voices->initialize();
    return voices;
}

WaveParameterModel* JobTools::initTemporaryWaveformModel(TemporaryCoreModel* model)
{
    WaveParameterModel* waveform = getTemporaryWaveformModel(model);
    if (waveform)
        waveform->initialize();
    return waveform;
}

SystemParameterModel* JobTools::initTemporarySystemModel(TemporaryCoreModel* model)
{
    SystemParameterModel* system = getTemporarySystemModel(model);
    if (system)
        system->initialize(false);
    return system;
}

ArpeggioParameterModel* JobTools::initTemporaryArpeggioModel(TemporaryCoreModel* model)
{
    ArpeggioParameterModel* arpeggio = getTemporaryArpeggioModel(model);
    if (arpeggio)
        arpeggio->initialize(false, false, false);
    return arpeggio;
}

ArpeggioParameterModel* JobTools::initTemporaryArpeggioModel(TemporaryCoreModel* model, bool single, unsigned part,
                                                             bool normal)
{
    ArpeggioParameterModel* arpeggio = getTemporaryArpeggioModel(model);
    if (!arpeggio || !single)
        return initTemporaryArpeggioModel(model);
    arpeggio->common.initialize(false);
    for (auto& each : arpeggio->parts)
        each.param8.setValue(0, ArpeggioPartParam8::kSwitch, false);
    arpeggio->parts[part].initialize(normal ? 0 : 1, false);
    arpeggio->common.param8.setValue(1, ArpeggioCommonParam8::kSwitch, false);
    return arpeggio;
}

JOB::Result JobTools::checkBulkCtrlTarget(unsigned char mid, unsigned char low)
{
    const BulkTarget* target = findTarget(mid);
    if (!target)
        return JOB::Failure;
    const JOB::Result range = low < target->sum ? JOB::Success : JOB::TargetOutOfRange;
    const auto isVoiceCompared = [&](unsigned part) {
        return getAdditionalModel().voice.parts[part].param8.getValue(AdditionalVoicePartParam8::kModeEditCompare)
               == EditMode_Compared;
    };
    switch (target->target) {
    case Target::Preset:
    case Target::UserVoice:
        return range;
    case Target::MixingVoice:
        return isMultiState() ? range : JOB::ModeError;
    case Target::NormalEdit:
    case Target::DrumEdit:
        if (!isVoiceState())
            return JOB::ModeError;
        if (getVoiceModel(0).getVoiceType() != (target->target == Target::DrumEdit))
            return JOB::VoiceTypeError;
        return isVoiceCompared(0) ? JOB::EditCompareError : range;
    case Target::PartEdit:
        if (!isMultiState())
            return JOB::ModeError;
        return range == JOB::Success && isVoiceCompared(low) ? JOB::EditCompareError : range;
    case Target::MultiEdit:
        if (!isMultiState())
            return JOB::ModeError;
        return getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kModeEditCompare) == EditMode_Compared
                   ? JOB::EditCompareError
                   : range;
    }
    return JOB::Failure;
}

JOB::Result JobTools::checkModeForReceivedSysExBulk(TemporaryCoreModel*, unsigned char high, unsigned char mid,
                                                    unsigned char low)
{
    const unsigned char headerMid = m_receivedControl.bulkTargetFirst();
    const unsigned char headerLow = m_receivedControl.bulkTargetSecond();
    switch (high) {
    case kHeaderHigh:
        m_receivedControl.setBulkTarget(mid, low);
        return checkBulkCtrlTarget(mid, low);
    case kFooterHigh: {
        m_receivedControl.clearBulkTarget();
        const JOB::Result result = checkBulkCtrlTarget(mid, low);
        return result == JOB::Success && (mid != headerMid || low != headerLow) ? JOB::InvalidArgument : result;
    }
    case 0x40: // a normal voice and its elements
    case 0x41:
    case 0x42:
        return checkVoiceBlock(false);
    case 0x46: // a drum voice and its keys
    case 0x47:
        return checkVoiceBlock(true);
    case 0x36: // a multi, its parts, their arpeggios and the audio inputs
    case 0x37:
    case 0x38:
    case 0x39: {
        const BulkTarget* target = findTarget(headerMid);
        if (!target || target->target != Target::MultiEdit)
            return JOB::Failure;
        if (!isMultiState())
            return JOB::ModeError;
        return isHeld(getAdditionalModel().multi.param8, AdditionalMultiParam8::kModeEditCompare,
                      AdditionalMultiParam8::kStoreCompareFlag)
                   ? JOB::EditCompareError
                   : JOB::Success;
    }
    case kSettingsHigh:
    case kFileHigh:
    case kBulkEnd.high:
    case kScreenCapture.high:
    case kWaveformNames.high:
    case kFavoritesHigh:
        return JOB::Success;
    case kMode.high:
    case kCurrentPart.high:
    case kMasterEffectMeter.high:
    case kInsertionAMeter.high:
    case kInsertionBMeter.high:
    case kMute.high:
    case kVoiceProgramNumber.high:
        return JOB::NotHandled;
    default:
        return JOB::Failure;
    }
}

// Whether a block of a voice is accepted for the target that the header has named.
JOB::Result JobTools::checkVoiceBlock(bool drum)
{
    const BulkTarget* target = findTarget(m_receivedControl.bulkTargetFirst());
    if (!target)
        return JOB::Success;
    const auto checkEdited = [this](unsigned part) {
        return isHeld(getAdditionalModel().voice.parts[part].param8, AdditionalVoicePartParam8::kModeEditCompare,
                      AdditionalVoicePartParam8::kStoreCompareFlag)
                   ? JOB::EditCompareError
                   : JOB::Success;
    };
    if (target->target == Target::PartEdit)
        return isMultiState() ? checkEdited(m_receivedControl.bulkTargetSecond()) : JOB::ModeError;
    if (target->target == Target::MixingVoice)
        return isMultiState() ? checkMixingVoiceStoreSpace(false) : JOB::ModeError;
    if (target->target != (drum ? Target::DrumEdit : Target::NormalEdit))
        return JOB::Success;
    if (!isVoiceState())
        return JOB::ModeError;
    return getVoiceModel(0).getVoiceType() == drum ? checkEdited(0) : JOB::VoiceTypeError;
}

JOB::Result JobTools::loadForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low)
{
    const JOB::Result allowed = checkBulkCtrlTarget(mid, low);
    if (allowed != JOB::Success)
        return allowed;
    const BulkTarget* target = findTarget(mid);
    if (!isStored(target->target))
        return JOB::NotHandled;
    if (!model)
        return JOB::Failure;
    const auto voice = VoiceReflect(this).readVoiceContent(contentNumber(*target, mid, low), true);
    return readVoiceContent(*voice, *model, 0) ? JOB::Success : JOB::FileError;
}

JOB::Result JobTools::storeForReceivedSysExBulk(TemporaryCoreModel* model, unsigned char mid, unsigned char low)
{
    const JOB::Result allowed = checkBulkCtrlTarget(mid, low);
    if (allowed != JOB::Success)
        return allowed;
    const BulkTarget* target = findTarget(mid);
    if (target->target == Target::Preset)
        return JOB::NotHandled;
    if (!model)
        return JOB::Failure;
    if (isStored(target->target))
        return storeTemporaryVoiceContent(*model, contentNumber(*target, mid, low));
    return target->target == Target::MultiEdit ? reflectTemporaryMulti(*model) : reflectTemporaryVoice(*model, low);
}

JOB::Result JobTools::storeTemporaryVoiceContent(TemporaryCoreModel& model, unsigned number)
{
    auto data = std::make_unique<ContSrv::Data>();
    writeVoiceContent(*data, model, 0);
    const JOB::Result stored = storeContent(ContSrv::ContType_Voice, number, std::move(data));
    return stored == JOB::Success ? setVoiceContentName(number, model.getVoiceModel(0)) : stored;
}

JOB::Result JobTools::reflectTemporaryVoice(TemporaryCoreModel& model, unsigned part)
{
    if (isVoiceState())
        notifyStopArpeggio();
    ContSrv::Data data;
    writeVoiceContent(data, model, part);
    const ActionScope reflectVoice(m_output.actionState, Action::VoiceReflect);
    const ActionScope reflectMulti(m_output.actionState, isVoiceState() ? 0u : unsigned{Action::MultiReflect});
    VoiceReflect reflect(this);
    const JOB::Result result = reflect.readLiveMixingVoiceImage(data, part);
    reflect.reflectPartWaveforms(part);
    setPartEditMark(part);
    return result;
}

JOB::Result JobTools::reflectTemporaryMulti(TemporaryCoreModel& model)
{
    notifyStopArpeggio();
    ContSrv::Data data;
    writeMultiContent(data, model);
    const JOB::Result result = MultiReflect(this).reflectMultiData(data);
    setMultiEditMark();
    return result;
}

} // namespace CMA
