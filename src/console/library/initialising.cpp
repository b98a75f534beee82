#include "console/library/initialising.h"

#include <algorithm>
#include <functional>
#include <span>

#include "console/library/editor_core.h"
#include "console/library/loading.h"
#include "console/library/mode_switch.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/update_pause.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "utilities/document.h"

namespace {

// Returns the part's output when the device is reached over the network, where the mix takes the first outputs.
int asyncPortOutput(int part)
{
    return part >= 1 && part <= 7 ? part + 1 : 0;
}

// False if something of the voice stays as the user has made it.
bool isWholeVoice(bool all, bool withWave, bool common, std::span<const char> elementFlags)
{
    return all || (withWave && common && std::ranges::find(elementFlags, 0) == elementFlags.end());
}

// Sends the device all that belongs to the current mode.
void sendEditBuffer(NamedValues& memory)
{
    if (!memory.isOnline())
        return;
    memory.editorSignals()->emitWaitBulk(true);
    memory.transmitParameter(DeviceAddress::kSolo);
    memory.transmitParameter(DeviceAddress::kMute);
    memory.finishBulk();
    memory.startBulk(Bulk::CurrentEditBuffer);
    memory.continueBulkSend();
}

} // namespace

HRESULT resetParamToDefault(NamedValues& memory, short element, short parameter, short channel)
{
    const int initial = memory.MAPI_getIndParamDefault(element, parameter, channel, false, nullptr);
    return memory.setValue(ValueAddress(element, parameter), initial, channel);
}

HRESULT initializeControllerAssignments(NamedValues& memory)
{
    HRESULT result = S_OK;
    for (const auto [element, parameter] : controllerAssignments)
        result = resetParamToDefault(memory, element, parameter, 0);
    return result;
}

HRESULT clearEffectBypass(NamedValues& memory)
{
    memory.setValue("kEfBypassSwitchParam8/kReverb", 0);
    memory.setValue("kEfBypassSwitchParam8/kChorus", 0);
    return memory.setValue("kEfBypassSwitchParam8/kInsertion", 0);
}

void assignOutputsForAsyncPort(NamedValues& memory)
{
    if (memory.preference(Preference::outputPortKind) != Preference::asyncPortKind)
        return;
    for (int part = 0; part < partSum; ++part)
        memory.setValue("kMultiPartParam8/kOutputSelect", asyncPortOutput(part), part);
    for (int input = 0; input < 2; ++input)
        memory.setValue("kMultiAudioInputPartParam8/kOutputSelect", 1, input);
}

void initializeAfterStart(EditorCore& core)
{
    if (!core.memory.MAPI_prefs())
        return;
    assignOutputsForAsyncPort(core.memory);
    core.comparison.resetReferences();
    core.device.notePlaysAndStoredEditorSound(DeviceBlocks().set());
}

HRESULT initializeMixing(EditorCore& core, int all, int gm, int common, const char partFlags[16],
                         const char audioInputFlags[2], bool initOutputs, bool fromInitialTemplate, int templateNumber)
{
    NamedValues& memory = core.memory;
    core.edited.copyBefore();
    {
        const std::lock_guard lock(*memory.mutex());
        const SwitchedOff voicesStay(memory.afterChange().followsArpeggioTypes);
        const bool done = fromInitialTemplate
                              ? memory.assistant()->reflectInitialMulti(templateNumber, false)
                              : memory.assistant()->initMix(all, gm, common, partFlags, audioInputFlags);
        if (!done)
            return E_FAIL;
    }
    const auto isChosen = [all](char flag) { return all != 0 || flag != 0; };
    for (int part = 0; initOutputs && part < partSum; ++part) {
        if (isChosen(partFlags[part]))
            memory.setValue("kMultiPartParam8/kOutputSelect", asyncPortOutput(part), part);
    }
    for (int input = 0; initOutputs && input < 2; ++input) {
        if (isChosen(audioInputFlags[input]))
            memory.setValue("kMultiAudioInputPartParam8/kOutputSelect", 1, input);
    }
    if (fromInitialTemplate || std::all_of(partFlags, partFlags + partSum, isChosen)) {
        core.edited.noteChosen();
        memory.assistant()->setMultiMark(CMA::EditMode_Stored);
        noteOtherMulti(core);
    } else {
        core.comparison.resetReferenceOfMulti();
    }
    for (int part = 0; part < partSum; ++part) {
        if (isChosen(partFlags[part]))
            memory.setValue("kEditFlag/kVoice", 0, part);
    }
    memory.MAPI_flushUndoBuffers();
    sendEditBuffer(memory);
    return S_OK;
}

static HRESULT initializeVoice(EditorCore& core, int part, bool wholeVoice,
                               const std::function<bool(ZebAssistant&)>& initialize)
{
    NamedValues& memory = core.memory;
    core.edited.copyBefore(part);
    {
        const std::lock_guard lock(*memory.mutex());
        ZebAssistant& assistant = *memory.assistant();
        const unsigned char mark = assistant.multiMark();
        if (!initialize(assistant))
            return E_FAIL;
        assistant.setMultiMark(mark); // The multi has only got another voice.
    }
    if (wholeVoice)
        memory.setValue("kEditFlag/kVoice", 0, part);
    memory.MAPI_flushUndoBuffers();
    core.edited.noteChosen(part);
    if (!wholeVoice)
        core.edited.noteVoiceEdited(part);
    sendEditBuffer(memory);
    return S_OK;
}

HRESULT initializePartNormalVoice(EditorCore& core, int part, int all, int withWave, int common,
                                  const char elementFlags[8])
{
    return initializeVoice(
        core, part, isWholeVoice(all, withWave, common, {elementFlags, 8}),
        [&](ZebAssistant& assistant) { return assistant.initNormalVoice(part, all, withWave, common, elementFlags); });
}

HRESULT initializePartDrumVoice(EditorCore& core, int part, int all, int withWave, int common, const char keyFlags[73])
{
    return initializeVoice(
        core, part, isWholeVoice(all, withWave, common, {keyFlags, 73}),
        [&](ZebAssistant& assistant) { return assistant.initDrumVoice(part, all, withWave, common, keyFlags); });
}

HRESULT initializeNewSession(EditorCore& core)
{
    NamedValues& memory = core.memory;
    const SwitchedOff voicesStay(memory.afterChange().followsArpeggioTypes);
    if (!core.banks.clear() || !loadModeInitialProgram(core))
        return E_FAIL;
    memory.resetAllMicroTunings();
    initializeControllerAssignments(memory);
    clearEffectBypass(memory);
    constexpr ValueAddress soundSettings[] = {"kSystemParam8/kMasterVolume", "kSystemParam8/kLayer1to4PartsSwitch"};
    for (const auto [element, parameter] : soundSettings)
        resetParamToDefault(memory, element, parameter, 0);
    core.modes.forgetHidden();
    // A new session has no sound of the user's that a transfer could replace. The device keeps its voices of the
    // mixing.
    core.device.notePlaysAndStoredEditorSound(~KnownDevice::mixingVoices());
    core.device.voices.setState(VoicesInDevice::InDevice);
    memory.document()->DSL_eraseCurrentDocument(0);
    memory.document()->DSL_noteUnchanged();
    memory.MAPI_flushUndoBuffers();
    return S_OK;
}
