/*
 * Finds out which of the device's controllers a control change stands for and carries out what
 * they do. The assignments are read from the system settings for each message, so a changed
 * setting counts from the next message on. Pedals, ribbon, knobs and switches are passed to the
 * tone generator under fixed controller numbers, and knobs and switches also set values in the
 * models. The arpeggio controllers only change the arpeggio model. Outside voice state, the
 * receive switches of the part decide whether a value gets through.
 */
#include "cma/assistant/physical_controllers.h"

#include <algorithm>
#include <utility>

#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

// What a controller sets in the models besides sending its value.
enum class Sets { Nothing, Knob, Switch };

void traceReceived(const ControlChange& change, const char* name)
{
    UDebug::dumpDummy("Received %s[0x%02x]( %d, %d ). \n", name, change.control, change.value, change.part);
}

} // namespace

struct PhysicalControllers::Controller {
    const char* name;
    unsigned setting;       // system parameter that holds its control change
    unsigned receiveSwitch; // part parameter that says whether the part receives it
    // Replaces the received number in the message to the tone generator, which therefore needn't
    // know the assignment.
    unsigned char tgController;
    Sets sets = Sets::Nothing;
    unsigned second = 0; // 1 for the second knob or switch
};

const PhysicalControllers::Controller PhysicalControllers::controllers[] = {
    {"FootControl1", SystemParam8::kFc1ControlNumber, PartParam8::kReceiveFc1, 4},
    {"FootControl2", SystemParam8::kFc2ControlNumber, PartParam8::kReceiveFc2, 12},
    {"FootSwitchAssignable", SystemParam8::kFsAssign, PartParam8::kReceiveFs, 5},
    {"Ribbon", SystemParam8::kRbControlNumber, PartParam8::kReceiveRb, 6},
    {"Assign1Control", SystemParam8::kAssign1ControlNumber, PartParam8::kReceiveAssignableKnob1, 8, Sets::Knob},
    {"Assign2Control", SystemParam8::kAssign2ControlNumber, PartParam8::kReceiveAssignableKnob2, 9, Sets::Knob, 1},
    {"AssignableSwitch1", SystemParam8::kAssignableSwitch1Assign, PartParam8::kReceiveAssignableSwitch1, 13,
     Sets::Switch},
    {"AssignableSwitch2", SystemParam8::kAssignableSwitch2Assign, PartParam8::kReceiveAssignableSwitch2, 14,
     Sets::Switch, 1},
    {"BreathControl", SystemParam8::kBcControlNumber, PartParam8::kReceiveBc, 7},
};

// Control change 0 means that none is assigned.
bool PhysicalControllers::isAssigned(unsigned setting, unsigned char control) const
{
    // Without the test for 0, an incoming control change 0 would match every controller that has
    // none assigned.
    return control != 0 && m_assistant.getSystemModel().system.param8.getValue(setting) == control;
}

bool PhysicalControllers::isFootController(unsigned char control) const
{
    return isAssigned(SystemParam8::kFc1ControlNumber, control) || isAssigned(SystemParam8::kFc2ControlNumber, control);
}

bool PhysicalControllers::isFootSwitch(unsigned char control) const
{
    return isAssigned(SystemParam8::kFsAssign, control);
}

// A single voice receives everything.
bool PhysicalControllers::isReceived(const ControlChange& change, const char* name, unsigned receiveSwitch) const
{
    const auto& settings = m_assistant.getMultiModel().parts[change.part].param8;
    // Outside voice state both the part's general switch and the controller's own must be on. The
    // arpeggio controllers have no switch of their own and pass the general one for both.
    if (m_assistant.isStateVoice()
        || (settings.getValue(PartParam8::kReceiveControlChange) && settings.getValue(receiveSwitch)))
        return true;
    UDebug::dumpDummy("receive switch of the [Part%d - %s] is off.  \n", change.part, name);
    return false;
}

bool PhysicalControllers::receiveControl(const ControlChange& change)
{
    bool isTaken = false;
    // The search goes on after a match. If both foot controllers are assigned to 11, one control
    // change 11 is sent twice, as controllers 4 and 12.
    for (const Controller& controller : controllers) {
        if (isAssigned(controller.setting, change.control)) {
            receive(controller, change);
            // Taken means assigned, not received: the answer stays true if the part's receive
            // switch stops the value.
            isTaken = true;
        }
    }
    return isTaken;
}

// Works in three steps: the editor's switch, the message to the tone generator, then the stored
// knob value. The receive switches stop the last two only.
void PhysicalControllers::receive(const Controller& controller, const ControlChange& change)
{
    // The switch in the editor moves even if the part doesn't receive it.
    if (controller.sets == Sets::Switch)
        m_assistant.getAdditionalModel().asgnSw.parts[change.part].param8.setValue(
            change.value >= 64, AdditionalAsgnSwParam8::kSw1 + controller.second, true);
    if (!isReceived(change, controller.name, controller.receiveSwitch))
        return;
    if (controller.sets == Sets::Knob)
        UDebug::dumpDummy("Received Assign %d Control[0x%02x]( %d, %d ), groupId=%d. \n", controller.second + 1,
                          change.control, change.value, change.part, change.groupId);
    else
        traceReceived(change, controller.name);
    // The part serves as the MIDI channel, so it must be below 16. Value 90 from the ribbon for
    // part 2 becomes B2 06 5A.
    const unsigned char message[] = {static_cast<unsigned char>(0xB0 | change.part), controller.tgController,
                                     change.value};
    m_assistant.getSendMessageUnit().sendTgCommand(Assistant::tgiMidiCommandOfPhyController, message);
    // A change whose group has another owner than 0 still reaches the tone generator but leaves
    // the stored knob value as it is.
    if (controller.sets == Sets::Knob && Assistant::ownerIdFromGroupId(change.groupId) == 0)
        setKnobValue(controller.second, change);
}

// Sets the knob's value. The action keeps the updaters from sending the control change again.
void PhysicalControllers::setKnobValue(unsigned knob, const ControlChange& change)
{
    const ActionScope received(m_assistant.getOutputControl().actionState, Action::KnobValuesOnlyStored);
    // The knobs belong to the voice in voice state and to the multi otherwise. Adding the knob
    // number to the index relies on the two knob values lying next to each other.
    if (m_assistant.isStateVoice() && change.part == 0)
        m_assistant.getVoiceModel(0).common.param8.setValue(change.value,
                                                            VoiceCommonParam8::kAssignableKnob1Value + knob, true);
    else
        m_assistant.getMultiModel().common.param8.setValue(change.value,
                                                           MultiCommonParam8::kAssignableKnob1Value + knob, true);
}

bool PhysicalControllers::receiveArpeggio(const ControlChange& change)
{
    using Receive = void (PhysicalControllers::*)(const ControlChange&);
    // Pairs each system setting with the method that handles it. As with the other controllers,
    // several may share a number, and each match is carried out.
    static constexpr std::pair<unsigned, Receive> arpeggioControllers[] = {
        {SystemParam8::kArpSwitchControlNumber, &PhysicalControllers::receiveArpeggioSwitch},
        {SystemParam8::kArpHoldControlNumber, &PhysicalControllers::receiveArpeggioHold},
        {SystemParam8::kArp1to5SelectControlNumber, &PhysicalControllers::receiveArpeggioType},
    };
    bool isTaken = false;
    for (const auto& [setting, receive] : arpeggioControllers) {
        if (isAssigned(setting, change.control)) {
            (this->*receive)(change);
            isTaken = true;
        }
    }
    return isTaken;
}

// A multi that is being loaded brings its own arpeggios.
bool PhysicalControllers::isArpeggioReceived(const ControlChange& change, const char* name) const
{
    if (m_assistant.getOutputControl().actionState.isActionActive(Action::MultiReflect)
        || !isReceived(change, name, PartParam8::kReceiveControlChange))
        return false;
    traceReceived(change, name);
    return true;
}

void PhysicalControllers::receiveArpeggioSwitch(const ControlChange& change)
{
    if (!isArpeggioReceived(change, "ArpeggioSwitch"))
        return;
    auto& arpeggio = m_assistant.getArpeggioModel();
    // In voice state part 0 carries the switch; in the other states it is the common one for all
    // parts. Values from 64 on mean on.
    if (m_assistant.isStateVoice())
        arpeggio.parts[0].param8.setValue(change.value >= 64, ArpeggioPartParam8::kSwitch, true);
    else
        arpeggio.common.param8.setValue(change.value >= 64, ArpeggioCommonParam8::kSwitch, true);
}

void PhysicalControllers::receiveArpeggioHold(const ControlChange& change)
{
    // Hold becomes 1 up to value 63 and 2 from 64 on; 0 is not set from here.
    if (isArpeggioReceived(change, "ArpeggioHold"))
        m_assistant.getArpeggioModel().parts[change.part].param8.setValue(change.value < 64 ? 1 : 2,
                                                                          ArpeggioPartParam8::kHold, true);
}

// While a sound is loaded, no control change chooses the arpeggio type: the sound brings its own.
void PhysicalControllers::receiveArpeggioType(const ControlChange& change)
{
    constexpr unsigned char typeSum = 5;
    // Each number is the first value of the next range: 0 to 25 choose type 0, 26 to 50 type 1, 51
    // to 76 type 2, 77 to 101 type 3, and 102 to 127 type 4.
    constexpr unsigned char rangeEnds[typeSum - 1] = {26, 51, 77, 102};
    if (m_assistant.getOutputControl().actionState.isActionActive(Action::AnyReflect | Action::KnobValuesSentAgain)
        || isTakenByEarlierPart(change.part) || !isArpeggioReceived(change, "Arpeggio1to5Type"))
        return;
    auto& common = m_assistant.getArpeggioModel().common.param8;
    const bool choosesByValue =
        m_assistant.getSystemModel().system.param8.getValue(SystemParam8::kArp1to5SelectSwitchMode) == 1;
    // In mode 1 the value picks the type. Otherwise each message steps on by one whatever its
    // value, and type 4 is followed by 0. A message handled for three parts would step three
    // times, which is why earlier parts are checked first.
    common.setValue(choosesByValue ? std::ranges::upper_bound(rangeEnds, change.value) - rangeEnds
                                   : (common.getValue(ArpeggioCommonParam8::kIndex) + 1) % typeSum,
                    ArpeggioCommonParam8::kIndex, true);
}

// A message that several parts receive must choose the arpeggio type only once. The first four parts can be a layer,
// which receives the basic channel.
bool PhysicalControllers::isTakenByEarlierPart(unsigned char part) const
{
    constexpr unsigned char omni = 16;
    constexpr unsigned char off = 127;
    constexpr unsigned layerEnd = 4;
    if (!m_assistant.isStateMulti())
        return false;
    const auto get = [&](unsigned each, unsigned index) {
        return m_assistant.getMultiModel().parts[each].param8.getValue(index);
    };
    // Looks for a lower-numbered part within the range that has control changes switched on, if
    // wanted only on the same channel. With parts 4 and 6 both on channel 3 and receiving, it
    // finds nothing for part 4 and finds part 4 for part 6, so only part 4 chooses.
    const auto hasEarlierPart = [&](unsigned first, unsigned end, bool onSameChannel) {
        for (unsigned earlier = first; earlier < end && earlier < part; ++earlier) {
            if (get(earlier, PartParam8::kReceiveControlChange) == 1
                && (!onSameChannel
                    || get(earlier, PartParam8::kReceiveChannel) == get(part, PartParam8::kReceiveChannel)))
                return true;
        }
        return false;
    };
    const auto& system = m_assistant.getSystemModel().system.param8;
    // Without the layer each part listens to its own channel alone, so comparing channels is
    // enough.
    if (system.getValue(SystemParam8::kLayer1to4PartsSwitch) != 1)
        return hasEarlierPart(0, 16, true);

    const unsigned char basicChannel = system.getValue(SystemParam8::kBasicReceiveChannel);
    // Tells whether this part hears the same messages as the layer: with omni each part does, with
    // the basic channel off none does, and otherwise the first four parts and those set to the
    // basic channel do.
    const bool isLayered =
        basicChannel == omni
        || (basicChannel != off && (part < layerEnd || get(part, PartParam8::kReceiveChannel) == basicChannel));
    // Within the layer the parts' own channels don't matter. With basic channel 0, part 5 on
    // channel 0 gives way to part 1 if that one receives control changes, whatever channel part 1
    // is set to.
    return (isLayered && hasEarlierPart(0, layerEnd, false)) || hasEarlierPart(layerEnd, 16, true);
}

} // namespace CMA
