#include "cma/assistant/control_change_handlers.h"

#include <algorithm>

#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

struct ControlChange {
    Assistant& assistant;
    unsigned char value;
    unsigned groupId;
    unsigned char part;

    auto& partSettings() const { return assistant.getMultiModel().parts[part].param8; }
    auto& voiceSettings() const { return assistant.getVoiceModel(part).common.param8; }
    bool isInMulti() const { return assistant.isStateMulti() || assistant.isStateDemo(); }
    bool receives(unsigned switchIndex) const { return partSettings().getValue(switchIndex) == 1; }
    // A single voice receives everything.
    bool isReceived() const { return !isInMulti() || receives(PartParam8::kReceiveControlChange); }
    bool isReceived(unsigned switchIndex) const { return isReceived() && (!isInMulti() || receives(switchIndex)); }
    void sendTg(unsigned command, unsigned char control, unsigned char data) const
    {
        const unsigned char message[] = {static_cast<unsigned char>(0xB0 | part), control, data};
        assistant.getSendMessageUnit().sendTgCommand(command, message);
    }
};

// Controls that set a parameter: of the voice when it is played alone, else of the part.
struct ParameterControl {
    unsigned char control;
    unsigned voice;
    unsigned part;
    unsigned receiveSwitch = PartParam8::kReceiveControlChange;
    bool isSwitch = false;
};

constexpr ParameterControl parameterControls[] = {
    {5, VoiceCommonParam8::kPortamentoTime, PartParam8::kPortamentoTime},
    {7, VoiceCommonParam8::kVolume, PartParam8::kVolume, PartParam8::kReceiveVolumeExpression},
    {10, VoiceCommonParam8::kPan, PartParam8::kPan, PartParam8::kReceivePan},
    {65, VoiceCommonParam8::kPortamentoSwitch, PartParam8::kPortamentoSwitch, PartParam8::kReceiveControlChange, true},
    {71, VoiceCommonParam8::kResonance, PartParam8::kFilterResonanceWidth},
    {72, VoiceCommonParam8::kAegReleaseTime, PartParam8::kAegReleaseTime},
    {73, VoiceCommonParam8::kAegAttackTime, PartParam8::kAegAttackTime},
    {74, VoiceCommonParam8::kCutoffFrequency, PartParam8::kFilterCutoffFrequency},
    {75, VoiceCommonParam8::kAegDecayTime, PartParam8::kAegDecayTime},
    {91, VoiceCommonParam8::kReverbSend, PartParam8::kReverbSend},
    {93, VoiceCommonParam8::kChorusSend, PartParam8::kChorusSend},
};

void setPlayedParameter(const ControlChange& change, unsigned voice, unsigned part, unsigned char value)
{
    if (change.assistant.isStateVoice())
        change.voiceSettings().setValue(value, voice, true);
    else if (change.receives(PartParam8::kReceiveControlChange))
        change.partSettings().setValue(value, part, true);
}

// How far pitch bend reaches, up and down from the middle.
class PitchBendRange {
public:
    explicit PitchBendRange(const ControlChange& change)
        : m_isVoice(change.assistant.isStateVoice()),
          m_parameters(m_isVoice ? static_cast<ModelSrv::ModelParameters<unsigned char>&>(change.voiceSettings())
                                 : change.partSettings())
    {
    }

    void set(unsigned char semitones)
    {
        const bool isInRange = semitones <= Largest;
        const int range = std::min<int>(semitones, Largest);
        store(Middle + range, Middle - range, isInRange);
    }
    // By one semitone on both sides. A side beyond the middle goes there first.
    void change(int step)
    {
        const int upper = m_parameters.getValue(upperIndex());
        const int lower = m_parameters.getValue(lowerIndex());
        store(upper < Middle ? Middle : std::clamp(upper + step, Middle, Middle + Largest),
              lower > Middle ? Middle : std::clamp(lower - step, Middle - Largest, Middle), false);
    }

private:
    static constexpr int Middle = 64;
    static constexpr int Largest = 24;

    unsigned upperIndex() const
    {
        return m_isVoice ? unsigned{VoiceCommonParam8::kPitchBendRangeUpper} : PartParam8::kPitchBendRangeUpper;
    }
    unsigned lowerIndex() const { return upperIndex() + 1; }
    void store(int upper, int lower, bool notify)
    {
        m_parameters.setValue(upper, upperIndex(), notify);
        m_parameters.setValue(lower, lowerIndex(), notify);
    }

    bool m_isVoice;
    ModelSrv::ModelParameters<unsigned char>& m_parameters;
};

// The registered parameters that data entries can be for.
enum RegisteredParameter : unsigned short { PitchBendSensitivity, FineTuning, CoarseTuning };

JOB::Result bankSelect(const ControlChange& change, void (BankSelectManagementTool::*set)(unsigned char))
{
    const bool isDisturbed =
        change.isInMulti()
        && change.assistant.getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kChangeDisturb) != 0;
    if (change.isReceived(PartParam8::kReceiveBankSelect) && !isDisturbed)
        (change.assistant.bankSelectTool(change.part).*set)(change.value);
    return JOB::Success;
}

JOB::Result modulation(const ControlChange& change)
{
    if (!change.isReceived(PartParam8::kReceiveMw)) {
        UDebug::dumpDummy("receive switch of the [Part%d - Modulation] is off.  \n", change.part);
        return JOB::NotHandled;
    }
    UDebug::dumpDummy("Received Modulation[0x%02x]( %d, %d ). \n", 1, change.value, change.part);
    change.sendTg(Assistant::tgiMidiCommandOfPhyController, 1, change.value);
    return JOB::Success;
}

// Acts on the pitch bend range; tuning is the tone generator's.
template <class Act> JOB::Result dataEntry(const ControlChange& change, Act act)
{
    if (!change.isReceived())
        return JOB::Success;
    const auto number = change.assistant.registeredParameterTool(change.part).getRpnNumber();
    if (number == PitchBendSensitivity)
        act(PitchBendRange(change));
    return number == FineTuning || number == CoarseTuning ? JOB::NotHandled : JOB::Success;
}

JOB::Result parameterNumber(const ControlChange& change, void (RegisterdParameterManagementTool::*set)(unsigned char))
{
    if (!change.isReceived())
        return JOB::Success;
    (change.assistant.registeredParameterTool(change.part).*set)(change.value);
    return JOB::NotHandled;
}

JOB::Result passOnWhen(bool isReceived)
{
    return isReceived ? JOB::NotHandled : JOB::Success;
}

JOB::Result resetAllControllers(const ControlChange& change)
{
    if (!change.isReceived())
        return JOB::Success;
    const auto send = [&](unsigned char control, unsigned char value) {
        handleControlChange(change.assistant, control, value, change.groupId, change.part);
    };
    send(65, 0);
    for (const unsigned char control : {100, 101, 98, 99})
        send(control, 127);
    auto& switches = change.assistant.getAdditionalModel().asgnSw.parts[change.part].param8;
    switches.setValue(0, AdditionalAsgnSwParam8::kSwitch1, false);
    switches.setValue(0, AdditionalAsgnSwParam8::kSwitch2, false);
    return JOB::NotHandled;
}

JOB::Result allNotesOff(const ControlChange& change)
{
    if (change.isReceived())
        change.sendTg(Assistant::tgiMidiCommand(change.groupId), 123, 0);
    return JOB::Success;
}

JOB::Result setReceiveChannel(const ControlChange& change, bool omni)
{
    constexpr unsigned char omniChannel = 16;
    allNotesOff(change);
    auto& system = change.assistant.getSystemModel().system.param8;
    if (change.assistant.isStateVoice())
        system.setValue(omni ? omniChannel : system.getDefault(SystemParam8::kBasicReceiveChannel),
                        SystemParam8::kBasicReceiveChannel, true);
    return JOB::Success;
}

JOB::Result setPolyphony(const ControlChange& change, bool poly)
{
    constexpr unsigned char mostMonoChannels = 16;
    if (poly || change.value <= mostMonoChannels)
        setPlayedParameter(change, VoiceCommonParam8::kMonoPolyMode, PartParam8::kPartMode, poly);
    return JOB::Success;
}

} // namespace

JOB::Result handleControlChange(Assistant& assistant, unsigned char control, unsigned char value, unsigned groupId,
                                unsigned char part)
{
    const ControlChange change{assistant, value, groupId, part};
    const auto* parameter = std::ranges::find(parameterControls, control, &ParameterControl::control);
    if (parameter != std::end(parameterControls)) {
        if (change.isReceived(parameter->receiveSwitch))
            setPlayedParameter(change, parameter->voice, parameter->part, parameter->isSwitch ? value >= 64 : value);
        return JOB::Success;
    }
    switch (control) {
    case 0:
        return bankSelect(change, &BankSelectManagementTool::setMsb);
    case 32:
        return bankSelect(change, &BankSelectManagementTool::setLsb);
    case 1:
        return modulation(change);
    case 6:
        return dataEntry(change, [value](PitchBendRange range) { range.set(value); });
    case 38:
        return dataEntry(change, [](PitchBendRange) {});
    case 96:
        return dataEntry(change, [](PitchBendRange range) { range.change(1); });
    case 97:
        return dataEntry(change, [](PitchBendRange range) { range.change(-1); });
    case 11:
        return passOnWhen(change.isReceived(PartParam8::kReceiveVolumeExpression));
    case 66:
        return passOnWhen(change.isReceived(PartParam8::kReceiveSustainSostenute));
    case 64:
    case 84:
        return JOB::NotHandled;
    case 98:
        return parameterNumber(change, &RegisterdParameterManagementTool::setNrpnLsb);
    case 99:
        return parameterNumber(change, &RegisterdParameterManagementTool::setNrpnMsb);
    case 100:
        return parameterNumber(change, &RegisterdParameterManagementTool::setRpnLsb);
    case 101:
        return parameterNumber(change, &RegisterdParameterManagementTool::setRpnMsb);
    case 120:
        return passOnWhen(change.isReceived());
    case 121:
        return resetAllControllers(change);
    case 123:
        return allNotesOff(change);
    case 124:
        return setReceiveChannel(change, false);
    case 125:
        return setReceiveChannel(change, true);
    case 126:
        return setPolyphony(change, false);
    case 127:
        return setPolyphony(change, true);
    default:
        return JOB::Success;
    }
}

} // namespace CMA
