#include "console/name_map/block_groups.h"
#include "console/name_map/model_parameters.h"
#include "console/name_map/registration.h"

namespace {

struct EditorValue {
    const char* group;
    const char* name;
    short element;
    short parameter;
    int maximum;
    int defaultValue = 0;
    int channelSum = 1;
};

// clang-format off
constexpr EditorValue editorValues[] = {
    {"kMultiMasterEffectMeter", "kLevelMeter", 212, 1, 65535},
    {"kEditFlag", "kAll", 215, 1, 1},
    {"kEditFlag", "kGlobal", 215, 2, 1},
    {"kEditFlag", "kMulti", 215, 3, 1},
    {"kEditFlag", "kVoice", 215, 4, 1, 0, PartSum},
    {"kEditorState", "kMode", 216, 1, 6, 5},
    {"kEditorState", "kModeOnHardwareSide", 216, 2, 6, 5},
    {"kEditorState", "kOnline", 216, 3, 2},
    {"kEditorState", "kTempoInternalExternal", 216, 4, 1},
    {"kEditorState", "kSelectTab", 216, 5, 1},
    {"kEditorState", "kSelectPartBar", 216, 6, 1, 1},
    {"kEditorState", "kSelectAudioInputPartBar", 216, 7, 1, 1},
    {"kEditorState", "kSelectPart", 216, 8, 15},
    {"kEditorState", "kSelectAudioInputPart", 216, 9, 1},
    {"kEditorState", "kSelectElement", 216, 10, 72},
    {"kEditorState", "kInitialized", 216, 11, 1},
    {"kEditorState", "kSelectQuickSetup", 216, 12, 3},
    {"kEditorState", "kSelectAudioSetup", 216, 13, 3},
    {"kEditorState", "kMicroTuningNumber", 216, 14, 7},
    {"kEditorState", "kVoiceChange", 216, 15, 1, 0, PartSum},
};
// clang-format on

constexpr const char* keyNames[] = {"C ", "C#", "D ", "D#", "E ", "F ", "F#", "G ", "G#", "A ", "A#", "B "};
constexpr int drumKeySum = 73;
constexpr int microTuningSum = 8;
constexpr int levelSum = 0x10000;

QString drumKeyName(int key)
{
    if (key < 0 || key >= drumKeySum)
        return {};
    return QStringLiteral("%1 %2").arg(keyNames[key % 12]).arg(key / 12);
}

QString microTuningNumber(int number)
{
    return number < 0 || number >= microTuningSum ? QString() : QString::number(number + 1);
}

} // namespace

void nameEditorValues(EditorMemory& memory)
{
    for (const EditorValue& value : editorValues)
        for (short channel = 0; channel < value.channelSum; ++channel)
            memory.addInsideValMap(value.group, value.name, value.element, value.parameter, channel, 0, value.maximum,
                                   value.defaultValue);
    for (short part = 0; part < PartSum; ++part)
        for (const short effect : {0, 1})
            addInsideValMapEx(memory, "kVoiceInsertionBlockMeter", "kLevelMeter", 213, 1, effect, part, 0, levelSum - 1,
                              0);

    memory.addInsideValNameMap(216, 10, drumKeyName);
    memory.addParamNameMap(216, 10, "Drum Key");
    memory.addInsideValNameMap(216, 14, microTuningNumber);
    memory.addParamNameMap(216, 14, "Micro Tuning Number");
}
