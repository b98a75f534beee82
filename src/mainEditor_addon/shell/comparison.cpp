#include "mainEditor_addon/shell/comparison.h"

#include <optional>

#include <QGuiApplication>

#include "include/menu_entries.h"
#include "include/shared_constants.h"
#include "mainEditor_addon/foundation/wait_bulk_scope.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/mode_sync.h"
#include "memapi/editor_interface.h"
#include "utilities/edit/line_edit.h"

namespace {

// While the mouse is held, no compare starts or ends: a knob that is being turned would go on writing its value.
bool isMouseHeld()
{
    return QGuiApplication::mouseButtons().testFlag(Qt::LeftButton);
}

} // namespace

QColor Comparison::color() const
{
    return m_kind == Voice ? SharedConstants::kVoiceCompareCover : SharedConstants::kMixingCompareCover;
}

void Comparison::toggle(Kind kind)
{
    NS_Utilities::acceptTypedText(); // it belongs to the sound that is heard now
    change(isRunning(kind) ? std::nullopt : std::optional(kind));
}

void Comparison::end()
{
    if (m_isRunning)
        change({});
}

void Comparison::abort(int part)
{
    if (!isRunning(Voice) || part != m_part)
        return;
    m_window.memAPI()->cancelPartCompare(part);
    show(false);
    showInMenu();
}

void Comparison::change(std::optional<Kind> next)
{
    ZebIMemAPI& memory = *m_window.memAPI();
    std::optional<CWaitBulkScope> scope;
    if (m_window.isOnline())
        scope.emplace(m_window, true);
    const auto set = [&](bool on) {
        const HRESULT result = m_kind == Mixing ? memory.setCompare(on) : memory.setPartCompare(m_part, on);
        if (result >= S_OK)
            show(on);
    };
    if (m_isRunning)
        set(false);
    if (m_isRunning || !next)
        return;
    m_kind = *next;
    m_part = m_window.selection().partInMode();
    set(true);
}

void Comparison::show(bool on)
{
    m_isRunning = on;
    m_views.modeSync->compareMode(on);
    for (Mixer* mixer : m_views.mixers)
        showIn(*mixer);
    m_views.navigation->compareMode(on);
    m_views.keyboard->compareMode(on);
    m_window.setInfoHideMessage(!on                ? QString()
                                : m_kind == Mixing ? QStringLiteral("Mixing Compare")
                                                   : QStringLiteral("Voice Compare"));
    if (!on)
        m_window.updateSelectPart(); // to the part that was chosen at the device meanwhile
    m_window.updateMenuEnable(true);
    m_window.setFocus();
}

void Comparison::showIn(Mixer& mixer) const
{
    m_kind == Mixing ? mixer.multiCompareMode(m_isRunning) : mixer.voiceCompareMode(m_isRunning);
}

void Comparison::showInMenu() const
{
    const auto check = [this](const char* text, Kind kind) {
        if (QAction* action = m_window.editAction(text)) {
            action->setCheckable(true);
            action->setChecked(isRunning(kind));
        }
    };
    check(MenuEntry::mixingCompare, Mixing);
    check(MenuEntry::voiceCompare, Voice);
}

// The window's own functions.

void MainEditorIEditorExtensions::doMultiCompare()
{
    if (canMixingCompare() && !isMouseHeld())
        m_comparison.toggle(Comparison::Mixing);
    m_comparison.showInMenu();
}

void MainEditorIEditorExtensions::doVoiceCompare()
{
    if (canVoiceCompare() && !isMouseHeld())
        m_comparison.toggle(Comparison::Voice);
    m_comparison.showInMenu();
}

// Ends the compare. If the framework has ended it by itself, in the middle of greater changes, the window follows, and
// sends the device the whole sound.
void MainEditorIEditorExtensions::cancelCompare()
{
    m_comparison.end();
    m_comparison.showInMenu();
}

void MainEditorIEditorExtensions::abortVoiceCompare(int part)
{
    m_comparison.abort(part);
}
