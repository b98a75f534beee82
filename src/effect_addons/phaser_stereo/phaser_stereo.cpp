/*
 * Opens the window of the stereo phaser and gives the host a factory for it. The effect and the
 * panel are built from the same tables, and the panel class is the one the mono phaser uses, so a
 * change there affects both.
 */
#include "effect_addons/phaser/phaser_editor.h"
#include "effect_addons/phaser_stereo/tables.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxPhaserStereoEditor : public AnxEditorIEditorExtensions {
public:
    AnxPhaserStereoEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        createEffect(phaser_stereo::tables);
        // The panel keeps only a view of colors, so this table has to stay alive as long as the
        // window.
        openPanel(std::make_unique<JANX_PhaserEditor>(wrapper(), phaser_stereo::tables, phaser_stereo::colors));
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table = effectTable(EffectEditorClass::PhaserStereo, "ANX_Phaser_Stereo", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxPhaserStereoEditor>(table, places);
}
