/*
 * Builds the live models, starts them as servers under their names and sets the first values. The
 * system model, the insertion switches of the parts and the additional model are set in the
 * constructor's body, after all servers have started.
 */
#include "cma/models/core_model_server.h"

#include "cma/models/model_names.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

CoreModelServer::CoreModelServer(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification)
    : m_multi(new MultiParameterModel(manager, specification.multi)), m_voices(manager, specification.voice, true),
      m_waveform(new WaveParameterModel(manager, specification.waveform)),
      m_arpeggio(new ArpeggioParameterModel(manager)),
      m_system(new SystemParameterModel(manager, specification.system)),
      m_additional(new AdditionalParameterModel(manager))
{
    m_multi->startAsServer(modelNames::multi, false);
    m_voices.startAsServer();
    m_waveform->startAsServer(modelNames::wave, false);
    m_arpeggio->startAsServer(modelNames::arpeggio, false);
    m_system->startAsServer(modelNames::system, false);
    m_additional->startAsServer(modelNames::additional, false);

    m_system->initialize(true);
    // Clearing all switches first keeps old ones from counting against the limit while the
    // defaults are set one by one.
    m_multi->insertionSwitchAllOff();
    // Units are numbered by the parts that are on, not by part number. With sixteen parts, the
    // defaults switch on ids 0 to 7, which get units 0 to 7.
    unsigned unit = 0;
    for (auto& part : m_multi->parts) {
        const unsigned char on = part.param8.getDefault(PartParam8::kInsertionSwitch);
        part.param8.setValue(on, PartParam8::kInsertionSwitch, true);
        if (on)
            m_insertionUnits.assignUnit(unit++, part.getId());
    }
    m_additional->initialize(false);
}

} // namespace CMA
