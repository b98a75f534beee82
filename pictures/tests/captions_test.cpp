/*
 * Checks where placeCaption() puts a caption and what is reported when a control gets none. The
 * first tests call it directly with a simple text measure, and the last one draws a whole page
 * from files written to a temporary folder. Each test compares the collected complaints as well,
 * and taking them empties the list for the next case.
 */
#include "backgrounds/captions.h"
#include "backgrounds/page.h"
#include "complaints.h"
#include "picture_file.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

// A measure without fonts keeps the expected places exact: "Volume" is 60 wide and "Vol" 30.
double tenPerLetter(const QString& text)
{
    return 10 * text.size();
}

Widget field(const QRectF& rect)
{
    Widget w;
    w.type = "CTextSlider";
    w.name = "level";
    w.rect = rect;
    return w;
}

TEST(Captions, TakeTheShortFormAndThenTheNextSide)
{
    struct Case {
        const char* name;
        QList<QRectF> neighbours;
        QString text;
        QPointF at;
    };
    const QRectF control(100, 50, 40, 10);
    // Above the control, the text starts at 103. "Volume" would reach 163 and hit the neighbour at
    // 150, while "Vol" ends at 133. At the left it starts at 100 - 4 - 60 = 36, at the right at
    // 140 + 4 = 144.
    const QList<Case> cases = {
        {"nothing near", {}, "Volume", {103, 40}},
        {"long form blocked", {{150, 30, 20, 20}}, "Vol", {103, 40}},
        {"no place above", {{100, 30, 40, 18}}, "Volume", {36, 51}},
        {"nor at the left", {{100, 30, 40, 18}, {60, 50, 38, 10}}, "Volume", {144, 51}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        Occupied occupied({300, 100});
        for (const QRectF& r : test.neighbours)
            occupied.add("neighbour", {r});
        const auto placed =
            placeCaption({"level", {"Volume", "Vol"}}, field(control), {{control}}, occupied, tenPerLetter);
        ASSERT_TRUE(placed);
        EXPECT_EQ(placed->text, test.text);
        EXPECT_EQ(placed->box.topLeft(), test.at);
    }
    EXPECT_EQ(takeComplaints(), QStringList());
}

TEST(Captions, WithoutAPlaceNameTheControl)
{
    Occupied occupied({300, 100});
    // The wall fills the whole area, so neither side is free, and the complaint has to name it.
    occupied.add("a wall", {QRectF(0, 0, 300, 100)});
    const QRectF control(100, 50, 40, 10);
    EXPECT_FALSE(placeCaption({"level", {"Volume"}}, field(control), {{control}}, occupied, tenPerLetter));
    EXPECT_EQ(takeComplaints(), QStringList("level: the caption \"Volume\" finds no place beside a wall"));
}

void write(const QString& file, const QByteArray& content)
{
    QFile f(file);
    // A failed ASSERT leaves only this helper, not the test that called it.
    ASSERT_TRUE(f.open(QFile::WriteOnly));
    f.write(content);
}

// A knob with its value field, and a switch; all are bound to parameters.
const char form[] = R"(<ui><widget class="CBgFrame" name="Fixture">
 <property name="geometry"><rect><x>0</x><y>0</y><width>200</width><height>100</height></rect></property>
 <widget class="CPopupDial" name="dial">
  <property name="geometry"><rect><x>20</x><y>40</y><width>31</width><height>31</height></rect></property>
  <property name="namedAddress"><string>FEkPart/kVolume</string></property></widget>
 <widget class="CTextSlider" name="text">
  <property name="geometry"><rect><x>48</x><y>41</y><width>29</width><height>10</height></rect></property>
  <property name="namedAddress"><string>FEkPart/kVolume</string></property></widget>
 <widget class="COnOffButton" name="mute">
  <property name="geometry"><rect><x>120</x><y>40</y><width>28</width><height>11</height></rect></property>
  <property name="namedAddress"><string>FEkPart/kMute</string></property></widget>
</widget></ui>)";

TEST(Captions, EveryBoundControlNeedsOne)
{
    // The dial and its value field share an address, so a caption for either serves both. An empty
    // caption counts as a decision to have none. "mu*" matches only the switch, so both other
    // controls are reported.
    const struct {
        const char* captions;
        QStringList complaints;
    } cases[] = {
        {R"("dial": "Volume", "mute": "Mute")", {}},
        {R"("text": "Volume", "mute": "")", {}},
        {R"("dial": "Volume")", {"mute: has no caption"}},
        {R"("mu*": "")", {"dial: has no caption", "text: has no caption"}},
    };
    QTemporaryDir folder;
    write(folder.filePath("form.ui"), form);
    for (const auto& test : cases) {
        SCOPED_TRACE(test.captions);
        // Only the description changes from case to case; the form stays as written above.
        write(folder.filePath("form.json"), QByteArray("{\"captions\": {") + test.captions + "}}");
        Page page(Form(folder.filePath("form.ui")), Description(folder.filePath("form.json")), {});
        drawPicture(page.size(), 1, [&](Canvas& c) { page.draw(c); });
        EXPECT_EQ(takeComplaints(), test.complaints);
    }
}

} // namespace
