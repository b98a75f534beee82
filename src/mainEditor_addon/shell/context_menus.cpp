/*
 * Builds the context menus of the window from constant tables. newMenu picks the filter for a
 * place. When a menu is filled, the filter walks its table, leaves out what does not suit the
 * place or the present selection, and turns the rest into actions that call the window's commands.
 * Whether an entry is there and whether it is enabled are separate questions with separate tests.
 * A click on a button that selects something also sets the window's "view kept" flag, which is
 * cleared again after the menu.
 */
#include "mainEditor_addon/shell/context_menus.h"

#include <QMenu>
#include <QPointer>

#include "include/menu_entries.h"
#include "mainEditor_addon/shell/main_window.h"
#include "widgets/buttons/CRadioButton.h"

namespace {

using Window = MainEditorIEditorExtensions;
using Place = CMainEditorEventFilter::Place;

// The text is also the key by which add() looks for the entry in the "Edit" menu, so it must be
// the same in both places. The position goes to isEnabled because copying and pasting depend on
// what lies under the mouse.
struct Entry {
    const char* text; // none: a separator
    void (Window::*command)();
    bool (*isEnabled)(Window& window, const QPoint& position);
    bool isOfOtherAddOn = false; // available only if that add-on has brought its entry in the "Edit" menu
    const char* shortcut = "";   // for entries that the "Edit" menu lacks; the others have the shortcut from there
};

// Makes a plain function with the signature of Entry::isEnabled out of a member function, at
// compile time, so that the tables can be constexpr. A query that takes only the window ignores
// the position.
template <auto query> bool ask(Window& window, const QPoint& position)
{
    if constexpr (std::is_invocable_v<decltype(query), Window&>)
        return std::invoke(query, window);
    else
        return std::invoke(query, window, position);
}

bool always(const Window&)
{
    return true;
}

bool inMultiMode(const Window& window)
{
    return !window.selection().voiceMode();
}

bool withPart(const Window& window)
{
    return window.selection().kind() == Selection::Part;
}

bool withPartOfMixing(const Window& window)
{
    return withPart(window) && inMultiMode(window);
}

bool withVoice(const Window& window)
{
    return withPart(window) && !inMultiMode(window);
}

using Places = unsigned int; // a bit for each

// The place with the value n gets bit n, so places with the values 1 and 3 give 2 | 8 = 10. The
// values must stay below the number of bits in Places, and at least one place must be given, as an
// empty fold over | does not compile.
constexpr Places at(std::same_as<Place> auto... places)
{
    return ((1U << static_cast<int>(places)) | ...);
}

constexpr Places everywhere = ~0U;
constexpr Places whereVoicesAre = everywhere & ~at(Place::Window);
constexpr Places whereMixingsAre = at(Place::Window, Place::Strip, Place::StripButton);
constexpr Places whereCopiesAre = at(Place::CopyablePage, Place::NavigationButton, Place::Strip, Place::StripButton);
constexpr Places whereButtonsSelect = at(Place::CopyablePage, Place::NavigationButton, Place::StripButton);

// Both the places and isThere must agree, or the entry is left out of the menu. An entry that is
// there can still be disabled by its own isEnabled.
struct PlacedEntry {
    Entry entry;
    Places places = everywhere;
    bool (*isThere)(const Window& window) = always;
};

// Has neither a text nor functions, so fillMenu must test the text before it uses anything else of
// an entry.
constexpr PlacedEntry separator{};
// The order here is the order in the menu. The two entries for initialising a voice run the same
// command, but withPartOfMixing and withVoice exclude each other, so one of them at most is shown.
constexpr PlacedEntry entries[] = {
    {{MenuEntry::undo, &Window::doUndo, ask<&Window::canUndo>}},
    {{MenuEntry::redo, &Window::doRedo, ask<&Window::canRedo>}},
    {{MenuEntry::copy, &Window::doCopy, ask<&Window::canCopy>}, whereCopiesAre, withPart},
    {{MenuEntry::paste, &Window::doPaste, ask<&Window::canPaste>}, whereCopiesAre, withPart},
    separator,
    {{MenuEntry::initializeMixing, &Window::doMultiInitialize, ask<&Window::canMultiInitialize>, true},
     whereMixingsAre,
     inMultiMode},
    {{MenuEntry::initializePartVoice, &Window::doVoiceInitialize, ask<&Window::canVoiceInitialize>, true},
     whereVoicesAre,
     withPartOfMixing},
    {{MenuEntry::initializeVoice, &Window::doVoiceInitialize, ask<&Window::canVoiceInitialize>, true},
     whereVoicesAre,
     withVoice},
    separator,
    {{MenuEntry::storeGlobal, &Window::doGlobalStore, ask<&Window::canGlobalStore>, true}},
    {{MenuEntry::storeMixing, &Window::doMultiStore, ask<&Window::canMultiStore>, true}},
    {{MenuEntry::storeVoice, &Window::doVoiceStore, ask<&Window::canVoiceStore>, true}, whereVoicesAre, withPart},
    separator,
    {{"&Mixer", &Window::mixerMode, ask<&Window::canMixerMode>, false, "Ctrl+Right"}},
    {{"&Edit", &Window::editMode, ask<&Window::canEditMode>, false, "Ctrl+Left"}},
};

constexpr Entry drumKeyEntries[] = {
    {"Initialize key", &Window::doDrumInitializekey, ask<&Window::canDrumInitialize>},
    {"Initialize key(with Wave)", &Window::doDrumInitializeKeyWithWav, ask<&Window::canDrumInitialize>},
};

void add(const Entry& entry, QMenu& menu, Window& window, const QPoint& position)
{
    // Null if the "Edit" menu lacks the entry. Then the shortcut comes from the table, and an
    // entry of another add-on is disabled, as there is nothing that it could trigger.
    const QAction* inEditMenu = window.editAction(entry.text);
    const QKeySequence shortcut = inEditMenu ? inEditMenu->shortcut() : QKeySequence(QLatin1String(entry.shortcut));
    QAction* action = menu.addAction(CEventFilter::tr(entry.text), shortcut);
    action->setEnabled(entry.isEnabled(window, position) && (inEditMenu || !entry.isOfOtherAddOn));
    QObject::connect(action, &QAction::triggered, &window, entry.command);
}

} // namespace

CMainEditorEventFilter::CMainEditorEventFilter(Place place, Window& window, QObject* parent,
                                               std::function<void()> select)
    : CEventFilter(window, parent), m_window(window), m_place(place), m_select(std::move(select))
{
}

// The callback runs before the click, and may be empty.
void CMainEditorEventFilter::selectWatched(QObject* watched)
{
    if (m_select)
        m_select();
    auto* button = qobject_cast<CRadioButton*>(watched);
    if (button && (at(m_place) & whereButtonsSelect)) {
        // Must come before click(), which runs the connected slots before it returns. showMenu()
        // clears the flag.
        m_window.setViewKept(true);
        button->click();
    }
}

void CMainEditorEventFilter::fillMenu(QMenu& menu, const QPoint& globalPosition)
{
    for (const PlacedEntry& placed : entries) {
        if (!placed.entry.text)
            menu.addSeparator();
        else if ((at(m_place) & placed.places) && placed.isThere(m_window))
            add(placed.entry, menu, m_window, globalPosition);
    }
}

void CMainEditorEventFilter::showMenu(const QPoint& globalPosition)
{
    // The window can be gone when the base class returns. Therefore only this local pointer is
    // used after the call, and no member.
    const QPointer<Window> window = &m_window;
    CEventFilter::showMenu(globalPosition);
    if (window)
        window->setViewKept(false);
}

CKeyboardEventFilter::CKeyboardEventFilter(Window& window, QObject* parent)
    : CEventFilter(window, parent), m_window(window)
{
}

void CKeyboardEventFilter::fillMenu(QMenu& menu, const QPoint& globalPosition)
{
    // These entries have no conditions of place or selection: both are always listed, and are
    // disabled if the window's canDrumInitialize says no.
    for (const Entry& entry : drumKeyEntries)
        add(entry, menu, m_window, globalPosition);
}

// The window's own functions.

QObject* Window::newMenu(MenuPlace place, QObject* parent, const std::function<void()>& select)
{
    if (place == MenuPlace::DrumKeys)
        return new CKeyboardEventFilter(*this, parent);
    return new CMainEditorEventFilter(place, *this, parent, select);
}
