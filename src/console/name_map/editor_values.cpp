#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"
#include "include/note_names.h"

namespace {

struct EditorValue {
    ValueAddress address;
    int maximum;
    int defaultValue = 0;
    int channelSum = 1;
};

constexpr int highestLevel = 0xFFFF;
constexpr ValueAddress insertionLevel{"kVoiceInsertionBlockMeter/kLevelMeter"};

constexpr EditorValue editorValues[] = {
    {"kMultiMasterEffectMeter/kLevelMeter", highestLevel},
    {insertionLevel.ofElement(0), highestLevel, 0, partSum},
    {insertionLevel.ofElement(1), highestLevel, 0, partSum},
    {"kEditFlag/kAll", 1},
    {"kEditFlag/kGlobal", 1},
    {"kEditFlag/kMulti", 1},
    {"kEditFlag/kVoice", 1, 0, partSum},
    {"kEditorState/kMode", 6, 5},
    {"kEditorState/kModeOnHardwareSide", 6, 5},
    {"kEditorState/kOnline", 2},
    {"kEditorState/kTempoInternalExternal", 1},
    {"kEditorState/kSelectTab", 1},
    {"kEditorState/kSelectPartBar", 1, 1},
    {"kEditorState/kSelectAudioInputPartBar", 1, 1},
    {"kEditorState/kSelectPart", 15},
    {"kEditorState/kSelectAudioInputPart", 1},
    {"kEditorState/kSelectElement", 72},
    {"kEditorState/kInitialized", 1},
    {"kEditorState/kSelectQuickSetup", 3},
    {"kEditorState/kSelectAudioSetup", 3},
    {"kEditorState/kMicroTuningNumber", 7},
    {"kEditorState/kVoiceChange", 1, 0, partSum},
};

constexpr int drumKeySum = 73;
constexpr int microTuningSum = 8;

QString drumKeyText(int key)
{
    if (key < 0 || key >= drumKeySum)
        return {};
    return QStringLiteral("%1 %2").arg(QLatin1String(noteNames[key % 12]), -2).arg(key / 12);
}

QString microTuningNumber(int number)
{
    return number < 0 || number >= microTuningSum ? QString() : QString::number(number + 1);
}

} // namespace

void addEditorValues(NamedValues& memory)
{
    for (const auto& [address, maximum, defaultValue, channelSum] : editorValues)
        for (short channel = 0; channel < channelSum; ++channel)
            memory.addInsideVal(address.element, address.parameter, channel, 0, maximum, defaultValue);

    const auto addTexts = [&](ValueAddress address, const char* name, ModelServiceMemory::ValueName textOf) {
        memory.addParamNameMap(address.element, address.parameter, name);
        memory.addInsideValNameMap(address.element, address.parameter, textOf);
    };
    addTexts("kEditorState/kSelectElement", "Drum Key", drumKeyText);
    addTexts("kEditorState/kMicroTuningNumber", "Micro Tuning Number", microTuningNumber);
}
