#include "effect_addons/reverb/reverb_editor.h"
#include "effect_addons/reverb_room/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxReverbRoomEditor : public AnxReverbEditor {
public:
    AnxReverbRoomEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxReverbEditor(addOn, place, reverb_room::tables, AnxReverbCurve::Room)
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::MultiReverb}};
constexpr AddOnTable table = effectTable({0xFE6DE772, 0x986C, 0x4181, {0xAE, 0xC5, 0x97, 0x73, 0xAA, 0x39, 0xEA, 0x08}},
                                         "ANX_Reverb_Room", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxReverbRoomEditor>(table, places);
}
