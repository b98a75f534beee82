#pragma once

#include <span>

#include "effect_framework/window/effect_place.h"
#include "include/editor_classes.h"
#include "widgets/foundation/add_on_object.h"

// The add-on of an effect. It offers a window for each block that can hold the effect, but no menu entry: the window is
// opened on the page where the effect is chosen.
//
//     constexpr EffectPlace places[] = {{EffectBlock::VoiceInsertion}, {EffectBlock::MultiChorus}};
//     constexpr AddOnTable table = effectTable(EffectEditorClass::Flanger, "ANX_Flanger", places);
//
//     extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
//     {
//         return new EffectAddOn<AnxFlangerEditor>(table, places);
//     }
template <class Editor> class EffectAddOn : public AddOnObject {
public:
    EffectAddOn(const AddOnTable& table, std::span<const EffectPlace> places) : AddOnObject(table), m_places(places) {}

private:
    QWidget* open(int item, HRESULT&) override { return new Editor(*this, m_places[item - 1]); }

    const std::span<const EffectPlace> m_places;
};

constexpr AddOnEntry effectWindow{.warnWithoutRoom = false};
constexpr AddOnEntry effectWindows[] = {effectWindow, effectWindow, effectWindow};

constexpr AddOnTable effectTable(const GUID& editorClass, const char* name, std::span<const EffectPlace> places)
{
    return {editorClass, name, "", std::span(effectWindows).first(places.size())};
}
