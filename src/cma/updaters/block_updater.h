#pragma once

#include <concepts>

#include "cma/foundation/message_updaters.h"
#include "cma/updaters/edit_mark.h"
#include "cma/updaters/sysex_spec_table.h"

namespace CMA {

// A base class, so that the addresses are initialised before the updater that refers to them.
template <class T> struct BlockAddresses {
    SysExSpecIFaceTable<T> addresses;
};

// An updater for one block of parameters: it knows where they lie in the device and what they mark as edited.
template <class T, class Updater> class KV_API BlockUpdater : private BlockAddresses<T>, public Updater {
    // An updater whose values reach the device only as MIDI messages sends nothing during bulk actions of any kind.
    static constexpr unsigned bulkActions = std::derived_from<Updater, UpdaterToSendMIDIMeassage<T>>
                                                ? Action::BulkTransmission | Action::WaveformBulkTransmission
                                                : Action::BulkTransmission;

public:
    BlockUpdater(const UpdaterContext& context, const MessageBlock& block, EditMark mark)
        : BlockAddresses<T>{{block, context.models.getVoiceModel(0)}},
          Updater(this->addresses, context.output, bulkActions), m_context(context), m_mark(mark),
          m_belongsToVoice(block.owner == BlockOwner::Voice)
    {
    }

protected:
    const UpdaterContext& context() const { return m_context; }

    // Sends the part first, because the addresses of voice parameters don't contain it.
    void sendMidiMessageIntroduction(ModelSrv::ModelPart* part) override
    {
        if (m_belongsToVoice && m_context.output.generalState.isMultiState())
            m_context.messages.sendCurrentPartSelect(static_cast<VoiceParameterModel*>(part->getRoot())->getPart());
    }
    void execEditFlag(ModelSrv::ModelPart* part, unsigned) override { markEdited(m_mark, m_context, part); }

private:
    const UpdaterContext& m_context;
    EditMark m_mark;
    bool m_belongsToVoice;
};

using Param8Updater = BlockUpdater<unsigned char, UpdaterToSendMeassage<unsigned char>>;
using Param16Updater = BlockUpdater<unsigned short, UpdaterToSendMeassage<unsigned short>>;
using EffectParam16Updater = BlockUpdater<unsigned short, EffectUpdaterToSendMeassage>;

// These updaters send nothing during bulk actions.
using BulkParam8Updater = BlockUpdater<unsigned char, UpdaterToSendBulkMeassage<unsigned char>>;
using BulkParam16Updater = BlockUpdater<unsigned short, UpdaterToSendBulkMeassage<unsigned short>>;
using BulkEffectParam16Updater = BlockUpdater<unsigned short, EffectUpdaterToSendBulkMeassage>;
using MidiParam8Updater = BlockUpdater<unsigned char, UpdaterToSendMIDIMeassage<unsigned char>>;
using MidiParam16Updater = BlockUpdater<unsigned short, UpdaterToSendMIDIMeassage<unsigned short>>;
using NameUpdater = BlockUpdater<unsigned char, StringUpdaterToSendMIDIMeassage>;

} // namespace CMA
