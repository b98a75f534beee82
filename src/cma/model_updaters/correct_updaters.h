#pragma once

#include "cma/foundation/group_id_tool.h"
#include "cma/model_updaters/trigger_updater.h"
#include "cma/models/core_model.h"

// These updaters correct the parameters that depend on a changed one.
namespace CMA {

// Sets the number of elements when the voice type changes. Voices that are made later are watched, too.
class KV_API VoiceTypeChangeUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit VoiceTypeChangeUpdater(VoiceParameterModelMap& voices) : m_voices(voices) { voices.setTypeUpdater(this); }
    ~VoiceTypeChangeUpdater() override { m_voices.setTypeUpdater(nullptr); }

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& type, unsigned char value, unsigned index) override;

private:
    VoiceParameterModelMap& m_voices;
};

// Brings the sub category into the range of the new main category.
class KV_API VoiceCommonCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit VoiceCommonCorrectUpdater(VoiceParameterModelMap& voices);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;
};

class KV_API MultiCommonCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit MultiCommonCorrectUpdater(MultiParameterModel& multi) { watch(multi.common.param8); }

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;
};

// Sets an element's equalizer to the defaults of its new type.
class KV_API VoiceElementCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit VoiceElementCorrectUpdater(VoiceParameterModelMap& voices);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;
};

// Part and voice both have a poly mode and sends to reverb and chorus. When one of these changes in the part, the
// voice's updaters are called with the new value. The voice keeps its own value.
class KV_API MultiPartCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    MultiPartCorrectUpdater(MultiParameterModel& multi, VoiceParameterModelMap& voices, GroupIdManagementTool& groupId);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    VoiceParameterModelMap& m_voices;
    GroupIdManagementTool& m_groupId;
};

// Raises the frequency of a low band that changes from a shelf to a peak, if it is too low for a peak.
class KV_API MasterEqCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit MasterEqCorrectUpdater(CoreModel& core);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;
};

// Ends the audition when its switch gets another function.
class KV_API AuditionSwCorrectUpdater : public TriggerUpdater<unsigned char> {
public:
    explicit AuditionSwCorrectUpdater(CoreModel& core);

protected:
    void execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value, unsigned index) override;

private:
    ModelSrv::ModelLeavesBase<unsigned char>& m_audition;
};

} // namespace CMA
