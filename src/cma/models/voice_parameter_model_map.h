#pragma once

#include <map>

#include "cma/models/owned_model.h"
#include "cma/models/voice_parameter_model.h"

namespace CMA {

// The voices of all parts.
class KV_API VoiceParameterModelMap {
public:
    // Makes all voices at once, or each when it is first asked for.
    VoiceParameterModelMap(EvtSrv::EventPortManager* manager, const VoiceModelSpec& specification, bool createNow);

    // Makes the voices known by their names.
    void startAsServer();

    unsigned getPartSum() const { return m_specification.partSum; }
    unsigned getElementSum() const { return m_specification.elementSum; }
    unsigned getInsBlockSum() const { return m_specification.insertionSum; }

    VoiceParameterModel& parts(unsigned part);
    // The updater is notified when the type of a voice changes, also for voices that are made later. Null ends this.
    void setTypeUpdater(ModelSrv::ModelUpdater<unsigned char>* updater);
    // Makes all of them initial normal voices.
    void initialize();

private:
    EvtSrv::EventPortManager* m_manager;
    VoiceModelSpec m_specification;
    std::map<unsigned, OwnedModel<VoiceParameterModel>> m_voices;
    ModelSrv::ModelUpdater<unsigned char>* m_typeUpdater = nullptr;
};

} // namespace CMA
