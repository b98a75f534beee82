/*
 * Gives the effect nodes their defaults and keeps the first equalizer frequency within the range
 * of its shape. An effect's own settings are set first where it has them, then its type, which
 * brings in the values of a preset. The equalizer corrects single changes but suspends this while
 * it loads.
 */
#include "cma/models/effect_nodes.h"

#include <utility>

#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

// Choosing the bank select also sets the type and the values of its first preset.
void selectDefaultType(EffectNodelParams<unsigned short>& effect, bool notify)
{
    // The LSB is set last, when the MSB it belongs to is already in place.
    for (const unsigned index : {EffectParam16::kTypeMsb, EffectParam16::kTypeLsb})
        effect.setValue(effect.getDefault(index), index, notify);
}

} // namespace

void ReverbNode::initialize(bool notify)
{
    param8.initialize(notify);
    selectDefaultType(param16, notify);
}

void ChorusNode::initialize(bool notify)
{
    param8.initialize(notify);
    selectDefaultType(param16, notify);
}

void MasterEffectNode::initialize(bool notify)
{
    param8.initialize(notify);
    selectDefaultType(param16, notify);
}

void BlockNode::initialize(bool notify)
{
    selectDefaultType(param16, notify);
}

bool MasterEqNode::ExceptionalParam8::correct(unsigned char& value, unsigned index)
{
    // The stored shape decides: with a peak, a frequency of 5 becomes 10, while with another shape
    // 5 goes on to the usual check.
    if (m_corrects && index == MasterEqParam8::kEqFrequency1 && value < LowestPeak
        && getValue(MasterEqParam8::kEqShape1) == Peak)
        value = LowestPeak;
    return ModelParams::correct(value, index);
}

unsigned MasterEqNode::ExceptionalParam8::deserialize(const unsigned char* memory, unsigned index,
                                                      ModelSrv::ModelRoot* root, bool notify)
{
    // The former setting is put back rather than true, so a correction that changeCorrectType
    // switched off stays off after loading.
    const bool corrected = std::exchange(m_corrects, false);
    const unsigned size = ModelParams::deserialize(memory, index, root, notify);
    m_corrects = corrected;
    return size;
}

} // namespace CMA
