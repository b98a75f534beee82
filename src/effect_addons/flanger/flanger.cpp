/*
 * Opens the flanger's window with a panel that depends on the block the effect sits in. The
 * constructor creates the effect from the tables, then tells the panel whether there is a Mix
 * parameter to show.
 */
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
        // The last argument is false just for MultiChorus; voice and audio insertions get the
        // panel with Mix.
        openPanel(std::make_unique<JANX_FlangerEditor>(wrapper(), place.block != EffectBlock::MultiChorus));
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table = effectTable(EffectEditorClass::Flanger, "ANX_Flanger", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxFlangerEditor>(table, places);
}
