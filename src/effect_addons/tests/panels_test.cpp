#include <gtest/gtest.h>

#include <QLibrary>

#include "console/tests/simulated_device.h"
#include "include/add_on.h"
#include "support/pointer_events.h"

// Each panel as the program loads it, with a whole framework and a device.

namespace {

struct Panel {
    const char* library;
    int window;
    ValueAddress type;
    int typeNumber;
    QPoint knob; // above whose centre lies its middle value
    ValueAddress value;
    int middle;
};

void PrintTo(const Panel& panel, std::ostream* out)
{
    *out << panel.library;
}

class Panels : public testing::TestWithParam<Panel> {};

constexpr ValueAddress insertionType{"kVoiceInsertionBlockParam16/kTypeIndex"};

} // namespace

TEST_P(Panels, ReachTheDevice)
{
    const Panel& panel = GetParam();
    ConnectedFramework framework;
    ASSERT_TRUE(framework.goOnline());
    framework.memory().setValue(panel.type, panel.typeNumber);

    QLibrary library(QStringLiteral(PLUGINS "/") + panel.library);
    using Factory = IGenericEditorPluginInterface* (*)();
    const auto factory = reinterpret_cast<Factory>(library.resolve("zeb_factory"));
    ASSERT_TRUE(factory) << library.errorString().toStdString();
    const ComPtr<IGenericEditorPluginInterface> addOn(factory());
    const std::unique_ptr<QWidget> window(addOn->CreateEditor(panel.window, nullptr));
    ASSERT_TRUE(window);
    addOn->GetEditorExtensions(window.get(), nullptr)->Attach(&framework.memory());
    window->show();
    framework.forgetSent();

    sendMouse(*window, QEvent::MouseButtonPress, panel.knob - QPoint(0, 8));
    sendMouse(*window, QEvent::MouseButtonRelease, panel.knob - QPoint(0, 8));
    EXPECT_EQ(framework.memory().value(panel.value), panel.middle);
    const MessageBytes last = framework.sent().back();
    EXPECT_EQ(last.at(last.size() - 2), panel.middle); // before the end of the message
}

INSTANTIATE_TEST_SUITE_P(
    All, Panels,
    testing::Values(Panel{
        "unit_kv_anxWahTouch_addon", 1, insertionType, 36, {46, 74}, "kVoiceInsertionBlockParam16/kParameter1", 64}));
