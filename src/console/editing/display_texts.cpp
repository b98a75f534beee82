/*
 * Makes the texts for values where these depend on other values, on the settings or on the display
 * font. MAPI_getDisplayStringForValue() tries the cases made here first: the master tune, then
 * voiceCommonText(), then the names of effect types. Whatever is left goes to ModelServiceMemory,
 * whose text adjustText() may still change. The tables above the methods name the addresses
 * concerned. The remaining methods answer from the preferences, the model or a string parameter.
 */
#include "console/assistants/vocabulary.h"
#include "console/assistants/zeb_assistant.h"
#include "console/editing/insertion_parameter_names.h"
#include "console/editing/shown_values.h"
#include "console/name_map/controller_values.h"
#include "include/preferences.h"

namespace {

// The sources of a controller set whose controller the settings choose.
struct ControllerSource {
    const char* name;
    ValueAddress setting;
    // The least width of the number, filled up with zeros: with 2 digits 7 becomes 07, with 3 it
    // becomes 007.
    int digits;
};

// The value of the first row; the rows follow in the order of the values, so 3 is FootCtrl, 5 is
// Ribbon and 11 is A.Func 2. A row put in between would shift all those after it.
constexpr int firstControllerSource = 3;
constexpr ControllerSource controllerSources[] = {
    {"FootCtrl", "kSystemParam8/kFc1ControlNumber", 2},
    {"FootSw", "kSystemParam8/kFsAssign", 3},
    {"Ribbon", "kSystemParam8/kRbControlNumber", 2},
    {"Breath", "kSystemParam8/kBcControlNumber", 2},
    {"Assign1", "kSystemParam8/kAssign1ControlNumber", 2},
    {"Assign2", "kSystemParam8/kAssign2ControlNumber", 2},
    {"FootCtrl2", "kSystemParam8/kFc2ControlNumber", 2},
    {"A.Func 1", "kSystemParam8/kAssignableSwitch1Assign", 2},
    {"A.Func 2", "kSystemParam8/kAssignableSwitch2Assign", 2},
};

// Values whose texts are note lengths.
constexpr ValueAddress noteLengths[] = {
    "kArpeggioCommonParam8/kSynchroQuantizeValue",
    "kArpeggioPartParam8/kQuantizeValue",
    "kVoiceCommonParam8/kLfoPhase",
    "kVoiceInsertionParam8/kConnectType",
    "kVoiceElementParam8/kCommonLfoPhaseOffset",
};

// Values of effects whose texts are note lengths if the effect has this type.
struct EffectNoteLength {
    ValueAddress value;
    int effectType;
};

constexpr EffectNoteLength effectNoteLengths[] = {
    {"kMultiMasterEffectParam16/kParameter1", 2},    {"kMultiMasterEffectParam16/kParameter2", 2},
    {"kMultiMasterEffectParam16/kParameter4", 3},    {"kMultiMasterEffectParam16/kParameter8", 3},
    {"kMultiMasterEffectParam16/kParameter12", 3},   {"kVoiceInsertionBlockParam16/kParameter1", 32},
    {"kVoiceInsertionBlockParam16/kParameter2", 32}, {"kVoiceInsertionBlockParam16/kParameter4", 34},
    {"kVoiceInsertionBlockParam16/kParameter8", 34}, {"kVoiceInsertionBlockParam16/kParameter12", 34},
};

// The display font has the signs of notes in the places of other characters.
struct NoteSign {
    char character;
    char16_t sign;
};

constexpr NoteSign noteSigns[] = {
    {'!', 0x00C5}, {'"', 0x00C7}, {'#', 0x00C9}, {'$', 0x00D1}, {'%', 0x00D6}, {'&', 0x00DC}, {'\'', 0x00E1},
    {':', 0x00F6}, {';', 0x00F5}, {'<', 0x00FA}, {'>', 0x00FB}, {'?', 0x00FC}, {'@', 0x2020}, {'\\', 0x00BA},
    {'^', 0x00E6}, {'`', 0x00BF}, {'{', 0x20AC}, {'|', 0x2039}, {'}', 0x203A}, {'~', 0xFB01},
};

// Replaces in place, one character for one; letters and digits have no row and stay. It may only
// get texts of note lengths, since a plain "#" or ":" would turn into a sign as well.
void showNoteSigns(QString& text)
{
    for (QChar& character : text) {
        for (const NoteSign& note : noteSigns) {
            if (character == QLatin1Char(note.character)) {
                character = QChar(note.sign);
                break;
            }
        }
    }
}

HRESULT giveText(const char* word, QString* text)
{
    // A null word means that there is no such text. The failure still counts as a result of
    // voiceCommonText(), so the model service is not asked.
    if (!word)
        return E_FAIL;
    *text = word;
    return S_OK;
}

} // namespace

// Makes the texts of the voice's common settings that depend on other values. The model service makes all others: for
// them, nothing is returned.
std::optional<HRESULT> ShownValues::voiceCommonText(ValueAddress address, int part, int value, QString& text)
{
    // Takes the parameter's number from 1 on and the block from 0 on. The name depends on the
    // effect type that the block has in this part. "this->value" is needed because the argument
    // hides the method.
    const auto insertionTarget = [&](int number, int block) {
        const int type = this->value(ValueAddress("kVoiceInsertionBlockParam16/kTypeIndex").ofElement(block), part);
        text = (block == 0 ? "InsA " : "InsB ") + insertionParameterName(type, number);
        return S_OK;
    };

    if (address == "kVoiceCommonParam8/kVoiceCategory1Main" || address == "kVoiceCommonParam8/kVoiceCategory2Main")
        return giveText(vocabulary::voiceMainCategory(value), &text);
    // The numbers of subcategories only have a meaning within a main category, so the one of the
    // same pair is read first.
    if (address == "kVoiceCommonParam8/kVoiceCategory1Sub")
        return giveText(
            vocabulary::voiceSubCategory(this->value("kVoiceCommonParam8/kVoiceCategory1Main", part), value), &text);
    if (address == "kVoiceCommonParam8/kVoiceCategory2Sub")
        return giveText(
            vocabulary::voiceSubCategory(this->value("kVoiceCommonParam8/kVoiceCategory2Main", part), value), &text);
    if (isOneOf(address, controllerSetSources)) {
        const int source = value - firstControllerSource;
        // Sources outside the table have a fixed text, which is left to the model service.
        if (source < 0 || source >= int(std::size(controllerSources)))
            return std::nullopt;
        const auto& [name, setting, digits] = controllerSources[source];
        const int number = this->value(setting);
        text = number == 0 ? QStringLiteral("%1(off)").arg(name)
                           : QStringLiteral("%1(%2)").arg(name).arg(number, digits, 10, QLatin1Char('0'));
        return S_OK;
    }
    // These destinations count from 1, with 16 for each block: 17 gives (17 - 1) % 16 + 1 = 1 and
    // 16 / 16 = 1, the first parameter of InsB.
    if (isOneOf(address, controllerSetDestinations) && value >= 1 && value <= 32)
        return insertionTarget((value - 1) % 16 + 1, (value - 1) / 16);
    // These count from 0, so 17 gives 17 % 16 + 1 = 2 and 17 / 16 = 1, the second parameter of
    // InsB.
    if (isOneOf(address, lfoDestinations) && value >= 0 && value <= 31)
        return insertionTarget(value % 16 + 1, value / 16);
    return std::nullopt;
}

HRESULT ShownValues::MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value,
                                                   int b, short element, short parameter)
{
    const ValueAddress address(element, parameter);
    if (text && address == "kSystemParam16/kMasterTune" && value <= 2047) { // in cents
        // The value counts tenths around 1024. The sign is made separately, as it would be lost
        // below one cent: 1019 gives 5 tenths, whose whole part is 0, and the text "-0.5".
        const int tenths = std::abs(value - 1024);
        *text = QStringLiteral("%1%2.%3").arg(value >= 1024 ? "+" : "-").arg(tenths / 10).arg(tenths % 10);
        return S_OK;
    }
    if (text) {
        if (const std::optional<HRESULT> result = voiceCommonText(address, channel, value, *text))
            return *result;
    }
    {
        const std::lock_guard lock(*mutex());
        if (linkedValues().isEffectType(element, parameter, channel)) {
            const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
            // A negative value becomes a very large number here, so that the comparison with the
            // maximum can refuse it.
            const auto number = static_cast<unsigned>(value);
            ZebAssistant& model = *assistant();
            if (!text || !leaf.node || number < model.getMinimum(leaf) || number > model.getMaximum(leaf))
                return E_FAIL;
            // A type in range that has no name is shown as its number.
            std::string name;
            *text = model.getNameFromValue(leaf, number, name) ? QString::fromStdString(name) : QString::number(value);
            return S_OK;
        }
    }

    const HRESULT result =
        ModelServiceMemory::MAPI_getDisplayStringForValue(channel, a, text, picture, value, b, element, parameter);
    // Only a plain S_OK lets the text be changed; other success codes pass through as they are.
    if (result == S_OK && text)
        adjustText(*text, address, channel, value);
    return result;
}

void ShownValues::adjustText(QString& text, ValueAddress address, int channel, int value)
{
    // The signs come first, while the text is still as the model service made it.
    if (showsNoteLengths(address, channel))
        showNoteSigns(text);
    if (address == "kMultiPartParam8/kOutputSelect" && value >= 1 && text == "L&R")
        text = "L&R(dr)";
}

bool ShownValues::showsNoteLengths(ValueAddress address, int channel)
{
    // The tables name the first element only, so the address is reduced to it for the search. The
    // effect type must still be read from the address's own element, since each block can have
    // another effect.
    const ValueAddress named = address.ofFirstElement();
    const auto isOfEffect = [&](const EffectNoteLength& length) {
        constexpr short type = ValueAddress("kVoiceInsertionBlockParam16/kTypeIndex").parameter; // of every effect
        return length.value == named && length.effectType == value(ValueAddress(address.element, type), channel);
    };
    return isOneOf(named, noteLengths) || std::ranges::any_of(effectNoteLengths, isOfEffect);
}

int ShownValues::effectParamAttribute(short element, short parameter, short channel, int index)
{
    const std::lock_guard lock(*mutex());
    // 0 is the answer for any address that isn't an effect type.
    if (!linkedValues().isEffectType(element, parameter, channel))
        return 0;
    return assistant()->effectParamAttribute(leafFromAddress(element, parameter, channel).node, index);
}

bool ShownValues::MAPI_guideMode()
{
    return preference(Preference::knobGuide) != 0;
}

IMemAPI::KnobMode ShownValues::MAPI_knobMode()
{
    // The stored number is taken as the enumerator itself, here and for the sliders, so the
    // numbering of both has to stay in step.
    return KnobMode(preference(Preference::knobMode));
}

IMemAPI::SliderMode ShownValues::MAPI_sliderMode()
{
    return SliderMode(preference(Preference::sliderMode));
}

int ShownValues::MAPI_wheelMode()
{
    return preference(Preference::wheelMode);
}

HRESULT ShownValues::partVoiceDisplayString(int part, QString* text)
{
    if (!ZebAssistant::isPart(part) || !text)
        return E_FAIL;
    constexpr ValueAddress name{"kVoiceCommon/kName"};
    return MAPI_getStringParam(name.element, name.parameter, static_cast<short>(part), *text);
}
