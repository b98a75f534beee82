/*
 * Gives the shared wah editor the touch wah's tables and the numbers of its slider and controller
 * parameters, and exports the function that creates its add-on.
 */
#include "effect_addons/wah/wah_editor.h"
#include "effect_addons/wah_touch/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxWahTouchEditor : public AnxWahEditor {
public:
    AnxWahTouchEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxWahEditor(addOn, place, wah_touch::tables, {wah_touch::Bottom, wah_touch::Top, wah_touch::Midi})
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion, true}, {EffectBlock::AudioInsertion, true}};
constexpr AddOnTable table = effectTable(EffectEditorClass::WahTouch, "ANX_Wah_Touch", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    // The caller gets a raw pointer to a new object with each call.
    return new EffectAddOn<AnxWahTouchEditor>(table, places);
}
