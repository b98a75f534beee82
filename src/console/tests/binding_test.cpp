#include <gtest/gtest.h>

#include <QTimer>

#include "console/tests/framework.h"
#include "memapi/notifiers.h"
#include "support/wait_until.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};

struct Binding : testing::Test {
    // Counts every time that it is told, also of the same value.
    CSimpleNotifier* add(const QString& name)
    {
        auto* notifier = new CSimpleNotifier(&page);
        notifier->setNamedAddress(name);
        notifier->setAlwaysUpdate(true);
        QObject::connect(notifier, &CSimpleNotifier::valueChanged, [this](int value) { told.append(value); });
        return notifier;
    }
    // Changes are told in their turn. The second one comes when all of the first turn are through.
    QList<int> takeTold()
    {
        for (int turn = 0; turn < 2; ++turn) {
            lastHeard.stop();
            memory.setValue(volume, 1 + turn, 15);
            EXPECT_TRUE(waitUntil([this] { return lastHeard.isActive(); }));
        }
        return std::exchange(told, {});
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    QObject page;
    QTimer lastHeard;
    CSimpleNotifier* last =
        CSimpleNotifier::Create(memory, &lastHeard, "FEkMultiPartParam8/kVolume", 15, SLOT(start()));
    QList<int> told;
};

} // namespace

TEST_F(Binding, DeliversTheCurrentValue)
{
    memory.setValue(volume, 77, 3);
    CSimpleNotifier* notifier = add("FEkMultiPartParam8/kVolume");
    bool silent = true;
    QObject::connect(notifier, &CSimpleNotifier::valueChanged, [&] { silent = notifier->silentCounter > 1; });
    takeTold();
    memory.assignPartContext(&page, 3);
    EXPECT_EQ(told, QList<int>({77}));
    EXPECT_FALSE(silent);

    QObject receiver;
    auto* other = CSimpleNotifier::Create(memory, &receiver, "FEkMultiPartParam8/kVolume", 3, SLOT(deleteLater()));
    EXPECT_EQ(other->getValue(), 77);
}

TEST_F(Binding, TellsOnceHoweverOftenAPageWasTurned)
{
    add("FEkMultiPartParam8/kVolume");
    add("FCkVoiceElementParam8/kPan");
    add("03kMultiPartParam8/kVolume");
    for (int i = 0; i <= 1000; ++i)
        memory.assignPartElementContext(&page, i % 16, i % 8); // at last part 8, element 0
    takeTold();

    memory.setValue(volume, 11, 8);
    EXPECT_EQ(takeTold(), QList<int>({11}));
    memory.setValue("kVoiceElementParam8/kPan", 12, 8);
    EXPECT_EQ(takeTold(), QList<int>({12}));
    memory.setValue(volume, 13, 3);
    EXPECT_EQ(takeTold(), QList<int>({13}));
    memory.setValue(volume, 14, 7); // was shown before
    EXPECT_EQ(takeTold(), QList<int>());
}

TEST_F(Binding, AnUnknownNameLeavesTheFormerValueAlone)
{
    CSimpleNotifier* notifier = add("FEkMultiPartParam8/kVolume");
    memory.setValue(volume, 50, 2);
    memory.assignPartContext(&page, 2);
    notifier->setNamedAddress("FEkMultiPartParam8/kLoudness");
    memory.assignPartContext(&page, 2);
    takeTold();

    notifier->setValue(60);
    EXPECT_EQ(memory.value(volume, 2), 50);
    takeTold();
    memory.setValue(volume, 70, 2);
    EXPECT_EQ(takeTold(), QList<int>());
}

TEST_F(Binding, APageMayDeleteItsWindowsWhenItGetsAValue)
{
    CSimpleNotifier* first = add("FEkMultiPartParam8/kVolume");
    CSimpleNotifier* second = add("FEkMultiPartParam8/kVolume");
    QObject::connect(first, &CSimpleNotifier::valueChanged, [&] { delete std::exchange(second, nullptr); });
    memory.assignPartContext(&page, 0);
    EXPECT_EQ(second, nullptr);
    EXPECT_EQ(told.size(), 1);
}

TEST_F(Binding, OnlyPanelsOfAnEffectHearThatItsTypeChanges)
{
    const auto setType = [this](short part, int type) {
        memory.setValue("kVoiceInsertionBlockParam16/kTypeIndex", type, part);
    };
    CSimpleNotifier* type = add("FE00kVoiceInsertionBlockParam16/kTypeIndex");
    memory.assignPartContext(&page, 3);
    QTimer panel;
    auto* key = static_cast<TMemProxy*>(type);
    ASSERT_EQ(memory.addTypeChangeListener(key, &panel, SLOT(start())), S_OK);

    setType(2, 7);
    EXPECT_FALSE(panel.isActive());
    setType(3, 7);
    EXPECT_TRUE(panel.isActive());
    takeTold();
    EXPECT_EQ(type->getValue(), 7);

    panel.stop();
    EXPECT_EQ(memory.removeTypeChangeListener(key), S_OK);
    setType(3, 8);
    EXPECT_FALSE(panel.isActive());
}
