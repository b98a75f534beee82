#include "effect_addons/wah/wah_editor.h"
#include "effect_addons/wah_pedal/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxWahPedalEditor : public AnxWahEditor {
public:
    AnxWahPedalEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxWahEditor(addOn, place, wah_pedal::tables, {wah_pedal::Bottom, wah_pedal::Top, wah_pedal::Midi})
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion, true}, {EffectBlock::AudioInsertion, true}};
constexpr AddOnTable table = effectTable({0x6F3D7A35, 0x134B, 0x4086, {0x93, 0xBA, 0x5F, 0xB9, 0xE9, 0xC0, 0xB6, 0x58}},
                                         "ANX_Wah_Pedal", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxWahPedalEditor>(table, places);
}
