#include <QDataStream>
#include <QIODevice>
#include <QWidget>
#include <gtest/gtest.h>

#include "memapi/mem_proxy.h"
#include "support/fake_memory_interface.h"

namespace {

struct ParameterWidget : QWidget, TMemProxy {
    void process(const Q_UINT8* data, int operation, Q_UINT32) override
    {
        lastData = data;
        lastOperation = operation;
    }
    void connectMemAPI() override { ++connections; }

    const Q_UINT8* lastData = nullptr;
    int lastOperation = -1;
    int connections = 0;
};

} // namespace

TEST(TMemProxy, KeepsItsChannelWhenNoneIsGiven)
{
    ParameterWidget proxy;
    proxy.setMemAPIaddress(3, 7, -1);
    EXPECT_FALSE(proxy.memAPIReady());
    proxy.setMemAPIaddress(1, 1, 5);
    proxy.setMemAPIaddress(3, 7, -1);
    EXPECT_EQ(static_cast<IMemAPI::TSingleBaseAddress&>(proxy), (IMemAPI::TSingleBaseAddress{3, 5, 7}));
    EXPECT_TRUE(proxy.memAPIReady());
    EXPECT_TRUE(proxy.getAddressList().isEmpty());
}

TEST(TMemProxy, HidesAWidgetWhoseParameterDoesNotExistInTheChannel)
{
    FakeMemoryInterface memory;
    memory.add("FEkMultiPartParam8/kVolume", {}, 2);
    ParameterWidget widget;
    widget.show();

    widget.applyConnection(0);
    EXPECT_TRUE(widget.isVisible()) << "a widget without a named address is no parameter";

    widget.setNamedAddress("FEkMultiPartParam8/kVolume");
    memory.bind(&widget, 2);
    EXPECT_FALSE(widget.isVisible());
    memory.bind(&widget, 1);
    EXPECT_TRUE(widget.isVisible());
    EXPECT_EQ(widget.connections, 1);
    EXPECT_EQ(widget.getAddressList(), QList<IMemAPI::TSingleAddress*>{&widget});
}

TEST(TMemProxy, AnswersInformationOnlyWithAnAddress)
{
    FakeMemoryInterface memory;
    memory.add("00kSystemParam8/kMasterVolume", {-20, 127, 100});
    ParameterWidget proxy;
    double value = 1, minimum = 2, maximum = 3;
    bool valid = false;
    EXPECT_FALSE(proxy.getInformation(value, minimum, maximum, valid));
    EXPECT_FALSE(proxy.setInformation(1));
    EXPECT_EQ(std::tuple(value, minimum, maximum, valid), std::tuple(1, 2, 3, false));

    proxy.setNamedAddress("00kSystemParam8/kMasterVolume");
    memory.bind(&proxy);
    EXPECT_TRUE(proxy.getInformation(value, minimum, maximum, valid));
    EXPECT_EQ(std::tuple(value, minimum, maximum, valid), std::tuple(100, -20, 127, true));
    for (const auto& [given, written] : {std::pair(12.9, 12), std::pair(-3.7, -3)}) {
        EXPECT_TRUE(proxy.setInformation(given));
        EXPECT_EQ(memory.writes.back().value, written);
    }
}

TEST(TMemProxy, HidesItsInformationWhenDestroyed)
{
    FakeMemoryInterface memory;
    auto proxy = std::make_unique<ParameterWidget>();
    memory.bind(proxy.get());
    proxy->showInformation();
    EXPECT_EQ(memory.shownInformation, std::vector<TMemProxy*>{proxy.get()});
    proxy.reset();
    EXPECT_EQ(memory.shownInformation.back(), nullptr);
}

TEST(TMemProxy, AsksForEachOperationByItsCode)
{
    ParameterWidget proxy;
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::ReadWrite);

    proxy.reset2defaults(0);
    EXPECT_EQ(proxy.lastOperation, 1);
    proxy.reset2AltDefaults(0);
    EXPECT_EQ(proxy.lastOperation, 4);
    EXPECT_EQ(proxy.lastData, nullptr);
    proxy.pasteParameters(stream, 0);
    EXPECT_EQ(proxy.lastOperation, 2);
    proxy.copyParameters(stream, 0);
    EXPECT_EQ(proxy.lastOperation, 3);
    EXPECT_EQ(TMemProxyBasic::streamOf(proxy.lastData), &stream);
}
