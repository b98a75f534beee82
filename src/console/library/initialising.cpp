#include <algorithm>
#include <span>

#include "console/device/known_device.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/controller_values.h"
#include "console/name_map/update_pause.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

namespace {

// Where the parts go when the device is reached over the network: its first outputs are taken by the mix.
int asyncPortOutput(int part)
{
    return part >= 1 && part <= 7 ? part + 1 : 0;
}

// Single elements or keys leave the rest of the voice as the user has made it.
bool isWholeVoice(bool all, bool withWave, bool common, std::span<const char> elementFlags)
{
    return all || (withWave && common && std::ranges::find(elementFlags, 0) == elementFlags.end());
}

// The device gets what belongs to the current mode anew.
void sendEditBuffer(EditorMemory& memory)
{
    if (!memory.isOnline())
        return;
    memory.applicationObject()->emitWaitBulk(true);
    memory.transmitParameter(DeviceAddress::kSolo);
    memory.transmitParameter(DeviceAddress::kMute);
    memory.finishBulk();
    memory.startBulk(Bulk::CurrentEditBuffer);
    memory.continueBulkSend();
}

} // namespace

HRESULT EditorMemory::resetParamToDefault(short element, short parameter, short channel)
{
    const int initial = MAPI_getIndParamDefault(element, parameter, channel, false, nullptr);
    return setValue(ValueAddress(element, parameter), initial, channel);
}

bool EditorMemory::resetMicroTuning(int number)
{
    const std::lock_guard lock(*mutex());
    return assistant()->resetMicroTuning(number);
}

bool EditorMemory::resetAllMicroTunings()
{
    const std::lock_guard lock(*mutex());
    return assistant()->resetAllMicroTunings();
}

HRESULT EditorMemory::initializeControllerAssignments()
{
    HRESULT result = S_OK;
    for (const auto [element, parameter] : controllerAssignments)
        result = resetParamToDefault(element, parameter, 0);
    return result;
}

HRESULT EditorMemory::clearEffectBypass()
{
    setValue("kEfBypassSwitchParam8/kReverb", 0);
    setValue("kEfBypassSwitchParam8/kChorus", 0);
    return setValue("kEfBypassSwitchParam8/kInsertion", 0);
}

void EditorMemory::assignOutputsForAsyncPort()
{
    if (preference(Preference::outputPortKind) != Preference::asyncPortKind)
        return;
    for (int part = 0; part < partSum; ++part)
        setValue("kMultiPartParam8/kOutputSelect", asyncPortOutput(part), part);
    for (int input = 0; input < 2; ++input)
        setValue("kMultiAudioInputPartParam8/kOutputSelect", 1, input);
}

void EditorMemory::initializeAfterStart()
{
    if (!MAPI_prefs())
        return;
    assignOutputsForAsyncPort();
    m_comparison.resetReferences();
    m_knownDevice->noteShared(DeviceBlocks().set());
}

HRESULT EditorMemory::initializeMixing(int all, int gm, int common, const char partFlags[16],
                                       const char audioInputFlags[2], bool initOutputs, bool fromInitialTemplate,
                                       int templateNumber)
{
    {
        const std::lock_guard lock(*mutex());
        const SwitchedOff voicesStay(afterChange().followsArpeggioTypes);
        const bool done = fromInitialTemplate ? assistant()->reflectInitialMulti(templateNumber, false)
                                              : assistant()->initMix(all, gm, common, partFlags, audioInputFlags);
        if (!done)
            return E_FAIL;
    }
    const auto isChosen = [all](char flag) { return all != 0 || flag != 0; };
    for (int part = 0; initOutputs && part < partSum; ++part) {
        if (isChosen(partFlags[part]))
            setValue("kMultiPartParam8/kOutputSelect", asyncPortOutput(part), part);
    }
    for (int input = 0; initOutputs && input < 2; ++input) {
        if (isChosen(audioInputFlags[input]))
            setValue("kMultiAudioInputPartParam8/kOutputSelect", 1, input);
    }
    m_comparison.resetReferenceOfMulti();
    if (fromInitialTemplate || std::all_of(partFlags, partFlags + partSum, isChosen))
        noteOtherMulti();
    for (int part = 0; part < partSum; ++part) {
        if (isChosen(partFlags[part]))
            setValue("kEditFlag/kVoice", 0, part);
    }
    MAPI_flushUndoBuffers();
    sendEditBuffer(*this);
    return S_OK;
}

HRESULT EditorMemory::finishVoiceInitialisation(bool done, int part, bool wholeVoice)
{
    if (!done)
        return E_FAIL;
    if (wholeVoice)
        setValue("kEditFlag/kVoice", 0, part);
    MAPI_flushUndoBuffers();
    m_comparison.resetReferenceOfPart(part);
    sendEditBuffer(*this);
    return S_OK;
}

HRESULT EditorMemory::initializePartNormalVoice(int part, int all, int withWave, int common, const char elementFlags[8])
{
    std::unique_lock lock(*mutex());
    const bool done = assistant()->initNormalVoice(part, all, withWave, common, elementFlags);
    lock.unlock();
    return finishVoiceInitialisation(done, part, isWholeVoice(all, withWave, common, {elementFlags, 8}));
}

HRESULT EditorMemory::initializePartDrumVoice(int part, int all, int withWave, int common, const char keyFlags[73])
{
    std::unique_lock lock(*mutex());
    const bool done = assistant()->initDrumVoice(part, all, withWave, common, keyFlags);
    lock.unlock();
    return finishVoiceInitialisation(done, part, isWholeVoice(all, withWave, common, {keyFlags, 73}));
}

HRESULT EditorMemory::initializeNewSession()
{
    if (!m_banks.clear() || !loadModeInitialProgram())
        return E_FAIL;
    resetAllMicroTunings();
    initializeControllerAssignments();
    clearEffectBypass();
    constexpr ValueAddress soundSettings[] = {"kSystemParam8/kMasterVolume", "kSystemParam8/kLayer1to4PartsSwitch"};
    for (const auto [element, parameter] : soundSettings)
        resetParamToDefault(element, parameter, 0);
    m_modes.forgetHidden();
    // Nobody has made anything that a transfer could replace. The device keeps its voices of the mixing.
    m_knownDevice->noteShared(~KnownDevice::mixingVoices());
    m_knownDevice->setUserVoices(KnownDevice::UserVoices::InDevice);
    m_applicationObject->DSL_eraseCurrentDocument(0);
    MAPI_flushUndoBuffers();
    return S_OK;
}
