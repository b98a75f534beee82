#include "console/traffic/panel_voices.h"

#include "cma/assistant/assistant.h"
#include "console/assistants/voice_slot.h"
#include "console/library/editor_core.h"
#include "console/name_map/output_pause.h"
#include "console/sync/after_sleep.h"
#include "console/traffic/device_values.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;

PanelVoices::PanelVoices(EditorCore& core, const AfterSleep& afterSleep, DeviceValues& values)
    : m_core(core), m_memory(core.memory), m_afterSleep(afterSleep), m_values(values)
{
}

// If an arpeggio type has chosen the voice in editor and device, the device reports what the part plays already.
void PanelVoices::followChosen(int part, std::span<const unsigned char> change)
{
    if (!m_core.voiceChanges.replyTimeoutElapsed(part) && hasProgram(part, change[8]))
        return;
    const std::lock_guard lock(*m_memory.mutex()); // Windows that hear of the compare's end find the new voice.
    const bool isAskedFor = m_core.voiceChanges.isPending(part); // by the editor
    if (!isAskedFor)
        m_core.edited.copyBefore(part);
    m_core.comparison.endForNewVoice(part);
    m_core.voiceChanges.setDumpAwaited(part, true); // Only the dump ends the change: it replaces all edits.
    m_values.feed(change);
    if (!requestVoice(part)) {
        m_core.voiceChanges.setDumpAwaited(part, false);
        m_core.voiceChanges.end(part);
    }
}

// Whether the part plays this program of the bank that was reported last.
bool PanelVoices::hasProgram(int part, int program) const
{
    const std::lock_guard lock(*m_memory.mutex());
    const CMA::BankSelectManagementTool& bank = m_memory.assistant()->deviceModel().secondBankSelectTool(part);
    const bool isOtherBank = bank.isBankSelectReceived()
                             && (bank.msb() != m_memory.value("kMultiPartVoice/kBankSelectMsb", part)
                                 || bank.lsb() != m_memory.value("kMultiPartVoice/kBankSelectLsb", part));
    return !isOtherBank && program == m_memory.value("kMultiPartVoice/kProgramNumber", part);
}

// Whether no newer voice has to be fetched for this place. A different one in the device counts as newer, except if the
// device never had the editor's.
bool PanelVoices::hasNewest(const VoiceSlot& place) const
{
    KnownDevice& device = m_core.device;
    return !device.mayDiffer(place) || m_core.store.hasJustStored(place)
           || (device.mayBeMissing(place) && !m_memory.isUnused(place));
}

// Requests the voice that the part plays, since the device has its own presets and its own versions of user voices.
bool PanelVoices::requestVoice(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    if (place && m_memory.isUserBank(place->bank) && hasNewest(*place))
        return false;
    m_core.voiceChanges.begin(part); // until the dump ends
    if (!m_memory.isVoiceMode()) {
        m_core.soundOfDevice.expectVoice(part);
        return m_core.transfer.requestSound(kPartVoiceHeader.plusLow(part));
    }
    return m_core.transfer.requestSound(m_memory.value("kVoiceCommon/kType") != 0 ? kEditedDrumVoiceHeader
                                                                                  : kEditedVoiceHeader);
}

void PanelVoices::followStored(std::span<const unsigned char> change, bool isInStep)
{
    m_core.device.countPanelAction(); // first: a changed voice must not be seen before the new sum
    if (!isInStep || !storeHereToo(change))
        m_core.device.noteMayHaveOtherVoices();
}

// Stores the voice in the editor, if the editor surely plays the same one, and nothing is replaced that only the editor
// has. False if the device may have another voice in that place now, also because a transfer was writing there.
bool PanelVoices::storeHereToo(std::span<const unsigned char> change)
{
    if (change.size() < 12 || !ZebAssistant::isPart(change[8]))
        return false;
    const std::lock_guard lock(*m_memory.mutex()); // other threads' changes must not get lost in the pause
    KnownDevice& device = m_core.device;
    const int part = change[8];
    const DeviceBlocks voice = KnownDevice::voice(part, m_memory.isVoiceMode());
    const ProgramOfPart program{0x3F, change[9], change[10]};
    VoiceSlot place{.program = program[2]};
    m_memory.bankIndexFromBankSelect(program[0], program[1], &place.bank);
    if (!CMA::isVoice(place.bank, place.program) || device.mayPlayAnother(voice) || m_afterSleep.isCheckingSound()
        || m_core.voiceChanges.isPending(part) || m_core.comparison.isOn())
        return false;
    const bool isOwnOther =
        device.mayDiffer(place) && !m_memory.isUnused(place) && m_core.played.isOtherVersion(part, place);
    if (device.mayBeMissing(place) || isOwnOther) {
        if (slotOfPart(m_memory, part) == place)
            device.noteStoredEditorSound(voice); // Otherwise the next start would ask about it.
        return false;
    }
    if (!m_core.played.replace(program, [&] { return m_values.feed(change); }))
        return false;
    const OutputPause pause(m_memory);
    m_core.choice.playStoredVoice(part, program);
    device.noteSurelyPlaysEditorSound(voice);
    device.noteBankHasVoice(place);
    m_memory.editorSignals()->emitVoicesReceived();
    return m_memory.isTransferFree();
}
