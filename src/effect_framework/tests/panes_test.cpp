/*
 * Tests the panel machinery with a minimal effect: which pane gets an event, who holds the mouse,
 * the modal state and the input, how values travel between controls, storage and effect, and what
 * is painted anew. Test controls write down what they hear and count their paintings, and a test
 * panel notes what arrives at the panel itself. Changes on the effect's side reach the controls
 * through idle calls, so many tests make one before they compare. The drawing tests read single
 * pixels back from a small canvas.
 */
#include <functional>

#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "effect_framework/controls/rotary_switch.h"
#include "effect_framework/controls/slide_switch.h"
#include "effect_framework/controls/vu_meter.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/panes/matrix_menu.h"
#include "effect_framework/tests/effect_alone.h"

namespace {

// An effect with a panel, but without a device and a widget around them.

constexpr ParameterDescriptor testParameters[] = {
    {"Level", ParameterDescriptor::Continuous, 0, 100, 0},
    {"Type", ParameterDescriptor::List, 0, 3, 1},
};
// Level starts at 50 of 100, so its controls open with 0.5. Type starts with the first of four
// values, whose middle is 0.5 / 4 = 0.125.
constexpr ProgramDescriptor testPrograms[] = {{"Init", {50, 0}}};
constexpr EffectTables testTables{"Test", testParameters, testPrograms, {}, {}, 1};

// Notes what it hears, and paints itself in a colour.
class TestControl : public JControl {
public:
    using JControl::JControl;

    // One word and a point for each mouse event, with a space at the end; closing the modal state
    // adds its own word.
    QString heard;
    // Static, so it outlives a test and must be cleared before use. One text for all controls
    // shows the order between them.
    inline static QString crossings; // of the pointer, with the tags of all
    // Counts drawEnabled calls, so it shows whether a pane was painted again or came from an
    // image.
    int drawn = 0;
    JColor color{255, 0, 0};

protected:
    void drawEnabled(JCanvas& canvas) override
    {
        ++drawn;
        canvas.setColor(color);
        canvas.fillRect(drawRect());
    }
    bool onMouseDown(const JEvent& event) override { return hear("down", event); }
    bool onMouseMoved(const JEvent& event) override { return hear("move", event); }
    void onMouseUp(const JEvent& event) override { hear("up", event); }
    void onMouseEnter(const JEvent&) override { crossings += QStringLiteral("+%1").arg(tag()); }
    void onMouseLeave(const JEvent&) override { crossings += QStringLiteral("-%1").arg(tag()); }
    // Only a double click makes the control modal; a single press just starts a drag.
    bool onOpenModal(const JEvent& press) override { return press.buttons & DoubleClick; }
    bool onCloseModal(bool commit) override
    {
        heard += commit ? "commit " : "cancel ";
        return true;
    }

private:
    // The points are in the space of the parent view, not counted from the control's own corner.
    // Returning true takes the event, so a press also captures the mouse.
    bool hear(const char* what, const JEvent& event)
    {
        heard += QStringLiteral("%1 %2,%3 ").arg(what).arg(event.point.x).arg(event.point.y);
        return true;
    }
};

class TestPanel : public JGuiEditor {
public:
    using JGuiEditor::JGuiEditor;
    using JGuiEditor::root;

    // Block sizes, custom message types and keys that no pane took share this list in the order of
    // their arrival.
    std::vector<int> told;

    TestControl& add(JView& parent, const JRect& rect, int tag)
    {
        // The panel takes the control over, so the reference holds until the control is taken off
        // or the panel goes.
        return *addControl(parent, std::make_unique<TestControl>(*this, rect, tag));
    }

protected:
    void blockSizeChanged(int samples) override { told.push_back(samples); }
    void dispatchCustom(int type, void*) override { told.push_back(type); }
    bool onKeyDown(const JKeyEvent& event) override
    {
        told.push_back(event.virtualKey);
        return true;
    }
};

class PanelTest : public testing::Test {
protected:
    PanelTest() { panel.open(); }
    ~PanelTest() override { panel.close(); }

    // The left button is set in movements and idle events, too, so whether a drag is going on must
    // not be read from it.
    JEvent at(const JPoint& point, unsigned time = 0) { return {pointer, point, LeftButton, 0, time}; }

    // The panel refers to the wrapper and therefore comes after it. It is closed in the
    // destructor's body, before any member goes.
    EffectAlone wrapper{testTables};
    HeldPointer pointer;
    TestPanel panel{wrapper};
};

class Ear : public JListener {
public:
    void valueChanged(int tag, float) override { heard.push_back(tag); }

    std::vector<int> heard;
};

TEST(Listener, HearsUntilEitherSideGoes)
{
    // The scopes set the order: other dies while the broadcaster still lives, and later the
    // broadcaster dies while ear is attached. Neither may leave a link to the dead side. The value
    // 2 is missing from ear because it wasn't listening then.
    Ear ear;
    {
        JBroadcaster voice;
        EXPECT_TRUE(ear.attach(&voice));
        EXPECT_FALSE(voice.addListener(&ear)); // once is enough
        {
            Ear other;
            other.attach(&voice);
            voice.broadcastValue(1, 0);
            EXPECT_EQ(other.heard, std::vector{1});
        }
        ear.setListening(false);
        voice.broadcastValue(2, 0);
        ear.setListening(true);
        voice.broadcastValue(3, 0);
        EXPECT_EQ(ear.heard, (std::vector{1, 3}));
    }
    EXPECT_FALSE(ear.detach(nullptr));
}

class Input : public PanelTest {
protected:
    Input()
    {
        panel.root().setRect({0, 0, 100, 100});
        // The view's corner is at 10, 10, so a panel point less 10 is the point that the controls
        // hear.
        view = panel.addPane(panel.root(), std::make_unique<JView>(panel, JRect{10, 10, 90, 90}));
    }

    JView* view;
};

TEST_F(Input, ReachesTheUppermostPaneUnderThePointer)
{
    TestControl& lower = panel.add(*view, {0, 0, 20, 20}, 0);
    TestControl& upper = panel.add(*view, {10, 10, 30, 30}, 1);
    // The hit rectangle counts from the pane's own corner. That is at 20, 20 in the panel, so the
    // pane is hit from 25 up to but not including 30. At 24, 24 the press falls through to the
    // lower pane, though the upper one is drawn there.
    upper.setHitRect({5, 5, 10, 10});

    EXPECT_EQ(panel.paneAt(at({9, 10})), nullptr);
    EXPECT_EQ(panel.paneAt(at({10, 10})), &lower);
    EXPECT_EQ(panel.paneAt(at({24, 24})), &lower);
    EXPECT_EQ(panel.paneAt(at({25, 25})), &upper);
    EXPECT_EQ(panel.paneAt(at({30, 30})), nullptr); // the view lies there, but no pane in it

    upper.hide();
    EXPECT_EQ(panel.paneAt(at({25, 25})), &lower);
    // Turning off the view's mouse input shuts out its children as well.
    view->setMouseEnabled(false);
    EXPECT_EQ(panel.paneAt(at({25, 25})), nullptr);
}

TEST_F(Input, StaysWithAPaneFromThePressToTheRelease)
{
    TestControl& first = panel.add(*view, {0, 0, 20, 20}, 0);
    TestControl& second = panel.add(*view, {20, 0, 40, 20}, 1);
    EXPECT_TRUE(panel.mouseDown(at({12, 13})));
    EXPECT_TRUE(panel.mouseMoved(at({32, 13})));
    // The second press first ends the old drag, so the first control hears an "up" at the new
    // point 23, 3 before the other one is pressed.
    EXPECT_TRUE(panel.mouseDown(at({33, 13}))); // the release was lost
    EXPECT_EQ(first.heard, "down 2,3 move 22,3 up 23,3 ");
    EXPECT_EQ(panel.capturedPane(), &second);

    // The next movement finds the captured pane hidden and sends it an "up" instead of a "move".
    // The movement after that reaches nobody.
    second.hide(); // Hiding the pane ends the drag.
    EXPECT_FALSE(panel.mouseMoved(at({34, 13})));
    EXPECT_FALSE(panel.mouseMoved(at({35, 13})));
    EXPECT_EQ(second.heard, "down 23,3 up 24,3 ");
}

TEST_F(Input, LeavesAPaneBeforeItEntersAnother)
{
    TestControl::crossings.clear();
    panel.add(*view, {0, 0, 20, 20}, 0);
    panel.add(*view, {20, 0, 40, 20}, 1);
    panel.idle(at({12, 12}));
    // A second idle call inside the same pane must not add another crossing.
    panel.idle(at({13, 12}));
    panel.idle(at({32, 12}));
    panel.mouseDown(at({32, 12}, 1000));
    panel.idle(at({12, 12}, 1010)); // dragged
    panel.mouseUp(at({12, 12}, 1020));
    panel.idle(at({12, 12}, 1030));
    EXPECT_EQ(TestControl::crossings, "+0-0+1-1+0");
}

TEST_F(Input, TakesTwoQuickPressesForADoubleClick)
{
    TestControl& control = panel.add(*view, {0, 0, 20, 20}, 0);
    const auto opensAfter = [&](unsigned pause) {
        panel.setModalPane(nullptr);
        // Static, so the time goes on from call to call. The 1000 before the first press keeps it
        // apart from the last press of the call before.
        static unsigned time = 1000;
        panel.mouseDown(at({12, 12}, time += 1000));
        panel.mouseDown(at({12, 12}, time += pause));
        return panel.modalPane() == &control;
    };
    // The limit belongs to the double click: 200 ms is still quick enough, 201 is not.
    EXPECT_TRUE(opensAfter(200));
    EXPECT_FALSE(opensAfter(201));
}

// The modal pane gets all input first, such as a text edit while the user types.
TEST_F(Input, ClosesTheModalPane)
{
    TestControl& modal = panel.add(*view, {0, 0, 20, 20}, 0);
    TestControl& other = panel.add(*view, {20, 0, 40, 20}, 1);
    struct Case {
        const char* what;
        std::function<void()> happens;
        const char* heard;
    };
    // Each case starts with a fresh double click on the modal control and ends with an idle call
    // over the other one. An empty text means that the control must stay modal, while "cancel "
    // means that it must not.
    for (const Case& line : {
             Case{"nothing", [] {}, ""},
             Case{"a press on it",
                  [&] {
                      panel.mouseDown(at({12, 12}, 9000));
                  },
                  "down 2,2 "},
             Case{"a press elsewhere",
                  [&] {
                      panel.mouseDown(at({32, 12}, 9000));
                  },
                  "cancel "},
             Case{"a press beside all panes",
                  [&] {
                      panel.mouseDown(at({99, 99}, 9000));
                  },
                  "cancel "},
             Case{"another value from the device", [&] { wrapper.effect().setParameter(1, 1); }, "cancel "},
             Case{"one from another control", [&] { other.broadcastValue(1, 0); }, "cancel "},
             Case{"giving up", [&] { panel.cancelModalA(); }, "cancel "},
             Case{"a level", [&] { wrapper.effect().vuBuffer().reset(0, 1); }, ""},
         }) {
        wrapper.effect().setParameter(1, 0.5F); // Comes before the pane is modal, so it doesn't count.
        panel.mouseDown(at({12, 12}, 5000));
        panel.mouseDown(at({12, 12}, 5010));
        panel.mouseUp(at({12, 12}, 5020));
        ASSERT_EQ(panel.modalPane(), &modal);
        modal.heard.clear();
        line.happens();
        // Values from the device are delivered only here, so that case couldn't close the pane
        // without the idle call.
        panel.idle(at({32, 12}, 9010));
        EXPECT_EQ(modal.heard, line.heard) << line.what;
        EXPECT_EQ(panel.modalPane() == nullptr, QString(line.heard) == "cancel ") << line.what;
        // While a pane is modal, no pane may count as hovered, although the pointer is over the
        // other control.
        EXPECT_EQ(panel.hoveredPane() && panel.modalPane(), false) << line.what;
    }
}

TEST_F(Input, ComesToThePanelWhenNoPaneTakesIt)
{
    TestControl& control = panel.add(*view, {0, 0, 20, 20}, 0);
    panel.mouseDown(at({12, 12}, 1000));
    EXPECT_TRUE(panel.keyDown({0, EndKey}));
    EXPECT_EQ(control.value(), 1);
    // The value is 1 already, so the control doesn't take the key and it goes on to the panel,
    // which notes it.
    EXPECT_TRUE(panel.keyDown({0, EndKey})); // it is there already
    EXPECT_EQ(panel.told.back(), EndKey);
    EXPECT_FALSE(panel.keyUp({0, EndKey}));
}

TEST_F(Input, ForgetsAPaneThatIsTakenOff)
{
    TestControl* control = &panel.add(*view, {0, 0, 20, 20}, 0);
    panel.mouseDown(at({12, 12}, 1000));
    panel.setModalPane(control);
    // Ownership comes back to the test. It keeps the control alive, so the pointer may still be
    // used below, while the panel must have dropped it as captured, modal and hit pane.
    const std::unique_ptr<TestControl> kept = panel.removePane(control);
    EXPECT_EQ(kept.get(), control);
    EXPECT_EQ(panel.removePane(control), nullptr);
    EXPECT_FALSE(panel.mouseMoved(at({12, 12}, 1010)));
    EXPECT_EQ(panel.modalPane(), nullptr);
    EXPECT_EQ(panel.paneAt(at({12, 12})), nullptr);
    // The control is no longer heard: the storage keeps the 0.5 of the program.
    control->broadcastValue(0, 1);
    EXPECT_EQ(wrapper.effect().storage().value(0), 0.5F);
}

TEST_F(PanelTest, HearsMessagesOfTheEffect)
{
    int samples = 64;
    struct Case {
        int type;
        void* data;
        bool known;
        std::vector<int> told;
    };
    // The result tells whether a message is known. Block size needs its data, so null is refused
    // and not noted. A custom type arrives without its base, here as 7, and still gives false.
    for (const Case& line :
         {Case{BlockSizeProperty, &samples, true, {64}}, Case{BlockSizeProperty, nullptr, false, {}},
          Case{AttributesProperty, nullptr, false, {}}, Case{HostInfoProperty, &samples, false, {}},
          Case{CustomProperties + 7, nullptr, false, {7}}, Case{MidiEventsProperty, nullptr, true, {}}}) {
        panel.told.clear();
        EXPECT_EQ(panel.dispatch(line.type, line.data), line.known) << line.type;
        EXPECT_EQ(panel.told, line.told) << line.type;
    }
    JGuiEditor* editor = nullptr;
    EXPECT_TRUE(panel.query(5000, &editor));
    EXPECT_EQ(editor, &panel);
    double rate = 0;
    EXPECT_TRUE(panel.effectProperty(SampleRateProperty, &rate));
    EXPECT_EQ(rate, 44100);
}

TEST_F(PanelTest, ShowsTheValuesOfAnotherStorage)
{
    constexpr ParameterDescriptor more[] = {testParameters[0], testParameters[1], testParameters[0]};
    constexpr ProgramDescriptor program[] = {{"More", {100, 0, 25}}};
    // The effect has only two parameters. This storage has a third, which the control with tag 2
    // needs; its program gives 100 / 100 = 1 and 25 / 100 = 0.25.
    JZebParameterStorage storage({"More", more, program, {}, {}});
    TestControl& first = panel.add(panel.root(), {0, 0, 20, 20}, 0);
    TestControl& third = panel.add(panel.root(), {20, 0, 40, 20}, 2);
    panel.dispatch(StorageProperty, &storage);
    EXPECT_EQ(first.value(), 1);
    EXPECT_EQ(third.value(), 0.25F);
    storage.setValue(2, 0.75F);
    panel.idle(at({}));
    EXPECT_EQ(third.value(), 0.75F);
    // Null brings back the effect's own storage, where the level is 0.5. It also has to come
    // before the local storage goes, since the panel lives longer.
    panel.dispatch(StorageProperty, nullptr);
    panel.idle(at({}));
    EXPECT_EQ(first.value(), 0.5F);
}

TEST_F(PanelTest, CarriesValuesBetweenItsControlsAndTheEffect)
{
    TestControl& knob = panel.add(panel.root(), {0, 0, 20, 20}, 0);
    TestControl& text = panel.add(panel.root(), {20, 0, 40, 20}, 0);
    TestControl& other = panel.add(panel.root(), {40, 0, 60, 20}, 1);
    EXPECT_EQ(knob.value(), 0.5F);
    EXPECT_EQ(text.displayText(), "50");

    // The value is limited to 1 on its way, and the other control with the same tag follows
    // without an idle call. The control with another tag keeps its value.
    knob.broadcastValue(0, 1.5F); // too far
    EXPECT_EQ(wrapper.effect().storage().value(0), 1);
    EXPECT_EQ(text.value(), 1);
    EXPECT_EQ(other.value(), 0.125F);

    wrapper.effect().setParameter(0, 0.25F); // as the device does
    // From this side the change waits for an idle call, and then both controls get it.
    panel.idle(at({}));
    EXPECT_EQ(knob.value(), 0.25F);
    EXPECT_EQ(text.value(), 0.25F);
}

TEST_F(PanelTest, PlacesAMenuAtItsPane)
{
    JView& view = *panel.addPane(panel.root(), std::make_unique<JView>(panel, JRect{10, 20, 90, 90}));
    JMatrixMenuImp menu(panel.add(view, {1, 2, 21, 12}, 0));
    // The pane's corners are moved by the view's 10, 20. The menu opens at the bottom right, 10 +
    // 21 and 20 + 12; at the top centre it is 10 + 11 and 20 + 2. With AtPoint, the given point
    // counts from the view's corner.
    EXPECT_EQ(menu.popupPosition({}), (JPoint{31, 32}));
    menu.setPopupPlacement(JMatrixMenuImp::TopCentre);
    EXPECT_EQ(menu.popupPosition({}), (JPoint{21, 22}));
    menu.setPopupPlacement(JMatrixMenuImp::AtPoint);
    EXPECT_EQ(menu.popupPosition({3, 4}), (JPoint{13, 24}));

    menu.items() = {{"Soft"}, {"Loud"}};
    menu.setSelection(1);
    EXPECT_EQ(menu.selection(), 1);
    // There are two items, so index 2 is out of range and the selection becomes none, -1.
    menu.setSelection(2);
    EXPECT_EQ(menu.selection(), -1);
    menu.markOnly(0);
    EXPECT_TRUE(menu.items()[0].marked && !menu.items()[1].marked);
}

TEST_F(PanelTest, CanBePlacedAndAskedBeforeItOpens)
{
    TestPanel other(wrapper);
    // The second round shows that a closed panel behaves like one that was never opened. While it
    // is closed, marking it dirty asks for no redraw.
    for (int time = 0; time < 2; ++time) {
        other.moveTo({5, 5});
        other.setSize(40, 30);
        other.setDirty(true);
        EXPECT_EQ(other.paneAt(at({10, 10})), nullptr);
        EXPECT_FALSE(other.needsRedraw());
        other.open();
        EXPECT_EQ(other.size(), (JPoint{0, 0})); // The size is that of its panes.
        other.close();
    }
}

class Drawing : public PanelTest {
protected:
    QColor colorAt(const JCanvas& canvas, int x, int y) const { return canvas.image().toImage().pixelColor(x, y); }

    // A red frame and a blue one, of 4 pixels each.
    static JBitmap redAndBlue()
    {
        // The folder is deleted on return, so the bitmap has to read the file while it is
        // constructed.
        const QTemporaryDir folder;
        QImage strip(4, 8, QImage::Format_RGB32);
        strip.fill(Qt::red);
        // The painter is a temporary and ends with this statement. It must have let go of the
        // image before the image is saved.
        QPainter(&strip).fillRect(0, 4, 4, 4, Qt::blue);
        EXPECT_TRUE(strip.save(folder.filePath("strip.png")));
        return {1, folder.filePath("strip.png")};
    }

    // What it shows of the second of two values while it is disabled: in the frame, and below it.
    template <class Control> std::pair<QColor, QColor> colorsOfDisabled()
    {
        // The film strip refers to the bitmap by address, so the bitmap is declared before the
        // control and outlives it.
        const JBitmap bitmap = redAndBlue();
        const auto control = std::make_unique<Control>(panel, JRect{0, 0, 4, 8}, 0);
        control->setDisabledFilmStrip({&bitmap, 2, 4});
        control->setDisabledBackColor({0, 255, 0});
        control->setStep(0.5F);
        // With steps of 0.5, the value 0.75 is the middle of the second one and selects the blue
        // frame. A frame is 4 high and the control 8, so row 7 shows the background.
        control->setValue(0.75F);
        control->setEnabled(false);
        control->draw(canvas);
        return {colorAt(canvas, 0, 0), colorAt(canvas, 0, 7)};
    }

    JCanvas canvas{{0, 0, 40, 20}, 1};
};

TEST_F(Drawing, TakesOnlyWhatHasChanged)
{
    TestControl& still = panel.add(panel.root(), {0, 0, 20, 20}, 0);
    TestControl& moving = panel.add(panel.root(), {20, 0, 40, 20}, 1);
    // The panes were added after the panel had opened, so the root has to grow around them.
    panel.root().sizeToFit();
    panel.draw(canvas);
    EXPECT_FALSE(panel.needsRedraw());
    panel.idle(at({5, 5}));
    // Setting the value that is already there must not make the control dirty.
    panel.setParameter(0, still.value());
    EXPECT_FALSE(panel.needsRedraw());

    panel.setParameter(1, 1);
    EXPECT_TRUE(panel.needsRedraw());
    panel.draw(canvas);
    EXPECT_FALSE(panel.needsRedraw());
    EXPECT_EQ(still.drawn, 1);
    EXPECT_EQ(moving.drawn, 2);

    // A dirty panel paints all its panes, even one whose value hasn't changed.
    panel.setDirty(true);
    panel.draw(canvas);
    EXPECT_EQ(still.drawn, 2);
}

TEST_F(Drawing, KeepsEachPaneInItsPlace)
{
    // The control's drawing starts at 10 + 4 + 1 = 15 across and 5 + 4 + 1 = 10 down, which is 5,
    // 5 from the canvas's corner. At two pixels per unit, its 2 by 2 units cover pixels 10 to 13.
    const auto image = std::make_unique<JCanvas>(JRect{10, 5, 30, 25}, 2.0);
    JView& view = *panel.addPane(panel.root(), std::make_unique<JView>(panel, JRect{10, 5, 40, 25}));
    TestControl& control = panel.add(view, {4, 4, 12, 12}, 0);
    control.setDrawRect({1, 1, 3, 3});
    panel.draw(*image);
    const QImage pixels = image->image().toImage();
    EXPECT_EQ(pixels.size(), QSize(40, 40));
    EXPECT_EQ(pixels.pixelColor(10, 10), QColor(Qt::red));
    EXPECT_EQ(pixels.pixelColor(13, 13), QColor(Qt::red));
    EXPECT_NE(pixels.pixelColor(9, 10), QColor(Qt::red));
    EXPECT_NE(pixels.pixelColor(14, 13), QColor(Qt::red));
}

TEST_F(Drawing, LeadsLinesFromPointToPoint)
{
    {
        const JCanvasStateSt state(canvas);
        canvas.setOffset({10, 0});
        // If the clip weren't cleared, only the pixel at 10, 0 could be painted and no part of the
        // lines would show.
        canvas.setClipRect({0, 0, 1, 1});
        canvas.clearClipRect();
        canvas.setColor({255, 0, 0});
        canvas.moveTo({0, 5});
        canvas.lineTo({4, 5});
        canvas.lineTo({4, 9});
    }
    // The offset moves the lines to 10, 5 and 14, 5. The end point 14, 9 isn't painted, but the
    // corner is, because the second line starts there.
    for (const auto& [x, y, drawn] :
         {std::tuple{10, 5, true}, {14, 5, true}, {14, 8, true}, {14, 9, false}, {9, 5, false}, {10, 9, false}})
        EXPECT_EQ(colorAt(canvas, x, y) == QColor(Qt::red), drawn) << x << ", " << y;
}

TEST_F(Drawing, TakesFramesAsHighAsTheirPlace)
{
    const JBitmap bitmap = redAndBlue();
    JAnimVuMeter& meter = *panel.addMeter(panel.root(), std::make_unique<JAnimVuMeter>(panel, JRect{0, 0, 4, 4}, 0));
    // No frame height is given, so it is that of the meter, 4. The value 0.5 already belongs to
    // the second of two frames.
    meter.setFilmStrip({&bitmap, 2});
    meter.setValue(0.5F);
    panel.draw(canvas);
    EXPECT_EQ(colorAt(canvas, 0, 0), QColor(Qt::blue));
    EXPECT_EQ(colorAt(canvas, 3, 3), QColor(Qt::blue));
}

TEST_F(Drawing, HasPicturesOfItsOwnForADisabledControl)
{
    const std::pair<QColor, QColor> frameAndBack(Qt::blue, Qt::green);
    EXPECT_EQ(colorsOfDisabled<JAnimRotarySwitch>(), frameAndBack);
    EXPECT_EQ(colorsOfDisabled<JAnimSlideSwitch>(), frameAndBack);
    EXPECT_EQ(colorsOfDisabled<JAnimVuMeter>(), frameAndBack);
}

TEST_F(Drawing, KeepsAnImageOfAnOffscreenView)
{
    JView& view = *panel.addPane(panel.root(), std::make_unique<JOffscreenView>(panel, JRect{10, 0, 30, 20}));
    TestControl& control = panel.add(view, {0, 0, 10, 10}, 0);
    // Lies at 30 to 40 in the panel, just beyond the view's right edge, so the image cuts it off
    // until the view is made wider.
    panel.add(view, {20, 0, 30, 10}, 1);
    panel.draw(canvas);
    // Nothing has changed, so the second call copies the image and the control is painted just
    // once.
    panel.draw(canvas);
    EXPECT_EQ(control.drawn, 1);
    EXPECT_EQ(colorAt(canvas, 10, 0), QColor(Qt::red));
    EXPECT_NE(colorAt(canvas, 9, 0), QColor(Qt::red));
    EXPECT_NE(colorAt(canvas, 30, 0), QColor(Qt::red)); // the image ends there
    // The image no longer fits the rectangle. A new one is made and all children are painted into
    // it.
    view.setRect({10, 0, 40, 20});
    panel.draw(canvas);
    EXPECT_EQ(control.drawn, 2);
    EXPECT_EQ(colorAt(canvas, 30, 0), QColor(Qt::red));
}

template <class View> class PaintedView : public View {
public:
    using View::View;

protected:
    void drawEnabled(JCanvas& canvas) override
    {
        canvas.setColor({0, 0, 255});
        // The base class depends on the template parameter, so drawRect is found only through
        // this.
        canvas.fillRect(this->drawRect());
    }
};

TEST_F(Drawing, PutsAViewsOwnPictureBehindItsChildren)
{
    const JRect place{10, 5, 40, 20};
    const auto check = [&](JView& view, JView& parentOfChild) {
        TestControl& control = panel.add(parentOfChild, {0, 0, 10, 10}, 0);
        // The second round shows that the child is painted again over the view's fresh picture and
        // doesn't vanish behind it.
        for (const int drawn : {1, 2}) {
            view.setDirty(true);
            panel.draw(canvas);
            EXPECT_EQ(control.drawn, drawn);
            EXPECT_EQ(colorAt(canvas, 10, 5), QColor(Qt::red));
            EXPECT_EQ(colorAt(canvas, 20, 5), QColor(Qt::blue));
            // The last pixel inside the view. Together with the one at 9, 5, just outside, it
            // shows that the picture isn't shifted by the view's corner.
            EXPECT_EQ(colorAt(canvas, 39, 19), QColor(Qt::blue));
            EXPECT_NE(colorAt(canvas, 9, 5), QColor(Qt::blue));
        }
        // Clears the stage for the next kind of view, whose pixels would otherwise be mixed up
        // with these.
        view.hide();
        canvas.setColor({});
        canvas.fillRect({0, 0, 40, 20});
    };
    auto& plain = *panel.addPane(panel.root(), std::make_unique<PaintedView<JView>>(panel, place));
    check(plain, plain);
    auto& offscreen = *panel.addPane(panel.root(), std::make_unique<PaintedView<JOffscreenView>>(panel, place));
    check(offscreen, offscreen);
    auto& hover = *panel.addPane(panel.root(), std::make_unique<PaintedView<JHoverView>>(panel, place));
    // The child goes into the base layer, since the view's own picture is painted into that
    // layer's image.
    check(hover, hover.baseLayer());
}

// A value that shows itself only while its control is used.
class HoverValues : public Drawing {
protected:
    HoverValues()
    {
        JHoverView& view = *panel.addPane(panel.root(), std::make_unique<JHoverView>(panel, JRect{0, 0, 40, 20}));
        first = &panel.add(view.baseLayer(), {0, 0, 20, 20}, 0);
        second = &panel.add(view.baseLayer(), {20, 0, 40, 20}, 1);
        JView& values = *panel.addPane(view.hoverLayer(), std::make_unique<JMultiTextView>(panel, JRect{0, 0, 40, 20}));
        // Has the tag of the first control and covers its top left corner. Blue over red shows
        // which of them is seen.
        value = &panel.add(values, {0, 0, 10, 10}, 0);
        value->color = {0, 0, 255};
        panel.root().sizeToFit();
        panel.draw(canvas);
    }

    bool isShownAt(const JPoint& point, unsigned time)
    {
        panel.idle(at(point, time));
        panel.draw(canvas);
        // When the value goes, the red of the control below has to come back from the base layer's
        // image.
        EXPECT_EQ(colorAt(canvas, 5, 5), QColor(value->isVisible() ? Qt::blue : Qt::red));
        return value->isVisible();
    }

    TestControl* first;
    TestControl* second;
    TestControl* value;
};

TEST_F(HoverValues, FollowThePointerWithoutAnythingBelowBeingDrawn)
{
    EXPECT_TRUE(isShownAt({5, 5}, 1000));
    EXPECT_FALSE(isShownAt({25, 5}, 1030));
    EXPECT_TRUE(isShownAt({5, 5}, 1060));
    EXPECT_FALSE(isShownAt({-1, -1}, 1090));
    // The value came and went several times, but the control below it was painted only in the
    // constructor.
    EXPECT_EQ(first->drawn, 1);
    EXPECT_FALSE(panel.needsRedraw());
}

TEST_F(HoverValues, StayForAMomentAfterADrag)
{
    panel.mouseDown(at({5, 5}, 1000));
    EXPECT_TRUE(isShownAt({25, 5}, 1010)); // the pointer may leave the control
    panel.mouseUp(at({25, 5}, 1020));
    // This idle call is the first to see the release, so the 500 ms count from 1030 and not from
    // 1020. The value is still there at 1530 and gone at 1531.
    EXPECT_TRUE(isShownAt({25, 5}, 1030));
    EXPECT_TRUE(isShownAt({25, 5}, 1530));
    EXPECT_FALSE(isShownAt({25, 5}, 1531));

    panel.mouseDown(at({25, 5}, 2000)); // This control has no such value.
    EXPECT_FALSE(isShownAt({25, 5}, 2010));
    panel.mouseUp(at({25, 5}, 2020));
    // No value has the tag 1, so the release starts no hold.
    EXPECT_FALSE(isShownAt({25, 5}, 2030));
    EXPECT_TRUE(isShownAt({5, 5}, 2060)); // No value has to stay, so the next one appears at once.
}

} // namespace
