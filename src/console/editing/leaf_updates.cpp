#include <algorithm>

#include "console/content/embedded_content.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/output_pause.h"
#include "memapi/mem_proxy.h"

namespace {

bool isAt(const IMemAPI::TSingleBaseAddress& address, ValueAddress value)
{
    return address.element == value.element && address.parameter == value.parameter;
}

bool isBetween(int value, int first, int last)
{
    return first <= value && value <= last;
}

bool isOneOf(int value, std::initializer_list<int> values)
{
    return std::ranges::find(values, value) != values.end();
}

constexpr ValueAddress voiceCategory1Main{59, 1};
constexpr ValueAddress voiceCategory2Main{59, 3};

} // namespace

TMemLeaf EditorMemory::leafFromAddress(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = ModelServiceMemory::leafFromAddress(element, parameter, channel);
    return m_compare.voiceMode ? m_leaves.voiceModeByMultiLeaf.value(leaf, leaf) : leaf;
}

void EditorMemory::updateLeaf(ModelSrv::ModelPart* block, int leaf)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf changed{block, leaf};
    const TMemLeaf shown = m_compare.voiceMode ? m_leaves.multiModeByVoiceLeaf.value(changed, changed) : changed;
    const bool redirected = shown != changed;
    TSingleBaseAddress address;
    if (!addressFromLeaf(shown, address))
        return;

    if (m_leaves.announcesTypeChanges && m_leaves.typeLeafByBlock.value(shown.node, -1) == shown.index) {
        announceTypeChange(address);
    } else {
        ModelServiceMemory::updateLeaf(shown.node, shown.index);
        TSingleBaseAddress own;
        if (redirected && addressFromLeaf(changed, own))
            ModelServiceMemory::updateLeaf(changed.node, changed.index);
    }
    followChange(address);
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
    const int part = address.channel;
    const auto showAgain = [&](ValueAddress value) {
        const TMemLeaf leaf = leafFromAddress(value.element, value.parameter, address.channel);
        ModelServiceMemory::updateLeaf(leaf.node, leaf.index);
    };

    if (isAt(address, kSystemVoicePartParam8::kChangeExecute)) {
        resetPartCompareData(part);
        setValue(kEditFlag::kVoice, 0, part);
        setValue(kEditorState::kVoiceChange, 0, part);
        voiceChangeExecuted(part);
        if (m_applicationObject)
            m_applicationObject->emitVoiceChanged(part);
    } else if (isAt(address, kSystemVoicePartParam8::kChangeTrigger)) {
        setValue(kEditorState::kVoiceChange, 1, part);
        voiceChangeStarted(part);
    } else if (isAt(address, kPartMuteParam8::kMuteSwitch)) {
        if (m_traffic.transferFree)
            setValue(kPartSoloParam8::kSoloSwitch, 0);
    } else if (isAt(address, kVoiceCommon::kType)) {
        updateInside(kEditorState::kVoiceChange.element, kEditorState::kVoiceChange.parameter, address.channel);
    } else if (isAt(address, voiceCategory1Main) || isAt(address, voiceCategory2Main)) {
        showAgain({address.element, static_cast<short>(address.parameter + 1)}); // its sub category
    } else if (m_leaves.followsArpeggioTypes && isAt(address, kArpeggioCommonParam8::kIndex)) {
        for (int each = 0; each < 16; ++each)
            selectVoiceOfArpeggio(each, value(kArpeggioCommonParam8::kIndex));
    } else if (m_leaves.followsArpeggioTypes && address.element == kArpeggioPartParam16::kAssignTypeSf1.element) {
        const int index = address.parameter - kArpeggioPartParam16::kAssignTypeSf1.parameter;
        if (value(kArpeggioCommonParam8::kIndex) == index)
            selectVoiceOfArpeggio(part, index);
    }
}

void EditorMemory::selectVoiceOfArpeggio(int part, int index)
{
    if (value(kArpeggioCommonFlagParam8::kReflect) != 0 || value(kMultiPartParam8::kArpTypeToVoiceSwitch, part) == 0)
        return;
    const ValueAddress typeAddress{kArpeggioPartParam16::kAssignTypeSf1.element,
                                   static_cast<short>(kArpeggioPartParam16::kAssignTypeSf1.parameter + index)};
    arpeggioChoseVoice(part);
    const std::optional<ArpeggioVoice> voice = voiceOfArpeggioType(value(typeAddress, part));
    if (!voice)
        return;
    const OutputPause pause(*this); // the device follows by itself
    setValue(kMultiPartVoice::kBankSelectMsb, voice->msb, part);
    setValue(kMultiPartVoice::kBankSelectLsb, voice->lsb, part);
    assistant()->receiveProgramChange(part, voice->program);
}

void EditorMemory::markEdited(const TSingleBaseAddress& address, const TMemLeaf& changed, bool redirected)
{
    if (isAt(address, kPartSoloParam8::kCurrentSelectPart))
        return; // a part that is only looked at changes no sound
    const int element = address.element;
    const int parameter = address.parameter;
    const bool isOfSystemSound = isOneOf(element, {42, 43, 44, 48}) || (element == 53 && isOneOf(parameter, {2, 3}));

    if (element == kSystemParam8::element) {
        if (isOneOf(parameter, {1, 7}) || isBetween(parameter, 11, 23)) {
            setValue(kEditFlag::kAll, 1);
            setValue(kEditFlag::kGlobal, 1);
        }
    } else if (isBetween(element, 13, 210)) {
        setValue(kEditFlag::kAll, 1);
        if (isBetween(element, 18, 33))
            setValue(kEditFlag::kGlobal, 1);
        else if (isBetween(element, 36, 56) && !m_compare.voiceMode)
            setValue(kEditFlag::kMulti, 1);
        else if (isBetween(element, 36, 56) && redirected && isOfSystemSound)
            setValue(kEditFlag::kGlobal, 1);
    }

    int part = assistant() ? assistant()->partOfVoiceModel(changed.node) : -1;
    const bool isOfVoiceSound =
        isOneOf(element, {38, 39, 40, 41, 46, 51, 52, 54, 56}) || (element == 53 && !isOneOf(parameter, {2, 3}));
    if (part < 0 && m_compare.voiceMode && isOfVoiceSound)
        part = 0;
    if (part >= 0 && !isVoiceChangePending(part))
        setValue(kEditFlag::kVoice, 1, part);
}

void EditorMemory::refreshLeaf(ModelSrv::ModelPart* block)
{
    const std::lock_guard lock(*mutex());
    const int typeLeaf = m_leaves.typeLeafByBlock.value(block, -1);
    if (typeLeaf < 0)
        return;
    const TMemLeaf own{block, typeLeaf};
    const TMemLeaf shown = m_compare.voiceMode ? m_leaves.multiModeByVoiceLeaf.value(own, own) : own;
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
