#include "console/editing/insertion_parameter_names.h"
#include "console/frame/editor_memory.h"
#include "console/library/vocabulary.h"

namespace {

constexpr short voiceCommon = 59; // kVoiceCommonParam8

// The sources of a controller set whose controller the settings choose.
struct ControllerSource {
    const char* name;
    short setting; // in kSystemParam8
    int digits;
};

constexpr int firstControllerSource = 3;
constexpr ControllerSource controllerSources[] = {{"FootCtrl", 20, 2},  {"FootSw", 16, 3},   {"Ribbon", 15, 2},
                                                  {"Breath", 19, 2},    {"Assign1", 17, 2},  {"Assign2", 18, 2},
                                                  {"FootCtrl2", 21, 2}, {"A.Func 1", 22, 2}, {"A.Func 2", 23, 2}};

// Notes are signs of the display font, which lie on other characters.
struct NoteSign {
    char character;
    char16_t sign;
};

constexpr NoteSign noteSigns[] = {
    {'!', 0x00C5}, {'"', 0x00C7}, {'#', 0x00C9}, {'$', 0x00D1}, {'%', 0x00D6}, {'&', 0x00DC}, {'\'', 0x00E1},
    {':', 0x00F6}, {';', 0x00F5}, {'<', 0x00FA}, {'>', 0x00FB}, {'?', 0x00FC}, {'@', 0x2020}, {'\\', 0x00BA},
    {'^', 0x00E6}, {'`', 0x00BF}, {'{', 0x20AC}, {'|', 0x2039}, {'}', 0x203A}, {'~', 0xFB01},
};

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
    if (!word)
        return E_FAIL;
    *text = word;
    return S_OK;
}

// Parameters whose texts are note lengths, by the type of their effect.
bool showsNotes(int effectType, int firstType, int secondType, short parameter)
{
    return (effectType == firstType && (parameter == 6 || parameter == 7))
           || (effectType == secondType && (parameter == 9 || parameter == 13 || parameter == 17));
}

bool isOneOfSix(short parameter, short first)
{
    return parameter >= first && parameter <= first + 15 && (parameter - first) % 3 == 0;
}

} // namespace

// A text of the voice's common settings that depends on other values; none when the model service knows it.
std::optional<HRESULT> EditorMemory::voiceCommonText(short parameter, short channel, int value, QString& text)
{
    const auto insertionTarget = [&](int number, int block) {
        const int type = MAPI_getIndParam(61 + block, 3, channel, false, nullptr);
        text = (block == 0 ? "InsA " : "InsB ") + insertionParameterName(type, number);
        return S_OK;
    };

    if (parameter == 1 || parameter == 3)
        return giveText(vocabulary::voiceMainCategory(value), &text);
    if (parameter == 2 || parameter == 4) {
        const int main = MAPI_getIndParam(voiceCommon, parameter - 1, channel, false, nullptr);
        return giveText(vocabulary::voiceSubCategory(main, value), &text);
    }
    if (isOneOfSix(parameter, 36)) {
        const int source = value - firstControllerSource;
        if (source < 0 || source >= int(std::size(controllerSources)))
            return std::nullopt;
        const auto& [name, setting, digits] = controllerSources[source];
        const int number = MAPI_getIndParam(kSystemParam8::element, setting, 0, false, nullptr);
        text = number == 0 ? QStringLiteral("%1(off)").arg(name)
                           : QStringLiteral("%1(%2)").arg(name).arg(number, digits, 10, QLatin1Char('0'));
        return S_OK;
    }
    if (isOneOfSix(parameter, 37) && value >= 1 && value <= 32)
        return insertionTarget((value - 1) % 16 + 1, (value - 1) / 16);
    if ((parameter == 65 || parameter == 67 || parameter == 69) && value >= 0 && value <= 31)
        return insertionTarget(value % 16 + 1, value / 16);
    return std::nullopt;
}

HRESULT EditorMemory::MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value,
                                                    int b, short element, short parameter)
{
    if (text && element == 2 && parameter == 1 && value <= 2047) { // master tune, in cents
        const int tenths = std::abs(value - 1024);
        *text = QStringLiteral("%1%2.%3").arg(value >= 1024 ? "+" : "-").arg(tenths / 10).arg(tenths % 10);
        return S_OK;
    }
    if (text && element == voiceCommon) {
        if (const std::optional<HRESULT> result = voiceCommonText(parameter, channel, value, *text))
            return *result;
    }
    {
        const std::lock_guard lock(*mutex());
        if (m_leaves.typeBlockByAddress.contains(watcherKey(element, parameter, channel))) {
            const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
            const auto number = static_cast<unsigned>(value);
            ZebAssistant& model = *assistant();
            if (!text || !leaf.node || number < model.getMinimum(leaf) || number > model.getMaximum(leaf))
                return E_FAIL;
            std::string name;
            *text = model.getNameFromValue(leaf, number, name) ? QString::fromStdString(name) : QString::number(value);
            return S_OK;
        }
    }

    const HRESULT result =
        ModelServiceMemory::MAPI_getDisplayStringForValue(channel, a, text, picture, value, b, element, parameter);
    if (result == S_OK && text)
        adjustText(*text, element, parameter, channel, value);
    return result;
}

void EditorMemory::adjustText(QString& text, short element, short parameter, short channel, int value)
{
    bool notes = false;
    if (element == kMultiMasterEffectParam16::kTypeIndex.element)
        notes = showsNotes(this->value(kMultiMasterEffectParam16::kTypeIndex, channel), 2, 3, parameter);
    else if (element == 61 || element == 62)
        notes = showsNotes(MAPI_getIndParam(element, 3, channel, false, nullptr), 32, 34, parameter);
    else
        notes = (element == 51 && parameter == 2) || (element == 53 && parameter == 14)
                || (element == voiceCommon && parameter == 54) || (element == 60 && parameter == 1)
                || (element >= 63 && element <= 135 && parameter == 133);
    if (notes)
        showNoteSigns(text);
    if (element == kMultiPartParam8::element && parameter == kMultiPartParam8::kOutputSelect.parameter && value >= 1
        && text == "L&R")
        text = "L&R(dr)";
}

int EditorMemory::effectParamAttribute(short element, short parameter, short channel, int index)
{
    const std::lock_guard lock(*mutex());
    if (!m_leaves.typeBlockByAddress.contains(watcherKey(element, parameter, channel)))
        return 0;
    return assistant()->effectParamAttribute(leafFromAddress(element, parameter, channel).node, index);
}

bool EditorMemory::MAPI_guideMode()
{
    return preference(520) != 0;
}

IMemAPI::KnobMode EditorMemory::MAPI_knobMode()
{
    return KnobMode(preference(517));
}

IMemAPI::SliderMode EditorMemory::MAPI_sliderMode()
{
    return SliderMode(preference(518));
}

int EditorMemory::MAPI_wheelMode()
{
    return preference(540);
}
