#pragma once

#include <random>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "cma/tables/parameter_indexes.h"

// Edits every value below a node: each gets some other value.
class Edits {
public:
    void edit(ModelSrv::ModelPart& part)
    {
        std::vector<unsigned> children;
        part.getChildIds(children);
        for (const unsigned child : children)
            edit(*part.getChildPart(child));
        const std::string text = std::to_string(m_random());
        if (auto* name = dynamic_cast<ModelSrv::ModelLeafString<21>*>(&part))
            name->setString(("Sound " + text).c_str(), true);
        else if (auto* shortName = dynamic_cast<ModelSrv::ModelLeafString<9>*>(&part))
            shortName->setString(text.c_str(), true);
        else if (auto* bytes = dynamic_cast<ModelSrv::ModelParameters<unsigned char>*>(&part))
            editValues(*bytes);
        else if (auto* words = dynamic_cast<ModelSrv::ModelParameters<unsigned short>*>(&part))
            editValues(*words);
    }

private:
    template <class T> void editValues(ModelSrv::ModelParameters<T>& parameters)
    {
        const auto& specification = parameters.getSpecification();
        for (unsigned index = 0; index < parameters.getElementSum(); ++index) {
            if (const unsigned sum = specification.isParamEnabled(index) ? specification.getValueSum(index) : 0)
                parameters.setValue(specification.valueFromIndex(index, m_random() % sum), index, true);
        }
    }

    std::mt19937 m_random{5};
};

// Gives the first part a voice of this type, and edits everything.
inline void editEverything(CMA::Assistant& device, unsigned char voiceType)
{
    Edits edits;
    auto& multi = device.getMultiModel();
    auto& arpeggio = device.getArpeggioModel();
    auto& voice = device.getVoiceModel(0);
    auto& system = device.getSystemModel();
    edits.edit(multi.parts);
    for (auto& part : multi.parts) {
        const CMA::BankSelect& bank = CMA::voiceBankSelTable[part.getId() % 8];
        part.voice.setValue(bank.msb, CMA::PartVoice::kBankSelectMsb, true);
        part.voice.setValue(bank.lsb, CMA::PartVoice::kBankSelectLsb, true);
    }
    // Setting the bank selects has loaded other voices, so the voice gets its type only now.
    voice.initialize(voiceType);
    // The first part is edited last, since the single voice shares some addresses with all parts. At the end, two
    // settings that could switch off all messages get fixed values.
    const std::initializer_list<ModelSrv::ModelPart*> others{
        &multi.common,
        &multi.reverb,
        &multi.chorus,
        &multi.masterEq,
        &multi.masterEffect,
        &multi.audioInputParts,
        &multi.parts[0].eq,
        &arpeggio.common,
        &arpeggio.parts,
        &arpeggio.parts[0],
        &voice,
        &system.audioInputParts,
        &system.master,
        &system.microTunings,
        &system.sequencer,
        &system.quickSetups,
        &system.system.param16,
        &system.system.param8,
    };
    for (ModelSrv::ModelPart* part : others)
        edits.edit(*part);
    system.system.param8.setValue(0, CMA::SystemParam8::kDeviceNumber, false);
    system.system.param8.setValue(1, CMA::SystemParam8::kReceiveBulk, false);
}
