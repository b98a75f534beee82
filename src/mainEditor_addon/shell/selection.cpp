#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/window_values.h"

// What is selected, in the mixers and everywhere else: all that a multi has in common, a part, or an audio input. The
// part mixers and the audio inputs' have a selection of their own, which comes back with them.

namespace {

constexpr int lastPart = 15;
constexpr int lastAudioInput = 1;

enum Tab { PartTab, AudioInputTab };

} // namespace

void MainEditorIEditorExtensions::selectPartTab(bool force)
{
    if (!force && m_mixerArea == PartMixers)
        return;
    const UpdatePause pause(*this);
    m_mixerArea = PartMixers;
    arrange();
    if (m_partAreaSelection == MultiCommonSelected)
        selectMultiCommon(true);
    else if (m_voiceMode)
        selectVoicePart(true);
    else
        selectMultiPart(m_currentPart, true);
    setValue(kEditorState::kSelectTab, PartTab);
}

void MainEditorIEditorExtensions::selectADnBUSTab(bool force)
{
    if (!force && m_mixerArea == AudioInputMixers)
        return;
    const UpdatePause pause(*this);
    m_mixerArea = AudioInputMixers;
    arrange();
    closeLibrary();
    if (m_audioInputAreaSelection == MultiCommonSelected)
        selectMultiCommon(true);
    else
        selectADnBUS(m_currentAudioInput, true);
    setValue(kEditorState::kSelectTab, AudioInputTab);
}

void MainEditorIEditorExtensions::selectMultiCommon(bool force)
{
    if (force || m_selection != MultiCommonSelected) {
        const bool isPartArea = m_mixerArea == PartMixers;
        m_selection = MultiCommonSelected;
        (isPartArea ? m_partAreaSelection : m_audioInputAreaSelection) = MultiCommonSelected;
        for (Mixer* mixer : mixers(mixerKind()))
            mixer->setMultiCommon();
        setValue(isPartArea ? kEditorState::kSelectPartBar : kEditorState::kSelectAudioInputPartBar, 0);
        m_navigation->setMultiCommon();
        closeLibrary();
    }
    selectionMade();
}

void MainEditorIEditorExtensions::selectMultiPart(int part, bool force, bool fromLibrary)
{
    if (force || (!m_voiceMode && (m_selection != PartSelected || part != m_currentPart))) {
        m_selection = m_partAreaSelection = PartSelected;
        m_currentPart = part;
        for (Mixer* mixer : mixers(Mixer::Kind::Parts))
            mixer->setPart(part);
        m_navigation->setPart(part);
        followPart(part);
        setValue(kEditorState::kSelectPartBar, 1);
        if (library(LibraryKind::Voice) || library(LibraryKind::Phrase))
            m_library->setPart(part, 0, fromLibrary);
        else
            closeLibrary();
    }
    setValue(kPartSoloParam8::kCurrentSelectPart, m_currentPart);
    selectionMade();
    updateInfo(true);
}

void MainEditorIEditorExtensions::selectVoicePart(bool force)
{
    if (force || (m_voiceMode && m_selection != PartSelected)) {
        m_selection = m_partAreaSelection = PartSelected;
        for (Mixer* mixer : mixers(Mixer::Kind::Voice))
            mixer->setPart(0);
        m_navigation->setPart(0);
        setValue(kEditorState::kSelectPartBar, 1);
        if (!library(LibraryKind::Voice) && !library(LibraryKind::Phrase))
            closeLibrary();
    }
    selectionMade();
    updateInfo(true);
}

void MainEditorIEditorExtensions::selectADnBUS(int input, bool force)
{
    if (force || m_selection != AudioInputSelected || input != m_currentAudioInput) {
        m_selection = m_audioInputAreaSelection = AudioInputSelected;
        m_currentAudioInput = input;
        for (Mixer* mixer : mixers(Mixer::Kind::AudioInputs))
            mixer->setPart(input);
        m_navigation->setADnBUS(input + 1);
        setValue(kEditorState::kSelectAudioInputPartBar, 1);
        setValue(kEditorState::kSelectAudioInputPart, input);
    }
    selectionMade();
    updateInfo(true);
}

void MainEditorIEditorExtensions::selectionMade()
{
    m_copyPasteArea = CopyPartStrip;
    updateMenuEnable();
}

void MainEditorIEditorExtensions::partUp()
{
    if (m_voiceCompare)
        return;
    if (m_selection == PartSelected) {
        if (m_voiceMode || m_currentPart == 0)
            selectMultiCommon();
        else
            selectMultiPart(m_currentPart - 1);
    } else if (m_selection == AudioInputSelected) {
        if (m_currentAudioInput == 0)
            selectMultiCommon();
        else
            selectADnBUS(m_currentAudioInput - 1);
    }
    shownMixer()->setFocusSelect();
}

void MainEditorIEditorExtensions::partDown()
{
    if (m_voiceCompare)
        return;
    if (m_selection == MultiCommonSelected) {
        if (m_mixerArea == AudioInputMixers)
            selectADnBUS(0);
        else if (m_voiceMode)
            selectVoicePart();
        else
            selectMultiPart(0);
    } else if (m_selection == PartSelected) {
        if (!m_voiceMode && m_currentPart < lastPart)
            selectMultiPart(m_currentPart + 1);
    } else if (m_selection == AudioInputSelected) {
        if (m_currentAudioInput < lastAudioInput)
            selectADnBUS(m_currentAudioInput + 1);
    }
    shownMixer()->setFocusSelect();
}

void MainEditorIEditorExtensions::switchElement(int element)
{
    if (isComparing() || m_drumVoice || m_selection != PartSelected)
        return;
    ValueAddress address = kVoiceElementParam8::kElementAssign;
    address.element = static_cast<short>(address.element + element);
    setValue(address, value(address, partInMode()) == 0 ? 1 : 0, partInMode());
}
