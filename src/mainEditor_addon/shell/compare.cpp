#include <optional>

#include <QGuiApplication>

#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/mode_sync.h"
#include "mainEditor_addon/shell/wait_bulk_scope.h"
#include "memapi/editor_interface.h"

// Comparing what was edited with what it was before: the whole mixing, or the voice of one part. Meanwhile nothing can
// be edited.

namespace {

// A knob that is being turned would go on writing its value.
bool isMouseHeld()
{
    return QGuiApplication::mouseButtons().testFlag(Qt::LeftButton);
}

} // namespace

void MainEditorIEditorExtensions::doMultiCompare()
{
    if (canMixingCompare() && !isMouseHeld())
        compare(m_mixingCompare ? NeverCompared : MixingCompare);
    showCompareInMenu();
}

void MainEditorIEditorExtensions::doVoiceCompare()
{
    if (canVoiceCompare() && !isMouseHeld())
        compare(m_voiceCompare ? NeverCompared : VoiceCompare);
    showCompareInMenu();
}

// Also comes when the framework has ended the compare by itself, in the midst of greater changes. Ending it once more
// does nothing there.
void MainEditorIEditorExtensions::cancelCompare()
{
    if (isComparing())
        compare(NeverCompared);
    showCompareInMenu();
}

// The part has got a new voice, which must stay.
void MainEditorIEditorExtensions::abortVoiceCompare(int part)
{
    if (!m_voiceCompare || part != m_comparedPart)
        return;
    m_memory->cancelPartCompare(m_comparedPart);
    showCompare(VoiceCompare, false);
    showCompareInMenu();
}

// Ends the one that runs before it begins another.
void MainEditorIEditorExtensions::compare(CompareKind kind)
{
    std::optional<CWaitBulkScope> scope;
    if (isOnline())
        scope.emplace(*this, true);
    if (m_mixingCompare && m_memory->setCompare(false) >= S_OK)
        showCompare(MixingCompare, false);
    if (m_voiceCompare && m_memory->setPartCompare(m_comparedPart, false) >= S_OK)
        showCompare(VoiceCompare, false);
    if (isComparing() || kind == NeverCompared)
        return;
    m_comparedPart = m_selection.partInMode();
    const HRESULT begun =
        kind == MixingCompare ? m_memory->setCompare(true) : m_memory->setPartCompare(m_comparedPart, true);
    if (begun >= S_OK)
        showCompare(kind, true);
}

void MainEditorIEditorExtensions::showCompare(CompareKind kind, bool on)
{
    const bool isMixing = kind == MixingCompare;
    (isMixing ? m_mixingCompare : m_voiceCompare) = on;
    m_compareKind = kind;
    m_modeSync->compareMode(on);
    for (const auto& forms : m_mixers)
        for (Mixer* mixer : forms)
            isMixing ? mixer->multiCompareMode(on) : mixer->voiceCompareMode(on);
    m_navigation->compareMode(on);
    m_keyboard->compareMode(on);
    setInfoHideMessage(!on ? QString() : isMixing ? QStringLiteral("Mixing Compare") : QStringLiteral("Voice Compare"));
    updateMenuEnable(true);
    setFocus();
}

void MainEditorIEditorExtensions::showCompareInMenu()
{
    const auto check = [this](const char* text, bool on) {
        if (QAction* action = editAction(text)) {
            action->setCheckable(true);
            action->setChecked(on);
        }
    };
    check("&Mixing Compare", m_mixingCompare);
    check("&Voice Compare", m_voiceCompare);
}
