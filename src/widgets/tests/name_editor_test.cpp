/*
 * Drives a text field bound to a parameter in a fake memory and compares the text on show, the
 * text in memory and the undo steps. The fixture stores "Grand" and opens an active window; typing
 * then changes only the field, and Return, or a move of focus within the window, writes the name.
 * Escape or a new value from outside drops the typed text instead. Further tests cover dropped
 * text, copied records and the spaces that a trimming mode hides.
 */
#include <gtest/gtest.h>

#include <QDropEvent>
#include <QMimeData>
#include <QSignalSpy>
#include <QTest>

#include "memapi/param_info.h"
#include "support/fake_memory_interface.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

const QString Name = "Voice/kName";

class NameEditorTest : public testing::Test {
protected:
    NameEditorTest()
    {
        address = memory.addText(Name, "Grand");
        editor.setNamedAddress(Name);
        memory.bind(&window);
        window.setFocusPolicy(Qt::ClickFocus);
        window.show();
        window.activateWindow();
        // Focus and typed keys need an active window, hence the wait. EXPECT is used because the
        // ASSERT macros return from the function and so cannot stand in a constructor.
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
    }

    QString stored()
    {
        QString name;
        memory.MAPI_getStringParam(address.element, address.parameter, address.channel, name);
        return name;
    }

    void edit(const QString& name)
    {
        editor.setFocus();
        // With all text selected, the first key replaces the old name. An empty name types nothing
        // and leaves the selection, so a following insert() replaces it all.
        editor.selectAll();
        QTest::keyClicks(&editor, name);
    }

    FakeMemoryInterface memory;
    IMemAPI::TSingleBaseAddress address;
    QWidget window;
    // Declared after its parent and so destroyed before it, which keeps the window from deleting
    // this member as a child.
    CNameEditor editor{&window};
    const QSignalSpy accepted{&editor, SIGNAL(acceptEdit())};
    const QSignalSpy aborted{&editor, SIGNAL(abortEdit())};
};

TEST_F(NameEditorTest, ReturnStoresTheNameAsOneUndoStep)
{
    editor.setTrancateMode(CNameEditor::TrancateBothSpaces);
    edit("  Soft 2 ");
    EXPECT_EQ(stored(), "Grand");
    QTest::keyClick(&editor, Qt::Key_Return);
    EXPECT_EQ(stored(), "  Soft 2 ");
    EXPECT_EQ(editor.text(), "Soft 2");
    EXPECT_EQ(memory.undoSteps.size(), 1);
    EXPECT_TRUE(window.hasFocus());
    EXPECT_EQ(accepted.count(), 1);
}

TEST_F(NameEditorTest, AnUnchangedNameIsNotStoredAgain)
{
    edit("Grand");
    QTest::keyClick(&editor, Qt::Key_Return);
    EXPECT_TRUE(memory.undoSteps.empty());
    EXPECT_EQ(accepted.count(), 1);
}

TEST_F(NameEditorTest, AVisitToANameWithHiddenSpacesChangesNothing)
{
    editor.setTrancateMode(CNameEditor::TrancateBothSpaces);
    memory.MAPI_setStringParam(address.element, address.parameter, address.channel, " Grand    ");
    for (const char* typed : {"", "d"}) { // Either text is taken back.
        editor.setFocus();
        QTest::keyClicks(&editor, typed);
        // The empty text has typed nothing, so Backspace here would remove a character of the name
        // itself.
        if (*typed)
            QTest::keyClick(&editor, Qt::Key_Backspace);
        window.setFocus();
        EXPECT_EQ(stored(), " Grand    ");
    }
    EXPECT_TRUE(memory.undoSteps.empty());
    EXPECT_EQ(accepted.count(), 2);

    // Differs from the shown "Grand" by one blank at the end, which is enough for it to be stored;
    // the hidden spaces of the old name are lost with it.
    edit("Grand ");
    window.setFocus();
    EXPECT_EQ(stored(), "Grand ");
    EXPECT_EQ(memory.undoSteps.size(), 1);
}

TEST_F(NameEditorTest, EscapeAndANewNameFromElsewhereEndTheEdit)
{
    edit("Soft");
    QTest::keyRelease(&editor, Qt::Key_Escape); // its press has closed a menu
    EXPECT_EQ(editor.text(), "Soft");
    QTest::keyClick(&editor, Qt::Key_Escape);
    EXPECT_EQ(editor.text(), "Grand");
    EXPECT_TRUE(window.hasFocus());
    EXPECT_EQ(aborted.count(), 1);

    edit("Soft");
    memory.MAPI_setStringParam(address.element, address.parameter, address.channel, "Upright");
    EXPECT_EQ(editor.text(), "Upright");
    EXPECT_FALSE(editor.isEditing());
    QTest::keyClick(&editor, Qt::Key_Escape);
    EXPECT_EQ(editor.text(), "Upright");
    // One more than before: the outside change and the Escape after it add a single abort between
    // them.
    EXPECT_EQ(aborted.count(), 2);
    EXPECT_TRUE(memory.undoSteps.empty());
}

TEST_F(NameEditorTest, AnotherWidgetEndsTheEditButAnotherWindowDoesNot)
{
    edit("Soft");
    QWidget other;
    other.show();
    other.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&other));
    EXPECT_EQ(stored(), "Grand");
    window.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    EXPECT_EQ(editor.text(), "Soft");
    // Focus now leaves the editor inside the same window, and this ends the edit that the change
    // of window left open.
    window.setFocus();
    EXPECT_EQ(stored(), "Soft");
    EXPECT_EQ(accepted.count(), 1);
}

TEST_F(NameEditorTest, TakesWhatTheDeviceCanShow)
{
    QString printable;
    for (char character = ' '; character <= '~'; ++character)
        printable += character;
    edit(printable);
    editor.insert(QString::fromUtf8("é"));
    // Of the 95 characters typed, 94 remain: the colon is refused, as is the inserted é.
    EXPECT_EQ(editor.text(), printable.remove(':'));
}

TEST_F(NameEditorTest, EveryBlankIsTheOneThatTheDeviceHas)
{
    edit("");
    editor.insert(QString::fromUtf8("Warm\tPad\u00a0II\n"));
    EXPECT_EQ(editor.text(), "Warm Pad II ");
}

TEST_F(NameEditorTest, StoresADroppedText)
{
    // The events keep only a pointer to this data, so it has to outlive them.
    QMimeData text;
    text.setText("My ");
    const auto drop = [&] {
        QDragEnterEvent enter({5, 5}, Qt::CopyAction, &text, Qt::LeftButton, {});
        QCoreApplication::sendEvent(&editor, &enter);
        QDropEvent drop({5, 5}, Qt::CopyAction, &text, Qt::LeftButton, {});
        QCoreApplication::sendEvent(&editor, &drop);
    };
    drop();
    EXPECT_EQ(stored(), "My Grand");
    EXPECT_EQ(memory.undoSteps.size(), 1);

    editor.setFocus();
    drop();
    EXPECT_EQ(stored(), "My Grand") << "until the edit ends";
    window.setFocus();
    EXPECT_EQ(stored(), "My My Grand");
}

TEST_F(NameEditorTest, CopiesItsNameAndNeitherPastesNorResetsIt)
{
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    editor.copyParameters(stream, 0);
    stream.device()->reset();
    EXPECT_EQ(TParamInfoReader(&stream).variant.toString(), "Grand");
    EXPECT_TRUE(stream.atEnd());

    editor.setText("Soft");
    // Back to the copied "Grand", so that a paste would have a record to read and would show as a
    // change.
    stream.device()->reset();
    editor.pasteParameters(stream, 0);
    editor.reset2defaults(0);
    EXPECT_EQ(stored(), "Soft");
}

struct Trimming {
    CNameEditor::TrancateMode mode;
    QString shown;
    // For a name of three spaces: a mode that trims one side leaves it whole, and only trimming
    // both gives an empty text.
    QString shownBlank;
};

class NameEditorTrimming : public NameEditorTest, public testing::WithParamInterface<Trimming> {};

TEST_P(NameEditorTrimming, HidesSpaces)
{
    editor.setTrancateMode(GetParam().mode);
    editor.setText("  a b ");
    EXPECT_EQ(editor.text(), GetParam().shown);
    EXPECT_EQ(stored(), "  a b ");
    editor.setText("   ");
    EXPECT_EQ(editor.text(), GetParam().shownBlank);
}

INSTANTIATE_TEST_SUITE_P(, NameEditorTrimming,
                         testing::Values(Trimming{CNameEditor::TrancateNone, "  a b ", "   "},
                                         Trimming{CNameEditor::TrancateLeftSpaces, "a b ", "   "},
                                         Trimming{CNameEditor::TrancateRightSpaces, "  a b", "   "},
                                         Trimming{CNameEditor::TrancateBothSpaces, "a b", ""}));

} // namespace
