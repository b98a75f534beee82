#pragma once

#include <string>

#include "cma/models/temporary_core_model.h"
#include "content_service/data.h"
#include "content_service/work.h"

// Makes sounds with the device model, so that their files hold exactly what it will load.
class SoundMaker {
public:
    SoundMaker();

    // An empty name leaves the one that an initialized sound has.
    ContSrv::Data makeVoice(CMA::VoiceType type, const std::string& name);
    // A voice that plays the user's own samples has no audition phrase.
    ContSrv::Data makeSampleVoice(const std::string& name);
    ContSrv::Data makeMulti(const std::string& name);

    // What a catalog says of the voice made last: its categories and its name.
    std::string describeVoice();

private:
    EvtSrv::EventPortManager m_manager;
    ContSrv::Work m_work{&m_manager, ContSrv::cmsName};
    CMA::TemporaryCoreModel m_models{&m_manager};
};
