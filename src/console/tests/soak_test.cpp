#include <gtest/gtest.h>

#include <random>

#include <QRegularExpression>

#include "console/tests/simulated_device.h"
#include "host/simulated_device/unit_blocks.h"
#include "include/device_address_names.h"
#include "support/unreliable_line.h"

namespace {

constexpr int Edits = 2000;

// Whatever decides what other parameters mean: the device corrects those by itself, the simulated one does not. And the
// device number, without which they don't find each other.
bool isDecisive(EditorMemory& memory, short element, short parameter)
{
    static const QRegularExpression names("Type|Bank|Program|MSB|LSB|Category|Preset|Device");
    QString title;
    bool hasTitle = false;
    memory.MAPI_getParamName(element, parameter, 0, title, hasTitle);
    return !hasTitle || title.contains(names);
}

std::vector<IMemAPI::TSingleBaseAddress> parametersOf(EditorMemory& memory)
{
    std::vector<IMemAPI::TSingleBaseAddress> result;
    for (short element = 0; element < memory.MAPI_getNumElements(nullptr); ++element) {
        for (short parameter = 1; parameter <= memory.MAPI_getNumParams(element, nullptr); ++parameter) {
            for (short channel = 0; channel < 16 && !isDecisive(memory, element, parameter); ++channel) {
                if (memory.leafFromAddress(element, parameter, channel).node)
                    result.push_back({element, channel, parameter});
            }
        }
    }
    return result;
}

// Whether a message changes a setting or a sound.
bool isChange(std::span<const unsigned char> message)
{
    return message.size() > 8 && message[1] == 0x43 && message[2] == 0x10
           && (message[5] == DeviceAddress::kSettingsHigh || (message[5] >= 0x36 && message[5] <= 0x47));
}

std::string differences(const UnitMemory& one, const UnitMemory& other)
{
    std::string result;
    const auto compare = [&](std::span<const UnitBlock> blocks, int part) {
        for (const UnitBlock& block : blocks) {
            for (int i = 0; i < block.count; ++i) {
                const UnitMemory::Address address(block.high, static_cast<unsigned char>(block.mid + i), 0);
                const MessageBytes bytes = one.read(address, part, block.size);
                const MessageBytes others = other.read(address, part, block.size);
                for (unsigned low = 0; low < block.size; ++low) {
                    const UnitMemory::Address place(address.high, address.mid, static_cast<unsigned char>(low));
                    if (bytes[low] != others[low] && !isRepeated(place))
                        result += QString::asprintf("%02X %02X %02X of part %d: %d and %d\n", address.high, address.mid,
                                                    low, part, bytes[low], others[low])
                                      .toStdString();
                }
            }
        }
    };
    compare(multiBlocks, 0);
    compare(std::span(systemBlocks).first(std::size(systemBlocks) - 1), 0); // quick set-ups don't belong to it
    for (int part = 0; part < 16; ++part)
        compare(normalVoiceBlocks, part);
    return result;
}

} // namespace

TEST(Soak, TwoSidesThatEditOverABadLineAreTheSameAfterSynchronising)
{
    const unsigned seed = 1;
    std::mt19937 random(seed);
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    const std::vector<IMemAPI::TSingleBaseAddress> parameters = parametersOf(memory);
    ASSERT_GT(parameters.size(), 10000u);

    const auto editSomething = [&] {
        const auto [element, channel, parameter] = parameters[random() % parameters.size()];
        const int minimum = memory.MAPI_getIndParamMin(element, parameter, channel, nullptr);
        const int maximum = memory.MAPI_getIndParamMax(element, parameter, channel, nullptr);
        memory.setValue(ValueAddress(element, parameter),
                        std::uniform_int_distribution(minimum, std::max(minimum, maximum))(random), channel);
    };
    // What the editor sends are changes that the panel could make as well.
    for (int i = 0; i < Edits; ++i)
        editSomething();
    std::vector<MessageBytes> changes;
    std::ranges::copy_if(framework.sent(), std::back_inserter(changes), isChange);
    ASSERT_GT(changes.size(), 100u);

    // The device refuses values that a parameter cannot have; the simulated one does not know them.
    std::span<const unsigned char> sent;
    UnreliableLine down(
        [&](auto message) {
            if (!isChange(sent) || std::ranges::equal(message, sent))
                framework.unit.receive(message);
        },
        seed);
    UnreliableLine up(
        [&](auto message) {
            memory.MAPI_readMIDIFromPort(1, message.data(), static_cast<int>(message.size()), false, false);
        },
        seed + 1);
    framework.toUnit = [&](auto message) {
        sent = message;
        down.carry(message);
    };
    framework.toEditor = [&](auto message) { up.carry(message); };
    for (int i = 0; i < Edits; ++i) {
        editSomething();
        const MessageBytes& change = changes[random() % changes.size()];
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue({change[5], change[6], change[7]}, random() % 16,
                          std::span(change).subspan(8, change.size() - 9));
        });
        QCoreApplication::processEvents();
    }

    down.setReliable(true);
    up.setReliable(true);
    ASSERT_TRUE(memory.isOnline() || framework.goOnline());
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::DeviceToPc), 100);
    SimulatedUnit second([&](auto message) { up.carry(message); });
    framework.toUnit = [&](auto message) { second.receive(message); };
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_EQ(differences(framework.unit.memory(), second.memory()), "");
    framework.atUnit([&](SimulatedUnit&) { framework.toUnit = [](auto) {}; }); // the second unit goes before the editor
}
