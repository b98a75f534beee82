/*
 * Keeps one voice model for each part and makes missing ones on demand. Voices made by the
 * constructor wait for startAsServer, while parts starts a voice as soon as it makes it. The type
 * updater is remembered, so that voices made later get it as well.
 */
#include "cma/models/voice_parameter_model_map.h"

#include "cma/models/model_names.h"

namespace CMA {

VoiceParameterModelMap::VoiceParameterModelMap(EvtSrv::EventPortManager* manager, const VoiceModelSpec& specification,
                                               bool createNow)
    : m_manager(manager), m_specification(specification)
{
    for (unsigned part = 0; createNow && part < specification.partSum; ++part)
        m_voices.emplace(part, new VoiceParameterModel(manager, part, specification));
}

void VoiceParameterModelMap::startAsServer()
{
    // Reaches only the voices that exist at the time of the call.
    for (const auto& [part, voice] : m_voices)
        voice->startAsServer(modelNames::voice(part).c_str(), false);
}

VoiceParameterModel& VoiceParameterModelMap::parts(unsigned part)
{
    // The lookup adds an empty entry for an unknown part, which is filled at once, so callers get
    // a reference to a real voice.
    auto& voice = m_voices[part];
    if (!voice) {
        voice.reset(new VoiceParameterModel(m_manager, part, m_specification));
        voice->start(false);
        if (m_typeUpdater)
            voice->common.type.addUpdater(m_typeUpdater);
    }
    return *voice;
}

void VoiceParameterModelMap::setTypeUpdater(ModelSrv::ModelUpdater<unsigned char>* updater)
{
    // The old updater is taken off before the new one is added, so a voice has just one from here.
    // The pointer is only kept, never deleted, in this class.
    for (const auto& [part, voice] : m_voices) {
        if (m_typeUpdater)
            voice->common.type.removeUpdater(m_typeUpdater);
        if (updater)
            voice->common.type.addUpdater(updater);
    }
    m_typeUpdater = updater;
}

void VoiceParameterModelMap::initialize()
{
    // Going through parts also makes the voices that don't exist yet. The notify flag stays at its
    // default, false.
    for (unsigned part = 0; part < m_specification.partSum; ++part)
        parts(part).initialize(VoiceType_Normal);
}

} // namespace CMA
