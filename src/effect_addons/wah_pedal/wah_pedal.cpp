/*
 * Sets up the shared wah editor with the pedal wah's tables and exports the function that creates
 * its add-on.
 */
#include "effect_addons/wah/wah_editor.h"
#include "effect_addons/wah_pedal/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxWahPedalEditor : public AnxWahEditor {
public:
    // The braces fill WahParameters by position, so the order must stay bottom, top, controller.
    AnxWahPedalEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxWahEditor(addOn, place, wah_pedal::tables, {wah_pedal::Bottom, wah_pedal::Top, wah_pedal::Midi})
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion, true}, {EffectBlock::AudioInsertion, true}};
constexpr AddOnTable table = effectTable(EffectEditorClass::WahPedal, "ANX_Wah_Pedal", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxWahPedalEditor>(table, places);
}
