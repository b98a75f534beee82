#include "console/library/sound_of_device.h"

#include <algorithm>
#include <ranges>

#include "cma/assistant/assistant.h"
#include "cma/job_tools/job_tools.h"
#include "console/assistants/image_values.h"
#include "console/assistants/voice_slot.h"
#include "console/library/editor_core.h"
#include "console/library/loading.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"

namespace {

constexpr ValueAddress multiName{"kMultiCommonName/kName"};

// Returns the blocks that have another sound now. When another multi is chosen at the panel, all its voices count as
// others, even those that sound the same.
DeviceBlocks differences(const ModeImages& before, const ModeImages& now, bool voiceMode, bool fromPanel)
{
    const bool isOtherMulti = now.multi != before.multi || now.arpeggio != before.arpeggio;
    if (voiceMode)
        return isOtherMulti || now.voices[0] != before.voices[0] ? KnownDevice::sound(true) : DeviceBlocks();
    DeviceBlocks others;
    others.set(DeviceBlock::Multi, isOtherMulti);
    for (int part = 0; part < partSum; ++part) {
        const bool isOtherVoice = now.voices[part] != before.voices[part];
        others.set(DeviceBlock::FirstVoice + part, isOtherVoice || (isOtherMulti && fromPanel));
    }
    return others;
}

// Makes a block that has arrived the new reference. What the user has edited since the request stays in "own", but not
// in the reference, even if the block has these edits already. Returns whether there are any.
bool takeBlock(ModelSrv::ModelPart& block, const QByteArray& heard, QByteArray& arrived, QByteArray& reference,
               QByteArray& own)
{
    std::vector<TMemLeaf> edited;
    if (!heard.isEmpty() && heard.size() == reference.size())
        edited = changedValues(block, reference, heard);
    for (const TMemLeaf& value : edited) {
        if (isSameInImages(value, heard, arrived))
            copyImageValue(value, reference, arrived);
        copyImageValue(value, heard, own);
    }
    reference = arrived;
    return !edited.empty();
}

} // namespace

SoundOfDevice::SoundOfDevice(EditorCore& core) : m_core(core), m_memory(core.memory) {}

void SoundOfDevice::noteSettingWritten(int part, ValueAddress setting)
{
    const auto* const found = std::ranges::find(partVoiceParameters, setting);
    if (found != std::end(partVoiceParameters))
        m_settingsOfVoice[part].reset(found - partVoiceParameters);
}

void SoundOfDevice::noteVoiceReplaced(int part)
{
    m_core.edited.noteChosen(part);
    m_core.undoSteps.dropOfPart(part);
    m_memory.setValue("kEditFlag/kVoice", 0, part);
    const DeviceBlocks voice = KnownDevice::voice(part, m_memory.isVoiceMode());
    if (!m_memory.isOnline())
        return;
    m_core.device.noteStoredEditorSound(voice);
    const std::optional<VoiceSlot> slot = slotOfPart(m_memory, part);
    if (slot && m_memory.isUserBank(slot->bank) && m_core.device.mayDiffer(*slot))
        m_core.device.notePlaysUnknownSound(voice); // the device plays its own voice of that place
    else
        m_core.device.noteSurelyPlaysEditorSound(voice);
}

void SoundOfDevice::expectVoice(int part)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_settingsOfVoice[part].set();
    m_arpeggiosBeforeVoice[part].clear();
    if (m_memory.value("kMultiPartParam8/kVoiceToArpTypeSwitch", part) != 0)
        m_memory.getArpeggioData(&m_arpeggiosBeforeVoice[part]);
}

void SoundOfDevice::takeVoice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio)
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool voiceMode = m_memory.isVoiceMode();
    if (m_core.modes.expectsSoundOfDevice() || (voiceMode && part != 0))
        return; // the whole sound is on its way, or another mode is shown by now
    CMA::Assistant& model = m_memory.assistant()->deviceModel();
    const bool isAskedFor = !heard.voices[part].isEmpty();
    if (isAskedFor && m_memory.isOnline()) {
        takeSettingsOfVoice(part);
        takeArpeggioOfVoice(part, arrivedArpeggio);
    }
    ModeImages reference = m_core.comparison.voiceReferences();
    ModeImages arrived = m_core.modes.soundOf(voiceMode);
    ModeImages own = arrived;
    bool isEdited = takeBlock(model.getVoiceModel(part), heard.voices[part], arrived.voices[part],
                              reference.voices[part], own.voices[part]);
    if (voiceMode) {
        isEdited |= takeBlock(model.getMultiModel(), heard.multi, arrived.multi, reference.multi, own.multi);
        isEdited |=
            takeBlock(model.getArpeggioModel(), heard.arpeggio, arrived.arpeggio, reference.arpeggio, own.arpeggio);
    }
    m_core.comparison.setVoiceReferences(reference);
    if (isAskedFor && tellsOfReset(part, arrived.voices[part]))
        noteReset(part);
    m_core.device.noteStoredEditorSound(KnownDevice::voice(part, voiceMode), arrived);
    if (isEdited) {
        const OutputPause quietDevice(m_memory); // the device has the edits
        const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
        voiceMode ? m_core.modes.put(own, 1) : m_memory.setPartVoiceData(own.voices[part], part);
    }
    if (!isAskedFor)
        return;
    m_memory.setValue("kEditFlag/kVoice", isEdited, part);
    if (isEdited)
        m_core.edited.noteVoiceEdited(part);
    if (m_memory.isOnline())
        m_core.device.noteSurelyPlaysEditorSound(KnownDevice::voice(part, voiceMode));
}

// True if the device has an initial voice where the editor has one with a name. The effects are not compared, since
// each device has others in an initial voice.
bool SoundOfDevice::tellsOfReset(int part, QByteArray arrivedVoice)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    if (!place || !m_memory.isUserBank(place->bank) || hasInitialName(m_core.banks.voice(*place)))
        return false;
    CMA::VoiceParameterModel& voice = m_memory.assistant()->deviceModel().getVoiceModel(part);
    const TMemLeaf name{&voice.common.name, -1};
    setImageText(name, imageText(name, arrivedVoice), arrivedVoice);
    QByteArray initial = m_memory.assistant()->initialVoice(voice.getVoiceType());
    copyImageValue({&voice.insertion, -1}, arrivedVoice, initial);
    return arrivedVoice == initial;
}

// The editor has the last copies of the user's voices now. If this weren't noted, a voice that is stored at the panel
// would replace one of them. In the mixing, the initial voice may just belong to another multi.
void SoundOfDevice::noteReset(int part)
{
    if (slotOfPart(m_memory, part)->bank == int(CMA::mixingVoiceBank))
        m_core.device.noteMixingMayDiffer();
    else
        m_core.device.noteOtherDevice(KnownDevice::mixingVoices());
}

// Takes over the part's settings that the voice has brought; the device has them already. m_settingsOfVoice stays,
// since another answer may follow.
void SoundOfDevice::takeSettingsOfVoice(int part)
{
    const auto ofVoice = m_settingsOfVoice[part];
    if (ofVoice.none())
        return;
    const OutputPause quietDevice(m_memory);
    std::array<int, std::size(partVoiceParameters)> own{};
    std::ranges::transform(partVoiceParameters, own.begin(),
                           [&](ValueAddress each) { return m_memory.value(each, part); });
    m_memory.assistant()->deviceModel().getJobTools()->applyVoiceToPart(part);
    for (std::size_t i = 0; i < own.size(); ++i) {
        if (ofVoice[i] || m_memory.value(partVoiceParameters[i], part) == own[i])
            continue;
        m_memory.setValue(partVoiceParameters[i], own[i], part);
        m_core.edited.noteVoiceEdited(part);
    }
    m_settingsOfVoice[part] = ofVoice;
}

// Gives the part the arpeggio that its voice has brought, as the device has done. In voice mode, the voice always has
// its own arpeggio. The part's MIDI output for the arpeggio stays, since voices have none.
void SoundOfDevice::takeArpeggioOfVoice(int part, QByteArray arrived)
{
    QByteArray& before = m_arpeggiosBeforeVoice[part];
    if (m_memory.isVoiceMode() || before.isEmpty() || arrived.isEmpty())
        return;
    auto& block = m_memory.assistant()->deviceModel().getArpeggioModel().parts[part];
    QByteArray heard;
    m_memory.getArpeggioData(&heard);
    for (const int ofPart : {CMA::ArpeggioPartParam8::kMidiOutSwitch, CMA::ArpeggioPartParam8::kMidiOutChannel})
        copyImageValue({&block.param8, ofPart}, heard, arrived);
    QByteArray own = arrived;
    if (takeBlock(block, heard, arrived, before, own))
        m_core.edited.noteVoiceEdited(part);
    const OutputPause quietDevice(m_memory);
    m_memory.setArpeggioPartData(own.mid(placeInImage({&block, -1}), m_memory.assistant()->arpeggioPartDataSize()),
                                 part);
}

void SoundOfDevice::expect()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_core.choice.beginFetch();
    m_core.modes.expectSoundOfDevice();
}

void SoundOfDevice::refuse()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_core.modes.expectsSoundOfDevice())
        return;
    const OutputPause quietDevice(m_memory);
    const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
    m_core.modes.put(m_core.modes.heardBefore(), m_memory.isVoiceMode() ? 1 : partSum);
}

// Compares only the names, so that no question comes when the user chooses the same multi again to get it back. If the
// multi has the initial name, the voices decide.
bool SoundOfDevice::isOtherByName(const QByteArray& heardMulti, const QByteArray& arrivedMulti, bool fromPanel)
{
    const TMemLeaf name = m_memory.leafFromAddress(multiName.element, multiName.parameter, 0);
    const std::string nameBefore = imageText(name, heardMulti);
    if (imageText(name, arrivedMulti) != nameBefore)
        return true;
    const auto hasOtherProgram = [&](int part) {
        return m_core.programs.in(arrivedMulti, part) != m_core.programs.in(heardMulti, part);
    };
    return fromPanel && nameBefore == CMA::initialMultiName
           && std::ranges::any_of(std::views::iota(0, partSum), hasOtherProgram);
}

// The places of voices are not compared: if a voice was stored at the panel, its part has a new one, and the editor may
// not have followed.
bool SoundOfDevice::isSameMulti(const ModeImages& heard, ModeImages arrived)
{
    for (short part = 0; part < partSum; ++part) {
        for (const ValueAddress& address : programAddresses)
            copyImageValue(m_memory.leafFromAddress(address.element, address.parameter, part), heard.multi,
                           arrived.multi);
    }
    return arrived.multi == heard.multi && arrived.arpeggio == heard.arpeggio;
}

// Whether the device has stored the user's edits of the part's voice. A multi that it stores has only the places of the
// voices, and during a compare, the device doesn't even play the edits.
bool SoundOfDevice::isStoredWithMulti(int part, const ModeImages& heard, const ModeImages& arrived)
{
    if (m_core.comparison.isOn())
        return false;
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    return m_core.programs.in(arrived.multi, part) != m_core.programs.in(heard.multi, part)
           || (heard.voiceEditFlags[part] == 0 && !(place && m_core.played.isOtherVersion(part, *place)));
}

// Returns the blocks that the device has replaced. If only places of voices differ, it is the editor's own multi that
// has come back. Then a block counts as replaced only if the device has stored it: after a synchronisation, the device
// may just play the user's edits.
DeviceBlocks SoundOfDevice::findReplaced(const ModeImages& heard, const ModeImages& arrived, bool fromPanel)
{
    const bool voiceMode = m_memory.isVoiceMode();
    DeviceBlocks replaced = differences(heard, arrived, voiceMode, fromPanel);
    if (voiceMode || !isSameMulti(heard, arrived))
        return replaced;
    if (fromPanel ? m_core.comparison.isMultiOn() : !isSameMulti(m_core.comparison.multiReference(), arrived))
        replaced.reset(DeviceBlock::Multi);
    for (int part = 0; part < partSum; ++part) {
        if (arrived.voices[part] == heard.voices[part] && !isStoredWithMulti(part, heard, arrived))
            replaced.reset(DeviceBlock::FirstVoice + part);
    }
    return replaced;
}

void SoundOfDevice::put(DeviceBlocks blocks, const ModeImages& sound)
{
    if (blocks[DeviceBlock::Multi] || blocks[DeviceBlock::SoundOfVoiceMode]) {
        m_memory.setMultiData(sound.multi);
        m_memory.setArpeggioData(sound.arpeggio);
    }
    for (const int part : KnownDevice::parts(blocks))
        m_memory.setPartVoiceData(sound.voices[part], part);
}

// The device has stored the multi that the editor has now.
void SoundOfDevice::noteMultiStored(bool isReplaced)
{
    m_core.device.noteStoredEditorSound(DeviceBlocks().set(DeviceBlock::Multi));
    if (!isReplaced)
        return m_core.comparison.resetReferenceOfMulti();
    m_core.edited.noteChosen();
    m_core.undoSteps.dropOf(EditedData::Multi);
}

bool SoundOfDevice::take(bool fromPanel)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_core.choice.endFetch();
    const std::optional<EditorModes::Heard> before = m_core.modes.takeHeardBefore();
    if (!before)
        return false;
    const bool voiceMode = m_memory.isVoiceMode();
    const ModeImages arrived = m_core.modes.soundOf(voiceMode);
    DeviceBlocks replaced = findReplaced(before->images, arrived, fromPanel);

    const OutputPause quietDevice(m_memory);
    m_core.modes.setVoiceEditFlags(before->images.voiceEditFlags); // the dumps have changed them
    const bool endsCompare = replaced.any() && m_core.comparison.bringBackOwnSound();
    if (endsCompare) { // The device may have played the user's own sound all the time.
        replaced &= differences(m_core.modes.soundOf(voiceMode), arrived, voiceMode, fromPanel);
        put(replaced, arrived);
    }
    for (const int part : KnownDevice::parts(replaced)) {
        noteVoiceReplaced(part);
        if (!fromPanel && !voiceMode) // a synchronisation renews the voice in the multi's reference, too
            m_core.comparison.setVoiceInMultiReference(part, arrived.voices[part]);
    }
    if (fromPanel)
        m_core.device.noteTransferred(KnownDevice::sound(voiceMode));

    // If nothing was replaced, the device has stored its multi, except while a compare plays another one.
    const bool isMultiReplaced = replaced[DeviceBlock::Multi];
    const bool isMultiStored =
        isMultiReplaced || (fromPanel && !voiceMode && replaced.none() && !m_core.comparison.isMultiOn());
    if (isMultiStored)
        noteMultiStored(isMultiReplaced);
    if (isOtherByName(before->images.multi, arrived.multi, fromPanel))
        noteOtherMulti(m_core); // otherwise, it is the same multi with other values
    m_memory.setValue("kEditFlag/kMulti", isMultiStored ? 0 : before->multiEdited);
    return endsCompare;
}
