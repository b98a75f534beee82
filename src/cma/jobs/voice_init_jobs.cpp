/*
 * Sets a part's voice, or chosen pieces of it, to initial values. Both jobs turn their arguments
 * into a Choice for the shared initialize, which handles the common block, then the elements, then
 * what the voice is played with. Events go through initializePlayedVoice, which works on part 0 in
 * voice mode and adds the waveforms, the edit mark and the command; direct calls get none of
 * these.
 */
#include "cma/jobs/voice_init_jobs.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

JOB::Result JobVoiceInitBase::initialize(unsigned part, VoiceType type, const Choice& choice)
{
    const ActionScope bulk(tools()->getOutputControl().actionState, Action::BulkTransmission);
    CoreModel& models = tools()->getCoreModel();
    auto& voice = models.getVoiceModel(part);
    if (choice.all || choice.common) {
        models.enableVoiceTypeChange(false);
        voice.common.initialize(type, true);
        models.enableVoiceTypeChange(true);
        voice.insertion.initialize(true);
    }

    // These switches are turned on again by hand further down, so a return added in between would
    // leave them off.
    models.enableWaveChange(false);
    models.enableVoiceElementCorrect(false);
    // Read after the common block was initialised, so that the count fits the new voice type.
    const unsigned elementSum = voice.common.param8.getValue(VoiceCommonParam8::kNumberOfElement);
    for (unsigned element = 0; element < elementSum; ++element) {
        if (choice.all || choice.elements[element])
            initializeElement(voice.elements[element], choice.withWave);
    }
    models.enableWaveChange(true);
    models.enableVoiceElementCorrect(true);

    if (choice.all || choice.common) {
        // The setup goes out before the arpeggio is initialised, as in readLiveMixingVoiceImage,
        // because a knob may control the arpeggio's switch.
        tools()->sendPartVoiceSetup(part);
        initializePartSettings(part);
    }
    return JOB::Success;
}

void JobVoiceInitBase::initializeElement(VoiceParameterModel::ElementNode& element, bool withWave)
{
    // Initialising the element overwrites its waveform choice, so both values are read first and
    // written back unless they are to go too.
    const unsigned char select = element.param8.getValue(VoiceElementParam8::kWaveSelect);
    const unsigned short number = element.param16.getValue(0);
    element.initialize(true);
    if (withWave)
        return;
    element.param8.setValue(select, VoiceElementParam8::kWaveSelect, true);
    element.param16.setValue(number, 0, true);
}

template <class Initialize> JOB::Result JobVoiceInitBase::initializePlayedVoice(Initialize initialize)
{
    if (!tools()->isVoiceState())
        return JOB::ModeError;
    {
        const ActionScope reflect(tools()->getOutputControl().actionState, Action::VoiceReflect);
        initialize();
        reflectPartWaveforms(0);
        tools()->setPartEditMark(0);
    }
    tools()->sendVoiceInitCommand();
    return JOB::Success;
}

JOB::Result JobVoiceInitNormal::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t all = 0;
    std::uint8_t withWave = 0;
    std::uint8_t common = 0;
    std::uint8_t elements = 0;
    if (!in || !in->read8(all) || !in->read8(withWave) || !in->read8(common) || !in->read8(elements))
        return JOB::NoInputData;
    return initializePlayedVoice([&] { initialize(0, all, withWave, common, elements); });
}

JOB::Result JobVoiceInitNormal::initialize(unsigned part, bool all, bool withWave, bool common, unsigned char elements)
{
    // Choice has another order than the parameters, and swapped bools would still compile. The
    // byte fills the low bits of the set: 5 chooses elements 0 and 2.
    return JobVoiceInitBase::initialize(part, VoiceType_Normal, {all, common, elements, withWave});
}

JOB::Result JobVoiceInitDrum::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t all = 0;
    std::uint8_t withWave = 0;
    std::uint8_t common = 0;
    std::uint8_t oneKey = 0;
    std::uint8_t key = 0;
    if (!in || !in->read8(all) || !in->read8(withWave) || !in->read8(common) || !in->read8(oneKey) || !in->read8(key))
        return JOB::NoInputData;
    return initializePlayedVoice([&] { initialize(0, all, withWave, common, oneKey, key); });
}

JOB::Result JobVoiceInitDrum::initialize(unsigned part, bool all, bool withWave, bool common, bool oneKey,
                                         unsigned char key)
{
    Choice choice{all, common, {}, withWave};
    // An 8-bit key always fits into the 256 bits. Without oneKey the bit stays clear, and no
    // single key is chosen.
    choice.elements[key] = oneKey;
    return JobVoiceInitBase::initialize(part, VoiceType_Drum, choice);
}

JOB::Result JobVoiceInitDrum::initialize(unsigned part, bool all, bool withWave, bool common, unsigned keySum,
                                         const bool* keys)
{
    Choice choice{all, common, {}, all || withWave};
    // The limit keeps a larger keySum inside the set. With keySum 0, keys is never read and may be
    // null.
    for (unsigned key = 0; key < std::min<std::size_t>(keySum, choice.elements.size()); ++key)
        choice.elements[key] = keys[key];
    return JobVoiceInitBase::initialize(part, VoiceType_Drum, choice);
}

} // namespace CMA
