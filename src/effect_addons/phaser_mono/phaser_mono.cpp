/*
 * Opens the window of the mono phaser and gives the host a factory for it. The effect is created
 * from the tables; the panel gets the same tables and also the list of stages and modes that have
 * Color, by which it enables or dims that control.
 */
#include "effect_addons/phaser/phaser_editor.h"
#include "effect_addons/phaser_mono/tables.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxPhaserMonoEditor : public AnxEditorIEditorExtensions {
public:
    AnxPhaserMonoEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        createEffect(phaser_mono::tables);
        openPanel(std::make_unique<JANX_PhaserEditor>(wrapper(), phaser_mono::tables, phaser_mono::colors));
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table = effectTable(EffectEditorClass::PhaserMono, "ANX_Phaser_Mono", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    // The new object belongs to the caller, as only the returned pointer refers to it.
    return new EffectAddOn<AnxPhaserMonoEditor>(table, places);
}
