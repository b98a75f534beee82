#include <gtest/gtest.h>

#include <QApplication>
#include <QLineEdit>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CTextSlider.h"

namespace {

const QString Name = "Part/kValue";

class Memory : public FakeMemoryInterface {
public:
    HRESULT MAPI_getDisplayStringForValue(short, int, QString* text, QPixmap*, int value, int, short, short) override
    {
        *text = value < texts.size() ? texts[value] : QString::number(value);
        return S_OK;
    }

    QStringList texts;
};

class ValueTextTest : public testing::Test {
protected:
    ValueTextTest() { window.resize(200, 100); }

    void bind(int minimum, int maximum, int value)
    {
        memory.add(Name, {minimum, maximum, value});
        memory.bind(&window);
    }

    QList<int> written() { return memory.takeWrittenValues(); }

    QLineEdit* openEditor() // by a double click
    {
        window.show();
        QTest::mouseDClick(&edited(), Qt::LeftButton);
        auto* editor = edited().findChild<QLineEdit*>();
        return editor && editor->isVisible() ? editor : nullptr;
    }

    void type(const QString& text)
    {
        QLineEdit* editor = openEditor();
        ASSERT_TRUE(editor);
        editor->setText(text);
        QTest::keyClick(editor, Qt::Key_Return);
        EXPECT_FALSE(editor->isVisible());
    }

    virtual QWidget& edited() = 0;

    Memory memory;
    QWidget window;
};

class TextSliderTest : public ValueTextTest {
protected:
    TextSliderTest()
    {
        slider.setGeometry(20, 20, 40, 20);
        slider.setNamedAddress(Name);
        slider.setEditable(true);
    }

    QWidget& edited() override { return slider; }

    QString shown(int value) const
    {
        QString text;
        slider.stringForValue(value, text);
        return text;
    }

    void mouse(QEvent::Type type, Qt::KeyboardModifiers modifiers = {}) { sendMouse(slider, type, {5, 5}, modifiers); }

    int dragged(int pixelsUp, Qt::KeyboardModifiers modifiers = {})
    {
        QCursor::setPos(QCursor::pos() - QPoint(0, pixelsUp));
        mouse(QEvent::MouseMove, modifiers);
        return slider.value();
    }

    CTextSlider slider{&window};
};

TEST_F(TextSliderTest, IsDraggedUpAndDownWithAHiddenPointer)
{
    bind(0, 127, 64);
    const QPoint origin = window.mapToGlobal(QPoint(25, 25));
    QCursor::setPos(origin);
    mouse(QEvent::MouseButtonPress);
    EXPECT_EQ(QCursor::pos(), origin) << "or a second click there would be no double click";
    EXPECT_EQ(dragged(0), 64);
    EXPECT_EQ(written(), QList<int>());
    EXPECT_EQ(dragged(3), 67);
    EXPECT_EQ(dragged(500), 127);
    EXPECT_EQ(dragged(-1), 126) << "the way back counts at once";
    mouse(QEvent::MouseButtonRelease);
    EXPECT_EQ(QCursor::pos(), origin);
    EXPECT_EQ(written(), (QList<int>{67, 127, 126}));
}

TEST_F(TextSliderTest, IsFastInLargeRangesAndEvenInSmallOnes)
{
    bind(0, 16383, 100);
    mouse(QEvent::MouseButtonPress);
    EXPECT_EQ(dragged(1), 110);
    EXPECT_EQ(dragged(1, Qt::ShiftModifier), 111);
    mouse(QEvent::MouseButtonRelease);

    slider.setNamedAddress("");
    slider.setRange(-4, 4);
    for (const int direction : {1, -1}) {
        slider.setValue(-2);
        mouse(QEvent::MouseButtonPress);
        EXPECT_EQ(dragged(7 * direction), -2);
        EXPECT_EQ(dragged(direction), -2 + direction);
        mouse(QEvent::MouseButtonRelease);
    }
}

TEST_F(TextSliderTest, TakesTheTextFromTheFirstSourceThatHasOne)
{
    slider.setFormatLabel("%.1f");
    EXPECT_EQ(shown(3), "3.0");
    memory.texts = {"off", "1 ms", "2 ms"};
    bind(0, 2, 0);
    EXPECT_EQ(shown(1), "1 ms");
    slider.setReplaceBefore(" MS$");
    EXPECT_EQ(shown(1), "1 ms");
    slider.setCaseSensitivity(Qt::CaseInsensitive);
    EXPECT_EQ(shown(1), "1");
    slider.setMatchLabel("one");
    slider.setMatchValue(1);
    EXPECT_EQ(shown(1), "one");
    slider.setLookupFunc([](QString& text, int value) { text = QString(value, 'x'); });
    EXPECT_EQ(shown(1), "x");
}

struct TypedText {
    const char* name;
    QStringList texts;
    QString typed;
    int value;
};

class TypedNumbers : public TextSliderTest, public testing::WithParamInterface<TypedText> {};

TEST_P(TypedNumbers, ChooseTheNearestValueInOneUndoStep)
{
    const auto& [name, texts, typed, value] = GetParam();
    memory.texts = texts;
    slider.setConvertK(true);
    slider.setFormatLabel("%g");
    bind(0, static_cast<int>(texts.size()) - 1, 0);
    type(typed);
    EXPECT_EQ(written(), value == 0 ? QList<int>() : QList<int>{value});
    EXPECT_EQ(memory.undoSteps.size(), value == 0 ? 0U : 1U);
}

INSTANTIATE_TEST_SUITE_P(, TypedNumbers,
                         testing::Values(TypedText{"Exact", {"-1.0dB", "0.0dB", "1.0dB"}, "1", 2},
                                         TypedText{"Between", {"-1.0dB", "0.0dB", "1.0dB"}, "0.4", 1},
                                         TypedText{"BelowAll", {"-1.0dB", "0.0dB", "1.0dB"}, "-9", 0},
                                         TypedText{"Thousands", {"800", "1.0k", "1.2k", "2.5k"}, "1300", 2},
                                         TypedText{"TypedThousands", {"800", "1.02k", "2.49k", "3.0k"}, "2.5k", 2},
                                         TypedText{"Unit", {"-3%", "0%", "3%"}, "3%", 2},
                                         TypedText{"Word", {"L1", "C", "R1"}, "r1", 2},
                                         TypedText{"Off", {"off", "1", "2"}, "0", 0},
                                         TypedText{"BesideInfinity", {"-@dB", "-22dB", "-3dB", "0dB"}, "-3", 2},
                                         TypedText{"ZeroBesideInfinity", {"-@dB", "-22dB", "-3dB", "0dB"}, "0", 3},
                                         TypedText{"FirstOfEqualTexts", {"0", "1", "1", "2"}, "1", 1}),
                         [](const auto& info) { return info.param.name; });

TEST_F(TextSliderTest, ComputesTypedNumbersWithoutTexts)
{
    slider.setUseTableId(false);
    slider.setRangeDiv(100);
    slider.setFormatLabel("%.2f");
    bind(0, 127, 35);
    ASSERT_TRUE(openEditor());
    EXPECT_EQ(openEditor()->text(), "0.35");
    type("0.29");
    EXPECT_EQ(written(), QList<int>{29});
    type("99999");
    EXPECT_EQ(written(), QList<int>{127});
}

TEST_F(TextSliderTest, FindsATypedTextWhateverItsCaseAndBlanks)
{
    memory.texts = {"C 1", "C#1", "D 1"};
    slider.setEditType(CTextSlider::editString);
    slider.setEditStrRule("[A-G# 0-8]*");
    slider.setEvaluateRemove("[ ]");
    slider.setCaseSensitivity(Qt::CaseInsensitive);
    bind(0, 2, 0);
    type("d1");
    EXPECT_EQ(written(), QList<int>{2});
    type("G1");
    EXPECT_EQ(written(), QList<int>());
    EXPECT_FALSE(slider.isEditing());
}

TEST_F(TextSliderTest, ANewValueEndsTheEditOverItsBackground)
{
    slider.setBackgroundPixmap(paintedStrip({40, 20}, {Qt::blue}));
    bind(0, 127, 35);
    QLineEdit* editor = openEditor();
    ASSERT_TRUE(editor);
    EXPECT_TRUE(slider.isEditing());
    EXPECT_EQ(shownColor(slider, {1, 1}), QColor(Qt::blue));
    editor->setText("99");
    memory.setValue(Name, 50);
    EXPECT_FALSE(slider.isEditing());
    EXPECT_FALSE(editor->isVisible());
    EXPECT_EQ(slider.value(), 50);
    EXPECT_EQ(written(), QList<int>());
}

class LabelDisplayTest : public ValueTextTest {
protected:
    LabelDisplayTest()
    {
        label.setGeometry(20, 20, 60, 60);
        label.setNamedAddress(Name);
    }

    QWidget& edited() override { return label; }

    CLabelDisplay label{&window};
};

TEST_F(LabelDisplayTest, WritesOnlyWhenItIsEditableAndOnlyResetsAndPastes)
{
    bind(0, 127, 64);
    memory.setValue(Name, 30);
    EXPECT_EQ(label.text(), "30");
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    label.copyParameters(stream, 0);
    label.reset2defaults(0);
    EXPECT_TRUE(records.isEmpty());
    EXPECT_EQ(written(), QList<int>());

    label.setEditable(true);
    label.copyParameters(stream, 0);
    memory.setValue(Name, 31);
    EXPECT_EQ(written(), QList<int>());
    label.reset2defaults(0);
    stream.device()->reset();
    label.pasteParameters(stream, 0);
    EXPECT_EQ(written(), (QList<int>{64, 30}));
    EXPECT_EQ(label.text(), "30");
}

TEST_F(LabelDisplayTest, OffersATypedNumber)
{
    const QSignalSpy numbers(&label, SIGNAL(valueChanged(double)));
    label.setTextNoUnit("7ms");
    EXPECT_EQ(label.text(), "7");
    label.setText("12.34 ms");
    EXPECT_FALSE(openEditor());
    label.setEditable(true);
    ASSERT_TRUE(openEditor());
    EXPECT_EQ(openEditor()->text(), "12.3");
    type("5.5");
    ASSERT_EQ(numbers.count(), 1);
    EXPECT_EQ(numbers.first().first().toDouble(), 5.5);
}

TEST_F(LabelDisplayTest, ReturnsFromAnAlternativeTextToThePresentValue)
{
    bind(0, 127, 64);
    for (const int value : {70, 71}) {
        label.altDisplayBegin();
        memory.setValue(Name, value);
        label.setText("Stored");
        EXPECT_EQ(label.text(), "Stored");
        label.altDisplayEnd();
        EXPECT_EQ(label.text(), "Stored") << "stays for a moment";
        EXPECT_TRUE(waitUntil([&] { return label.text() == QString::number(value); }));
    }
}

TEST_F(LabelDisplayTest, DividesItsTextIntoLines)
{
    const auto lowestInk = [&] {
        const QImage image = label.grab().toImage();
        int lowest = -1;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (image.pixelColor(x, y).red() > image.pixelColor(x, y).green() + 60)
                    lowest = y;
        return lowest;
    };
    label.setForegroundColor(Qt::red);
    label.setAlignment(Qt::AlignLeft | Qt::AlignTop);
    label.setLineSpace(3);
    label.setText("H");
    const int first = lowestInk();
    label.setText("H{H}H");
    EXPECT_EQ(lowestInk(), first + 2 * (label.fontMetrics().height() + 3));
}

TEST_F(LabelDisplayTest, ShowsTheFirstBackgroundThatFits)
{
    label.setBackgroundColor(Qt::green);
    EXPECT_EQ(shownColor(label), QColor(Qt::green));
    label.setBgPixmap(paintedStrip({1, 1}, {Qt::blue}));
    EXPECT_EQ(shownColor(label, {59, 59}), QColor(Qt::blue));
    label.setcombinedImage(paintedStrip({60, 60}, {Qt::red, Qt::gray}));
    label.setnSubImages(2);
    EXPECT_EQ(shownColor(label), QColor(Qt::red));
    label.setEnabled(false);
    EXPECT_EQ(shownColor(label), QColor(Qt::gray));
    label.setnSubImages(1);
    EXPECT_EQ(shownColor(label), QColor(Qt::blue)) << "no row for the disabled label";
}

// Qt tells the second tap on one place as a double click, however late it is, and the third as a press.
TEST(ValueFields, AreTypedInAfterADoubleClickOfAFingerOrAPen)
{
    constexpr QPoint place(20, 40), above(20, 10);
    const struct {
        QEvent::Type press;
        quint64 time;
        QPoint end;
        bool opens;
    } strokes[] = {
        {QEvent::MouseButtonPress, 10'000, place, false},    {QEvent::MouseButtonDblClick, 13'000, place, false},
        {QEvent::MouseButtonPress, 13'100, place, true},     {QEvent::MouseButtonPress, 13'200, place, false},
        {QEvent::MouseButtonDblClick, 16'000, above, false}, {QEvent::MouseButtonPress, 16'300, above, false},
    };
    CTextSlider slider;
    CLabelDisplay label;
    slider.setEditable(true);
    label.setEditable(true);
    for (QWidget* field : {static_cast<QWidget*>(&slider), static_cast<QWidget*>(&label)}) {
        field->resize(40, 50);
        field->show();
        for (const QPointingDevice* hand : touchScreenAndPen()) {
            for (const auto& [press, time, end, opens] : strokes) {
                sendMouse(*field, press, place, {}, hand, time);
                sendMouse(*field, QEvent::MouseMove, end, {}, hand, time + 50);
                sendMouse(*field, QEvent::MouseButtonRelease, end, {}, hand, time + 100);
                auto* editor = field->findChild<QLineEdit*>();
                EXPECT_EQ(editor && editor->isVisible(), opens) << hand->name().toStdString() << " at " << time;
                if (editor)
                    QTest::keyClick(editor, Qt::Key_Escape);
            }
        }
    }
}

} // namespace
