#include <gtest/gtest.h>

#include <QApplication>
#include <QLineEdit>
#include <QPointer>
#include <QTest>

#include "console/ports/port_preferences.h"
#include "sync_addon/Setup.h"
#include "sync_addon/SetupUpper.h"
#include "sync_addon/tests/unit_at_ports.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/value_fields/CTextSlider.h"

namespace {

const QStringList otherPorts{"First", "Second", "Third"};

struct Panel : SetupUpper {
    explicit Panel(EditorMemory& memory) : SetupUpper(nullptr, memory) { loadPreferences(); }

    CVPopup& list(const char* name) const { return controlOf<CVPopup>(*this, name); }
    void switchOn(const char* name) const { controlOf<QAbstractButton>(*this, name).setChecked(true); }
};

} // namespace

TEST(SetupPanel, StoresThePortThatIsShownWhateverIsPluggedInMeanwhile)
{
    FrameworkWithPorts framework(otherPorts);
    Panel panel(framework.memory());
    panel.switchOn("btnUsbDetail");
    panel.list("lstInpPort4").setValue(1);
    panel.list("lstOutPort4").setValue(2);
    EXPECT_TRUE(panel.portEnable());
    framework.plugIn(unitPorts + otherPorts);

    EXPECT_TRUE(panel.savePreferences());
    EXPECT_EQ(framework.stored(StoredPorts::deviceInput.id), framework.idOf("First"));
    EXPECT_EQ(framework.devicePort.assigned[1], framework.idOf("Second"));
}

TEST(SetupPanel, LeavesADeviceAloneThatIsFoundMeanwhileUnlessAnotherIsChosen)
{
    for (const bool choosesAnother : {false, true}) {
        FrameworkWithPorts framework(otherPorts);
        Panel panel(framework.memory());
        EXPECT_FALSE(panel.portEnable());
        framework.plugIn(unitPorts + otherPorts);
        ASSERT_TRUE(framework.findDevice());
        if (choosesAnother) {
            panel.switchOn("btnUsbDetail");
            panel.list("lstInpPort4").setValue(3);
        }
        panel.savePreferences();
        EXPECT_EQ(framework.stored(StoredPorts::deviceInput.id),
                  framework.idOf(choosesAnother ? "Third" : unitPorts.last()));
    }
}

TEST(SetupPanel, HasNothingAtThePlaceOfASwitchThatDoesNotApply)
{
    FrameworkWithPorts framework(unitPorts);
    Panel panel(framework.memory());
    const QRect place = QRect(controlOf<QWidget>(panel, "btnUsbDetail").mapTo(&panel, QPoint()), QSize(100, 17));
    const auto isEmpty = [&] {
        const QImage shown = panel.grab(place).toImage();
        QImage plain(shown.size(), shown.format());
        plain.fill(shown.pixelColor(0, 0));
        return shown == plain;
    };
    panel.switchOn("btnUSB");
    EXPECT_FALSE(isEmpty());
    panel.switchOn("btnNBUS");
    EXPECT_TRUE(isEmpty());
}

TEST(SetupPanel, ShowsAPortThatIsMissingAndKeepsItUntilItIsThere)
{
    FrameworkWithPorts framework(unitPorts);
    ASSERT_TRUE(framework.findDevice());
    framework.preferences.setValue(StoredPorts::channelInput.id, framework.idOf("Keys").toString());
    framework.preferences.setValue(StoredPorts::channelInput.name, "DREVAN Keys");
    const auto stored = framework.preferences.values();
    framework.plugIn({});

    Panel panel(framework.memory());
    EXPECT_EQ(panel.list("lstUSBPort").text(), "! CORDA-U KV");
    EXPECT_EQ(panel.list("lstKBInpPort").text(), "! Keys");
    EXPECT_EQ(panel.list("lstKBInpPort").foregroundColor(), Qt::red);
    EXPECT_FALSE(panel.portEnable());
    panel.savePreferences();
    for (const int id : {8, 9, 11, 12, 521, 522, 523, 524, 525, 526})
        EXPECT_EQ(framework.preferences.value(id).toString(), stored[id].toString()) << id;

    framework.plugIn(unitPorts); // it is switched on
    framework.memory().setValue("kEditorState/kOnline", DeviceAnswers);
    EXPECT_TRUE(waitUntil([&] { return panel.portEnable(); }));
}

// People choose again after a synchronisation that could not begin, which has stored their first choice.
TEST(SetupPanel, TakesBackWhatWasChosenAndStored)
{
    FrameworkWithPorts framework(unitPorts + otherPorts);
    ASSERT_TRUE(framework.findDevice());
    const auto stored = framework.preferences.values();
    Panel panel(framework.memory());
    panel.switchOn("btnUsbDetail");
    const int unitPort = panel.list("lstInpPort4").value();
    for (const int port : {6, unitPort}) {
        panel.list("lstInpPort4").setValue(port);
        panel.savePreferences();
    }
    EXPECT_EQ(framework.devicePort.assigned[0], framework.idOf(unitPorts.last()));
    controlOf<QAbstractButton>(panel, "btnUsbDetail").setChecked(false);
    panel.savePreferences();
    for (const int id : {521, 522, 523, 526})
        EXPECT_EQ(framework.preferences.value(id).toString(), stored[id].toString()) << id;
}

TEST(SetupPanel, GoesOfflineOnlyWithOtherPorts)
{
    FrameworkWithPorts framework(unitPorts + otherPorts);
    ASSERT_TRUE(framework.findDevice() && framework.goOnline());
    Panel panel(framework.memory());
    panel.switchOn("btnUsbDetail"); // reaches the same ports
    panel.list("lstDeviceNumber").setValue(3);
    panel.savePreferences();
    EXPECT_TRUE(framework.memory().isOnline());
    EXPECT_EQ(framework.preferences.value(Preference::hasStandInDevice), 0);
    panel.list("lstInpPort4").setValue(6);
    panel.savePreferences();
    EXPECT_EQ(framework.memory().value("kEditorState/kOnline"), Offline);
    EXPECT_EQ(framework.preferences.value(Preference::hasStandInDevice), 1) << "nobody knows what that one has";
}

TEST(SetupWindow, StoresWhatIsSetWithOkOnly)
{
    FrameworkWithPorts framework(unitPorts);
    framework.preferences.setValue(Preference::fixedVelocity, 100);
    framework.preferences.setValue(Preference::startupMode, 3);
    const auto open = [&] {
        auto* window = new ::Setup(nullptr);
        window->Attach(&framework.memory());
        window->show();
        EXPECT_TRUE(QTest::qWaitForWindowActive(window));
        return QPointer<::Setup>(window);
    };
    const auto typeVelocity = [](const ::Setup& window) {
        auto& velocity = controlOf<CTextSlider>(window, "txtVelocity");
        QTest::mouseDClick(&velocity, Qt::LeftButton);
        QTest::keyClicks(velocity.findChild<QLineEdit*>(), "77");
        return &velocity;
    };

    QPointer<::Setup> window = open();
    EXPECT_EQ(controlOf<CVPopup>(*window, "lstStartupMode").text(), "Multi");
    const CTextSlider* velocity = typeVelocity(*window);
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Escape); // only ends the typing
    EXPECT_EQ(velocity->value(), 100);
    typeVelocity(*window);
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_EQ(velocity->value(), 77);
    ASSERT_TRUE(window && window->isVisible());
    QTest::keyClick(window, Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return !window; }));
    EXPECT_EQ(framework.preferences.value(Preference::fixedVelocity), 100);

    window = open();
    typeVelocity(*window);
    QTest::keyClick(window, Qt::Key_Return);
    controlOf<QAbstractButton>(*window, "btnVelocityFix").setChecked(true);
    controlOf<QAbstractButton>(*window, "btnAutoStart").click();
    controlOf<CVPopup>(*window, "lstKnobMouseControl").setValue(2);
    QTest::keyClick(window, Qt::Key_Return);
    EXPECT_TRUE(waitUntil([&] { return !window; }));
    EXPECT_EQ(framework.preferences.value(Preference::fixedVelocity), 77);
    EXPECT_TRUE(framework.preferences.value(Preference::usesFixedVelocity).toBool());
    EXPECT_TRUE(framework.preferences.value(Preference::syncWhenFound).toBool());
    EXPECT_EQ(framework.preferences.value(Preference::knobMode), 2);
    EXPECT_EQ(framework.preferences.value(Preference::startupMode), MultiMode);
}
