/*
 * Turns the level readings of a modelled effect into segment or lamp counts and writes them to two
 * parameters of a monitor. The object listens to that monitor: choosing another effect, part or
 * block stops the measuring, and the switch starts it with one immediate reading. After that
 * cycle() repeats the reading while the monitor is on. Each time the source is looked up again in
 * the models, and levels are requested only if the effect offers the chosen kind of meter.
 */
#include "cma/assistant/effect_meter_tool.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace AdditionalAnxMonitorParam8;

namespace {

constexpr unsigned cyclesBetween = 50;

// The lowest level that the next segment of a meter needs, in dB.
constexpr std::array<float, 32> segmentThresholds{-22, -20,  -18, -16,  -14, -12,  -10, -8.5, -7, -6,  -5,
                                                  -4,  -3.5, -3,  -2.5, -2,  -1.5, -1,  -0.5, 0,  0.3, 0.6,
                                                  1,   1.3,  1.6, 2,    2.2, 2.4,  2.6, 2.8,  3,  20};
constexpr std::array<unsigned short, 7> lampThresholds{1, 4682, 9363, 14044, 18725, 23406, 28087};

// The thresholds must ascend, because a binary search counts those that are not above the level.
// Reaching one exactly counts: a lamp level of 4681 gives 1, 4682 gives 2, and 0 gives 0.
template <class Thresholds> unsigned char countReached(const Thresholds& thresholds, auto level)
{
    return std::ranges::upper_bound(thresholds, level) - thresholds.begin();
}

} // namespace

AnxMonitorManagementTool::AnxMonitorManagementTool(MonitorNode& monitor, CoreModel& models, SendMessageTools& messages,
                                                   const GeneralStateManagementTool& generalState)
    : m_monitor(monitor), m_models(models), m_messages(messages), m_generalState(generalState)
{
    // The monitor must outlive this object, and the destructor has to unregister it so that no
    // update reaches a destroyed tool.
    m_monitor.param8.addUpdater(this);
}

AnxMonitorManagementTool::~AnxMonitorManagementTool()
{
    m_monitor.param8.removeUpdater(this);
}

void AnxMonitorManagementTool::update(ModelSrv::ModelPart*, unsigned char value, unsigned index)
{
    switch (index) {
    case kEffect:
    case kPart:
    case kBlock:
        m_monitor.param8.setValue(0, kSwitch, false);
        m_active = false;
        break;
    case kType:
        if (const Kind kind = findSource().kind; std::exchange(m_type, value) != kind || kind == NoMeter)
            m_monitor.param8.setValue(0, kSwitch, true);
        break;
    case kSwitch:
        // Only the step from off to on measures at once; writing 1 again while the monitor runs
        // changes nothing.
        if (const bool wasActive = std::exchange(m_active, value); value == 1 && !wasActive) {
            measure(true);
            m_pausedCycles = 0;
        }
        break;
    }
}

void AnxMonitorManagementTool::cycle()
{
    if (!m_active)
        return;
    // Fifty calls only count, and the 51st measures.
    if (m_pausedCycles < cyclesBetween) {
        ++m_pausedCycles;
        return;
    }
    measure(false);
    m_pausedCycles = 0;
}

AnxMonitorManagementTool::Source AnxMonitorManagementTool::findSource() const
{
    constexpr unsigned short modelledInsertion = 32;
    constexpr unsigned short modelledMaster = 2;
    constexpr unsigned meterParameter = 10;
    const auto kindOf = [](const ModelSrv::ModelLeavesBase<unsigned short>& effect, unsigned short dynamicsType) {
        // An effect of any other type counts as one with lamps. For the given type, parameter 10
        // chooses the meter: 0 is the level, 1 the gain reduction, and from 2 on there is none.
        if (effect.getValue(EffectParam16::kTypeIndex) != dynamicsType)
            return WahLamps;
        const unsigned short meter = effect.getValue(meterParameter);
        return meter <= GainReductionMeter ? static_cast<Kind>(meter) : NoMeter;
    };

    if (get(kEffect) != 0) {
        auto& effect = m_generalState.isVoiceState() ? m_models.getSystemModel().master.effect
                                                     : m_models.getMultiModel().masterEffect;
        return {kindOf(effect.param16, modelledMaster)};
    }
    const auto unit = m_models.getInsertionUnitTool().findUnitOfPart(get(kPart));
    if (!unit)
        return {};
    const unsigned char block = get(kBlock);
    auto& effect = m_models.getVoiceModel(get(kPart)).insertion.blocks[block].param16;
    return {kindOf(effect, modelledInsertion), static_cast<unsigned char>(*unit), block};
}

void AnxMonitorManagementTool::measure(bool notify)
{
    const Source source = findSource();
    if (source.kind != NoMeter && source.kind == m_type) {
        const auto levels = m_messages.sendTgMeterRequest(get(kEffect), source.unit, source.block);
        m_monitor.param8.setValue(toSegment(source.kind, levels[0]), kValue1, notify);
        m_monitor.param8.setValue(toSegment(source.kind, levels[1]), kValue2, notify);
    } else if (notify) {
        // Zeros are written only when the monitor has just been switched on. A mismatch found
        // later by cycle() leaves the last levels standing.
        m_monitor.param8.setValue(0, kValue1, true);
        m_monitor.param8.setValue(0, kValue2, true);
    }
}

unsigned char AnxMonitorManagementTool::toSegment(Kind kind, unsigned short level) const
{
    if (kind == WahLamps)
        return countReached(lampThresholds, level);
    const bool isLevel = kind == LevelMeter;
    const double adjustment = get(isLevel ? kOutAdjustment : kGrAdjustment);
    const double offset = get(kEffect) == 0 ? 0 : get(isLevel ? kOutOffset : kGrOffset);
    const double fullScale = isLevel ? 32767.0 : 13684.0;
    const double correction = isLevel ? 3.0 : 2.23;
    // The square root makes this ten times the logarithm of the ratio. A level of 32767 with
    // adjustment 1 and offset 0 gives 0 + 3 = 3 dB, which reaches 31 of the 32 segments. Level 0
    // gives minus infinity and so no segment.
    const double decibels = 20 * std::log10(std::sqrt(level * adjustment / fullScale)) + offset + correction;
    return countReached(segmentThresholds, decibels);
}

} // namespace CMA
