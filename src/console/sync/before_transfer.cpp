#include "console/sync/before_transfer.h"

#include <algorithm>
#include <functional>
#include <span>
#include <utility>

#include "console/documents/editor_document.h"
#include "console/library/editor_core.h"
#include "console/sync/sync_managers.h"

namespace {

// Returns the sounds that the user has edited. The device may play them, but hasn't stored them.
DeviceBlocks markedSounds(NamedValues& memory)
{
    const bool voiceMode = memory.isVoiceMode();
    DeviceBlocks edited;
    edited.set(DeviceBlock::Multi, memory.value("kEditFlag/kMulti") != 0);
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part) {
        if (memory.value("kEditFlag/kVoice", part) != 0)
            edited |= KnownDevice::voice(part, voiceMode);
    }
    return edited;
}

// Returns the blocks of the rows for which this holds, such as SyncRow::isFetched.
DeviceBlocks blocksOf(const SyncRows& rows, bool voiceMode, auto holds)
{
    return (std::invoke(holds, rows[SyncRows::Global]) ? KnownDevice::settings(voiceMode) : DeviceBlocks())
           | (std::invoke(holds, rows[SyncRows::Sound]) ? KnownDevice::sound(voiceMode) : DeviceBlocks());
}

} // namespace

BeforeTransfer::BeforeTransfer(EditorCore& core, EditorDocument& document)
    : m_core(core), m_memory(core.memory), m_document(document)
{
}

void BeforeTransfer::begin()
{
    m_heard = m_core.device.heard();
    m_stored = m_core.device.stored();
    m_notPlayedByDevice = m_core.device.blocksNotPlayed();
    m_voicesToReplace.clear();
    m_panelActionSum = m_core.device.panelActionSum();
    m_settingsEdited = m_memory.value("kEditFlag/kGlobal");
    m_memory.setValue("kEditFlag/kGlobal", 0); // A setting that is changed at the panel marks it again.
}

void BeforeTransfer::noteVoicesToReplace()
{
    m_voicesToReplace = hashOfUserVoices(m_core.banks);
}

// A fetched sound that has changed counts as stored in the device. One that comes back unchanged may be an edit that is
// stored nowhere. It counts as stored only if it isn't marked as edited and nothing is known of what the device has
// stored there: otherwise the user would be asked again and again. The voices of the mixing are stored ones, whichever
// way they went.
void BeforeTransfer::end(const CSyncManager& transfer, bool isWhole, DeviceBlocks apartInMixing)
{
    const std::optional<SoundHashes> heard = std::exchange(m_heard, std::nullopt);
    if (!heard)
        return;
    m_core.soundOfDevice.take(false); // begin() of the transfer has ended compares
    KnownDevice& device = m_core.device;
    const bool isUndisturbed = device.panelActionSum() == m_panelActionSum;
    const bool voiceMode = m_memory.isVoiceMode();

    const DeviceBlocks transferred = blocksOf(transfer.settings, voiceMode, &SyncRow::enabled) & ~apartInMixing;
    const DeviceBlocks fetched = transferred & blocksOf(transfer.settings, voiceMode, &SyncRow::isFetched);
    const DeviceBlocks changed = fetched & device.changedSince(*heard);
    const DeviceBlocks inStep = isWhole ? transferred : changed;

    const DeviceBlocks ofUnknownStored = fetched & ~device.stored().present();
    const DeviceBlocks stored = changed | (inStep & (ofUnknownStored | KnownDevice::mixingVoices()));
    const DeviceBlocks global = KnownDevice::settings(voiceMode);
    DeviceBlocks edited = markedSounds(m_memory);
    if (m_settingsEdited != 0)
        edited |= global & ~changed;

    // What the device had stored before was in the editor, too. If it was edited, it has a copy since then.
    m_core.edited.noteFetched(changed & device.changedSince(m_stored));
    device.noteOnlySent(transferred & ~fetched);
    device.noteStoredEditorSound(stored & ~edited);
    device.notePlaysEditorSound(inStep);
    if (isWhole && isUndisturbed)
        device.noteTransferred(inStep);
    if ((changed & global).any())
        m_core.undoSteps.dropOf(EditedData::Global);
    else if (m_settingsEdited != 0)
        m_memory.setValue("kEditFlag/kGlobal", 1);
    const bool hasLostVoices = !m_voicesToReplace.isEmpty() && m_voicesToReplace != hashOfUserVoices(m_core.banks);
    if (hasLostVoices || (changed & m_notPlayedByDevice).any())
        m_document.DSL_noteOtherMulti(); // The next Save would replace them in the file, too.
    if (isWhole && transfer.settings.isAnyFetched())
        m_document.endNewSession(); // A fetch ends it even if the device had exactly the same sounds.
    m_document.updateEditFlags();
    if (isWhole)
        noteVoices(transfer);
}

void BeforeTransfer::noteVoices(const CSyncManager& transfer)
{
    using enum VoicesInDevice::State;
    VoicesInDevice& voices = m_core.device.voices;
    if (voices.state() == GoneFromDevice)
        voices.setState(OnlyInEditor);
    const std::span banks = std::span(transfer.settings).subspan(CSyncManager::Voices);
    const bool hasAllBanks = std::ranges::all_of(banks.subspan(1), &SyncRow::enabled);
    if (!banks.front().enabled && !hasAllBanks)
        return;
    const bool goesOnListening = transfer.leadsOnline() || m_memory.isOnline();
    const bool isAnySent = std::ranges::any_of(banks, &SyncRow::isSent);
    voices.setState(!goesOnListening ? InDevice : isAnySent ? OthersWhereBlank : Same);
    voices.notePlaces(!m_voicesToReplace.isEmpty());
    if (m_core.device.panelActionSum() != m_panelActionSum) // compared last, so that no action is missed
        m_core.device.noteMayHaveOtherVoices();
}
