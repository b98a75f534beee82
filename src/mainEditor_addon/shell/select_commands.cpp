#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "mainEditor_addon/shell/main_window.h"
#include "utilities/edit/line_edit.h"

// Selecting, in the mixers and by key. The selection also goes to the device and to other windows.

namespace {

constexpr int lastPart = 15;
constexpr int lastAudioInput = 1;

enum Tab { PartTab, AudioInputTab };

} // namespace

void MainEditorIEditorExtensions::selectPartTab(bool force)
{
    if (!force && m_selection.mixerArea() == Selection::PartMixers)
        return;
    if (!force) // with force, the mode has changed, and what is being typed belongs to the old one
        NS_Utilities::acceptTypedText();
    const UpdatePause pause(*this);
    m_selection.setMixerArea(Selection::PartMixers);
    m_areas.arrange();
    if (m_selection.kind() == Selection::MultiCommon)
        selectMultiCommon(true);
    else if (m_selection.voiceMode())
        selectVoicePart(true);
    else
        selectMultiPart(m_selection.currentPart(), true);
    setValue("kEditorState/kSelectTab", PartTab);
}

void MainEditorIEditorExtensions::selectADnBUSTab(bool force)
{
    if (!force && m_selection.mixerArea() == Selection::AudioInputMixers)
        return;
    if (!force) // with force, the mode has changed, and what is being typed belongs to the old one
        NS_Utilities::acceptTypedText();
    const UpdatePause pause(*this);
    m_selection.setMixerArea(Selection::AudioInputMixers);
    m_areas.arrange();
    m_libraries.close();
    if (m_selection.kind() == Selection::MultiCommon)
        selectMultiCommon(true);
    else
        selectADnBUS(m_selection.currentAudioInput(), true);
    setValue("kEditorState/kSelectTab", AudioInputTab);
}

void MainEditorIEditorExtensions::selectMultiCommon(bool force)
{
    if (force || m_selection.kind() != Selection::MultiCommon) {
        const bool isPartArea = m_selection.mixerArea() == Selection::PartMixers;
        m_selection.selectMultiCommon();
        setValue(isPartArea ? ValueAddress("kEditorState/kSelectPartBar")
                            : ValueAddress("kEditorState/kSelectAudioInputPartBar"),
                 0);
        m_libraries.close();
    }
    selectionMade();
}

void MainEditorIEditorExtensions::selectMultiPart(int part, bool force, bool fromLibrary)
{
    const bool isSelected = m_selection.kind() == Selection::Part && part == m_selection.currentPart();
    if (force || (!m_selection.voiceMode() && !isSelected)) {
        m_selection.selectPart(part);
        setValue("kEditorState/kSelectPartBar", 1);
        if (m_libraries.followsPart())
            m_libraries.current()->setPart(part, 0, fromLibrary);
        else
            m_libraries.close();
    }
    setValue("kPartSoloParam8/kCurrentSelectPart", m_selection.currentPart());
    selectionMade();
    updateInfo(true);
}

void MainEditorIEditorExtensions::selectVoicePart(bool force)
{
    if (force || (m_selection.voiceMode() && m_selection.kind() != Selection::Part)) {
        m_selection.selectPart(m_selection.currentPart());
        setValue("kEditorState/kSelectPartBar", 1);
        if (!m_libraries.followsPart())
            m_libraries.close();
    }
    selectionMade();
    updateInfo(true);
}

void MainEditorIEditorExtensions::selectADnBUS(int input, bool force)
{
    const bool isSelected = m_selection.kind() == Selection::AudioInput && input == m_selection.currentAudioInput();
    if (force || !isSelected) {
        m_selection.selectAudioInput(input);
        setValue("kEditorState/kSelectAudioInputPartBar", 1);
        setValue("kEditorState/kSelectAudioInputPart", input);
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
    if (m_comparison.isRunning(Comparison::Voice))
        return;
    NS_Utilities::acceptTypedText();
    const int part = m_selection.partInMode();
    const int input = m_selection.currentAudioInput();
    if (m_selection.kind() == Selection::Part && part > 0)
        selectMultiPart(part - 1);
    else if (m_selection.kind() == Selection::AudioInput && input > 0)
        selectADnBUS(input - 1);
    else if (m_selection.kind() != Selection::MultiCommon)
        selectMultiCommon();
    m_areas.shownMixer().setFocusSelect();
}

void MainEditorIEditorExtensions::partDown()
{
    if (m_comparison.isRunning(Comparison::Voice))
        return;
    NS_Utilities::acceptTypedText();
    switch (m_selection.kind()) {
    case Selection::MultiCommon:
        if (m_selection.mixerArea() == Selection::AudioInputMixers)
            selectADnBUS(0);
        else if (m_selection.voiceMode())
            selectVoicePart();
        else
            selectMultiPart(0);
        break;
    case Selection::Part:
        if (!m_selection.voiceMode() && m_selection.currentPart() < lastPart)
            selectMultiPart(m_selection.currentPart() + 1);
        break;
    case Selection::AudioInput:
        if (m_selection.currentAudioInput() < lastAudioInput)
            selectADnBUS(m_selection.currentAudioInput() + 1);
        break;
    }
    m_areas.shownMixer().setFocusSelect();
}

void MainEditorIEditorExtensions::switchElement(int element)
{
    if (!m_memory || isComparing() || m_selection.kind() != Selection::Part || m_selection.drumVoice())
        return;
    const int part = m_selection.partInMode();
    const ValueAddress address = ValueAddress("kVoiceElementParam8/kElementAssign").ofElement(element - 1);
    pushUndoStep(*m_memory, {{address, part}});
    setValue(address, value(address, part) == 0 ? 1 : 0, part);
}
