#pragma once

#include "cma/foundation/output_control.h"
#include "system_service/model_tree/model_updater.h"

namespace CMA {

// The base of the updaters that send changes to the device. The output group of a change decides whether it is sent,
// and whether the sound counts as edited.
template <class T> class KV_API ModelUpdaterCma : public ModelSrv::ModelUpdater<T> {
public:
    // bulkActions: while one of them is under way, isTgiBulkExecut() is true. Only derived classes ask it.
    ModelUpdaterCma(OutputControl& output, unsigned bulkActions) : m_output(output), m_bulkActions(bulkActions) {}

    void enableExec(bool enable) { m_execEnabled = enable; }
    void enableSendMidi(bool enable) { m_sendMidiEnabled = enable; }

    void update(ModelSrv::ModelPart* part, T value, unsigned index) final;
    void update(ModelSrv::ModelPart* part, const char* text, unsigned index) final;

protected:
    virtual void execUpdate(ModelSrv::ModelPart* part, T value, unsigned index) = 0;
    virtual void execCharUpdate(ModelSrv::ModelPart*, const char*, unsigned) {}

    OutputControl& output() const { return m_output; }

    bool isReflectExecut() const { return m_output.actionState.isActionActive(Action::AnyReflect); }
    bool isTgiBulkExecut() const { return m_output.actionState.isActionActive(m_bulkActions); }
    bool isEnebleSendMidiMessage() const;
    bool isEnebleExecEditFlag() const;

private:
    OutputControl& m_output;
    unsigned m_bulkActions;
    bool m_execEnabled = true;
    bool m_sendMidiEnabled = true;
};

extern template class ModelUpdaterCma<unsigned char>;
extern template class ModelUpdaterCma<unsigned short>;

} // namespace CMA
