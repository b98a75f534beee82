#include "utilities/edit/number_edit.h"
#include "utilities/edit/text_edit.h"

#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QLineEdit>
#include <QMenu>
#include <QRegularExpression>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

#include <gtest/gtest.h>

#include "utilities/edit/line_edit.h"

using namespace NS_Utilities;

namespace {

// A window with a widget whose value can be typed, and another widget to click on.
class EditBoxes : public testing::Test {
protected:
    EditBoxes() : knob(&window), other(&window), numbers(&knob, "numbers"), texts(&knob, "texts")
    {
        knob.resize(60, 20);
        other.move(0, 30);
        window.show();
        window.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
    }

    QLineEdit& box() { return *knob.findChild<QLineEdit*>("private.drevan/fw/dynamic_edit_control"); }

    void type(const QString& text)
    {
        box().selectAll();
        QTest::keyClicks(&box(), text);
    }

    QWidget window;
    QWidget knob;
    QLineEdit other;
    CNumEdit numbers;
    CStrEdit texts;
    QSignalSpy proposedNumbers{&numbers, &CNumEdit::numberProposed};
    QSignalSpy abortedNumbers{&numbers, &CNumEdit::aborted};
    QSignalSpy proposedTexts{&texts, &CStrEdit::stringProposed};
    QSignalSpy abortedTexts{&texts, &CStrEdit::aborted};
};

} // namespace

TEST_F(EditBoxes, StartWithTheNumberInTheText)
{
    const struct {
        const char* text;
        const char* format;
        const char* shown;
    } cases[] = {{"12.5 ms", "%.1f", "12.5"},
                 {"-3dB", "%5.1f", "-3.0"},
                 {"7", "%.0f", "7"},
                 {"€ 7", "%.1f", "€ 7"},
                 {"2.49kHz", "%.0f", "2490"}};
    for (const auto& [text, format, shown] : cases) {
        numbers.doEdit(text, format);
        EXPECT_EQ(box().text(), shown);
        EXPECT_EQ(box().selectedText(), shown);
        EXPECT_EQ(box().geometry(), knob.rect());
        numbers.abortInput();
    }
}

TEST_F(EditBoxes, EachEditEndsOnce)
{
    enum End { Return, ClickElsewhere, Escape };
    const struct {
        const char* typed;
        End end;
        int proposed;
        int aborted;
    } cases[] = {{"42", Return, 1, 0},
                 {"42", ClickElsewhere, 1, 0},
                 {"42", Escape, 0, 1},
                 {"-", ClickElsewhere, 0, 1}}; // no number: nothing to propose
    for (const auto& [typed, end, proposed, aborted] : cases) {
        numbers.doEdit("1", "%.0f");
        type(typed);
        if (end == ClickElsewhere)
            other.setFocus();
        else
            QTest::keyClick(&box(), end == Return ? Qt::Key_Return : Qt::Key_Escape);

        EXPECT_EQ(proposedNumbers.size(), proposed) << typed << end;
        EXPECT_EQ(abortedNumbers.size(), aborted) << typed << end;
        EXPECT_FALSE(box().isVisible());
        EXPECT_EQ(QApplication::focusWidget(), end == ClickElsewhere ? static_cast<QWidget*>(&other) : &knob);
        if (proposed) {
            EXPECT_EQ(proposedNumbers.first().first().toDouble(), 42);
        }
        proposedNumbers.clear();
        abortedNumbers.clear();
    }
    numbers.acceptInput();
    EXPECT_EQ(proposedNumbers.size(), 0);
}

TEST_F(EditBoxes, KeepTheKeysThatDeleteFromTheWindowsCommands)
{
    QAction command;
    command.setShortcuts({QKeySequence("Delete"), QKeySequence("Ctrl+Delete"), QKeySequence("Ctrl+Backspace")});
    const QSignalSpy chosen(&command, &QAction::triggered);
    window.addAction(&command);
    texts.doEdit("ab cd", QRegularExpression(".*"));
    box().setCursorPosition(0);
    QTest::keyClick(&box(), Qt::Key_Delete);
    QTest::keyClick(&box(), Qt::Key_Delete, Qt::ControlModifier);
    EXPECT_EQ(box().text(), "cd");
    QTest::keyClick(&box(), Qt::Key_Backspace, Qt::ControlModifier);
    EXPECT_EQ(chosen.size(), 0);
}

TEST_F(EditBoxes, EndWithAnEscapeThatWasPressedInThemAndKeepItFromTheWindow)
{
    QAction close;
    close.setShortcut(Qt::Key_Escape);
    const QSignalSpy closed(&close, &QAction::triggered);
    window.addAction(&close);
    numbers.doEdit("1", "%.0f");
    QTest::keyRelease(&box(), Qt::Key_Escape); // its press has closed a menu
    EXPECT_TRUE(box().isVisible());
    QTest::keyClick(&box(), Qt::Key_Escape);
    EXPECT_FALSE(box().isVisible());
    EXPECT_EQ(closed.size(), 0);
}

TEST_F(EditBoxes, LeaveTheKeysToTheWidgetWhenAnotherWindowEndsThem)
{
    numbers.doEdit("1", "%.0f");
    type("42");
    QWidget otherProgram;
    otherProgram.show();
    otherProgram.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&otherProgram));
    EXPECT_EQ(proposedNumbers.size(), 1);
    window.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    EXPECT_EQ(QApplication::focusWidget(), &knob);
}

TEST_F(EditBoxes, TakeThousandsAndChosenTextsForNumbers)
{
    const QSignalSpy words(&numbers, &CNumEdit::textProposed);
    numbers.setTexts({"off", "L63"});
    for (const char* typed : {"2.5k", "l63", "offk", "4,5", "5,5k"}) { // many keyboards' number pads write a comma
        numbers.doEdit("1", "%.0f");
        type(typed);
        QTest::keyClick(&box(), Qt::Key_Return);
    }
    EXPECT_EQ(proposedNumbers, (QList<QVariantList>{{2500.0}, {4.5}, {5500.0}}));
    EXPECT_EQ(words, (QList<QVariantList>{{"L63"}, {"off"}}));
}

TEST_F(EditBoxes, ServeOneEditorAtATime)
{
    numbers.doEdit("1", "%.0f");
    texts.doEdit("C", QRegularExpression("[A-G]#?-?[0-9]"));
    EXPECT_EQ(abortedNumbers.size(), 1);
    type("xC#-2");
    EXPECT_EQ(box().text(), "C#-2");
    QTest::keyClick(&box(), Qt::Key_Return);
    EXPECT_EQ(proposedTexts.size(), 1);
    EXPECT_EQ(proposedNumbers.size(), 0);

    numbers.doEdit("1", "%.0f");
    type("C123456789");
    EXPECT_EQ(box().text(), "123456");
    QTest::keyClick(&box(), Qt::Key_Return);
    EXPECT_EQ(proposedTexts.size(), 1);
    EXPECT_EQ(proposedNumbers.size(), 1);
    EXPECT_EQ(abortedTexts.size(), 0);
}

TEST_F(EditBoxes, OfferToPasteWhatSuits)
{
    const auto pasteIsOffered = [this](const QString& clipboard) {
        QApplication::clipboard()->setText(clipboard);
        bool offered = false;
        QTimer::singleShot(0, [&] {
            auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            ASSERT_TRUE(menu);
            EXPECT_EQ(menu->actions().size(), 6);
            offered = menu->actions().last()->isEnabled();
            menu->close();
        });
        QContextMenuEvent event(QContextMenuEvent::Mouse, {}, box().mapToGlobal(QPoint()));
        QApplication::sendEvent(&box(), &event);
        return offered;
    };
    numbers.doEdit("1", "%.0f");
    EXPECT_TRUE(pasteIsOffered("12.5"));
    EXPECT_FALSE(pasteIsOffered("twelve"));
    EXPECT_TRUE(box().isVisible()); // the menu does not end the edit
    texts.doEdit("C", QRegularExpression("[A-G]"));
    EXPECT_TRUE(pasteIsOffered("A"));
    EXPECT_FALSE(pasteIsOffered("Am"));
}

TEST_F(EditBoxes, EscapeBringsTheOldTextBack)
{
    CCustomLineEdit name(&window, "name");
    QSignalSpy aborted(&name, &CCustomLineEdit::abortEdit);
    name.setText("Piano");
    name.show();
    name.setFocus();
    QTest::keyClicks(&name, " 2");
    QTest::keyClick(&name, Qt::Key_Escape);
    EXPECT_EQ(name.text(), "Piano");
    EXPECT_EQ(aborted.size(), 1);
}
