/*
 * Applies one action to the parameter sets of a whole waveform model. Resetting, redirecting and
 * ignoring loaded values differ only in the action they pass to onAllSets, which does the walking.
 */
#include "cma/models/wave_parameter_model.h"

namespace CMA {

WaveParameterModel::WaveParameterModel(EvtSrv::EventPortManager* manager, const WaveformModelSpec& specification)
    : CustomModelRoot(manager), m_specification(specification),
      parts(this, "parts", specification.partSum, m_specification)
{
}

// The action must accept sets of 8, 16 and 32 bits, hence the generic lambdas below. One part with
// 2 elements of 3 keybanks each gives 2 * (1 + 3 * 3) = 20 calls. The leaves for the current
// selection are not visited.
template <class Action> void WaveParameterModel::onAllSets(Action action)
{
    for (PartNode& part : parts) {
        for (ElementNode& element : part.elements) {
            action(element.common.param16);
            for (KeybankNode& keybank : element.keybanks) {
                action(keybank.param8);
                action(keybank.param16);
                action(keybank.param32);
            }
        }
    }
}

void WaveParameterModel::initialize()
{
    onAllSets([](auto& set) { set.initialize(false); });
}

void WaveParameterModel::enableReflect(bool enable)
{
    onAllSets([enable](auto& set) { set.enableRedirect(enable); });
}

void WaveParameterModel::enableUpdate(bool enable)
{
    onAllSets([enable](auto& set) { set.enableLoad(enable); });
}

} // namespace CMA
