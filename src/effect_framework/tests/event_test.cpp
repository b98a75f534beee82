/*
 * Checks how Qt's keys and characters become the panel's own numbers, and how an event that is
 * moved into a pane's space still reads and sets the one shared pointer.
 */
#include <gtest/gtest.h>

#include "effect_framework/panes/event.h"
#include "effect_framework/tests/effect_alone.h"

TEST(Event, NumbersTheKeys)
{
    for (const auto& [key, number] : {std::pair<int, int>{Qt::Key_Backspace, 1},
                                      {Qt::Key_End, 4},
                                      {Qt::Key_Home, 8},
                                      {Qt::Key_Return, 12},
                                      {Qt::Key_Down, 18},
                                      {Qt::Key_0, 19},
                                      {Qt::Key_9, 28},
                                      {Qt::Key_Equal, 29},
                                      {Qt::Key_Minus, 31},
                                      {Qt::Key_Asterisk, 32},
                                      {Qt::Key_Comma, 35},
                                      {Qt::Key_F1, 36},
                                      {Qt::Key_F16, 51},
                                      {Qt::Key_F17, 0},
                                      {Qt::Key_A, 0}})
        EXPECT_EQ(virtualKeyFromQt(key), number) << key;
    // The character is a signed byte: 233 becomes 233 - 256 = -23, and 256 no longer fits, so it
    // gives 0.
    for (const auto& [text, character] :
         {std::pair<QString, int>{"k", 'k'}, {"", 0}, {QChar(233), -23}, {QChar(256), 0}})
        EXPECT_EQ(characterOf(text), character);
}

TEST(Event, KnowsThePointerInTheSpaceOfAPane)
{
    HeldPointer pointer;
    pointer.place = {30, 40};
    JEvent event{pointer, {1, 2}};
    event.setDoubleClickTime(500);
    // Both shifts add up to -20, -10. Reading applies them, 30 - 20 and 40 - 10; setting takes
    // them back, 1 + 20 and 1 + 10.
    const JEvent local = event.movedBy({-10, -5}).movedBy({-10, -5});
    EXPECT_EQ(local.cursorPosition(), (JPoint{10, 30}));
    EXPECT_EQ(local.doubleClickTime(), 500U);
    local.setCursorPosition({1, 1});
    EXPECT_EQ(pointer.place, (JPoint{21, 11}));
    event.setDoubleClickTime(0);
    // 0 stands for the default time.
    EXPECT_EQ(event.doubleClickTime(), 200U);
}
