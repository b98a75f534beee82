#include "cma/assistant/control_change_handlers.h"

#include <algorithm>

#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

bool isPartSwitchOn(Assistant& assistant, unsigned part, unsigned index)
{
    return assistant.getMultiModel().parts[part].param8.getValue(index) == 1;
}

// A multi's parts choose what they receive; a single voice receives everything.
bool isReceived(Assistant& assistant, unsigned part, unsigned receiveSwitch = PartParam8::kReceiveControlChange)
{
    return (!assistant.isStateMulti() && !assistant.isStateDemo())
           || (isPartSwitchOn(assistant, part, PartParam8::kReceiveControlChange)
               && isPartSwitchOn(assistant, part, receiveSwitch));
}

void sendTg(Assistant& assistant, unsigned command, const ControlChange& change)
{
    const unsigned char message[] = {static_cast<unsigned char>(0xB0 | change.part), change.control, change.value};
    assistant.getSendMessageUnit().sendTgCommand(command, message);
}

JOB::Result hasNoMeaning(Assistant&, const ControlChange&)
{
    return JOB::NotExecuted;
}

JOB::Result ignore(Assistant&, const ControlChange&)
{
    return JOB::Success;
}

JOB::Result passOn(Assistant&, const ControlChange&)
{
    return JOB::NotHandled;
}

template <PartParam8::Index receiveSwitch>
JOB::Result passOnIfReceived(Assistant& assistant, const ControlChange& change)
{
    return isReceived(assistant, change.part, receiveSwitch) ? JOB::NotHandled : JOB::Success;
}

// Sets the parameter of the voice when it is played alone, else that of the part.
template <VoiceCommonParam8::Index voiceIndex, PartParam8::Index partIndex,
          PartParam8::Index receiveSwitch = PartParam8::kReceiveControlChange>
JOB::Result setParameter(Assistant& assistant, const ControlChange& change)
{
    if (assistant.isStateVoice())
        assistant.getVoiceModel(change.part).common.param8.setValue(change.value, voiceIndex, true);
    else if (isPartSwitchOn(assistant, change.part, PartParam8::kReceiveControlChange)
             && isPartSwitchOn(assistant, change.part, receiveSwitch))
        assistant.getMultiModel().parts[change.part].param8.setValue(change.value, partIndex, true);
    return JOB::Success;
}

JOB::Result setPortamentoSwitch(Assistant& assistant, const ControlChange& change)
{
    ControlChange onOff = change;
    onOff.value = change.value >= 64;
    return setParameter<VoiceCommonParam8::kPortamentoSwitch, PartParam8::kPortamentoSwitch>(assistant, onOff);
}

template <bool poly> JOB::Result setPolyphony(Assistant& assistant, const ControlChange& change)
{
    constexpr unsigned char mostMonoChannels = 16;
    ControlChange onOff = change;
    onOff.value = poly;
    return poly || change.value <= mostMonoChannels
               ? setParameter<VoiceCommonParam8::kMonoPolyMode, PartParam8::kPartMode>(assistant, onOff)
               : JOB::Success;
}

template <void (BankSelectManagementTool::*set)(unsigned char)>
JOB::Result selectBank(Assistant& assistant, const ControlChange& change)
{
    const bool isDisturbed =
        (assistant.isStateMulti() || assistant.isStateDemo())
        && assistant.getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kChangeDisturb) != 0;
    if (isReceived(assistant, change.part, PartParam8::kReceiveBankSelect) && !isDisturbed)
        (assistant.bankSelectTool(change.part).*set)(change.value);
    return JOB::Success;
}

JOB::Result modulate(Assistant& assistant, const ControlChange& change)
{
    if (!isReceived(assistant, change.part, PartParam8::kReceiveMw)) {
        UDebug::dumpDummy("receive switch of the [Part%d - Modulation] is off.  \n", change.part);
        return JOB::NotHandled;
    }
    UDebug::dumpDummy("Received Modulation[0x%02x]( %d, %d ). \n", change.control, change.value, change.part);
    sendTg(assistant, Assistant::tgiMidiCommandOfPhyController, change);
    return JOB::Success;
}

template <void (RegisterdParameterManagementTool::*set)(unsigned char)>
JOB::Result chooseParameter(Assistant& assistant, const ControlChange& change)
{
    if (!isReceived(assistant, change.part))
        return JOB::Success;
    (assistant.registeredParameterTool(change.part).*set)(change.value);
    return JOB::NotHandled;
}

// How far pitch bend reaches, up and down from the middle.
class PitchBendRange {
public:
    PitchBendRange(Assistant& assistant, unsigned part)
    {
        if (assistant.isStateVoice()) {
            m_parameters = &assistant.getVoiceModel(part).common.param8;
            m_upperIndex = VoiceCommonParam8::kPitchBendRangeUpper;
        } else {
            m_parameters = &assistant.getMultiModel().parts[part].param8;
            m_upperIndex = PartParam8::kPitchBendRangeUpper;
        }
    }

    void set(int semitones)
    {
        const int range = std::min(semitones, Largest);
        store(Middle + range, Middle - range, semitones <= Largest);
    }
    // Moves both ends by one semitone. An end on the wrong side of the middle only moves to the middle.
    void change(int step)
    {
        const int upper = m_parameters->getValue(m_upperIndex);
        const int lower = m_parameters->getValue(m_upperIndex + 1);
        store(upper < Middle ? Middle : std::clamp(upper + step, Middle, Middle + Largest),
              lower > Middle ? Middle : std::clamp(lower - step, Middle - Largest, Middle), false);
    }

private:
    static constexpr int Middle = 64;
    static constexpr int Largest = 24;

    void store(int upper, int lower, bool notify)
    {
        m_parameters->setValue(upper, m_upperIndex, notify);
        m_parameters->setValue(lower, m_upperIndex + 1, notify);
    }

    ModelSrv::ModelParameters<unsigned char>* m_parameters;
    unsigned m_upperIndex;
};

// Changes the pitch bend range if that is the chosen parameter. Tuning is passed on to the tone generator.
template <class Act> JOB::Result enterData(Assistant& assistant, const ControlChange& change, Act act)
{
    enum RegisteredParameter : unsigned short { PitchBendSensitivity, FineTuning, CoarseTuning };
    if (!isReceived(assistant, change.part))
        return JOB::Success;
    const auto number = assistant.registeredParameterTool(change.part).getRpnNumber();
    if (number == PitchBendSensitivity)
        act(PitchBendRange(assistant, change.part));
    return number == FineTuning || number == CoarseTuning ? JOB::NotHandled : JOB::Success;
}

JOB::Result enterMsb(Assistant& assistant, const ControlChange& change)
{
    return enterData(assistant, change, [&](PitchBendRange range) { range.set(change.value); });
}

JOB::Result enterLsb(Assistant& assistant, const ControlChange& change)
{
    return enterData(assistant, change, [](PitchBendRange) {});
}

template <int step> JOB::Result stepData(Assistant& assistant, const ControlChange& change)
{
    return enterData(assistant, change, [](PitchBendRange range) { range.change(step); });
}

JOB::Result resetAllControllers(Assistant& assistant, const ControlChange& change)
{
    if (!isReceived(assistant, change.part))
        return JOB::Success;
    const auto send = [&](unsigned char control, unsigned char value) {
        controlChangeHandlerTable[control](assistant, {control, value, change.groupId, change.part});
    };
    send(65, 0);
    for (const unsigned char control : {100, 101, 98, 99})
        send(control, 127);
    auto& switches = assistant.getAdditionalModel().asgnSw.parts[change.part].param8;
    switches.setValue(0, AdditionalAsgnSwParam8::kSw1, false);
    switches.setValue(0, AdditionalAsgnSwParam8::kSw2, false);
    return JOB::NotHandled;
}

JOB::Result endAllNotes(Assistant& assistant, const ControlChange& change)
{
    constexpr unsigned char allNotesOff = 123;
    if (isReceived(assistant, change.part))
        sendTg(assistant, Assistant::tgiMidiCommand(change.groupId), {allNotesOff, 0, change.groupId, change.part});
    return JOB::Success;
}

template <bool omni> JOB::Result setReceiveChannel(Assistant& assistant, const ControlChange& change)
{
    constexpr unsigned char omniChannel = 16;
    endAllNotes(assistant, change);
    auto& system = assistant.getSystemModel().system.param8;
    if (assistant.isStateVoice())
        system.setValue(omni ? omniChannel : system.getDefault(SystemParam8::kBasicReceiveChannel),
                        SystemParam8::kBasicReceiveChannel, true);
    return JOB::Success;
}

constexpr std::array<ControlChangeHandler, 128> makeTable()
{
    using Bank = BankSelectManagementTool;
    using Parameter = RegisterdParameterManagementTool;
    using Voice = VoiceCommonParam8::Index;
    using Part = PartParam8::Index;

    std::array<ControlChangeHandler, 128> table;
    table.fill(hasNoMeaning);
    for (const unsigned control : {8, 15, 16, 17, 18, 37, 39, 40, 42, 47, 48, 49, 50})
        table[control] = ignore;
    table[0] = selectBank<&Bank::setMsb>;
    table[1] = modulate;
    table[5] = setParameter<Voice::kPortamentoTime, Part::kPortamentoTime>;
    table[6] = enterMsb;
    table[7] = setParameter<Voice::kVolume, Part::kVolume, Part::kReceiveVolumeExpression>;
    table[10] = setParameter<Voice::kPan, Part::kPan, Part::kReceivePan>;
    table[11] = passOnIfReceived<Part::kReceiveVolumeExpression>;
    table[32] = selectBank<&Bank::setLsb>;
    table[38] = enterLsb;
    table[64] = passOn;
    table[65] = setPortamentoSwitch;
    table[66] = passOnIfReceived<Part::kReceiveSustainSostenute>;
    table[71] = setParameter<Voice::kResonance, Part::kFilterResonanceWidth>;
    table[72] = setParameter<Voice::kAegReleaseTime, Part::kAegReleaseTime>;
    table[73] = setParameter<Voice::kAegAttackTime, Part::kAegAttackTime>;
    table[74] = setParameter<Voice::kCutoffFrequency, Part::kFilterCutoffFrequency>;
    table[75] = setParameter<Voice::kAegDecayTime, Part::kAegDecayTime>;
    table[84] = passOn;
    table[91] = setParameter<Voice::kReverbSend, Part::kReverbSend>;
    table[93] = setParameter<Voice::kChorusSend, Part::kChorusSend>;
    table[96] = stepData<1>;
    table[97] = stepData<-1>;
    table[98] = chooseParameter<&Parameter::setNrpnLsb>;
    table[99] = chooseParameter<&Parameter::setNrpnMsb>;
    table[100] = chooseParameter<&Parameter::setRpnLsb>;
    table[101] = chooseParameter<&Parameter::setRpnMsb>;
    table[120] = passOnIfReceived<Part::kReceiveControlChange>;
    table[121] = resetAllControllers;
    table[123] = endAllNotes;
    table[124] = setReceiveChannel<false>;
    table[125] = setReceiveChannel<true>;
    table[126] = setPolyphony<false>;
    table[127] = setPolyphony<true>;
    return table;
}

} // namespace

constinit const std::array<ControlChangeHandler, 128> controlChangeHandlerTable = makeTable();

} // namespace CMA
