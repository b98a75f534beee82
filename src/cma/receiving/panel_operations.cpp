/*
 * Carries out panel operations and answers requests for them, through a table that pairs each
 * address with two functions. A row's change function takes the received bytes and alters a model,
 * runs a store job or does nothing; its request function has a value sent again or just reports
 * whether the mode fits. Values are written with notification, so the output group in force at
 * that moment decides whether a message goes out. The functions read their bytes without testing
 * the length and rely on the dataSum of their row.
 */
#include "cma/receiving/panel_operations.h"

#include <initializer_list>

#include "cma/receiving/parameter_stores.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"

namespace CMA {

namespace {

using namespace DeviceAddress;
using Data = std::span<const unsigned char>;
using Parameters = ModelSrv::ModelLeavesBase<unsigned char>;

constexpr unsigned PartSum = AdditionalParameterModel::PartSum;

// Runs under whatever output group the caller has set, so unlike storeQuietly it can cause a
// message. It tests no range; a caller that needs a limit checks it first.
JOB::Result store(Parameters& parameters, unsigned index, unsigned char value)
{
    parameters.setValue(value, index, true);
    return JOB::Success;
}

// Notifies all watchers of the value, but doesn't send it: the device knows it already.
void storeQuietly(Assistant& assistant, Parameters& parameters, unsigned index, unsigned char value)
{
    // The scope needs a name: an unnamed temporary would end before setValue notifies.
    const OutputGroupScope quiet(assistant.getOutputControl().groupId, OutputGroup::Silent);
    parameters.setValue(value, index, true);
}

// Sends the parameter again: the first updater is the one that sends.
JOB::Result resend(Parameters& parameters, unsigned index)
{
    parameters.notifyUpdaters(index, false);
    return JOB::Success;
}

// Gives one notification per part. It is a template because the parts of the multi and those of
// the assignable switches are of different types.
template <class Parts> JOB::Result resendAll(Parts& parts, unsigned index)
{
    for (auto& part : parts)
        part.param8.notifyUpdaters(index, false);
    return JOB::Success;
}

// Two overloads share this name; in the table, the type of the field, change or request, selects
// the right one.
JOB::Result ignore(Assistant&, Data)
{
    return JOB::Success;
}

JOB::Result ignore(Assistant&)
{
    return JOB::Success;
}

// The pack takes up the data of a change and is empty for a request, so one template fits both
// fields of a row.
template <class... Ignored> JOB::Result ignoreInMulti(Assistant& assistant, Ignored...)
{
    return assistant.isStateMulti() ? JOB::Success : JOB::ModeError;
}

// The multi's parts.

JOB::Result mutePart(Assistant& assistant, Data data)
{
    auto& multi = assistant.getAdditionalModel().multi;
    if (data[1] >= PartSum)
        return JOB::InvalidArgument;
    // A mute ends the solo. That happens silently and first, so that just the mute itself may
    // send.
    storeQuietly(assistant, multi.param8, AdditionalMultiParam8::kSoloSwitch, 0);
    return store(multi.parts[data[1]].param8, 0, data[0]);
}

// If the solo only moves on to another part, the switch stays on.
JOB::Result soloPart(Assistant& assistant, Data data)
{
    using namespace AdditionalMultiParam8;
    auto& multi = assistant.getAdditionalModel().multi.param8;
    if (data[1] >= PartSum)
        return JOB::InvalidArgument;
    // Must be worked out before the new part is stored, since it compares with the old one. With
    // solo on at part 2, the data {1, 5} select part 5 and leave the switch alone, while {0, 5}
    // select part 5 and store 0 in the switch.
    const bool moves =
        data[0] == 1 && multi.getValue(kSoloSwitch) == 1 && multi.getValue(kCurrentSelectPart) != data[1];
    storeQuietly(assistant, multi, kCurrentSelectPart, data[1]);
    return moves ? JOB::Success : store(multi, kSoloSwitch, data[0]);
}

JOB::Result selectPart(Assistant& assistant, Data data)
{
    if (data[0] >= PartSum)
        return JOB::InvalidArgument;
    storeQuietly(assistant, assistant.getAdditionalModel().multi.param8, AdditionalMultiParam8::kCurrentSelectPart,
                 data[0]);
    return JOB::Success;
}

// The voice of voice mode. Its bank select takes effect with the program number.

JOB::Result setBankMsb(Assistant& assistant, Data data)
{
    // The voice itself stays as it is, so a request that comes before the program number is still
    // answered with the old bank.
    assistant.secondBankSelectTool(0).setMsb(data[0]);
    return JOB::Success;
}

JOB::Result setBankLsb(Assistant& assistant, Data data)
{
    assistant.secondBankSelectTool(0).setLsb(data[0]);
    return JOB::Success;
}

JOB::Result selectProgram(Assistant& assistant, Data data)
{
    auto& part = assistant.getMultiModel().parts[0];
    // Has to come before the two reads below: they then see the bank that was waiting or, if there
    // was none or it is unknown, the one already in use.
    takeBankSelect(assistant.secondBankSelectTool(0), part.voice, false);
    unsigned char msb = part.voice.getValue(PartVoice::kBankSelectMsb);
    unsigned char lsb = part.voice.getValue(PartVoice::kBankSelectLsb);
    unsigned char program = data[0];
    part.correctBankSelAndProgramNum(msb, lsb, program, false);
    return store(part.voice, PartVoice::kProgramNumber, program);
}

// The index is a template argument because a table row holds a plain function pointer, which can't
// carry a value of its own.
template <unsigned index> JOB::Result resendVoiceSelection(Assistant& assistant)
{
    return resend(assistant.getMultiModel().parts[0].voice, index);
}

// Stores.

JOB::Result runJob(Assistant& assistant, JobEvent event, std::initializer_list<unsigned char> bytes)
{
    EvtSrv::MemoryHolder input(EvtSrv::MemoryHolder::HeaderSize + bytes.size());
    input.writeBytes(bytes.begin(), bytes.size());
    // Puts the position back to where the bytes begin, right behind the header, so that the job
    // reads them from the first one. The holder is local and ends with this function.
    input.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
    assistant.receiveMain("", event, &input, nullptr);
    return JOB::Success;
}

// The bank is the LSB of the bank select. Only a multi has mixing voices.
bool canStoreVoice(unsigned char voiceType, unsigned char bank, bool isMulti)
{
    // For example, a normal voice can go to bank 0x09 in both modes but to 0x3C just in a multi,
    // and a drum voice is refused for either.
    return voiceType == VoiceType_Drum ? bank == 0x28 : (bank >= 0x08 && bank <= 0x0A) || (isMulti && bank == 0x3C);
}

JOB::Result storeVoice(Assistant& assistant, Data data)
{
    constexpr unsigned char userBanksMsb = 0x3F;
    const unsigned char part = data[0], bank = data[1], program = data[2];
    const bool isMulti = assistant.isStateMulti();
    if (!isMulti && !assistant.isStateVoice())
        return JOB::ModeError;
    // The part is tested first, so getVoiceModel isn't called with a part out of range. In voice
    // mode, part 0 is the one that is accepted.
    if (part >= (isMulti ? PartSum : 1) || !canStoreVoice(assistant.getVoiceModel(part).getVoiceType(), bank, isMulti))
        return JOB::InvalidArgument;
    // In a multi, part 2, bank 0x3C and program 5 become the bytes 2, 0, 0, 0, 0x3F, 0x3C, 5. In
    // voice mode, the part and the zeros are left out.
    return isMulti ? runJob(assistant, EvtTyp_StoreOfMixVoice, {part, 0, 0, 0, userBanksMsb, bank, program})
                   : runJob(assistant, EvtTyp_StoreOfVoice, {userBanksMsb, bank, program});
}

// A store has no value to send back, so the result just tells whether the mode is one that
// storeVoice accepts.
JOB::Result answerStoreVoice(Assistant& assistant)
{
    return assistant.isStateVoice() || assistant.isStateMulti() ? JOB::Success : JOB::ModeError;
}

JOB::Result storeSystem(Assistant& assistant, Data)
{
    assistant.receiveMain("", EvtTyp_StoreOfSystem, nullptr, nullptr);
    return JOB::Success;
}

JOB::Result storeMulti(Assistant& assistant, Data)
{
    if (!assistant.isStateMulti())
        return JOB::ModeError;
    const auto& multi = assistant.getAdditionalModel().multi.param8;
    // The job runs between the two calls. Code added here must not return early, or the second
    // call would be missed and the state would stay on.
    assistant.getSendMessageTools().sendBdaState(true);
    runJob(assistant, EvtTyp_StoreOfMix, {multi.getValue(AdditionalMultiParam8::kCurrentNumber), 1});
    assistant.getSendMessageTools().sendBdaState(false);
    return JOB::Success;
}

// Switches. One byte contains several of them, and only the last one that is set may send a message.

JOB::Result switchEffects(Assistant& assistant, Data data)
{
    using namespace AdditionalEfBypassParam8;
    auto& switches = assistant.getAdditionalModel().efSwitch.param8;
    {
        // The inner block ends the silence before the insertion switch is stored. The data 0x05,
        // for example, set reverb to 1, chorus to 0 and insertion to 1.
        const OutputGroupScope quiet(assistant.getOutputControl().groupId, OutputGroup::Silent);
        switches.setValue(data[0] >> 2 & 1, kReverb, true);
        switches.setValue(data[0] >> 3 & 1, kChorus, true);
    }
    return store(switches, kInsertion, data[0] & 1);
}

JOB::Result setAssignableSwitches(Assistant& assistant, Data data)
{
    using namespace AdditionalAsgnSwParam8;
    const unsigned char part = data[1];
    if (part >= PartSum)
        return JOB::InvalidArgument;
    // Voice mode has one set of switches, that of part 0. Data for another part are accepted
    // without any effect.
    if (assistant.isStateVoice() && part != 0)
        return JOB::Success;
    auto& switches = assistant.getAdditionalModel().asgnSw.parts[part].param8;
    // The index of a switch is also its bit in the data. Besides the stored value, each switch
    // sends a MIDI control change on the channel of its part: turning on kSw2 of part 3 gives
    // 0xB3, 0x0E, 0x7F.
    const auto set = [&](unsigned index, unsigned char controller) {
        const unsigned char isOn = data[0] >> index & 1;
        switches.setValue(isOn, index, true);
        const unsigned char message[] = {static_cast<unsigned char>(0xB0 | part), controller,
                                         static_cast<unsigned char>(isOn ? 0x7F : 0)};
        assistant.getSendMessageUnit().sendTgCommand(Assistant::tgiMidiCommandOfPhyController, message);
    };
    {
        const OutputGroupScope quiet(assistant.getOutputControl().groupId, OutputGroup::Silent);
        set(kSw1, 0x0D);
    }
    set(kSw2, 0x0E);
    return JOB::Success;
}

JOB::Result resendAssignableSwitches(Assistant& assistant)
{
    auto& parts = assistant.getAdditionalModel().asgnSw.parts;
    // Mirrors the change: part 0 in voice mode, all parts in a multi, and an error in other modes.
    if (assistant.isStateVoice())
        return resend(parts[0].param8, AdditionalAsgnSwParam8::kSw1);
    return assistant.isStateMulti() ? resendAll(parts, AdditionalAsgnSwParam8::kSw1) : JOB::ModeError;
}

AdditionalParameterModel& editor(Assistant& assistant)
{
    return assistant.getAdditionalModel();
}

constexpr unsigned NbusAudioSetup = 30;

// clang-format off

constexpr Operation operations[] = {
    {kMute, 2, mutePart, [](Assistant& a) { return resendAll(editor(a).multi.parts, 0); }},
    {kSolo, 2, soloPart,
     [](Assistant& a) { return resend(editor(a).multi.param8, AdditionalMultiParam8::kSoloSwitch); }},
    {kMultiSetup, 0, ignore, ignore},
    {kSelectPart, 1, selectPart,
     [](Assistant& a) { return resend(editor(a).multi.param8, AdditionalMultiParam8::kCurrentSelectPart); }},

    {kVoiceBankSelectMsb, 1, setBankMsb, resendVoiceSelection<PartVoice::kBankSelectMsb>},
    {kVoiceBankSelectLsb, 1, setBankLsb, resendVoiceSelection<PartVoice::kBankSelectLsb>},
    {kVoiceProgramNumber, 1, selectProgram, resendVoiceSelection<PartVoice::kProgramNumber>},

    {kStoreVoice, 3, storeVoice, answerStoreVoice},
    {kCopyMixingVoice, 0, ignoreInMulti, ignoreInMulti},
    {kChangeMulti, 0, ignoreInMulti, ignoreInMulti},
    {kStoreSettings, 0, storeSystem, ignore},
    {kStoreMulti, 0, storeMulti, ignore},

    {kSelectQuickSetup, 1,
     [](Assistant& a, Data data) {
         // Lambdas without captures turn into function pointers, so they can stand in the table.
         // Both lambdas of a row must name the same index, or a request would answer with another
         // value than the one changed.
         return store(editor(a).utility.param8, AdditionalUtilityParam8::kQuickSetup, data[0]);
     },
     [](Assistant& a) { return resend(editor(a).utility.param8, AdditionalUtilityParam8::kQuickSetup); }},
    {kSelectAudioSetup, 1,
     [](Assistant& a, Data data) { return store(a.getSystemModel().system.param8, NbusAudioSetup, data[0]); },
     [](Assistant& a) { return resend(a.getSystemModel().system.param8, NbusAudioSetup); }},
    {kEffectSwitches, 1, switchEffects,
     [](Assistant& a) { return resend(editor(a).efSwitch.param8, AdditionalEfBypassParam8::kReverb); }},
    {kAudition, 1,
     [](Assistant& a, Data data) { return store(editor(a).audition.param8, 0, data[0]); },
     [](Assistant& a) { return resend(editor(a).audition.param8, 0); }},
    {kAssignableSwitches, 2, setAssignableSwitches, resendAssignableSwitches},
    {kTempoSource, 0, ignore, [](Assistant& a) { return resend(editor(a).tempo.param8, 0); }},
};

// clang-format on

} // namespace

// Initialized at compile time, so code that runs during the start of the program can already use
// the table.
constinit const std::span<const Operation> panelOperations = operations;

} // namespace CMA
