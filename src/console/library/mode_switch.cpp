#include "console/device/known_device.h"
#include "console/foundation/wait_cursor.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"
#include "include/preferences.h"

HRESULT EditorMemory::applyStartupMode()
{
    if (!MAPI_prefs())
        return E_FAIL;
    const int mode = preference(Preference::startupMode) == 0 ? VoiceMode : MultiMode;
    if (mode == value("kEditorState/kMode"))
        return S_OK;
    setValue("kEditorState/kMode", mode);
    return setEditorMode(mode) ? S_OK : E_FAIL;
}

bool EditorMemory::setEditorMode(int mode)
{
    const std::lock_guard lock(*mutex());
    const WaitCursor cursor;
    if (m_applicationObject)
        m_applicationObject->emitModeChanging(true);
    bool switched = true;
    {
        const OutputPause quietDevice(*this);
        const UpdatePause quietPages(*this);
        const bool toVoiceMode = mode == VoiceMode;
        if (toVoiceMode != isVoiceMode())
            switched = switchMode(toVoiceMode);
    }
    if (m_applicationObject)
        m_applicationObject->emitModeChanging(false);
    return switched;
}

// What belongs to the old mode is kept until the user comes back to it.
bool EditorMemory::switchMode(bool toVoiceMode)
{
    m_comparison.end(); // or what people only hear would take the place of their own sound
    giveUpChoice();
    const SwitchedOff marksStay(afterChange().marksEdits);

    m_modes.change(toVoiceMode);
    const bool switched = assistant()->setEditMode(toVoiceMode ? VoiceMode : MultiMode);
    const std::array<int, partSum> voiceFlags = restoreMode(toVoiceMode);
    announceRedirectedValues();
    repairPartBankSelects();

    if (toVoiceMode)
        setValue("kEditFlag/kVoice", voiceFlags[0]);
    else
        m_modes.setVoiceEditFlags(voiceFlags);
    MAPI_flushUndoBuffers();
    return switched;
}

// Answers which voices were edited when the mode was left.
std::array<int, partSum> EditorMemory::restoreMode(bool voiceMode)
{
    if (const std::optional<ModeImages> images = m_modes.takeReturning()) {
        m_modes.put(*images, voiceMode ? 1 : partSum);
        return images->voiceEditFlags;
    }
    loadModeInitialProgram();
    m_comparison.resetReferencesOfMode();
    const DeviceBlocks played = KnownDevice::sound(voiceMode) & ~KnownDevice::mixingVoices();
    m_knownDevice->noteShared(DeviceBlocks(played).set(DeviceBlock::SettingsOfVoiceMode, voiceMode));
    return {};
}

// An address of the multi stands for another value now.
void EditorMemory::announceRedirectedValues()
{
    std::vector<ModelSrv::ModelPart*> effects;
    for (const auto& [ofMulti, ofVoice] : linkedValues().ownByMulti().asKeyValueRange()) {
        updateLeaf(ofMulti.node, ofMulti.index);
        updateLeaf(ofVoice.node, ofVoice.index);
        if (linkedValues().effectTypeIn(ofMulti.node) == ofMulti.index)
            effects.insert(effects.end(), {ofMulti.node, ofVoice.node});
    }
    for (ModelSrv::ModelPart* effect : effects)
        refreshLeaf(effect);
}

bool EditorMemory::loadModeInitialProgram()
{
    std::unique_lock lock(*mutex());
    if (isVoiceMode()) {
        const bool reset = assistant()->resetMasterAndAudioInputs();
        // The device's answer needs the lock. Callers that hold it, too, let no message out, so they await no answer.
        lock.unlock();
        return reset && changePartProgram(0, 63, 0, 0, true, false) >= S_OK;
    }
    if (!assistant()->unmuteAllAndReflectMulti(0))
        return false;
    assignOutputsForAsyncPort();
    return true;
}

// A sound from elsewhere may name a bank that the device doesn't have. It could not be sent then, so it counts as a
// preset, but goes on sounding as it does.
void EditorMemory::repairPartBankSelects()
{
    constexpr int normalPresets = 0;
    constexpr int drumPresets = 13;
    for (int part = 0; part < (isVoiceMode() ? 1 : partSum); ++part) {
        int bank = 0;
        if (bankIndexFromBankSelect(value("kMultiPartVoice/kBankSelectMsb", part),
                                    value("kMultiPartVoice/kBankSelectLsb", part), &bank)
            < S_OK)
            assistant()->setVoiceOrigin(part, value("kVoiceCommon/kType", part) != 0 ? drumPresets : normalPresets, 0);
    }
}
