#include "cma/jobs/mix_init_job.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

JOB::Result JobMixInit::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t all = 0;
    std::uint8_t gm = 0;
    std::uint8_t common = 0;
    std::uint16_t parts = 0;
    std::uint8_t audioInputs = 0;
    if (!in || !in->read8(all) || !in->read8(gm) || !in->read8(common) || !in->read16(parts) || !in->read8(audioInputs))
        return JOB::NoInputData;
    tools()->notifyStopArpeggio();
    {
        const ActionScope reflect(tools()->getOutputControl().actionState, Action::MultiReflect);
        initializeMix({all != 0, common != 0, parts, audioInputs, gm != 0});
        tools()->setMultiEditMark();
    }
    tools()->sendMixStoreCommand();
    return JOB::Success;
}

void JobMixInit::initializeMix(const Choice& choice)
{
    const OutputGroupScope followUp(tools()->getOutputControl().groupId, OutputGroup::FollowUp);
    auto& multi = tools()->getMultiModel();
    auto& arpeggio = tools()->getArpeggioModel();
    if (choice.all || choice.common)
        initializeMultiCommon(choice.gm);

    // All chosen parts give back their insertion units and arpeggios first, because there are fewer of these than
    // parts.
    const auto isChosen = [&](unsigned part) { return choice.all || (choice.parts >> part & 1); };
    for (auto& part : multi.parts) {
        if (isChosen(part.getId())) {
            part.param8.setValue(0, PartParam8::kInsertionSwitch, true);
            arpeggio.parts[part.getId()].param8.setValue(0, ArpeggioPartParam8::kSwitch, true);
        }
    }
    for (auto& part : multi.parts) {
        if (isChosen(part.getId()))
            initializePart(part, choice);
    }
    for (unsigned input = 0; input < multi.getAudioInputPartSum(); ++input) {
        if (choice.all || (choice.audioInputs >> input & 1))
            initializeAudioInputPart(input);
    }
}

void JobMixInit::initializeMultiCommon(bool gm)
{
    auto& multi = tools()->getMultiModel();
    multi.common.initialize(true);
    if (gm)
        multi.common.name.setString("GM", true);
    multi.reverb.initialize(true);
    multi.chorus.initialize(true);
    multi.masterEq.initialize(true);
    multi.masterEffect.initialize(true);
    tools()->getArpeggioModel().common.initialize(true);
}

void JobMixInit::initializePart(MultiParameterModel::PartNode& part, const Choice& choice)
{
    constexpr unsigned gmDrumPart = 9;
    constexpr BankSelect gmBanks[] = {{0, 0}, {0x7F, 0}};
    const unsigned number = part.getId();
    const BankSelect bank = choice.gm ? gmBanks[number == gmDrumPart]
                                      : BankSelect{part.voice.getDefault(PartVoice::kBankSelectMsb),
                                                   part.voice.getDefault(PartVoice::kBankSelectLsb)};
    part.voice.setValue(bank.msb, PartVoice::kBankSelectMsb, true);
    part.voice.setValue(bank.lsb, PartVoice::kBankSelectLsb, true);
    CoreModel& models = tools()->getCoreModel();
    models.enableProgramChange(false);
    models.enableVoiceCommonCorrect(false);
    part.voice.setValue(part.voice.getDefault(PartVoice::kProgramNumber), PartVoice::kProgramNumber, true);
    models.enableProgramChange(true);
    models.enableVoiceCommonCorrect(true);

    part.eq.initialize(true);
    part.param8.initialize(true);
    auto& arpeggio = tools()->getArpeggioModel();
    arpeggio.commonFlag.param8.setValue(1, ArpeggioCommonFlagParam8::kReflect, false);
    arpeggio.parts[number].initialize(VoiceType_Normal, true);
    arpeggio.partsFlag[number].initialize(true);
    arpeggio.commonFlag.param8.setValue(0, ArpeggioCommonFlagParam8::kReflect, false);
    if (choice.withVoices)
        reflectVoiceContents(tools()->getPlayedVoiceNumber(number), number, true);
}

// The audio inputs of a multi have one set of insertion effects. It is initialised with the first input.
void JobMixInit::initializeAudioInputPart(unsigned input)
{
    auto& multi = tools()->getMultiModel();
    multi.audioInputParts[input].initialize(true);
    if (input > 0)
        return;
    for (auto& block : multi.insertion.blocks)
        block.param16.setValue(0, EffectParam16::kTypeIndex, true);
}

} // namespace CMA
