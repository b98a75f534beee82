/*
 * Makes the room reverb an add-on of its own by binding the shared editor to the room's tables and
 * curve.
 */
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
constexpr AddOnTable table = effectTable(EffectEditorClass::ReverbRoom, "ANX_Reverb_Room", places);

} // namespace

// The hall's library exports the same name, so the two can't be linked into one.
extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxReverbRoomEditor>(table, places);
}
