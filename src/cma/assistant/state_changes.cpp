/*
 * Carries the models and the tone generator from one state of the device to the next.
 * changeState() clears up the old state, sets the new one and prepares it, and only then stops
 * what is running or, the first time, reports the mode. Voice and multi state have preparations of
 * their own. The voice of part 0 is remembered on leaving voice state and loaded again on return.
 */
#include "cma/assistant/assistant.h"
#include "cma/assistant/updater_wiring.h"
#include "cma/jobs/multi_reflect.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

void Assistant::changeState(StmcSrv::StateType state, StmcSrv::StateType)
{
    if (state == currentState())
        return;
    // Must be asked before the new state is set, because the missing mode is what marks the first
    // change.
    const bool isFirst = !m_output.generalState.deviceMode();
    {
        // Whatever leaving and entering send belongs to this group. The scope ends before the
        // closing calls below.
        const OutputGroupScope followUp(m_output.groupId, OutputGroup::FollowUp);
        if (isStateVoice())
            leaveVoiceState();
        else if (isStateMulti())
            leaveMultiState();
        else if (isFirst)
            m_messages.setFirstMode();
        m_updaters->resetCompare();

        // The same questions before and after this line mean different states: first the one being
        // left, then the one being entered.
        m_output.generalState.setCurrentState(state);
        if (isStateVoice())
            enterVoiceState();
        else if (isStateMulti())
            enterMultiState();
    }
    if (!isFirst)
        m_jobTools->notifyStopAll();
    else if (const auto mode = m_output.generalState.deviceMode())
        m_messages.sendModeChange(*mode);
}

// Remembers the voice that was played: it is loaded when the device returns to voice state.
void Assistant::leaveVoiceState()
{
    m_jobTools->turnoffVoiceMutoSoloSwitch(0);
    auto& editor = getAdditionalModel().voice;
    for (const unsigned index : {PartVoice::kBankSelectMsb, PartVoice::kBankSelectLsb, PartVoice::kProgramNumber})
        editor.param8.setValue(getMultiModel().parts[0].voice.getValue(index), index, false);

    editor.parts[0].param8.changeMode(EditMode_Stored, true);
    m_models.enableUpdates(0, true);
    editor.parts[0].param8.setValue(0, AdditionalVoicePartParam8::kStoreCompareFlag, false);
}

void Assistant::leaveMultiState()
{
    m_jobTools->turnoffMultiMutoSoloSwitch();
    auto& editor = getAdditionalModel();
    editor.multi.param8.changeMode(EditMode_Stored, false);
    for (auto& part : editor.voice.parts)
        part.param8.changeMode(EditMode_Stored, false);
    m_models.enableAllUpdates(true);
    editor.multi.param8.setValue(0, AdditionalMultiParam8::kStoreCompareFlag, false);
    getMultiModel().common.name.setString("", false);
}

void Assistant::enterVoiceState()
{
    // Unit 0 is left out, since the single voice in part 0 goes on using insertion.
    for (unsigned char unit = 1; unit < 16; ++unit)
        m_messages.sendTgInsertionOff(unit);
    m_jobTools->turnoffAllInsertionSwitch();

    auto& part = getMultiModel().parts[0];
    // Has to come after all insertion switches are turned off, or part 0 would lose its own again.
    part.param8.setValue(1, PartParam8::kInsertionSwitch, true);
    part.param8.setValue(1, PartParam8::kPartSwitch, true);
    // Relies on the receive switches having consecutive indexes, with the general one first and
    // that of assignable switch 2 last.
    for (unsigned index = PartParam8::kReceiveControlChange; index <= PartParam8::kReceiveAssignableSwitch2; ++index)
        part.param8.setValue(1, index, true);
    part.param8.setValue(0, PartParam8::kArpTypeToVoiceSwitch, false);
    m_jobTools->turnoffAllArpeggioSwitch();
    m_jobTools->turnoffMultiMutoSoloSwitch();
    bankSelectTool(0).clear();

    m_jobTools->resetControllers();
    const auto& remembered = getAdditionalModel().voice.param8;
    // Bank and program are set one at a time, so program changes are held back until all three fit
    // together. Otherwise a new bank with the old program could call up a wrong voice. The voice
    // is then loaded once, explicitly.
    m_models.enableProgramChange(false);
    for (const unsigned index : {PartVoice::kBankSelectMsb, PartVoice::kBankSelectLsb, PartVoice::kProgramNumber})
        part.voice.setValue(remembered.getValue(index), index, true);
    m_models.enableProgramChange(true);
    VoiceReflect(m_jobTools.get()).reflectVoiceContents(m_jobTools->getPlayedVoiceNumber(0), 0, true);
}

void Assistant::enterMultiState()
{
    auto& editor = getAdditionalModel().multi.param8;
    // Both selections are reset without notification, the part to 0 and the audio input part to 1.
    editor.setValue(0, AdditionalMultiParam8::kCurrentSelectPart, false);
    editor.setValue(1, AdditionalMultiParam8::kCurrentSelectAudioInputPart, false);
    for (unsigned char part = 0; part < 16; ++part) {
        bankSelectTool(part).clear();
        secondBankSelectTool(part).clear();
        m_messages.sendTgControllerReset(part);
        m_messages.sendTgTuningReset(part);
    }
}

} // namespace CMA
