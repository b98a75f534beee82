#include <gtest/gtest.h>

#include <QByteArrayList>

#include "host/simulated_device/simulated_unit.h"

namespace {

QByteArray hex(const char* text)
{
    return QByteArray::fromHex(text);
}

class Unit {
public:
    // All answers, one after the other.
    QByteArray ask(const QByteArray& message)
    {
        answers.clear();
        unit.receive(
            {reinterpret_cast<const unsigned char*>(message.data()), static_cast<std::size_t>(message.size())});
        return answers.join();
    }
    QByteArray ask(const char* message) { return ask(hex(message)); }

    QByteArrayList answers;
    SimulatedUnit unit{[this](auto message) {
        answers.append({reinterpret_cast<const char*>(message.data()), static_cast<qsizetype>(message.size())});
    }};
};

} // namespace

TEST(SimulatedUnit, AnswersQuestionsAndRequests)
{
    Unit unit;
    const struct {
        const char* sent;
        const char* answer;
    } rows[] = {
        {"F043307F03700006F7", "F043107F0370000600F7"},
        {"F07E000601F7", "F07E000602430041390600000000F7"},
        {"F043307F030A0002F7", "F043107F030A000200F7"},
        {"F043307F030A0001F7", "F043107F030A000105F7"},
        {"F043407F030A000100F7", "F043107F030A000100F7"},
        {"F043407F030A000105F7", "F043107F030A000105F7"},
        {"F043307F0300002CF7", "F043107F0300002C10F7"}, // the first assignable knob moves something
        {"F043307F0300050BF7", "F043107F0300050B02F7"},
        {"F043307F03000002F7", "F043107F0300000200040000F7"},
        {"F043407F033703033FF7", "F043107F033703033FF7"},
        {"F043407F0338023A022CF7", "F043107F0338023A022CF7"},
        {"F043307F0338023AF7", "F043107F0338023A022CF7"},
        {"F043107F0337050E21F7", ""},
        {"F043307F0337050EF7", "F043107F0337050E21F7"},
        {"F043307F03620300F7", "F043107F036203000000F7"},
        {"F043317F03700006F7", ""}, // for another unit
        {"F043307F030C0006", ""},   // cut off
        {"F043307F03640100F7", "F043107F036401000000F7"},
        {"F043407F0370020102F7", "F043107F0300002702F7"}, // one setting with two addresses
        {"F043307F03000027F7", "F043107F0300002702F7"},
    };
    for (const auto& row : rows)
        EXPECT_EQ(unit.ask(row.sent).toHex(), hex(row.answer).toHex()) << row.sent;

    unit.ask("F043307F03640000F7");
    EXPECT_EQ(unit.answers.size(), 16) << "one for each part";
}

TEST(SimulatedUnit, DumpsSoundsAsTheirBlocks)
{
    Unit unit;
    const struct {
        const char* request;
        int dumps;
        qsizetype bytes; // 12 for each dump, and the data
    } rows[] = {
        {"F043207F030E5F00F7", 41, 41 * 12 + 81 + 37 + 38 + 20 + 36 + 13 + 16 * 61 + 16 * 66 + 8},
        {"F043207F030E0F00F7", 26, 26 * 12 + 82 + 37 + 38 + 35 + 35 + 69 + 79 + 4 + 8 * (95 + 70)},
        {"F043207F03006100F7", 1, 24},
        {"F043207F03002100F7", 1, 48},
        {"F043207F03715000F7", 0, 0},
        {"F043207F03712800F7", 1, 44},
        {"F043207F030C3100F7", 1, 16},
    };
    for (const auto& row : rows) {
        const QByteArray answer = unit.ask(row.request);
        EXPECT_EQ(unit.answers.size(), row.dumps) << row.request;
        EXPECT_EQ(answer.size(), row.bytes) << row.request;
        for (const QByteArray& dump : unit.answers) {
            int sum = 0;
            for (qsizetype i = 5; i < dump.size() - 1; ++i)
                sum += static_cast<unsigned char>(dump[i]);
            EXPECT_EQ(sum & 0x7F, 0);
        }
    }
    EXPECT_EQ(unit.ask("F043207F030C3100F7").toHex(), "f043007f0300040c3100000000003ff7") << "an empty place";

    unit.ask("F043407F033700013FF7");
    unit.ask("F043407F0337000220F7");
    unit.ask("F043407F0337000303F7");
    unit.ask("F043207F030E3000F7");
    EXPECT_EQ(unit.answers.size(), 8 + 73 + 2) << "a part that plays drums";
}

TEST(SimulatedUnit, AcknowledgesWhatIsComplete)
{
    Unit unit;
    const QByteArray acknowledge = hex("F0436002F7").toHex();
    const QByteArray voice = unit.ask("F043207F030E0F00F7");
    const QByteArrayList dumps = unit.answers;
    for (const QByteArray& dump : dumps)
        EXPECT_EQ(unit.ask(dump).toHex(), dump[7] == 0x0F ? acknowledge : QByteArray());
    EXPECT_EQ(unit.ask("F043207F030E0F00F7"), voice);

    for (const char* request : {"F043207F03006100F7", "F043207F030C0A05F7", "F043207F03710000F7"})
        EXPECT_EQ(unit.ask(unit.ask(request)).toHex(), acknowledge) << request;
    EXPECT_EQ(unit.ask("F043007F0300001100006FF7").toHex(), acknowledge);
    EXPECT_EQ(unit.ask("F043007F0300001100006EF7"), "") << "a wrong checksum";

    const QByteArray settings = unit.ask("F043207F03006100F7");
    unit.ask("F043207F030E0A05F7");
    unit.ask(QByteArray(unit.answers.front())); // the cable was pulled behind the header of a stored voice
    EXPECT_EQ(unit.ask(settings).toHex(), acknowledge);
}

TEST(SimulatedUnit, StoresAVoiceAndPlaysItAgain)
{
    Unit unit;
    unit.ask("F043107F030D000004F7");     // part 5
    unit.ask("F043107F0341000D55F7");     // something of its first element
    unit.ask("F043107F03700000040907F7"); // into the second user bank
    EXPECT_EQ(unit.ask("F043307F03370402F7").toHex(), "f043107f0337040209f7") << "it is played from there now";
    EXPECT_EQ(unit.ask("F043307F03370403F7").toHex(), "f043107f0337040307f7");
    unit.ask("F043407F033708013FF7");
    unit.ask("F043407F0337080209F7");
    unit.ask("F043407F0337080307F7");
    unit.ask("F043107F030D000008F7");
    EXPECT_EQ(unit.ask("F043307F0341000DF7").toHex(), "f043107f0341000d55f7");
    EXPECT_GT(unit.ask("F043207F030C0B07F7").size(), 100) << "it has a file now";
}

TEST(SimulatedUnit, ForgetsWhatItHasNotStored)
{
    Unit unit;
    const QByteArray addresses[] = {"0337020E", "0341000D", "03000000"}; // of a multi, its first voice, the settings
    const auto set = [&](const QByteArray& value) {
        for (const QByteArray& address : addresses)
            unit.ask(QByteArray::fromHex("F043107F" + address + value + "F7"));
    };
    set("21");
    for (const char* store : {"F043107F03700000000807F7", "F043107F03700008F7", "F043107F03700007F7"})
        unit.ask(store);
    set("22");
    unit.unit.switchOff();
    EXPECT_EQ(unit.ask("F043307F0337020EF7"), "");
    unit.unit.switchOn();
    for (const QByteArray& address : addresses)
        EXPECT_EQ(unit.ask(QByteArray::fromHex("F043307F" + address + "F7")).toHex().toUpper(),
                  "F043107F" + address + "21F7");
}
