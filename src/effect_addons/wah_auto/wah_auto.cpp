/*
 * Joins the auto wah's tables to the shared wah editor and exports the function that creates the
 * add-on for it.
 */
#include "effect_addons/wah/wah_editor.h"
#include "effect_addons/wah_auto/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxWahAutoEditor : public AnxWahEditor {
public:
    AnxWahAutoEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxWahEditor(addOn, place, wah_auto::tables, {wah_auto::Bottom, wah_auto::Top, wah_auto::Midi})
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion, true}, {EffectBlock::AudioInsertion, true}};
constexpr AddOnTable table = effectTable(EffectEditorClass::WahAuto, "ANX_Wah_Auto", places);

} // namespace

// The other wahs export the same name, so each needs a binary of its own.
extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxWahAutoEditor>(table, places);
}
