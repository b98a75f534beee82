#include "console/library/leaf_updates.h"

#include "console/content/embedded_content.h"
#include "console/editing/edited_data.h"
#include "console/editing/part_voice_parameters.h"
#include "console/library/editor_core.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"
#include "memapi/mem_proxy.h"

LeafUpdates::LeafUpdates(EditorCore& core) : m_core(core), m_memory(core.memory) {}

void LeafUpdates::update(ModelSrv::ModelPart* block, int leaf)
{
    const std::lock_guard lock(*m_memory.mutex());
    const TMemLeaf changed{block, leaf};
    const TMemLeaf shown = m_core.modes.isVoiceMode() ? m_memory.linkedValues().shownFor(changed) : changed;
    const bool redirected = shown != changed;
    Address address;
    if (!m_memory.addressFromLeaf(shown, address))
        return;

    if (m_memory.afterChange().announcesTypeChanges
        && m_memory.linkedValues().effectTypeIn(shown.node) == shown.index) {
        announceTypeChange(address);
    } else {
        m_memory.ModelServiceMemory::updateLeaf(shown.node, shown.index);
        Address own;
        if (redirected && m_memory.addressFromLeaf(changed, own))
            m_memory.ModelServiceMemory::updateLeaf(changed.node, changed.index);
    }
    follow(address);
    if (m_memory.afterChange().marksEdits)
        markEdited(address, changed, redirected);
}

// Tells only the panels that show this effect. They make room for another one before its values arrive.
void LeafUpdates::announceTypeChange(const Address& address)
{
    if (!m_memory.editorSignals())
        return;
    for (TMemProxy* typeWidget : m_typeChangeListeners.keys()) { // a listener may remove itself
        if (!m_typeChangeListeners.contains(typeWidget) || !typeWidget->attached
            || static_cast<const Address&>(*typeWidget) != address)
            continue;
        const std::vector<TypeChangeListener> listeners = m_typeChangeListeners.value(typeWidget);
        for (const auto& listener : listeners) {
            if (listener.receiver)
                QObject::connect(m_memory.editorSignals(), SIGNAL(beforeTypeChange()), listener.receiver,
                                 listener.slot);
        }
        m_memory.editorSignals()->emitBeforeTypeChange();
        for (const auto& listener : listeners) {
            if (listener.receiver)
                QObject::disconnect(m_memory.editorSignals(), SIGNAL(beforeTypeChange()), listener.receiver,
                                    listener.slot);
        }
    }
}

void LeafUpdates::follow(const Address& address)
{
    constexpr ValueAddress voiceChange{"kEditorState/kVoiceChange"};
    constexpr ValueAddress firstArpeggioType{"kArpeggioPartParam16/kAssignTypeSf1"};
    const ValueAddress changed(address.element, address.parameter);
    const int part = address.channel;
    m_core.soundOfDevice.noteSettingWritten(part, changed);

    if (changed == "kSystemVoicePartParam8/kChangeExecute") {
        // Single voices are not announced while all parts get others, from the device or by a change of the mode.
        const bool isReplaced = !m_core.modes.expectsSoundOfDevice() && !m_core.modes.isSoundReturning();
        if (isReplaced)
            m_core.soundOfDevice.noteVoiceReplaced(part);
        m_memory.setValue(voiceChange, 0, part);
        m_core.voiceChanges.end(part);
        if (m_memory.editorSignals() && isReplaced)
            m_memory.editorSignals()->emitVoiceChanged(part);
    } else if (changed == "kSystemVoicePartParam8/kChangeTrigger") {
        m_memory.setValue(voiceChange, 1, part);
        m_core.voiceChanges.begin(part);
    } else if (changed == "kPartMuteParam8/kMuteSwitch") {
        if (m_memory.isTransferFree() && m_memory.afterChange().mutingEndsSolo)
            m_memory.setValue("kPartSoloParam8/kSoloSwitch", 0);
    } else if (changed == "kVoiceCommon/kType") {
        m_memory.updateInside(voiceChange.element, voiceChange.parameter, address.channel);
    } else if (m_memory.afterChange().followsArpeggioTypes && changed == "kArpeggioCommonParam8/kIndex") {
        for (int each = 0; each < partSum; ++each)
            selectVoiceOfArpeggio(each, m_memory.value("kArpeggioCommonParam8/kIndex"));
    } else if (m_memory.afterChange().followsArpeggioTypes && changed.element == firstArpeggioType.element) {
        const int index = changed.parameter - firstArpeggioType.parameter;
        if (m_memory.value("kArpeggioCommonParam8/kIndex") == index)
            selectVoiceOfArpeggio(part, index);
    }
}

void LeafUpdates::selectVoiceOfArpeggio(int part, int index)
{
    if (m_memory.isVoiceMode() && part > 0)
        return; // the part is silent, but its effects would replace those of the voice
    if (m_memory.value("kArpeggioCommonFlagParam8/kReflect") != 0
        || m_memory.value("kMultiPartParam8/kArpTypeToVoiceSwitch", part) == 0)
        return;
    const int type = m_memory.value(ValueAddress("kArpeggioPartParam16/kAssignTypeSf1").next(index), part);
    const std::optional<ArpeggioVoice> voice = voiceOfArpeggioType(type);
    if (!voice)
        return;
    const OutputPause pause(m_memory); // the device chooses the voice by itself
    const SwitchedOff arpeggioStays(m_memory.afterChange().voicesBringArpeggios);
    m_core.edited.copyBefore(part);
    m_core.voiceChanges.noteChosenByArpeggio(part);
    m_memory.assistant()->receiveProgramChange(part, *voice);
    m_core.choice.followVoiceOfArpeggio(part);
}

void LeafUpdates::markEdited(const Address& address, const TMemLeaf& changed, bool redirected)
{
    const EditedData data =
        editedData(ValueAddress(address.element, address.parameter), m_core.modes.isVoiceMode(), redirected);
    if (data != EditedData::Nowhere)
        m_memory.setValue("kEditFlag/kAll", 1);
    if (data == EditedData::Global)
        m_memory.setValue("kEditFlag/kGlobal", 1);
    if (data == EditedData::Multi)
        m_memory.setValue("kEditFlag/kMulti", 1);

    const int part = partOfVoice(m_memory, changed, data);
    if (part >= 0 && !m_core.voiceChanges.isPending(part))
        m_memory.setValue("kEditFlag/kVoice", 1, part);

    // What comes with a voice, or is only tried out, is no edit.
    const ValueAddress value(address.element, address.parameter);
    const int ofPart = part >= 0 ? part : address.channel;
    if (!m_memory.afterChange().notesEdits || m_core.choice.isTried(value, ofPart))
        return;
    const bool isOfPart = m_memory.MAPI_getNumChannels(value.element, nullptr) == partSum;
    if (part >= 0 || (isOfPart && isOfArpeggio(value.element)) || isOneOf(value, partVoiceParameters))
        m_core.edited.noteVoiceEdited(ofPart);
    else if (data == EditedData::Multi)
        m_core.edited.noteMixEdited(ofPart);
}

void LeafUpdates::refresh(ModelSrv::ModelPart* block)
{
    const std::lock_guard lock(*m_memory.mutex());
    const int typeLeaf = m_memory.linkedValues().effectTypeIn(block);
    if (typeLeaf < 0)
        return;
    const TMemLeaf own{block, typeLeaf};
    const TMemLeaf shown = m_core.modes.isVoiceMode() ? m_memory.linkedValues().shownFor(own) : own;
    m_memory.ModelServiceMemory::updateLeaf(shown.node, shown.index);
    Address address;
    if (shown != own && m_memory.addressFromLeaf(own, address))
        m_memory.ModelServiceMemory::updateLeaf(own.node, own.index);
}

HRESULT LeafUpdates::addTypeChangeListener(void* key, QObject* receiver, const char* slot)
{
    if (!m_memory.editorSignals() || !key)
        return E_FAIL;
    const std::lock_guard lock(*m_memory.mutex());
    m_typeChangeListeners[static_cast<TMemProxy*>(key)].push_back({receiver, slot});
    return S_OK;
}

HRESULT LeafUpdates::removeTypeChangeListener(void* key)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_typeChangeListeners.remove(static_cast<TMemProxy*>(key)) ? S_OK : E_FAIL;
}
