#include "cma/model_updaters/temporary_core_model.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

template <class Model, class... Arguments>
Model& madeOnce(OwnedModel<Model>& model, EvtSrv::EventPortManager* manager, const Arguments&... arguments)
{
    if (!model) {
        model.reset(new Model(manager, arguments...));
        model->start(false);
    }
    return *model;
}

} // namespace

TemporaryCoreModel::TemporaryCoreModel(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification)
    : m_manager(manager), m_specification(specification), m_voices(manager, specification.voice, false)
{
}

MultiParameterModel& TemporaryCoreModel::getMultiModel()
{
    return madeOnce(m_multi, m_manager, m_specification.multi);
}

WaveParameterModel& TemporaryCoreModel::getWaveformModel()
{
    return madeOnce(m_waveform, m_manager, m_specification.waveform);
}

ArpeggioParameterModel& TemporaryCoreModel::getArpeggioModel()
{
    return madeOnce(m_arpeggio, m_manager);
}

SystemParameterModel& TemporaryCoreModel::getSystemModel()
{
    return madeOnce(m_system, m_manager, m_specification.system);
}

AdditionalParameterModel& TemporaryCoreModel::getAdditionalModel()
{
    return madeOnce(m_additional, m_manager);
}

InsertionUnitManagementTool& TemporaryCoreModel::getInsertionUnitTool()
{
    if (!m_insertionUnits) {
        m_insertionUnits.emplace();
        for (auto& part : getMultiModel().parts) {
            const auto unit = m_insertionUnits->findFreeUnit();
            if (unit && part.param8.getValue(PartParam8::kInsertionSwitch))
                m_insertionUnits->assignUnit(*unit, part.getId());
        }
    }
    return *m_insertionUnits;
}

} // namespace CMA
