#include <thread>

#include <QDataStream>
#include <QIODevice>
#include <QSignalSpy>
#include <gtest/gtest.h>

#include "memapi/notifiers.h"
#include "support/fake_memory_interface.h"

namespace {

const QString Volume = "FEkMultiPartParam8/kVolume";

class Page : public QObject {
    Q_OBJECT

public slots:
    void follow(int value) { values.push_back(value); }
    void followNotifier(int value, CSimpleNotifier* notifier)
    {
        values.push_back(value);
        sender = notifier;
    }

public:
    std::vector<int> values;
    CSimpleNotifier* sender = nullptr;
};

struct Notifiers : testing::Test {
    Notifiers() { memory.add(Volume, {0, 127, 100}, 16); }

    FakeMemoryInterface memory;
    Page page;
};

} // namespace

TEST_F(Notifiers, FollowAndSetTheirValue)
{
    auto* notifier = CSimpleNotifier::Create(memory, &page, Volume, 3, "1follow(int)");
    EXPECT_EQ(page.values, std::vector{100}) << "the value at the time of binding";
    memory.setValue(Volume, 90, 3);
    memory.setValue(Volume, 10, 4);
    EXPECT_EQ(page.values, (std::vector{100, 90}));
    EXPECT_TRUE(memory.writes.empty()) << "a value that was received must not be written back";

    notifier->setValue(80);
    notifier->setValue(80);
    EXPECT_EQ(page.values, (std::vector{100, 90, 80}));
    ASSERT_EQ(memory.writes.size(), 1U);
    EXPECT_EQ(memory.value(Volume, 3), 80);

    notifier->setAlwaysUpdate(true);
    notifier->setValue(80);
    EXPECT_EQ(page.values.size(), 4U);
    EXPECT_EQ(memory.writes.size(), 1U);
    std::thread([&] { notifier->setValue(1); }).join();
    EXPECT_EQ(memory.value(Volume, 3), 80);
}

TEST_F(Notifiers, TellWhoTheyAreWhenTheSlotAsks)
{
    int reference = 0;
    auto* notifier =
        CSimpleNotifier::Create(memory, &page, Volume, 0, "1followNotifier(int,CSimpleNotifier*)", nullptr, &reference);
    EXPECT_EQ(page.sender, notifier);
    EXPECT_EQ(notifier->refCon(), &reference);
    EXPECT_EQ(notifier->parent(), &page);
}

TEST_F(Notifiers, CanBeUsedAgain)
{
    memory.add("FEkMultiPartParam8/kPan", {0, 127, 64}, 16);
    auto* notifier = CSimpleNotifier::Create(memory, &page, Volume, 0, "1follow(int)");
    CSimpleNotifier::Create(memory, &page, "FEkMultiPartParam8/kPan", 0, "1follow(int)", notifier);
    memory.setValue(Volume, 1);
    memory.setValue("FEkMultiPartParam8/kPan", 2);
    EXPECT_EQ(page.values, (std::vector{100, 64, 2}));
}

TEST_F(Notifiers, StayUnboundWithoutAReceiver)
{
    CSimpleNotifier notifier;
    EXPECT_EQ(CSimpleNotifier::Create(memory, nullptr, Volume, 0, "1follow(int)", &notifier), &notifier);
    EXPECT_TRUE(notifier.namedAddress().isEmpty());
    EXPECT_FALSE(notifier.attached);

    const IMemAPI::TSingleAddress address{{0, 5, 0}, 0, 16};
    CSimpleNotifier::Create(memory, nullptr, &address, 5, "1follow(int)", &notifier);
    EXPECT_TRUE(notifier.attached);
    EXPECT_EQ(notifier.getValue(), 100);
}

TEST_F(Notifiers, CopyPasteAndResetTheirValue)
{
    memory.add("FEkMultiPartParam8/kPan", {}, 16);
    auto* source = CSimpleNotifier::Create(memory, &page, Volume, 0, "1follow(int)");
    auto* target = CSimpleNotifier::Create(memory, &page, Volume, 1, "1follow(int)");
    auto* other = CSimpleNotifier::Create(memory, &page, "FEkMultiPartParam8/kPan", 1, "1follow(int)");
    source->setValue(33);

    QByteArray batch;
    QDataStream writing(&batch, QIODevice::WriteOnly);
    source->copyParameters(writing, 0);
    source->copyParameters(writing, 0);
    const QDataStream reading(batch);
    target->pasteParameters(reading, 0);
    EXPECT_EQ(memory.value(Volume, 1), 33);
    other->pasteParameters(reading, 0);
    EXPECT_EQ(memory.value("FEkMultiPartParam8/kPan", 1), 0) << "a record of another parameter";
    target->pasteParameters(reading, 0);
    EXPECT_EQ(memory.value(Volume, 1), 33) << "past the end of the batch";

    target->reset2defaults(0);
    EXPECT_EQ(memory.value(Volume, 1), 100);
}

TEST_F(Notifiers, ARangeFollowsAllItsChannels)
{
    CSimpleNotifierRange range(nullptr, nullptr, 3);
    range.setAlwaysUpdate(true);
    range.setNamedAddress(Volume);
    memory.bind(&range, 2);
    QSignalSpy changes(&range, SIGNAL(valueChanged(int)));
    const auto changeAll = [&] {
        changes.clear();
        for (int channel = 0; channel < 16; ++channel)
            memory.setValue(Volume, 50, channel);
        return changes.count();
    };
    EXPECT_EQ(changeAll(), 3);
    range.setChannelCount(2);
    EXPECT_EQ(changeAll(), 2);
    range.disconnectMemAPI();
    EXPECT_EQ(changeAll(), 0);
}

TEST_F(Notifiers, AValueRangeHoldsItsLimits)
{
    CValueRangeProxy range;
    range.setNamedAddress(Volume);
    memory.bind(&range);
    EXPECT_EQ(range.clipWithinRange(200), 127) << "the parameter's own limits";
    range.setRange(10, 101);
    EXPECT_EQ(range.clipWithinRange(200), 100);
    EXPECT_EQ(range.clipWithinRange(-5), 10);
    range.incValue();
    EXPECT_EQ(memory.value(Volume), 100);
    range.decValue();
    EXPECT_EQ(memory.value(Volume), 99);

    range.disableActiveMode();
    range.decValue();
    memory.setValue(Volume, 20);
    EXPECT_EQ(range.getValue(), 98);
    range.enableActiveMode();
    EXPECT_EQ(range.getValue(), 20);
}

#include "notifiers_test.moc"
