#include <gtest/gtest.h>

#include <QApplication>
#include <QContextMenuEvent>
#include <QMenu>
#include <QTimer>

#include "mainEditor_addon/context_menus/event_filters.h"
#include "mainEditor_addon/shell/main_window.h"
#include "widgets/buttons/CRadioButton.h"

namespace {

using Place = CMainEditorEventFilter::Place;

// What the menu shows that a right click on the widget opens; a separator is "-".
QStringList entriesAt(QWidget& widget)
{
    QStringList entries;
    QTimer::singleShot(0, &widget, [&entries] {
        auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
        if (!menu)
            return;
        for (QAction* action : menu->actions()) {
            if (!menu->actionGeometry(action).isEmpty())
                entries += action->isSeparator() ? QStringLiteral("-") : action->text().remove('&');
        }
        menu->close();
    });
    QContextMenuEvent rightClick(QContextMenuEvent::Mouse, QPoint(1, 1), widget.mapToGlobal(QPoint(1, 1)));
    QApplication::sendEvent(&widget, &rightClick);
    return entries;
}

} // namespace

TEST(ContextMenus, OfferWhatBelongsToThePlace)
{
    const struct {
        Place place;
        const char* entries;
    } cases[] = {
        {Place::Page, "Undo,Redo,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::Window, "Undo,Redo,-,Initialize Current Mixing...,-,Store Global,Store Mixing,-,Mixer,Edit"},
        {Place::Strip, "Undo,Redo,-,Initialize Current Mixing...,-,Store Global,Store Mixing,-,Mixer,Edit"},
    };
    MainEditorIEditorExtensions window(nullptr, nullptr);
    for (const auto& [place, entries] : cases) {
        QWidget widget;
        CMainEditorEventFilter filter(place, window, nullptr);
        widget.installEventFilter(&filter);
        EXPECT_EQ(entriesAt(widget).join(',').toStdString(), entries);
    }
}

TEST(ContextMenus, ChooseTheButtonUnderThePointer)
{
    MainEditorIEditorExtensions window(nullptr, nullptr);
    CMainEditorEventFilter filter(Place::NavigationButton, window, nullptr);
    CRadioButton button;
    button.installEventFilter(&filter);
    int clicks = 0;
    QObject::connect(&button, &CRadioButton::clicked, [&clicks] { ++clicks; });
    EXPECT_FALSE(entriesAt(button).isEmpty());
    EXPECT_EQ(clicks, 1);
}
