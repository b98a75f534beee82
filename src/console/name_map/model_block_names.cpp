#include "cma/assistant/assistant.h"
#include "console/name_map/model_parameters.h"

namespace {

// For blocks that only hold others: their names tell the user nothing.
void hideName(ModelSrv::ModelPart& block)
{
    block.setName(nullptr);
}

template <class Parts> void nameParts(Parts& parts)
{
    hideName(parts);
    for (unsigned part = 0; part < parts.size(); ++part)
        parts[part].setName(("Part" + std::to_string(part + 1)).c_str());
}

template <class Inputs> void nameAudioInputs(Inputs& inputs)
{
    hideName(inputs);
    inputs[0].setName("AD");
    inputs[1].setName("nBUS");
}

void nameVoiceBlocks(CMA::VoiceParameterModel& voice)
{
    voice.setName(("Part" + std::to_string(voice.getPart() + 1)).c_str());
    hideName(voice.common);
    voice.common.name.setName("Voice Name");
    hideName(voice.insertion.blocks);
    voice.insertion.blocks[0].setName("Effect A");
    voice.insertion.blocks[1].setName("Effect B");
    hideName(voice.elements);
    constexpr unsigned normalElementSum = 8; // the others are drum keys
    for (unsigned element = 0; element < normalElementSum; ++element)
        voice.elements[element].setName(("Element" + std::to_string(element + 1)).c_str());
}

} // namespace

void nameModelBlocks(CMA::Assistant& device)
{
    auto& editor = device.getAdditionalModel();
    hideName(editor.multi);
    hideName(editor.asgnSw);
    nameParts(editor.multi.parts);
    nameParts(editor.asgnSw.parts);

    auto& system = device.getSystemModel();
    system.setName("Global");
    hideName(system.system);
    hideName(system.master);
    system.master.eq.setName("MasterEq");
    system.master.effect.setName("MasterEffect");
    nameAudioInputs(system.audioInputParts);

    auto& multi = device.getMultiModel();
    multi.setName("Multi");
    hideName(multi.common);
    multi.common.name.setName("Multi Name");
    nameParts(multi.parts);
    for (auto& part : multi.parts)
        part.eq.setName("EQ");
    nameAudioInputs(multi.audioInputParts);

    auto& arpeggio = device.getArpeggioModel();
    arpeggio.setName("Arpeggio");
    hideName(arpeggio.common);
    nameParts(arpeggio.parts);
    nameParts(arpeggio.partsFlag);

    for (unsigned part = 0; part < device.getVoiceModels().getPartSum(); ++part)
        nameVoiceBlocks(device.getVoiceModel(part));
}
