#pragma once

#include "cma/updaters/additional_parameter_updater.h"
#include "cma/updaters/arpeggio_parameter_updater.h"
#include "cma/updaters/multi_parameter_updater.h"
#include "cma/updaters/system_parameter_updater.h"
#include "cma/updaters/voice_parameter_updater.h"

namespace CMA {

// The updaters that turn changes of the live models into device messages, attached as long as this lives. They come
// before any other updater of the same sets: when the device asks for a value, only the first one is called.
class KV_API UpdaterWiring {
public:
    explicit UpdaterWiring(const UpdaterContext& context);
    UpdaterWiring(const UpdaterWiring&) = delete;
    UpdaterWiring& operator=(const UpdaterWiring&) = delete;
    ~UpdaterWiring();

    // The updater that sends which voices the parts play. While a whole multi is loaded, it sends nothing, since other
    // updaters send the voices themselves.
    BulkParam8Updater& getPartVoiceUpdater() { return m_multi.partVoice; }
    // Ends every compare. Call it when the state of the device changes.
    void resetCompare() { m_editor.resetCompare(); }

private:
    // Calls connect (parameters, updater) for every pair, in the order in which they are attached.
    template <class Connect> void onAllConnections(Connect connect);
    template <class Connect> void onVoiceConnections(Connect connect, VoiceParameterModel& voice);
    template <class Connect> void onEditorConnections(Connect connect);

    CoreModel& m_models;
    MultiParameterUpdater m_multi;
    VoiceParameterUpdater m_voice;
    ArpeggioParameterUpdater m_arpeggio;
    SystemParameterUpdater m_system;
    AdditionalParameterUpdater m_editor;
};

} // namespace CMA
