/*
 * Registers the built-in content under a root of its own and checks it through a content server,
 * then checks how an editor without a device makes use of it. In the fixture the server is set up
 * first, and the constructor's body registers the content afterwards. Voices and multis go from
 * file to model and back, and the bytes are compared. Most of the other tests build a Framework of
 * their own, set parameters in an order that matters, and read the values or data that follow.
 */
#include <algorithm>
#include <span>

#include <gtest/gtest.h>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "console/content/embedded_content.h"
#include "console/tests/framework.h"
#include "content_service/data_file.h"
#include "content_service/server.h"

namespace {

// The span points into the content's payload, so it must not outlive the content.
std::span<const unsigned char> bytesOf(const ContSrv::Data& content)
{
    return {content.getPayload(), content.getSize()};
}

class EmbeddedContent : public testing::Test {
protected:
    EmbeddedContent() { registerEmbeddedContent(root); }
    // The body runs before the members are destroyed, so root can still be used here and the
    // server still exists while the files go.
    ~EmbeddedContent() override { ContSrv::File::remove((root + "/*").c_str()); }

    std::unique_ptr<ContSrv::Data> read(const std::string& path)
    {
        // The file is a temporary that is gone at the end of this statement, while the data it
        // handed over live on in the unique_ptr.
        return std::unique_ptr<ContSrv::Data>(ContSrv::DataFile(path.c_str(), ContSrv::OpenMode_Read).openData());
    }

    // The order of these members matters: the server takes the address of the manager and paths
    // made from root, so both must be initialized before it.
    const std::string root = "/EMBEDDED CONTENT TEST";
    EvtSrv::EventPortManager manager;
    ContSrv::Server server{
        &manager, 128, 0, 0, 1, 0, 0, 0, (root + "/Preset").c_str(), (root + "/UserTemplate").c_str(), true};
};

} // namespace

constexpr unsigned voiceForSamplesSize = 1640; // it has no audition phrase

TEST_F(EmbeddedContent, FillsTheWholeCatalogsWithSoundsThatLoadAsTheyAre)
{
    // Loads the content into fresh models, so that nothing is left over from the sound before,
    // writes them out again and compares. Content that cannot be read counts as not staying the
    // same.
    const auto staysTheSame = [&](ContSrv::_ContType type, ContSrv::Data& content) {
        CMA::TemporaryCoreModel models(&manager);
        ContSrv::Data saved;
        if (type == ContSrv::ContType_Voice) {
            if (!readVoiceContent(content, models, 0))
                return false;
            writeVoiceContent(saved, models, 0);
        } else {
            if (!isMultiContent(content, models))
                return false;
            readMultiContent(content, models);
            writeMultiContent(saved, models);
        }
        const auto before = bytesOf(content);
        const auto after = bytesOf(saved);
        // The original must be found whole at the start of what was saved: if the saved bytes
        // differ or end too early, in1 stops before the end. The sizes must match too, except for
        // content of 1640 bytes, which may grow when it is written.
        const bool hasAudition = content.getSize() != voiceForSamplesSize;
        return (!hasAudition || before.size() == after.size())
               && std::ranges::mismatch(before, after).in1 == before.end();
    };
    constexpr struct {
        ContSrv::_ContType type;
        std::size_t sum;
        // How many entries must survive the round trip. For the last two kinds it is 0, so an
        // entry of theirs must have no path, no readable data, or data that are no multi.
        std::size_t loading;
    } kinds[] = {
        {ContSrv::ContType_Voice, 1223 + 416, 1223 + 416}, {ContSrv::ContType_MultiTemplate, 384, 384},
        {ContSrv::ContType_InitTemplate, 32, 32},          {ContSrv::ContType_PresetArpeggio, 6633, 0},
        {ContSrv::ContType_PresetWaveform, 2671, 0},
    };
    for (const auto& kind : kinds) {
        std::vector<ContSrv::_ContentInfo> list;
        server.getContentInfoList(kind.type, list);
        EXPECT_EQ(list.size(), kind.sum) << kind.type;
        std::size_t loading = 0;
        for (const auto& information : list) {
            std::string path;
            server.getFilename(kind.type, information.number, path);
            const auto content = path.empty() ? nullptr : read(path);
            // The condition adds 1 or 0. An entry without a path or data is not passed on to the
            // comparison.
            loading += content && staysTheSame(kind.type, *content);
        }
        EXPECT_EQ(loading, kind.loading) << kind.type;
    }
    EXPECT_EQ(read(root + "/Preset/contents/voice/normal.vce")->getSize(), 1652u);
    EXPECT_EQ(read(root + "/Preset/contents/voice/drum.vce")->getSize(), 11012u);
    EXPECT_EQ(read(root + "/Preset/contents/voice/408281-Voice.vce")->getSize(), voiceForSamplesSize);
}

TEST_F(EmbeddedContent, GivesTheUserAreaBackAsItWas)
{
    const std::string voice = root + "/UserTemplate/contents/current/voice/3F0805-Voice.vce";
    const std::string favorites = root + "/UserTemplate/contents/current/favorite.fvt";
    const unsigned char bytes[] = {1, 2, 3};
    // Files of the preset area cannot be opened for writing, unlike the voice in the user area
    // below.
    EXPECT_FALSE(ContSrv::File((root + "/Preset/contents/voice.cfg").c_str(), ContSrv::OpenMode_Write).isOpen());
    ContSrv::File(voice.c_str(), ContSrv::OpenMode_Write).write(bytes, 3);
    ContSrv::File::setFile(favorites.c_str(), bytes, 3);
    // Without this, a write that did nothing would also pass the check after the reset.
    ASSERT_EQ(read(voice)->getSize(), 3u);

    // The reset has two things to do: bring back the overwritten voice, from 3 bytes to 1652, and
    // remove a file which the embedded content does not have.
    resetUserArea(root);
    EXPECT_EQ(read(voice)->getSize(), 1652u);
    EXPECT_FALSE(ContSrv::File::exists(favorites.c_str()));
}

TEST(ArpeggioVoices, ExistForTheDevicesOwnTypes)
{
    // Types count from 1, and 6633 is the last, as many as there are preset arpeggios in the
    // catalog above. The numbers just outside that range give no voice.
    EXPECT_FALSE(voiceOfArpeggioType(0));
    EXPECT_FALSE(voiceOfArpeggioType(6634));
    const auto voice = voiceOfArpeggioType(1001);
    ASSERT_TRUE(voice);
    EXPECT_EQ((std::array{voice->msb, voice->lsb, voice->program}), (std::array<unsigned char, 3>{63, 1, 91}));
}

TEST(ArpeggioVoices, AreLeftAsAWholeByPartsThatTakeNoProgramChange)
{
    constexpr short part = 3;
    Framework framework;
    EditorMemory& memory = framework.memory();
    const auto voice = [&] {
        return std::array{memory.value("kMultiPartVoice/kBankSelectMsb", part),
                          memory.value("kMultiPartVoice/kBankSelectLsb", part),
                          memory.value("kMultiPartVoice/kProgramNumber", part)};
    };
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
    for (const bool takes : {false, true}) {
        // Taken anew in each pass, before the switch and the type are changed. Bank and program
        // are compared together, so a part that took the bank but refused the program would fail.
        const auto before = voice();
        memory.setValue("kMultiPartParam8/kReceiveProgramChange", takes, part);
        // The passes use different types, 1002 and then 1001, so that the second assignment is a
        // real change.
        memory.setValue("kArpeggioPartParam16/kAssignTypeSf1", takes ? 1001 : 1002, part);
        EXPECT_EQ(voice(), takes ? (std::array{63, 1, 91}) : before);
    }
}

// Nobody hears the parts of the multi then.
TEST(ArpeggioVoices, OfAMultiLeaveVoiceModeAlone)
{
    constexpr short part = 3;
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
    // This is the second of the arpeggio's types, which index 1 chooses below. Index 0 then goes
    // back to the first.
    memory.setValue("kArpeggioPartParam16/kAssignTypeSf2", 1001, part);
    setEditorMode(memory.core(), VoiceMode);
    const auto sound = [&] {
        QByteArray multi;
        QByteArray voice;
        memory.getMultiData(&multi);
        memory.getPartVoiceData(&voice, 0);
        return multi + voice;
    };
    const QByteArray before = sound();
    for (const int arpeggio : {1, 0}) {
        memory.setValue("kArpeggioCommonParam8/kIndex", arpeggio);
        EXPECT_TRUE(sound() == before) << arpeggio;
    }
}

TEST(InitialMixings, HaveTheDrumsWhereAGmSongPlaysThem)
{
    constexpr short drumPart = 9;
    constexpr char allParts[16] = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    constexpr char allInputs[2] = {1, 1};
    Framework framework;
    EditorMemory& memory = framework.memory();
    ZebIMemAPI::TNames templates;
    memory.initTemplateList(&templates);
    // Looks the number up by the template's name, and gives -1 if there is no such template.
    const int song = templates.key("GM Song", -1);
    for (const bool fromTemplate : {false, true}) {
        ASSERT_EQ(memory.initializeMixing(0, !fromTemplate, 1, allParts, allInputs, false, fromTemplate, song), S_OK);
        // Parts count from 0, so part 9 is the tenth. Every other part must have a type of 0,
        // which means that it is no drum voice.
        for (short part = 0; part < 16; ++part)
            EXPECT_EQ(memory.value("kVoiceCommon/kType", part) != 0, part == drumPart) << "part " << part;
    }
}

// A knob may stand for the arpeggio's type (85) or its switch (90).
TEST(ArpeggioVoices, TurnNoKnobs)
{
    constexpr ValueAddress program{"kMultiPartVoice/kProgramNumber"};
    for (const int control : {85, 90}) {
        Framework framework;
        EditorMemory& memory = framework.memory();
        setEditorMode(memory.core(), VoiceMode);
        memory.setValue("kSystemParam8/kAssign1ControlNumber", control);
        memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1);
        // Off beforehand, so that a knob which turned the switch on would show.
        memory.setValue("kArpeggioPartParam8/kSwitch", 0);
        memory.setValue("kArpeggioPartParam16/kAssignTypeSf1", 1001);
        EXPECT_EQ(memory.value(program), 91);
        EXPECT_EQ(memory.value("kArpeggioCommonParam8/kIndex"), 0) << control;
        EXPECT_EQ(memory.value("kArpeggioPartParam8/kSwitch"), 0) << control;
        // A program chosen by hand must last: 5 replaces the 91 that came with type 1001.
        EXPECT_EQ(memory.changePartProgram(0, 63, 1, 5, true, false), S_OK);
        EXPECT_EQ(memory.value(program), 5) << "and not that of a type which its knob has chosen";
    }
}

// They bring their own arpeggios, whatever the knob stands for: their type (85), Hold (89) or their switch (90).
TEST(PresetMultis, TurnNoKnobs)
{
    // The first pass, with control number 0, sets the measure for the other three. The number is
    // set before the multi is loaded, since loading is what might move the knob.
    std::optional<QByteArray> expected;
    for (const int control : {0, 85, 89, 90}) {
        Framework framework;
        EditorMemory& memory = framework.memory();
        memory.setValue("kSystemParam8/kAssign1ControlNumber", control);
        ASSERT_EQ(memory.loadPresetMulti(0, 3), S_OK);
        QByteArray multi;
        QByteArray arpeggio;
        memory.getMultiData(&multi);
        memory.getArpeggioData(&arpeggio);
        if (!expected)
            expected = multi + arpeggio;
        EXPECT_TRUE(multi + arpeggio == *expected) << control;
    }
}
