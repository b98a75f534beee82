#include "console/assistants/voice_slot.h"
#include "console/content/embedded_content.h"
#include "console/device/known_device.h"
#include "console/editing/edited_data.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"
#include "memapi/mem_proxy.h"

TMemLeaf EditorMemory::leafFromAddress(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = ModelServiceMemory::leafFromAddress(element, parameter, channel);
    return m_modes.isVoiceMode() ? linkedValues().ownOf(leaf) : leaf;
}

void EditorMemory::updateLeaf(ModelSrv::ModelPart* block, int leaf)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf changed{block, leaf};
    const TMemLeaf shown = m_modes.isVoiceMode() ? linkedValues().shownFor(changed) : changed;
    const bool redirected = shown != changed;
    TSingleBaseAddress address;
    if (!addressFromLeaf(shown, address))
        return;

    if (afterChange().announcesTypeChanges && linkedValues().effectTypeIn(shown.node) == shown.index) {
        announceTypeChange(address);
    } else {
        ModelServiceMemory::updateLeaf(shown.node, shown.index);
        TSingleBaseAddress own;
        if (redirected && addressFromLeaf(changed, own))
            ModelServiceMemory::updateLeaf(changed.node, changed.index);
    }
    followChange(address);
    if (afterChange().marksEdits)
        markEdited(address, changed, redirected);
}

// Panels of an effect make room for another one before its values arrive, so only those that show this effect are told.
void EditorMemory::announceTypeChange(const TSingleBaseAddress& address)
{
    if (!m_applicationObject)
        return;
    for (TMemProxy* typeWidget : m_leaves.typeChangeListeners.keys()) { // a listener may remove itself
        if (!m_leaves.typeChangeListeners.contains(typeWidget) || !typeWidget->attached
            || static_cast<const TSingleBaseAddress&>(*typeWidget) != address)
            continue;
        const std::vector<LeafState::TypeChangeListener> listeners = m_leaves.typeChangeListeners.value(typeWidget);
        for (const auto& listener : listeners) {
            if (listener.receiver)
                QObject::connect(m_applicationObject, SIGNAL(beforeTypeChange()), listener.receiver, listener.slot);
        }
        m_applicationObject->emitBeforeTypeChange();
        for (const auto& listener : listeners) {
            if (listener.receiver)
                QObject::disconnect(m_applicationObject, SIGNAL(beforeTypeChange()), listener.receiver, listener.slot);
        }
    }
}

void EditorMemory::followChange(const TSingleBaseAddress& address)
{
    constexpr ValueAddress voiceChange{"kEditorState/kVoiceChange"};
    constexpr ValueAddress firstArpeggioType{"kArpeggioPartParam16/kAssignTypeSf1"};
    const ValueAddress changed(address.element, address.parameter);
    const int part = address.channel;
    const auto* const setting = std::ranges::find(partVoiceParameters, changed);
    if (setting != std::end(partVoiceParameters))
        m_leaves.settingsOfVoice[part].reset(setting - partVoiceParameters);

    if (changed == "kSystemVoicePartParam8/kChangeExecute") {
        // While all parts get other voices, from the device or by a change of the mode, nobody hears of single ones.
        const bool isReplaced = !m_modes.expectsSoundOfDevice() && !m_modes.isSoundReturning();
        if (isReplaced)
            voiceReplaced(part);
        setValue(voiceChange, 0, part);
        m_voiceChanges.end(part);
        if (m_applicationObject && isReplaced)
            m_applicationObject->emitVoiceChanged(part);
    } else if (changed == "kSystemVoicePartParam8/kChangeTrigger") {
        setValue(voiceChange, 1, part);
        m_voiceChanges.begin(part);
    } else if (changed == "kPartMuteParam8/kMuteSwitch") {
        if (isTransferFree() && afterChange().mutingEndsSolo)
            setValue("kPartSoloParam8/kSoloSwitch", 0);
    } else if (changed == "kVoiceCommon/kType") {
        updateInside(voiceChange.element, voiceChange.parameter, address.channel);
    } else if (afterChange().followsArpeggioTypes && changed == "kArpeggioCommonParam8/kIndex") {
        for (int each = 0; each < partSum; ++each)
            selectVoiceOfArpeggio(each, value("kArpeggioCommonParam8/kIndex"));
    } else if (afterChange().followsArpeggioTypes && changed.element == firstArpeggioType.element) {
        const int index = changed.parameter - firstArpeggioType.parameter;
        if (value("kArpeggioCommonParam8/kIndex") == index)
            selectVoiceOfArpeggio(part, index);
    }
}

void EditorMemory::voiceReplaced(int part)
{
    m_comparison.resetReferenceOfPart(part);
    m_undoSteps.dropOfPart(part);
    setValue("kEditFlag/kVoice", 0, part);
    const DeviceBlocks voice = KnownDevice::voice(part, isVoiceMode());
    if (!isOnline())
        return;
    m_knownDevice->noteStored(voice);
    const std::optional<VoiceSlot> slot = slotOfPart(*this, part);
    if (slot && isUserBank(slot->bank) && m_knownDevice->mayHaveAnother(*slot))
        m_knownDevice->noteOtherSound(voice); // its own voice of that place
    else
        m_knownDevice->noteSurelyPlayed(voice);
}

void EditorMemory::setArpeggiosChooseVoices(bool on)
{
    const std::lock_guard lock(*mutex());
    afterChange().followsArpeggioTypes = on;
}

void EditorMemory::selectVoiceOfArpeggio(int part, int index)
{
    if (isVoiceMode() && part > 0)
        return; // nobody hears it, but its effects would replace those of the voice
    if (value("kArpeggioCommonFlagParam8/kReflect") != 0 || value("kMultiPartParam8/kArpTypeToVoiceSwitch", part) == 0)
        return;
    const int type = value(ValueAddress("kArpeggioPartParam16/kAssignTypeSf1").next(index), part);
    const std::optional<ArpeggioVoice> voice = voiceOfArpeggioType(type);
    if (!voice)
        return;
    m_voiceChanges.noteChosenByArpeggio(part);
    const OutputPause pause(*this); // the device follows by itself
    const SwitchedOff arpeggioStays(afterChange().voicesBringArpeggios);
    assistant()->receiveProgramChange(part, *voice);
    followVoiceOfArpeggio(part);
}

void EditorMemory::markEdited(const TSingleBaseAddress& address, const TMemLeaf& changed, bool redirected)
{
    const EditedData data =
        editedData(ValueAddress(address.element, address.parameter), m_modes.isVoiceMode(), redirected);
    if (data != EditedData::Nowhere)
        setValue("kEditFlag/kAll", 1);
    if (data == EditedData::Global)
        setValue("kEditFlag/kGlobal", 1);
    if (data == EditedData::Multi)
        setValue("kEditFlag/kMulti", 1);

    const int part = partOfVoice(*this, changed, data);
    if (part >= 0 && !m_voiceChanges.isPending(part))
        setValue("kEditFlag/kVoice", 1, part);
}

void EditorMemory::refreshLeaf(ModelSrv::ModelPart* block)
{
    const std::lock_guard lock(*mutex());
    const int typeLeaf = linkedValues().effectTypeIn(block);
    if (typeLeaf < 0)
        return;
    const TMemLeaf own{block, typeLeaf};
    const TMemLeaf shown = m_modes.isVoiceMode() ? linkedValues().shownFor(own) : own;
    ModelServiceMemory::updateLeaf(shown.node, shown.index);
    TSingleBaseAddress address;
    if (shown != own && addressFromLeaf(own, address))
        ModelServiceMemory::updateLeaf(own.node, own.index);
}

HRESULT EditorMemory::addTypeChangeListener(void* key, QObject* receiver, const char* slot)
{
    if (!m_applicationObject || !key)
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    m_leaves.typeChangeListeners[static_cast<TMemProxy*>(key)].push_back({receiver, slot});
    return S_OK;
}

HRESULT EditorMemory::removeTypeChangeListener(void* key)
{
    const std::lock_guard lock(*mutex());
    return m_leaves.typeChangeListeners.remove(static_cast<TMemProxy*>(key)) ? S_OK : E_FAIL;
}
