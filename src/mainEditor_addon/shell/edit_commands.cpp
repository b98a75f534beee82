/*
 * Carries out the window's commands that change or store the sound. Undo and redo go to the
 * memory, initialising and storing trigger entries of the "Edit" menu, and drum keys are left to
 * the keyboard. Muting and solo write the values directly, and push the old ones as an undo step
 * first. A voice dropped on a part is set through the voice library.
 */
#include "include/menu_entries.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"

void MainEditorIEditorExtensions::doUndo()
{
    // The argument gives the direction: true undoes, false redoes.
    if (canUndo())
        m_memory->MAPI_performUndoRedo(true);
}

void MainEditorIEditorExtensions::doRedo()
{
    if (canRedo())
        m_memory->MAPI_performUndoRedo(false);
}

// Initialising and storing are done by other add-ons. Their menu entries are triggered here.

void MainEditorIEditorExtensions::choose(const QString& editEntry, bool isAvailable)
{
    // Null if the command is unavailable or the menu has no such entry. In both cases nothing
    // happens.
    QAction* action = isAvailable ? editAction(editEntry) : nullptr;
    if (action)
        action->trigger();
}

void MainEditorIEditorExtensions::doMultiInitialize()
{
    choose(MenuEntry::initializeMixing, canMultiInitialize());
}

void MainEditorIEditorExtensions::doVoiceInitialize()
{
    // One command serves two menu entries, and the mode decides which one is triggered.
    choose(m_selection.voiceMode() ? MenuEntry::initializeVoice : MenuEntry::initializePartVoice, canVoiceInitialize());
}

void MainEditorIEditorExtensions::doGlobalStore()
{
    choose(MenuEntry::storeGlobal, canGlobalStore());
}

void MainEditorIEditorExtensions::doMultiStore()
{
    choose(MenuEntry::storeMixing, canMultiStore());
}

void MainEditorIEditorExtensions::doVoiceStore()
{
    choose(MenuEntry::storeVoice, canVoiceStore());
}

void MainEditorIEditorExtensions::doDrumInitializekey()
{
    m_views.keyboard->initializeDrumKey();
}

void MainEditorIEditorExtensions::doDrumInitializeKeyWithWav()
{
    m_views.keyboard->initializeDrumKeyWithWave();
}

// Ends a solo. Without a solo, mutes all parts, or unmutes them if any is muted.
void MainEditorIEditorExtensions::muteAll()
{
    if (!m_memory)
        return;
    QList<PartValue> before;
    bool isAnyMuted = false;
    for (int part = 0; part < partCount; ++part) {
        before.append({"kPartMuteParam8/kMuteSwitch", part});
        // One muted part is enough. If only parts 2 and 5 are muted, the loop below writes 0 to
        // all parts; the next call finds none muted and writes 1 to all.
        isAnyMuted |= value("kPartMuteParam8/kMuteSwitch", part) > 0;
    }
    before.append({"kPartSoloParam8/kSoloSwitch"}); // last, because muting a part ends the solo
    // Pushed before either branch writes, so that the step holds the old values whether the solo
    // ends or the mutes change.
    pushUndoStep(*m_memory, before);

    if (value("kPartSoloParam8/kSoloSwitch") > 0) {
        // The mute switches are not written in this case. It takes another call to change them.
        setValue("kPartSoloParam8/kSoloSwitch", 0);
        return;
    }
    for (int part = 0; part < partCount; ++part)
        setValue("kPartMuteParam8/kMuteSwitch", isAnyMuted ? 0 : 1, part);
}

void MainEditorIEditorExtensions::soloChange(int part, bool on)
{
    if (!m_memory)
        return;
    // Both values are in one step, so that a single undo brings back the part together with the
    // switch.
    pushUndoStep(*m_memory, {{"kPartSoloParam8/kCurrentSelectPart"}, {"kPartSoloParam8/kSoloSwitch"}});
    m_memory->MAPI_setUpdatesEnabled(false);
    // The part comes before the switch, so that a solo that starts here does not start with the
    // part chosen before. Updates are enabled again only after both are written.
    setValue("kPartSoloParam8/kCurrentSelectPart", part);
    setValue("kPartSoloParam8/kSoloSwitch", on ? 1 : 0);
    m_memory->MAPI_setUpdatesEnabled(true);
}

// Gives a part the voice that was dropped on it.
void MainEditorIEditorExtensions::selectVoice(int part, int bank, int program)
{
    const QPointer<LibraryVoice> library = m_libraries.voices(); // it can be deleted while the device changes a voice
    // Tested anew before each step, as any of them can end with the library deleted. The part is
    // selected first, because voiceChange is not told which part it is for. Without a voice
    // library, not even the selection changes.
    if (library)
        selectMultiPart(part, false, true);
    if (library)
        library->voiceChange(bank, program);
    if (library)
        library->updateListView();
}
