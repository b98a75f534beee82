/*
 * Receives numbered messages with untyped data and passes each to the editor's matching method,
 * and answers questions in the other direction. The number alone decides how the data is read, so
 * sender and receiver must agree on the type behind each one.
 */
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/effect_wrapper.h"

// The messages and questions between an effect and its panel.

bool JGuiEditor::dispatch(int type, void* data)
{
    // Deduces the value's type from the method's parameter, so data must point to exactly that
    // type. On null, the method isn't called and the result is false.
    const auto tell = [&]<class Value>(void (JGuiEditor::*hear)(Value)) {
        if (data)
            (this->*hear)(*static_cast<Value*>(data));
        return data != nullptr;
    };
    switch (type) {
    case CoreProperty:
        onProperty1(data);
        return true;
    case StorageProperty:
        // Here data is the object itself, not a pointer to a value, and null is passed on as well.
        setStorage(static_cast<JZebParameterStorage*>(data));
        return true;
    case MetersProperty:
        setMeterBuffer(static_cast<JVuBuffer*>(data));
        return true;
    case MidiEventsProperty:
        onProperty4(data);
        return true;
    case SampleRateProperty:
        return tell(&JGuiEditor::sampleRateChanged);
    case BlockSizeProperty:
        return tell(&JGuiEditor::blockSizeChanged);
    case 7:
        onProperty7();
        return true;
    case 8:
        onProperty8();
        return true;
    case RunningProperty:
        return tell(&JGuiEditor::onProperty9);
    case VuTimeOffsetProperty:
        return tell(&JGuiEditor::onProperty10);
    case AttributesProperty:
        return tell(&JGuiEditor::parameterAttributesChanged);
    default:
        // The effect's own messages are counted from 0 again. The result is false even after they
        // were passed on.
        if (type >= CustomProperties)
            dispatchCustom(type - CustomProperties, data);
        return false;
    }
}

// For the one id it knows, out must point to a JGuiEditor pointer, which receives this editor.
bool JGuiEditor::query(int id, void* out)
{
    constexpr int editorItself = 5000;
    if (id != editorItself || !out)
        return false;
    *static_cast<JGuiEditor**>(out) = this;
    return true;
}

bool JGuiEditor::effectProperty(int key, void* out)
{
    return m_wrapper.effectProperty(key, out);
}
