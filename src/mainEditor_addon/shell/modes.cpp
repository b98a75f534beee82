#include <algorithm>

#include "include/menu_entries.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

namespace {

constexpr int pauseAfterChanges = 100;

} // namespace

// Stops painting while the mode changes. A moment after the last change, the whole window is painted once.
void MainEditorIEditorExtensions::modeChanging(bool changing)
{
    if (changing) {
        if (m_modeChangeDepth++ == 0)
            setUpdatesEnabled(false);
    } else if (m_modeChangeDepth > 0 && --m_modeChangeDepth == 0) {
        if (isVisible())
            QTimer::singleShot(pauseAfterChanges, this, &MainEditorIEditorExtensions::restartUpdate);
        else
            restartUpdate(); // when the program starts, the first picture must not wait
    }
}

void MainEditorIEditorExtensions::restartUpdate()
{
    if (m_modeChangeDepth == 0)
        setUpdatesEnabled(true);
}

void MainEditorIEditorExtensions::updateMode()
{
    const bool voiceMode = m_mode && m_mode->getValue() == VoiceMode;
    if (voiceMode == m_selection.voiceMode())
        return;
    const UpdatePause pause(*this);
    m_libraries.leaveMode();
    m_selection.setVoiceMode(voiceMode);
    if (!voiceMode)
        setValue("kPartSoloParam8/kCurrentSelectPart", m_selection.currentPart());
    if (m_selection.mixerArea() == Selection::PartMixers)
        selectPartTab(true);
    showModeInMenu();
    updateMenuEnable();
}

void MainEditorIEditorExtensions::showModeInMenu()
{
    const bool voiceMode = m_selection.voiceMode();
    for (const char* text : {MenuEntry::initializeMixing, MenuEntry::storeMixing, MenuEntry::mixingCompare})
        if (QAction* action = editAction(text))
            action->setVisible(!voiceMode);
    const QString initialize[] = {tr(MenuEntry::initializePartVoice), tr(MenuEntry::initializeVoice)};
    if (QAction* action = editAction(initialize[!voiceMode]))
        action->setText(initialize[voiceMode]);
}

void MainEditorIEditorExtensions::followPart(int part)
{
    if (m_memory)
        m_memory->assignPartContext(&m_partValues, part);
    setValue("kEditorState/kSelectPart", part);
}

void MainEditorIEditorExtensions::updateOnline()
{
    if (!m_memory)
        return;
    if (value("kEditorState/kOnline") != Online) {
        selfCompare(false);
        selfAudition(false);
    }
    updateSelectPart(false);
    updateMenuEnable();
}

// Updates "Paste": what was copied from a normal voice fits no drum voice.
void MainEditorIEditorExtensions::updateVoiceType()
{
    updateMenuEnable();
}

// Selects the part that was chosen at the device. With several editor windows, each keeps its part. While the mode
// changes, the device model already has the new mode and its first part. The window then keeps its own part, and sets
// it in the model when it has changed its mode, too.
void MainEditorIEditorExtensions::updateSelectPart(bool follow)
{
    if (!m_memory || m_comparison.isRunning(Comparison::Voice) || m_libraries.current()
        || (value("kEditorState/kMode") == VoiceMode) != m_selection.voiceMode())
        return;
    if (follow && container()) {
        const QList<QWidget*> windows = container()->findChildren<QWidget*>(Qt::FindDirectChildrenOnly);
        if (std::ranges::any_of(windows, [this](QWidget* window) {
                return window != this && window->isVisible() && qobject_cast<IEditorExtensions*>(window);
            }))
            return;
    }
    m_selection.setCurrentPart(value("kPartSoloParam8/kCurrentSelectPart"));
}

void MainEditorIEditorExtensions::refresh()
{
    for (const Mixer::Kind kind : {Mixer::Kind::Parts, Mixer::Kind::Voice})
        for (Mixer* mixer : m_views.mixersOf(kind))
            mixer->refresh();
    m_views.navigation->refreshEditors();
}
