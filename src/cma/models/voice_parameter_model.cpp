/*
 * Resets the voice of a part, switches the loading of its parameters and corrects the values of
 * its elements. The voice type in the common node steers the rest: the specifications of the other
 * nodes are bound to it, so it has to be set before their defaults are read. Elements add rules of
 * their own on top of the specification, for defaults that depend on other values and for limits
 * that depend on neighbouring ones.
 */
#include "cma/models/voice_parameter_model.h"

#include <algorithm>

#include "cma/tables/parameter_indexes.h"
#include "cma/tables/voice_common_tables.h"
#include "cma/tables/voice_element_tables.h"

namespace CMA {

using namespace VoiceElementParam8;

namespace {

constexpr unsigned NormalVoiceElements = 8;

enum EqType : unsigned char { TwoBand, ParametricEq };
constexpr unsigned char HighestTwoBandLow = 182; // 2.00 kHz
constexpr unsigned char LowestParametric = 83;   // 139.7 Hz
constexpr unsigned char InitialParametric = 157; // 1.02 kHz

} // namespace

VoiceParameterModel::VoiceParameterModel(EvtSrv::EventPortManager* manager, unsigned part,
                                         const VoiceModelSpec& specification)
    : CustomModelRoot(manager), insertion(this, "insertion", common.type, specification.insertionSum),
      elements(this, "elements", specification.elementSum, elementSpecifications), m_part(part)
{
}

void VoiceParameterModel::initialize(unsigned char voiceType, bool notify)
{
    // Has to come first, since it sets the type that selects the tables for the nodes below.
    common.initialize(voiceType, notify);
    insertion.initialize(notify);
    // A normal voice resets 8 elements and leaves the others as they are; a drum voice resets all
    // 73 of a default model. The minimum below protects models with fewer elements: with 4, a
    // normal voice resets 4.
    const unsigned elementSum = voiceType == VoiceType_Drum ? elements.size() : NormalVoiceElements;
    for (unsigned element = 0; element < std::min(elementSum, elements.size()); ++element)
        elements[element].initialize(notify);
    audition.initialize(notify);
}

// Reaches the parameter sets only. The leaves for the voice's name and type are not switched.
void VoiceParameterModel::enableUpdate(bool enable)
{
    common.param8.enableLoad(enable);
    insertion.param8.enableLoad(enable);
    insertion.param16.enableLoad(enable);
    for (BlockNode& block : insertion.blocks)
        block.param16.enableLoad(enable);
    for (ElementNode& element : elements) {
        element.param8.enableLoad(enable);
        element.param16.enableLoad(enable);
    }
    audition.param8.enableLoad(enable);
    audition.param16.enableLoad(enable);
}

void VoiceParameterModel::CommonNode::initialize(unsigned char voiceType, bool notify)
{
    name.setString(voiceType == VoiceType_Drum ? initialDrumVoiceName : initialVoiceName, notify);
    // Set before param8 is initialized, because the specification of param8 depends on the type.
    type.setValue(voiceType, notify);
    param8.initialize(notify);
}

VoiceParameterModel::InsertionNode::InsertionNode(ModelPart* parent, const char* name, const ModelPart& voiceType,
                                                  unsigned blockSum)
    : ModelNode(parent, name), specification8(effectInsertionParam8ParameterSpec, voiceType),
      blocks(this, "blocks", blockSum)
{
}

void VoiceParameterModel::InsertionNode::initialize(bool notify)
{
    param8.initialize(notify);
    // Only the effect type is written here; the other 16-bit values get no reset of their own in
    // this method.
    param16.setValue(param16.getDefault(EffectParam16::kTypeIndex), EffectParam16::kTypeIndex, notify);
    for (BlockNode& block : blocks)
        block.initialize(notify);
}

VoiceParameterModel::ElementSpecifications::ElementSpecifications(const ModelPart& voiceType)
    : param8(voiceType), param16(voiceElementParam16SpecTable, voiceType)
{
}

void VoiceParameterModel::ElementNode::initialize(bool notify)
{
    // Defaults are written one by one while old values still stand beside them. With ordering on,
    // a first break point of 60 would be cut to 19 if the old second one were still 20. Ordering
    // is on after this method, whatever it was before.
    param8.changeCorrectType(false);
    param8.initialize(notify);
    param8.changeCorrectType(true);
    param16.initialize(notify);
}

unsigned char VoiceParameterModel::ElementNode::ExceptionalParam8::getDefault(unsigned index) const
{
    // The default follows the equalizer type that is set at the moment of the call, so it can
    // change when the type does.
    if (index == kEq1Frequency && getValue(kEqType) == ParametricEq)
        return InitialParametric;
    // Only the element with id 0 is assigned by default; the others take the specification's
    // value.
    const bool isFirstElement = getParentNode()->getId() == 0;
    return index == kElementAssign && isFirstElement ? 1 : ModelParams::getDefault(index);
}

bool VoiceParameterModel::ElementNode::ExceptionalParam8::correct(unsigned char& value, unsigned index)
{
    // Each scaling has four break points at successive indexes, starting at first.
    if (m_ordersBreakPoints) {
        for (const unsigned first : {kLevelScalingBreakPoint1, kFilterCutoffScalingBreakPoint1})
            if (index >= first && index < first + 4)
                orderBreakPoint(value, index, first);
    }
    // The limit depends on the current type: 200 becomes 182 for two bands, and 50 becomes 83 for
    // the parametric type. Other types set no limit here. The specification's own correction comes
    // last and sees the value already adjusted.
    if (index == kEq1Frequency && getValue(kEqType) == TwoBand)
        value = std::min(value, HighestTwoBandLow);
    else if (index == kEq1Frequency && getValue(kEqType) == ParametricEq)
        value = std::max(value, LowestParametric);
    return ModelParams::correct(value, index);
}

// Keeps a break point strictly between its neighbours by changing the new value, not the
// neighbours. After a previous 60, a value of 40 becomes 61. Before a next 50, a value of 70
// becomes 49. The next one is looked at only if the previous one needed no change.
void VoiceParameterModel::ElementNode::ExceptionalParam8::orderBreakPoint(unsigned char& value, unsigned index,
                                                                          unsigned first) const
{
    const bool hasPrevious = index > first;
    const bool hasNext = index < first + 3;
    if (hasPrevious && value <= getValue(index - 1))
        value = getValue(index - 1) + 1;
    else if (hasNext && getValue(index + 1) <= value)
        value = std::max(getValue(index + 1), static_cast<unsigned char>(1)) - 1;
}

VoiceParameterModel::AuditionNode::AuditionNode(ModelPart* parent, const char* name, const ModelPart& voiceType)
    : ModelNode(parent, name), specification8(voiceAuditionParam8SpecTable, voiceType),
      specification16(voiceAuditionParam16SpecTable, voiceType)
{
}

void VoiceParameterModel::AuditionNode::initialize(bool notify)
{
    param8.initialize(notify);
    param16.initialize(notify);
}

} // namespace CMA
