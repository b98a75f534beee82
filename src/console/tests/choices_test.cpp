#include <gtest/gtest.h>

#include <random>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/image_values.h"
#include "console/tests/framework.h"

// What people choose takes the place of what was there before, and of nothing else.

namespace {

struct Place {
    int bank = 0;
    int number = 0;
};

std::ostream& operator<<(std::ostream& stream, Place place)
{
    return stream << place.bank << ':' << place.number;
}

void chooseVoice(EditorMemory& memory, Place place, int part)
{
    const auto [msb, lsb] = CMA::voiceBankSelTable[place.bank];
    memory.changePartProgram(part, msb, lsb, place.number, true, false);
}

void chooseMulti(EditorMemory& memory, Place place, int)
{
    memory.loadPresetMulti(place.bank, place.number);
}

// There are fewer than numbers in a bank, so they begin again.
auto chooseEffect(ValueAddress type)
{
    return [type](EditorMemory& memory, Place place, int part) {
        const int channel = part % memory.MAPI_getNumChannels(type.element, nullptr);
        const int last = memory.MAPI_getIndParamMax(type.element, type.parameter, short(channel), nullptr);
        memory.setValue(type, place.number % (last + 1), channel);
    };
}

struct Choices : testing::Test {
    int any(int sum) { return std::uniform_int_distribution(0, sum - 1)(random); }
    Place anyPlace(int bankSum = CMA::voiceBankSum)
    {
        const int bank = any(bankSum);
        return {bank, any(CMA::voiceProgramNumberSum[bank])};
    }

    // Names the values that play differently now. Voices that are missing in the sound from before don't count.
    std::string changesSince(const ModeImages& before)
    {
        std::string names;
        const auto compare = [&](ModelSrv::ModelPart& model, const QByteArray& image, const QByteArray& imageNow) {
            for (const TMemLeaf& value : changedValues(model, image, imageNow)) {
                std::string path, name;
                memory.assistant()->getParamPath(value.node, path);
                memory.assistant()->getParamName(value, name, nullptr);
                names += path + ": " + name + '\n';
            }
        };
        CMA::Assistant& device = memory.assistant()->deviceModel();
        const ModeImages now = memory.core().modes.soundOf(memory.isVoiceMode());
        compare(device.getMultiModel(), before.multi, now.multi);
        compare(device.getArpeggioModel(), before.arpeggio, now.arpeggio);
        for (int part = 0; part < partSum; ++part) {
            if (!before.voices[part].isEmpty())
                compare(device.getVoiceModel(part), before.voices[part], now.voices[part]);
        }
        return names;
    }

    std::mt19937 random{1};
    Framework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(Choices, PlayAsIfNothingElseHadBeenThereBefore)
{
    const struct {
        const char* name;
        int bankSum;
        int pairs;
        std::function<void(EditorMemory&, Place, int part)> choose;
    } kinds[] = {
        // The last ones belong to a multi.
        {"voices", CMA::voiceBankSum, 200, chooseVoice},
        {"insertion effects", 1, 20, chooseEffect("kVoiceInsertionBlockParam16/kTypeIndex")},
        {"reverbs", 1, 20, chooseEffect("kMultiReverbParam16/kTypeIndex")},
        {"choruses", 1, 20, chooseEffect("kMultiChorusParam16/kTypeIndex")},
        {"master effects", 1, 20, chooseEffect("kMultiMasterEffectParam16/kTypeIndex")},
        {"multis", 3, 40, chooseMulti},
    };
    for (const EditorMode mode : {VoiceMode, MultiMode}) {
        const bool voiceMode = mode == VoiceMode;
        setEditorMode(memory.core(), mode);
        for (const auto& [name, bankSum, pairs, choose] : std::span(kinds).first(std::size(kinds) - 2 * voiceMode)) {
            for (int pair = 0; pair < pairs; ++pair) {
                const int part = voiceMode ? 0 : any(partSum);
                const Place first = anyPlace(bankSum);
                const Place second = anyPlace(bankSum);
                if (!voiceMode)
                    memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", any(2), part);
                choose(memory, {}, part);
                choose(memory, second, part);
                const ModeImages alone = memory.core().modes.soundOf(voiceMode);
                choose(memory, first, part);
                choose(memory, second, part);
                ASSERT_EQ(changesSince(alone), "") << "when " << second << " follows " << first << " among the " << name
                                                   << ", in part " << part << " of mode " << mode;
            }
        }
    }
}

TEST_F(Choices, LeaveAPartItsSettingsWhenItsVoiceIsStoredOrAnElementInitialised)
{
    constexpr ValueAddress firstSetting{"kMultiPartParam8/kPartSwitch"};
    const int settingSum = memory.MAPI_getNumParams(firstSetting.element, nullptr);
    for (int round = 0; round < 200; ++round) {
        const int part = any(partSum);
        const Place voice = anyPlace();
        chooseVoice(memory, voice, part);
        const bool isKit = memory.value("kVoiceCommon/kType", part) != 0;
        const auto store = [&] { return memory.storePartVoice(part, isKit ? 14 : 8, 5); };
        ASSERT_EQ(store(), S_OK); // from now on the part plays that one
        for (int setting = 0; setting < settingSum; ++setting)
            memory.setValue(firstSetting.next(setting), any(2) * any(128), part);

        ModeImages before = memory.core().modes.soundOf(false);
        before.voices[part].clear();
        const bool stores = any(2);
        std::array<char, 73> elements{};
        elements[any(8)] = 1;
        ASSERT_EQ(stores  ? store()
                  : isKit ? memory.initializePartDrumVoice(part, 0, 1, 0, elements.data())
                          : memory.initializePartNormalVoice(part, 0, 1, 0, elements.data()),
                  S_OK);
        ASSERT_EQ(changesSince(before), "")
            << (stores ? "storing " : "initialising an element of ") << voice << " in part " << part;
    }
}
