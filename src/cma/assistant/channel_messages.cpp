#include <algorithm>

#include "cma/assistant/assistant.h"
#include "cma/assistant/control_change_handlers.h"
#include "cma/assistant/physical_controllers.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

ModelSrv::_ModelResult Assistant::receiveProgramChange(unsigned char channel, unsigned char program, unsigned groupId)
{
    const bool isInMulti = isStateMulti() || isStateDemo();
    if (!receives(channel, PartParam8::kReceiveProgramChange)
        || (isInMulti && getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kChangeDisturb) != 0))
        return ModelSrv::ModelResult_Success;
    auto& part = getMultiModel().parts[channel];
    BankSelectManagementTool& received = bankSelectTool(channel);
    if (isInMulti || (isStateVoice() && channel == 0)) {
        const auto chosen = [](unsigned char value, unsigned char current) {
            return value == BankSelectManagementTool::None ? current : value;
        };
        const unsigned char msb = chosen(received.msb(), part.voice.getValue(PartVoice::kBankSelectMsb));
        const unsigned char lsb = chosen(received.lsb(), part.voice.getValue(PartVoice::kBankSelectLsb));
        if (findVoiceBank(msb, lsb, !isStateVoice())) {
            part.voice.setValue(msb, PartVoice::kBankSelectMsb, true);
            part.voice.setValue(lsb, PartVoice::kBankSelectLsb, true);
        }
    }
    received.clear();

    const OutputGroupScope source(m_output.groupId,
                                  groupId == MessageSource::MidiIn ? OutputGroup::ProgramChange : OutputGroup::Edit);
    if (const auto bank = part.currentBankSelectIndx(!isStateVoice()))
        part.voice.setValue(std::min<unsigned>(program, voiceProgramNumberSum[*bank] - 1), PartVoice::kProgramNumber,
                            true);
    return ModelSrv::ModelResult_Success;
}

// The parts of a multi choose what they receive; a single voice receives everything.
bool Assistant::receives(unsigned char channel, unsigned receiveSwitch)
{
    if (channel >= getMultiModel().getPartSum())
        return false;
    return (!isStateMulti() && !isStateDemo()) || getMultiModel().parts[channel].param8.getValue(receiveSwitch) == 1;
}

ModelSrv::_ModelResult Assistant::receiveControlChange(unsigned char control, unsigned char value, unsigned groupId,
                                                       unsigned char channel)
{
    if (control >= controlChangeHandlerTable.size() || channel >= getMultiModel().getPartSum())
        return ModelSrv::ModelResult_Success;
    const OutputGroupScope edit(m_output.groupId, OutputGroup::Edit);
    const ControlChange change{control, value, groupId, channel};
    const auto handle = [&] {
        if (controlChangeHandlerTable[control](*this, change) != JOB::NotHandled)
            return;
        const unsigned char message[] = {static_cast<unsigned char>(0xB0 | channel), control, value};
        getSendMessageUnit().sendTgCommand(tgiMidiCommand(groupId), message);
    };

    // These control changes keep their own meaning when a pedal sends them.
    const bool isPedalVolume = (control == 7 || control == 11) && m_controllers->isFootController(control);
    const bool isPedalSwitch = control >= 64 && control <= 66 && m_controllers->isFootSwitch(control);
    if (isPedalVolume || isPedalSwitch)
        handle();
    const bool isModulation = control == 1;
    if (isModulation)
        controlChangeHandlerTable[control](*this, change);

    bool isTaken = m_controllers->receiveControl(change);
    if (groupId != MessageSource::MidiIn && groupId != MessageSource::Arpeggio)
        isTaken |= m_controllers->receiveArpeggio(change);
    if (!isTaken && !isModulation) {
        UDebug::dumpDummy("... Send General-ControlChange.\n");
        handle();
    }
    return ModelSrv::ModelResult_Success;
}

ModelSrv::_ModelResult Assistant::receiveAfterTouch(unsigned char channel, unsigned char)
{
    return receives(channel, PartParam8::kReceiveAt) ? ModelSrv::ModelResult_NotHandled : ModelSrv::ModelResult_Success;
}

ModelSrv::_ModelResult Assistant::receivePitchBend(unsigned char channel, unsigned char, unsigned char msb, unsigned)
{
    if (!receives(channel, PartParam8::kReceivePb))
        return ModelSrv::ModelResult_Success;
    const unsigned char message[] = {static_cast<unsigned char>(0xB0 | channel), 0, msb};
    getSendMessageUnit().sendTgCommand(tgiMidiCommandOfPhyController, message);
    return ModelSrv::ModelResult_NotHandled;
}

ModelSrv::_ModelResult Assistant::receiveRealTimeMessage(unsigned char status, unsigned groupId)
{
    constexpr unsigned char Continue = 0xFB;
    if (groupId != MessageSource::Sequencer || status != Continue)
        return ModelSrv::ModelResult_NotHandled;
    m_messages.sendTgContinue();
    return ModelSrv::ModelResult_Success;
}

} // namespace CMA
