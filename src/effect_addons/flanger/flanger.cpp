#include "effect_addons/flanger/flanger_editor.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxFlangerEditor : public AnxEditorIEditorExtensions {
public:
    AnxFlangerEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        createEffect(flanger::tables);
        openPanel(std::make_unique<JANX_FlangerEditor>(wrapper(), place.block != EffectBlock::MultiChorus));
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table =
    effectTable({0x0642D776, 0xAA2E, 0x4A3A, {0x95, 0xD3, 0x9F, 0x61, 0x9A, 0x81, 0x18, 0x6E}}, "ANX_Flanger", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxFlangerEditor>(table, places);
}
