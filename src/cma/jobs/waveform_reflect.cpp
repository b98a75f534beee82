/*
 * Handles the waveforms that voice elements name. For a factory waveform the number is sent on;
 * for a user waveform the code checks that its content exists, and clears the element's waveform
 * if it doesn't. reflectPartWaveforms does both after a voice was loaded, while the check methods
 * look at user waveforms only and narrow down from all parts to one element.
 */
#include "cma/jobs/waveform_reflect.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

// These are the values of kWaveSelect, 0 and 1. reflectWaveform ignores other values.
enum WaveSelect : unsigned char { FactoryWaveform, UserWaveform };

} // namespace

JOB::Result WaveformReflect::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint32_t part = 0;
    std::uint32_t element = 0;
    std::uint16_t number = 0;
    std::uint8_t select = 0;
    if (!in || !in->read32(part) || !in->read32(element) || !in->read16(number) || !in->read8(select))
        return JOB::NoInputData;
    reflectWaveform(part, element, number, select);
    return JOB::Success;
}

void WaveformReflect::reflectWaveform(unsigned part, unsigned element, unsigned short number, unsigned char select)
{
    if (select == FactoryWaveform)
        tools()->getSendMessageTools().sendTgParameter(part, element, number);
    else if (select == UserWaveform)
        checkUserWaveform(part, element, number);
}

// If the waveform doesn't exist, the element plays none.
void WaveformReflect::checkUserWaveform(unsigned part, unsigned element, unsigned short number)
{
    if (tools()->checkWaveformContent(number) == JOB::Success)
        return;
    auto& waveform = tools()->getWaveformModel();
    // These three say which element the values below are for, so they are set first. For part 3,
    // element 2, they become 3, 2 and 0, while the values still go to node 0 of the waveform
    // model.
    waveform.currentPart.setValue(part, false);
    waveform.currentElement.setValue(element, false);
    waveform.currentKeybank.setValue(0, false);
    auto& common = waveform.parts[0].elements[0].common.param16;
    common.setValue(0, 0, true);
    common.setValue(0, 1, true);
}

void WaveformReflect::reflectPartWaveforms(unsigned part)
{
    auto& voice = tools()->getVoiceModel(part);
    const unsigned elementSum = voice.common.param8.getValue(VoiceCommonParam8::kNumberOfElement);
    for (unsigned element = 0; element < elementSum; ++element) {
        const auto& played = voice.elements[element];
        reflectWaveform(part, element, played.param16.getValue(0),
                        played.param8.getValue(VoiceElementParam8::kWaveSelect));
    }
}

void WaveformReflect::checkAllUserWaveforms()
{
    // Voice mode plays part 0 alone, a multi or demo 16 parts. In other modes the sum is 0 and
    // nothing is checked.
    const unsigned partSum = tools()->isVoiceState() ? 1 : tools()->isMultiState() || tools()->isDemoState() ? 16 : 0;
    for (unsigned part = 0; part < partSum; ++part)
        checkPartUserWaveforms(part);
}

void WaveformReflect::checkPartUserWaveforms(unsigned part)
{
    // Goes through all element nodes, not just the number in use that reflectPartWaveforms reads
    // from the common block.
    for (unsigned element = 0; element < tools()->getVoiceModel(part).elements.size(); ++element)
        checkElementUserWaveform(part, element);
}

void WaveformReflect::checkElementUserWaveform(unsigned part, unsigned element)
{
    const auto& checked = tools()->getVoiceModel(part).elements[element];
    if (checked.param8.getValue(VoiceElementParam8::kWaveSelect) == UserWaveform)
        checkUserWaveform(part, element, checked.param16.getValue(0));
}

JOB::Result UserWaveformReload::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    checkAllUserWaveforms();
    return JOB::Success;
}

} // namespace CMA
