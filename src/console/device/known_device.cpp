#include "console/device/known_device.h"

#include <QStringList>

#include "console/assistants/voice_slot.h"
#include "console/editing/editor_modes.h"
#include "console/editing/sound_comparison.h"
#include "console/name_map/named_values.h"

namespace {

constexpr int mixingVoiceSum = DeviceBlock::Sum - DeviceBlock::FirstMixingVoice;

// Stands in front of the stored hash of a mixing voice since noteMixingMayDiffer(). So the hash differs from that of
// the editor's voice, which counts as missing in the device.
constexpr char hadBefore = '?';

// Stands for a stored sound of which only this is known: it is another one than the editor's.
constexpr char another[] = "another";

} // namespace

DeviceBlocks KnownDevice::settings(bool voiceMode)
{
    DeviceBlocks blocks;
    blocks.set(DeviceBlock::Settings);
    blocks.set(DeviceBlock::SettingsOfVoiceMode, voiceMode);
    return blocks;
}

DeviceBlocks KnownDevice::sound(bool voiceMode)
{
    if (voiceMode)
        return voice(0, true);
    DeviceBlocks blocks = mixingVoices();
    for (int block = DeviceBlock::Multi; block < DeviceBlock::SoundOfVoiceMode; ++block)
        blocks.set(block);
    return blocks;
}

DeviceBlocks KnownDevice::mixingVoices()
{
    return DeviceBlocks().set() << DeviceBlock::FirstMixingVoice;
}

// In voice mode, the voice brings its effects and its arpeggio along.
DeviceBlocks KnownDevice::voice(int part, bool voiceMode)
{
    return DeviceBlocks().set(voiceMode ? int(DeviceBlock::SoundOfVoiceMode) : DeviceBlock::FirstVoice + part);
}

std::vector<int> KnownDevice::parts(DeviceBlocks blocks)
{
    if (blocks[DeviceBlock::SoundOfVoiceMode])
        return {0};
    std::vector<int> parts;
    for (int part = 0; part < partSum; ++part) {
        if (blocks[DeviceBlock::FirstVoice + part])
            parts.push_back(part);
    }
    return parts;
}

DeviceBlocks KnownDevice::mixingVoice(int program)
{
    return DeviceBlocks().set(DeviceBlock::FirstMixingVoice + program);
}

DeviceBlocks KnownDevice::shown() const
{
    const bool voiceMode = m_memory.isVoiceMode();
    return sound(voiceMode) | settings(voiceMode);
}

SoundHashes KnownDevice::hashesWith(const ModeImages& own)
{
    ModeImages multi = m_modes.soundOf(false);
    ModeImages single = m_modes.soundOf(true);
    (m_memory.isVoiceMode() ? single : multi).take(own);

    SoundHashes hashes;
    hashes[DeviceBlock::Multi] = hashOf(multi.multi + multi.arpeggio);
    for (int program = 0; program < mixingVoiceSum; ++program) {
        hashes[DeviceBlock::FirstMixingVoice + program] =
            hashOfVoice(m_banks, m_banks.voice({CMA::mixingVoiceBank, program}).data);
    }
    for (std::size_t part = 0; part < multi.voices.size(); ++part)
        hashes[DeviceBlock::FirstVoice + part] = hashOf(multi.voices[part]);
    hashes[DeviceBlock::SoundOfVoiceMode] = hashOf(single.multi + single.arpeggio + single.voices[0]);
    hashes[DeviceBlock::Settings] = hashOfSettings(m_memory);
    hashes[DeviceBlock::SettingsOfVoiceMode] = hashOfSettingsOfVoiceMode(m_memory);
    return hashes;
}

SoundHashes KnownDevice::heard()
{
    const std::lock_guard lock(*m_memory.mutex());
    return hashesWith({});
}

DeviceBlocks KnownDevice::changedSince(const SoundHashes& before)
{
    return heard().differences(before);
}

void KnownDevice::notePlaysEditorSound(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    setPlayed(blocks, hashesWith({}));
}

void KnownDevice::noteSurelyPlaysEditorSound(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    notePlaysEditorSound(blocks);
    m_sure |= blocks;
}

void KnownDevice::noteTransferBegun()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_otherChosen.reset();
}

void KnownDevice::noteOtherChosen(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_otherChosen |= blocks;
}

void KnownDevice::noteTransferred(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    const DeviceBlocks same = blocks & ~m_otherChosen;
    noteSurelyPlaysEditorSound(same);
    noteStoredEditorSound(same & mixingVoices());
}

void KnownDevice::noteBankHasVoice(const VoiceSlot& place)
{
    if (place.bank != int(CMA::mixingVoiceBank))
        return voices.noteStored(place);
    noteSurelyPlaysEditorSound(mixingVoice(place.program));
    noteStoredEditorSound(mixingVoice(place.program));
}

void KnownDevice::setPlayed(DeviceBlocks blocks, const SoundHashes& sounds)
{
    m_played.take(blocks, sounds);
    m_sure &= ~blocks;
}

void KnownDevice::noteStoredEditorSound(DeviceBlocks blocks)
{
    noteStoredEditorSound(blocks, {});
}

void KnownDevice::noteStoredEditorSound(DeviceBlocks blocks, const ModeImages& sound)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_stored.take(blocks, hashesWith(sound));
}

void KnownDevice::noteStoredUnknownSound(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_stored.take(blocks, {});
}

void KnownDevice::notePlaysAndStoredEditorSound(DeviceBlocks blocks)
{
    notePlaysEditorSound(blocks);
    noteStoredEditorSound(blocks);
}

void KnownDevice::notePlaysUnknownSound(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    setPlayed(blocks, {});
}

void KnownDevice::notePlaysStoredSound(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    setPlayed(blocks, m_stored);
}

// If the device was switched off, it has lost what it played and had not stored. So these blocks become unknown.
DeviceBlocks KnownDevice::forgetUnstored()
{
    const std::lock_guard lock(*m_memory.mutex());
    const DeviceBlocks blocks = shown() & ~mixingVoices() & m_played.present() & heard().differences(m_stored);
    m_played.take(blocks, {});
    return blocks;
}

void KnownDevice::noteStoredWhatItPlays(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    updatePlayed();
    m_stored.take(blocks, m_played);
}

void KnownDevice::noteMayHaveOtherVoices()
{
    {
        const std::lock_guard lock(*m_memory.mutex());
        m_sure &= ~mixingVoices();
    }
    voices.noteMayHaveOthers();
}

DeviceBlocks KnownDevice::missingMixingVoices()
{
    const std::lock_guard lock(*m_memory.mutex());
    return mixingVoices() & heard().missingIn(m_stored);
}

bool KnownDevice::hadMixingVoice(int program, const StoredVoice& voice) const
{
    const std::lock_guard lock(*m_memory.mutex());
    const QByteArray hash = hashOfVoice(m_banks, voice.data);
    const QByteArray& kept = m_stored[DeviceBlock::FirstMixingVoice + program];
    return kept == hash || kept == hadBefore + hash;
}

// A mixing voice may always differ: the device may have stored one that the editor doesn't know of.
bool KnownDevice::mayDiffer(const VoiceSlot& place) const
{
    return place.bank == int(CMA::mixingVoiceBank) || voices.mayDiffer(place);
}

bool KnownDevice::mayBeMissing(const VoiceSlot& place)
{
    return voices.areMissing()
           || (place.bank == int(CMA::mixingVoiceBank) && (missingMixingVoices() & mixingVoice(place.program)).any());
}

bool KnownDevice::isAnyOnlyInEditor(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    const SoundHashes own = hashesWith(m_comparison.unheardSound());
    return (blocks & ~m_played.present() & own.missingIn(m_stored)).any();
}

// The parts' voices that come from presets, which each device keeps when it is reset.
DeviceBlocks KnownDevice::presetVoices() const
{
    DeviceBlocks voices;
    for (int part = 0; !m_memory.isVoiceMode() && part < partSum; ++part) {
        const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
        if (place && !m_memory.isUserBank(place->bank))
            voices |= voice(part, false);
    }
    return voices;
}

void KnownDevice::noteOnlySent(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    SoundHashes others;
    others.fill(another);
    m_stored.take(blocks & ~mixingVoices() & ~m_stored.present(), others);
}

void KnownDevice::noteOtherDevice(DeviceBlocks blocks)
{
    const std::lock_guard lock(*m_memory.mutex());
    const DeviceBlocks kept = presetVoices() & ~m_stored.differences(hashesWith(m_unheardSound()));
    m_stored.take(blocks & ~kept & ~mixingVoices(), {});
    if ((blocks & mixingVoices()).any())
        noteMixingMayDiffer();
    notePlaysUnknownSound(blocks);
    voices.noteOtherDevice();
}

void KnownDevice::noteMixingMayDiffer()
{
    const std::lock_guard lock(*m_memory.mutex());
    for (std::size_t block = DeviceBlock::FirstMixingVoice; block < m_stored.size(); ++block) {
        QByteArray& voice = m_stored[block];
        if (!voice.isEmpty() && !voice.startsWith(hadBefore))
            voice.prepend(hadBefore);
    }
    notePlaysUnknownSound(mixingVoices());
}

void KnownDevice::noteOnlineState(int next)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_memory.isOnline() && next != Online)
        updatePlayed();
    if (!m_memory.isOnline() && next == Online)
        notePlaysUnknownSound(shown() & changedSince(m_played));
    if (next != Online)
        noteMayHaveOtherVoices();
    if (next != Offline || m_memory.value("kEditorState/kOnline") == Offline)
        return;
    notePlaysStoredSound(DeviceBlocks().set()); // the device may have been switched off
    countPanelAction();
}

// While the computer slept, the editor got no messages of the device.
DeviceBlocks KnownDevice::noteSleep()
{
    const std::lock_guard lock(*m_memory.mutex());
    noteMayHaveOtherVoices();
    notePlaysStoredSound(m_memory.isOnline() ? ~shown() : DeviceBlocks().set());
    return forgetUnstored();
}

void KnownDevice::noteNothingIsSure()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_sure.reset();
}

// Brings "played" up to date. The device has got every edit, so where its sound was known, it plays the editor's.
void KnownDevice::updatePlayed()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_played.take(shown() & ~mixingVoices() & m_played.present(), heard());
}

// In the mode that is not shown, the device plays the voice under its old name. It counts as the same sound, or the
// user would be asked about it.
void KnownDevice::noteRenamed(const SoundHashes& before)
{
    const std::lock_guard lock(*m_memory.mutex());
    const SoundHashes now = heard();
    renameStored(m_stored, before, now);
    m_played.take(~shown() & ~mixingVoices() & ~m_played.differences(before), now);
}

void KnownDevice::renameStored(SoundHashes& stored, const SoundHashes& before, const SoundHashes& now)
{
    stored.take(~mixingVoices() & ~stored.differences(before), now);
}

DeviceBlocks KnownDevice::blocksNotPlayed()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (m_memory.isOnline())
        updatePlayed();
    return hashesWith(m_unheardSound()).missingIn(m_played);
}

QString KnownDevice::toText(const SoundHashes& stored, bool areVoicesUnsent) const
{
    QStringList words{voices.toText(areVoicesUnsent)};
    for (const QByteArray& hash : stored)
        words += QString::fromLatin1(hash);
    return words.join(' ');
}

// Replaces the hashes of older versions, which were made of whole files, also of values that no device sends back.
void KnownDevice::replaceHashesOfFiles()
{
    for (int program = 0; program < mixingVoiceSum; ++program) {
        const ByteImage voice = m_banks.voice({CMA::mixingVoiceBank, program}).data;
        QByteArray& stored = m_stored[DeviceBlock::FirstMixingVoice + program];
        const QByteArray hash = hashOfFile(voice);
        if (!hash.isEmpty() && stored.endsWith(hash))
            stored.replace(hash, hashOfVoice(m_banks, voice));
    }
}

void KnownDevice::readText(const QString& text)
{
    const std::lock_guard lock(*m_memory.mutex());
    const QStringList words = text.split(' ');
    // Projects of older versions have one hash for all mixing voices, or none.
    constexpr int wordsBeforeMixing = DeviceBlock::FirstMixingVoice + 1;
    const bool isOlder = words.size() == wordsBeforeMixing || words.size() == wordsBeforeMixing + 1;
    const bool isWhole = isOlder || words.size() == DeviceBlock::Sum + 1;
    voices.readText(isWhole ? words[0] : QString());
    m_stored = {};
    for (int block = 0; isWhole && block < (isOlder ? DeviceBlock::FirstMixingVoice : DeviceBlock::Sum); ++block)
        m_stored[block] = words[block + 1].toLatin1();
    if (isOlder && words.value(wordsBeforeMixing) == "mixing:" + hashOfBankOfFiles(m_banks, CMA::mixingVoiceBank))
        noteStoredEditorSound(mixingVoices());
    replaceHashesOfFiles();
    notePlaysStoredSound(DeviceBlocks().set());
}
