/*
 * Makes the hall reverb an add-on of its own by binding the shared editor to the hall's tables and
 * curve.
 */
#include "effect_addons/reverb/reverb_editor.h"
#include "effect_addons/reverb_hall/tables.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxReverbHallEditor : public AnxReverbEditor {
public:
    AnxReverbHallEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxReverbEditor(addOn, place, reverb_hall::tables, AnxReverbCurve::Hall)
    {
    }
};

constexpr EffectPlace places[] = {{EffectBlock::MultiReverb}};
constexpr AddOnTable table = effectTable(EffectEditorClass::ReverbHall, "ANX_Reverb_Hall", places);

} // namespace

// The loader looks for this exact name, which C linkage keeps unmangled.
extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxReverbHallEditor>(table, places);
}
