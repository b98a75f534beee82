#include "cma/model_updaters/correct_updaters.h"

#include <algorithm>
#include <array>

#include "cma/foundation/changed_part.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

constexpr unsigned MultiMainCategory = 0;
constexpr unsigned AuditionSwitchFunction = 20;
constexpr unsigned AuditionSwitch = 0;

// Stores the sub category again, which brings it into the range of the new main category. Its index follows that of the
// main category.
void correctSubCategory(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned mainCategory)
{
    parameters.setValue(parameters.getValue(mainCategory + 1), mainCategory + 1, true);
}

} // namespace

void VoiceTypeChangeUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& type, unsigned char, unsigned)
{
    auto& common = static_cast<VoiceParameterModel*>(type.getRoot())->common.param8;
    common.setValue(common.getDefault(VoiceCommonParam8::kNumberOfElement), VoiceCommonParam8::kNumberOfElement, false);
}

VoiceCommonCorrectUpdater::VoiceCommonCorrectUpdater(VoiceParameterModelMap& voices)
{
    for (unsigned part = 0; part < voices.getPartSum(); ++part)
        watch(voices.parts(part).common.param8);
}

void VoiceCommonCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char,
                                           unsigned index)
{
    if (index == VoiceCommonParam8::kVoiceCategory1Main || index == VoiceCommonParam8::kVoiceCategory2Main)
        correctSubCategory(parameters, index);
}

void MultiCommonCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char,
                                           unsigned index)
{
    if (index == MultiMainCategory)
        correctSubCategory(parameters, index);
}

VoiceElementCorrectUpdater::VoiceElementCorrectUpdater(VoiceParameterModelMap& voices)
{
    for (unsigned part = 0; part < voices.getPartSum(); ++part)
        for (auto& element : voices.parts(part).elements)
            watch(element.param8);
}

void VoiceElementCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value,
                                            unsigned index)
{
    using namespace VoiceElementParam8;
    if (index != kEqType)
        return;
    // Settings that the type doesn't use get their least value.
    static constexpr std::array<unsigned, 3> used{5, 3, 0}; // number of settings with two bands, one band and none
    const unsigned firstUnused = kEqResonance + used[std::min<std::size_t>(value, used.size() - 1)];
    auto& element = static_cast<ModelSrv::ModelParameters<unsigned char>&>(parameters);
    for (unsigned setting = kEqResonance; setting <= kEq2Gain; ++setting)
        element.setValue(setting < firstUnused ? element.getDefault(setting) : 0, setting, true);
}

MultiPartCorrectUpdater::MultiPartCorrectUpdater(MultiParameterModel& multi, VoiceParameterModelMap& voices,
                                                 GroupIdManagementTool& groupId)
    : m_voices(voices), m_groupId(groupId)
{
    for (auto& part : multi.parts)
        watch(part.param8);
}

void MultiPartCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value,
                                         unsigned index)
{
    static constexpr struct {
        unsigned ofPart;
        unsigned ofVoice;
    } pairs[] = {
        {PartParam8::kPartMode, VoiceCommonParam8::kMonoPolyMode},
        {PartParam8::kReverbSend, VoiceCommonParam8::kReverbSend},
        {PartParam8::kChorusSend, VoiceCommonParam8::kChorusSend},
    };
    for (const auto& [ofPart, ofVoice] : pairs) {
        if (index != ofPart)
            continue;
        const OutputGroupScope group(m_groupId, OutputGroup::FollowUp);
        m_voices.parts(getParentNodeId(&parameters)).common.param8.notifyUpdatersWithValue(value, ofVoice, false);
    }
}

MasterEqCorrectUpdater::MasterEqCorrectUpdater(CoreModel& core)
{
    watch(core.getMultiModel().masterEq.param8);
    watch(core.getSystemModel().master.eq.param8);
}

void MasterEqCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value,
                                        unsigned index)
{
    using namespace MasterEqParam8;
    if (index == kEqShape1 && value == MasterEqNode::Peak
        && parameters.getValue(kEqFrequency1) < MasterEqNode::LowestPeak)
        parameters.setValue(MasterEqNode::LowestPeak, kEqFrequency1, true);
}

AuditionSwCorrectUpdater::AuditionSwCorrectUpdater(CoreModel& core)
    : m_audition(core.getAdditionalModel().audition.param8)
{
    watch(core.getSystemModel().system.param8);
}

void AuditionSwCorrectUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>&, unsigned char, unsigned index)
{
    if (index == AuditionSwitchFunction)
        m_audition.setValue(0, AuditionSwitch, false);
}

} // namespace CMA
