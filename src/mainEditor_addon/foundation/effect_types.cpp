#include "mainEditor_addon/foundation/effect_types.h"

#include "console/name_map/value_address.h"
#include "memapi/editor_interface.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

// Type and category have the same numbers in the block of every effect.
constexpr short typeParameter = ValueAddress("kVoiceInsertionBlockParam16/kTypeIndex").parameter;
constexpr short categoryParameter = ValueAddress("kVoiceInsertionBlockParam16/kCategoryIndex").parameter;

struct ShortName {
    const char* name;
    const char* shortName;
};
constexpr ShortName shortCategories[] = {
    {"Trem&Rotary", "T&R"},
    {"Distortion", "Dist"},
    {"Compressor", "Comp"},
};

QString shortCategory(const QString& category)
{
    for (const auto& [name, shortName] : shortCategories)
        if (category == QLatin1String(name))
            return shortName;
    return category;
}

} // namespace

void fillEffectTypeLabels(CVPopup* types, IMemAPI* memory, int channel)
{
    auto* editor = dynamic_cast<ZebIMemAPI*>(memory);
    if (!types || !editor)
        return;
    const short element = types->element;
    const auto part = static_cast<short>(channel);
    const auto displayText = [&](short parameter, int value) {
        QString text;
        editor->MAPI_getDisplayStringForValue(part, 0, &text, nullptr, value, 0, element, parameter);
        return text;
    };

    QStringList labels;
    const int last = editor->MAPI_getIndParamMax(element, typeParameter, part, nullptr);
    for (int type = editor->MAPI_getIndParamMin(element, typeParameter, part, nullptr); type <= last; ++type) {
        const int category = editor->effectParamAttribute(element, typeParameter, part, type);
        labels += shortCategory(displayText(categoryParameter, category)) + ':' + displayText(typeParameter, type);
    }
    types->setLabels(labels.join(';'));
}
