#include <QDataStream>
#include <QIODevice>
#include <gtest/gtest.h>

#include "memapi/notifiers.h"
#include "memapi/param_info.h"

TEST(ParamInfo, StandsInTheStreamAsChannelElementParameterAndValue)
{
    CSimpleNotifier proxy;
    proxy.setMemAPIaddress(4, 9, 1);
    QByteArray bytes;
    QDataStream writing(&bytes, QIODevice::WriteOnly);
    TParamInfoWriter(proxy, 100, &writing, -1);
    TParamInfoWriter(proxy, QVariant("300"), &writing, 2);
    TParamInfoWriter({5, 6, 7, -8, {}}, &writing);

    QDataStream reading(bytes);
    for (const auto& [address, variant] : {std::pair(std::array<qint16, 3>{1, 4, 9}, QVariant(100)),
                                           std::pair(std::array<qint16, 3>{1, 4, 2}, QVariant("300")),
                                           std::pair(std::array<qint16, 3>{6, 5, 7}, QVariant(-8))}) {
        std::array<qint16, 3> readAddress;
        QVariant readVariant;
        reading >> readAddress[0] >> readAddress[1] >> readAddress[2] >> readVariant;
        EXPECT_EQ(readAddress, address);
        EXPECT_EQ(readVariant, variant);
    }
    EXPECT_TRUE(reading.atEnd());

    QDataStream records(bytes);
    TParamInfoReader record(&records);
    EXPECT_EQ(record.value, 100);
    record.read(records);
    EXPECT_EQ(record.value, 300);
    record.read(records);
    EXPECT_EQ(record.value, -8);
    EXPECT_EQ(std::tuple(record.element, record.channel, record.parameter), std::tuple(5, 6, 7));
    EXPECT_FALSE(TParamInfoReader(nullptr).variant.isValid());
}
