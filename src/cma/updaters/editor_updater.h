#pragma once

#include "cma/foundation/model_updater_cma.h"
#include "cma/tables/message_blocks.h"
#include "cma/updaters/updater_context.h"

namespace CMA {

// For the editor's own parameters whose messages carry more than the changed value. They mark nothing as edited.
class KV_API EditorParam8Updater : public ModelUpdaterCma<unsigned char> {
public:
    explicit EditorParam8Updater(const UpdaterContext& context)
        : ModelUpdaterCma(context.output, Action::BulkTransmission | Action::WaveformBulkTransmission),
          m_context(context)
    {
    }

protected:
    const UpdaterContext& context() const { return m_context; }

    void send(const MessageBlock& block, unsigned index, std::initializer_list<unsigned char> data) const
    {
        if (isEnebleSendMidiMessage())
            m_context.messages.sendParameterChange(*block.multi[index], data);
        else
            UDebug::dumpDummy("Disable send midi.\n");
    }

private:
    const UpdaterContext& m_context;
};

} // namespace CMA
