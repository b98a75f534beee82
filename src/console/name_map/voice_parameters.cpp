#include "cma/assistant/assistant.h"
#include "console/name_map/block_groups.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

// The voices of all parts.
void bindVoiceParameters(NamedValues& memory, CMA::Assistant& device)
{
    const auto voice = [&](int part) -> auto&
    {
        return device.getVoiceModel(part);
    };

    for (short part = 0; part < partSum; ++part) {
        bindValue(memory, "kVoiceCommon/kName", part, voice(part).common.name);
        bindValue(memory, "kVoiceCommon/kType", part, voice(part).common.type);
    }
    bindBlocks(memory, "kVoiceCommonParam8", partSum, [&](int part, int) { return &voice(part).common.param8; });
    for (const ValueAddress source : controllerSetSources)
        addGaps(memory, source, partSum);
    for (const ValueAddress destination : controllerSetDestinations)
        addGaps(memory, destination, partSum);
    for (const ValueAddress destination : lfoDestinations)
        addGaps(memory, destination, partSum);

    bindBlocks(memory, "kVoiceInsertionParam8", partSum, [&](int part, int) { return &voice(part).insertion.param8; });
    bindBlocks(memory, "kVoiceInsertionBlockParam16", partSum,
               [&](int part, int effect) { return &voice(part).insertion.blocks[effect].param16; });
    constexpr ValueAddress effectType{"kVoiceInsertionBlockParam16/kTypeIndex"};
    for (short part = 0; part < partSum; ++part)
        for (unsigned effect = 0; effect < voice(part).insertion.blocks.size(); ++effect)
            addEffectType(memory, effectType.ofElement(effect), part, &voice(part).insertion.blocks[effect].param16,
                          CMA::EffectParam16::kTypeIndex);

    bindBlocks(memory, "kVoiceElementParam8", partSum,
               [&](int part, int element) { return &voice(part).elements[element].param8; });
    bindBlocks(memory, "kVoiceElementParam16", partSum,
               [&](int part, int element) { return &voice(part).elements[element].param16; });
    constexpr ValueAddress output{"kVoiceElementParam8/kOutputSelect"};
    constexpr ValueAddress filterType{"kVoiceElementParam8/kFilterType"};
    constexpr ValueAddress waveBank{"kVoiceElementParam8/kWaveSelect"};
    constexpr ValueAddress waveNumber{"kVoiceElementParam16/kWaveNumber"};
    for (unsigned element = 0; element < voice(0).getElementSum(); ++element) {
        addGaps(memory, output.ofElement(element), partSum);
        addGaps(memory, filterType.ofElement(element), partSum);
        // The waveform's bank and number are sent even if the same one is chosen again.
        addForcedUpdates(memory, waveBank.ofElement(element), partSum);
        addForcedUpdates(memory, waveNumber.ofElement(element), partSum);
    }

    bindBlocks(memory, "kVoiceAuditionParam8", partSum, [&](int part, int) { return &voice(part).audition.param8; });
    bindBlocks(memory, "kVoiceAuditionParam16", partSum, [&](int part, int) { return &voice(part).audition.param16; });
}
