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
        openPanel(std::make_unique<JANX_PhaserEditor>(wrapper(), phaser_stereo::tables, phaser_stereo::colors));
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table = effectTable({0xD577377B, 0x3003, 0x49BB, {0xB0, 0xEC, 0x5C, 0x01, 0x69, 0x4F, 0xBD, 0xA7}},
                                         "ANX_Phaser_Stereo", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxPhaserStereoEditor>(table, places);
}
