/*
 * Checks that work put off during a wait is done after it, in order, and that outside a wait
 * putOff refuses.
 */
#include "console/foundation/gui_wait.h"

#include <memory>

#include <gtest/gtest.h>

TEST(GuiWait, WhatIsPutOffIsDoneAfterwardsInOrder)
{
    std::string done;
    QObject receiver;
    auto leaving = std::make_unique<QObject>();
    const auto arrive = [&done](QObject* object, char name) {
        QMetaObject::invokeMethod(
            object,
            [&done, object, name] {
                if (!GuiWait::putOff(object, [&done, name] { done += name; }))
                    done += '!';
            },
            Qt::QueuedConnection);
    };
    arrive(&receiver, 'a');
    arrive(leaving.get(), 'b');
    arrive(&receiver, 'c');
    const bool came = GuiWait::until(
        [&](std::chrono::milliseconds) {
            done += '.';
            // Each poll adds a dot, so the receiver of 'b' is destroyed at the second one and its
            // work is dropped. The size reaches 3 only if no letter came in between.
            if (done.size() == 2)
                leaving.reset();
            return done.size() == 3;
        },
        std::chrono::seconds(10));
    EXPECT_TRUE(came);
    EXPECT_EQ(done, "...ac");

    arrive(&receiver, 'd');
    EXPECT_FALSE(GuiWait::until([](std::chrono::milliseconds) { return false; }, std::chrono::milliseconds(10)));
    EXPECT_EQ(done, "...acd");
    EXPECT_FALSE(GuiWait::putOff(&receiver, [] {}));
}
