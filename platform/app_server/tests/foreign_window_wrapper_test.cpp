/*
 * Sends activation events to a host widget by hand and checks what the wrapper reports while
 * attached, after myRemoveParent() and without a parent.
 */
#include <vector>

#include <QApplication>
#include <gtest/gtest.h>

#include "app_server/foreign_window_wrapper.h"

namespace {

// Global because the callback is a plain function pointer and can't carry a test's own state.
std::vector<int> s_activations;

void noteActivation(QObject*, int active)
{
    s_activations.push_back(active);
}

} // namespace

TEST(ForeignWindowWrapper, LivesInTheHostsWindowAndReportsItsActivation)
{
    QWidget host;
    const QPoint position(10, 20);
    const QSize size(300, 200);
    CForeignWindowWrapper wrapper(&host, &position, &size, noteActivation);
    EXPECT_EQ(wrapper.window(), &host);
    EXPECT_EQ(wrapper.geometry(), QRect(position, size));

    QEvent activate(QEvent::WindowActivate);
    QEvent deactivate(QEvent::WindowDeactivate);
    QApplication::sendEvent(&host, &activate);
    QApplication::sendEvent(&host, &deactivate);
    EXPECT_EQ(s_activations, (std::vector{1, 0}));

    wrapper.myRemoveParent();
    QApplication::sendEvent(&host, &activate);
    // Still the two entries from before: the third event reached no callback.
    EXPECT_EQ(s_activations.size(), 2U);

    wrapper.mySetParent(nullptr, nullptr, nullptr, false);
    EXPECT_EQ(wrapper.parentWidget(), nullptr);
    EXPECT_TRUE(wrapper.isHidden());
}
