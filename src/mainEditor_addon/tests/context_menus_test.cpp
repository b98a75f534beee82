/*
 * Checks the menus that a right click opens in the editor. entriesAt sends the click to a widget,
 * reads the open menu from a timer and closes it, so a test gets the shown entries as plain
 * strings. The fixture attaches a window to a connected framework. The tests choose a selection
 * first, and a mode where it matters, since the entries depend on both and on the place the event
 * filter was made for.
 */
#include <gtest/gtest.h>

#include <QApplication>
#include <QContextMenuEvent>
#include <QMenu>
#include <QTimer>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/context_menus.h"
#include "mainEditor_addon/tests/host_window.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CRadioButton.h"

namespace {

using Place = CMainEditorEventFilter::Place;

QString textOf(const QAction& entry)
{
    return entry.text().remove('&');
}

QString shortcutOf(const QAction& entry)
{
    return entry.shortcut().toString();
}

// What the menu shows that a right click on the widget opens; a separator is "-".
QStringList entriesAt(QWidget& widget, QString (*describe)(const QAction& entry) = textOf)
{
    QStringList entries;
    // Set up before the click, because the menu runs its own event loop inside sendEvent: the
    // timer fires there, fills the entries and closes the menu, and with that sendEvent returns.
    QTimer::singleShot(0, &widget, [&entries, describe] {
        auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
        if (!menu)
            return;
        for (QAction* action : menu->actions()) {
            // Hidden actions have an empty geometry and are left out, as are separators that the
            // menu collapses.
            if (!menu->actionGeometry(action).isEmpty())
                entries += action->isSeparator() ? QStringLiteral("-") : describe(*action);
        }
        menu->close();
    });
    QContextMenuEvent rightClick(QContextMenuEvent::Mouse, QPoint(1, 1), widget.mapToGlobal(QPoint(1, 1)));
    QApplication::sendEvent(&widget, &rightClick);
    return entries;
}

struct ContextMenus : testing::Test {
    ContextMenus() { window.Attach(&framework.memory()); }

    void setMode(bool voiceMode)
    {
        framework.memory().setValue("kEditorState/kMode", voiceMode ? VoiceMode : MultiMode);
        // The selection may follow the mode with a delay, and the selecting calls after this build
        // on it.
        waitUntil([&] { return window.selection().voiceMode() == voiceMode; });
    }

    ConnectedFramework framework;
    MainEditorIEditorExtensions window{nullptr, nullptr};
};

} // namespace

TEST_F(ContextMenus, OfferWhatBelongsToThePlaceAndTheSelection)
{
    enum Selection { Common, Part, Voice };
    const struct {
        Place place;
        Selection selection;
        const char* entries;
    } cases[] = {
        {Place::Page, Common, "Undo,Redo,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::Page, Part,
         "Undo,Redo,-,Initialize Current Part Voice...,-,Store Global,Store Mixing,Store Voice...,-,Mixer,Edit"},
        {Place::Page, Voice,
         "Undo,Redo,-,Initialize Current Voice...,-,Store Global,Store Mixing,Store Voice...,-,Mixer,Edit"},
        {Place::Window, Part, "Undo,Redo,-,Initialize Current Mixing...,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::Window, Voice, "Undo,Redo,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::NavigationButton, Part,
         "Undo,Redo,Copy,Paste,-,Initialize Current Part Voice...,-,Store Global,Store Mixing,Store Voice...,-,"
         "Mixer,Edit"},
        {Place::Strip, Common, "Undo,Redo,-,Initialize Current Mixing...,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::Strip, Part,
         "Undo,Redo,Copy,Paste,-,Initialize Current Mixing...,Initialize Current Part Voice...,-,Store Global,"
         "Store Mixing,Store Voice...,-,Mixer,Edit"},
    };
    for (const auto& [place, selection, entries] : cases) {
        setMode(selection == Voice);
        if (selection == Common)
            window.selectMultiCommon();
        else
            window.selectPartTab(true);
        // Voice goes through the part tab as well, but without choosing a part of a multi.
        if (selection == Part)
            window.selectMultiPart(3);
        QWidget widget;
        CMainEditorEventFilter filter(place, window, nullptr);
        widget.installEventFilter(&filter);
        EXPECT_EQ(entriesAt(widget).join(',').toStdString(), entries);
    }
}

TEST_F(ContextMenus, ChooseTheButtonUnderThePointerInTheSameView)
{
    window.selectMultiPart(3);
    auto& button = *window.findChild<CRadioButton*>("selectPartCommonLFO");
    const COnOffButton& pagesAreShown = window.findChild<TreeAndInfo*>()->editSwitch();
    // The right click checks the button but leaves the pages closed; the normal click further down
    // opens them as well.
    EXPECT_FALSE(entriesAt(button).isEmpty());
    EXPECT_TRUE(button.isChecked());
    EXPECT_FALSE(pagesAreShown.isChecked());
    button.click();
    EXPECT_TRUE(waitUntil([&] { return pagesAreShown.isChecked(); }));
}

TEST_F(ContextMenus, ShowTheShortcutsOfTheEditMenu)
{
    HostWindow host;
    // The entry exists before the window is made, and its F7 must turn up at Undo. The empty
    // strings in the result are entries without a shortcut.
    host.addEntry("&Edit", "&Undo").setShortcut(QKeySequence("F7"));
    MainEditorIEditorExtensions inHost(nullptr, &host);
    EXPECT_EQ(entriesAt(inHost, shortcutOf).join(','), "F7,,-,,-,,,-,Ctrl+Right,Ctrl+Left");
}

TEST_F(ContextMenus, OfferToCopyASingleArpeggio)
{
    window.selectMultiPart(0);
    window.findChild<QAbstractButton*>("selectPartCommonArpeggiator")->click();
    auto& third = *window.findChild<CRadioButton*>("btnArp3");
    // Undo and Redo come first, so the third and fourth entries are the ones for the arpeggio.
    EXPECT_EQ(entriesAt(third).mid(2, 2), QStringList({"Copy", "Paste"}));
    EXPECT_TRUE(third.isChecked());
}
