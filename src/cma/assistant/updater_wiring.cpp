#include "cma/assistant/updater_wiring.h"

namespace CMA {

UpdaterWiring::UpdaterWiring(const UpdaterContext& context)
    : m_models(context.models), m_multi(context), m_voice(context), m_arpeggio(context), m_system(context),
      m_editor(context)
{
    onAllConnections([](auto& parameters, auto& updater) { parameters.addUpdater(&updater); });
}

UpdaterWiring::~UpdaterWiring()
{
    onAllConnections([](auto& parameters, auto& updater) { parameters.removeUpdater(&updater); });
}

template <class Connect> void UpdaterWiring::onAllConnections(Connect connect)
{
    auto& multi = m_models.getMultiModel();
    connect(multi.common.name, m_multi.commonName);
    connect(multi.common.param8, m_multi.commonParam8);
    connect(multi.reverb.param16, m_multi.reverbParam16);
    connect(multi.reverb.param8, m_multi.reverbParam8);
    connect(multi.chorus.param16, m_multi.chorusParam16);
    connect(multi.chorus.param8, m_multi.chorusParam8);
    connect(multi.insertion.blocks[0].param16, m_multi.audioInputInsertionA);
    connect(multi.insertion.blocks[1].param16, m_multi.audioInputInsertionB);
    connect(multi.masterEq.param8, m_multi.masterEqParam8);
    connect(multi.masterEffect.param8, m_multi.masterEffectParam8);
    connect(multi.masterEffect.param16, m_multi.masterEffectParam16);
    for (auto& part : multi.parts) {
        connect(part.voice, m_multi.partVoice);
        connect(part.eq.param8, m_multi.partEqParam8);
        connect(part.param8, m_multi.partParam8);
    }
    connect(multi.audioInputParts[1].param8, m_multi.audioInputPartParam8);

    for (unsigned part = 0; part < m_models.getVoiceModels().getPartSum(); ++part)
        onVoiceConnections(connect, m_models.getVoiceModel(part));

    auto& arpeggio = m_models.getArpeggioModel();
    connect(arpeggio.common.param8, m_arpeggio.commonParam8);
    connect(arpeggio.common.param16, m_arpeggio.commonParam16);
    for (auto& part : arpeggio.parts) {
        connect(part.param8, m_arpeggio.partParam8);
        connect(part.param16, m_arpeggio.partParam16);
    }

    auto& system = m_models.getSystemModel();
    connect(system.system.param8, m_system.systemParam8);
    connect(system.system.param16, m_system.systemParam16);
    connect(system.audioInputParts[1].param8, m_system.audioInputPartParam8);
    connect(system.master.eq.param8, m_system.masterEqParam8);
    connect(system.master.effect.param16, m_system.masterEffectParam16);
    connect(system.master.effect.param8, m_system.masterEffectParam8);
    for (auto& tuning : system.microTunings) {
        connect(tuning.name, m_system.microTuningName);
        connect(tuning.param8, m_system.microTuningParam8);
    }
    for (auto& setup : system.quickSetups) {
        connect(setup.name, m_system.quickSetupName);
        connect(setup.param8, m_system.quickSetupParam8);
    }
    connect(system.sequencer.param8, m_system.sequencerParam8);

    onEditorConnections(connect);
}

template <class Connect> void UpdaterWiring::onVoiceConnections(Connect connect, VoiceParameterModel& voice)
{
    connect(voice.common.name, m_voice.commonName);
    connect(voice.common.param8, m_voice.commonParam8);
    connect(voice.insertion.param8, m_voice.insertionParam8);
    connect(voice.insertion.param16, m_voice.insertionL);
    connect(voice.insertion.blocks[0].param16, m_voice.insertionA);
    connect(voice.insertion.blocks[1].param16, m_voice.insertionB);
    connect(voice.audition.param8, m_voice.auditionParam8);
    connect(voice.audition.param16, m_voice.auditionParam16);
    for (auto& element : voice.elements) {
        connect(element.param8, m_voice.elementParam8);
        connect(element.param16, m_voice.elementParam16);
    }
}

template <class Connect> void UpdaterWiring::onEditorConnections(Connect connect)
{
    auto& editor = m_models.getAdditionalModel();
    for (auto& part : editor.voice.parts)
        connect(part.param8, m_editor.voicePartParam8);
    connect(editor.multi.param8, m_editor.multiParam8);
    for (auto& part : editor.multi.parts)
        connect(part.param8, m_editor.multiPartParam8);
    connect(editor.audition.param8, m_editor.auditionParam8);
    connect(editor.utility.param8, m_editor.utilityParam8);
    connect(editor.efSwitch.param8, m_editor.efSwitchParam8);
    for (auto& part : editor.asgnSw.parts)
        connect(part.param8, m_editor.asgnSwParam8);
    connect(editor.tempo.param8, m_editor.tempoParam8);
    connect(editor.tempo.param16, m_editor.tempoParam16);
    connect(editor.favorite.param8, m_editor.favoriteParam8);
}

} // namespace CMA
