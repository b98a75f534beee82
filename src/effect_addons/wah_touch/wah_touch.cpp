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
constexpr AddOnTable table = effectTable({0x6FF672DD, 0x60B1, 0x4C8C, {0x90, 0xDB, 0xBB, 0x79, 0xC1, 0xA3, 0x37, 0x38}},
                                         "ANX_Wah_Touch", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxWahTouchEditor>(table, places);
}
