#include "cma/assistant/physical_controllers.h"

#include "cma/assistant/assistant.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

enum class Kind { FootController, FootSwitch, Other };
// What a controller sets in the models beside what it sends.
enum class Extra { None, Knob1, Knob2, Switch1, Switch2 };

} // namespace

struct PhysicalControllers::Controller {
    const char* name;
    unsigned setting;       // the system parameter with its control change
    unsigned receiveSwitch; // of each part
    unsigned char tgController;
    Kind kind = Kind::Other;
    Extra extra = Extra::None;
};

const PhysicalControllers::Controller PhysicalControllers::controllers[] = {
    {"FootControl1", SystemParam8::kFc1ControlNumber, PartParam8::kReceiveFc1, 4, Kind::FootController},
    {"FootControl2", SystemParam8::kFc2ControlNumber, PartParam8::kReceiveFc2, 12, Kind::FootController},
    {"FootSwitchAssignable", SystemParam8::kFsAssign, PartParam8::kReceiveFs, 5, Kind::FootSwitch},
    {"Ribbon", SystemParam8::kRbControlNumber, PartParam8::kReceiveRb, 6},
    {"Assign1Control", SystemParam8::kAssign1ControlNumber, PartParam8::kReceiveAssignableKnob1, 8, Kind::Other,
     Extra::Knob1},
    {"Assign2Control", SystemParam8::kAssign2ControlNumber, PartParam8::kReceiveAssignableKnob2, 9, Kind::Other,
     Extra::Knob2},
    {"AssignableSwitch1", SystemParam8::kAssignableSwitch1Assign, PartParam8::kReceiveAssignableSwitch1, 13,
     Kind::Other, Extra::Switch1},
    {"AssignableSwitch2", SystemParam8::kAssignableSwitch2Assign, PartParam8::kReceiveAssignableSwitch2, 14,
     Kind::Other, Extra::Switch2},
    {"BreathControl", SystemParam8::kBcControlNumber, PartParam8::kReceiveBc, 7},
};

// Control change 0 means that none is assigned.
bool PhysicalControllers::isAssigned(unsigned setting, unsigned char control) const
{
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
bool PhysicalControllers::isReceived(unsigned char part, const char* name, unsigned receiveSwitch) const
{
    const auto& settings = m_assistant.getMultiModel().parts[part].param8;
    if (m_assistant.isStateVoice()
        || (settings.getValue(PartParam8::kReceiveControlChange) && settings.getValue(receiveSwitch)))
        return true;
    UDebug::dumpDummy("receive switch of the [Part%d - %s] is off.  \n", part, name);
    return false;
}

bool PhysicalControllers::receiveControl(unsigned char control, unsigned char value, unsigned groupId,
                                         unsigned char part)
{
    bool isTaken = false;
    for (const Controller& controller : controllers) {
        if (isAssigned(controller.setting, control)) {
            receive(controller, value, groupId, part);
            isTaken = true;
        }
    }
    return isTaken;
}

JOB::Result PhysicalControllers::receive(const Controller& controller, unsigned char value, unsigned groupId,
                                         unsigned char part)
{
    // The switch in the editor moves even when the part does not listen.
    if (controller.extra == Extra::Switch1 || controller.extra == Extra::Switch2) {
        const unsigned index =
            controller.extra == Extra::Switch1 ? AdditionalAsgnSwParam8::kSwitch1 : AdditionalAsgnSwParam8::kSwitch2;
        m_assistant.getAdditionalModel().asgnSw.parts[part].param8.setValue(value >= 64, index, true);
    }
    if (!isReceived(part, controller.name, controller.receiveSwitch))
        return JOB::NotHandled;
    UDebug::dumpDummy("Received %s( %d, %d ), groupId=%d. \n", controller.name, value, part, groupId);
    const unsigned char message[] = {static_cast<unsigned char>(0xB0 | part), controller.tgController, value};
    m_assistant.getSendMessageUnit().sendTgCommand(Assistant::tgiMidiCommandOfPhyController, message);

    const bool isKnob = controller.extra == Extra::Knob1 || controller.extra == Extra::Knob2;
    if (isKnob && Assistant::ownerIdFromGroupId(groupId) == 0)
        setKnobValue(controller.extra == Extra::Knob2, value, part);
    return JOB::Success;
}

// The updaters of the knobs' values would send the control change again.
void PhysicalControllers::setKnobValue(unsigned knob, unsigned char value, unsigned char part)
{
    const ActionScope received(m_assistant.getOutputControl().actionState, Action::AssignControlReceived);
    if (m_assistant.isStateVoice() && part == 0)
        m_assistant.getVoiceModel(0).common.param8.setValue(value, VoiceCommonParam8::kAssignableKnob1Value + knob,
                                                            true);
    else
        m_assistant.getMultiModel().common.param8.setValue(value, MultiCommonParam8::kAssignableKnob1Value + knob,
                                                           true);
}

bool PhysicalControllers::receiveArpeggio(unsigned char control, unsigned char value, unsigned char part)
{
    using Receive = JOB::Result (PhysicalControllers::*)(unsigned char, unsigned char);
    static constexpr std::pair<unsigned, Receive> arpeggioControllers[] = {
        {SystemParam8::kArpSwitchControlNumber, &PhysicalControllers::receiveArpeggioSwitch},
        {SystemParam8::kArpHoldControlNumber, &PhysicalControllers::receiveArpeggioHold},
        {SystemParam8::kArp1to5SelectControlNumber, &PhysicalControllers::receiveArpeggioType},
    };
    bool isTaken = false;
    for (const auto& [setting, receive] : arpeggioControllers) {
        if (isAssigned(setting, control)) {
            (this->*receive)(value, part);
            isTaken = true;
        }
    }
    return isTaken;
}

JOB::Result PhysicalControllers::receiveArpeggioSwitch(unsigned char value, unsigned char part)
{
    if (!isReceived(part, "ArpeggioSwitch", PartParam8::kReceiveControlChange))
        return JOB::NotHandled;
    auto& arpeggio = m_assistant.getArpeggioModel();
    if (m_assistant.isStateVoice())
        arpeggio.parts[0].param8.setValue(value >= 64, ArpeggioPartParam8::kSwitch, true);
    else
        arpeggio.common.param8.setValue(value >= 64, ArpeggioCommonParam8::kSwitch, true);
    return JOB::Success;
}

JOB::Result PhysicalControllers::receiveArpeggioHold(unsigned char value, unsigned char part)
{
    if (!isReceived(part, "ArpeggioHold", PartParam8::kReceiveControlChange))
        return JOB::NotHandled;
    m_assistant.getArpeggioModel().parts[part].param8.setValue(value < 64 ? 1 : 2, ArpeggioPartParam8::kHold, true);
    return JOB::Success;
}

JOB::Result PhysicalControllers::receiveArpeggioType(unsigned char value, unsigned char part)
{
    constexpr unsigned char typeSum = 5;
    enum SelectMode : unsigned char { Step, Ranges };
    if (m_assistant.getOutputControl().actionState.isActionActive(Action::MultiReflect | Action::KnobValuesSentAgain)
        || isTakenByEarlierPart(part))
        return JOB::Success;
    if (!isReceived(part, "Arpeggio1to5Type", PartParam8::kReceiveControlChange))
        return JOB::NotHandled;
    auto& common = m_assistant.getArpeggioModel().common.param8;
    switch (m_assistant.getSystemModel().system.param8.getValue(SystemParam8::kArp1to5SelectSwitchMode)) {
    case Step:
        common.setValue((common.getValue(ArpeggioCommonParam8::kIndex) + 1) % typeSum, ArpeggioCommonParam8::kIndex,
                        true);
        return JOB::Success;
    case Ranges:
        common.setValue(value < 26    ? 0
                        : value < 51  ? 1
                        : value < 77  ? 2
                        : value < 102 ? 3
                                      : 4,
                        ArpeggioCommonParam8::kIndex, true);
        return JOB::Success;
    default:
        return JOB::NotHandled;
    }
}

// A message that several parts receive must choose only once. The first four parts can be a layer, which receives the
// basic channel.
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
    if (system.getValue(SystemParam8::kLayer1to4PartsSwitch) != 1)
        return hasEarlierPart(0, 16, true);

    const unsigned char basicChannel = system.getValue(SystemParam8::kBasicReceiveChannel);
    const bool isLayered =
        basicChannel == omni
        || (basicChannel != off && (part < layerEnd || get(part, PartParam8::kReceiveChannel) == basicChannel));
    return (isLayered && hasEarlierPart(0, layerEnd, false)) || hasEarlierPart(layerEnd, 16, true);
}

} // namespace CMA
