#include "console/library/mode_switch.h"

#include "console/foundation/wait_cursor.h"
#include "console/library/editor_core.h"
#include "console/library/initialising.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"
#include "include/preferences.h"

namespace {

// Brings back the sound of the mode, or its initial one. Returns which voices were edited when the mode was left.
std::array<int, partSum> restoreMode(EditorCore& core, bool voiceMode)
{
    if (const std::optional<ModeImages> images = core.modes.takeReturning()) {
        core.modes.put(*images, voiceMode ? 1 : partSum);
        return images->voiceEditFlags;
    }
    loadModeInitialProgram(core);
    core.comparison.resetReferencesOfMode();
    const DeviceBlocks played = KnownDevice::sound(voiceMode) & ~KnownDevice::mixingVoices();
    core.device.notePlaysAndStoredEditorSound(DeviceBlocks(played).set(DeviceBlock::SettingsOfVoiceMode, voiceMode));
    return {};
}

// Announces the values whose addresses have another meaning in the new mode.
void announceRedirectedValues(EditorCore& core)
{
    NamedValues& memory = core.memory;
    std::vector<ModelSrv::ModelPart*> effects;
    for (const auto& [ofMulti, ofVoice] : memory.linkedValues().ownByMulti().asKeyValueRange()) {
        memory.updateLeaf(ofMulti.node, ofMulti.index);
        memory.updateLeaf(ofVoice.node, ofVoice.index);
        if (memory.linkedValues().effectTypeIn(ofMulti.node) == ofMulti.index)
            effects.insert(effects.end(), {ofMulti.node, ofVoice.node});
    }
    for (ModelSrv::ModelPart* effect : effects)
        memory.refreshLeaf(effect);
}

// What belongs to the old mode is kept until the user comes back to it.
bool switchMode(EditorCore& core, bool toVoiceMode)
{
    core.comparison.end(); // the user's own sound is kept, not the one that a compare plays
    core.choice.giveUp();
    const SwitchedOff marksStay(core.memory.afterChange().marksEdits);

    core.modes.change(toVoiceMode);
    const bool switched = core.memory.assistant()->setEditMode(toVoiceMode ? VoiceMode : MultiMode);
    const std::array<int, partSum> voiceFlags = restoreMode(core, toVoiceMode);
    announceRedirectedValues(core);
    repairPartBankSelects(core);

    if (toVoiceMode)
        core.memory.setValue("kEditFlag/kVoice", voiceFlags[0]);
    else
        core.modes.setVoiceEditFlags(voiceFlags);
    core.memory.MAPI_flushUndoBuffers();
    return switched;
}

} // namespace

HRESULT applyStartupMode(EditorCore& core)
{
    NamedValues& memory = core.memory;
    if (!memory.MAPI_prefs())
        return E_FAIL;
    const int mode = memory.preference(Preference::startupMode) == 0 ? VoiceMode : MultiMode;
    if (mode == memory.value("kEditorState/kMode"))
        return S_OK;
    memory.setValue("kEditorState/kMode", mode);
    return setEditorMode(core, mode) ? S_OK : E_FAIL;
}

bool setEditorMode(EditorCore& core, int mode)
{
    NamedValues& memory = core.memory;
    const std::lock_guard lock(*memory.mutex());
    const WaitCursor cursor;
    if (memory.editorSignals())
        memory.editorSignals()->emitModeChanging(true);
    bool switched = true;
    {
        const OutputPause quietDevice(memory);
        const UpdatePause quietPages(memory);
        const bool toVoiceMode = mode == VoiceMode;
        if (toVoiceMode != memory.isVoiceMode())
            switched = switchMode(core, toVoiceMode);
    }
    if (memory.editorSignals())
        memory.editorSignals()->emitModeChanging(false);
    return switched;
}

bool loadModeInitialProgram(EditorCore& core)
{
    std::unique_lock lock(*core.memory.mutex());
    if (core.memory.isVoiceMode()) {
        const bool reset = core.memory.assistant()->resetMasterAndAudioInputs();
        // The thread that takes the device's answer needs the lock. Callers that hold the lock themselves have
        // suspended the output, so no answer is awaited.
        lock.unlock();
        return reset && core.programs.change(0, {63, 0, 0}, true, false) >= S_OK;
    }
    if (!core.memory.assistant()->unmuteAllAndReflectMulti(0))
        return false;
    assignOutputsForAsyncPort(core.memory);
    return true;
}

// A sound from elsewhere may name a bank that the device doesn't have. It could not be sent then, so such parts get the
// number of a preset, and sound as before.
void repairPartBankSelects(EditorCore& core)
{
    NamedValues& memory = core.memory;
    constexpr int normalPresets = 0;
    constexpr int drumPresets = 13;
    for (int part = 0; part < (memory.isVoiceMode() ? 1 : partSum); ++part) {
        int bank = 0;
        if (memory.bankIndexFromBankSelect(memory.value("kMultiPartVoice/kBankSelectMsb", part),
                                           memory.value("kMultiPartVoice/kBankSelectLsb", part), &bank)
            < S_OK)
            memory.assistant()->setVoiceOrigin(
                part, memory.value("kVoiceCommon/kType", part) != 0 ? drumPresets : normalPresets, 0);
    }
}
