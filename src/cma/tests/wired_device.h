#pragma once

#include "cma/models/core_model_server.h"
#include "cma/tests/small_device_model.h"
#include "cma/updaters/additional_parameter_updater.h"
#include "cma/updaters/arpeggio_parameter_updater.h"
#include "cma/updaters/multi_parameter_updater.h"
#include "cma/updaters/system_parameter_updater.h"
#include "cma/updaters/voice_parameter_updater.h"

// All models with their updaters. Device messages, control changes and jobs are recorded.
struct WiredDevice : CMA::AssistantRequests {
    struct ControlChange {
        unsigned char control;
        unsigned char value;
        unsigned group;
        unsigned char channel;
        bool operator==(const ControlChange&) const = default;
    };
    struct Job {
        unsigned event;
        std::vector<unsigned char> input;
        bool operator==(const Job&) const = default;
    };

    WiredDevice()
    {
        multi.common.name.addUpdater(&multiUpdaters.commonName);
        multi.common.param8.addUpdater(&multiUpdaters.commonParam8);
        multi.reverb.param16.addUpdater(&multiUpdaters.reverbParam16);
        multi.reverb.param8.addUpdater(&multiUpdaters.reverbParam8);
        multi.chorus.param16.addUpdater(&multiUpdaters.chorusParam16);
        multi.chorus.param8.addUpdater(&multiUpdaters.chorusParam8);
        multi.insertion.blocks[0].param16.addUpdater(&multiUpdaters.audioInputInsertionA);
        multi.insertion.blocks[1].param16.addUpdater(&multiUpdaters.audioInputInsertionB);
        multi.masterEq.param8.addUpdater(&multiUpdaters.masterEqParam8);
        multi.masterEffect.param8.addUpdater(&multiUpdaters.masterEffectParam8);
        multi.masterEffect.param16.addUpdater(&multiUpdaters.masterEffectParam16);
        for (auto& part : multi.parts) {
            part.voice.addUpdater(&multiUpdaters.partVoice);
            part.eq.param8.addUpdater(&multiUpdaters.partEqParam8);
            part.param8.addUpdater(&multiUpdaters.partParam8);
        }
        multi.audioInputParts[1].param8.addUpdater(&multiUpdaters.audioInputPartParam8);

        for (unsigned part = 0; part < multi.parts.size(); ++part) {
            auto& voice = core.getVoiceModel(part);
            voice.common.name.addUpdater(&voiceUpdaters.commonName);
            voice.common.param8.addUpdater(&voiceUpdaters.commonParam8);
            voice.insertion.param8.addUpdater(&voiceUpdaters.insertionParam8);
            voice.insertion.param16.addUpdater(&voiceUpdaters.insertionL);
            voice.insertion.blocks[0].param16.addUpdater(&voiceUpdaters.insertionA);
            voice.insertion.blocks[1].param16.addUpdater(&voiceUpdaters.insertionB);
            voice.audition.param8.addUpdater(&voiceUpdaters.auditionParam8);
            voice.audition.param16.addUpdater(&voiceUpdaters.auditionParam16);
            for (auto& element : voice.elements) {
                element.param8.addUpdater(&voiceUpdaters.elementParam8);
                element.param16.addUpdater(&voiceUpdaters.elementParam16);
            }
        }

        arpeggio.common.param8.addUpdater(&arpeggioUpdaters.commonParam8);
        arpeggio.common.param16.addUpdater(&arpeggioUpdaters.commonParam16);
        for (auto& part : arpeggio.parts) {
            part.param8.addUpdater(&arpeggioUpdaters.partParam8);
            part.param16.addUpdater(&arpeggioUpdaters.partParam16);
        }

        system.system.param8.addUpdater(&systemUpdaters.systemParam8);
        system.system.param16.addUpdater(&systemUpdaters.systemParam16);
        system.audioInputParts[1].param8.addUpdater(&systemUpdaters.audioInputPartParam8);
        system.master.eq.param8.addUpdater(&systemUpdaters.masterEqParam8);
        system.master.effect.param16.addUpdater(&systemUpdaters.masterEffectParam16);
        system.master.effect.param8.addUpdater(&systemUpdaters.masterEffectParam8);
        for (auto& tuning : system.microTunings) {
            tuning.name.addUpdater(&systemUpdaters.microTuningName);
            tuning.param8.addUpdater(&systemUpdaters.microTuningParam8);
        }
        for (auto& setup : system.quickSetups) {
            setup.name.addUpdater(&systemUpdaters.quickSetupName);
            setup.param8.addUpdater(&systemUpdaters.quickSetupParam8);
        }
        system.sequencer.param8.addUpdater(&systemUpdaters.sequencerParam8);

        for (auto& part : editor.voice.parts)
            part.param8.addUpdater(&editorUpdaters.voicePartParam8);
        editor.multi.param8.addUpdater(&editorUpdaters.multiParam8);
        for (auto& part : editor.multi.parts)
            part.param8.addUpdater(&editorUpdaters.multiPartParam8);
        editor.audition.param8.addUpdater(&editorUpdaters.auditionParam8);
        editor.utility.param8.addUpdater(&editorUpdaters.utilityParam8);
        editor.efSwitch.param8.addUpdater(&editorUpdaters.efSwitchParam8);
        for (auto& part : editor.asgnSw.parts)
            part.param8.addUpdater(&editorUpdaters.asgnSwParam8);
        editor.tempo.param8.addUpdater(&editorUpdaters.tempoParam8);
        editor.tempo.param16.addUpdater(&editorUpdaters.tempoParam16);
        editor.favorite.param8.addUpdater(&editorUpdaters.favoriteParam8);

        output.deviceId.attach();
    }

    void play(StmcSrv::StateType state) { output.generalState.setCurrentState(state); }

    ModelSrv::_ModelResult receiveControlChange(unsigned char control, unsigned char value, unsigned group,
                                                unsigned char channel) override
    {
        controlChanges.push_back({control, value, group, channel});
        return ModelSrv::ModelResult_Success;
    }
    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder*) override
    {
        jobs.push_back({event, {in->getData() + in->tell(), in->getData() + in->getUsedSize()}});
        return EvtSrv::EventResult_Success;
    }

    EvtSrv::EventPortManager manager;
    CMA::CoreModelServer core{&manager};
    CMA::MultiParameterModel& multi = core.getMultiModel();
    CMA::ArpeggioParameterModel& arpeggio = core.getArpeggioModel();
    CMA::SystemParameterModel& system = core.getSystemModel();
    CMA::AdditionalParameterModel& editor = core.getAdditionalModel();

    small::RecordingBridge bridge;
    std::vector<ControlChange> controlChanges;
    std::vector<Job> jobs;

    CMA::OutputControl output{bridge, nullptr, system.system.param8};
    CMA::SendMessageTools messages{output};
    CMA::UpdaterContext context{output, core, messages, *this};
    CMA::MultiParameterUpdater multiUpdaters{context};
    CMA::VoiceParameterUpdater voiceUpdaters{context};
    CMA::ArpeggioParameterUpdater arpeggioUpdaters{context};
    CMA::SystemParameterUpdater systemUpdaters{context};
    CMA::AdditionalParameterUpdater editorUpdaters{context};
};
