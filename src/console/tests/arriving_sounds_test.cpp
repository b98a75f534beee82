#include <gtest/gtest.h>

#include "console/device/arriving_sounds.h"

// Which sounds arrive whole, and which are asked for once more.

namespace {

using enum ArrivingSounds::Arrival;
using ZebEditorMidi::Address;

constexpr Address voice{0x0E, 0x30, 0x00};
constexpr Address voiceEnd{0x0F, 0x30, 0x00};
constexpr Address element{0x42, 0x00, 0x00};
constexpr Address otherElement{0x42, 0x01, 0x00};
constexpr Address nextVoice{0x0E, 0x30, 0x01};
constexpr Address nextVoiceEnd{0x0F, 0x30, 0x01};
constexpr Address file{0x0C, 0x0A, 0x00};
constexpr bool damaged = true;

struct Step {
    Address dump;
    bool isDamaged = false;
    std::vector<Address> missing{};
    ArrivingSounds::Arrival arrival = Whole;
    std::optional<Address> toRequest{};
    bool isRequestSent = true;
};

} // namespace

TEST(ArrivingSounds, AreAskedForOnceMoreWhenTheyAreNotWhole)
{
    const struct {
        const char* name;
        std::vector<Step> steps;
    } rows[] = {
        {"nothing is missing", {{voice}, {element}, {voiceEnd}, {file}, {nextVoice}, {nextVoiceEnd}}},
        {"a dump is damaged once",
         {{voice},
          {element, damaged},
          {otherElement},
          {voiceEnd, false, {}, ComesAgain, voice},
          {voice},
          {element},
          {voiceEnd}}},
        {"a dump is damaged each time, and then another time",
         {{element, damaged},
          {voiceEnd, false, {}, ComesAgain, voice},
          {element, damaged},
          {voiceEnd, false, {}, Lost},
          {element, damaged},
          {voiceEnd, false, {}, ComesAgain, voice}}},
        {"the damaged sound before has no end", {{voice}, {element, damaged}, {voice}, {voiceEnd}}},
        {"this device never sends a dump, until it does",
         {{voiceEnd, false, {element}, ComesAgain, voice},
          {voiceEnd, false, {element}},
          {voiceEnd, false, {element}},
          {element},
          {voiceEnd, false, {element}, ComesAgain, voice}}},
        {"another dump is missing the second time",
         {{voiceEnd, false, {element}, ComesAgain, voice}, {voiceEnd, false, {otherElement}, Lost}}},
        {"an end gets lost",
         {{voice}, {nextVoice, false, {}, Whole, voice}, {nextVoiceEnd}, {voice}, {voiceEnd}, {nextVoice}}},
        {"an end gets lost before a file", {{voice}, {file, false, {}, Whole, voice}, {voice}, {voiceEnd}}},
        {"a file is damaged", {{file, damaged, {}, ComesAgain, file}, {file, damaged, {}, Lost}, {file}}},
        {"the device can't be asked",
         {{file, damaged, {}, ComesAgain, file, false}, {file, damaged, {}, ComesAgain, file}}},
    };
    for (const auto& row : rows) {
        ArrivingSounds sounds;
        for (std::size_t i = 0; i < row.steps.size(); ++i) {
            const Step& step = row.steps[i];
            const auto [arrival, toRequest] = sounds.judge(step.dump, step.isDamaged, step.missing);
            EXPECT_EQ(arrival, step.arrival) << row.name << ", step " << i;
            EXPECT_TRUE(toRequest == step.toRequest) << row.name << ", step " << i;
            if (!step.isRequestSent)
                sounds.requestFailed(*toRequest);
        }
    }
}
