/*
 * Opens the equalizer's window and gives the host a factory for it. The same tables feed first the
 * effect and then a plain JOldGuiEditor, as none of the controls needs code of its own.
 */
#include "effect_addons/equalizer/tables.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class AnxEq501Editor : public AnxEditorIEditorExtensions {
public:
    AnxEq501Editor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        createEffect(equalizer::tables);
        openPanel(std::make_unique<JOldGuiEditor>(wrapper(), equalizer::tables));
    }
};

constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion}, {EffectBlock::AudioInsertion}};
constexpr AddOnTable table = effectTable(EffectEditorClass::Eq501, "ANX_EQ501", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    // The caller gets a raw pointer to a new object, which nothing here keeps or deletes.
    return new EffectAddOn<AnxEq501Editor>(table, places);
}
