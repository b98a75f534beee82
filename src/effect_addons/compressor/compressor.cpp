/*
 * Builds the compressor's window and gives the host a factory for it. The constructor creates the
 * effect from the shared tables, attaches a core that is told which parameter is Midi, then opens
 * a panel with a custom meter switch. When a value changes, the window checks whether it was the
 * meter choice and, if so, emits startMeter. Levels become normalised values on their way to the
 * display.
 */
#include <algorithm>

#include "effect_addons/compressor/tables.h"
#include "effect_addons/compressor/toggle_switch.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/values/controller_core.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"

namespace {

class JANX_Comp376Editor : public JOldGuiEditor {
public:
    explicit JANX_Comp376Editor(JEditorWrapper& wrapper) : JOldGuiEditor(wrapper, compressor::tables) {}

protected:
    std::unique_ptr<JControl> createSpecialControl(const PanelControl& line) override
    {
        // The tables hold a single control of kind Special, the meter switch, so the tag isn't
        // checked before this class is chosen.
        auto meterSwitch = std::make_unique<JAnimToggleSwitch>(*this, line.rect, line.tag);
        meterSwitch->setBackBitmap(bitmap(panelBitmap), line.rect.topLeft());
        meterSwitch->setFilmStrip({bitmap(line.style.bitmap), line.style.frameCount, line.style.frameHeight});
        return meterSwitch;
    }
};

class AnxComp376Editor : public AnxEditorIEditorExtensions {
public:
    AnxComp376Editor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        JEffect& effect = createEffect(compressor::tables);
        effect.attachPluginCore(std::make_unique<JControllerCore>(effect, compressor::Midi));
        openPanel(std::make_unique<JANX_Comp376Editor>(wrapper()));
    }

protected:
    // Asks the device for levels anew when another meter is chosen.
    void notifierValueChanged(int slot, int value) override
    {
        AnxEditorIEditorExtensions::notifierValueChanged(slot, value);
        // A slot isn't a Parameter, so the storage translates it before the comparison.
        if (panel().storage().parameterForSlot(slot) == compressor::Meter)
            emit startMeter();
    }

    // The device sends 31 levels, one for each place of the needle.
    float meterLevelToNormalised(int level) const override
    {
        // The half puts a level in the middle of its 31st of the range: level 0 gives about 0.016
        // and level 30 about 0.984. From level 31 on the result is capped at 1.
        return std::min((static_cast<float>(level) + 0.5F) / 31, 1.0F);
    }
};

constexpr EffectPlace places[] = {
    {EffectBlock::VoiceInsertion, true}, {EffectBlock::AudioInsertion, true}, {EffectBlock::MasterEffect, true}};
constexpr AddOnTable table = effectTable(EffectEditorClass::Comp376, "ANX_Comp376", places);

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new EffectAddOn<AnxComp376Editor>(table, places);
}
