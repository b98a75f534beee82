#include <algorithm>
#include <ranges>

#include "cma/assistant/assistant.h"
#include "cma/job_tools/job_tools.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/voice_banks.h"
#include "cma/tables/parameter_indexes.h"
#include "console/assistants/image_values.h"
#include "console/assistants/stored_voice.h"
#include "console/assistants/voice_slot.h"
#include "console/device/known_device.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"

// The device tells in one way that it plays another sound and that it has stored the one it plays. Which of the two has
// happened is seen when the sound has arrived.

namespace {

constexpr ValueAddress multiName{"kMultiCommonName/kName"};

struct Replaced {
    bool isNothing() const { return !multi && voices.empty(); }

    bool multi = false;
    std::vector<int> voices; // their parts
};

// When another multi plays, all its voices count as replaced, even those that sound the same. A single voice counts as
// replaced when only its effects differ.
Replaced findReplaced(const ModeImages& heard, const ModeImages& arrived, bool voiceMode, bool isWhole)
{
    const auto isOtherVoice = [&](int part) { return arrived.voices[part] != heard.voices[part]; };
    const bool isOther = arrived.multi != heard.multi || arrived.arpeggio != heard.arpeggio;
    if (voiceMode)
        return isOther || isOtherVoice(0) ? Replaced{true, {0}} : Replaced();
    Replaced replaced{isOther, {}};
    for (int part = 0; part < partSum; ++part) {
        if ((isOther && isWhole) || isOtherVoice(part))
            replaced.voices.push_back(part);
    }
    return replaced;
}

// A block of a voice has arrived, which is what edits are compared with now. Those that people have made since it was
// asked for stay in their own one. The device may have heard of them before it sent the block.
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

void EditorMemory::expectVoiceOfDevice(int part)
{
    const std::lock_guard lock(*mutex());
    m_leaves.settingsOfVoice[part].set();
    m_leaves.arpeggiosBeforeVoice[part].clear();
    if (value("kMultiPartParam8/kVoiceToArpTypeSwitch", part) != 0)
        getArpeggioData(&m_leaves.arpeggiosBeforeVoice[part]);
}

void EditorMemory::takeVoiceOfDevice(int part, const ModeImages& heard, const QByteArray& arrivedArpeggio)
{
    const std::lock_guard lock(*mutex());
    const bool voiceMode = isVoiceMode();
    if (m_modes.expectsSoundOfDevice() || (voiceMode && part != 0))
        return; // the whole sound is on its way, or another mode is shown by now
    CMA::Assistant& model = assistant()->deviceModel();
    if (!heard.voices[part].isEmpty() && isOnline()) {
        takeSettingsOfVoice(part);
        takeArpeggioOfVoice(part, arrivedArpeggio);
    }
    ModeImages& reference = m_comparison.voices();
    ModeImages arrived = m_modes.soundOf(voiceMode);
    ModeImages own = arrived;
    bool isEdited = takeBlock(model.getVoiceModel(part), heard.voices[part], arrived.voices[part],
                              reference.voices[part], own.voices[part]);
    if (voiceMode) {
        isEdited |= takeBlock(model.getMultiModel(), heard.multi, arrived.multi, reference.multi, own.multi);
        isEdited |=
            takeBlock(model.getArpeggioModel(), heard.arpeggio, arrived.arpeggio, reference.arpeggio, own.arpeggio);
    }
    if (!heard.voices[part].isEmpty() && tellsOfReset(part, arrived.voices[part])) {
        // Or a store there would replace the last copy. In the mixing, it may only be that of another multi.
        if (slotOfPart(*this, part)->bank == int(CMA::mixingVoiceBank))
            m_knownDevice->noteOtherMixing();
        else
            m_knownDevice->noteOtherDevice(KnownDevice::mixingVoices());
    }
    m_knownDevice->noteStored(KnownDevice::voice(part, voiceMode), arrived);
    if (isEdited) {
        const OutputPause quietDevice(*this); // it has the edits
        const SwitchedOff marksStay(afterChange().marksEdits);
        voiceMode ? m_modes.put(own, 1) : setPartVoiceData(own.voices[part], part);
    }
    if (heard.voices[part].isEmpty())
        return;
    setValue("kEditFlag/kVoice", isEdited, part);
    if (isOnline())
        m_knownDevice->noteSurelyPlayed(KnownDevice::voice(part, voiceMode));
}

// Nobody has made anything in the device's voice, where the editor has one with a name. Each device has effects of its
// own in such a voice.
bool EditorMemory::tellsOfReset(int part, QByteArray arrivedVoice)
{
    const std::optional<VoiceSlot> place = slotOfPart(*this, part);
    if (!place || !isUserBank(place->bank) || hasInitialName(m_banks.voice(*place)))
        return false;
    CMA::VoiceParameterModel& voice = assistant()->deviceModel().getVoiceModel(part);
    const TMemLeaf name{&voice.common.name, -1};
    setImageText(name, imageText(name, arrivedVoice), arrivedVoice);
    QByteArray initial = assistant()->initialVoice(voice.getVoiceType());
    copyImageValue({&voice.insertion, -1}, arrivedVoice, initial);
    return arrivedVoice == initial;
}

// The part's own settings, which the device has already. Another answer may follow.
void EditorMemory::takeSettingsOfVoice(int part)
{
    const auto ofVoice = m_leaves.settingsOfVoice[part];
    if (ofVoice.none())
        return;
    const OutputPause quietDevice(*this);
    std::array<int, std::size(partVoiceParameters)> own{};
    std::ranges::transform(partVoiceParameters, own.begin(), [&](ValueAddress each) { return value(each, part); });
    assistant()->deviceModel().getJobTools()->applyVoiceToPart(part);
    for (std::size_t i = 0; i < own.size(); ++i) {
        if (!ofVoice[i])
            setValue(partVoiceParameters[i], own[i], part);
    }
    m_leaves.settingsOfVoice[part] = ofVoice;
}

// As the device has done; a voice that is played alone always has its own one. No voice has a MIDI output for it, so
// that of the part stays.
void EditorMemory::takeArpeggioOfVoice(int part, QByteArray arrived)
{
    QByteArray& before = m_leaves.arpeggiosBeforeVoice[part];
    if (isVoiceMode() || before.isEmpty() || arrived.isEmpty())
        return;
    auto& block = assistant()->deviceModel().getArpeggioModel().parts[part];
    QByteArray heard;
    getArpeggioData(&heard);
    for (const int ofPart : {CMA::ArpeggioPartParam8::kMidiOutSwitch, CMA::ArpeggioPartParam8::kMidiOutChannel})
        copyImageValue({&block.param8, ofPart}, heard, arrived);
    QByteArray own = arrived;
    takeBlock(block, heard, arrived, before, own);
    const OutputPause quietDevice(*this);
    setArpeggioPartData(own.mid(placeInImage({&block, -1}), assistant()->arpeggioPartDataSize()), part);
}

void EditorMemory::expectSoundOfDevice()
{
    const std::lock_guard lock(*mutex());
    beginFetch();
    EditorModes::Heard heard{{}, isVoiceMode(), value("kEditFlag/kAll"), value("kEditFlag/kMulti")};
    m_modes.take(heard.images, isVoiceMode() ? 1 : partSum);
    m_modes.heardBeforeDevice = std::move(heard);
}

// A name alone tells, or whoever chooses the same song again, to get it back, would be asked. Where nobody has given
// one, the voices tell.
bool EditorMemory::isOtherMulti(const QByteArray& heard, const QByteArray& arrived, bool isChosen)
{
    const TMemLeaf name = leafFromAddress(multiName.element, multiName.parameter, 0);
    const std::string nameBefore = imageText(name, heard);
    if (imageText(name, arrived) != nameBefore)
        return true;
    const auto hasOtherProgram = [&](int part) { return programIn(arrived, part) != programIn(heard, part); };
    return isChosen && nameBefore == CMA::initialMultiName
           && std::ranges::any_of(std::views::iota(0, partSum), hasOtherProgram);
}

bool EditorMemory::takeSoundOfDevice(bool isWhole)
{
    const std::lock_guard lock(*mutex());
    endFetch();
    const bool isExpected = m_modes.expectsSoundOfDevice();
    const std::optional<EditorModes::Heard> heard = std::exchange(m_modes.heardBeforeDevice, std::nullopt);
    if (!isExpected)
        return false;
    ModeImages arrived;
    m_modes.take(arrived, isVoiceMode() ? 1 : partSum);
    const Replaced replaced = findReplaced(heard->images, arrived, isVoiceMode(), isWhole);

    const OutputPause quietDevice(*this);
    m_modes.setVoiceEditFlags(heard->images.voiceEditFlags); // which the dumps have changed
    const bool endsCompare = !replaced.isNothing() && m_comparison.bringBackOwnSound();
    if (endsCompare && replaced.multi) {
        setMultiData(arrived.multi);
        setArpeggioData(arrived.arpeggio);
    }
    for (const int part : replaced.voices) {
        if (endsCompare)
            setPartVoiceData(arrived.voices[part], part);
        voiceReplaced(part);
        if (!isWhole && !isVoiceMode()) // a synchronisation brings what both compares go back to
            m_comparison.setVoiceOfMulti(part, arrived.voices[part]);
    }

    if (isWhole)
        m_knownDevice->noteTransferred(KnownDevice::sound(isVoiceMode()));

    const bool isStoredThere = isWhole && replaced.isNothing() && !m_comparison.isMultiOn();
    const bool isMultiOfDevice = !isVoiceMode() && (replaced.multi || isStoredThere);
    if (isMultiOfDevice) {
        m_knownDevice->noteStored(DeviceBlocks().set(DeviceBlock::Multi));
        m_comparison.resetReferenceOfMulti();
    }
    if (isMultiOfDevice && replaced.multi)
        m_undoSteps.dropOf(EditedData::Multi);
    if (isOtherMulti(heard->images.multi, arrived.multi, isWhole))
        noteOtherMulti(); // else it is the same one with other values
    setValue("kEditFlag/kMulti", isMultiOfDevice ? 0 : heard->multiEdited);
    setValue("kEditFlag/kAll", replaced.isNothing() ? heard->documentEdited : 1);
    return endsCompare;
}
